/*
 * Draws the player's level, experience, skill points and bodily parameters from the skill and
 * attribute entities. On initialization the player's entities are found, listeners are added and
 * the present values are drawn once through the same code that serves later changes. Spending a
 * point goes the other way: a click hands an increment to the skill action context, and the rows
 * are redrawn when the listeners hear of changed components.
 */
#include "ui/status/progress.h"

#include "core/db/player/progression.h"
#include "core/require_player.h"
#include "survival/generated/attribute_context.h"
#include "survival/generated/experience_component.h"
#include "survival/generated/health_component.h"
#include "survival/generated/hunger_component.h"
#include "survival/generated/level_component.h"
#include "survival/generated/permanent_max_health_component.h"
#include "survival/generated/permanent_max_hunger_component.h"
#include "survival/generated/permanent_max_stamina_component.h"
#include "survival/generated/permanent_max_strength_component.h"
#include "survival/generated/permanent_max_thirst_component.h"
#include "survival/generated/permanent_max_vitality_component.h"
#include "survival/generated/skill_action_context.h"
#include "survival/generated/skill_action_matcher.h"
#include "survival/generated/skill_context.h"
#include "survival/generated/skill_points_component.h"
#include "survival/generated/stamina_skill_points_component.h"
#include "survival/generated/stealth_skill_points_component.h"
#include "survival/generated/strength_skill_points_component.h"
#include "survival/generated/thirst_component.h"
#include "survival/generated/vitality_skill_points_component.h"
#include "survival/skill_requests.h"
#include "ui/status/indicators.h"
#include "ui/status/registration.h"
#include "ui/utils/number_text.h"
#include "windows/binding.h"

