#pragma once

#include <functional>
#include <memory>

#include "core/values/presentation.h"
#include "engine/physics/colliders.h"
#include "presentation/audio/sound_fx_helper.h"

class GameEntity;

namespace Game::Utils::SoundFx {

// A volume within which the ground is of some other kind.
class SurfaceTypeTrigger final : public engine::Component {
 public:
  using Requires = engine::BoxCollider;

  ::Db::ESurfaceType surfaceType = ::Db::ESurfaceType::Ground;

  RECORD(SurfaceTypeTrigger, (surfaceType))
};

// Tells what a character stands on.
class SurfaceReceiver final : public engine::Component {
 public:
  ::Db::ESurfaceType CurrentSurfaceType() const { return currentSurfaceType_; }

  void OnCreated() override;

  RECORD(SurfaceReceiver, (surfaceReceiverTrigger_))

 private:
  engine::Handle<engine::Collider> surfaceReceiverTrigger_;
  ::Db::ESurfaceType currentSurfaceType_ = ::Db::ESurfaceType::Ground;
};

// Stands beside a character's animator, whose events give the rhythm of the steps.
class FootstepHandler final : public engine::Component {
 public:
  using StepClips = std::function<std::shared_ptr<engine::AudioClip>(::Db::ESurfaceType)>;

  void Init(GameEntity* entity, std::shared_ptr<ISoundFxHelper> soundFxHelper,
            engine::Handle<SurfaceReceiver> surfaceReceiver, StepClips stepClips);
  void PlayFootstep(int argument);

  void OnDestroyed() override { Init(nullptr, nullptr, nullptr, nullptr); }

 private:
  bool IsIdle() const;

  GameEntity* entity_ = nullptr;
  std::shared_ptr<ISoundFxHelper> soundFxHelper_;
  engine::Handle<SurfaceReceiver> surfaceReceiver_;
  StepClips stepClips_;
};

}  // namespace Game::Utils::SoundFx
