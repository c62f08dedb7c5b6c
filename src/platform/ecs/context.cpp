/*
 * Keeps entities, groups and indices in step. Create and Destroy carry an entity through its
 * states and tell the observers on the way, while groups and indices that are made later first
 * take in the entities that are there. kinds_ and pools_ have one entry per component index, and
 * kinds_ tells which groups and indices concern a component.
 */
#include "ecs/context.h"

#include <algorithm>
#include <exception>

#include "ecs/collector.h"
#include "ecs/entity_index.h"
#include "ecs/entity_lists.h"
#include "ecs/errors.h"

namespace ecs {

int IndexOf(types::TypeToken type, std::span<const types::TypeToken> componentTypes) {
  const auto found = std::ranges::find(componentTypes, type);
  if (found == componentTypes.end()) {
    throw types::KeyNotFoundError("The context has no component " + type.FullName());
  }
  return static_cast<int>(found - componentTypes.begin());
}

AnyContext::AnyContext(const ContextInfo& info, types::TypeToken entityType, int firstCreationIndex)
    : info_(info),
      entityType_(entityType),
      firstCreationIndex_(firstCreationIndex),
      nextCreationIndex_(firstCreationIndex),
      kinds_(info.componentTypes.size()) {
  pools_.reserve(info.componentTypes.size());
  for (const ComponentType* type : info.componentTypes) pools_.emplace_back(*type);
}

// Defined here, where AnyEntityIndex is complete, as the owning pointers need.
AnyContext::~AnyContext() = default;

Entity* AnyContext::Create() {
  Entity* entity;
  if (spare_.empty()) {
    entity = made_.emplace_back(MakeEntity()).get();
    entity->context_ = this;
    // The entity keeps this address, so pools_ must not grow after the constructor.
    entity->pools_ = pools_.data();
    entity->number_ = made_.size();
  } else {
    entity = spare_.back();
    spare_.pop_back();
  }
  entity->creationIndex_ = nextCreationIndex_++;
  entity->state_ = Entity::State::Alive;
  // This hold is the context's own; Destroy gives it up with Release.
  entity->holders_ = 1;
  entities_.Add(entity);
  for (AnyGroup* group : groupsOfBare_) group->Join(entity);
  observers_.ForEach([&](ContextObserver& observer) { observer.OnEntityCreated(entity); });
  return entity;
}

void AnyContext::Destroy(Entity* entity) {
  if (entity->state_ != Entity::State::Alive) {
    throw DisabledEntityError("Cannot destroy " + entity->ToString() + ": it is destroyed already!",
                              "You should check if the entity is enabled before destroying it.");
  }
  // Whatever an observer does, the entity goes.
  std::exception_ptr failure;
  // Only the first error is kept, and it is rethrown once the entity is gone; without this a
  // throwing callback would leave it half destroyed.
  auto attempt = [&](auto step) {
    try {
      step();
    } catch (...) {
      if (!failure) failure = std::current_exception();
    }
  };
  // No longer Alive, so a callback that destroys the entity again gets the error above.
  entity->state_ = Entity::State::Ending;
  attempt([&] { observers_.ForEach([&](ContextObserver& o) { o.OnEntityWillBeDestroyed(entity); }); });
  for (int index = entity->components_.Next(0); index >= 0; index = entity->components_.Next(index + 1)) {
    attempt([&] { entity->RemoveComponent(index); });
  }
  // Groups that ask only for absent components can hold the entity now that its own are removed.
  // Their collectors retain it here, before the context's Release below.
  for (AnyGroup* group : groupsOfBare_) group->Leave(entity);
  attempt([&] { entity->observers_.ForEach([&](EntityObserver& o) { o.OnEntityDestroyed(entity); }); });
  entity->observers_.Clear();
  entity->state_ = Entity::State::Destroyed;
  entities_.Remove(entity);
  attempt([&] { observers_.ForEach([&](ContextObserver& o) { o.OnEntityDestroyed(entity); }); });
  entity->Release();
  if (failure) std::rethrow_exception(failure);
}

void AnyContext::DestroyAllEntities() {
  // Destroy changes entities_, hence the copy. An observer may meanwhile have destroyed an entity
  // further on in it, which Destroy would reject.
  for (Entity* entity : Copy(entities())) {
    if (entity->state_ == Entity::State::Alive) Destroy(entity);
  }
}

void AnyContext::Reset() {
  DestroyAllEntities();
  RestartCreationIndex();
  // Observers go last, so they still hear of the destruction.
  observers_.Clear();
}

AnyGroup& AnyContext::GetAnyGroup(const AnyMatcher& matcher) {
  const auto known = std::ranges::find(
      groups_, matcher, [](const auto& group) -> auto& { return group->matcher(); });
  if (known != groups_.end()) return **known;

  AnyGroup& group = *groups_.emplace_back(MakeGroup(matcher));
  for (int index : group.matcher().Indices())
    kinds_[static_cast<std::size_t>(index)].groups.push_back(&group);
  // A matcher that accepts the empty set also accepts an entity without components, so Create has
  // to join new entities to its group.
  if (group.matcher().Matches(ComponentSet())) groupsOfBare_.push_back(&group);
  // No collector watches the new group yet, so these joins collect nothing, and observers get to
  // see it already filled.
  for (Entity* entity : entities()) {
    if (group.matcher().Matches(entity->components())) group.Join(entity);
  }
  observers_.ForEach([&](ContextObserver& observer) { observer.OnGroupCreated(group); });
  return group;
}

void AnyContext::AddEntityIndex(std::string name, std::unique_ptr<AnyEntityIndex> added) {
  if (std::ranges::find(indices_, name, &decltype(indices_)::value_type::first) != indices_.end()) {
    throw types::DuplicateKeyError("The context " + ToString() + " already has an entity index " + name);
  }
  AnyEntityIndex& index = *added;
  for (Entity* entity : entities()) {
    if (!entity->HasComponent(index.component_)) continue;
    index.Check(entity, entity->GetComponent(index.component_));
    index.Add(entity, entity->GetComponent(index.component_));
  }
  // Registered only after the walk, so an error in Check leaves the context without the index.
  kinds_[static_cast<std::size_t>(index.component_)].indices.push_back(&index);
  indices_.emplace_back(std::move(name), std::move(added));
}

AnyEntityIndex& AnyContext::FindEntityIndex(std::string_view name, types::TypeToken type) const {
  const auto found = std::ranges::find(indices_, name, &decltype(indices_)::value_type::first);
  if (found == indices_.end()) {
    throw types::KeyNotFoundError("The context " + ToString() + " has no entity index " + std::string(name));
  }
  // GetEntityIndex casts without a check of its own, so the type must match exactly.
  if (found->second->type_ != type) {
    throw types::InvalidCastError("The entity index " + std::string(name) + " of the context " + ToString() +
                                  " is no " + type.Name());
  }
  return *found->second;
}

void AnyEntityIndex::ThrowTaken(const Entity* holder) {
  throw types::DuplicateKeyError("The key belongs to another entity already: " + holder->ToString());
}

namespace detail {

void RequireEntityType(const AnyContext& context, types::TypeToken wanted) {
  // Guards the static casts in both As functions.
  if (context.entityType() == wanted) return;
  throw types::InvalidCastError("The context " + context.ToString() + " holds no entities of " +
                                wanted.Name());
}

}  // namespace detail
}  // namespace ecs
