/*
 * Runs one use of a pooled effect. OnSpawn starts the particles and a timer; the timer or an
 * earlier DestroyObject then hands the view to the repository, which calls OnDespawn before the
 * pool takes it.
 */
#include "presentation/effects/fx_view.h"

#include "engine/device/device.h"
#include "inject/container.h"

namespace Ecs::Views::Linkable::Impl {

void FxView::Inject(inject::Container& container) { container.Fill(fxRepository_); }

void FxView::OnSpawn(::Db::Fx::Impl::FxType type) {
  applyFxType_ = type;
  isHandedOut_ = true;
  object().SetActive(true);
  object().Get<engine::ParticleSystem>()->Play();
  deactivateProcess_ = engine::Device::Current().routines().Start(*this, DeactivateLater());
}

void FxView::DestroyObject() {
  // OnDespawn clears the flag, so a second call cannot put the view into its pool twice.
  if (isHandedOut_) fxRepository_->Despawn(*this, applyFxType_);
}

void FxView::OnDespawn() {
  isHandedOut_ = false;
  // If a use of 0.5 seconds ends after 0.2, a timer left running would fire 0.3 seconds later and
  // could cut the next use short.
  deactivateProcess_.Stop();
  // An entity that outlives the effect must not reach it in its next use.
  Unlink();
  object().SetActive(false);
}

engine::Routine FxView::DeactivateLater() {
  co_await engine::Seconds(deactivateTime_);
  if (object().ActiveSelf()) DestroyObject();
}

}  // namespace Ecs::Views::Linkable::Impl
