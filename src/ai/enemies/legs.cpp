// Shots wound an enemy's legs. They heal all at once, when it has had no target for a while.

#include "ai/enemies/registration.h"
#include "ai/generated/body_parts_action_context.h"
#include "ai/generated/body_parts_action_matcher.h"
#include "ai/generated/body_parts_context.h"
#include "ai/generated/body_parts_matcher.h"
#include "ai/generated/change_legs_health_component.h"
#include "ai/generated/legs_health_component.h"
#include "ai/generated/legs_max_health_component.h"
#include "ai/generated/legs_recovery_component.h"
#include "core/binding/system_registry.h"
#include "core/db/world/enemies.h"
#include "core/find_entities.h"
#include "core/systems/change_parameter_system.h"
#include "core/systems/countdown_system.h"
#include "game_model/generated/enemy_type_component.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/uid_component.h"
#include "types/numbers.h"

namespace Ecs::Ai {
namespace {

using Db::Ai::IZombieSettingsBase;

// Tells the parameter system where its targets live: in the body parts context, found by Uid. The
// parameter's type stays open, and a derived system supplies the filter, the delta and the way to
// write the result.
template <class T>
class ABodyPartsChangeParameterSystem
    : public AChangeParameterSystem<T, BodyPartsActionEntity, BodyPartsEntity> {
 protected:
  using AChangeParameterSystem<T, BodyPartsActionEntity, BodyPartsEntity>::AChangeParameterSystem;

 private:
  BodyPartsEntity* GetEntityWithUid(ecs::Context<BodyPartsEntity>& bodyParts, Uid uid) final {
    // The leading :: is needed. Without it the name would find this very method, which would call
    // itself without end.
    return ::GetEntityWithUid(bodyParts, uid);
  }
};

class AChangeLegsHealthSystem final : public ABodyPartsChangeParameterSystem<float> {
 public:
  INJECT(AChangeLegsHealthSystem(BodyPartsActionContext& requests, BodyPartsContext& bodyParts))
      : ABodyPartsChangeParameterSystem(requests, BodyPartsActionMatcher::ChangeLegsHealth().Added(),
                                        bodyParts) {}

 private:
  // A request can lose its component or be marked destroyed between the event and this run, and
  // GetTarget and GetDelta read the component without asking.
  bool Filter(BodyPartsActionEntity* request) override {
    return request->hasChangeLegsHealth() && !request->isDestroyed();
  }
  Uid GetTarget(BodyPartsActionEntity* request) override { return request->changeLegsHealth().Target; }
  float GetDelta(BodyPartsActionEntity* request) override { return request->changeLegsHealth().Delta; }
  // Deltas are simply summed, and the sum is added to the health: a negative one wounds the legs,
  // a positive one heals them.
  float Add(const float& base, const float& added) override { return base + added; }
  void UpdateParameter(BodyPartsEntity* body, const float& total) override {
    // Keeps the health between 0 and the body's own maximum. With 30 of 40 left, a total of -50
    // gives 0 and not -20, and a total of +20 gives 40 and not 50.
    body->ReplaceLegsHealth(
        types::Clamp(body->legsHealth().Value + total, 0.0f, body->legsMaxHealth().Value));
  }
};

// Starts the recovery of wounded legs, and holds it at its beginning while their enemy has a target.
class UpdateLegsDamageSystem final : public Implements<ecs::IExecuteSystem> {
 public:
  INJECT(UpdateLegsDamageSystem(GameContext& game, BodyPartsContext& bodyParts,
                                const IZombieSettingsBase& settings))
      : bodyParts_(bodyParts), settings_(settings), enemies_(game.GetGroup(GameMatcher::Ai())) {}

  void Execute() override {
    // The loop can go over the group itself without a copy, because it changes components on the
    // bodies and none on the enemies.
    for (const GameEntity* enemy : enemies_) {
      BodyPartsEntity* const body = GetEntityWithUid(bodyParts_, enemy->uid().Value);
      if (!body) continue;
      const auto& settings = settings_.Get(enemy->enemyType().Value);
      // Whole legs need no recovery. The limit comes from the settings here and from LegsMaxHealth
      // on the body in AChangeLegsHealthSystem; AiInitializeSystem fills the second from the
      // first, and the two must stay equal.
      if (body->legsHealth().Value >= settings.LegsMaxHealth()) continue;
      // With a target the time is set back to full on each run; without one it is set once and
      // then left to run down. If recovery takes 10 seconds and the enemy finds a target with 4
      // left, it has 10 again, and they start to count when the target is gone.
      if (enemy->hasTarget() || !body->hasLegsRecovery())
        body->ReplaceLegsRecovery(settings.LegsRecoveryTimeS());
    }
  }

