// Drop containers that are unlocked, left by the dead, and cleared away.

#include <algorithm>

#include "actions/generated/action_context.h"
#include "actions/generated/action_matcher.h"
#include "actions/generated/set_enemy_as_drop_container_component.h"
#include "actions/generated/unlock_drop_container_component.h"
#include "actions/generated/unlock_inner_container_component.h"
#include "core/binding/system_registry.h"
#include "core/db/items/drop_containers.h"
#include "core/signals/container.h"
#include "core/systems/request_system.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/keys_component.h"
#include "game_model/generated/rotation_component.h"
#include "inject/signal_bus.h"
#include "inventory/container_destroy_service.h"
#include "inventory/container_entities.h"
#include "inventory/container_requests.h"
#include "inventory/drop_container_service.h"
#include "inventory/generated/add_item_to_container_component.h"
#include "inventory/generated/container_action_context.h"
#include "inventory/generated/container_action_matcher.h"
#include "inventory/generated/container_context.h"
#include "inventory/generated/container_matcher.h"
#include "inventory/loot/registration.h"
#include "inventory/stacks.h"
#include "world/game_entities.h"

namespace {

using namespace Game::Models::Container;
using Core::Utils::CompleteActionSourceType;
using Db::DropContainer::IAiContainersBase;
using Game::Signals::DropContainer::SignalUnlockDropContainer;

// The offer has taken the payment.
class UnlockDropContainerSystem final : public ARequestSystem<ActionEntity> {
 public:
  INJECT(UnlockDropContainerSystem(ActionContext& actions, GameContext& game, inject::SignalBus& signalBus))
      : ARequestSystem(actions, ActionMatcher::UnlockDropContainer()), game_(game), signalBus_(signalBus) {}

 private:
  void CarryOut(ActionEntity& request) override {
    const auto& unlock = request.unlockDropContainer();
    GameEntity* container = GetEntityWithUid(game_, unlock.ContainerUid);
    // A second request for the same container finds it unlocked and stops here, so the signal is
    // not fired twice for one unlocking.
    if (!container || !container->isDropContainer() || !container->isLocked() || !container->hasKeys())
      return;

    // The price must be read before RemoveKeys below. A container that costs 3 keys reports 3 when
    // it was opened with keys, and 0 for any other source.
    const int price = unlock.SourceType == CompleteActionSourceType::Keys ? container->keys().Value : 0;
    signalBus_.Fire(SignalUnlockDropContainer{unlock.SourceType, price});
    container->isLocked(false);
    container->RemoveKeys();
    container->isInteracted(true);  // which opens its window
  }

  const GameContext& game_;
  inject::SignalBus& signalBus_;
};

// The compartment's window has shown an ad for it.
class UnlockInnerContainerSystem final : public ARequestSystem<ActionEntity> {
 public:
  INJECT(UnlockInnerContainerSystem(ActionContext& actions, ContainerContext& containers,
                                    inject::SignalBus& signalBus))
      : ARequestSystem(actions, ActionMatcher::UnlockInnerContainer()),
        containers_(containers),
        signalBus_(signalBus) {}

 private:
  void CarryOut(ActionEntity& request) override {
    ContainerEntity* inner = GetEntityWithUid(containers_, request.unlockInnerContainer().ContainerUid);
    // The uid is that of a container entity, not of an object in the world. A compartment that is
    // already open, or has no price, is left as it is, so repeated requests do nothing.
    if (!inner || !inner->isDropContainer() || !inner->isLocked() || !inner->hasCoins()) return;
    inner->isLocked(false);
    inner->RemoveCoins();
    // Reported with a price of 0, since no coins were taken for it; the source tells listeners how
    // it was opened.
    signalBus_.Fire(SignalUnlockDropContainer{CompleteActionSourceType::Ads, 0});
  }

  const ContainerContext& containers_;
  inject::SignalBus& signalBus_;
};

// Leaves an invisible container where a dead enemy lies. Both of its entities are owned by the enemy.
class SetEnemyAsDropContainerSystem final : public ARequestSystem<ActionEntity> {
 public:
  INJECT(SetEnemyAsDropContainerSystem(ActionContext& actions, GameContext& game,
                                       ContainerActionContext& requests, IAiContainersBase& lootTable,
                                       IDropContainerService& service))
      : ARequestSystem(actions, ActionMatcher::SetEnemyAsDropContainer()),
        game_(game),
        requests_(requests),
        lootTable_(lootTable),
        service_(service) {}

 private:
  void CarryOut(ActionEntity& request) override {
    const auto& death = request.setEnemyAsDropContainer();
    const auto* loot = lootTable_.Get(death.EnemyType);
    const GameEntity* enemy = GetEntityWithUid(game_, death.EnemyUid);
    // Both are checked before anything is created, so an enemy type without a loot table, or an
    // enemy that is already gone, leaves no half-made container behind.
    if (!loot || !enemy) return;

    // The remains lie where the enemy is and turn the same way; an enemy without a rotation gives
    // them the default one.
    GameEntity* remains = CreateDropContainer(
        game_, GetPosition(*enemy), enemy->hasRotation() ? enemy->rotation().Value : types::Quaternion{});
    remains->AddOwner(death.EnemyUid);
    remains->isInvisible(true);
    // Has to come before the roll, because the rolled items carry the uid of the container they
    // belong to.
    ContainerEntity* container = service_.CreateContainer(*remains);
    container->AddOwner(death.EnemyUid);

    DropContainerContent content = service_.GenerateItemsForDropContainer(container->uid().Value, *loot);
    // Overrides the type from the loot table before the game entity is initialised. With Locked
    // left in place the remains would get a lock and ask for keys.
    content.Type = Db::DropContainer::EDropContainerType::Simple;
    service_.InitGameContainerWithContent(*remains, content);
    // The items are only requested at this point. Until the requests are carried out the container
    // looks empty, which is why IsSpent also looks at waiting adds.
    RequestContent(requests_, content);
  }

