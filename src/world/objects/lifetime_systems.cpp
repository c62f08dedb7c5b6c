// Countdowns on Game entities, and the ways in which these end.

#include <algorithm>
#include <cmath>

#include "actions/action_requests.h"
#include "actions/generated/action_context.h"
#include "core/binding/system_registry.h"
#include "core/find_entities.h"
#include "core/generated/object_type_component.h"
#include "core/loop/time_provider.h"
#include "core/systems/countdown_system.h"
#include "core/systems/destroyed_system.h"
#include "core/systems/request_system.h"
#include "core/utils/time/date_time_service.h"
#include "crafting/generated/craft_slot_context.h"
#include "crafting/generated/craft_slot_matcher.h"
#include "game_model/generated/countdown_component.h"
#include "game_model/generated/destroy_after_time_component.h"
#include "game_model/generated/durability_component.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/position_component.h"
#include "game_model/generated/respawn_time_component.h"
#include "game_model/generated/rotation_component.h"
#include "game_model/generated/uid_component.h"
#include "game_model/generated/utc_end_date_time_component.h"
#include "survival/buff_requests.h"
#include "survival/generated/buff_action_context.h"
#include "survival/generated/buff_context.h"
#include "survival/generated/health_component.h"
#include "world/countdown_ended_system.h"
#include "world/objects/object_preview_service.h"
#include "world/objects/registration.h"

namespace Ecs::Game::Systems {
namespace {

using MvUtils::TimeProvider::ITimeProvider;

// --- countdowns

template <class TEntity>
class Countdowns final : public ACountdownSystem<TEntity> {
 public:
  // Works for an entity type that has countdown(), ReplaceCountdown and RemoveCountdown. The three
  // overrides below are the link between the base class and that component, so one template serves
  // both game entities and craft slots.
  Countdowns(ecs::Context<TEntity>& context, const ecs::Matcher<TEntity>& timer, const ITimeProvider& time)
      : ACountdownSystem<TEntity>(context, timer, time) {}

 private:
  float SecondsLeft(const TEntity& entity) const override { return entity.countdown().CurrentTimeS; }
  void Replace(TEntity& entity, float seconds) override { entity.ReplaceCountdown(seconds); }
  void Remove(TEntity& entity) override { entity.RemoveCountdown(); }
};

// Also runs those of the craft slots.
class CountdownGameSystem final : public Implements<ecs::IExecuteSystem> {
 public:
  // Game entities flagged Destroyed are left out, so their time stands still while they wait to be
  // removed. Craft slots have no such condition.
  INJECT(CountdownGameSystem(GameContext& game, CraftSlotContext& slots, ITimeProvider& time))
      : running_(game, GameMatcher::Countdown().NoneOf(GameMatcher::Destroyed()), time),
        crafting_(slots, CraftSlotMatcher::Countdown(), time) {}

  void Execute() override {
    running_.Execute();
    crafting_.Execute();
  }

 private:
  Countdowns<GameEntity> running_;
  Countdowns<CraftSlotEntity> crafting_;
};

// The wall clock is asked once: from then on the countdown follows the game's time.
class AddUtcDateTimeSystem final : public AAddedSystem<GameEntity> {
 public:
  INJECT(AddUtcDateTimeSystem(GameContext& game, MvUtils::DateTimeService::IDateTimeService& clock))
      : AAddedSystem(game, GameMatcher::UtcEndDateTime()), clock_(clock) {}

 private:
  void OnAdded(GameEntity& entity) override {
    // The dates are subtracted before the result is narrowed to float, so the float holds a small
    // span and not a whole date. An end 90.4 s ahead gives 91 s, because ceil rounds up and the
    // countdown does not finish early. An end that passed 5 s ago gives -5, which max turns into
    // 0.
    const auto seconds = static_cast<float>((entity.utcEndDateTime().Value - clock_.UtcNow()).TotalSeconds());
    // Replace also covers an entity that already has a countdown: the date wins over the old
    // value.
    entity.ReplaceCountdown(std::max(std::ceil(seconds), 0.0f));
  }

  MvUtils::DateTimeService::IDateTimeService& clock_;
};

// Takes the end date off when the countdown that was made from it has run out.
class RemoveUtcDateTimeSystem final : public ACountdownEndedSystem {
 public:
  INJECT(RemoveUtcDateTimeSystem(GameContext& game)) : ACountdownEndedSystem(game) {}

 private:
  void OnEnded(GameEntity& entity) override {
    // Countdowns that were never made from a date end here too, such as the one
    // DestroyResourceSystem adds, so the component has to be checked before it is removed.
    if (entity.hasUtcEndDateTime()) entity.RemoveUtcEndDateTime();
  }
};

// --- ends

class DestroyAfterSystem final : public Implements<ecs::IExecuteSystem> {
 public:
  INJECT(DestroyAfterSystem(GameContext& game, ITimeProvider& time))
      : doomed_(game.GetGroup(GameMatcher::DestroyAfterTime())), time_(time) {}

  void Execute() override {
    // The group can be walked without a copy: the loop sets Destroyed, while membership depends on
    // DestroyAfterTime alone.
    for (GameEntity* entity : doomed_) {
      // The value is a moment of game time and not a duration. With a value of 120 the entity
      // stays at 119.9 and is flagged from 120 on. Setting the flag again on a later pass changes
      // nothing.
      if (time_.Time() >= entity->destroyAfterTime().Value) entity->isDestroyed(true);
    }
  }

