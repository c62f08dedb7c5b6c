/*
 * Carries out changes to an entity's components and passes the news on. A change is first written
 * to the slot, then groups and indices take it in, and observers are called last, so that a
 * callback finds the rest up to date. Flags and listener lists go through the same add, replace
 * and remove. An instance that leaves its slot or is refused goes back to the pool of its kind.
 */
#include "ecs/entity.h"

#include <algorithm>

#include "ecs/collector.h"
#include "ecs/context.h"
#include "ecs/entity_index.h"
#include "ecs/errors.h"
#include "ecs/group.h"

namespace ecs {
namespace {

// Keeps a component that left its entity until everybody has been told.
class Spent {
 public:
  Spent(ComponentPool& pool, void* component) : pool_(pool), component_(component) {}
  Spent(const Spent&) = delete;
  // Runs also when an index or an observer throws, so the component reaches its pool on that way
  // too. Null means that there is nothing to give back.
  ~Spent() {
    if (component_) pool_.Return(component_);
  }

 private:
  ComponentPool& pool_;
  void* component_;
};

}  // namespace

void Entity::Destroy() { context_->Destroy(this); }

// Most components come, change and go without an index or an observer that would read them: collectors only
// take note of the entity. The way through the next three functions is kept short for that case.

bool Entity::IsWatched(int index) const {
  // Observers belong to this entity alone, indices to the kind of component in the whole context;
  // either is enough.
  return !observers_.empty() || !context_->KindOf(index).indices.empty();
}

void Entity::AddComponent(int index, void* component) {
  if (state_ != State::Alive || slots_[index]) Refuse(index, component, "add");
  const bool isWatched = IsWatched(index);
  // Must come before the slot is written: a refused key then leaves entity, groups and indices as
  // they were.
  if (isWatched) CheckKeys(index, component);
  slots_[index] = component;
  components_.Add(index);
  // Regroup matches against components_, which therefore has to be up to date by now.
  if (!context_->KindOf(index).groups.empty()) Regroup(index);
  if (isWatched) TellAdded(index, component);
}

void Entity::ReplaceComponent(int index, void* component) {
  void* const previous = slots_[index];
  if (!previous) return AddComponent(index, component);
  if (IsWatched(index)) return ReplaceWatched(index, component);
  slots_[index] = component;
  TellGroups(index);
  // A caller may hand back the instance that the entity already holds, changed in place. It is
  // still in use then and must not go to the pool.
  if (previous != component) pools_[index].Return(previous);
}

void Entity::RemoveComponent(int index) {
  void* const component = slots_[index];
  // The null component tells Refuse that this was a removal.
  if (!component) Refuse(index, nullptr, "remove");
  slots_[index] = nullptr;
  components_.Remove(index);
  if (!context_->KindOf(index).groups.empty()) Regroup(index);
  if (IsWatched(index))
    TellRemoved(index, component);
  else
    pools_[index].Return(component);
}

void Entity::TellAdded(int index, void* component) {
  for (AnyEntityIndex* entityIndex : context_->KindOf(index).indices) entityIndex->Add(this, component);
  observers_.ForEach([&](EntityObserver& observer) { observer.OnComponentAdded(this, index, component); });
}

void Entity::ReplaceWatched(int index, void* component) {
  CheckKeys(index, component);
  void* const previous = slots_[index];
  // Set up before the calls that may throw. With the same instance on both sides nothing has left
  // the entity, hence the null.
  const Spent spent(pools_[index], previous == component ? nullptr : previous);
  slots_[index] = component;
  for (AnyEntityIndex* entityIndex : context_->KindOf(index).indices) {
    // An entity whose key stays the same keeps its place in the index. If A and B share key 5,
    // taking A out and adding it again would put it behind B.
    if (entityIndex->HaveSameKey(previous, component)) continue;
    entityIndex->Remove(this, previous);
    entityIndex->Add(this, component);
  }
  TellGroups(index);
  observers_.ForEach(
      [&](EntityObserver& observer) { observer.OnComponentReplaced(this, index, previous, component); });
}

// The slot is empty already, so observers reach the component only through the argument.
void Entity::TellRemoved(int index, void* component) {
  const Spent spent(pools_[index], component);
  for (AnyEntityIndex* entityIndex : context_->KindOf(index).indices) entityIndex->Remove(this, component);
  observers_.ForEach([&](EntityObserver& observer) { observer.OnComponentRemoved(this, index, component); });
}

void Entity::CheckKeys(int index, void* component) {
  try {
    for (const AnyEntityIndex* entityIndex : context_->KindOf(index).indices) {
      entityIndex->Check(this, component);
    }
  } catch (...) {
    // No slot has taken the new component yet, so it would be lost to the pool if the error simply
    // passed through.
    pools_[index].Return(component);
    throw;
  }
}

inline void Entity::TellGroups(int index) {
  for (AnyGroup* group : context_->KindOf(index).groups) group->OnReplaced(this);
}

// Does not ask whether the entity was a member: a group that needs two components gets Leave when
// only the first has come. Leave and Join must put up with calls that change nothing.
void Entity::Regroup(int index) {
  for (AnyGroup* group : context_->KindOf(index).groups) {
    if (!group->matcher().Matches(components_))
      group->Leave(this);
    else if (state_ == State::Alive)  // what is left of an entity on its way out joins nothing
      group->Join(this);
  }
}

void Entity::SetFlag(int index, bool present) {
  // Setting a flag to what it is already tells nobody.
  if (present == HasComponent(index)) return;
  if (present)
    AddComponent(index, context_->info().componentTypes[static_cast<std::size_t>(index)]->shared);
  else
    RemoveComponent(index);
}

// The component must be of a kind that holds listeners, as the cast checks nothing. Erasing may
// move the entries, so iterators from before the call are void.
std::vector<types::WeakRef<void>>& Entity::ListenersIn(void* component) {
  auto& listeners = static_cast<AnyListenerList*>(component)->listeners_;
  // Those that are only marked destroyed stay: they may yet unsubscribe, and expect the component.
  std::erase_if(listeners, [](const auto& listener) { return listener.IsFreed(); });
  return listeners;
}

// The assignment overwrites whatever the pooled instance still held. The result is not on the
// entity until the caller adds it.
void* Entity::CreateListeners(int index, AnyListenerList listeners) {
  void* const component = CreateComponent(index);
  *static_cast<AnyListenerList*>(component) = std::move(listeners);
  return component;
}

void Entity::AddListener(int index, types::WeakRef<void> listener) {
  void* const component = HasComponent(index) ? GetComponent(index) : CreateComponent(index);
  ListenersIn(component).push_back(std::move(listener));
  // The list was changed in place; this call adds a new component, or tells groups and observers
  // about the old one. A listener added twice stands in the list twice.
  ReplaceComponent(index, component);
}

void Entity::RemoveListener(int index, const void* listener, bool removeComponentWhenEmpty) {
  // Throws when the entity has no such component. A listener that is not found is no error, and
  // the steps below still follow.
  void* const component = GetComponent(index);
  auto& listeners = ListenersIn(component);
  const auto found = std::ranges::find_if(listeners, [&](const auto& held) { return held.Is(listener); });
  if (found != listeners.end()) listeners.erase(found);
  if (listeners.empty() && removeComponentWhenEmpty)
    RemoveComponent(index);
  else
    ReplaceComponent(index, component);
}

void Entity::StopListening(const types::Mortal& listener) {
  // A copy, since removals below change components_. With indices 3 and 70 the walk asks Next(0),
  // Next(4) and Next(71), and gets 3, 70 and -1.
  const ComponentSet before = components_;
  for (int index = before.Next(0); index >= 0; index = before.Next(index + 1)) {
    if (!context_->info().componentTypes[static_cast<std::size_t>(index)]->holdsListeners) continue;
    // An observer of the entity may have removed it meanwhile.
    void* const component = slots_[index];
    if (!component) continue;
    auto& listeners = ListenersIn(component);
    // Takes out every subscription at once, unlike RemoveListener. Where there was none, the
    // component is not reported as replaced.
    if (std::erase_if(listeners, [&](const auto& held) { return held.IsPartOf(listener); }) == 0) continue;
    if (listeners.empty())
      RemoveComponent(index);
    else
      ReplaceComponent(index, component);
  }
}

std::string Entity::ToString() const {
  const ContextInfo& info = context_->info();
  std::string text = std::string(info.name) + ' ' + std::to_string(creationIndex_) + " (";
  for (int index = components_.Next(0); index >= 0; index = components_.Next(index + 1)) {
    // The bracket is the last character only before the first component, which needs no comma.
    if (text.back() != '(') text += ", ";
    const auto at = static_cast<std::size_t>(index);
    const auto show = info.componentTypes[at]->text;
    text += show ? show(slots_[index]) : std::string(info.componentNames[at]);
  }
  return text + ')';
}

void Entity::Free() {
  if (state_ != State::Destroyed) {
    // Release has already counted down. Counting up again leaves the entity as it was before the
    // refused call: 1, 0, then 1.
    ++holders_;
    throw EcsError("Cannot release " + ToString() + "!", "Only who retained an entity may release it.");
  }
  state_ = State::Spare;
  context_->spare_.push_back(this);
}

void Entity::ThrowMissing(int index) const {
  const std::string name(context_->info().componentNames[static_cast<std::size_t>(index)]);
  throw MissingComponentError("Cannot get " + name + " of " + ToString() + "!",
                              "You should check if the entity has " + name + " before getting it.");
}

void Entity::Refuse(int index, void* component, const char* attempt) const {
  // The caller's instance is given back before any of the throws, so it must not be used after a
  // refused add.
  if (component) pools_[index].Return(component);
  const std::string name(context_->info().componentNames[static_cast<std::size_t>(index)]);
  const std::string message = std::string("Cannot ") + attempt + ' ' + name + ": " + ToString();
  // An ending entity may still lose components but gets no new ones. This is asked before the
  // duplicate case, so adding to it reports a destroyed entity even if the slot is filled.
  if (!isEnabled() || (component && state_ == State::Ending)) {
    throw DisabledEntityError(message + " is destroyed!", "You should retain an entity only to read it.");
  }
  if (component) {
    throw DuplicateComponentError(message + " already has it!",
                                  "You should replace it, or check before adding it.");
  }
  throw MissingComponentError(message + " does not have it!", "You should check before removing it.");
}

}  // namespace ecs
