/*
 * Finds the entities that a quest is interested in: the hostiles of a location, loose loot, a
 * location itself, or drop containers with certain objects. Each collector names a group of
 * candidates by their components, and GetAllEntities narrows it down. Some do so through Verified,
 * which applies the collector's own VerifyEntity; others leave the choice to a helper in
 * QuestUtils. The groups do the coarse filtering, so the later checks may read components that a
 * group requires.
 */
#include "quests/graphs/collectors.h"

#include "core/find_entities.h"
#include "core/generated/object_type_component.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/owner_component.h"
#include "game_model/generated/position_component.h"
#include "inject/container.h"
#include "inventory/generated/container_item_context.h"
#include "quests/graphs/quest_utils.h"

namespace Game::Models::Mission::Quests::ItemEntityCollectors {
namespace {

using Found = AEntitiesOfInterestCollector::Found;
using QuestUtils::Group;

// Shared by the collectors of the first and of the nearest loot. Loot already marked as destroyed
// is left out although its entity still exists, so a quest does not point at something about to
// vanish.
Group& LooseLoot(GameContext& game) {
  return game.GetGroup(
      GameMatcher::AllOf(GameMatcher::ObjectType(), GameMatcher::Loot()).NoneOf(GameMatcher::Destroyed()));
}

}  // namespace

// Gives a snapshot of bare pointers in the order of the group. It owns no entity, and those that
// join the group later are not in it.
std::vector<GameEntity*> AEntitiesOfInterestCollector::Verified(GameContext& game) const {
  std::vector<GameEntity*> found;
  for (GameEntity* entity : GetGroupForEntities(game)) {
    if (VerifyEntity(*entity, game)) found.push_back(entity);
  }
  return found;
}

// --- hostiles

Group& AllHostilesInLocationEoiCollector::GetGroupForEntities(GameContext& game) const {
  return game.GetGroup(GameMatcher::AllOf(GameMatcher::Ai(), GameMatcher::Owner())
                           .NoneOf(GameMatcher::Dead(), GameMatcher::Destroyed()));
}

bool AllHostilesInLocationEoiCollector::VerifyEntity(const GameEntity& entity,
                                                     const GameContext& game) const {
  // Entities with an enemy type are ruled out before their owner is looked up. For the rest, the
  // owner's Uid leads to the entity whose name is compared with the location's. Reading owner()
  // needs no check, as the group requires it.
  return !entity.hasEnemyType() && QuestUtils::IsNamed(GetEntityWithUid(game, entity.owner().Uid),
                                                       GetInputValue("locationName", locationName));
}

Found AllHostilesInLocationEoiCollector::GetAllEntities(inject::Container& container) const {
  return Verified(container.Resolve<GameContext>());
}

// --- the first loot

Group& FirstNEoiCollector::GetGroupForEntities(GameContext& game) const { return LooseLoot(game); }

// Does not go through Verified: the helper gets the whole group and picks by type and amount
// itself.
Found FirstNEoiCollector::GetAllEntities(inject::Container& container) const {
  return QuestUtils::GetFirstNEntitiesByObjectType(GetGroupForEntities(container.Resolve<GameContext>()),
                                                   GetInputValue("amount", amount),
                                                   GetInputValue("objectTypeInput", objectTypeInput));
}

// --- the location

Group& LocationEoiCollector::GetGroupForEntities(GameContext& game) const {
  return game.GetGroup(GameMatcher::LocationType().NoneOf(GameMatcher::Destroyed()));
}

bool LocationEoiCollector::VerifyEntity(const GameEntity& entity, const GameContext&) const {
  return QuestUtils::IsNamed(&entity, GetInputValue("locationName", locationName));
}

Found LocationEoiCollector::GetAllEntities(inject::Container& container) const {
  const std::vector<GameEntity*> found = Verified(container.Resolve<GameContext>());
  // Calling front() on an empty vector is undefined, so this check has to come first. When several
  // locations bear the name, the first in the group's order is taken.
  if (found.empty()) return {};
  return std::vector{found.front()};
}

// --- a container

Group& MultipleItemsInDropContainerEoiCollector::GetGroupForEntities(GameContext& game) const {
  return QuestUtils::DropContainers(game);
}

bool MultipleItemsInDropContainerEoiCollector::VerifyEntity(const GameEntity& entity,
                                                            const GameContext& game) const {
  return QuestUtils::VerifyDropContainerInOasis(entity, GetInputValue("locationName", locationName), game);
}

Found MultipleItemsInDropContainerEoiCollector::GetAllEntities(inject::Container& container) const {
  GameContext& game = container.Resolve<GameContext>();
  // The helper receives the wanted types and the location's name together with the group, so
  // Verified is not called here. It also needs the context of the contained items, because what
  // lies in a container is not part of the container's own entity.
  return QuestUtils::GetDropContainersWithObjects(
      game, container.Resolve<ContainerItemContext>(), GetGroupForEntities(game),
      GetInputValue("objectTypes", objectTypes), GetInputValue("locationName", locationName));
}

// --- the nearest loot

Group& NearestOneEoiCollector::GetGroupForEntities(GameContext& game) const { return LooseLoot(game); }

bool NearestOneEoiCollector::VerifyEntity(const GameEntity& entity, const GameContext&) const {
  // Compares with the field itself, not with a value from GetInputValue. LooseLoot requires the
  // object type, so it can be read unchecked.
  return entity.objectType().Value == objectTypeOutput;
}

Found NearestOneEoiCollector::GetAllEntities(inject::Container& container) const {
  GameContext& game = container.Resolve<GameContext>();
  // Distances count from the player, so a player entity with a position must exist by the time
  // this is called. The lambda passes VerifyEntity on, so loot of another type is never the
  // nearest, however close it lies.
  GameEntity* const nearest =
      QuestUtils::GetNearestEntity(GetGroupForEntities(game), game.playerEntity()->position().Value,
                                   [&](const GameEntity& loot) { return VerifyEntity(loot, game); });
  // No match gives no list at all, not a list holding a null pointer.
  if (!nearest) return std::nullopt;
  return std::vector{nearest};
}

}  // namespace Game::Models::Mission::Quests::ItemEntityCollectors
