/*
 * Pairs three views, which hold widgets and draw, with controllers that find the player's entities
 * and connect them to the views. Changes arrive through listener interfaces: the views implement
 * those for what they draw themselves, while SkillPointsViewController implements those for the
 * skill rows. The controllers keep their contexts by reference, so the contexts must outlive them.
 */
#pragma once

#include "engine/canvas/widgets.h"
#include "survival/generated/attribute_health_listener.h"
#include "survival/generated/attribute_hunger_listener.h"
#include "survival/generated/attribute_thirst_listener.h"
#include "survival/generated/experience_listener.h"
#include "survival/generated/level_listener.h"
#include "survival/generated/permanent_max_stamina_listener.h"
#include "survival/generated/permanent_max_strength_listener.h"
#include "survival/generated/permanent_max_vitality_listener.h"
#include "survival/generated/skill_entity.h"
#include "survival/generated/skill_points_listener.h"
#include "survival/generated/stamina_skill_points_listener.h"
#include "survival/generated/stealth_skill_points_listener.h"
#include "survival/generated/strength_skill_points_listener.h"
#include "survival/generated/vitality_skill_points_listener.h"
#include "ui/linkable_view.h"
#include "ui/ui_initializable.h"
#include "windows/controller.h"

class AttributeContext;
class SkillActionContext;
class SkillContext;

namespace Db::Player {
struct IExperienceLevelBase;
}

// How far the player has come: the HUD's experience bar, and the two panels of the equipment screen.
namespace Game::Ui {

// Unlike the two panels below, this view is linked to one entity: Listen subscribes it and draws
// the present value, and Reset empties the bar.
class PlayerExperienceView final : public ::Core::Utils::LinkableUiView<SkillEntity>,
                                   public virtual inject::Injected,
                                   public IExperienceListener {
 public:
  engine::Handle<engine::Text> TextLevel;
  engine::Handle<engine::Image> ImageProgress;

  // Must come before the first OnExperience, which reads the level table without a null check.
  void Inject(inject::Container& container) override;

  void Listen(SkillEntity* entity) override;
  // Only the bar is cleared; the level text keeps its last value until the next OnExperience.
  void Reset() override { ImageProgress->fillAmount(0); }

  // experience is the running total over all levels. The level is worked out from it, so the level
  // component is not needed here.
  void OnExperience(SkillEntity* entity, int experience) override;

  RECORD(PlayerExperienceView, (TextLevel), (ImageProgress))

 private:
  ::Db::Player::IExperienceLevelBase* experienceLevelBase_ = nullptr;
};

// Only links the view to the player; from then on the view handles the changes itself.
class PlayerExperienceViewController final
    : public Extends<SimpleUi::UiController<PlayerExperienceView>, MvUtils::Interfaces::IUiInitializable> {
 public:
  INJECT(PlayerExperienceViewController(SkillContext& skill)) : skill_(skill) {}

  void InitializeUi() override;

 private:
  SkillContext& skill_;
};

// The row of one skill.
class SkillUpgradeButtonView final : public engine::Component {
 public:
  // Points and maximum, or the points alone in the stealth row.
  engine::Handle<engine::Text> textPoints;
  // The look of a button that can be pressed.
  engine::Handle<engine::SceneObject> buttonActive;
  // Its interactable state is switched together with buttonActive, so look and behaviour agree.
  engine::Handle<engine::Button> button;

  RECORD(SkillUpgradeButtonView, (textPoints), (buttonActive), (button))
};

// Listens for the unspent points alone. The text of the rows is written by
// SkillPointsViewController, which can reach both entities.
class SkillPointsView final : public SimpleUi::UiView, public ISkillPointsListener {
 public:
  engine::Handle<engine::Text> TextPointsLeft;
  // All four rows must be set, since drawing dereferences each of them without a check.
  engine::Handle<SkillUpgradeButtonView> Strength;
  engine::Handle<SkillUpgradeButtonView> Stamina;
  engine::Handle<SkillUpgradeButtonView> Vitality;
  engine::Handle<SkillUpgradeButtonView> Stealth;

  // unspent is what is left for all four skills together; at 0 every button is disabled.
  void OnSkillPoints(SkillEntity* entity, int unspent) override;