namespace Game::Ui {
namespace {

// The second figure is the attribute's permanent maximum, not a cap on the points: 3 points with a
// maximum of 120 read 3 / 120.
void DrawRow(const SkillUpgradeButtonView& row, int points, float maximum) {
  row.textPoints->text(types::Format("{0} / {1}", points, LocalNumberText(maximum)));
}

// The text shows the value alone and the maximum only scales the bar, so 30 of 120 reads 30 with a
// quarter filled.
void DrawParameter(engine::Text& text, engine::Image& bar, float value, float maximum) {
  text.text(types::NumberText(value));
  bar.fillAmount(ShareOf(value, maximum));
}

}  // namespace

// --- level and experience

void PlayerExperienceView::Inject(inject::Container& container) { container.Fill(experienceLevelBase_); }

void PlayerExperienceView::Listen(SkillEntity* entity) {
  entity->AddExperienceListener(this);
  // The entity may have no experience yet; drawing then waits for the listener.
  if (entity->hasExperience()) OnExperience(entity, entity->experience().Value);
}

void PlayerExperienceView::OnExperience(SkillEntity* /*entity*/, int experience) {
  const auto& levels = *experienceLevelBase_;
  const int level = levels.GetLevelByExperience(experience);
  TextLevel->text(types::Format("LVL. <size=22>{0}</size>", level));
  // The last level has no next one to measure against, so the bar is simply full and level + 1 is
  // not looked up.
  if (level >= levels.MaxLevel()) return ImageProgress->fillAmount(1);

  const int begin = levels.GetExperienceByLevel(level);
  const int end = levels.GetExperienceByLevel(level + 1);
  // The fill counts from the start of the level, not from 0: in a level that runs from 100 to 300,
  // 150 experience gives (150 - 100) / (300 - 100) = 0.25.
  ImageProgress->fillAmount(ShareOf(static_cast<float>(experience - begin), static_cast<float>(end - begin)));
}

void PlayerExperienceViewController::InitializeUi() { View().Link(&RequirePlayer(skill_), skill_); }

// --- skill points

void SkillPointsView::OnSkillPoints(SkillEntity* /*entity*/, int unspent) {
  // All four skills draw on one pool of points, so their buttons are enabled and disabled
  // together.
  for (const SkillUpgradeButtonView* row : {&*Strength, &*Stamina, &*Vitality, &*Stealth}) {
    row->button->interactable(unspent > 0);
    row->buttonActive->SetActive(unspent > 0);
  }
  // Only exactly 1 is singular; 0 takes the plural like 2 does.
  TextPointsLeft->text(
      types::Format("You have <color=#F6CF00>{0}</color> skill point{1}", unspent, unspent == 1 ? "" : "s"));
}

// The view itself hears of unspent points, while this controller hears of what the rows print,
// because a row can mix components of two entities.
void SkillPointsViewController::InitializeUi() {
  SkillPointsView& view = View();
  AttributeEntity& attributes = RequirePlayer(attribute_);
  attributes.AddPermanentMaxStrengthListener(this);
  attributes.AddPermanentMaxVitalityListener(this);
  attributes.AddPermanentMaxStaminaListener(this);
  SkillEntity& skills = RequirePlayer(skill_);
  skills.AddStrengthSkillPointsListener(this);
  skills.AddVitalitySkillPointsListener(this);
  skills.AddStaminaSkillPointsListener(this);
  skills.AddStealthSkillPointsListener(this);
  skills.AddSkillPointsListener(&view);

  // The components are read without a check here and in DrawRows, so the player's entities must
  // carry them by now.
  view.OnSkillPoints(&skills, skills.skillPoints().Value);
  DrawRows();

  using namespace ::Ecs::SkillAction::SkillActionExtensions;
  // The click comes after this method has returned, so the handler captures the function pointer
  // by value and not the row. The points are tested at the click, not when the handler is
  // attached.
  const auto spendOn = [this](const SkillUpgradeButtonView& row, void (*increment)(SkillActionContext&)) {
    OnClick(*row.button, [this, increment] {
      if (HasPointToSpend()) increment(skillAction_);
    });
  };
  spendOn(*view.Strength, IncrementStrengthSkill);
  spendOn(*view.Vitality, IncrementVitalitySkill);
  spendOn(*view.Stamina, IncrementStaminaSkill);
  spendOn(*view.Stealth, IncrementStealthSkill);
}

// Of two fingers that leave the buttons in one frame, the second may find that the first has had the last.
bool SkillPointsViewController::HasPointToSpend() const {
  using Is = SkillActionMatcher;
  const auto& waiting =
      skillAction_.GetGroup(Is::AnyOf(Is::IncrementStrengthSkill(), Is::IncrementVitalitySkill(),
                                      Is::IncrementStaminaSkill(), Is::IncrementStealthSkill()));
  // Increments still waiting count against the points: with 1 point left and 1 waiting, 1 > 1 is
  // false and the second click does nothing. std::ssize keeps the comparison signed.
  return RequirePlayer(skill_).skillPoints().Value > std::ssize(waiting);
}

// Redraws every row whichever component changed, so the listeners need not know which row is
// theirs.
void SkillPointsViewController::DrawRows() {
  const SkillPointsView& view = View();
  const AttributeEntity& attributes = RequirePlayer(attribute_);
  const SkillEntity& skills = RequirePlayer(skill_);
  DrawRow(*view.Strength, skills.strengthSkillPoints().Value, attributes.permanentMaxStrength().Value);
  DrawRow(*view.Stamina, skills.staminaSkillPoints().Value, attributes.permanentMaxStamina().Value);
  DrawRow(*view.Vitality, skills.vitalitySkillPoints().Value, attributes.permanentMaxVitality().Value);
  // Stealth is the one row without a maximum, so it bypasses DrawRow.
  view.Stealth->textPoints->text(std::to_string(skills.stealthSkillPoints().Value));
}

// --- the parameters beside the equipment

void ParametersPanelView::OnLevel(SkillEntity* /*entity*/, int level) {
  TextLevel->text(std::to_string(level));
}

// The maximum is read from the entity on each call instead of being kept here, so text and bar are
// of the same moment. Hunger and thirst work alike.
void ParametersPanelView::OnHealth(AttributeEntity* entity, float value) {
  DrawParameter(*TextHealth, *ImageHealth, value, entity->permanentMaxHealth().Value);
}

void ParametersPanelView::OnHunger(AttributeEntity* entity, float value) {
  DrawParameter(*TextHunger, *ImageHunger, value, entity->permanentMaxHunger().Value);
}

void ParametersPanelView::OnThirst(AttributeEntity* entity, float value) {
  DrawParameter(*TextThirst, *ImageThirst, value, entity->permanentMaxThirst().Value);
}

void ParametersPanelViewController::InitializeUi() {
  ParametersPanelView& view = View();
  SkillEntity& skills = RequirePlayer(skill_);
  AttributeEntity& attributes = RequirePlayer(attribute_);
  skills.AddLevelListener(&view);
  attributes.AddAttributeHealthListener(&view);
  attributes.AddAttributeHungerListener(&view);
  attributes.AddAttributeThirstListener(&view);

  // These calls fill the panel at once instead of leaving it until each value next changes. Level,
  // health, hunger and thirst must exist on the player by now.
  view.OnLevel(&skills, skills.level().Value);
  view.OnHealth(&attributes, attributes.health().Value);
  view.OnHunger(&attributes, attributes.hunger().Value);
  view.OnThirst(&attributes, attributes.thirst().Value);
}

}  // namespace Game::Ui

void Modules::Ui::Status::RegisterProgressViews() {
  using namespace Game::Ui;
  // The row is a component inside SkillPointsView and has no controller, so it is registered apart
  // from the pairs below.
  engine::RegisterComponent<SkillUpgradeButtonView>();
  SimpleUi::RegisterView<PlayerExperienceViewController, PlayerExperienceView>();
  SimpleUi::RegisterView<SkillPointsViewController, SkillPointsView>();
  SimpleUi::RegisterView<ParametersPanelViewController, ParametersPanelView>();
}
