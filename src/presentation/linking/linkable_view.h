#pragma once

#include "ecs/entity.h"
#include "engine/objects/entity_link.h"
#include "engine/objects/scene_object.h"
#include "game_model/generated/game_link_removed_listener.h"
#include "inject/service.h"
#include "presentation/linkable.h"

namespace Ecs::Views::Linkable::Impl {

// Stands on the root of what shows a Game entity in the world. It lets go when the entity is destroyed or
// loses its Link, and then ends as DestroyObject says.
class LinkableView : public Extends<engine::Component, ILinkable>,
                     public IGameLinkRemovedListener,
                     public inject::Injected,
                     public ecs::EntityObserver {
 public:
  // Overriders call their base first, then subscribe at LinkedEntity(). An InvalidOperationError for a view
  // that is linked already.
  void Link(ecs::Entity* entity, ecs::AnyContext& context) override;
  // Null before it is linked, after it has let go, and once it is destroyed.
  GameEntity* LinkedEntity() const;

  engine::SceneObject* Transform() const override { return IsDestroyed() ? nullptr : &object(); }
  int Hash() const override { return object().InstanceId(); }

  // After it has let go. Views that come from a pool go back there instead.
  virtual void DestroyObject() { engine::Destroy(object()); }

  void OnLinkRemoved(GameEntity* entity) override;
  void OnEntityDestroyed(ecs::Entity* entity) override;

 protected:
  // Lets go of an entity that lives on, and hears nothing more of it. Does nothing for a view that is not
  // linked.
  void Unlink();
  // Takes from the entity what Link has given it, for Unlink; overriders call their base.
  virtual void TakeBack(GameEntity& /*entity*/) {}

 private:
  engine::Handle<engine::EntityLink> entityLink_;
};

// On a collider below a view: what strikes it has struck the view's entity.
class ObjectHashBehaviour final : public Extends<engine::Component, IObjectHash> {
 public:
  engine::Handle<engine::SceneObject> root;

  int Hash() const override { return root->InstanceId(); }

  RECORD(ObjectHashBehaviour, (root))
};

}  // namespace Ecs::Views::Linkable::Impl