 private:
  const BodyPartsContext& bodyParts_;
  const IZombieSettingsBase& settings_;
  const ecs::Group<GameEntity>& enemies_;
};

// Runs down the time that UpdateLegsDamageSystem has set. Removing LegsRecovery starts the
// healing: LegsRecoveryToDamagedLegsSystem clears LegsDamaged, and LegsHealSystem answers to that.
class LegsRecoveryCountdownSystem final : public ACountdownSystem<BodyPartsEntity> {
 public:
  INJECT(LegsRecoveryCountdownSystem(BodyPartsContext& bodyParts, MvUtils::TimeProvider::ITimeProvider& time))
      : ACountdownSystem(bodyParts, BodyPartsMatcher::LegsRecovery(), time) {}

 private:
  float SecondsLeft(const BodyPartsEntity& body) const override { return body.legsRecovery().RemainedTimeS; }
  void Replace(BodyPartsEntity& body, float seconds) override { body.ReplaceLegsRecovery(seconds); }
  void Remove(BodyPartsEntity& body) override { body.RemoveLegsRecovery(); }
};

class LegsRecoveryToDamagedLegsSystem final : public ecs::AReactiveSystemWithPool<BodyPartsEntity> {
 public:
  INJECT(LegsRecoveryToDamagedLegsSystem(BodyPartsContext& bodyParts))
      : AReactiveSystemWithPool(bodyParts, BodyPartsMatcher::LegsRecovery().AddedOrRemoved()) {}

 private:
  // LegsRecovery can also go because the body itself is being taken apart. One that has lost its
  // Uid or is marked destroyed gets no flag.
  bool Filter(BodyPartsEntity* body) override { return body->hasUid() && !body->isDestroyed(); }
  void Execute(const std::vector<BodyPartsEntity*>& bodies) override {
    // The flag mirrors whether a recovery is under way. Setting the time back leaves it as it was,
    // so legs stay damaged for as long as the enemy has a target.
    for (BodyPartsEntity* body : bodies) body->isLegsDamaged(body->hasLegsRecovery());
  }
};

class LegsHealSystem final : public ecs::AReactiveSystemWithPool<BodyPartsEntity> {
 public:
  INJECT(LegsHealSystem(BodyPartsContext& bodyParts, GameContext& game, const IZombieSettingsBase& settings))
      : AReactiveSystemWithPool(bodyParts, BodyPartsMatcher::LegsDamaged().Removed()),
        game_(game),
        settings_(settings) {}

 private:
  // Legs that are damaged again by the time this runs are not healed.
  bool Filter(BodyPartsEntity* body) override { return body->hasUid() && !body->isLegsDamaged(); }
  void Execute(const std::vector<BodyPartsEntity*>& bodies) override {
    for (BodyPartsEntity* body : bodies) {
      // The type, and with it the full health, is known from the enemy and not from the body, so a
      // body whose enemy is gone stays as it is. Full health also makes UpdateLegsDamageSystem
      // pass the legs over, so no new recovery begins until the next wound.
      if (const GameEntity* enemy = GetEntityWithUid(game_, body->uid().Value))
        body->ReplaceLegsHealth(settings_.Get(enemy->enemyType().Value).LegsMaxHealth());
    }
  }

  const GameContext& game_;
  const IZombieSettingsBase& settings_;
};

}  // namespace
}  // namespace Ecs::Ai

void Modules::Ai::Enemies::RegisterLegSystems(SystemRegistry& registry) {
  using namespace Ecs::Ai;
  // Listed along the path of a wound: health is lost, recovery starts, time runs down, the flag
  // follows, health returns.
  registry.Add<AChangeLegsHealthSystem, UpdateLegsDamageSystem, LegsRecoveryCountdownSystem,
               LegsRecoveryToDamagedLegsSystem, LegsHealSystem>();
}
