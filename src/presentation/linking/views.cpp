/*
 * Ties views to Game entities and parts them again. Link subscribes the view and, for an
 * ObjectView, brings the poses of entity and scene object into line; from then on the listener
 * methods move the object and write the derived position back. The tie ends by a removed Link or
 * by the entity's destruction, and both paths cut the EntityLink before DestroyObject, so a view
 * is already free when it is destroyed or pooled.
 */
#include "game_model/generated/game_entity.h"
#include "game_model/generated/local_position_component.h"
#include "game_model/generated/position_component.h"
#include "game_model/generated/rotation_component.h"
#include "presentation/linking/linkable_view.h"
#include "presentation/linking/object_view.h"
#include "presentation/linking/registration.h"

namespace Ecs::Views::Linkable::Impl {

void LinkableView::Link(ecs::Entity* entity, ecs::AnyContext& /*context*/) {
  auto* const own = dynamic_cast<GameEntity*>(entity);
  if (!own) throw types::InvalidCastError("[" + Class().type.Name() + "] Can only be linked to a GameEntity");
  // Fetched once and kept, so a view that is linked again reuses it.
  if (!entityLink_) entityLink_ = &object().GetOrAdd<engine::EntityLink>();
  entityLink_->Link(*own);
  own->Subscribe(*this);
  own->AddGameLinkRemovedListener(this);
}

GameEntity* LinkableView::LinkedEntity() const {
  return entityLink_ && !IsDestroyed() ? static_cast<GameEntity*>(entityLink_->entity()) : nullptr;
}

void LinkableView::OnLinkRemoved(GameEntity* entity) {
  if (entity != LinkedEntity()) return;
  Unlink();
  DestroyObject();
}

// Cuts only the view's own side. TakeBack is not called, so an overrider can't count on it when an
// entity dies.
void LinkableView::OnEntityDestroyed(ecs::Entity* entity) {
  if (entity != LinkedEntity()) return;
  entityLink_->Unlink();
  DestroyObject();
}

// The EntityLink is cut last, so LinkedEntity() still answers while TakeBack runs.
void LinkableView::Unlink() {
  GameEntity* const entity = LinkedEntity();
  if (!entity) return;
  entity->Unsubscribe(*this);
  entity->StopListening(*this);
  TakeBack(*entity);
  entityLink_->Unlink();
}

void ObjectView::Link(ecs::Entity* entity, ecs::AnyContext& context) {
  LinkableView::Link(entity, context);
  GameEntity* const own = LinkedEntity();
  own->AddGamePositionListener(this);
  own->AddLocalPositionListener(this);
  own->AddRotationListener(this);
  own->AddParentTransformListener(this);
  own->AddVelocityListener(this);
  own->AddTransform(&object());

  // The order matters when an entity has both positions. OnLocalPosition overwrites the world
  // position with the one that results, so the local one wins: without a parent, local (1, 0, 0)
  // and world (5, 0, 0) end with both at (1, 0, 0).
  if (own->hasLocalPosition()) OnLocalPosition(own, own->localPosition().Value);
  if (own->hasPosition()) OnPosition(own, own->position().Value);
  if (own->hasRotation()) OnRotation(own, own->rotation().Value);
}

void ObjectView::TakeBack(GameEntity& entity) {
  if (entity.hasTransform()) entity.RemoveTransform();
}

void ObjectView::OnPosition(GameEntity* entity, types::Vector3 position) {
  object().position(position);
  WriteLocalPositionBack(*entity);
}

void ObjectView::OnLocalPosition(GameEntity* entity, types::Vector3 position) {
  object().localPosition(position);
  WritePositionBack(*entity);
}

void ObjectView::OnRotation(GameEntity* /*entity*/, types::Quaternion rotation) {
  object().rotation(rotation);
}

void ObjectView::OnParentTransform(GameEntity* /*entity*/, engine::Handle<engine::SceneObject> parent) {
  object().SetParent(parent.Get(), engine::SceneObject::KeepPose::World);
}

void ObjectView::OnVelocity(GameEntity* entity, types::Vector3 displacement) {
  object().position(object().position() + displacement);
  WritePositionBack(*entity);
  WriteLocalPositionBack(*entity);
}

// Assigns in place where the component exists; only an entity without one has it added.
void ObjectView::WritePositionBack(GameEntity& entity) const {
  if (entity.hasPosition())
    entity.position().Value = object().position();
  else
    entity.AddPosition(object().position());
}

void ObjectView::WriteLocalPositionBack(GameEntity& entity) const {
  if (entity.hasLocalPosition())
    entity.localPosition().Value = object().localPosition();
  else
    entity.AddLocalPosition(object().localPosition());
}

}  // namespace Ecs::Views::Linkable::Impl

void Modules::Presentation::Linking::RegisterViews() {
  using namespace Ecs::Views::Linkable::Impl;
  engine::RegisterComponent<ObjectView>();
  engine::RegisterComponent<ObjectHashBehaviour>();
}
