/*
 * Picks the sound of a step by the ground under a character. SurfaceReceiver watches its trigger
 * collider and keeps the surface last met. FootstepHandler, once Init has filled it, reads that
 * surface at each step and has the helper play the matching clip.
 */
#include "presentation/audio/footsteps.h"

#include "engine/objects/lifetime.h"
#include "engine/physics/triggers.h"
#include "game_model/generated/game_entity.h"
#include "game_model/generated/velocity_component.h"

namespace Game::Utils::SoundFx {
namespace {

// Up to this the player stands still.
constexpr float IdleSquaredVelocity = 1e-4f;

}  // namespace

void SurfaceReceiver::OnCreated() {
  using Other = engine::Handle<engine::Collider>;
  const auto touch = [this](const Other& other) {
    // Colliders without a SurfaceTypeTrigger leave the current surface as it was.
    if (const auto* surface = other->object().Get<SurfaceTypeTrigger>())
      currentSurfaceType_ = surface->surfaceType;
  };
  // A volume that still overlaps tells so again in the same step.
  const auto leave = [this](const Other&) { currentSurfaceType_ = ::Db::ESurfaceType::Ground; };

  engine::Collider& trigger = *surfaceReceiverTrigger_;
  engine::EndWith(object(), engine::TriggerEnters(trigger).Subscribe(touch));
  engine::EndWith(object(), engine::TriggerStays(trigger).Subscribe(touch));
  engine::EndWith(object(), engine::TriggerExits(trigger).Subscribe(leave));
}

void FootstepHandler::Init(GameEntity* entity, std::shared_ptr<ISoundFxHelper> soundFxHelper,
                           engine::Handle<SurfaceReceiver> surfaceReceiver, StepClips stepClips) {
  entity_ = entity;
  soundFxHelper_ = std::move(soundFxHelper);
  surfaceReceiver_ = std::move(surfaceReceiver);
  stepClips_ = std::move(stepClips);
}

void FootstepHandler::PlayFootstep(int /*argument*/) {
  // The null check must come first, as IsIdle dereferences the entity, which OnDestroyed sets to
  // null.
  if (!entity_ || IsIdle()) return;
  soundFxHelper_->PlayOneShot(stepClips_(surfaceReceiver_->CurrentSurfaceType()), 1);
}

// Only the player can be idle. A speed of 0.005 squares to 0.000025 and is silent; 0.02 gives
// 0.0004 and sounds.
bool FootstepHandler::IsIdle() const {
  return entity_->isPlayer() &&
         (entity_->hasJumpTime() || entity_->velocity().Value.SquaredLength() <= IdleSquaredVelocity);
}

}  // namespace Game::Utils::SoundFx
