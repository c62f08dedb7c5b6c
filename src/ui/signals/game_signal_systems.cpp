// What the rules tell the screens about the player and his belongings.

#include "actions/generated/action_context.h"
#include "core/binding/system_registry.h"
#include "core/contexts_extensions.h"
#include "core/db/container_settings.h"
#include "core/generated/capacity_component.h"
#include "core/generated/object_type_component.h"
#include "core/signals/construction.h"
#include "core/signals/game.h"
#include "core/signals/hints.h"
#include "core/signals/location.h"
#include "game_model/generated/enemy_type_component.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/item_in_hands_component.h"
#include "game_model/generated/look_direction_component.h"
#include "game_model/generated/uid_component.h"
#include "inventory/container_extensions.h"
#include "inventory/generated/container_action_context.h"
#include "inventory/generated/container_context.h"
#include "monetization/shop/revenue_targeting_holder.h"
#include "quests/generated/tutorial_context.h"
#include "ui/generated/signal_add_item_in_container_component.h"
#include "ui/generated/signal_complete_container_expand_component.h"
#include "ui/generated/signal_damage_component.h"
#include "ui/generated/signal_enter_location_component.h"
#include "ui/generated/signal_fail_add_item_to_container_component.h"
#include "ui/generated/signal_game_start_component.h"
#include "ui/generated/signal_in_water_component.h"
#include "ui/generated/signal_place_object_component.h"
#include "ui/generated/signal_remove_item_from_container_component.h"
#include "ui/generated/signal_split_item_in_container_component.h"
#include "ui/hud/damage.h"
#include "ui/hud/game_hud_window.h"
#include "ui/hud/registration.h"
#include "ui/signals/container_listeners.h"
#include "ui/signals/signal_system.h"
#include "ui/status/vitals.h"
#include "ui/ui_initializable.h"

namespace Ecs::Signal::Systems {
namespace {

namespace Signals = ::Game::Signals;
using inject::SignalBus;
using MvUtils::Interfaces::IUiInitializable;

// --- the course of the game

class SignalGameStartSystem final : public ASignalSystem {
 public:
  INJECT(SignalGameStartSystem(SignalContext& signal, SignalBus& signalBus, TutorialContext& tutorial,
                               ActionContext& action, std::vector<IUiInitializable*> screens,
                               ::Core::Models::MatchMode::IMatchModeService& matchMode))
      : ASignalSystem(signal, SignalMatcher::SignalGameStart(), signalBus),
        tutorial_(tutorial),
        action_(action),
        screens_(std::move(screens)),
        matchMode_(matchMode) {}

 private:
  void CarryOut(SignalEntity& request) override {
    tutorial_.CreateEntity()->isInitTutorial(true);
    action_.CreateEntity()->isAddSubscriptionRewards(true);
    action_.CreateEntity()->isAddOneTimeSubscriptionBonuses(true);
    for (IUiInitializable* screen : screens_) screen->InitializeUi();
    if (request.signalGameStart().FirstStart) action_.CreateEntity()->isSpawnFirstOasisModuleWithNote(true);
    Fire(Signals::SignalStart{matchMode_.CurrentMode()});
  }

  TutorialContext& tutorial_;
  ActionContext& action_;
  std::vector<IUiInitializable*> screens_;
  ::Core::Models::MatchMode::IMatchModeService& matchMode_;
};

class SignalNewGameSystem final : public ASignalSystem {
 public:
  INJECT(SignalNewGameSystem(SignalContext& signal, SignalBus& signalBus))
      : ASignalSystem(signal, SignalMatcher::SignalNewGame(), signalBus) {}

 private:
  void CarryOut(SignalEntity& /*request*/) override { Fire(Signals::SignalNew{}); }
};

class SignalReviveSystem final : public ASignalSystem {
 public:
  INJECT(SignalReviveSystem(SignalContext& signal, SignalBus& signalBus))
      : ASignalSystem(signal, SignalMatcher::SignalRevive(), signalBus) {}

 private:
  void CarryOut(SignalEntity& /*request*/) override {
    Open<::Game::Ui::GameHudWindow>();
    Fire(Signals::SignalRevive{});
  }
};

class SignalEnterLocationSystem final : public ASignalSystem {
 public:
  INJECT(SignalEnterLocationSystem(SignalContext& signal, SignalBus& signalBus))
      : ASignalSystem(signal, SignalMatcher::SignalEnterLocation(), signalBus) {}

 private:
  void CarryOut(SignalEntity& request) override {
    const auto& entered = request.signalEnterLocation();
    Fire(Signals::Location::SignalEnterLocation{entered.LocationUid, entered.LocationName,
                                                entered.LocationDescription});
  }
};

class SignalPlaceObjectSystem final : public ASignalSystem {
 public:
  INJECT(SignalPlaceObjectSystem(SignalContext& signal, SignalBus& signalBus))
      : ASignalSystem(signal, SignalMatcher::SignalPlaceObject(), signalBus) {}

