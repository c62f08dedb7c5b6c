/*
 * Puts simple fakes of crafting and placement behind the real proxies, so that a test can call the
 * services through their interfaces and watch the signals. ProxiedFakes hands out the proxies
 * only; each passes calls on to its fake in State and has the notifier built on the given bus. The
 * fake of placement remembers the chosen item between calls, while that of crafting keeps nothing.
 */
#include "proxied_fakes.h"

#include "composition/service_proxies.h"

namespace {

using Db::EObjectType;
using Db::Stations::StationType;
using Game::Models::Craft::CraftResponse;
using Game::Models::Craft::SpeedUpCraftingItemResponse;
using Game::Models::Placement::DoPlacementResponse;
using Paid = Core::Utils::CompleteActionSourceType;

struct FakeCraft final : Game::Models::Craft::ICraftService {
  CraftResponse InstantCraft(Uid station, EObjectType item, Paid paid, int price) override {
    // Calls the fake's own Craft directly, not by way of the proxy. For None the payment is
    // written into a copy of Fail, so the shared value stays as it was.
    CraftResponse response = Craft(station, item);
    response.ActionSourceType = paid;
    response.Price = price;
    return response;
  }
  CraftResponse Craft(Uid, EObjectType item) override {
    return item == EObjectType::None ? CraftResponse::Fail
                                     : CraftResponse(1, Uid(9), StationType::Smithy, item, 2, 0);
  }
  SpeedUpCraftingItemResponse SpeedUpItem(Uid, Paid) override { return {}; }
  void TakeItem(Uid) override {}
  bool HasFreeCraftingSlot(Uid) override { return true; }
  Uid GetFreeCraftingSlot(Uid) override { return {}; }
  std::optional<Uid> GetLockedCraftingSlot(Uid) override { return {}; }
};

struct FakePlacement final : Game::Models::Placement::IPlacementService {
  EObjectType PlacementObject() const override { return placing; }
  std::optional<Uid> ChangePlaceObjectUid() const override { return {}; }
  bool CanPlace() const override { return placing != EObjectType::None; }
  void BeginPlacementItem(EObjectType item) override { placing = item; }
  void BeginPlacementItemById(Uid) override {}
  DoPlacementResponse DoPlacement() override {
    // Placing does not clear the choice, so DoPlacement succeeds again and again until
    // EndPlacement sets it back to None.
    return CanPlace() ? DoPlacementResponse(placing, {1, 2, 3}) : DoPlacementResponse::Fail;
  }
  void EndPlacement() override { placing = EObjectType::None; }

  EObjectType placing = EObjectType::None;
};

}  // namespace

// Members are built in the order of their declaration and destroyed in reverse, so the notifier
// and the fakes must stay above the proxies that are made from them.
struct ProxiedFakes::State {
  explicit State(inject::SignalBus& signals) : notifier(signals) {}

  Proxifier::ProxySignalNotifier notifier;
  FakeCraft fakeCraft;
  FakePlacement fakePlacement;
  Proxies::CraftServiceProxy craft{fakeCraft, notifier};
  Proxies::PlacementServiceProxy placement{fakePlacement, notifier};
};

ProxiedFakes::ProxiedFakes(inject::SignalBus& signals) : state_(std::make_unique<State>(signals)) {}

// Defined here, where State is complete, because the unique_ptr must be able to delete it.
ProxiedFakes::~ProxiedFakes() = default;

Game::Models::Craft::ICraftService& ProxiedFakes::craft() { return state_->craft; }

Game::Models::Placement::IPlacementService& ProxiedFakes::placement() { return state_->placement; }
