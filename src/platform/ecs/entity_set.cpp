/*
 * Handles lookup in large sets and removal from anywhere but the end. A removal leaves a null gap,
 * so that the other places and the table stay right.
 */
#include "ecs/entity_set.h"

#include "ecs/entity.h"
#include "ecs/errors.h"

namespace ecs {

std::size_t EntitySet::FindInTable(const Entity* entity) const {
  if (entity->number() >= table_.size()) return None;
  const std::size_t place = table_[entity->number()];
  // Old table entries are not wiped, so a place counts only if it really holds the entity.
  return place < places_.size() && places_[place] == entity ? place : None;
}

bool EntitySet::RemoveEarlier(Entity* entity) {
  const std::size_t place = Find(entity);
  if (place == None) return false;
  places_[place] = nullptr;
  ++departures_;
  // With ten places the sixth gap closes the list up to four.
  if (++gaps_ * 2 > places_.size()) {
    std::erase(places_, nullptr);
    gaps_ = 0;
    if (IsLarge()) NotePlacesFrom(0);
  }
  return true;
}

void EntitySet::ThrowLeftDuringWalk() {
  throw EcsError("An entity left a set while the set was walked!", "You should walk ecs::Copy of the set.");
}

void EntitySet::NoteLastPlace() {
  const std::size_t last = places_.size() - 1;
  // The ninth entry is the first to need the table, so all nine are noted.
  const bool wasSmall = last == SmallSize;
  NotePlacesFrom(wasSmall ? 0 : last);
}

void EntitySet::NotePlacesFrom(std::size_t first) {
  for (std::size_t place = first; place < places_.size(); ++place) {
    if (!places_[place]) continue;
    const std::size_t number = places_[place]->number();
    if (number >= table_.size()) table_.resize(number + 1);
    table_[number] = static_cast<std::uint32_t>(place);
  }
}

}  // namespace ecs
