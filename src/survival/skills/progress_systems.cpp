// From a deed to experience, from experience to levels and points, and from a point to a skill.

#include <cstdint>

#include "core/binding/system_registry.h"
#include "core/db/services/bonus.h"
#include "core/find_entities.h"
#include "core/require_player.h"
#include "core/signals/game.h"
#include "core/systems/request_system.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/uid_component.h"
#include "inject/signal_bus.h"
#include "survival/generated/attribute_context.h"
#include "survival/generated/change_experience_component.h"
#include "survival/generated/change_level_component.h"
#include "survival/generated/experience_component.h"
#include "survival/generated/level_component.h"
#include "survival/generated/player_action_component.h"
#include "survival/generated/skill_action_context.h"
#include "survival/generated/skill_action_matcher.h"
#include "survival/generated/skill_context.h"
#include "survival/generated/skill_matcher.h"
#include "survival/generated/skill_points_component.h"
#include "survival/skill_requests.h"
#include "survival/skills/registration.h"
#include "survival/skills/skills.h"
#include "types/numbers.h"

namespace Survival {
namespace {

using namespace Ecs::SkillAction::SkillActionExtensions;
using Db::Player::IExperienceLevelBase;
using Db::Player::Skill::ISkillSettingsBase;
using Request = SkillActionEntity;

// Puts the player's progress record in place when the game starts. The player's game entity must
// exist by then, or RequirePlayer throws.
class PlayerSkillInitializeSystem final : public Implements<ecs::IInitializeSystem> {
 public:
  INJECT(PlayerSkillInitializeSystem(SkillContext& skills, GameContext& game,
                                     const IExperienceLevelBase& levels, const ISkillSettingsBase& settings))
      : skills_(skills), game_(game), levels_(levels), settings_(settings) {}

  void Initialize() override {
    GameEntity& player = RequirePlayer(game_);
    SkillEntity* const progress = skills_.playerEntity();
    // Only a record marked as loaded is resumed; in other cases a new one is begun.
    if (progress && progress->isLoaded())
      Resume(*progress, player);
    else
      Begin(player);
  }

 private:
  void Begin(const GameEntity& player) {
    SkillEntity* const progress = skills_.CreateEntity();
    progress->isPlayer(true);
    // The record shares the player's uid, and by it the skill systems below find the entity that a
    // point raises.
    progress->AddUid(player.uid().Value);
    // The systems below read these values without asking whether they are there, so a new record
    // needs them from the start, even at zero.
    progress->AddLevel(0);
    progress->AddExperience(0);
    progress->AddSkillPoints(0);
    progress->AddStealthSkillPoints(0);
    progress->AddVitalitySkillPoints(0);
    progress->AddStaminaSkillPoints(0);
    progress->AddStrengthSkillPoints(0);
  }

  // The player is a new entity at every start, and the points of his levels were given when he reached them.
  // The other three skills are restored with his attributes.
  void Resume(SkillEntity& progress, GameEntity& player) {
    // The saved uid belongs to the entity of an earlier start and would no longer lead to the
    // player.
    progress.ReplaceUid(player.uid().Value);
    // Written straight to the record and not asked for with ChangeLevel, which would hand out the
    // points of these levels a second time. It is worked out from the experience, so the level
    // follows the present table.
    progress.ReplaceLevel(levels_.GetLevelByExperience(progress.experience().Value));
    StealthSkill.Restore(player, progress, settings_);
  }

  SkillContext& skills_;
  GameContext& game_;
  const IExperienceLevelBase& levels_;
  const ISkillSettingsBase& settings_;
};

// --- experience and levels

class PlayerActionExperienceSystem final : public ARequestSystem<Request> {
 public:
  INJECT(PlayerActionExperienceSystem(SkillActionContext& requests, SkillContext& skills,
                                      const Db::Player::IExperienceByActionBase& worth))
      : ARequestSystem(requests, SkillActionMatcher::PlayerAction()),
        requests_(requests),
        skills_(skills),
        worth_(worth) {}

 private:
  // Turns a deed into a request for experience and does not touch the record itself, so that the
  // gain passes through ChangeExperienceSystem and its coefficient like any other.
  void CarryOut(Request& request) override {
    ChangeExperience(requests_, RequirePlayer(skills_).uid().Value,
                     worth_.GetExperienceByAction(request.playerAction().Value));
  }

