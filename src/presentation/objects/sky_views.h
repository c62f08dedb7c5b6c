/*
 * Two views that turn values of their entity into scene effects: the Radius value becomes a
 * light's intensity, and the Clouds flag plays or stops a rain particle system. Neither reacts
 * before Link has made it a listener.
 */
#pragma once

#include "engine/particles/particle_system.h"
#include "engine/rendering/lighting.h"
#include "game_model/generated/clouds_listener.h"
#include "game_model/generated/radius_listener.h"
#include "presentation/linking/object_view.h"

namespace Ecs::Views::Linkable::Impl {

// Shines as brightly as its entity's Radius says.
class SunView final : public ObjectView, public IRadiusListener {
 public:
  // Also applies a Radius that the entity had before the link.
  void Link(ecs::Entity* entity, ecs::AnyContext& context) override;
  void OnRadius(GameEntity* /*entity*/, float intensity) override { light_->intensity(intensity); }

  RECORD(SunView, (light_))

 private:
  engine::Handle<engine::Light> light_;
};

class CloudsView final : public ObjectView, public ICloudsListener {
 public:
  void TurnOnRain() { rain_->Play(); }
  void TurnOffRain() { rain_->Stop(); }

  void Link(ecs::Entity* entity, ecs::AnyContext& context) override;
  void OnClouds(GameEntity* entity, bool rainEnabled) override;

  RECORD(CloudsView, (rain_))

 private:
  engine::Handle<engine::ParticleSystem> rain_;
};

}  // namespace Ecs::Views::Linkable::Impl
