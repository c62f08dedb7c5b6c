// The windows of crafting, and the systems that fill and open them.

#include "ui/containers/windows.h"

#include "core/binding/system_registry.h"
#include "core/find_entities.h"
#include "crafting/craft_entities.h"
#include "crafting/generated/craft_action_context.h"
#include "crafting/generated/craft_slot_context.h"
#include "crafting/generated/craft_station_context.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/link_component.h"
#include "game_model/generated/station_component.h"
#include "inventory/container_entities.h"
#include "inventory/container_service.h"
#include "inventory/generated/container_context.h"
#include "inventory/generated/in_container_component.h"
#include "presentation/objects/furniture_views.h"
#include "types/numbers.h"
#include "ui/containers/controllers.h"
#include "ui/containers/drag_view.h"
#include "ui/craft/controllers.h"
#include "ui/craft/registration.h"
#include "ui/dialogs/close.h"
#include "ui/generated/signal_crafting_slot_processing_over_component.h"
#include "ui/generated/signal_crafting_slot_processing_start_component.h"
#include "ui/generated/signal_frictionless_craft_component.h"
#include "ui/generated/signal_open_station_component.h"
#include "ui/hud/fast_menu.h"
#include "ui/signals/signal_system.h"
#include "ui/status/coins.h"

namespace Game::Ui::Craft {
namespace {

using ::Core::Models::MatchMode::EMatchMode;

// Crafting by hand.
class BlueprintBuildWindow final : public MatchModeRelatedWindowBase {
 public:
  std::string Name() const override { return "Blueprints"; }

 private:
  void AddControllers() override {
    AddController<Container::DragViewController>();
    // Coins are added in the Regular match mode alone; the other controllers belong to the window
    // in every mode.
    AddControllerWhenInMode<CoinsViewController>(EMatchMode::Regular);
    // The grid and the start panel have to be in the window together, since the grid's controller
    // drives the panel's.
    AddController<BlueprintsContainerViewController>();
    AddController<BlueprintCraftStartViewController>();
    AddController<FastMenu::FastMenuViewController>();
    AddController<CloseViewController>();
  }
};

// Has the same frame as the by-hand window, with the player's inventory and the station's slots in
// addition.
class StationCraftWindow final : public MatchModeRelatedWindowBase {
 public:
  std::string Name() const override { return "StationCraft"; }

 private:
  void AddControllers() override {
    AddControllerWhenInMode<CoinsViewController>(EMatchMode::Regular);
    AddController<Container::DragViewController>();
    // Asked for by its interface, so this window does not depend on which inventory controller is
    // bound.
    AddController<Container::IInventoryViewController>();
    AddController<StationCraftContainerViewController>();
    AddController<StationCraftSlotsViewController>();
    AddController<StationCraftStartViewController>();
    AddController<FastMenu::FastMenuViewController>();
    AddController<CloseViewController>();
  }
};

// A pop-up, which does without the close and fast menu controllers of the two full windows; its
// view brings a close button and a close area of its own.
class FrictionlessCraftWindow final : public Extends<MatchModeRelatedWindowBase, SimpleUi::IPopUp> {
 public:
  std::string Name() const override { return "FrictionlessCraft"; }

 private:
  void AddControllers() override {
    AddControllerWhenInMode<CoinsViewController>(EMatchMode::Regular);
    AddController<FrictionlessCraftViewController>();
  }
};

}  // namespace
}  // namespace Game::Ui::Craft

namespace Ecs::Signal::Systems {
namespace {

using namespace ::Game::Models::Craft;
using namespace ::Game::Ui::Craft;
using ::Db::Stations::StationType;
using ::Game::Ui::Container::ChestViewController;
using inject::SignalBus;

// Turns a request to open a station into the window that suits its type. The controllers are given
// their station first and the window is opened after that, because they work from the stored uid
// once they are shown.
class SignalOpenStationSystem final : public ASignalSystem {
 public:
  INJECT(SignalOpenStationSystem(SignalContext& signal, SignalBus& signalBus, ChestViewController& chest,
                                 BlueprintsContainerViewController& blueprints,
                                 StationCraftContainerViewController& receipts,
                                 StationCraftSlotsViewController& slots))
      : ASignalSystem(signal, SignalMatcher::SignalOpenStation(), signalBus),
        chest_(chest),
        blueprints_(blueprints),
        receipts_(receipts),
        slots_(slots) {}

 private:
  void CarryOut(SignalEntity& request) override {
    const auto& station = request.signalOpenStation();
    OpenStationWindow(station.StationUid, station.StationType, station.Action);
  }

