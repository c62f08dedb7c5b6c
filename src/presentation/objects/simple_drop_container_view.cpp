/*
 * Plays a random clip when a container is opened and another when it is inspected. Link and
 * StopListening extend those of InteractableView by the same listener, so a listener added to one
 * has to be removed in the other.
 */
#include "presentation/objects/simple_drop_container_view.h"

#include "core/db/sounds.h"
#include "game_model/generated/game_entity.h"
#include "inject/container.h"

namespace Ecs::Views::Linkable::Impl {

using ::Db::Sound::ESoundFxType;

void SimpleDropContainerView::Inject(inject::Container& container) {
  InteractableView::Inject(container);
  container.Fill(mvAudio_, interactSoundBase_);
}

void SimpleDropContainerView::Link(ecs::Entity* entity, ecs::AnyContext& context) {
  InteractableView::Link(entity, context);
  // Only inspection needs a listener here, as InteractableView already registers the one for
  // OnInteracted.
  LinkedEntity()->AddBeingInspectedListener(this);
}

void SimpleDropContainerView::StopListening(GameEntity& entity) {
  InteractableView::StopListening(entity);
  entity.RemoveBeingInspectedListener(this);
}

// Replaces the handler of the base and does not call it, so no hit effect is shown.
void SimpleDropContainerView::OnInteracted(GameEntity* /*entity*/) {
  mvAudio_->PlayFx(interactSoundBase_->GetRandomClip(ESoundFxType::ContainerOpen), 1);
}

void SimpleDropContainerView::OnBeingInspected(GameEntity* /*entity*/) {
  mvAudio_->PlayFx(interactSoundBase_->GetRandomClip(ESoundFxType::ContainerInspect), 1);
}

}  // namespace Ecs::Views::Linkable::Impl
