#pragma once

#include "crafting/placement_service.h"
#include "inject/service.h"
#include "types/maths.h"

namespace Game::Models::Constructions {
struct IConstructionPreviewService;
struct IFurnitureFactory;
}  // namespace Game::Models::Constructions

namespace Tests::Helpers::Mock {

// Builds where the case says, wherever the ghost stands and whatever the rules allow; it moves nothing. A
// case registers the class, not an object.
class PlacementService final : public Implements<Game::Models::Placement::IPlacementService> {
 public:
  // To be set before the button is pressed.
  static inline Db::Constructions::ConstructionPlace BuildPosition;
  static inline types::Quaternion BuildRotation;

  INJECT(PlacementService(Game::Models::Constructions::IConstructionPreviewService& preview,
                          Game::Models::Constructions::IFurnitureFactory& factory))
      : preview_(preview), factory_(factory) {}

  Db::EObjectType PlacementObject() const override { return placementObject_; }
  std::optional<Uid> ChangePlaceObjectUid() const override { return changePlaceObjectUid_; }
  bool CanPlace() const override { return true; }

  void BeginPlacementItem(Db::EObjectType objectType) override { placementObject_ = objectType; }
  void BeginPlacementItemById(Uid uid) override;
  // Its signal and its answer name the ghost's cell all the same.
  Game::Models::Placement::DoPlacementResponse DoPlacement() override;
  void EndPlacement() override;

 private:
  Game::Models::Constructions::IConstructionPreviewService& preview_;
  Game::Models::Constructions::IFurnitureFactory& factory_;
  Db::EObjectType placementObject_ = Db::EObjectType::None;
  std::optional<Uid> changePlaceObjectUid_;
};

}  // namespace Tests::Helpers::Mock
