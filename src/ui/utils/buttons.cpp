/*
 * Gives buttons their feedback. A press tweens the target's scale by a fixed offset and the
 * release tweens it back, while the switchers below lock a button and change its colours or
 * sprite.
 */
#include "ui/utils/buttons.h"

#include <utility>

#include "tween/object_tweens.h"

namespace Core::Utils::Ui {

void AButtonOffset::OnCreated() {
  if (!Target) Target = &object();
  button_ = Target->Get<engine::Button>();
}

// The scale at rest is read once, here; every release returns to it, whatever the scale was when
// the finger came down.
void AButtonOffset::OnStart() { startLocalScale_ = Target->localScale(); }

void AButtonOffset::OnDestroyed() {
  // The target can be another object that outlives this component, so its tweens are ended here.
  if (Target) tween::KillAll(*Target);
  button_ = nullptr;
}

void AButtonOffset::OnPointerDown(const engine::PointerEvent&) {
  if (button_ && !button_->interactable()) return;
  hasPressed_ = true;
  tween::Scale(*Target, startLocalScale_ + offsetScale_, offsetDuration_);
}

void AButtonOffset::OnPointerUp(const engine::PointerEvent&) {
  constexpr float Overshoot = 0.5f;
  // Only a press that was accepted is undone, even if the button has been locked since then.
  if (!std::exchange(hasPressed_, false)) return;
  tween::Scale(*Target, startLocalScale_, offsetDuration_).SetEase(tween::OutBackBy(Overshoot));
}

}  // namespace Core::Utils::Ui

void Game::Ui::Interact::ButtonSwitcher::SetEnabled(bool enable) {
  for (const auto& component : controlledComponents_) component->enabled(enable);
  for (const auto& graphic : colorTargets_) graphic->color(enable ? types::Color{1, 1, 1, 1} : lockedColor_);
}

namespace Game::Ui::Buttons {

void AButtonAvailableOrNot::SetAvailable(bool available) {
  Value->interactable(available);
  InternalSetAvailable(available);
}

void ButtonBodyColorAvailableOrNot::InternalSetAvailable(bool available) {
  ImageBody->color(available ? availableBodyColor : notAvailableBodyColor);
}

void ButtonColorAvailableOrNot::InternalSetAvailable(bool available) {
  ImageOutline->color(available ? availableOutlineColor : notAvailableOutlineColor);
  // The body's colours are left to the base class, so outline and body change together.
  ButtonBodyColorAvailableOrNot::InternalSetAvailable(available);
}

void ButtonSpriteAvailableOrNot::InternalSetAvailable(bool available) {
  ImageButton->sprite(available ? availableSprite : notAvailableSprite);
}

}  // namespace Game::Ui::Buttons
