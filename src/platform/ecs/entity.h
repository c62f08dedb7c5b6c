#pragma once

#include <array>
#include <bit>
#include <cstddef>
#include <cstdint>
#include <string>

#include "ecs/component_pool.h"
#include "ecs/listeners.h"
#include "ecs/live_list.h"

namespace ecs {

class AnyContext;
class Entity;

// The component indices that an entity holds.
class ComponentSet {
 public:
  static constexpr int Capacity = 512;

  bool Has(int index) const { return words_[Word(index)] >> (index % 64) & 1; }
  void Add(int index) { words_[Word(index)] |= Bit(index); }
  void Remove(int index) { words_[Word(index)] &= ~Bit(index); }

  // The first index from the given one on, or -1.
  int Next(int index) const {
    for (std::size_t word = Word(index); word < words_.size(); index = static_cast<int>(++word * 64)) {
      if (const std::uint64_t rest = words_[word] >> (index % 64)) return index + std::countr_zero(rest);
    }
    return -1;
  }

 private:
  static std::size_t Word(int index) { return static_cast<std::size_t>(index) / 64; }
  static std::uint64_t Bit(int index) { return std::uint64_t{1} << (index % 64); }

  std::array<std::uint64_t, Capacity / 64> words_{};
};

// Hears at once what happens to an entity, after groups, collectors and indices have taken note. A component
// that was replaced or removed stays readable until everybody has been told. May unsubscribe in its
// callbacks. Forgotten once the entity is destroyed, or it is itself.
class EntityObserver : public virtual types::Mortal {
 public:
  virtual void OnComponentAdded(Entity* /*entity*/, int /*index*/, void* /*component*/) {}
  virtual void OnComponentReplaced(Entity* /*entity*/, int /*index*/, void* /*previous*/,
                                   void* /*component*/) {}
  virtual void OnComponentRemoved(Entity* /*entity*/, int /*index*/, void* /*component*/) {}
  // Its components are gone already.
  virtual void OnEntityDestroyed(Entity* /*entity*/) {}

 protected:
  ~EntityObserver() = default;
};

// What a context holds: a set of components, at most one of each kind. The generated classes derive from it
// and give the components their names.
class Entity {
 public:
  Entity(const Entity&) = delete;
  Entity& operator=(const Entity&) = delete;
  virtual ~Entity() = default;

  AnyContext& context() const { return *context_; }
  // Counts the entities that the context has made since its last reset.
  int creationIndex() const { return creationIndex_; }
  // False once it is destroyed. Such an entity stays valid and empty for whoever retains it.
  bool isEnabled() const { return state_ == State::Alive || state_ == State::Ending; }
  // At once, with all its components.
  void Destroy();

  // Whoever keeps an entity beyond the current call retains it: the object is not used again before its last
  // holder has released it.
  void Retain() { ++holders_; }
  void Release() {
    if (--holders_ <= 0) Free();
  }

  void Subscribe(EntityObserver& observer) { observers_.Add(&observer); }
  void Unsubscribe(EntityObserver& observer) { observers_.Remove(&observer); }

  // --- components by index; for code that does not know the entity's class
  const ComponentSet& components() const { return components_; }
  bool HasComponent(int index) const { return components_.Has(index); }
  void* GetComponent(int index) const {
    if (void* component = slots_[index]) [[likely]]
      return component;
    ThrowMissing(index);
  }
  // An instance for Add or Replace, whose fields the caller writes: they may hold an earlier use's values.
  void* CreateComponent(int index) { return pools_[index].Take(); }
  void AddComponent(int index, void* component);
  // Adds it when there is none.
  void ReplaceComponent(int index, void* component);
  void RemoveComponent(int index);
  // Presence alone; the present state is left as it is.
  void SetFlag(int index, bool present);

  // --- listeners: for components that hold nothing but a ListenerList
  void* CreateListeners(int index, AnyListenerList listeners);
  void AddListener(int index, types::WeakRef<void> listener);
  // One subscription of the listener. The component goes with its last listener, unless told not to.
  void RemoveListener(int index, const void* listener, bool removeComponentWhenEmpty);
  // All subscriptions of the listener to this entity, of whatever kind.
  void StopListening(const types::Mortal& listener);

  // "Game 12 (Position, Health: 5)"
  std::string ToString() const;

  // Tells apart the entity objects of a context, whatever they are used for.
  std::size_t number() const { return number_; }

 protected:
  Entity() = default;
  // One place for each kind of component that the context knows.
  void SetSlots(void** slots) { slots_ = slots; }
  [[noreturn]] void ThrowMissing(int index) const;

 private:
  friend class AnyContext;
  // Ending while it loses its components, Destroyed as long as somebody retains it, then Spare.
  enum class State : std::uint8_t { Alive, Ending, Destroyed, Spare };

  // Without those that were freed since the last change.
  static std::vector<types::WeakRef<void>>& ListenersIn(void* component);

  void Free();
  bool IsWatched(int index) const;
  void TellAdded(int index, void* component);
  void ReplaceWatched(int index, void* component);
  void TellRemoved(int index, void* component);
  // After that component was replaced.
  void TellGroups(int index);
  void CheckKeys(int index, void* component);
  // After that component came or went.
  void Regroup(int index);
  [[noreturn]] void Refuse(int index, void* component, const char* attempt) const;

  void** slots_ = nullptr;
  ComponentPool* pools_ = nullptr;
  AnyContext* context_ = nullptr;
  std::size_t number_ = 0;
  int creationIndex_ = 0;
  int holders_ = 0;
  State state_ = State::Spare;
  ComponentSet components_;
  LiveList<types::WeakRef<EntityObserver>> observers_;
};

// Room for the components of a context that has so many kinds of them.
template <int Total>
class EntityWith : public Entity {
  static_assert(Total <= ComponentSet::Capacity);

 public:
  // As that of the base, but a step shorter: most of what the game does is reading components.
  void* GetComponent(int index) const {
    if (void* component = slots_[static_cast<std::size_t>(index)]) [[likely]]
      return component;
    ThrowMissing(index);
  }

 protected:
  EntityWith() { SetSlots(slots_.data()); }

 private:
  std::array<void*, Total> slots_{};
};

}  // namespace ecs
