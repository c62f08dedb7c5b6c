#pragma once

#include <concepts>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "ecs/entity.h"

namespace ecs {

// Which entities a group holds: those with all of some components, any of others and none of yet others.
// Matchers with equal index sets are equal, whatever names they carry.
class AnyMatcher {
 public:
  AnyMatcher();
  // For entities with that component; the names are those of all components.
  AnyMatcher(int index, std::span<const std::string_view> names);
  AnyMatcher(const AnyMatcher&);
  AnyMatcher& operator=(const AnyMatcher&);
  ~AnyMatcher();

  bool Matches(const ComponentSet& components) const {
    for (int index : all_) {
      if (!components.Has(index)) return false;
    }
    for (int index : none_) {
      if (components.Has(index)) return false;
    }
    if (any_.empty()) return true;
    for (int index : any_) {
      if (components.Has(index)) return true;
    }
    return false;
  }

  // Every index that the matcher names, in ascending order.
  std::vector<int> Indices() const;

  // "AllOf(Position, Uid).NoneOf(Destroyed)"; indices without names as numbers.
  std::string ToString() const;

  bool operator==(const AnyMatcher& other) const;

 protected:
  using Indexes = std::vector<int>;

  void Include(Indexes AnyMatcher::*set, int index);
  // Takes over the other's names where there are none.
  void Include(Indexes AnyMatcher::*set, const AnyMatcher& matcher);

  Indexes all_;
  Indexes any_;
  Indexes none_;
  std::span<const std::string_view> names_;
};

enum class GroupEvent { Added, Removed, AddedOrRemoved };

template <class E>
struct Trigger;

// Made by the AllOf and AnyOf of the context's matcher class, from indices or from other matchers, whose
// indices are taken together.
template <class E>
class Matcher : public AnyMatcher {
 public:
  using AnyMatcher::AnyMatcher;

  template <class... Part>
  static Matcher AllOf(const Part&... parts) {
    return Matcher().With(&Matcher::all_, parts...);
  }
  template <class... Part>
  Matcher AnyOf(const Part&... parts) const {
    return With(&Matcher::any_, parts...);
  }
  template <class... Part>
  Matcher NoneOf(const Part&... parts) const {
    return With(&Matcher::none_, parts...);
  }

  // What a collector waits for. Added: an entity joins the group, or a component that the matcher names is
  // replaced on it. Removed: it leaves the group, also by being destroyed.
  Trigger<E> Added() const { return {*this, GroupEvent::Added}; }
  Trigger<E> Removed() const { return {*this, GroupEvent::Removed}; }
  Trigger<E> AddedOrRemoved() const { return {*this, GroupEvent::AddedOrRemoved}; }

 private:
  template <class... Part>
  Matcher With(Indexes AnyMatcher::*set, const Part&... parts) const {
    static_assert(((std::same_as<Part, int> || std::same_as<Part, Matcher>)&&...));
    Matcher changed = *this;
    (changed.Include(set, parts), ...);
    return changed;
  }
};

template <class E>
struct Trigger {
  Matcher<E> matcher;
  GroupEvent event;
};

}  // namespace ecs
