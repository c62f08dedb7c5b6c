#pragma once

#include <cstddef>
#include <functional>
#include <memory_resource>
#include <unordered_map>

#include "ecs/context.h"
#include "ecs/entity_set.h"
#include "types/type_token.h"

namespace ecs {

// Finds the entities of a context by a field of one of their components. Follows every change of that
// component at once; a key must not be written in place.
class AnyEntityIndex {
 public:
  AnyEntityIndex(const AnyEntityIndex&) = delete;
  AnyEntityIndex& operator=(const AnyEntityIndex&) = delete;
  virtual ~AnyEntityIndex() = default;

 protected:
  AnyEntityIndex(types::TypeToken type, int component) : type_(type), component_(component) {}

  // Raises an error when the entity must not have this component.
  virtual void Check(const Entity* /*entity*/, const void* /*component*/) const {}
  virtual bool HaveSameKey(const void* component, const void* other) const = 0;
  virtual void Add(Entity* entity, const void* component) = 0;
  virtual void Remove(Entity* entity, const void* component) = 0;

  [[noreturn]] static void ThrowTaken(const Entity* holder);

 private:
  friend class AnyContext;
  friend class Entity;

  types::TypeToken type_;
  int component_;
};

// An index whose keys are of this type.
template <class Key>
class KeyedEntityIndex : public AnyEntityIndex {
 protected:
  template <class Component>
  KeyedEntityIndex(types::TypeToken type, int component, Key Component::*key)
      : AnyEntityIndex(type, component),
        key_([key](const void* from) -> const Key& { return static_cast<const Component*>(from)->*key; }) {}

  const Key& KeyOf(const void* component) const { return key_(component); }

 private:
  bool HaveSameKey(const void* component, const void* other) const final {
    return KeyOf(component) == KeyOf(other);
  }

  std::function<const Key&(const void*)> key_;
};

// One entity at most for each key: a component with a key that another entity bears is refused.
template <class E, class Key>
class PrimaryEntityIndex final : public KeyedEntityIndex<Key> {
 public:
  template <class Component>
  PrimaryEntityIndex(int component, Key Component::*key)
      : KeyedEntityIndex<Key>(types::TypeOf<PrimaryEntityIndex>(), component, key) {}

  // Null when no entity bears the key.
  E* GetEntity(const Key& key) const {
    const auto found = entities_.find(key);
    return found == entities_.end() ? nullptr : static_cast<E*>(found->second);
  }

 private:
  void Check(const Entity* entity, const void* component) const override {
    const auto found = entities_.find(this->KeyOf(component));
    if (found != entities_.end() && found->second != entity) this->ThrowTaken(found->second);
  }
  void Add(Entity* entity, const void* component) override {
    entities_.emplace(this->KeyOf(component), entity);
  }
  void Remove(Entity* entity, const void* component) override {
    const auto found = entities_.find(this->KeyOf(component));
    if (found != entities_.end() && found->second == entity) entities_.erase(found);
  }

  std::pmr::unsynchronized_pool_resource memory_;
  std::pmr::unordered_map<Key, Entity*> entities_{&memory_};
};

// Any number of entities for each key, in the order in which they got it.
template <class E, class Key>
class EntityIndex final : public KeyedEntityIndex<Key> {
 public:
  template <class Component>
  EntityIndex(int component, Key Component::*key)
      : KeyedEntityIndex<Key>(types::TypeOf<EntityIndex>(), component, key) {}

  // The index's own set, empty as long as no entity bears the key: it follows all later changes.
  Entities<E> GetEntities(const Key& key) { return Entities<E>(entities_[key]); }

 private:
  void Add(Entity* entity, const void* component) override { entities_[this->KeyOf(component)].Add(entity); }
  void Remove(Entity* entity, const void* component) override {
    entities_[this->KeyOf(component)].Remove(entity);
  }

  std::unordered_map<Key, OwnEntitySet> entities_;
};

}  // namespace ecs
