/*
 * Writes the creation indices of a list of entities as text, so that tests can compare order with
 * a plain string; an empty list gives an empty string.
 */
#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "ecs/entity_set.h"
#include "farm/contexts.h"
#include "farm/generated/farm_matcher.h"

// The creation indices of entities, in order: "0 2 1".
template <class List>
std::string Order(const List& entities) {
  std::string order;
  for (const ecs::Entity* entity : entities) {
    if (!order.empty()) order += ' ';
    order += std::to_string(entity->creationIndex());
  }
  return order;
}
