/*
 * Keeps the state of one placement: the kind of object to place and, optionally, the uid of an
 * existing object. Both can be read from outside at any time, and before anything is begun they
 * are None and empty. The injected services are held by reference and not owned, so each must
 * outlive this one.
 */
#pragma once

#include "crafting/placement_service.h"
#include "inject/service.h"

class GameContext;
class SignalContext;

namespace Game::Models::Constructions {
struct IConstructionPreviewService;
struct IFurnitureFactory;
}  // namespace Game::Models::Constructions

namespace Game::Models::Placement {

class PlacementService final : public Implements<IPlacementService> {
 public:
  INJECT(PlacementService(GameContext& game, SignalContext& signals,
                          Constructions::IConstructionPreviewService& preview,
                          Constructions::IFurnitureFactory& factory))
      : game_(game), signals_(signals), preview_(preview), factory_(factory) {}

  ::Db::EObjectType PlacementObject() const override { return placementObject_; }
  std::optional<Uid> ChangePlaceObjectUid() const override { return changePlaceObjectUid_; }
  bool CanPlace() const override;

  void BeginPlacementItem(::Db::EObjectType objectType) override { placementObject_ = objectType; }
  void BeginPlacementItemById(Uid uid) override;
  DoPlacementResponse DoPlacement() override;
  void EndPlacement() override;

 private:
  DoPlacementResponse DoPlaceNewObject();
  DoPlacementResponse DoChangePlaceOldObject();
  DoPlacementResponse Announce(::Db::EObjectType placed);

  GameContext& game_;
  SignalContext& signals_;
  Constructions::IConstructionPreviewService& preview_;
  Constructions::IFurnitureFactory& factory_;
  ::Db::EObjectType placementObject_ = ::Db::EObjectType::None;
  // Empty means that no existing object is named. The preview's Show takes its ignoredUid in the
  // same optional form.
  std::optional<Uid> changePlaceObjectUid_;
};

}  // namespace Game::Models::Placement
