#pragma once

// The game itself does not use this.

#include <optional>
#include <vector>

#include "inject/service.h"
#include "persistence/access/entity_access.h"
#include "persistence/access/property_accesses.h"
#include "persistence/generated/id_component.h"
#include "persistence/generated/items_component.h"
#include "persistence/generated/position_component.h"
#include "persistence/generated/unit_context.h"
#include "persistence/generated/unit_matcher.h"

// How units would be saved. The game makes none, and its files have no section for them.
namespace Ecs::Unit {

struct UnitState {
  int Id = 0;
  std::optional<types::Vector3> Position;
  // Absent in a blank record, and then loaded as empty.
  std::optional<std::vector<Components::ItemAccessState>> Items;

  RECORD(UnitState, (Id), (Position), (Items))
};

namespace Components {

struct IdPropertyAccess {
  static void SetObjectValue(UnitEntity& entity, const UnitState& record) { entity.AddId(record.Id); }
  static void SetPropertyValue(const UnitEntity& entity, UnitState& record) { record.Id = entity.id().Value; }
  static void Reset(UnitState& record) { record.Id = -1; }
};

using ::Generated::Components::PositionPropertyAccess;

struct ItemsPropertyAccess {
  // Who hears of the new component finds its list still empty.
  static void SetObjectValue(UnitEntity& entity, const UnitState& record) {
    entity.AddItems({});
    if (!record.Items) return;
    for (const ItemAccessState& item : *record.Items) entity.items().Value.push_back(item.ToItem());
  }
  static void SetPropertyValue(const UnitEntity& entity, UnitState& record) {
    record.Items.emplace();
    if (!entity.hasItems()) return;
    for (const Item& item : entity.items().Value) record.Items->push_back(item.GetState());
  }
  static void Reset(UnitState& record) { record.Items.reset(); }
};

}  // namespace Components

namespace Access {

using UnitObjectAccess =
    ::Ecs::Access::ObjectPropertyAccess<UnitEntity, UnitState, Components::IdPropertyAccess,
                                        Components::PositionPropertyAccess, Components::ItemsPropertyAccess>;

class UnitAccess final : public ::Ecs::Access::AMultipleEntityAccess<UnitEntity, UnitState> {
 public:
  INJECT(UnitAccess(UnitContext& units, const ObjectAccess& objectAccess))
      : AMultipleEntityAccess(units, UnitMatcher::Id(), objectAccess) {}
};

}  // namespace Access
}  // namespace Ecs::Unit
