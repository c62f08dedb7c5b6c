#pragma once

#include <functional>
#include <span>
#include <string_view>
#include <vector>

#include "core/values/objects.h"
#include "ecs/group.h"
#include "types/maths.h"

class ContainerItemContext;
class GameContext;
class GameEntity;

// How quests search the world. Of several that serve equally well, the first of the group is taken.
namespace Game::Models::Mission::Quests::QuestUtils {

using Group = ecs::Group<GameEntity>;

// Those that stand in a location and can be seen.
Group& DropContainers(GameContext& game);
bool IsNamed(const GameEntity* entity, std::string_view name);
// Whether the drop container stands in the location of exactly this name, and no AI owns it.
bool IsFreeIn(const GameContext& game, const GameEntity& dropContainer, std::string_view locationName);

// Null when none passes the test.
GameEntity* GetNearestEntity(const Group& group, const types::Vector3& point,
                             const std::function<bool(const GameEntity&)>& test);
std::vector<GameEntity*> GetFirstNEntitiesByObjectType(const Group& group, int n,
                                                       ::Db::EObjectType objectType);

// For these an empty name stands for any location.
bool VerifyDropContainerInOasis(const GameEntity& dropContainer, std::string_view locationName,
                                const GameContext& game);
// Of those that no AI owns, or null.
GameEntity* GetNearestDropContainerInOasis(const GameContext& game, const Group& dropContainers,
                                           const types::Vector3& point, std::string_view locationName);
// The same among all DropContainers.
GameEntity* GetNearestDropContainerInOasis(GameContext& game, const types::Vector3& point,
                                           std::string_view locationName);

// One container at most, with at least as many stacks of these kinds as there are kinds: two of one kind do
// for a list of two.
std::vector<GameEntity*> GetDropContainersWithObjects(const GameContext& game,
                                                      const ContainerItemContext& items, const Group& group,
                                                      std::span<const ::Db::EObjectType> objectTypes,
                                                      std::string_view locationName);

}  // namespace Game::Models::Mission::Quests::QuestUtils