  void OpenStationWindow(Uid stationUid, StationType type, const std::function<void()>& action) {
    // The action is optional, and calling an empty std::function would throw. It runs before any
    // controller is filled, so the window shows the state that the action leaves behind.
    if (action) action();
    if (type == StationType::Chest) {
      // The chest needs just its uid; there are no recipes to choose by station type.
      chest_.SetChestUid(stationUid);
      Open<::Game::Ui::Container::ChestWindow>();
    } else if (type == StationType::Regular) {
      // The Regular type stands for crafting by hand, so it gets the recipe grid without slots.
      blueprints_.Open(stationUid, type);
      OpenOnce<BlueprintBuildWindow>(blueprints_);
    } else {
      // Every type other than Chest and Regular comes here, so a newly added station type opens
      // this window without a change to this method.
      receipts_.Open(stationUid, type);
      // Must get the same uid as the recipes, or the window would show the recipes of one station
      // beside the slots of another.
      slots_.Open(stationUid);
      OpenOnce<StationCraftWindow>(receipts_);
    }
  }

  ChestViewController& chest_;
  BlueprintsContainerViewController& blueprints_;
  StationCraftContainerViewController& receipts_;
  StationCraftSlotsViewController& slots_;
};

// Offers what a craft lacks, for an ad or for its worth in coins.
class SignalFrictionlessCraftSystem final : public ASignalSystem {
 public:
  INJECT(SignalFrictionlessCraftSystem(SignalContext& signal, SignalBus& signalBus,
                                       CraftStationContext& stations, ContainerContext& containers,
                                       ::Ecs::Game::Services::IReceiptService& receipts,
                                       ::Game::Models::Container::IContainerService& containerService,
                                       ::Db::Objects::IObjectsSettingBase& objects,
                                       FrictionlessCraftViewController& controller))
      : ASignalSystem(signal, SignalMatcher::SignalFrictionlessCraft(), signalBus),
        stations_(stations),
        containers_(containers),
        receipts_(receipts),
        containerService_(containerService),
        objects_(objects),
        controller_(controller) {}

 private:
  void CarryOut(SignalEntity& request) override {
    // The offer is worked out once, from the inventory as it is at this moment, and handed over
    // before the window opens. It is not brought up to date here if the inventory changes while
    // the window is open.
    controller_.Open(OfferFor(request.signalFrictionlessCraft().CraftRequest));
    OpenOnce<FrictionlessCraftWindow>(controller_);
  }

  // Sorts each ingredient into what the inventory can give and what is missing, and prices the
  // missing part. With a need of 5, a stock of 2 and 4 coins apiece, 2 go to ItemsToRemove, the
  // ingredient is listed as lacking and the price grows by 3 * 4 = 12. With a stock of 8, 5 are to
  // be removed and the price stays as it is.
  FrictionlessCraftRequest OfferFor(const CraftRequest& craft) const {
    // The station must still exist, as its component is read without a check. The type is needed
    // because receipts are looked up by station type and item together.
    const StationType station = GetCraftStation(stations_, craft.StationUid).station().Type;
    FrictionlessCraftRequest offer;
    offer.StationUid = craft.StationUid;
    offer.CraftItemType = craft.CraftItemType;
    offer.InitialCraftCount = receipts_.GetCount(craft.CraftItemType, station);
    offer.AddedCountForAd = receipts_.GetWatchAdToEquivalent(craft.CraftItemType, station);
    // The controller gets the offer and not the signal, so the action has to travel inside the
    // offer.
    offer.ExecuteAction = craft.ExecuteAction;

    // The sum is kept in 64 bits across all ingredients and narrowed once, at the end.
    std::int64_t price = 0;
    for (const auto& [type, need] : receipts_.GetIncomeObjects(station, craft.CraftItemType)) {
      // Counts what the player's inventory holds, not what lies in the station.
      const int have =
          containerService_.GetCurrentItemCountInContainerByType(type, GetInventoryUid(containers_));
      // Takes no more than is needed and no more than there is. An ingredient with no stock gets
      // no entry; the second test matters only when both stock and need are zero, which gives an
      // entry with a count of 0.
      if (have > 0 || have >= need) offer.ItemsToRemove.push_back({type, std::min(have, need)});
      // A covered ingredient is neither lacking nor priced. Past this line need - have is above
      // zero, so the price cannot shrink.
      if (have >= need) continue;
      offer.LackingItems.push_back({.Type = type, .RequiredCount = need, .InventoryCount = have});
      // One factor is widened before multiplying, because the product could leave the range of
      // int: 50,000 * 50,000 is 2,500,000,000, above the limit of 2,147,483,647.
      price += std::int64_t{objects_.GetObject(type).CoinsEquivalentPerOne} * (need - have);
    }
    offer.CoinsPrice = types::Saturate(price);
    return offer;
  }

