#pragma once

#include "engine/device/routines.h"
#include "engine/particles/particle_system.h"
#include "presentation/effects/fx_repository.h"
#include "presentation/linking/object_view.h"

namespace Ecs::Views::Linkable::Impl {

// Splinters, sparks or a tracer: plays for a moment and returns to its pool.
class FxView final : public ObjectView {
 public:
  using Requires = engine::ParticleSystem;

  // Called by its pool each time that it is handed out.
  void OnSpawn(::Db::Fx::Impl::FxType type);
  // Called by the repository when it takes the effect back.
  void OnDespawn();
  // Ends it before its time. Harmless when it is back in its pool already.
  void DestroyObject() override;

  void Inject(inject::Container& container) override;

  RECORD(FxView, (deactivateTime_))

 private:
  engine::Routine DeactivateLater();

  // In seconds.
  float deactivateTime_ = 0.5f;
  ::Db::Fx::Impl::FxType applyFxType_ = ::Db::Fx::Impl::FxType::None;
  bool isHandedOut_ = false;
  engine::RunningRoutine deactivateProcess_;
  ::Game::Utils::Pools::IFxRepository* fxRepository_ = nullptr;
};

}  // namespace Ecs::Views::Linkable::Impl