  RECORD(SkillPointsView, (TextPointsLeft), (Strength), (Stamina), (Vitality), (Stealth))
};

// Joins the maxima of the attribute entity with the points of the skill entity. Each listener
// method redraws all the rows, so the panel ends up right whichever of the two entities changes
// first.
class SkillPointsViewController final
    : public Extends<SimpleUi::UiController<SkillPointsView>, MvUtils::Interfaces::IUiInitializable>,
      public IPermanentMaxStrengthListener,
      public IPermanentMaxVitalityListener,
      public IPermanentMaxStaminaListener,
      public IStrengthSkillPointsListener,
      public IVitalitySkillPointsListener,
      public IStaminaSkillPointsListener,
      public IStealthSkillPointsListener {
 public:
  // The first two contexts are read for the player's entities. The third takes the increments and
  // is also searched for those still waiting.
  INJECT(SkillPointsViewController(AttributeContext& attribute, SkillContext& skill,
                                   SkillActionContext& skillAction))
      : attribute_(attribute), skill_(skill), skillAction_(skillAction) {}

  // Run it once for a view: it adds listeners and click handlers and removes none beforehand.
  void InitializeUi() override;

  // The value passed in is ignored here and in the methods below, as DrawRows reads everything
  // afresh from the entities.
  void OnPermanentMaxStrength(AttributeEntity*, float) override { DrawRows(); }
  void OnPermanentMaxVitality(AttributeEntity*, float) override { DrawRows(); }
  void OnPermanentMaxStamina(AttributeEntity*, float) override { DrawRows(); }
  void OnStrengthSkillPoints(SkillEntity*, int) override { DrawRows(); }
  void OnVitalitySkillPoints(SkillEntity*, int) override { DrawRows(); }
  void OnStaminaSkillPoints(SkillEntity*, int) override { DrawRows(); }
  void OnStealthSkillPoints(SkillEntity*, int) override { DrawRows(); }

 private:
  // Needs the player in both contexts, with every component that it prints.
  void DrawRows();
  // Needed besides the disabled buttons, because those change only once the points component has
  // changed, which can be later than a second click.
  bool HasPointToSpend() const;

  AttributeContext& attribute_;
  SkillContext& skill_;
  SkillActionContext& skillAction_;
};

// The level comes from the skill entity and the rest from the attribute entity, so the controller
// subscribes this view to both instead of linking it to one.
class ParametersPanelView final : public SimpleUi::UiView,
                                  public ILevelListener,
                                  public IAttributeHealthListener,
                                  public IAttributeHungerListener,
                                  public IAttributeThirstListener {
 public:
  engine::Handle<engine::Text> TextLevel;
  engine::Handle<engine::Image> ImageHealth;
  engine::Handle<engine::Text> TextHealth;
  engine::Handle<engine::Image> ImageHunger;
  engine::Handle<engine::Text> TextHunger;
  engine::Handle<engine::Image> ImageThirst;
  engine::Handle<engine::Text> TextThirst;

  // Takes the level ready-made from its component, whereas PlayerExperienceView derives it from
  // experience.
  void OnLevel(SkillEntity* entity, int level) override;
  // The value is passed in but the maximum is read from the entity, so health, hunger and thirst
  // each need their permanent maximum there.
  void OnHealth(AttributeEntity* entity, float value) override;
  void OnHunger(AttributeEntity* entity, float value) override;
  void OnThirst(AttributeEntity* entity, float value) override;

  RECORD(ParametersPanelView, (TextLevel), (ImageHealth), (TextHealth), (ImageHunger), (TextHunger),
         (ImageThirst), (TextThirst))
};

// Does the subscribing and the first drawing, then takes no part in updates: the listeners it adds
// are the view's.
class ParametersPanelViewController final
    : public Extends<SimpleUi::UiController<ParametersPanelView>, MvUtils::Interfaces::IUiInitializable> {
 public:
  INJECT(ParametersPanelViewController(AttributeContext& attribute, SkillContext& skill))
      : attribute_(attribute), skill_(skill) {}

  void InitializeUi() override;

 private:
  AttributeContext& attribute_;
  SkillContext& skill_;
};

}  // namespace Game::Ui
