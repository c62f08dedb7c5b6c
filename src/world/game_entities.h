#pragma once

#include <string>

#include "core/uid.h"
#include "core/values/enemies.h"
#include "core/values/environment.h"
#include "core/values/objects.h"
#include "types/maths.h"

class GameContext;
class GameEntity;

namespace Db::Player {
struct IPlayerParameters;
}
namespace Ecs::Views::Linkable::Impl::Location {
struct ILocationViewHolder;
}
namespace Game::Models::Mission {
class MissionGraph;
}
namespace MvUtils::RandomProvider {
struct IRandomProvider;
}

// The recipes of the world's entities. Each has a new Uid, and is complete for the systems that react to it.
inline namespace GameExtensions {

// Has nothing else.
GameEntity* CreateWithUid(GameContext& context);
// At the origin.
GameEntity* CreatePlayer(GameContext& context, const Db::Player::IPlayerParameters& parameters);
// Makes the player of an entity that has its Uid already.
void InitPlayer(GameEntity& entity, const Db::Player::IPlayerParameters& parameters);
// The systems of the enemies complete it.
GameEntity* CreateAi(GameContext& context, Db::Ai::EEnemyType enemyType, const types::Vector3& position);
// Without a position.
GameEntity* CreateNavMeshBaker(GameContext& context, int areaMask);
GameEntity* CreateFollower(GameContext& context, const types::Vector3& position);
GameEntity* CreateCamera(GameContext& context);
GameEntity* CreateVirtualCamera(GameContext& context);
// For a view that stands in the scene already.
GameEntity* CreateDropContainerForLink(GameContext& context);
GameEntity* CreateDropContainer(GameContext& context, const types::Vector3& position,
                                const types::Quaternion& rotation);
// A station without a view, as the player carries one.
GameEntity* CreateStation(GameContext& context, Uid owner, Db::Stations::StationType type);
GameEntity* CreateNoiseSource(GameContext& context, const types::Vector3& position,
                              Db::Noise::ENoiseType noiseType, Db::EObjectType objectType);
// An empty building.
GameEntity* CreateConstructionContainer(GameContext& context, const types::Vector3& position, bool onGround);
GameEntity* CreateLocomotive(GameContext& context, const types::Vector3& position);
GameEntity* CreateEnvironment(GameContext& context, const std::string& templateName,
                              const types::Vector3& position, const types::Quaternion& rotation);
GameEntity* CreateSun(GameContext& context);
// Tells the holder its Uid. Of the lists of points and notes it has only those that are not empty.
GameEntity* CreateLocation(GameContext& context,
                           Ecs::Views::Linkable::Impl::Location::ILocationViewHolder& holder);

// The first note that starts this mission, or null.
GameEntity* GetNoteByMissionGraph(GameContext& context, const Game::Models::Mission::MissionGraph& graph);

// Where the entity's view stands in the world; without a view, its Position.
types::Vector3 GetPosition(const GameEntity& entity);
// What attacks aim at, and where they start.
types::Vector3 RealTargetPosition(const GameEntity& target);
types::Vector3 RealAttackerPosition(const GameEntity& attacker);
// Upright, and facing anywhere.
types::Quaternion RandomYaw(MvUtils::RandomProvider::IRandomProvider& random);

}  // namespace GameExtensions