 private:
  void CarryOut(SignalEntity& request) override {
    Fire(Signals::SignalPlaceObject{request.signalPlaceObject().ObjectType,
                                    request.signalPlaceObject().Place});
  }
};

// --- the player's body

class SignalInWaterSystem final : public ASignalSystem {
 public:
  INJECT(SignalInWaterSystem(SignalContext& signal, SignalBus& signalBus,
                             ::Game::Ui::InWaterViewController& controller))
      : ASignalSystem(signal, SignalMatcher::SignalInWater(), signalBus), controller_(controller) {}

 private:
  void CarryOut(SignalEntity& request) override {
    if (request.signalInWater().HasEnter)
      controller_.Show();
    else
      controller_.Hide();
  }

  ::Game::Ui::InWaterViewController& controller_;
};

class SignalDamageSystem final : public ASignalSystem {
 public:
  INJECT(SignalDamageSystem(SignalContext& signal, SignalBus& signalBus, GameContext& game,
                            ::Game::Ui::DamageViewController& controller))
      : ASignalSystem(signal, SignalMatcher::SignalDamage(), signalBus),
        game_(game),
        controller_(controller) {}

 private:
  void CarryOut(SignalEntity& request) override {
    const GameEntity* const player = game_.playerEntity();
    if (!player || player->isPlayerDead()) return;

    const auto& hit = request.signalDamage();
    const GameEntity* const target = GetEntityWithUid(game_, hit.Target);
    if (target == player) controller_.AddTakeDamage(player->lookDirection().Value, hit.Direction);
    if (target && target->hasEnemyType()) {
      Fire(Signals::SignalDealDamageEnemy{hit.Target, WeaponOf(hit.Attacker), target->enemyType().Value,
                                          target->isDead(), hit.Damage});
    }
  }

  // The blow may have been a weapon's last.
  ::Db::EObjectType WeaponOf(Uid attackerUid) const {
    const GameEntity* const attacker = GetEntityWithUid(game_, attackerUid);
    if (!attacker || !attacker->hasItemInHands()) return ::Db::EObjectType::None;
    const GameEntity* const weapon = GetEntityWithUid(game_, attacker->itemInHands().ItemUid);
    return weapon ? weapon->objectType().Value : ::Db::EObjectType::None;
  }

  GameContext& game_;
  ::Game::Ui::DamageViewController& controller_;
};

// --- containers

// Passes on each item that came or went, and then, once a frame, lets the screens look at their containers.
class AItemsChangedSystem : public ASignalSystem {
 protected:
  AItemsChangedSystem(SignalContext& signal, const ecs::Matcher<SignalEntity>& kind, SignalBus& signalBus,
                      std::vector<ICraftStartViewController*> craftPanels,
                      std::vector<ITakeButtonsViewController*> takeButtons)
      : ASignalSystem(signal, kind, signalBus),
        craftPanels_(std::move(craftPanels)),
        takeButtons_(std::move(takeButtons)) {}

  virtual void PassOn(SignalEntity& request) = 0;

 private:
  void CarryOut(SignalEntity& request) final {
    hasChanges_ = true;
    PassOn(request);
  }

  void Execute() final {
    ecs::AReactiveSystemWithPool<SignalEntity>::Execute();
    if (!std::exchange(hasChanges_, false)) return;
    for (ICraftStartViewController* panel : craftPanels_) panel->UpdateView();
    for (ITakeButtonsViewController* screen : takeButtons_) screen->InitTakeButtons();
  }

  std::vector<ICraftStartViewController*> craftPanels_;
  std::vector<ITakeButtonsViewController*> takeButtons_;
  bool hasChanges_ = false;
};

class SignalAddItemInContainerSystem final : public AItemsChangedSystem {
 public:
  INJECT(SignalAddItemInContainerSystem(SignalContext& signal, SignalBus& signalBus,
                                        std::vector<IItemAddHandler*> handlers,
                                        std::vector<ICraftStartViewController*> craftPanels,
                                        std::vector<ITakeButtonsViewController*> takeButtons))
      : AItemsChangedSystem(signal, SignalMatcher::SignalAddItemInContainer(), signalBus,
                            std::move(craftPanels), std::move(takeButtons)),
        handlers_(std::move(handlers)) {}

 private:
  void PassOn(SignalEntity& request) override {
    const auto& added = request.signalAddItemInContainer().Value;
    Fire(added);
    for (IItemAddHandler* handler : handlers_)
      handler->HandleAddingItems(added.ObjectType, added.AddedCount, added.IsInventoryOrInbox);
  }

  std::vector<IItemAddHandler*> handlers_;
};

class SignalRemoveItemFromContainerSystem final : public AItemsChangedSystem {
 public:
  INJECT(SignalRemoveItemFromContainerSystem(SignalContext& signal, SignalBus& signalBus,
                                             std::vector<IItemRemoveHandler*> handlers,
                                             std::vector<ICraftStartViewController*> craftPanels,
                                             std::vector<ITakeButtonsViewController*> takeButtons))
      : AItemsChangedSystem(signal, SignalMatcher::SignalRemoveItemFromContainer(), signalBus,
                            std::move(craftPanels), std::move(takeButtons)),
        handlers_(std::move(handlers)) {}

