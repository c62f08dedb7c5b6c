/*
 * Plays a sound when a container is opened or inspected, and lets things pass through a drop
 * container while it is invisible. Both events go through Play, which first asks the virtual
 * IsSilent, so a derived class can mute a container without handling the events itself.
 */
#include "presentation/objects/drop_container_view.h"

#include "core/db/presentation/sounds.h"
#include "core/find_entities.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/owner_component.h"
#include "inject/container.h"

namespace Ecs::Views::Linkable::Impl {

using ::Db::Sound::ESoundFxType;

void ASearchableView::Inject(inject::Container& container) {
  InteractableView::Inject(container);
  container.Fill(mvAudio_, interactSoundBase_);
}

void ASearchableView::Link(ecs::Entity* entity, ecs::AnyContext& context) {
  InteractableView::Link(entity, context);
  LinkedEntity()->AddBeingInspectedListener(this);
}

// Takes the place of the hit effect in InteractableView, whose Link has already registered this
// listener.
void ASearchableView::OnInteracted(GameEntity* entity) { Play(ESoundFxType::ContainerOpen, *entity); }

void ASearchableView::OnBeingInspected(GameEntity* entity) { Play(ESoundFxType::ContainerInspect, *entity); }

void ASearchableView::Play(ESoundFxType sound, const GameEntity& entity) {
  if (!IsSilent(entity)) mvAudio_->PlayFx(interactSoundBase_->GetRandomClip(sound), 1);
}

void DropContainerView::Inject(inject::Container& container) {
  ASearchableView::Inject(container);
  container.Fill(game_);
}

void DropContainerView::DestroyObject() {
  // As a trigger it would overlap all else that is parked, in every physics step.
  if (IsPooled()) collider_->isTrigger(false);
  // Comes last because it hands the view back to its pool; the collider has to be solid by then.
  InteractableView::DestroyObject();
}

// The Link of InteractableView calls this or its counterpart once, so a reused view starts with
// the trigger state of its new entity.
void DropContainerView::OnInvisible(GameEntity* entity) {
  InteractableView::OnInvisible(entity);
  collider_->isTrigger(true);
}

void DropContainerView::OnInvisibleRemoved(GameEntity* entity) {
  InteractableView::OnInvisibleRemoved(entity);
  collider_->isTrigger(false);
}

bool DropContainerView::IsSilent(const GameEntity& entity) const {
  // An entity without an owner, or whose owner is not found, gives null here and is therefore
  // heard.
  const GameEntity* const owner = entity.hasOwner() ? GetEntityWithUid(*game_, entity.owner().Uid) : nullptr;
  return owner && owner->isAi();
}

}  // namespace Ecs::Views::Linkable::Impl
