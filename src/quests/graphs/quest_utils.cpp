/*
 * Searches groups of game entities for drop containers and loose items. Entities refer to each
 * other by uid: a container's parent leads to its location and its owner to whoever holds it. The
 * predicates built on these two links decide which containers count, both for the nearest search
 * and for the search by contents.
 */
#include "quests/graphs/quest_utils.h"

#include <algorithm>

#include "core/find_entities.h"
#include "core/generated/object_type_component.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/name_component.h"
#include "game_model/generated/owner_component.h"
#include "game_model/generated/parent_component.h"
#include "game_model/generated/uid_component.h"
#include "inventory/generated/container_item_context.h"
#include "world/game_entities.h"

namespace Game::Models::Mission::Quests::QuestUtils {
namespace {

// Null for a container without a parent or, as GetEntityWithUid is asked, without a match; IsNamed
// accepts null, so callers pass the result straight on.
const GameEntity* LocationOf(const GameContext& game, const GameEntity& dropContainer) {
  return dropContainer.hasParent() ? GetEntityWithUid(game, dropContainer.parent().Uid) : nullptr;
}

// An owner whose uid leads to no entity counts like no owner at all: the container is free.
bool IsOwnedByAi(const GameContext& game, const GameEntity& dropContainer) {
  if (!dropContainer.hasOwner()) return false;
  const GameEntity* const owner = GetEntityWithUid(game, dropContainer.owner().Uid);
  return owner && owner->isAi();
}

}  // namespace

// The group asks for ParentTransform, not for the parent that LocationOf reads, so LocationOf
// still checks hasParent.
Group& DropContainers(GameContext& game) {
  return game.GetGroup(GameMatcher::AllOf(GameMatcher::DropContainer(), GameMatcher::ParentTransform())
                           .NoneOf(GameMatcher::Invisible(), GameMatcher::Destroyed()));
}

bool IsNamed(const GameEntity* entity, std::string_view name) {
  return entity && entity->hasName() && entity->name().Value == name;
}

bool IsFreeIn(const GameContext& game, const GameEntity& dropContainer, std::string_view locationName) {
  return IsNamed(LocationOf(game, dropContainer), locationName) && !IsOwnedByAi(game, dropContainer);
}

// The test must hold a callable, since calling an empty std::function throws.
GameEntity* GetNearestEntity(const Group& group, const types::Vector3& point,
                             const std::function<bool(const GameEntity&)>& test) {
  GameEntity* nearest = nullptr;
  float least = 0;
  for (GameEntity* entity : group) {
    if (!test(*entity)) continue;
    const float squared = (GetPosition(*entity) - point).SquaredLength();
    // Squared distances order entities as real ones do and spare the root. The first match is
    // taken whatever least holds, and a tie keeps the earlier one: of squares 9, 4 and 4, the
    // second entity is returned.
    if (nearest && squared >= least) continue;
    nearest = entity;
    least = squared;
  }
  return nearest;
}

std::vector<GameEntity*> GetFirstNEntitiesByObjectType(const Group& group, int n,
                                                       ::Db::EObjectType objectType) {
  std::vector<GameEntity*> found;
  for (GameEntity* entity : group) {
    // Checked before adding, so an n of zero or less gives an empty list; too few matches give a
    // shorter one.
    if (std::ssize(found) >= n) break;
    // Reads the object type unasked, so the group must hold only entities that have one.
    if (entity->objectType().Value == objectType) found.push_back(entity);
  }
  return found;
}

bool VerifyDropContainerInOasis(const GameEntity& dropContainer, std::string_view locationName,
                                const GameContext& game) {
  return locationName.empty() || IsNamed(LocationOf(game, dropContainer), locationName);
}

GameEntity* GetNearestDropContainerInOasis(const GameContext& game, const Group& dropContainers,
                                           const types::Vector3& point, std::string_view locationName) {
  return GetNearestEntity(dropContainers, point, [&](const GameEntity& container) {
    return VerifyDropContainerInOasis(container, locationName, game) && !IsOwnedByAi(game, container);
  });
}

GameEntity* GetNearestDropContainerInOasis(GameContext& game, const types::Vector3& point,
                                           std::string_view locationName) {
  return GetNearestDropContainerInOasis(game, DropContainers(game), point, locationName);
}

std::vector<GameEntity*> GetDropContainersWithObjects(const GameContext& game,
                                                      const ContainerItemContext& items, const Group& group,
                                                      std::span<const ::Db::EObjectType> objectTypes,
                                                      std::string_view locationName) {
  for (GameEntity* container : group) {
    if (!IsFreeIn(game, *container, locationName)) continue;
    std::size_t stacks = 0;
    for (const ContainerItemEntity* item : GetEntitiesWithInContainer(items, container->uid().Value)) {
      // Counts stacks, not the items in them or the distinct kinds. For a list of A and B, stacks
      // of A, A and C count two, which is enough.
      if (std::ranges::count(objectTypes, item->objectType().Value)) ++stacks;
    }
    // With no kinds listed, zero stacks suffice and the first free container is returned.
    if (stacks >= objectTypes.size()) return {container};
  }
  return {};
}

}  // namespace Game::Models::Mission::Quests::QuestUtils