  GameContext& game_;
  ContainerActionContext& requests_;
  const IAiContainersBase& lootTable_;
  IDropContainerService& service_;
};

// Clears away drop containers that hold nothing and expect nothing. The loot of an enemy goes with its object
// in the world.
class AClearEmptyDropContainersSystem
    : public Extends<ARequestSystem<ContainerActionEntity>, inject::Injected> {
 public:
  // Fills the members that the constructor leaves null, so it must run before the first request is
  // carried out. Derived systems thus need to pass on only the request context.
  void Inject(inject::Container& container) override {
    container.Fill(game_, items_, destroyService_);
    dropContainers_ = &container.Resolve<ContainerContext>().GetGroup(ContainerMatcher::DropContainer());
  }

 protected:
  // OfEnemies leaves alone the containers that no enemy owns; All takes both kinds.
  enum class Scope { All, OfEnemies };

  AClearEmptyDropContainersSystem(ContainerActionContext& requests,
                                  const ecs::Matcher<ContainerActionEntity>& kind, Scope scope)
      : Extends(requests, kind),
        waitingAdds_(requests.GetGroup(
            ContainerActionMatcher::AddItemToContainer().NoneOf(ContainerActionMatcher::Destroyed()))),
        scope_(scope) {}

 private:
  // The request is a mere trigger and names no container, so all of them are examined. The loop
  // needs no copy: it only marks containers as destroyed, and the group is matched by
  // DropContainer alone.
  void CarryOut(ContainerActionEntity& /*request*/) final {
    for (ContainerEntity* container : *dropContainers_) {
      GameEntity* enemy = TryGetOwningEnemy(*game_, *container);
      if ((!enemy && scope_ == Scope::OfEnemies) || !IsSpent(container->uid().Value)) continue;
      container->isDestroyed(true);
      // Without an owning enemy only the container entity goes, and the object in the world stays
      // where it is.
      if (!enemy) continue;
      // There is nothing left to take from this enemy, so an interaction with it ends here.
      enemy->isInteracting(false);
      if (GameEntity* remains = GetEntityWithUid(*game_, container->uid().Value)) {
        // Finds the container entity again by the shared uid and marks it once more, which changes
        // nothing. No stacks are lost, as IsSpent has just found none.
        destroyService_->DestroyContainer(*remains);
      }
    }
  }

  // Loot arrives a frame after its container is made.
  bool IsSpent(Uid containerUid) const {
    // A container with no stacks but a waiting add of 2 items is not spent. An add with a count of
    // 0 brings nothing and does not hold it back.
    return GetEntitiesWithInContainer(*items_, containerUid).empty() &&
           std::ranges::none_of(waitingAdds_, [containerUid](const ContainerActionEntity* add) {
             const AddItemToContainerData& data = add->addItemToContainer().Data;
             return data.ContainerUid == containerUid && data.Count > 0;
           });
  }

  const ecs::Group<ContainerActionEntity>& waitingAdds_;
  Scope scope_;
  // Pointers rather than references, because they are set in Inject, after construction.
  const GameContext* game_ = nullptr;
  const ContainerItemContext* items_ = nullptr;
  IContainerDestroyService* destroyService_ = nullptr;
  const ecs::Group<ContainerEntity>* dropContainers_ = nullptr;
};

// Clears every spent drop container, whether an enemy owns it or not.
class DestroyAllEmptyDropContainersSystem final : public AClearEmptyDropContainersSystem {
 public:
  INJECT(DestroyAllEmptyDropContainersSystem(ContainerActionContext& requests))
      : AClearEmptyDropContainersSystem(requests, ContainerActionMatcher::DestroyAllEmptyDropContainers(),
                                        Scope::All) {}
};

// The narrower sweep, with a request of its own: spent containers of the location survive it.
class DestroyAllEnemyEmptyDropContainersSystem final : public AClearEmptyDropContainersSystem {
 public:
  INJECT(DestroyAllEnemyEmptyDropContainersSystem(ContainerActionContext& requests))
      : AClearEmptyDropContainersSystem(requests, ContainerActionMatcher::DestroyAllEnemyEmptyDropContainer(),
                                        Scope::OfEnemies) {}
};

}  // namespace

void Modules::Inventory::Loot::RegisterLootSystems(SystemRegistry& registry) {
  registry.Add<UnlockDropContainerSystem, UnlockInnerContainerSystem, SetEnemyAsDropContainerSystem,
               DestroyAllEmptyDropContainersSystem, DestroyAllEnemyEmptyDropContainersSystem>();
}
