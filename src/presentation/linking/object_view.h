#pragma once

#include "game_model/generated/game_position_listener.h"
#include "game_model/generated/local_position_listener.h"
#include "game_model/generated/parent_transform_listener.h"
#include "game_model/generated/rotation_listener.h"
#include "game_model/generated/velocity_listener.h"
#include "presentation/linking/linkable_view.h"

namespace Ecs::Views::Linkable::Impl {

// Keeps its pose in step with the entity's. What follows from a change is written back in place, so that
// nobody hears of it and no circle of listeners arises.
class ObjectView : public LinkableView,
                   public IGamePositionListener,
                   public ILocalPositionListener,
                   public IRotationListener,
                   public IParentTransformListener,
                   public IVelocityListener {
 public:
  // Gives the entity its Transform, which it must not have yet, and takes on its pose.
  void Link(ecs::Entity* entity, ecs::AnyContext& context) override;

  void OnPosition(GameEntity* entity, types::Vector3 position) override;
  void OnLocalPosition(GameEntity* entity, types::Vector3 position) final;
  void OnRotation(GameEntity* entity, types::Quaternion rotation) override;
  // Keeps its pose in the world.
  void OnParentTransform(GameEntity* entity, engine::Handle<engine::SceneObject> parent) override;
  // One step for each change, whatever time has passed.
  void OnVelocity(GameEntity* entity, types::Vector3 displacement) override;

 protected:
  void TakeBack(GameEntity& entity) override;

 private:
  void WritePositionBack(GameEntity& entity) const;
  void WriteLocalPositionBack(GameEntity& entity) const;
};

}  // namespace Ecs::Views::Linkable::Impl
