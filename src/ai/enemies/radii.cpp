// An enemy's two circles. Within the passive one, around it, it hears and keeps its target; within the
// aggressive one, ahead of it, it finds one.

#include <algorithm>

#include "actions/action_requests.h"
#include "actions/generated/action_context.h"
#include "actions/generated/action_matcher.h"
#include "actions/generated/ai_recalculate_radiuses_component.h"
#include "ai/enemies/registration.h"
#include "core/binding/system_registry.h"
#include "core/db/world/enemies.h"
#include "core/find_entities.h"
#include "core/systems/request_system.h"
#include "game_model/generated/ai_aggressive_radius_component.h"
#include "game_model/generated/enemy_type_component.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/look_direction_component.h"
#include "game_model/generated/stealth_component.h"
#include "game_model/generated/uid_component.h"
#include "survival/generated/active_max_health_component.h"
#include "survival/generated/attribute_context.h"
#include "survival/generated/health_component.h"
#include "world/game_entities.h"

namespace Ecs::Ai {
namespace {

using Db::Ai::IZombieSettingsBase;

// A change in the player's stealth alters how far each enemy senses, so new radii are asked for
// all of them. The radii are not worked out here, only requested.
class StealthCreateRecalculateAiRadiusesSystem final : public ecs::AReactiveSystemWithPool<GameEntity> {
 public:
  INJECT(StealthCreateRecalculateAiRadiusesSystem(GameContext& game, ActionContext& actions))
      : AReactiveSystemWithPool(game, GameMatcher::Stealth().NoneOf(GameMatcher::Destroyed()).Added()),
        actions_(actions),
        enemies_(game.GetGroup(GameMatcher::Ai().NoneOf(GameMatcher::Destroyed()))) {}

 private:
  bool Filter(GameEntity* player) override { return !player->isDestroyed(); }
  // The players are not used, because AiRecalculateRadiusesSystem looks up the stealth itself.
  // Several changes that arrive together cost one request for each enemy.
  void Execute(const std::vector<GameEntity*>& /*players*/) override {
    for (const GameEntity* enemy : enemies_) Action::RecalculateAiRadiuses(actions_, enemy->uid().Value);
  }

  ActionContext& actions_;
  const ecs::Group<GameEntity>& enemies_;
};

class AiRecalculateRadiusesSystem final : public ARequestSystem<ActionEntity> {
 public:
  INJECT(AiRecalculateRadiusesSystem(ActionContext& actions, GameContext& game, AttributeContext& attributes,
                                     const IZombieSettingsBase& settings))
      : ARequestSystem(actions, ActionMatcher::AiRecalculateRadiuses()),
        game_(game),
        attributes_(attributes),
        settings_(settings) {}

 private:
  // At which an unhurt enemy notices nothing.
  static constexpr float FullStealth = 100;
  // The stealth that an enemy's wounds make up for.
  static constexpr float WoundedAlertness = 50;
  // Of the passive radius.
  static constexpr float LargestAggressiveShare = 0.5f;

  // Scales both radii from the settings by one factor, made of the player's stealth and the
  // enemy's wounds.
  void CarryOut(ActionEntity& request) override {
    const Uid uid = request.aiRecalculateRadiuses().Target;
    GameEntity* const enemy = GetEntityWithUid(game_, uid);
    const AttributeEntity* const record = GetEntityWithUid(attributes_, uid);
    // The enemy holds the type and the radii, the record the health; when one of them is gone, the
    // old radii stay.
    if (!enemy || !record) return;

    // A plain yes or no: the smallest loss of health counts as much as a heavy one.
    const bool wounded = record->health().Value < record->activeMaxHealth().Value;
    // With a stealth of 30, an unhurt enemy gets 100 - 30 = 70 and so a scale of 0.7. A wounded
    // one gets 120 and a scale of 1.2, which takes it beyond the radii in the settings.
    const float alertness = FullStealth - PlayerStealth() + (wounded ? WoundedAlertness : 0);
    // Stealth above 100 would make the scale negative, and the radii with it; it stops at 0
    // instead.
    const float scale = std::max(alertness, 0.0f) / FullStealth;
    const auto& settings = settings_.Get(enemy->enemyType().Value);
    const float passive = scale * settings.PassiveDetectionRadius();
    enemy->ReplaceAiPassiveRadius(passive);
    // The aggressive radius is held to half the passive one. With settings of 20 and 15 and a
    // scale of 0.7, the passive radius is 14 and the aggressive one would be 10.5, but becomes 7.
    enemy->ReplaceAiAggressiveRadius(
        std::min(scale * settings.AggressiveDetectionRadius(), LargestAggressiveShare * passive));
  }

  // No player, or one without Stealth, counts as 0, which gives an unhurt enemy the full radii of
  // its settings.
  float PlayerStealth() const {
    const GameEntity* const player = game_.playerEntity();
    return player && player->hasStealth() ? player->stealth().Value : 0;
  }

  GameContext& game_;
  const AttributeContext& attributes_;
  const IZombieSettingsBase& settings_;
};

// Moves the circles on each run instead of waiting for an event, because AiUpdatePositionSystem
// writes position and direction without announcing them.
class AiUpdateRadiusesCenterSystem final : public Implements<ecs::IExecuteSystem> {
 public:
  // An enemy joins once AiRecalculateRadiusesSystem has given it both radii, so the loop can read
  // the aggressive one without asking.
  INJECT(AiUpdateRadiusesCenterSystem(GameContext& game))
      : enemies_(game.GetGroup(
            GameMatcher::AllOf(GameMatcher::AiAggressiveRadius(), GameMatcher::AiPassiveRadius()))) {}

  void Execute() override {
    for (GameEntity* enemy : ecs::Copy(enemies_)) {
      const types::Vector3 position = GetPosition(*enemy);
      // Puts the centre so far ahead that the circle's rear edge lies 1 metre behind the enemy. A
      // radius of 7 gives a centre 6 metres ahead, and the circle reaches from 1 metre behind to
      // 13 in front. This needs a look direction of length 1.
      const float ahead = enemy->aiAggressiveRadius().Value - MetresSensedBehind;
      enemy->ReplaceAiPassiveRadiusCenter(position);
      enemy->ReplaceAiAggressiveRadiusCenter(position + enemy->lookDirection().Value * ahead);
    }
  }

 private:
  static constexpr float MetresSensedBehind = 1;

  const ecs::Group<GameEntity>& enemies_;
};

}  // namespace
}  // namespace Ecs::Ai

void Modules::Ai::Enemies::RegisterRadiusSystems(SystemRegistry& registry) {
  using namespace Ecs::Ai;
  // Listed from cause to effect: stealth asks for new radii, the radii are worked out, and the
  // circles are laid with them.
  registry.Add<StealthCreateRecalculateAiRadiusesSystem, AiRecalculateRadiusesSystem,
               AiUpdateRadiusesCenterSystem>();
}
