#include "ecs/entity_set.h"

#include <algorithm>
#include <bit>

#include "ecs/entity.h"

namespace ecs {

std::size_t EntitySet::FindInTable(const Entity* entity) const {
  const std::size_t mask = table_.size() - 1;
  for (std::size_t at = entity->number() & mask; table_[at]; at = (at + 1) & mask) {
    if (places_[table_[at] - 1] == entity) return table_[at] - 1;
  }
  return None;
}

bool EntitySet::AddToMany(Entity* entity) {
  if (Find(entity) != None) return false;
  places_.push_back(entity);
  if (places_.size() > SmallSize) {
    if (places_.size() * 2 > table_.size())
      Rebuild();
    else
      Enter(places_.size() - 1);
  }
  return true;
}

bool EntitySet::Remove(Entity* entity) {
  const std::size_t place = Find(entity);
  if (place == None) return false;
  if (places_.size() <= SmallSize) {
    places_.erase(places_.begin() + static_cast<std::ptrdiff_t>(place));
    return true;
  }
  places_[place] = nullptr;
  ++gaps_;
  if (gaps_ * 2 > places_.size()) Rebuild();
  return true;
}

void EntitySet::Enter(std::size_t place) {
  const std::size_t mask = table_.size() - 1;
  std::size_t at = places_[place]->number() & mask;
  while (table_[at]) at = (at + 1) & mask;
  table_[at] = static_cast<std::uint32_t>(place + 1);
}

void EntitySet::Rebuild() {
  std::erase(places_, nullptr);
  gaps_ = 0;
  if (places_.size() <= SmallSize) {
    table_.clear();
    return;
  }
  table_.assign(std::bit_ceil(places_.size() * 3), 0);
  for (std::size_t place = 0; place < places_.size(); ++place) Enter(place);
}

}  // namespace ecs
