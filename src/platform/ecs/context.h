#pragma once

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "ecs/component_pool.h"
#include "ecs/component_type.h"
#include "ecs/entity.h"
#include "ecs/entity_set.h"
#include "ecs/group.h"
#include "ecs/live_list.h"
#include "types/type_token.h"

namespace ecs {

class AnyEntityIndex;

// Hears at once of a context's entities. May unsubscribe in its callbacks. Forgotten once it is destroyed.
class ContextObserver : public virtual types::Mortal {
 public:
  // The entity can be used, and has no components yet.
  virtual void OnEntityCreated(Entity* /*entity*/) {}
  // It still has its components.
  virtual void OnEntityWillBeDestroyed(Entity* /*entity*/) {}
  virtual void OnEntityDestroyed(Entity* /*entity*/) {}
  virtual void OnGroupCreated(AnyGroup& /*group*/) {}

 protected:
  ~ContextObserver() = default;
};

// What the generated lookup tells of a context; it outlives the context. Names and types go by component
// index.
struct ContextInfo {
  std::string_view name;
  std::span<const std::string_view> componentNames;
  std::span<const ComponentType* const> componentTypes;
};

// For the generated lookups: the type's place among the others, or a KeyNotFoundError.
int IndexOf(types::TypeToken type, std::span<const types::TypeToken> componentTypes);

// Owns the entities of one kind, their components, and the groups and indices over them.
class AnyContext {
 public:
  AnyContext(const AnyContext&) = delete;
  AnyContext& operator=(const AnyContext&) = delete;
  virtual ~AnyContext();

  std::string_view name() const { return info_.name; }
  std::string ToString() const { return std::string(info_.name); }
  const ContextInfo& info() const { return info_; }
  types::TypeToken entityType() const { return entityType_; }
  // How many entities there are.
  std::size_t count() const { return entities_.size(); }
  // In the order in which they were created.
  Entities<Entity> entities() const { return Entities<Entity>(entities_); }

  void DestroyAllEntities();
  void RestartCreationIndex() { nextCreationIndex_ = firstCreationIndex_; }
  // Both of these, and forgets the context's observers. Groups, indices and spare components stay.
  void Reset();

  void Subscribe(ContextObserver& observer) { observers_.Add(&observer); }
  void Unsubscribe(ContextObserver& observer) { observers_.Remove(&observer); }

  // The index takes in the entities that there are.
  void AddEntityIndex(std::string name, std::unique_ptr<AnyEntityIndex> index);
  // A KeyNotFoundError when there is none of that name, an InvalidCastError when it is of another type.
  template <class Index>
  Index& GetEntityIndex(std::string_view name) const {
    return static_cast<Index&>(FindEntityIndex(name, types::TypeOf<Index>()));
  }

 protected:
  AnyContext(const ContextInfo& info, types::TypeToken entityType, int firstCreationIndex);

  Entity* Create();
  AnyGroup& GetAnyGroup(const AnyMatcher& matcher);

  OwnEntitySet entities_;

 private:
  friend class Entity;

  // All that concerns one kind of component.
  struct Kind {
    std::vector<AnyGroup*> groups;
    std::vector<AnyEntityIndex*> indices;
  };

  virtual std::unique_ptr<Entity> MakeEntity() = 0;
  virtual std::unique_ptr<AnyGroup> MakeGroup(const AnyMatcher& matcher) = 0;
  AnyEntityIndex& FindEntityIndex(std::string_view name, types::TypeToken type) const;
  const Kind& KindOf(int index) const { return kinds_[static_cast<std::size_t>(index)]; }
  void Destroy(Entity* entity);

  ContextInfo info_;
  types::TypeToken entityType_;
  int firstCreationIndex_;
  int nextCreationIndex_;
  std::vector<std::unique_ptr<Entity>> made_;
  std::vector<Entity*> spare_;
  std::vector<ComponentPool> pools_;
  std::vector<Kind> kinds_;
  std::vector<std::unique_ptr<AnyGroup>> groups_;
  // Those that ask only for components to be absent: entities join them when they are created.
  std::vector<AnyGroup*> groupsOfBare_;
  std::vector<std::pair<std::string, std::unique_ptr<AnyEntityIndex>>> indices_;
  LiveList<types::WeakRef<ContextObserver>> observers_;
};

template <class E>
class Context : public AnyContext {
 public:
  explicit Context(const ContextInfo& info, int firstCreationIndex = 0)
      : AnyContext(info, types::TypeOf<E>(), firstCreationIndex) {}

  E* CreateEntity() { return static_cast<E*>(Create()); }

  Entities<E> entities() const { return Entities<E>(entities_); }

  // Equal matchers share one group, which lives as long as the context.
  Group<E>& GetGroup(const Matcher<E>& matcher) { return static_cast<Group<E>&>(GetAnyGroup(matcher)); }

 private:
  std::unique_ptr<Entity> MakeEntity() override { return std::unique_ptr<Entity>(new E); }
  std::unique_ptr<AnyGroup> MakeGroup(const AnyMatcher& matcher) override {
    return std::unique_ptr<AnyGroup>(new Group<E>(matcher));
  }
};

namespace detail {
void RequireEntityType(const AnyContext& context, types::TypeToken wanted);
}

// The context as that of entities of class E; an InvalidCastError when it is another's.
template <class E>
Context<E>& As(AnyContext& context) {
  detail::RequireEntityType(context, types::TypeOf<E>());
  return static_cast<Context<E>&>(context);
}

// The entity as one of class E; an InvalidCastError when it is of another.
template <class E>
E* As(Entity* entity) {
  detail::RequireEntityType(entity->context(), types::TypeOf<E>());
  return static_cast<E*>(entity);
}

}  // namespace ecs
