// Sets the player's attributes up, and draws the consequences of a character's health.

#include "actions/generated/action_context.h"
#include "core/binding/system_registry.h"
#include "core/db/player/player.h"
#include "core/db/world/enemies.h"
#include "core/find_entities.h"
#include "core/require_player.h"
#include "core/systems/interval_execute_system.h"
#include "core/systems/request_system.h"
#include "game_model/generated/ai_phase_settings_component.h"
#include "game_model/generated/ai_wake_count_component.h"
#include "game_model/generated/enemy_type_component.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/uid_component.h"
#include "survival/attribute_requests.h"
#include "survival/attributes.h"
#include "survival/attributes/registration.h"
#include "survival/generated/attribute_context.h"
#include "survival/generated/attribute_matcher.h"
#include "survival/generated/skill_context.h"
#include "survival/skills/skills.h"
#include "types/numbers.h"

namespace Survival {
namespace {

using namespace Ecs::AttributeAction::AttributeActionExtensions;
using Db::Player::IPlayerParameters;
using Db::Player::Skill::ISkillSettingsBase;

// Ties the player's record, a loaded or a new one, to his Game entity.
class PlayerAttributeInitializeSystem final : public Implements<ecs::IInitializeSystem> {
 public:
  INJECT(PlayerAttributeInitializeSystem(AttributeContext& attributes, GameContext& game))
      : attributes_(attributes), game_(game) {}

  // Reads the Uid of the player's Game entity, which therefore has to exist before this runs.
  void Initialize() override {
    const Uid player = RequirePlayer(game_).uid().Value;
    // A record that already bears the player mark is taken over, so that its values are kept and
    // no second player record appears.
    AttributeEntity* const record =
        attributes_.isPlayer() ? attributes_.playerEntity() : attributes_.CreateEntity();
    // Replaced and not added, as the record may already have a Uid. It is set before the mark
    // because the systems that react to the mark look the player up by it.
    record->ReplaceUid(player);
    record->isPlayer(true);
  }

 private:
  AttributeContext& attributes_;
  GameContext& game_;
};

// Gives a new player the values that a saved game would bring.
class InitializeSerializableAttributesSystem final : public AAddedSystem<AttributeEntity> {
 public:
  INJECT(InitializeSerializableAttributesSystem(AttributeContext& attributes,
                                                const IPlayerParameters& parameters))
      : AAddedSystem(attributes, AttributeMatcher::Player()), parameters_(parameters) {}

 private:
  // A loaded record already has its values, and the starting ones must not take their place.
  bool Filter(AttributeEntity* record) override {
    return AAddedSystem::Filter(record) && !record->isLoaded();
  }
  // Sets values only. The maxima come from InitializeNonSerializableAttributeSystem, which reads
  // the same parameters, so a new player starts with these attributes full.
  void OnAdded(AttributeEntity& record) override {
    record.AddCoins(parameters_.InitialCoins());
    record.AddHealth(parameters_.InitialHealth());
    record.AddOxygen(parameters_.InitialOxygen());
    record.AddStamina(parameters_.InitialStamina());
    record.AddHunger(parameters_.InitialHunger());
    record.AddThirst(parameters_.InitialThirst());
  }

  const IPlayerParameters& parameters_;
};

// Gives the player, at every start, what no saved game holds.
class InitializeNonSerializableAttributeSystem final : public AAddedSystem<AttributeEntity> {
 public:
  INJECT(InitializeNonSerializableAttributeSystem(AttributeContext& attributes,
                                                  AttributeActionContext& requests, SkillContext& skills,
                                                  const IPlayerParameters& parameters,
                                                  const ISkillSettingsBase& skillSettings))
      : AAddedSystem(attributes, AttributeMatcher::Player()),
        requests_(requests),
        skills_(skills),
        parameters_(parameters),
        skillSettings_(skillSettings) {}

 private:
  // Both ceilings become equal, so exhaustion from before does not outlast a new start.
  static void SetMaxima(AttributeEntity& record, const Attribute& attribute, float maximum) {
    attribute.activeMax.Replace(record, maximum);
    attribute.permanentMax.Replace(record, maximum);
  }
  // For attributes whose value is not set by the system above. With 0 the value stays at 0,
  // whatever is requested, until the permanent and then the active maximum are raised.
  static void SetFull(AttributeEntity& record, const Attribute& attribute, float value) {
    attribute.value.Replace(record, value);
    SetMaxima(record, attribute, value);
  }

  // The maxima come first because a change request is dropped for a record without an active
  // maximum. The skills come last, since SetMaxima and SetFull would overwrite the maxima that
  // they restore.
  void OnAdded(AttributeEntity& record) override {
    SetMaxima(record, Health, parameters_.InitialHealth());
    SetMaxima(record, Stamina, parameters_.InitialStamina());
    SetMaxima(record, Hunger, parameters_.InitialHunger());
    SetMaxima(record, Thirst, parameters_.InitialThirst());
    SetMaxima(record, Oxygen, parameters_.InitialOxygen());
    SetFull(record, Vitality, parameters_.InitialVitality());
    SetFull(record, Armor, 0);
    SetFull(record, Strength, 0);

    // They bring loaded values within their bounds, and show them to the rules that watch.
    ChangeHealth(requests_, record.uid().Value, 0);
    // With a delta of 0, a loaded hunger of 120 under a maximum of 100 becomes 100, and one of 60
    // is replaced by 60, which still counts as a change.
    ChangeHunger(requests_, record.uid().Value, 0);
    ChangeThirst(requests_, record.uid().Value, 0);

    // Without progress, or with progress that was not loaded, the player keeps the starting maxima
    // set above.
    const SkillEntity* const progress = skills_.playerEntity();
    if (progress && progress->isLoaded()) RestoreSkills(record, *progress);
  }