  SkillActionContext& requests_;
  SkillContext& skills_;
  const Db::Player::IExperienceByActionBase& worth_;
};

// Applies a gain or loss to the player's total. Replacing the component is what wakes LevelSystem.
class ChangeExperienceSystem final : public ARequestSystem<Request> {
 public:
  INJECT(ChangeExperienceSystem(SkillActionContext& requests, SkillContext& skills,
                                const Db::Bonus::IBonusBase& bonus))
      : ARequestSystem(requests, SkillActionMatcher::ChangeExperience()), skills_(skills), bonus_(bonus) {}

 private:
  void CarryOut(Request& request) override {
    int delta = request.changeExperience().Delta;
    // Losses pass unscaled. With a coefficient of 1.5 a gain of 5 becomes 7, the fraction being
    // dropped, while -5 stays -5. The settings are read for each gain.
    if (delta > 0)
      delta = types::Truncate(bonus_.Settings().ExperienceCoefficient * static_cast<float>(delta));
    SkillEntity& progress = RequirePlayer(skills_);
    // The sum is made in 64 bits, so it cannot overflow before Saturate brings it back into the
    // range of an int.
    progress.ReplaceExperience(types::Saturate(std::int64_t{progress.experience().Value} + delta));
  }

  SkillContext& skills_;
  const Db::Bonus::IBonusBase& bonus_;
};

// Asks for the level that the experience is worth, also when it is the present one.
class LevelSystem final : public AAddedSystem<SkillEntity> {
 public:
  INJECT(LevelSystem(SkillContext& skills, SkillActionContext& requests, const IExperienceLevelBase& levels))
      : AAddedSystem(skills, SkillMatcher::Experience()), requests_(requests), levels_(levels) {}

 private:
  // OnAdded reads the present level, so a record that has none yet is passed over.
  bool Filter(SkillEntity* progress) override {
    return AAddedSystem::Filter(progress) && progress->hasLevel();
  }
  void OnAdded(SkillEntity& progress) override {
    const int level = levels_.GetLevelByExperience(progress.experience().Value);
    // The request carries a difference, not the new level: experience worth level 5 on a record at
    // level 3 asks for 2, and a loss can make it negative. A difference of 0 does no harm, as the
    // points and the level keep their values and no signal is fired.
    ChangeLevel(requests_, progress.uid().Value, level - progress.level().Value);
  }

  SkillActionContext& requests_;
  const IExperienceLevelBase& levels_;
};

// A point for each level, up or down. It leaves the request to the system below.
class ChangeSkillPointsSystem final : public AAddedSystem<Request> {
 public:
  INJECT(ChangeSkillPointsSystem(SkillActionContext& requests, SkillContext& skills))
      : AAddedSystem(requests, SkillActionMatcher::ChangeLevel()), skills_(skills) {}

 private:
  void OnAdded(Request& request) override {
    SkillEntity& progress = RequirePlayer(skills_);
    // A negative delta takes points away again: three levels lost cost three points.
    progress.ReplaceSkillPoints(progress.skillPoints().Value + request.changeLevel().Delta);
  }

  SkillContext& skills_;
};

// The second reader of the level request. It comes after ChangeSkillPointsSystem, so the new
// points are already counted when the signal goes out.
class ChangeLevelSystem final : public ARequestSystem<Request> {
 public:
  INJECT(ChangeLevelSystem(SkillActionContext& requests, SkillContext& skills, inject::SignalBus& signals))
      : ARequestSystem(requests, SkillActionMatcher::ChangeLevel()), skills_(skills), signals_(signals) {}

 private:
  void CarryOut(Request& request) override {
    SkillEntity& progress = RequirePlayer(skills_);
    const int delta = request.changeLevel().Delta;
    progress.ReplaceLevel(progress.level().Value + delta);
    // The level is read again after the replacement, so the signal carries the new one. A rise by
    // several levels fires once: from 3 with a delta of 2, listeners hear of 5 alone. A fall is
    // silent.
    if (delta > 0) signals_.Fire(Game::Signals::SignalPlayerLevelUp{progress.level().Value});
  }

  SkillContext& skills_;
  inject::SignalBus& signals_;
};

// --- spending points

// Whether there is a point to spend is for the skill screen to see. A request is used up by losing its flag.
template <class TEntity>
class AApplySkillSystem : public AAddedSystem<Request> {
 protected:
  // The increment is the index of the request's flag.
  AApplySkillSystem(SkillContext& skills, SkillActionContext& requests, ecs::Context<TEntity>& targets,
                    const ISkillSettingsBase& settings, int increment, const Skill<TEntity>& skill)
      : AAddedSystem(requests, SkillActionMatcher::AllOf(increment)),
        skills_(skills),
        targets_(targets),
        settings_(settings),
        increment_(increment),
        skill_(skill) {}

