/*
 * Backs the typed accessors of Group: Single lets an empty group pass as null and throws for two
 * or more entities, and RequireSingle builds on it and turns that null into an error as well.
 */
#include "ecs/group.h"

#include "ecs/errors.h"

namespace ecs {

AnyGroup::~AnyGroup() = default;

Entity* AnyGroup::Single() const {
  if (size() > 1) {
    throw EcsError("Cannot get the single entity of " + matcher_.ToString() + ": there are " +
                       std::to_string(size()) + "!",
                   "You should walk the group, or see to it that one entity matches.");
  }
  return Entities<Entity>(*this).First();
}

Entity* AnyGroup::RequireSingle() const {
  if (Entity* entity = Single()) return entity;
  throw MissingComponentError("There is no entity of " + matcher_.ToString() + "!",
                              "You should check if there is one first.");
}

}  // namespace ecs
