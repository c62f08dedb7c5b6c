/*
 * Switches an object's particles and sounds with its entity's Used flag, and its backlight with
 * the Interacting flag. Inject has to run before OnStart, which hands the effects to fxHelper_ at
 * once, and Link then subscribes to the events that drive both.
 */
#include "presentation/objects/usable_view.h"

#include "engine/audio/audio_source.h"
#include "engine/particles/particle_system.h"
#include "game_model/generated/game_entity.h"
#include "inject/container.h"

namespace Ecs::Views::Linkable::Impl {

void UsableView::Inject(inject::Container& container) { container.Fill(backlightService_, fxHelper_); }

void UsableView::OnStart() {
  const engine::SceneObject& effects = fxRoot_ ? *fxRoot_ : object();
  fxHelper_->Init(effects.GetAllInChildren<engine::ParticleSystem>(), {},
                  effects.GetAllInChildren<engine::AudioSource>());
  // Effects start switched off and wait for OnUsed.
  fxHelper_->SetInProcess(false);
}

void UsableView::Link(ecs::Entity* entity, ecs::AnyContext& context) {
  LinkableView::Link(entity, context);
  GameEntity* const own = LinkedEntity();
  // Setting and removing a flag are separate events, so each flag takes two listeners.
  own->AddUsedListener(this);
  own->AddUsedRemovedListener(this);
  own->AddInteractingListener(this);
  own->AddInteractingRemovedListener(this);
}

void UsableView::OnUsed(GameEntity* /*entity*/) { fxHelper_->SetInProcess(true); }

void UsableView::OnUsedRemoved(GameEntity* /*entity*/) { fxHelper_->SetInProcess(false); }

void UsableView::OnInteracting(GameEntity* /*entity*/) {
  backlightService_->Backlight(*renderer_, ::Game::Services::EBacklightColor::White);
}

void UsableView::OnInteractingRemoved(GameEntity* /*entity*/) {
  backlightService_->RemoveBacklight(*renderer_);
}

}  // namespace Ecs::Views::Linkable::Impl
