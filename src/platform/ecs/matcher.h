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

  friend bool operator==(const AnyMatcher& left, const AnyMatcher& right) {
    return left.all_ == right.all_ && left.any_ == right.any_ && left.none_ == right.none_;
  }

 protected:
  using Indexes = std::vector<int>;

  static void Include(Indexes& set, int index);
  static void Include(Indexes& set, const AnyMatcher& matcher);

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
  Matcher() = default;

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
  Matcher Named(std::span<const std::string_view> names) const {
    Matcher named = *this;
    named.names_ = names;
    return named;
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
    (Include(changed.*set, parts), ...);
    (TakeNames(changed, parts), ...);
    return changed;
  }
  static void TakeNames(Matcher&, int) {}
  static void TakeNames(Matcher& matcher, const Matcher& part) {
    if (matcher.names_.empty()) matcher.names_ = part.names_;
  }
};

template <class E>
struct Trigger {
  Matcher<E> matcher;
  GroupEvent event;
};

// For each component of a context the matcher of that component alone.
template <class E>
std::vector<Matcher<E>> SingleMatchers(std::span<const std::string_view> names) {
  std::vector<Matcher<E>> matchers;
  for (int index = 0; index < static_cast<int>(names.size()); ++index) {
    matchers.push_back(Matcher<E>::AllOf(index).Named(names));
  }
  return matchers;
}

}  // namespace ecs
