#pragma once

#include <utility>

#include "ecs/entity.h"
#include "engine/objects/scene_object.h"
#include "presentation/linkable.h"
#include "windows/view.h"

class AttributeEntity;
class ContainerItemEntity;
class CraftSlotEntity;
class GameEntity;

namespace Core::Utils {

template <class TEntity>
struct ILinkableUi : Implements<SimpleUi::IUiView, Ecs::Views::Linkable::ILinkable> {
  // Does nothing for a view that is not linked.
  virtual void Unlink() = 0;
  // Subscribes to the entity's components and shows their present values.
  virtual void Listen(TEntity* entity) = 0;
  // Ends what else Listen has begun; the subscriptions to the entity end by themselves. Not called for an
  // entity that is destroyed.
  virtual void Unlisten(TEntity* entity) = 0;
  // Shows the empty state.
  virtual void Reset() = 0;
};

// Shows one entity and follows it, until it is unlinked or the entity is destroyed; then it is reset.
template <class TEntity>
class LinkableUiView : public Extends<SimpleUi::UiView, ILinkableUi<TEntity>>, public ecs::EntityObserver {
 public:
  // The owner of a linked view unlinks it first.
  void Link(ecs::Entity* entity, ecs::AnyContext& /*context*/) override {
    auto* const own = dynamic_cast<TEntity*>(entity);
    if (!own) {
      throw types::InvalidCastError("[" + this->Class().type.Name() + "] Can only be linked to a " +
                                    types::TypeName<TEntity>());
    }
    entity_ = own;
    entity->Subscribe(*this);
    this->Listen(own);
  }

  void Unlink() override {
    TEntity* const entity = LinkedEntity();
    if (!entity) return;
    entity->StopListening(*this);
    this->Unlisten(entity);
    OnEntityDestroyed(entity);
  }

  void Unlisten(TEntity* /*entity*/) override {}

  // Null while the view is not linked. One that is destroyed hears nothing of its entity, so it has none.
  TEntity* LinkedEntity() const { return this->IsDestroyed() ? nullptr : entity_; }

  engine::SceneObject* Transform() const override { return this->IsDestroyed() ? nullptr : &this->object(); }
  int Hash() const override { return EngineInstanceId(); }
  int EngineInstanceId() const { return this->object().InstanceId(); }

 private:
  void OnEntityDestroyed(ecs::Entity* /*entity*/) final {
    this->Reset();
    if (TEntity* entity = std::exchange(entity_, nullptr)) entity->Unsubscribe(*this);
  }

  TEntity* entity_ = nullptr;
};

using AttributeLinkableUiView = LinkableUiView<AttributeEntity>;
using ContainerItemLinkableUiView = LinkableUiView<ContainerItemEntity>;
using CraftSlotLinkableUiView = LinkableUiView<CraftSlotEntity>;
using GameLinkableUiView = LinkableUiView<GameEntity>;

}  // namespace Core::Utils
