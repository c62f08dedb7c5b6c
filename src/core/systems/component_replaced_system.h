#pragma once

#include <cstddef>
#include <functional>
#include <utility>
#include <vector>

#include "ecs/collector.h"
#include "ecs/context.h"
#include "ecs/systems.h"
#include "types/errors.h"
#include "types/type_token.h"

template <class TValue>
struct ValueReplacedEvent {
  // Before the first change since the last pass, and after the latest.
  TValue Last;
  TValue Next;
};

// Notes how the value of one component moves on the entities that are created while it is active. These stay
// watched, whether it is active or not, until they are destroyed.
template <class TEntity, class TComponent, class TValue>
class ComponentReplacedCollector final : public ecs::ICollector, ecs::ContextObserver, ecs::EntityObserver {
 public:
  // Asked with null for the value before the component was added.
  using Getter = std::function<TValue(const TComponent*)>;

  // The default value is that after the component was removed. There is room for so many entities at first.
  ComponentReplacedCollector(ecs::Context<TEntity>& context, int componentIndex, Getter getter,
                             TValue defaultValue, int capacity)
      : context_(context),
        componentIndex_(componentIndex),
        getter_(std::move(getter)),
        defaultValue_(std::move(defaultValue)) {
    pending_.reserve(static_cast<std::size_t>(capacity));
  }
  ComponentReplacedCollector(const ComponentReplacedCollector&) = delete;
  ComponentReplacedCollector& operator=(const ComponentReplacedCollector&) = delete;
  ~ComponentReplacedCollector() override {
    Deactivate();
    for (TEntity* entity : context_.entities()) entity->Unsubscribe(*this);
  }

  std::size_t count() const override { return count_; }
  void Activate() override {
    Deactivate();
    context_.Subscribe(*this);
  }
  // What was noted stays.
  void Deactivate() override { context_.Unsubscribe(*this); }
  void ClearCollectedEntities() override {
    for (const Pending& pending : pending_) {
      if (pending.entity) places_[pending.entity->number()] = Nowhere;
    }
    pending_.clear();
    count_ = 0;
  }
  std::vector<ecs::Entity*> GetCollectedEntities() const override {
    std::vector<ecs::Entity*> entities;
    ForEach([&](TEntity* entity, const ValueReplacedEvent<TValue>&) { entities.push_back(entity); });
    return entities;
  }

  // In the order of their first changes. Entities may change meanwhile; those that had not before are left
  // out.
  template <class Visit>
  void ForEach(Visit visit) const {
    for (std::size_t at = 0, end = pending_.size(); at < end && at < pending_.size(); ++at) {
      const Pending pending = pending_[at];
      if (pending.entity) visit(pending.entity, pending.event);
    }
  }

 private:
  struct Pending {
    TEntity* entity;  // null once it is destroyed
    ValueReplacedEvent<TValue> event;
  };
  static constexpr std::size_t Nowhere = -1;

  void OnEntityCreated(ecs::Entity* entity) override {
    if (entity->number() >= places_.size()) places_.resize(entity->number() + 1, Nowhere);
    entity->Subscribe(*this);
  }
  void OnComponentAdded(ecs::Entity* entity, int index, void* component) override {
    if (index == componentIndex_) Note(entity, nullptr, component);
  }
  void OnComponentReplaced(ecs::Entity* entity, int index, void* previous, void* component) override {
    if (index == componentIndex_) Note(entity, previous, component);
  }
  void OnComponentRemoved(ecs::Entity* entity, int index, void* component) override {
    if (index == componentIndex_) Note(entity, component, nullptr);
  }
  // Both the entity and the context tell, the latter also of entities that were never watched.
  void OnEntityDestroyed(ecs::Entity* entity) override {
    if (entity->number() >= places_.size()) return;
    const std::size_t place = std::exchange(places_[entity->number()], Nowhere);
    if (place == Nowhere) return;
    pending_[place].entity = nullptr;
    --count_;
  }

  void Note(ecs::Entity* entity, const void* previous, const void* component) {
    std::size_t& place = places_[entity->number()];
    if (place == Nowhere) {
      pending_.push_back({static_cast<TEntity*>(entity), {ValueOf(previous), defaultValue_}});
      place = pending_.size() - 1;
      ++count_;
    }
    pending_[place].event.Next = component ? ValueOf(component) : defaultValue_;
  }
  TValue ValueOf(const void* component) const { return getter_(static_cast<const TComponent*>(component)); }

  ecs::Context<TEntity>& context_;
  int componentIndex_;
  Getter getter_;
  TValue defaultValue_;
  std::vector<Pending> pending_;
  // By an entity's number: where it stands among the pending ones.
  std::vector<std::size_t> places_;
  std::size_t count_ = 0;
};

// Hears once a frame, for each entity whose component was added, replaced or removed, from where to where its
// value has moved, also when the two are equal. Changes made while it is told are dropped.
//
//   HandlePlayerSwimmingSystem(GameContext& game) : AGameComponentReplacedReactiveSystem(this, game, 1) {}
template <class TEntity, class TComponent, class TValue>
class AComponentReplacedReactiveSystem : public Implements<ecs::IReactiveSystem> {
 public:
  void Activate() override { collector_.Activate(); }
  void Deactivate() override { collector_.Deactivate(); }
  void Clear() override { collector_.ClearCollectedEntities(); }
  void Execute() override {
    collector_.ForEach([this](TEntity* entity, const ValueReplacedEvent<TValue>& event) {
      OnReplaced(entity, event.Last, event.Next);
    });
    Clear();
  }

 protected:
  // Takes the subclass's "this", to name it when the context has no such component. The default value stands
  // for a component that was removed.
  template <class System>
  AComponentReplacedReactiveSystem(const System*, ecs::Context<TEntity>& context, int capacity,
                                   TValue defaultValue = {})
      : collector_(
            context, FindComponentIndex(context, types::TypeOf<System>()),
            [this](const TComponent* component) { return GetValue(component); }, std::move(defaultValue),
            capacity) {
    collector_.Activate();
  }

  // Asked with null for the value before the component was added.
  virtual TValue GetValue(const TComponent* component) const = 0;
  virtual void OnReplaced(TEntity* entity, TValue last, TValue next) = 0;

 private:
  static int FindComponentIndex(const ecs::AnyContext& context, types::TypeToken system) {
    const auto componentTypes = context.info().componentTypes;
    for (std::size_t index = 0; index < componentTypes.size(); ++index) {
      if (componentTypes[index]->type == types::TypeOf<TComponent>()) return static_cast<int>(index);
    }
    throw types::ArgumentError("[" + system.Name() + "] Cannot find component index " +
                               types::TypeName<TComponent>());
  }

  ComponentReplacedCollector<TEntity, TComponent, TValue> collector_;
};
