#pragma once

#include <memory>

#include "engine/objects/scene_object.h"
#include "engine/particles/particle_system.h"
#include "presentation/scenery_services.h"
#include "types/curves.h"

namespace Game::Sky::Stars {

// A dome of particles that stays centred on its target, at height 0.
class SkyStarsBehaviour final : public engine::Component, public ISkyStarsService {
 public:
  engine::SceneObject* TargetTransform() const override { return target_.Get(); }
  void TargetTransform(engine::SceneObject* target) override { target_ = target; }
  void RegenerateSky() override { waitRegenerateSky_ = true; }
  void SetAlpha(float value) override;
  void UpdateImmediately() override;

  void OnCreated() override;
  void OnUpdate() override { UpdateImmediately(); }

  engine::Handle<engine::ParticleSystem> skyParticleSystem;
  int starsCount = 0;
  float radius = 0;
  // A star's size by a draw from [0, 1). It is the usual curve only with just two keys, at 0 and 1.
  types::Curve starsSizeCurve;

  RECORD(SkyStarsBehaviour, (skyParticleSystem), (starsCount), (radius), (starsSizeCurve))
  RECORD_ATTRIBUTES(types::Required{})

 private:
  engine::Handle<engine::SceneObject> target_;
  // Its own copy; null when the particles have no material.
  std::shared_ptr<engine::Material> skyStarsMaterial_;
  bool waitRegenerateSky_ = false;
  bool waitApplyAlpha_ = false;
  float alphaValue_ = 1;
};

}  // namespace Game::Sky::Stars
