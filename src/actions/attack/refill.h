#pragma once

#include "game_model/generated/game_entity.h"

// As the entity's Replace of a component that holds a list, but the list is filled where it lies: a pooled
// component keeps the memory of its list, which a new list in its place would throw away.
template <class Component, class Fill>
void Refill(GameEntity& entity, int componentIndex, Fill fill) {
  auto* component = static_cast<Component*>(entity.CreateComponent(componentIndex));
  fill(*component);
  entity.ReplaceComponent(componentIndex, component);
}
