#pragma once

#include "core/contexts.h"
#include "core/uid.h"
#include "ecs/context.h"
#include "ecs/entity_index.h"

// Find entities by what one of their components names. A single entity is null when there is none. A set is
// live: it goes on following its key, also one that no entity bears yet. Whoever changes that component of
// its members while walking the set walks a copy.

template <class E>
requires requires(E entity) { entity.id(); }
E* GetEntityWithId(const ecs::Context<E>& context, int id) {
  return context.template GetEntityIndex<ecs::PrimaryEntityIndex<E, int>>(Contexts::Id).GetEntity(id);
}

template <class E>
requires requires(E entity) { entity.uid(); }
E* GetEntityWithUid(const ecs::Context<E>& context, Uid uid) {
  return context.template GetEntityIndex<ecs::PrimaryEntityIndex<E, Uid>>(Contexts::Uid).GetEntity(uid);
}

template <class E>
requires requires(E entity) { entity.owner(); }
ecs::Entities<E> GetEntitiesWithOwner(const ecs::Context<E>& context, Uid owner) {
  return context.template GetEntityIndex<ecs::EntityIndex<E, Uid>>(Contexts::Owner).GetEntities(owner);
}

template <class E>
requires requires(E entity) { entity.parent(); }
ecs::Entities<E> GetEntitiesWithParent(const ecs::Context<E>& context, Uid parent) {
  return context.template GetEntityIndex<ecs::EntityIndex<E, Uid>>(Contexts::Parent).GetEntities(parent);
}

template <class E>
requires requires(E entity) { entity.inContainer(); }
ecs::Entities<E> GetEntitiesWithInContainer(const ecs::Context<E>& context, Uid container) {
  return context.template GetEntityIndex<ecs::EntityIndex<E, Uid>>(Contexts::InContainer)
      .GetEntities(container);
}

template <class E>
requires requires(E entity) { entity.inMission(); }
ecs::Entities<E> GetEntitiesWithInMission(const ecs::Context<E>& context, Uid mission) {
  return context.template GetEntityIndex<ecs::EntityIndex<E, Uid>>(Contexts::InMission).GetEntities(mission);
}

template <class E>
requires requires(E entity) { entity.inQuest(); }
ecs::Entities<E> GetEntitiesWithInQuest(const ecs::Context<E>& context, Uid quest) {
  return context.template GetEntityIndex<ecs::EntityIndex<E, Uid>>(Contexts::InQuest).GetEntities(quest);
}
