#pragma once

#include <vector>

#include "core/db/world/spawn.h"
#include "engine/physics/colliders.h"
#include "presentation/linking/object_view.h"

// Views that tell their entity what the scene or their template knows.
namespace Ecs::Views::Linkable::Impl {

class MapGroundView final : public ObjectView {};

// Gives its entity the Water in which one swims.
class WaterView final : public ObjectView {
 public:
  void Link(ecs::Entity* entity, ecs::AnyContext& context) override;

  RECORD(WaterView, (waterBounds_))

 private:
  engine::Handle<engine::BoxCollider> waterBounds_;
};

// The root of a building; gives its entity the Bounds within which pieces may stand.
class ConstructionContainerView final : public ObjectView {
 public:
  void Link(ecs::Entity* entity, ecs::AnyContext& context) override;

  RECORD(ConstructionContainerView, (bounds_))

 private:
  types::Bounds bounds_;
};

// Where an object belongs, directly below a piece of the environment.
class ObjectPoint final : public engine::Component {
 public:
  // On that piece.
  types::Vector3 Position() const { return object().localPosition(); }
  // In the world.
  types::Quaternion Rotation() const { return object().rotation(); }
  ::Db::EObjectType ObjectType() const { return objectType_; }

  RECORD(ObjectPoint, (objectType_))

 private:
  ::Db::EObjectType objectType_ = ::Db::EObjectType::None;
};

// A piece of the environment; gives its entity SpawnPoints, which last as long as the view.
class EnvironmentCompositeView final : public ObjectView {
 public:
  void Link(ecs::Entity* entity, ecs::AnyContext& context) override;

  RECORD(EnvironmentCompositeView, (spawnPoints_))

 private:
  std::vector<engine::Handle<ObjectPoint>> spawnPoints_;
  std::vector<::Db::Oasis::SpawnPointVo> records_;
};

}  // namespace Ecs::Views::Linkable::Impl
