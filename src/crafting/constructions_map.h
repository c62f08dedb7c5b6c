#pragma once

#include <unordered_map>

#include "core/uid.h"
#include "core/values/construction_place.h"

namespace Game::Models::Constructions {

// Which construction stands in which cell of one building.
class ConstructionsMap {
  using Place = ::Db::Constructions::ConstructionPlace;

 public:
  // In place of what was there.
  void Add(const Place& place, Uid uid) { cells_.insert_or_assign(place, uid); }
  // False for a cell that was free.
  bool Remove(const Place& place) { return cells_.erase(place) > 0; }
  // Empty for a free cell.
  Uid GetAttachedObject(const Place& place) const {
    const auto found = cells_.find(place);
    return found == cells_.end() ? Uid::Empty : found->second;
  }
  bool IsEmpty(const Place& place) const { return ContainObject(place, Uid::Empty); }
  bool ContainObject(const Place& place, Uid uid) const { return GetAttachedObject(place) == uid; }

 private:
  std::unordered_map<Place, Uid> cells_;
};

}  // namespace Game::Models::Constructions
