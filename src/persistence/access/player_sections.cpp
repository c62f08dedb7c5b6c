// The sections of the player's body and skills, and of the clock.

#include "game_model/generated/coins_component.h"
#include "game_model/generated/uid_component.h"
#include "inject/container.h"
#include "persistence/access/entity_access.h"
#include "persistence/access/property_accesses.h"
#include "persistence/access/registration.h"
#include "persistence/general_state.h"
#include "survival/generated/attribute_context.h"
#include "survival/generated/attribute_matcher.h"
#include "survival/generated/experience_component.h"
#include "survival/generated/health_component.h"
#include "survival/generated/hunger_component.h"
#include "survival/generated/oxygen_component.h"
#include "survival/generated/skill_context.h"
#include "survival/generated/skill_matcher.h"
#include "survival/generated/skill_points_component.h"
#include "survival/generated/stamina_component.h"
#include "survival/generated/stamina_skill_points_component.h"
#include "survival/generated/stealth_skill_points_component.h"
#include "survival/generated/strength_skill_points_component.h"
#include "survival/generated/thirst_component.h"
#include "survival/generated/vitality_skill_points_component.h"
#include "world/generated/environment_context.h"
#include "world/generated/environment_matcher.h"
#include "world/generated/time_total_seconds_component.h"

namespace Ecs::Access {
namespace {

using namespace ::Generated::Components;

using PlayerAttributePropertyAccess =
    ObjectPropertyAccess<AttributeEntity, PlayerAttributeState, HealthPropertyAccess, ThirstPropertyAccess,
                         HungerPropertyAccess, OxygenPropertyAccess, StaminaPropertyAccess,
                         CoinsPropertyAccess>;

// The player's body values and coins, in one record. A value that the record lacks adds no
// component, so a loaded player may come back without, say, oxygen.
class PlayerAttributeAccess final : public ASingleEntityAccess<AttributeEntity, PlayerAttributeState> {
 public:
  INJECT(PlayerAttributeAccess(AttributeContext& attributes, const ObjectAccess& objectAccess))
      : ASingleEntityAccess(attributes, AttributeMatcher::Player().NoneOf(AttributeMatcher::Destroyed()),
                            objectAccess) {}

 private:
  void OnEntitySetState(AttributeEntity& player) override {
    // The Player mark is not in the record but the matcher needs it. Without it the loaded entity
    // would not be found at the next save, and the section would be written blank.
    player.isPlayer(true);
    // Set only on this path, so it tells an entity made from a record from one that was made
    // elsewhere and not marked.
    player.isLoaded(true);
  }
};

using EnvironmentPropertyAccess =
    ObjectPropertyAccess<EnvironmentEntity, EnvironmentState, TimeTotalSecondsPropertyAccess>;

// The clock's section: its record holds a single value, the total seconds. The matcher goes by the
// Environment mark, not by the time component, so an environment without a time is still found and
// leaves the field blank.
class EnvironmentAccess final : public ASingleEntityAccess<EnvironmentEntity, EnvironmentState> {
 public:
  INJECT(EnvironmentAccess(EnvironmentContext& environment, const ObjectAccess& objectAccess))
      : ASingleEntityAccess(environment,
                            EnvironmentMatcher::Environment().NoneOf(EnvironmentMatcher::Destroyed()),
                            objectAccess) {}

 private:
  void OnEntitySetState(EnvironmentEntity& environment) override {
    // Put back by hand for the same reason as the player's mark: the group behind WriteState is
    // built on it.
    environment.isEnvironment(true);
    environment.isLoaded(true);
  }
};

using SkillPropertyAccess =
    ObjectPropertyAccess<SkillEntity, SkillState, UidPropertyAccess, SkillPointsPropertyAccess,
                         StaminaSkillPointsPropertyAccess, StealthSkillPointsPropertyAccess,
                         StrengthSkillPointsPropertyAccess, VitalitySkillPointsPropertyAccess,
                         ExperiencePropertyAccess>;

// Skill points, one kind per component, with the experience and the uid. It uses the Player mark
// of the skill context, which is separate from the one on the attribute entity.
class SkillAccess final : public ASingleEntityAccess<SkillEntity, SkillState> {
 public:
  INJECT(SkillAccess(SkillContext& skills, const ObjectAccess& objectAccess))
      : ASingleEntityAccess(skills, SkillMatcher::Player().NoneOf(SkillMatcher::Destroyed()), objectAccess) {}

 private:
  void OnEntitySetState(SkillEntity& progress) override {
    progress.isPlayer(true);
    progress.isLoaded(true);
    // The level is not saved, so every loaded entity starts at 0, whatever experience its record
    // brings. A level added to SkillPropertyAccess would already be on the entity when this line
    // adds one.
    progress.AddLevel(0);
  }
};

}  // namespace
}  // namespace Ecs::Access

void Modules::Persistence::Access::BindPlayerSections(inject::Container& container) {
  using namespace Ecs::Access;
  // Each of these fits exactly one access below by its pair of entity and record types, which is
  // how the constructors receive the right one.
  container.BindInterfaces<PlayerAttributePropertyAccess, EnvironmentPropertyAccess, SkillPropertyAccess>()
      .Single();
  // A class left out of this list would not be there when GeneralStateAccess resolves the access
  // for its section.
  container.BindInterfaces<PlayerAttributeAccess, EnvironmentAccess, SkillAccess>().Single();
}
