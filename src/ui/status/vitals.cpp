/*
 * Feeds the player's health, hunger, thirst, stamina and oxygen to the HUD's indicators and turns
 * two held buttons into a vertical swim velocity. The views are linked to the player's attribute
 * entity, where Listen subscribes and then draws the present values. Swimming input runs apart
 * from that: pointer events write VerticalVelocity in InWaterView, from where the controller hands
 * it out on request.
 */
#include "ui/status/vitals.h"

#include "core/require_player.h"
#include "survival/generated/active_max_stamina_component.h"
#include "survival/generated/attribute_context.h"
#include "survival/generated/health_component.h"
#include "survival/generated/hunger_component.h"
#include "survival/generated/oxygen_component.h"
#include "survival/generated/permanent_max_health_component.h"
#include "survival/generated/permanent_max_hunger_component.h"
#include "survival/generated/permanent_max_oxygen_component.h"
#include "survival/generated/permanent_max_stamina_component.h"
#include "survival/generated/permanent_max_thirst_component.h"
#include "survival/generated/stamina_component.h"
#include "survival/generated/thirst_component.h"
#include "ui/status/registration.h"
#include "windows/binding.h"

namespace Game::Ui {

// --- health, stamina, hunger and thirst

void VitalParametersView::Listen(AttributeEntity* entity) {
  entity->AddAttributeHealthListener(this);
  entity->AddAttributeHungerListener(this);
  entity->AddAttributeThirstListener(this);
  entity->AddAttributeStaminaListener(this);
  entity->AddActiveMaxStaminaListener(this);

  // Without these calls an indicator would keep its initial look until its value next changed.
  // None of the components is checked, so the entity must have them all before it is linked.
  OnHealth(entity, entity->health().Value);
  OnHunger(entity, entity->hunger().Value);
  OnThirst(entity, entity->thirst().Value);
  OnStamina(entity, entity->stamina().Value);
  OnActiveMaxStamina(entity, entity->activeMaxStamina().Value);
}

// Only the two blinking warnings are hidden; health, stamina and energy stay as last drawn.
void VitalParametersView::Reset() {
  HungerIndicator->object().SetActive(false);
  ThirstIndicator->object().SetActive(false);
}

void VitalParametersView::OnHealth(AttributeEntity* entity, float value) {
  HealthIndicator->SetValue(value, entity->permanentMaxHealth().Value);
}

void VitalParametersView::OnHunger(AttributeEntity* entity, float value) {
  HungerIndicator->SetValue(value, entity->permanentMaxHunger().Value);
}

void VitalParametersView::OnThirst(AttributeEntity* entity, float value) {
  ThirstIndicator->SetValue(value, entity->permanentMaxThirst().Value);
}

void VitalParametersView::OnStamina(AttributeEntity* entity, float value) {
  StaminaIndicator->SetValue(value, entity->permanentMaxStamina().Value);
}

// The active maximum is itself drawn as a share of the permanent one: 60 of 100 fills the energy
// bar to 0.6, on the same scale as the stamina bar.
void VitalParametersView::OnActiveMaxStamina(AttributeEntity* entity, float value) {
  EnergyIndicator->SetValue(value, entity->permanentMaxStamina().Value);
}

void VitalParametersViewController::InitializeUi() { View().Link(&RequirePlayer(attribute_), attribute_); }

// Switches whole objects, not the alpha that the blinking drives, so a warning made visible here
// still shows only if its share is low. Stamina and energy are left alone.
void VitalParametersViewController::ShowNeeds(bool visible) {
  View().HealthIndicator->object().SetActive(visible);
  View().HungerIndicator->object().SetActive(visible);
  View().ThirstIndicator->object().SetActive(visible);
}

// --- in water

void InWaterView::Listen(AttributeEntity* entity) {
  entity->AddAttributeOxygenListener(this);
  OnOxygen(entity, entity->oxygen().Value);
}

void InWaterView::OnOxygen(AttributeEntity* entity, float value) {
  oxygenIndicator->SetValue(value, entity->permanentMaxOxygen().Value);
}

void InWaterViewController::Initialize() {
  SwimWhileHeld(*View().upButton, 1);
  SwimWhileHeld(*View().downButton, -1);
  // Starts out of the water, with the swim buttons hidden and the velocity at 0.
  SetSwimmingMode(false);
}

// A press sets the velocity and a release sets it to 0. The handlers capture this, so their
// subscriptions are kept in touches_, a member of the controller.
void InWaterViewController::SwimWhileHeld(engine::Button& button, float velocity) {
  touches_.Add(engine::EventsOf<engine::PointerDownTrigger>(button).Subscribe(
      [this, velocity](const engine::PointerEvent&) { View().VerticalVelocity = velocity; }));
  touches_.Add(engine::EventsOf<engine::PointerUpTrigger>(button).Subscribe(
      [this](const engine::PointerEvent&) { View().VerticalVelocity = 0; }));
}

void InWaterViewController::InitializeUi() {
  View().Link(&RequirePlayer(attribute_), attribute_);
  // The indicator waits for Show, though linking already keeps its value current.
  Hide();
}

void InWaterViewController::SetSwimmingMode(bool enable) {
  // Swimming may end with a button still held, and hiding that button would leave its velocity in
  // place.
  if (!enable) View().VerticalVelocity = 0;
  // walkingButtons_ may be null; then only the swim buttons change. Otherwise jump and stealth are
  // visible exactly when up and down are not.
  if (walkingButtons_) {
    walkingButtons_->SetButtonJumpVisible(!enable);
    walkingButtons_->SetButtonStealthModeVisible(!enable);
  }
  View().upButton->object().SetActive(enable);
  View().downButton->object().SetActive(enable);
}

}  // namespace Game::Ui

void Modules::Ui::Status::RegisterVitalViews() {
  using namespace Game::Ui;
  // EnemyParametersView uses this indicator too, and its own registration does not include it.
  engine::RegisterComponent<HudIndicatorViewWithInfo>();
  engine::RegisterComponent<HudIndicatorBlinkableView>();
  SimpleUi::RegisterView<VitalParametersViewController, VitalParametersView>();
  SimpleUi::RegisterView<InWaterViewController, InWaterView>();
}
