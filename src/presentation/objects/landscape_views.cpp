/*
 * Passes data from the scene to the entity during Link: the volume of water, the bounds of a
 * building and the spawn points of a piece of the environment. Each Link calls that of ObjectView
 * first and then adds its component.
 */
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
  types::Bounds bounds = waterBounds_->bounds();
  // Lowers the whole box without making it shallower, and only in this copy. A surface at height
  // 10 gives a top at 9.3.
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
    // The position is local to the piece, while the rotation is that in the world.
    records_.push_back({point->Position(), point->Rotation(), {chance}});
  }
  std::vector<const ::Db::Oasis::SpawnPointVo*> points;
  // Pointers are taken only once records_ is full, since a later push_back could move the records
  // and leave them dangling.
  for (const auto& record : records_) points.push_back(&record);
  LinkedEntity()->AddSpawnPoints(std::move(points));
}

}  // namespace Ecs::Views::Linkable::Impl
