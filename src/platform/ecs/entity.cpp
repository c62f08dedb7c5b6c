#include "ecs/entity.h"

#include <algorithm>

#include "ecs/context.h"
#include "ecs/entity_index.h"
#include "ecs/errors.h"
#include "ecs/group.h"

namespace ecs {

void Entity::Destroy() { context_->Destroy(this); }

void* Entity::CreateComponent(int index) { return context_->TakeComponent(index); }

void Entity::AddComponent(int index, void* component) {
  if (state_ != State::Alive || slots_[index]) Refuse(index, component, "add");
  AnyContext::Kind& kind = context_->KindOf(index);
  if (!kind.indices.empty()) context_->CheckKeys(this, index, component);

  const ComponentSet before = components_;
  slots_[index] = component;
  components_.Add(index);
  for (AnyEntityIndex* entityIndex : kind.indices) entityIndex->Add(this, component);
  if (!kind.groups.empty()) context_->Regroup(this, index, before);
  observers_.ForEach([&](EntityObserver& observer) { observer.OnComponentAdded(this, index, component); });
}

void Entity::ReplaceComponent(int index, void* component) {
  void* previous = slots_[index];
  if (!previous) return AddComponent(index, component);
  AnyContext::Kind& kind = context_->KindOf(index);
  if (!kind.indices.empty()) context_->CheckKeys(this, index, component);

  const AnyContext::Spent spent(*context_, index, previous == component ? nullptr : previous);
  slots_[index] = component;
  for (AnyEntityIndex* entityIndex : kind.indices) {
    entityIndex->Remove(this, previous);
    entityIndex->Add(this, component);
  }
  for (AnyGroup* group : kind.groups) group->OnReplaced(this);
  observers_.ForEach(
      [&](EntityObserver& observer) { observer.OnComponentReplaced(this, index, previous, component); });
}

void Entity::RemoveComponent(int index) {
  void* component = slots_[index];
  if (!component) Refuse(index, nullptr, "remove");
  AnyContext::Kind& kind = context_->KindOf(index);

  const AnyContext::Spent spent(*context_, index, component);
  const ComponentSet before = components_;
  slots_[index] = nullptr;
  components_.Remove(index);
  for (AnyEntityIndex* entityIndex : kind.indices) entityIndex->Remove(this, component);
  if (!kind.groups.empty()) context_->Regroup(this, index, before);
  observers_.ForEach([&](EntityObserver& observer) { observer.OnComponentRemoved(this, index, component); });
}

void Entity::SetFlag(int index, bool present) {
  if (present == HasComponent(index)) return;
  if (present)
    AddComponent(index, context_->info().componentTypes[static_cast<std::size_t>(index)]->shared);
  else
    RemoveComponent(index);
}

void* Entity::CreateListeners(int index, AnyListenerList listeners) {
  void* const component = CreateComponent(index);
  *static_cast<AnyListenerList*>(component) = std::move(listeners);
  return component;
}

void Entity::AddListener(int index, void* listener) {
  void* const component = HasComponent(index) ? GetComponent(index) : CreateComponent(index);
  static_cast<AnyListenerList*>(component)->listeners_.push_back(listener);
  ReplaceComponent(index, component);
}

void Entity::RemoveListener(int index, const void* listener, bool removeComponentWhenEmpty) {
  void* const component = GetComponent(index);
  auto& listeners = static_cast<AnyListenerList*>(component)->listeners_;
  const auto found = std::ranges::find(listeners, listener);
  if (found != listeners.end()) listeners.erase(found);
  if (listeners.empty() && removeComponentWhenEmpty)
    RemoveComponent(index);
  else
    ReplaceComponent(index, component);
}

std::string Entity::ToString() const {
  const ContextInfo& info = context_->info();
  std::string text = std::string(info.name) + ' ' + std::to_string(creationIndex_) + " (";
  for (int index = components_.Next(0); index >= 0; index = components_.Next(index + 1)) {
    if (text.back() != '(') text += ", ";
    const auto at = static_cast<std::size_t>(index);
    const auto show = info.componentTypes[at]->text;
    text += show ? show(slots_[index]) : std::string(info.componentNames[at]);
  }
  return text + ')';
}

void Entity::Free() {
  if (state_ != State::Destroyed) {
    holders_ = 1;
    throw EcsError("Cannot release " + ToString() + "!", "Only who retained an entity may release it.");
  }
  context_->spare_.push_back(this);
}

void Entity::ThrowMissing(int index) const {
  const std::string name(context_->info().componentNames[static_cast<std::size_t>(index)]);
  throw MissingComponentError("Cannot get " + name + " of " + ToString() + "!",
                              "You should check if the entity has " + name + " before getting it.");
}

void Entity::Refuse(int index, void* component, const char* attempt) const {
  if (component) context_->ReturnComponent(index, component);
  const std::string name(context_->info().componentNames[static_cast<std::size_t>(index)]);
  const std::string message = std::string("Cannot ") + attempt + ' ' + name + ": " + ToString();
  if (state_ != State::Alive) {
    throw DisabledEntityError(message + " is destroyed!", "You should retain an entity only to read it.");
  }
  if (component) {
    throw DuplicateComponentError(message + " already has it!",
                                  "You should replace it, or check before adding it.");
  }
  throw MissingComponentError(message + " does not have it!", "You should check before removing it.");
}

}  // namespace ecs
