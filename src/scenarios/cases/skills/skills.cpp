/*
 * Plays the loaded game to check that the player's level follows from experience, and that four
 * skill buttons each spend a point and raise their attribute. A case registers its substitutes,
 * loads the game, writes a component of the player's skills, waits for the game to react and reads
 * the result back. Expected values are literals or come from the settings tables, so most numbers
 * here move with those tables.
 */
#include "game_model/generated/basic_stealth_component.h"
#include "scenarios/cases/player.h"
#include "scenarios/cases/skills/experience_bar.h"
#include "scenarios/cases/substitutes.h"
#include "scenarios/harness/case.h"
#include "scenarios/harness/player_attribute_utils.h"
#include "survival/generated/attribute_context.h"
#include "survival/generated/level_component.h"
#include "survival/generated/permanent_max_stamina_component.h"
#include "survival/generated/permanent_max_vitality_component.h"
#include "survival/generated/skill_points_component.h"
#include "survival/generated/stamina_skill_points_component.h"
#include "survival/generated/stealth_skill_points_component.h"
#include "survival/generated/strength_component.h"
#include "survival/generated/strength_skill_points_component.h"
#include "survival/generated/vitality_skill_points_component.h"
#include "ui/containers/equipment.h"
#include "ui/status/progress.h"

namespace Tests::Playable::Gameplay::Skills {
namespace {

AttributeEntity& PlayerAttributes() { return Utils::PlayerAttributeUtils::Player(); }

}  // namespace

namespace Experience {
namespace {

class ExperiencePlayableTest final : public UiTest {
 public:
  void SubstituteResources() override {
    // Kept so that LevelChangedBySettingsBase can walk the rows of the table that was registered.
    experienceLevelBase_ = SubstituteLevels();
    GameplayUtils::MakeTutorialCompleted();
  }

  Routine LevelChanged() {
    co_await LoadAtFirstLevel();
    // Goes from high to low and up again, so the level has to fall with experience as well as
    // rise.
    co_await AssertLevelAt(999'999, 10);
    co_await AssertLevelAt(5, 1);
    co_await AssertLevelAt(43, 3);
  }

  Routine LevelChangedBySettingsBase() {
    co_await LoadAtFirstLevel();
    // Each row is tried at its exact threshold, so reaching it must already give the level: where
    // level 2 begins at 20, experience 20 gives 2.
    for (const auto& row : experienceLevelBase_->GetAllLevelsByExperience())
      co_await AssertLevelAt(row.RequiredExperience, row.Level);
  }

 private:
  static Routine LoadAtFirstLevel() {
    co_await GameplayUtils::Load();
    // UiLevel gives 0 for a label without a number, so 1 also shows that the label has been filled
    // in.
    Assert::AreEqual(1, UiLevel());
    Assert::AreEqual(0.f, UiExperienceFillAmount());
  }

  static Routine AssertLevelAt(int experience, int level) {
    PlayerSkills().ReplaceExperience(experience);
    // Only the experience was written. The game has one frame to derive the level from it.
    co_await NextFrame();
    Assert::AreEqual(level, PlayerSkills().level().Value);
  }

  std::shared_ptr<Db::Player::IExperienceLevelBase> experienceLevelBase_;
};

CASE(ExperiencePlayableTest, LevelChanged);
CASE(ExperiencePlayableTest, LevelChangedBySettingsBase);

}  // namespace
}  // namespace Experience

namespace {

using Db::Player::Skill::ESkillName;
using Game::Ui::SkillPointsView;

class SkillsApplyPlayableTest final : public UiTest {
 public:
  void SubstituteResources() override { GameplayUtils::MakeTutorialCompleted(); }

  Routine Upgrade_Strength_Skill() {
    co_await OpenSkillsWithPoints(2);
    // The sum expected below has no starting value in it, so strength has to begin at 0.
    Assert::AreEqual(0.f, PlayerAttributes().strength().Value);
    co_await Upgrade(&SkillPointsView::Strength);
    co_await Upgrade(&SkillPointsView::Strength);
    Assert::AreEqual(0, PlayerSkills().skillPoints().Value);
    Assert::AreEqual(2, PlayerSkills().strengthSkillPoints().Value);
    // Each point has a gain of its own, so two points are worth the value for 1 plus the value for
    // 2, not the value for 2 alone.
    Assert::AreEqual(
        GetSkillValueByPoints(ESkillName::Strength, 1) + GetSkillValueByPoints(ESkillName::Strength, 2),
        PlayerAttributes().strength().Value);
    co_await AssertStillOpen();
  }

