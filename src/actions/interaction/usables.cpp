// Objects that the player switches into use and out of it. These systems only lead a usable's handler
// through its stages, and keep the fixed parts of one that consists of several entities.

#include "actions/interaction/interacted_system.h"
#include "actions/interaction/registration.h"
#include "actions/use_handler.h"
#include "core/binding/system_registry.h"
#include "core/find_entities.h"
#include "core/systems/destroyed_system.h"
#include "core/systems/request_system.h"
#include "game_model/generated/link_component.h"
#include "game_model/generated/owner_component.h"
#include "game_model/generated/static_entity_owner_component.h"
#include "game_model/generated/uid_component.h"
#include "game_model/generated/use_handle_component.h"
#include "presentation/linkable.h"
#include "presentation/linked_entity_repository.h"

namespace {

using Ecs::Utils::ILinkedEntityRepository;

// Looks the owner up afresh at each call, so no pointer outlives the owner between frames. The
// usable must have an Owner component; the entity it names may be missing, which gives null.
GameEntity* OwnerOf(const GameContext& game, const GameEntity& usable) {
  return GetEntityWithUid(game, usable.owner().Uid);
}

// One interaction both starts and ends a use. This system only flips the Used flag after the
// handler agrees; UpdateUsableSystem then works on those that have it, and CompleteUseSystem
// responds when it goes.
class UsableInteractedSystem final : public AInteractedSystem {
 public:
  INJECT(UsableInteractedSystem(GameContext& game)) : AInteractedSystem(game) {}

 private:
  bool Matches(const GameEntity& object) const override { return object.isUsable(); }
  void Execute(const std::vector<GameEntity*>& usables) override {
    for (GameEntity* usable : usables) {
      const auto handler = usable->useHandle().Value;
      GameEntity* owner = OwnerOf(game_, *usable);
      // Runs even if the handler refuses right after, so what it does must not depend on the use
      // being allowed.
      handler->PreHandleUseBegin(*usable, owner);
      if (!handler->CanBeUsed(*usable, owner)) continue;
      handler->HandleUseBegin(*usable, owner);
      // Flipped last, so HandleUseBegin can still tell the two cases apart: it finds Used unset
      // when a use begins and set when this interaction ends one.
      usable->isUsed(!usable->isUsed());
    }
  }
};

class UpdateUsableSystem final : public Implements<ecs::IExecuteSystem> {
 public:
  INJECT(UpdateUsableSystem(GameContext& game))
      : game_(game),
        inUse_(game.GetGroup(GameMatcher::AllOf(GameMatcher::UseHandle(), GameMatcher::Used()))) {}

  void Execute() override {
    // Walks a copy, because clearing Used below takes the entity out of the group during the loop.
    for (GameEntity* usable : ecs::Copy(inUse_)) {
      // The handler of one may end the use of another.
      if (!usable->isUsed() || usable->isLocked()) continue;
      const auto handler = usable->useHandle().Value;
      GameEntity* owner = OwnerOf(game_, *usable);
      // A locked usable does not get this far: it keeps Used and is not asked, so a refusal takes
      // effect only after the lock is gone.
      if (handler->CanBeUsed(*usable, owner)) {
        handler->HandleUseExecute(*usable, owner);
      } else {
        // Only the flag is cleared. HandleUseComplete is left to CompleteUseSystem, which reacts
        // to the removal, so ending by refusal and ending by interaction share one path.
        usable->isUsed(false);
      }
    }
  }

 private:
  const GameContext& game_;
  const ecs::Group<GameEntity>& inUse_;
};

// Collects the removals of Used, whoever caused them, and gives the handler its closing call.
class CompleteUseSystem final : public ecs::AReactiveSystemWithPool<GameEntity> {
 public:
  INJECT(CompleteUseSystem(GameContext& game))
      : AReactiveSystemWithPool(game, GameMatcher::Used().Removed()), game_(game) {}

 private:
  bool Filter(GameEntity* usable) override {
    // The state is checked again because it may have changed since the removal was collected. A
    // usable that has been switched on again is still in use, and a destroyed one or one without a
    // handler gets no closing call.
    return usable->hasUseHandle() && !usable->isUsed() && !usable->isDestroyed();
  }
  void Execute(const std::vector<GameEntity*>& usables) override {
    for (GameEntity* usable : usables) {
      const auto handler = usable->useHandle().Value;
      handler->HandleUseComplete(*usable, OwnerOf(game_, *usable));
    }
  }

  const GameContext& game_;
};

// Reacts to an entity gaining StaticEntityOwner: it finds or builds the fixed parts, configures
// them and connects views to entities. The owner needs its Uid by then, since the parts are found
// through it.
class CreateUsableSystem final : public AAddedSystem<GameEntity> {
 public:
  INJECT(CreateUsableSystem(GameContext& game, inject::Container& container,
                            ILinkedEntityRepository& repository))
      : AAddedSystem(game, GameMatcher::StaticEntityOwner()),
        game_(game),
        container_(container),
        repository_(repository) {}

 private:
  void OnAdded(GameEntity& owner) override {
    const auto builder = owner.staticEntityOwner().Value;
    const auto owned = GetEntitiesWithOwner(game_, owner.uid().Value);
    const ecs::PooledList<GameEntity> parts(owned);
    // Other things the owner has do not count as parts. With two owned entities, neither of them
    // Static, the list ends up empty and the parts are still built.
    std::erase_if(*parts, [](const GameEntity* entity) { return !entity->isStatic(); });
    if (parts->empty()) builder->CreateStaticEntities(owner, game_, *parts);
    // Runs for parts that were already there as well as for new ones, which the builder has just
    // appended to this same list.
    builder->ConfigureStatic(*parts, game_);
    for (GameEntity* entity : ecs::Copy(owned)) LinkView(*entity);
  }

  void LinkView(GameEntity& entity) {
    const auto view = entity.link().View;
    // Injection comes before Link, so a view that takes dependencies has them when it meets its
    // entity. Views of other kinds skip this step.
    if (const auto injected = view.As<inject::Injected>()) container_.Inject(*injected);
    view->Link(&entity, game_);
    repository_.Add(view->Hash(), &entity);
  }

  GameContext& game_;
  inject::Container& container_;
  ILinkedEntityRepository& repository_;
};

class DestroyStaticEntitiesSystem final : public ADestroyedSystem<GameEntity> {
 public:
  INJECT(DestroyStaticEntitiesSystem(GameContext& game)) : ADestroyedSystem(game), game_(game) {}

 private:
  void OnDestroyed(GameEntity& owner) override {
    // The Uid is the key to the parts, so an owner without one has nothing to look up.
    if (!owner.hasStaticEntityOwner() || !owner.hasUid()) return;
    // A copy is walked because destroying a part can change the set of owned entities. Those that
    // are not Static outlive the owner.
    for (GameEntity* part : ecs::Copy(GetEntitiesWithOwner(game_, owner.uid().Value))) {
      if (part->isStatic()) part->Destroy();
    }
  }

  const GameContext& game_;
};

}  // namespace

void Modules::Actions::Interaction::RegisterUsableSystems(SystemRegistry& registry) {
  registry.Add<UsableInteractedSystem, UpdateUsableSystem, CompleteUseSystem, CreateUsableSystem,
               DestroyStaticEntitiesSystem>();
}