  // The sources of the offer are const, so preparing it removes nothing and charges nothing; the
  // offer only lists what is to be taken.
  const CraftStationContext& stations_;
  const ContainerContext& containers_;
  const ::Ecs::Game::Services::IReceiptService& receipts_;
  const ::Game::Models::Container::IContainerService& containerService_;
  const ::Db::Objects::IObjectsSettingBase& objects_;
  FrictionlessCraftViewController& controller_;
};

// Switches the effects of a slot's station on or off.
class ASlotProcessingSystem : public ARequestSystem<SignalEntity> {
 protected:
  // The subclass passes the matcher for its kind of signal, and its CarryOut must read the
  // component that this matcher selects.
  ASlotProcessingSystem(SignalContext& signal, const ecs::Matcher<SignalEntity>& kind,
                        const GameContext& game, const CraftSlotContext& slots)
      : ARequestSystem(signal, kind), game_(game), slots_(slots) {}

  // A slot outlives its station's object, and the player's own station has no view.
  void SetInProcess(Uid slotUid, bool on) const {
    // Goes from the slot to its container's uid, and from there to the game entity of the station.
    // The slot itself has to exist, since its container is read without a check, while the station
    // may be absent.
    const GameEntity* const station =
        GetEntityWithUid(game_, GetCraftSlot(slots_, slotUid).inContainer().Uid);
    // The tests run from the outside in: entity, link, view. Each one makes the next safe to
    // evaluate, so their order has to stay.
    if (!station || !station->hasLink() || !station->link().View) return;
    // &* turns the handle into a plain pointer for the cast. A view that is not a StationView
    // gives null and is left as it is.
    if (auto* view = dynamic_cast<Views::Linkable::Impl::StationView*>(&*station->link().View))
      view->SetInProcess(on);
  }

 private:
  const GameContext& game_;
  const CraftSlotContext& slots_;
};

// Differs from the system for the end of processing in the signal it matches, the component it
// reads and the flag it passes; a change to one usually concerns the other.
class SignalCraftingSlotProcessingStartSystem final : public ASlotProcessingSystem {
 public:
  INJECT(SignalCraftingSlotProcessingStartSystem(SignalContext& signal, GameContext& game,
                                                 CraftSlotContext& slots))
      : ASlotProcessingSystem(signal, SignalMatcher::SignalCraftingSlotProcessingStart(), game, slots) {}

 private:
  void CarryOut(SignalEntity& request) override {
    SetInProcess(request.signalCraftingSlotProcessingStart().CraftingSlotUid, true);
  }
};

class SignalCraftingSlotProcessingOverSystem final : public ASlotProcessingSystem {
 public:
  INJECT(SignalCraftingSlotProcessingOverSystem(SignalContext& signal, GameContext& game,
                                                CraftSlotContext& slots))
      : ASlotProcessingSystem(signal, SignalMatcher::SignalCraftingSlotProcessingOver(), game, slots) {}

 private:
  void CarryOut(SignalEntity& request) override {
    // Passes the flag for this slot's signal alone, without asking whether another slot of the
    // same station is still at work.
    SetInProcess(request.signalCraftingSlotProcessingOver().CraftingSlotUid, false);
  }
};

}  // namespace
}  // namespace Ecs::Signal::Systems

namespace Modules::Ui::Craft {

using namespace Game::Ui::Craft;

void RegisterSystems(SystemRegistry& registry) {
  using namespace Ecs::Signal::Systems;
  // The systems live in an unnamed namespace, so they can be registered from this file alone; a
  // new one has to be added to this list.
  registry.Add<SignalOpenStationSystem, SignalFrictionlessCraftSystem,
               SignalCraftingSlotProcessingStartSystem, SignalCraftingSlotProcessingOverSystem>();
}

void BindWindows(inject::Container& container) {
  // Includes the station window, so a container set up through BindWindows should not get
  // BindStationWindow as well, or that window would be bound twice.
  BindStationWindow(container);
  container.BindSelfAndInterfaces<BlueprintBuildWindow, FrictionlessCraftWindow>().Single();
}

void BindStationWindow(inject::Container& container) {
  // Kept apart so that a container can have the station window without the by-hand window and the
  // offer.
  container.BindSelfAndInterfaces<StationCraftWindow>().Single();
}

}  // namespace Modules::Ui::Craft
