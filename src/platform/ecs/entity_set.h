#pragma once

#include <cstddef>
#include <cstdint>
#include <span>
#include <vector>

namespace ecs {

class Entity;

// Entities in the order in which they came, each at most once. One that leaves and comes again stands last.
class EntitySet {
 public:
  std::size_t size() const { return places_.size() - gaps_; }
  bool empty() const { return size() == 0; }
  bool Contains(const Entity* entity) const { return entity && Find(entity) != None; }

  // Changes whenever an entity leaves.
  std::uint32_t departures() const { return departures_; }
  // Taking an entity out moves others, so that a walk would skip them. The optimised builds do not check.
  void RequireNoDepartureSince([[maybe_unused]] std::uint32_t departures) const {
#ifndef NDEBUG
    if (departures != departures_) ThrowLeftDuringWalk();
#endif
  }

  // The first entity at or behind a position, and the position behind it. Safe, if not exact, also while
  // entities are taken out.
  Entity* Next(std::size_t& position) const {
    while (position < places_.size()) {
      if (Entity* entity = places_[position++]) return entity;
    }
    return nullptr;
  }

 protected:
  // False when it is there already.
  bool Add(Entity* entity) {
    if (Find(entity) != None) return false;
    places_.push_back(entity);
    if (IsLarge()) NoteLastPlace();
    return true;
  }
  // False when it is not there.
  bool Remove(Entity* entity) {
    if (places_.empty() || places_.back() != entity) return RemoveEarlier(entity);
    places_.pop_back();
    ++departures_;
    return true;
  }
  void Clear() {
    places_.clear();
    gaps_ = 0;
    ++departures_;
  }

  // Null where an entity was taken out.
  std::vector<Entity*> places_;

 private:
  static constexpr std::size_t None = -1;
  // Up to here the list is searched. Most sets of an index stay below it, and need no table.
  static constexpr std::size_t SmallSize = 8;

  bool IsLarge() const { return places_.size() > SmallSize; }
  std::size_t Find(const Entity* entity) const {
    if (IsLarge()) return FindInTable(entity);
    // Mostly the youngest are looked for.
    for (std::size_t place = places_.size(); place-- > 0;) {
      if (places_[place] == entity) return place;
    }
    return None;
  }
  std::size_t FindInTable(const Entity* entity) const;
  bool RemoveEarlier(Entity* entity);
  [[noreturn]] static void ThrowLeftDuringWalk();
  void NoteLastPlace();
  void NotePlacesFrom(std::size_t first);

  std::size_t gaps_ = 0;
  std::uint32_t departures_ = 0;
  // For a large set: each member's place, by the entity's number. What it says of other entities is stale.
  std::vector<std::uint32_t> table_;
};

// An EntitySet as its owner sees it.
class OwnEntitySet : public EntitySet {
 public:
  using EntitySet::Add;
  using EntitySet::Clear;
  using EntitySet::Remove;
  // All of them, as long as none was taken out.
  std::span<Entity* const> entities() const { return places_; }
};

// Looks at a set of entities that belongs to a group, an index or a context and goes on changing. Whoever
// changes the set's members while walking it walks a copy: for (GameEntity* entity : Copy(group)) …
template <class E>
class Entities {
 public:
  explicit Entities(const EntitySet& set) : set_(&set) {}

  std::size_t size() const { return set_->size(); }
  bool empty() const { return set_->empty(); }
  bool Contains(const E* entity) const { return set_->Contains(entity); }
  // Null when the set is empty.
  E* First() const { return *begin(); }
  // In place of what the list held.
  void CopyTo(std::vector<E*>& list) const { list.assign(begin(), end()); }

  class Iterator {
   public:
    using difference_type = std::ptrdiff_t;
    using value_type = E*;
    using reference = E*;
    using pointer = E**;
    using iterator_category = std::input_iterator_tag;

    Iterator() = default;
    explicit Iterator(const EntitySet* set)
        : set_(set), departures_(set->departures()), entity_(set->Next(position_)) {}

    E* operator*() const { return static_cast<E*>(entity_); }
    Iterator& operator++() {
      set_->RequireNoDepartureSince(departures_);
      entity_ = set_->Next(position_);
      return *this;
    }
    Iterator operator++(int) {
      Iterator before = *this;
      ++*this;
      return before;
    }
    friend bool operator==(const Iterator& left, const Iterator& right) {
      return left.entity_ == right.entity_;
    }

   private:
    const EntitySet* set_ = nullptr;
    std::uint32_t departures_ = 0;
    std::size_t position_ = 0;
    Entity* entity_ = nullptr;
  };

  Iterator begin() const { return Iterator(set_); }
  Iterator end() const { return Iterator(); }

 private:
  const EntitySet* set_;
};

}  // namespace ecs