 private:
  // Buys the next point of one skill: counts it in the progress record and raises the figure on
  // the target. The derived systems differ only in flag, skill and target context.
  void OnAdded(Request& request) final {
    // Cleared before anything can return, so a request that cannot be met is used up too and does
    // not linger.
    request.SetFlag(increment_, false);
    SkillEntity& progress = RequirePlayer(skills_);
    TEntity* const target = GetEntityWithUid(targets_, progress.uid().Value);
    // The number of the point being bought, which is also its key in the settings table.
    const int point = skill_.Spent(progress) + 1;
    // Leaves before the first write, so a skill at its limit or a missing target costs no point.
    if (!target || !settings_.HasValueForPoints(skill_.name, point)) return;

    // The three writes belong together. With 2 points unspent and 3 in the skill, point is 4: 1
    // stays unspent, the skill counts 4, and the target gains the table's value for 4.
    progress.ReplaceSkillPoints(progress.skillPoints().Value - 1);
    skill_.ReplaceSpent(progress, point);
    // The table's value is added to what the target has, so it is the worth of this one point and
    // not a total. Skill::Restore counts on the same when it adds the points up after loading.
    skill_.Raise(*target, settings_.GetSkillValueByPoints(skill_.name, point));
  }

  SkillContext& skills_;
  // Must be the context of the entity that skill_ raises: the attribute record for stamina,
  // strength and vitality, the game entity for stealth.
  ecs::Context<TEntity>& targets_;
  const ISkillSettingsBase& settings_;
  // Serves twice: the matcher waits for this flag, and OnAdded clears it.
  int increment_;
  // Held by reference, so it has to outlive the system; the skills passed below are constants of
  // static storage.
  const Skill<TEntity>& skill_;
};

// Flag and skill are paired by hand here and in the three systems below. A mismatched pair of the
// same entity type would still compile and spend the point on the wrong skill.
struct ApplyStaminaSkillSystem final : AApplySkillSystem<AttributeEntity> {
  INJECT(ApplyStaminaSkillSystem(SkillContext& skills, SkillActionContext& requests,
                                 AttributeContext& attributes, const ISkillSettingsBase& settings))
      : AApplySkillSystem(skills, requests, attributes, settings, Request::Lookup::IncrementStaminaSkill,
                          StaminaSkill) {}
};

// Stealth is kept on the player's game entity, hence the other context.
struct ApplyStealthSkillSystem final : AApplySkillSystem<GameEntity> {
  INJECT(ApplyStealthSkillSystem(SkillContext& skills, SkillActionContext& requests, GameContext& game,
                                 const ISkillSettingsBase& settings))
      : AApplySkillSystem(skills, requests, game, settings, Request::Lookup::IncrementStealthSkill,
                          StealthSkill) {}
};

struct ApplyStrengthSkillSystem final : AApplySkillSystem<AttributeEntity> {
  INJECT(ApplyStrengthSkillSystem(SkillContext& skills, SkillActionContext& requests,
                                  AttributeContext& attributes, const ISkillSettingsBase& settings))
      : AApplySkillSystem(skills, requests, attributes, settings, Request::Lookup::IncrementStrengthSkill,
                          StrengthSkill) {}
};

struct ApplyVitalitySkillSystem final : AApplySkillSystem<AttributeEntity> {
  INJECT(ApplyVitalitySkillSystem(SkillContext& skills, SkillActionContext& requests,
                                  AttributeContext& attributes, const ISkillSettingsBase& settings))
      : AApplySkillSystem(skills, requests, attributes, settings, Request::Lookup::IncrementVitalitySkill,
                          VitalitySkill) {}
};

}  // namespace
}  // namespace Survival

void Modules::Survival::Skills::RegisterProgressSystems(SystemRegistry& registry) {
  using namespace ::Survival;
  // The sequence follows the requests: a deed asks for experience, experience for a level, and the
  // level brings points. ChangeSkillPointsSystem must stay ahead of ChangeLevelSystem, as both
  // read the same request.
  registry.Add<PlayerSkillInitializeSystem, PlayerActionExperienceSystem, ChangeExperienceSystem, LevelSystem,
               ChangeSkillPointsSystem, ChangeLevelSystem, ApplyStaminaSkillSystem, ApplyStealthSkillSystem,
               ApplyStrengthSkillSystem, ApplyVitalitySkillSystem>();
}
