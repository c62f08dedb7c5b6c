#include "presentation/objects/drop_container_view.h"

#include "core/contexts_extensions.h"
#include "core/db/sounds.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/owner_component.h"
#include "inject/container.h"

namespace Ecs::Views::Linkable::Impl {

using ::Db::Sound::ESoundFxType;

void DropContainerView::Inject(inject::Container& container) {
  InteractableView::Inject(container);
  container.Fill(game_, mvAudio_, interactSoundBase_);
}

void DropContainerView::Link(ecs::Entity* entity, ecs::AnyContext& context) {
  InteractableView::Link(entity, context);
  LinkedEntity()->AddBeingInspectedListener(this);
}

void DropContainerView::StopListening(GameEntity& entity) {
  InteractableView::StopListening(entity);
  entity.RemoveBeingInspectedListener(this);
}

void DropContainerView::DestroyObject() {
  // As a trigger it would overlap all else that is parked, in every physics step.
  if (IsPooled()) collider_->isTrigger(false);
  InteractableView::DestroyObject();
}

void DropContainerView::OnInteracted(GameEntity* entity) { Play(ESoundFxType::ContainerOpen, *entity); }

void DropContainerView::OnBeingInspected(GameEntity* entity) {
  Play(ESoundFxType::ContainerInspect, *entity);
}

void DropContainerView::OnInvisible(GameEntity* entity) {
  InteractableView::OnInvisible(entity);
  collider_->isTrigger(true);
}

void DropContainerView::OnInvisibleRemoved(GameEntity* entity) {
  InteractableView::OnInvisibleRemoved(entity);
  collider_->isTrigger(false);
}

void DropContainerView::Play(ESoundFxType sound, const GameEntity& entity) {
  const GameEntity* const owner = entity.hasOwner() ? GetEntityWithUid(*game_, entity.owner().Uid) : nullptr;
  if (owner && owner->isAi()) return;
  mvAudio_->PlayFx(interactSoundBase_->GetRandomClip(sound), 1);
}

}  // namespace Ecs::Views::Linkable::Impl