  void RestoreSkills(AttributeEntity& record, const SkillEntity& progress) const {
    for (const auto* skill : {&StaminaSkill, &StrengthSkill, &VitalitySkill}) {
      skill->Restore(record, progress, skillSettings_);
    }
    // Otherwise the saved stamina would be cut to that of a beginner.
    Stamina.activeMax.Replace(record, Stamina.permanentMax.Of(record));
  }

  AttributeActionContext& requests_;
  SkillContext& skills_;
  const IPlayerParameters& parameters_;
  const ISkillSettingsBase& skillSettings_;
};

// Vitality is the health regained in a second.
class VitalitySystem final : public IntervalExecuteSystem {
 public:
  // The interval of 1 is what makes vitality an amount per second.
  INJECT(VitalitySystem(AttributeContext& attributes, AttributeActionContext& requests,
                        const MvUtils::TimeProvider::ITimeProvider& time))
      : IntervalExecuteSystem(time, 1),
        vital_(attributes.GetGroup(AttributeMatcher::Vitality())),
        requests_(requests) {}

 private:
  // Asks for the health instead of writing it, so the active maximum limits it and a dead player
  // gets none: vitality 2 lifts a health of 99 to 100 where the maximum is 100. The group holds
  // every record with vitality, not just the player's.
  void UpdateInterval() override {
    for (const AttributeEntity* record : vital_) {
      ChangeHealth(requests_, record->uid().Value, Vitality.value.Of(*record));
    }
  }

  const ecs::Group<AttributeEntity>& vital_;
  AttributeActionContext& requests_;
};

// Keeps a character's near-death mark in step with his health, setting it and taking it off again.
// It reacts to health being added or replaced; a change of the permanent maximum alone shows only
// at the next such event.
class NearDeathSystem final : public AAddedSystem<AttributeEntity> {
 public:
  INJECT(NearDeathSystem(AttributeContext& attributes, GameContext& game))
      : AAddedSystem(attributes, AttributeMatcher::Health()), game_(game) {}

 private:
  // Of the permanent maximum.
  static constexpr float NearDeathShare = 0.4f;

  // A new player gets his health and his maxima from two different systems, so health can be there
  // first; reading the missing maximum would be an error.
  bool Filter(AttributeEntity* record) override {
    return AAddedSystem::Filter(record) && record->hasPermanentMaxHealth();
  }
  void OnAdded(AttributeEntity& record) override {
    GameEntity* const character = GetEntityWithUid(game_, record.uid().Value);
    // The record may have no character in the Game context, and then there is nothing to mark.
    if (!character) return;
    const float maximum = Health.permanentMax.Of(record);
    // A maximum of 0 means no mark and avoids a division by zero. With a permanent maximum of 100,
    // health 40 sets the mark and 41 clears it, even if exhaustion has lowered the active maximum
    // to 50.
    character->isNearDeath(maximum != 0 && Health.value.Of(record) / maximum <= NearDeathShare);
  }

  GameContext& game_;
};

// An enemy without health lies down for a while as long as it has lives left; then it dies and leaves its
// loot.
class AiDeathSystem final : public AAddedSystem<AttributeEntity> {
 public:
  INJECT(AiDeathSystem(AttributeContext& attributes, GameContext& game, ActionContext& actions,
                       const Db::Ai::IZombieSettingsBase& settings))
      : AAddedSystem(attributes, AttributeMatcher::Health()),
        game_(game),
        actions_(actions),
        settings_(settings) {}

 private:
  // Health is a fraction, so it is rounded: an enemy with 0.3 left counts as having none. Records
  // of others than AI characters are passed over here.
  bool Filter(AttributeEntity* record) override {
    return AAddedSystem::Filter(record) && record->isAi() && types::RoundToInt(Health.value.Of(*record)) == 0;
  }
  void OnAdded(AttributeEntity& record) override {
    GameEntity* const enemy = GetEntityWithUid(game_, record.uid().Value);
    // Health can be replaced again while the enemy lies there. Without this check a further hit
    // would restart the timer or use the enemy up for good.
    if (!enemy || enemy->isDead() || enemy->isFakeDead()) return;

    const Db::Ai::EEnemyType type = enemy->enemyType().Value;
    // With a maximum of 2, an enemy that has woken 0 or 1 times lies down, and one that has woken
    // twice dies. The count is only read here.
    if (static_cast<float>(enemy->aiWakeCount().Value) < settings_.Get(type).MaxWakeCount()) {
      enemy->isFakeDead(true);
      enemy->ReplaceFakeDeathTimer(enemy->aiPhaseSettings().Value->TimeBeforeWake);
    } else {
      enemy->isDead(true);
      // The loot itself is not made here; the action names the enemy by Uid and type for the
      // system that makes it.
      actions_.CreateEntity()->AddSetEnemyAsDropContainer(enemy->uid().Value, type);
    }
  }

  GameContext& game_;
  ActionContext& actions_;
  const Db::Ai::IZombieSettingsBase& settings_;
};

}  // namespace
}  // namespace Survival

void Modules::Survival::Attributes::RegisterBodySystems(SystemRegistry& registry) {
  using namespace ::Survival;
  // Listed in the order in which a player is set up: the record, its starting values, its maxima.
  // The rules that act on health follow.
  registry.Add<PlayerAttributeInitializeSystem, InitializeSerializableAttributesSystem,
               InitializeNonSerializableAttributeSystem, VitalitySystem, NearDeathSystem, AiDeathSystem>();
}
