/*
 * Turns health and blows into what the player sees on the screen. The share of health left sets
 * the strength of a pulsing tint, while a blow becomes an angle that a marker points along.
 * Markers are reused once they have faded.
 */
#include "ui/hud/damage.h"

#include "core/utils/scene/scene_helpers.h"
#include "core/values/vectors.h"
#include "ui/hud/registration.h"
#include "windows/binding.h"

namespace Game::Ui {

using ::Utils::DOAlpha;
using ::Utils::SetAlpha;

void DamageDirectionView::Invoke(float angle) {
  types::Vector3 degrees = object().localRotation().ToEuler();
  degrees.z = angle;
  object().localRotation(types::Quaternion::FromEuler(degrees));

  IsVisible = true;
  SetAlpha(*image, 1);
  // The marker counts as visible through both the delay and the fade, so it is not taken for
  // another blow before it has gone.
  DOAlpha(*image, 0, hideTime).SetDelay(hideDelayTime).OnComplete([this] { IsVisible = false; });
}

void DamageView::SetHealth(float share) {
  // The old pulse must end first, or it would keep writing its own alpha over the new one.
  sequence_.Kill();
  const float alpha = fullScreenAlpha.Evaluate(share);
  SetAlpha(*fullScreenDamage, std::max(alpha, 0.0f));
  if (alpha <= 0) return;
  // With a curve value of 0.3 and a pulse of 0.2, alpha goes to 0.5 and back to 0.3, without end.
  sequence_ = tween::Sequence()
                  .Append(DOAlpha(*fullScreenDamage, alpha + fullScreenPulseAlpha, fullScreenPulseTime))
                  .Append(DOAlpha(*fullScreenDamage, alpha, fullScreenRollbackTime))
                  .SetLoops(tween::Endless);
}

void DamageView::AddTakeDamage(float angle) {
  for (const auto& marker : *damageDirectionCollection) {
    if (!marker->IsVisible) return marker->Invoke(angle);
  }
  // Three blows in quick succession need three markers; later blows find these free again.
  damageDirectionCollection->Create().Invoke(angle);
}

float BearingOfBlow(const types::Vector3& lookDirection, const types::Vector3& damageDirection) {
  using ::Game::Utils::To2D;
  // The blow is negated to point back at its source: one that travels straight against the look
  // gives 0 degrees.
  return types::SignedAngle(To2D(lookDirection), To2D(-damageDirection));
}

void DamageViewController::AddTakeDamage(const types::Vector3& lookDirection,
                                         const types::Vector3& damageDirection) {
  View().AddTakeDamage(BearingOfBlow(lookDirection, damageDirection));
}

}  // namespace Game::Ui

void Modules::Ui::Hud::RegisterDamageView() {
  using namespace Game::Ui;
  engine::RegisterComponent<DamageDirectionView>();
  engine::RegisterComponent<DamageDirectionCollection>();
  SimpleUi::RegisterView<DamageViewController, DamageView>();
}
