// An enemy that has lives left lies still for a while, and gets up again. AiDeathSystem lays it down; its
// view says when it stands.

#include "actions/action_requests.h"
#include "actions/generated/action_context.h"
#include "ai/enemies/registration.h"
#include "ai/enemies/system_bases.h"
#include "core/binding/system_registry.h"
#include "core/db/world/enemies.h"
#include "core/systems/countdown_system.h"
#include "core/systems/request_system.h"
#include "game_model/generated/ai_wake_count_component.h"
#include "game_model/generated/fake_death_timer_component.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/uid_component.h"
#include "survival/enemy_phases.h"
#include "survival/generated/attribute_context.h"

namespace Ecs::Ai {
namespace {

// Its health is back as soon as it has fallen. The phase goes by the wakings so far, so the second life is
// like the first.
class AiWakeReplaceParametersSystem final : public AAddedSystem<GameEntity> {
 public:
  // The wake count is raised by AiWakeSystem when the enemy gets up, not when it falls. At the
  // first fall the count is therefore still the 0 that AiInitializeSystem gave it, and at the
  // second fall it is 1.
  INJECT(AiWakeReplaceParametersSystem(GameContext& game, AttributeContext& attributes,
                                       ActionContext& actions, const Db::Ai::IZombieSettingsBase& settings))
      : AAddedSystem(game, GameMatcher::FakeDead()),
        attributes_(attributes),
        actions_(actions),
        settings_(settings) {}

 private:
  void OnAdded(GameEntity& enemy) override {
    Attribute::ReplacePhaseSettings(attributes_, enemy, settings_);
    // Asked for after the phase settings are in place, in the same order as when the enemy was
    // first set up.
    Action::RecalculateAiSpeed(actions_, enemy.uid().Value);
  }

  AttributeContext& attributes_;
  ActionContext& actions_;
  const Db::Ai::IZombieSettingsBase& settings_;
};

// Counts down the time that the enemy lies. The timer's end does nothing here beyond its removal,
// which AiFakeDeathTimerToFakeDeadSystem then turns into the end of FakeDead.
class AiFakeDeathCountdownSystem final : public ACountdownSystem<GameEntity> {
 public:
  INJECT(AiFakeDeathCountdownSystem(GameContext& game, MvUtils::TimeProvider::ITimeProvider& time))
      : ACountdownSystem(game, GameMatcher::FakeDeathTimer(), time) {}

 private:
  float SecondsLeft(const GameEntity& enemy) const override { return enemy.fakeDeathTimer().RemainedTimeS; }
  void Replace(GameEntity& enemy, float seconds) override { enemy.ReplaceFakeDeathTimer(seconds); }
  void Remove(GameEntity& enemy) override { enemy.RemoveFakeDeathTimer(); }
};

class AiFakeDeathTimerToFakeDeadSystem final : public AEnemyChangedSystem {
 public:
  INJECT(AiFakeDeathTimerToFakeDeadSystem(GameContext& game))
      : AEnemyChangedSystem(game, GameMatcher::FakeDeathTimer().AddedOrRemoved()) {}

 private:
  // The flag follows whether the timer is there now, not which event was seen. If a timer was
  // added and removed before this runs, the enemy simply ends up not lying.
  void OnChanged(GameEntity& enemy) override { enemy.isFakeDead(enemy.hasFakeDeathTimer()); }
};

class AiWakeSystem final : public AEnemyChangedSystem {
 public:
  INJECT(AiWakeSystem(GameContext& game)) : AEnemyChangedSystem(game, GameMatcher::FakeDead().Removed()) {}

 private:
  // An enemy that has fallen again before this system runs still bears FakeDead, and is not
  // counted as having woken.
  bool Filter(GameEntity* enemy) override {
    return AEnemyChangedSystem::Filter(enemy) && !enemy->isFakeDead();
  }
  void OnChanged(GameEntity& enemy) override {
    // Needs the count that AiInitializeSystem adds at 0, so the first waking makes it 1 and the
    // second 2.
    enemy.ReplaceAiWakeCount(enemy.aiWakeCount().Value + 1);
    enemy.isAiWaking(true);
    // Whatever it hunted before the fall is forgotten. Without a target, UpdateLegsDamageSystem
    // also stops holding back the recovery of its legs.
    if (enemy.hasTarget()) enemy.RemoveTarget();
  }
};

}  // namespace
}  // namespace Ecs::Ai

void Modules::Ai::Enemies::RegisterFakeDeathSystems(SystemRegistry& registry) {
  using namespace Ecs::Ai;
  // The last three stand in the order in which one feeds the next: the timer goes, FakeDead goes,
  // the waking is counted.
  registry.Add<AiWakeReplaceParametersSystem, AiFakeDeathCountdownSystem, AiFakeDeathTimerToFakeDeadSystem,
               AiWakeSystem>();
}
