#include "presentation/objects/landscape_views.h"

#include "game_model/generated/game_entity.h"

namespace Ecs::Views::Linkable::Impl {
namespace {

// So far below the visible surface one still wades.
constexpr float WadingDepth = 0.7f;

}  // namespace

void WaterView::Link(ecs::Entity* entity, ecs::AnyContext& context) {
  ObjectView::Link(entity, context);
  waterBounds_->isTrigger(true);
  const engine::SceneObject& box = waterBounds_->object();
  const types::Vector3 size = waterBounds_->size(), scale = box.LossyScale();
  types::Bounds bounds{box.TransformPoint(waterBounds_->center()),
                       types::Vector3{size.x * scale.x, size.y * scale.y, size.z * scale.z} * 0.5f};
  bounds.center.y -= WadingDepth;
  LinkedEntity()->AddWater(bounds);
}

void ConstructionContainerView::Link(ecs::Entity* entity, ecs::AnyContext& context) {
  ObjectView::Link(entity, context);
  LinkedEntity()->AddBounds(bounds_);
}

void EnvironmentCompositeView::Link(ecs::Entity* entity, ecs::AnyContext& context) {
  ObjectView::Link(entity, context);
  for (const auto& point : spawnPoints_) {
    ::Db::Spawn::LootChanceVo chance(1);
    chance.type = point->ObjectType();
    records_.push_back({point->Position(), point->Rotation(), {chance}});
  }
  std::vector<const ::Db::Oasis::SpawnPointVo*> points;
  for (const auto& record : records_) points.push_back(&record);
  LinkedEntity()->AddSpawnPoints(std::move(points));
}

}  // namespace Ecs::Views::Linkable::Impl
