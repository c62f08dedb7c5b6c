#pragma once

#include <vector>

#include "ecs/entity_set.h"
#include "ecs/matcher.h"

namespace ecs {

class AnyCollector;

// The entities of a context that match, kept up to date at every change, in the order in which they joined.
class AnyGroup : public EntitySet {
 public:
  AnyGroup(const AnyGroup&) = delete;
  AnyGroup& operator=(const AnyGroup&) = delete;
  virtual ~AnyGroup();

  const AnyMatcher& matcher() const { return matcher_; }

 protected:
  explicit AnyGroup(const AnyMatcher& matcher) : matcher_(matcher) {}

  Entity* Single() const;
  Entity* RequireSingle() const;

 private:
  friend class AnyCollector;
  friend class AnyContext;
  friend class Entity;

  // Nothing happens when a member joins, or when another entity leaves or has a component replaced.
  void Join(Entity* entity);
  void Leave(Entity* entity);
  void OnReplaced(Entity* entity);

  AnyMatcher matcher_;
  std::vector<AnyCollector*> added_;
  std::vector<AnyCollector*> removed_;
};

template <class E>
class Group final : public AnyGroup {
 public:
  explicit Group(const AnyMatcher& matcher) : AnyGroup(matcher) {}

  Entities<E> entities() const { return Entities<E>(static_cast<const EntitySet&>(*this)); }
  operator Entities<E>() const { return entities(); }
  auto begin() const { return entities().begin(); }
  auto end() const { return entities().end(); }
  // Null when the group is empty.
  E* First() const { return entities().First(); }
  // The one entity, or null; an error when there are several.
  E* Single() const { return static_cast<E*>(AnyGroup::Single()); }
  // The one entity; an error when there is none or when there are several.
  E* RequireSingle() const { return static_cast<E*>(AnyGroup::RequireSingle()); }
  // In place of what the list held.
  void CopyTo(std::vector<E*>& list) const { entities().CopyTo(list); }
};

}  // namespace ecs