  Routine Upgrade_Stamina_Skill() {
    co_await OpenSkillsWithPoints(1);
    const float before = PlayerAttributes().permanentMaxStamina().Value;
    co_await Upgrade(&SkillPointsView::Stamina);
    Assert::AreEqual(0, PlayerSkills().skillPoints().Value);
    Assert::AreEqual(1, PlayerSkills().staminaSkillPoints().Value);
    AssertRaisedByFirstPoint(ESkillName::Stamina, before, PlayerAttributes().permanentMaxStamina().Value);
    co_await AssertStillOpen();
  }

  Routine Upgrade_Vitality_Skill() {
    co_await OpenSkillsWithPoints(1);
    const float before = PlayerAttributes().permanentMaxVitality().Value;
    co_await Upgrade(&SkillPointsView::Vitality);
    Assert::AreEqual(0, PlayerSkills().skillPoints().Value);
    Assert::AreEqual(1, PlayerSkills().vitalitySkillPoints().Value);
    AssertRaisedByFirstPoint(ESkillName::Vitality, before, PlayerAttributes().permanentMaxVitality().Value);
    co_await AssertStillOpen();
  }

  Routine Upgrade_Stealth_Skill() {
    co_await OpenSkillsWithPoints(1);
    // Stealth is read from the player's entity, the other three attributes from the entity of
    // attributes.
    const float before = PlayerEntity().basicStealth().Value;
    Assert::AreEqual(0.f, before);
    co_await Upgrade(&SkillPointsView::Stealth);
    Assert::AreEqual(0, PlayerSkills().skillPoints().Value);
    Assert::AreEqual(1, PlayerSkills().stealthSkillPoints().Value);
    AssertRaisedByFirstPoint(ESkillName::Stealth, before, PlayerEntity().basicStealth().Value);
    co_await AssertStillOpen();
  }

 private:
  using SkillRow = engine::Handle<Game::Ui::SkillUpgradeButtonView> SkillPointsView::*;

  static float GetSkillValueByPoints(ESkillName skill, int points) {
    return DiUtils::Container()->Resolve<Db::Player::Skill::ISkillSettingsBase>().GetSkillValueByPoints(
        skill, points);
  }

  static Routine OpenSkillsWithPoints(int points) {
    co_await GameplayUtils::Load();
    co_await GameplayUtils::OpenInventory();
    // Written after the inventory is opened, so the points have to reach a screen that is already
    // up. The second gives it time.
    PlayerSkills().ReplaceSkillPoints(points);
    co_await Seconds(1);
  }

  static Routine Upgrade(SkillRow row) {
    // The pointer to member picks the row, and with it the button, in whichever view is on the
    // scene now. One call is one click and spends one point.
    GameplayUtils::Click(*(Find<SkillPointsView>().*row)->button);
    co_await Seconds(1);
  }

  static void AssertRaisedByFirstPoint(ESkillName skill, float before, float now) {
    const float gain = GetSkillValueByPoints(skill, 1);
    // With a gain of 0 the comparison below would hold even if the upgrade did nothing.
    Assert::AreNotEqual(0.f, gain);
    Assert::AreEqual(before + gain, now);
  }

  static Routine AssertStillOpen() {
    // Spending points must not close the equipment screen.
    co_await AssertUiViewActive<Game::Ui::Container::EquipmentView>();
    co_await Seconds(1);
  }
};

CASE(SkillsApplyPlayableTest, Upgrade_Strength_Skill);
CASE(SkillsApplyPlayableTest, Upgrade_Stamina_Skill);
CASE(SkillsApplyPlayableTest, Upgrade_Vitality_Skill);
CASE(SkillsApplyPlayableTest, Upgrade_Stealth_Skill);

}  // namespace
}  // namespace Tests::Playable::Gameplay::Skills