 private:
  void PassOn(SignalEntity& request) override {
    const auto& removed = request.signalRemoveItemFromContainer().Value;
    Fire(removed);
    for (IItemRemoveHandler* handler : handlers_)
      handler->HandleRemovingItems(removed.ObjectType, removed.RemovedCount, removed.IsInventory);
  }

  std::vector<IItemRemoveHandler*> handlers_;
};

class SignalSplitItemInContainerSystem final : public ASignalSystem {
 public:
  INJECT(SignalSplitItemInContainerSystem(SignalContext& signal, SignalBus& signalBus))
      : ASignalSystem(signal, SignalMatcher::SignalSplitItemInContainer(), signalBus) {}

 private:
  void CarryOut(SignalEntity& request) override { Fire(request.signalSplitItemInContainer().Value); }
};

// Offers one more slot for a full inventory that can still grow.
class SignalFailAddItemInContainerSystem final : public ASignalSystem {
 public:
  INJECT(SignalFailAddItemInContainerSystem(
      SignalContext& signal, SignalBus& signalBus, ContainerContext& container,
      ContainerActionContext& containerAction, ::Db::Container::IInventorySettingsBase& inventorySettings,
      ::Game::Models::RevenueTargeting::IRevenueTargetingHolder& playerType))
      : ASignalSystem(signal, SignalMatcher::SignalFailAddItemToContainer(), signalBus),
        container_(container),
        containerAction_(containerAction),
        inventorySettings_(inventorySettings),
        playerType_(playerType) {}

 private:
  void CarryOut(SignalEntity& request) override {
    const auto& failure = request.signalFailAddItemToContainer().Value;
    Fire(failure);
    if (failure.IsInventory) OfferSlot();
  }

  void OfferSlot() {
    using namespace ::Core::Models::Hint;
    using ::Core::Utils::CompleteActionSourceType;
    const Uid inventory = GetInventoryUid(container_);
    const auto& settings = inventorySettings_.ContainerSettings();
    if (GetContainer(container_, inventory).capacity().Value >=
        settings.StartCapacity + settings.MaxSlotsForAd)
      return;

    const bool pays = playerType_.Type() == ::Game::Models::RevenueTargeting::ERevenueTargetingType::Paying;
    const auto source = pays ? CompleteActionSourceType::Coins : CompleteActionSourceType::Ads;
    const auto addSlot = [this, inventory, source] {
      containerAction_.CreateEntity()->AddCompleteExpandContainer(inventory, 1, source, 0, nullptr);
    };
    const HintTexts& texts = HintTexts::GetTexts(EHintType::InventoryExpand);
    Fire(Signals::Hint::SignalDisplayHint{.Message = texts.Message,
                                          .ButtonText = texts.ButtonText,
                                          .Type = EHintType::InventoryExpand,
                                          .CompleteActionSourceType = source,
                                          .CoinPrice = settings.AddSlotsForCoinsPrice,
                                          .IapSourceType = Signals::Iap::EIapSourceType::ExpandContainer,
                                          .ExecuteAction = addSlot});
  }

  ContainerContext& container_;
  ContainerActionContext& containerAction_;
  ::Db::Container::IInventorySettingsBase& inventorySettings_;
  ::Game::Models::RevenueTargeting::IRevenueTargetingHolder& playerType_;
};

class SignalCompleteContainerExpandSystem final : public ASignalSystem {
 public:
  INJECT(SignalCompleteContainerExpandSystem(SignalContext& signal, SignalBus& signalBus,
                                             std::vector<IExpandContainerHandler*> handlers))
      : ASignalSystem(signal, SignalMatcher::SignalCompleteContainerExpand(), signalBus),
        handlers_(std::move(handlers)) {}

 private:
  void CarryOut(SignalEntity& request) override {
    const auto& expansion = request.signalCompleteContainerExpand().Value;
    for (IExpandContainerHandler* handler : handlers_) {
      if (handler->ContainerUid() == expansion.ContainerUid) handler->InitExpandButtons();
    }
    Fire(expansion);
  }

  std::vector<IExpandContainerHandler*> handlers_;
};

}  // namespace
}  // namespace Ecs::Signal::Systems

void Game::Ui::RegisterGameSignalSystems(SystemRegistry& registry) {
  using namespace ::Ecs::Signal::Systems;
  registry
      .Add<SignalGameStartSystem, SignalNewGameSystem, SignalReviveSystem, SignalEnterLocationSystem,
           SignalPlaceObjectSystem, SignalInWaterSystem, SignalDamageSystem, SignalAddItemInContainerSystem,
           SignalRemoveItemFromContainerSystem, SignalSplitItemInContainerSystem,
           SignalFailAddItemInContainerSystem, SignalCompleteContainerExpandSystem>();
}
