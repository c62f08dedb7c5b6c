/*
 * Puts a proxy in front of the craft service and the placement service. Each proxy implements the
 * interface of its service and passes calls on through Call of the shared base, giving the
 * method's name and a pointer to it. The ProxyOf specialisations at the end tie each interface to
 * its proxy, so that installers need to name only the interface.
 */
#pragma once

#include "core/binding/proxy_binding.h"
#include "core/proxies/service_proxy.h"
#include "crafting/craft_service.h"
#include "crafting/placement_service.h"

namespace Proxies {

// All methods here go through Call. Each gives its name twice, as text and as a member pointer;
// the compiler checks only the pointer, so the text has to be kept in step by hand when a method
// is renamed.
class CraftServiceProxy final : public Extends<Proxifier::AServiceProxy<Game::Models::Craft::ICraftService>> {
  using ICraftService = Game::Models::Craft::ICraftService;
  using CraftResponse = Game::Models::Craft::CraftResponse;
  using SpeedUpCraftingItemResponse = Game::Models::Craft::SpeedUpCraftingItemResponse;
  using CompleteActionSourceType = Core::Utils::CompleteActionSourceType;

 public:
  using Extends::Extends;

  CraftResponse InstantCraft(Uid stationUid, Db::EObjectType craftedItemType,
                             CompleteActionSourceType sourceType, int price) override {
    return Call("InstantCraft", &ICraftService::InstantCraft, stationUid, craftedItemType, sourceType, price);
  }
  CraftResponse Craft(Uid stationUid, Db::EObjectType craftedItemType) override {
    return Call("Craft", &ICraftService::Craft, stationUid, craftedItemType);
  }
  SpeedUpCraftingItemResponse SpeedUpItem(Uid craftingSlotUid, CompleteActionSourceType sourceType) override {
    return Call("SpeedUpItem", &ICraftService::SpeedUpItem, craftingSlotUid, sourceType);
  }
  void TakeItem(Uid craftingSlotUid) override { Call("TakeItem", &ICraftService::TakeItem, craftingSlotUid); }
  bool HasFreeCraftingSlot(Uid stationUid) override {
    return Call("HasFreeCraftingSlot", &ICraftService::HasFreeCraftingSlot, stationUid);
  }
  Uid GetFreeCraftingSlot(Uid stationUid) override {
    return Call("GetFreeCraftingSlot", &ICraftService::GetFreeCraftingSlot, stationUid);
  }
  // Can be empty, unlike the result of GetFreeCraftingSlot, for which HasFreeCraftingSlot can be
  // asked beforehand.
  std::optional<Uid> GetLockedCraftingSlot(Uid stationUid) override {
    return Call("GetLockedCraftingSlot", &ICraftService::GetLockedCraftingSlot, stationUid);
  }
};

class PlacementServiceProxy final
    : public Extends<Proxifier::AServiceProxy<Game::Models::Placement::IPlacementService>> {
  using IPlacementService = Game::Models::Placement::IPlacementService;

 public:
  using Extends::Extends;

  // The three const queries go straight to the service, so whatever the base does around a Call
  // doesn't happen for them. The methods that begin, do or end a placement go through Call.
  Db::EObjectType PlacementObject() const override { return service_.PlacementObject(); }
  std::optional<Uid> ChangePlaceObjectUid() const override { return service_.ChangePlaceObjectUid(); }
  bool CanPlace() const override { return service_.CanPlace(); }

  void BeginPlacementItem(Db::EObjectType objectType) override {
    Call("BeginPlacementItem", &IPlacementService::BeginPlacementItem, objectType);
  }
  void BeginPlacementItemById(Uid uid) override {
    Call("BeginPlacementItemById", &IPlacementService::BeginPlacementItemById, uid);
  }
  Game::Models::Placement::DoPlacementResponse DoPlacement() override {
    return Call("DoPlacement", &IPlacementService::DoPlacement);
  }
  void EndPlacement() override { Call("EndPlacement", &IPlacementService::EndPlacement); }
};

}  // namespace Proxies

namespace Proxifier {

// Read at compile time, when BindProxy is instantiated for ICraftService. A source that binds the
// proxy therefore has to include this header first.
template <>
struct ProxyOf<Game::Models::Craft::ICraftService> {
  using Type = Proxies::CraftServiceProxy;
};
// Serves the placement binding in GameInstaller, which names the interface and the service but not
// the proxy.
template <>
struct ProxyOf<Game::Models::Placement::IPlacementService> {
  using Type = Proxies::PlacementServiceProxy;
};

}  // namespace Proxifier