 private:
  const ecs::Group<GameEntity>& doomed_;
  const ITimeProvider& time_;
};

// Makes a request in the action context and leaves the entity as it is, so the Interacting flag
// may still be set when this returns. The uid is read just for an entity that is being interacted
// with.
void StopInteracting(ActionContext& actions, const GameEntity& entity) {
  if (entity.isInteracting()) Action::CreateRemoveInteracting(actions, entity.uid().Value);
}

// Reacts to changes of Health and flags the object Destroyed once nothing is left of it. What
// depends on that flag, such as the children and the preview, is handled by the systems that
// derive from ADestroyedSystem.
class DestroyObjectSystem final : public AAddedSystem<GameEntity> {
 public:
  INJECT(DestroyObjectSystem(GameContext& game, ActionContext& actions))
      : AAddedSystem(game, GameMatcher::Health()), actions_(actions) {}

 private:
  bool Filter(GameEntity* entity) override {
    // Entities without an object type are passed over even at 0 health, so their death has to be
    // dealt with elsewhere. The test on health comes last, after the cheaper conditions.
    return AAddedSystem::Filter(entity) && entity->hasObjectType() && entity->health().Value <= 0;
  }
  void OnAdded(GameEntity& entity) override {
    StopInteracting(actions_, entity);
    entity.isDestroyed(true);
  }

  ActionContext& actions_;
};

// A resource that is used up stays, hidden, until it grows again.
class DestroyResourceSystem final : public AAddedSystem<GameEntity> {
 public:
  INJECT(DestroyResourceSystem(GameContext& game, ActionContext& actions))
      : AAddedSystem(game, GameMatcher::Durability()), actions_(actions) {}

 private:
  bool Filter(GameEntity* entity) override {
    // OnAdded reads respawnTime() without a check of its own, so hasRespawnTime has to stay among
    // these conditions. A resource without a respawn time or an owner is not hidden here, even
    // with its durability at 0.
    return AAddedSystem::Filter(entity) && entity->hasObjectType() && entity->isResource() &&
           entity->hasRespawnTime() && entity->hasOwner() && entity->durability().Value <= 0;
  }
  // The entity is not flagged Destroyed, which is what lets CountdownGameSystem run the countdown
  // given to it here. A resource with a ConstTimeS of 300 starts at 300 s, while one that came
  // with 40 s left keeps its 40.
  void OnAdded(GameEntity& resource) override {
    StopInteracting(actions_, resource);
    resource.isInvisible(true);
    // One from a saved game goes on with the time that it had left, if any.
    if (!resource.hasCountdown() && !resource.isPendingRespawn())
      resource.AddCountdown(resource.respawnTime().ConstTimeS);
    // Stands outside the condition above, so a resource that kept its earlier countdown is closed
    // to the player as well.
    resource.isCanBeInteracted(false);
  }

  ActionContext& actions_;
};

// Only direct children: they are gone before its next pass.
class DestroyChildesSystem final : public ADestroyedSystem<GameEntity> {
 public:
  INJECT(DestroyChildesSystem(GameContext& game)) : ADestroyedSystem(game), game_(game) {}

 private:
  void OnDestroyed(GameEntity& parent) override {
    // Children name their parent by uid, so an entity without one cannot have children to look up.
    if (!parent.hasUid()) return;
    for (GameEntity* child : GetEntitiesWithParent(game_, parent.uid().Value)) child->isDestroyed(true);
  }

  GameContext& game_;
};

// Loot that goes because it was collected is flagged Temp.
class PreviewObjectWhenDestroyedSystem final : public ADestroyedSystem<GameEntity> {
 public:
  INJECT(PreviewObjectWhenDestroyedSystem(GameContext& game,
                                          ::Game::Services::IObjectPreviewService& previews))
      : ADestroyedSystem(game), previews_(previews) {}

 private:
  void OnDestroyed(GameEntity& loot) override {
    // Loot that ends in another way, for example by DestroyAfterSystem, lacks Temp and gets no
    // preview. The other checks guard the three values read below.
    if (loot.isLoot() && loot.isTemp() && loot.hasObjectType() && loot.hasPosition() && loot.hasRotation())
      previews_.Show(loot.objectType().Value, loot.position().Value, loot.rotation().Value);
  }

  ::Game::Services::IObjectPreviewService& previews_;
};

// Buffs live in a context of their own and point to their bearer by uid. An entity that becomes
// Dead must therefore carry a Uid, which is read here without a check.
class EntityRemoveAllBuffsSystem final : public AAddedSystem<GameEntity> {
 public:
  INJECT(EntityRemoveAllBuffsSystem(GameContext& game, BuffContext& buffs, BuffActionContext& requests))
      : AAddedSystem(game, GameMatcher::Dead()), buffs_(buffs), requests_(requests) {}

 private:
  void OnAdded(GameEntity& dead) override {
    // Removal is asked for by one request per buff, so the buffs themselves are not touched while
    // they are being walked.
    for (const BuffEntity* buff : GetEntitiesWithOwner(buffs_, dead.uid().Value))
      BuffAction::RemoveBuff(requests_, buff->uid().Value);
  }

  BuffContext& buffs_;
  BuffActionContext& requests_;
};

}  // namespace
}  // namespace Ecs::Game::Systems

void Modules::World::Objects::RegisterLifetimeSystems(SystemRegistry& registry) {
  using namespace Ecs::Game::Systems;
  // In this list the systems that flag an entity by time or health stand before the two that react
  // to Destroyed.
  registry.Add<CountdownGameSystem, AddUtcDateTimeSystem, RemoveUtcDateTimeSystem, DestroyAfterSystem,
               DestroyObjectSystem, DestroyResourceSystem, DestroyChildesSystem,
               PreviewObjectWhenDestroyedSystem, EntityRemoveAllBuffsSystem>();
}
