/*
 * Shows the player's bodily state in two view and controller pairs, one for the vital parameters
 * and one for being in water. Each controller links its view to the player's attribute entity, and
 * the view then redraws on that entity's change events. The tutorial reaches the first pair
 * through its controller, which hides some indicators while it runs. The second controller is also
 * the ISwimController that gives out the swim velocity and switches swimming mode.
 */
#pragma once

#include "quests/tutorial_related_object.h"
#include "survival/generated/active_max_stamina_listener.h"
#include "survival/generated/attribute_entity.h"
#include "survival/generated/attribute_health_listener.h"
#include "survival/generated/attribute_hunger_listener.h"
#include "survival/generated/attribute_oxygen_listener.h"
#include "survival/generated/attribute_stamina_listener.h"
#include "survival/generated/attribute_thirst_listener.h"
#include "ui/hud/walking_buttons.h"
#include "ui/linkable_view.h"
#include "ui/status/indicators.h"
#include "ui/swim_controller.h"
#include "ui/ui_initializable.h"
#include "windows/controller.h"

class AttributeContext;

// What the HUD shows of the player's body.
namespace Game::Ui {

// Five listeners feed five indicators. Stamina and energy are both measured against the permanent
// maximum of stamina, so their bars can be compared directly.
class VitalParametersView final : public ::Core::Utils::AttributeLinkableUiView,
                                  public IAttributeHealthListener,
                                  public IAttributeHungerListener,
                                  public IAttributeThirstListener,
                                  public IAttributeStaminaListener,
                                  public IActiveMaxStaminaListener {
 public:
  engine::Handle<HudIndicatorViewWithInfo> HealthIndicator;
  engine::Handle<HudIndicatorViewWithInfo> StaminaIndicator;
  // How far stamina can return.
  engine::Handle<HudIndicatorViewWithInfo> EnergyIndicator;
  // Hunger and thirst have no figures: they stay invisible until the share falls to the threshold.
  engine::Handle<HudIndicatorBlinkableView> HungerIndicator;
  engine::Handle<HudIndicatorBlinkableView> ThirstIndicator;

  void Listen(AttributeEntity* entity) override;
  void Reset() override;

  // The value is passed in but the maximum is read from the entity, so the matching permanent
  // maximum must exist there.
  void OnHealth(AttributeEntity* entity, float value) override;
  void OnHunger(AttributeEntity* entity, float value) override;
  void OnThirst(AttributeEntity* entity, float value) override;
  void OnStamina(AttributeEntity* entity, float value) override;
  // value is a maximum here, not an amount.
  void OnActiveMaxStamina(AttributeEntity* entity, float value) override;

  RECORD(VitalParametersView, (HealthIndicator), (StaminaIndicator), (EnergyIndicator), (HungerIndicator),
         (ThirstIndicator))
};

// The tutorial handlers only switch objects on and off. The link stays, so the values are current
// when the indicators return.
class VitalParametersViewController final
    : public Extends<SimpleUi::UiController<VitalParametersView>, MvUtils::Interfaces::IUiInitializable,
                     Libs::MvTutorial::ITutorialRelatedObject> {
 public:
  INJECT(VitalParametersViewController(AttributeContext& attribute)) : attribute_(attribute) {}

  void InitializeUi() override;
  void HandleStartTutorial() override { ShowNeeds(false); }
  void HandleCompleteTutorial() override { ShowNeeds(true); }

 private:
  // Health counts among the needs here; stamina and energy do not.
  void ShowNeeds(bool visible);

  AttributeContext& attribute_;
};

// Holds the swim velocity beside the buttons that set it, so hiding the view can clear it.
class InWaterView final : public ::Core::Utils::AttributeLinkableUiView, public IAttributeOxygenListener {
 public:
  engine::Handle<engine::Button> upButton;
  engine::Handle<engine::Button> downButton;
  engine::Handle<HudIndicatorViewWithInfo> oxygenIndicator;
  // 1 while the up button is held, -1 while the down button is, else 0.
  float VerticalVelocity = 0;

  void Listen(AttributeEntity* entity) override;
  void Reset() override { oxygenIndicator->object().SetActive(false); }

  void OnOxygen(AttributeEntity* entity, float value) override;

  RECORD(InWaterView, (upButton), (downButton), (oxygenIndicator))

 private:
  // A hidden button does not hear the finger leave.
  void OnHide() override { VerticalVelocity = 0; }
};

// Buttons and oxygen are switched separately: SetSwimmingMode handles the buttons, Show and Hide
// the indicator, and neither implies the other.
class InWaterViewController final
    : public Extends<SimpleUi::UiController<InWaterView>, ISwimController, inject::IInitializable,
                     MvUtils::Interfaces::IUiInitializable> {
 public:
  // walkingButtons may be null, so it is a pointer and is tested before use, unlike the attribute
  // context.
  INJECT(InWaterViewController(AttributeContext& attribute, IWalkingButtons* walkingButtons))
      : attribute_(attribute), walkingButtons_(walkingButtons) {}

  // Attaches the button handlers and needs no player, whereas InitializeUi links the view and
  // requires one.
  void Initialize() override;
  void InitializeUi() override;

  // The oxygen indicator alone; the view comes and goes with the HUD.
  void Show() { View().oxygenIndicator->object().SetActive(true); }
  void Hide() { View().oxygenIndicator->object().SetActive(false); }

  // Read from the view on each call, so a press, a release or a hidden view counts from the next
  // read on.
  float VerticalSwimVelocity() const override { return View().VerticalVelocity; }
  // true shows up and down and hides jump and stealth; false does the reverse and also sets the
  // velocity to 0.
  void SetSwimmingMode(bool enable) override;

 private:
  // The sign of velocity is the direction: Initialize passes 1 for the up button and -1 for the
  // down button.
  void SwimWhileHeld(engine::Button& button, float velocity);

  AttributeContext& attribute_;
  IWalkingButtons* walkingButtons_;
  rx::SubscriptionGroup touches_;
};

}  // namespace Game::Ui
