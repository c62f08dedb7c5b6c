/*
 * Builds the game's entities and answers a few questions about them. Each Create function starts
 * from CreateWithUid and adds the components and flags that make up its kind, and returns the
 * entity so that the caller can add more. Those with isInstantiate get it after their prefab or
 * object type. CreateAi, CreateDropContainerForLink, CreateStation and CreateLocation leave that
 * flag unset. CreateLocation is the largest, as it copies the contents of a location's view into
 * components.
 */
#include "world/game_entities.h"

#include "core/db/player/player.h"
#include "core/uid_generator.h"
#include "core/utils/random/random.h"
#include "crafting/constructions_map.h"
#include "engine/objects/scene_object.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/note_model_component.h"
#include "game_model/generated/position_component.h"
#include "game_model/generated/transform_component.h"
#include "game_model/generated/uid_component.h"
#include "presentation/location_view_holder.h"

using types::Quaternion;
using types::Vector3;

namespace {

// Above the feet.
constexpr float PlayerEyeHeight = 1.4f;
// Used for attacker and target alike, see RealTargetPosition.
constexpr float AttackHeight = 1;

// Reads one value from each place, in the same order. The element type is worked out by decltype,
// which does not run the expression, so front() is harmless there even for an empty list. The
// reader has to return by value, as a vector cannot hold references.
template <class Place, class Read>
auto ReadAll(const std::vector<engine::Handle<Place>>& places, Read read) {
  std::vector<decltype(read(*places.front()))> values;
  for (const engine::Handle<Place>& place : places) values.push_back(read(*place));
  return values;
}

}  // namespace

inline namespace GameExtensions {

// The other Create functions go through here, so what they make can be referred to by uid from its
// first moment.
GameEntity* CreateWithUid(GameContext& context) {
  GameEntity* const entity = context.CreateEntity();
  entity->AddUid(UidGenerator::Next());
  return entity;
}

GameEntity* CreatePlayer(GameContext& context, const Db::Player::IPlayerParameters& parameters) {
  GameEntity* const entity = CreateWithUid(context);
  entity->AddCoins(0);
  InitPlayer(*entity, parameters);
  return entity;
}

// Adds neither uid nor coins, so it also serves an entity that got these elsewhere. The entity
// must not yet have the components added here.
void InitPlayer(GameEntity& entity, const Db::Player::IPlayerParameters& parameters) {
  entity.AddPrefab("Player");
  entity.AddVelocity(Vector3::Zero);
  entity.AddPosition(Vector3::Zero);
  entity.AddRotation(Quaternion::Identity);
  // Matches the identity rotation: the player begins at the origin, looking straight ahead.
  entity.AddLookDirection(Vector3::Forward);
  entity.AddSpeed(parameters.Speed());
  entity.AddLookHeight(PlayerEyeHeight);
  entity.AddGravityTime(0);
  entity.AddGravityForce(0);
  entity.AddCollisionFlags(engine::CollisionFlags::None);
  entity.AddStealth(0);
  entity.AddBasicStealth(0);
  entity.isLeader(true);
  entity.isPlayer(true);
  entity.isCanSwim(true);
  entity.isInstantiate(true);
}

// Names no prefab; the enemy type is what tells one enemy from another. Speed and radii are left
// for others to add.
GameEntity* CreateAi(GameContext& context, Db::Ai::EEnemyType enemyType, const Vector3& position) {
  GameEntity* const entity = CreateWithUid(context);
  entity->AddPosition(position);
  entity->AddRotation(Quaternion::Identity);
  entity->AddLookDirection(Vector3::Forward);
  entity->AddEnemyType(enemyType);
  entity->isAi(true);
  return entity;
}

GameEntity* CreateNavMeshBaker(GameContext& context, int areaMask) {
  GameEntity* const entity = CreateWithUid(context);
  entity->AddPrefab("NavMeshBaker");
  entity->AddRotation(Quaternion::Identity);
  entity->AddNavMeshAreaMask(areaMask);
  entity->isNavMeshBaker(true);
  entity->isInstantiate(true);
  return entity;
}

// Unlike most of its neighbours it gets no rotation, and its speed is fixed at 1.
GameEntity* CreateFollower(GameContext& context, const Vector3& position) {
  GameEntity* const entity = CreateWithUid(context);
  entity->AddPrefab("Minion");
  entity->AddSpeed(1);
  entity->AddPosition(position);
  entity->isFollower(true);
  entity->isInstantiate(true);
  return entity;
}

GameEntity* CreateCamera(GameContext& context) {
  GameEntity* const entity = CreateWithUid(context);
  entity->AddPrefab("Camera");
  entity->AddPosition(Vector3::Zero);
  entity->AddRotation(Quaternion::Identity);
  entity->isCamera(true);
  entity->isInstantiate(true);
  return entity;
}

GameEntity* CreateVirtualCamera(GameContext& context) {
  GameEntity* const entity = CreateWithUid(context);
  entity->AddPrefab("VirtualCamera");
  entity->AddPosition(Vector3::Zero);
  entity->AddRotation(Quaternion::Identity);
  entity->isInstantiate(true);
  return entity;
}

// Has the type and flags of CreateDropContainer but no position, rotation or isInstantiate.
// GetPosition must not be asked about it until a transform or a position has been added.
GameEntity* CreateDropContainerForLink(GameContext& context) {
  GameEntity* const entity = CreateWithUid(context);
  entity->AddObjectType(Db::EObjectType::DropContainer);
  entity->isDropContainer(true);
  entity->isCanBeInteracted(true);
  return entity;
}

GameEntity* CreateDropContainer(GameContext& context, const Vector3& position, const Quaternion& rotation) {
  GameEntity* const entity = CreateWithUid(context);
  entity->AddObjectType(Db::EObjectType::DropContainer);
  entity->AddPosition(position);
  entity->AddRotation(rotation);
  entity->isDropContainer(true);
  entity->isInstantiate(true);
  entity->isCanBeInteracted(true);
  return entity;
}

// The station is tied to its owner by uid and has no place of its own.
GameEntity* CreateStation(GameContext& context, Uid owner, Db::Stations::StationType type) {
  GameEntity* const entity = CreateWithUid(context);
  entity->AddStation(type);
  entity->AddOwner(owner);
  return entity;
}

// Carries an object type instead of a prefab name.
GameEntity* CreateNoiseSource(GameContext& context, const Vector3& position, Db::Noise::ENoiseType noiseType,
                              Db::EObjectType objectType) {
  GameEntity* const entity = CreateWithUid(context);
  entity->AddPosition(position);
  entity->AddNoiseSource(noiseType);
  entity->AddObjectType(objectType);
  entity->isInstantiate(true);
  return entity;
}

GameEntity* CreateConstructionContainer(GameContext& context, const Vector3& position, bool onGround) {
  GameEntity* const entity = CreateWithUid(context);
  entity->AddPrefab("FurnitureContainer");
  entity->AddPosition(position);
  entity->AddRotation(Quaternion::Identity);
  // A new map for each container, so that two containers never share their constructions.
  entity->AddConstructionsMap(std::make_shared<Game::Models::Constructions::ConstructionsMap>());
  entity->isConstructionContainer(true);
  entity->isInstantiate(true);
  entity->isOnGround(onGround);
  return entity;
}

GameEntity* CreateLocomotive(GameContext& context, const Vector3& position) {
  GameEntity* const entity = CreateWithUid(context);
  entity->AddPrefab("Locomotive");
  entity->AddPosition(position);
  entity->AddRotation(Quaternion::Identity);
  entity->isInstantiate(true);
  return entity;
}

// The caller picks the prefab by name; the flag isEnvironment sets the result apart from other
// entities with a prefab.
GameEntity* CreateEnvironment(GameContext& context, const std::string& templateName, const Vector3& position,
                              const Quaternion& rotation) {
  GameEntity* const entity = CreateWithUid(context);
  entity->AddPosition(position);
  entity->AddRotation(rotation);
  entity->AddPrefab(templateName);
  entity->isEnvironment(true);
  entity->isInstantiate(true);
  return entity;
}

GameEntity* CreateSun(GameContext& context) {
  GameEntity* const entity = CreateWithUid(context);
  entity->AddPosition(Vector3::Zero);
  entity->AddPrefab("Sun");
  entity->isInstantiate(true);
  entity->isSun(true);
  return entity;
}

// Turns a location's view into an entity. A list that is empty in the view yields no component at
// all, so readers must ask whether the entity has it instead of expecting an empty list.
GameEntity* CreateLocation(GameContext& context,
                           Ecs::Views::Linkable::Impl::Location::ILocationViewHolder& holder) {
  GameEntity* const entity = CreateWithUid(context);
  // The link goes both ways: the view learns the uid here, and the entity gets the view's
  // transform below.
  holder.LocationUid(entity->uid().Value);
  entity->AddName(holder.LocationName());
  entity->AddLocationType(holder.LocationType());
  // The holder is an interface and need not be a component. If it is not one, the location stands
  // at the origin and has no transform.
  const auto* view = dynamic_cast<const engine::Component*>(&holder);
  entity->AddPosition(view ? view->object().position() : Vector3::Zero);
  if (view) entity->AddTransform(&view->object());

  // Way points are kept in local coordinates, while the spawn and respawn points below use
  // position(). Under an unrotated, unscaled parent at (10, 0, 0), a point at local (2, 0, 0) is
  // stored here as (2, 0, 0), but as (12, 0, 0) in the other lists.
  if (const auto& points = holder.WayPointViews(); !points.empty())
    entity->AddWayPoints(ReadAll(points, [](auto& point) { return point.object().localPosition(); }));
  if (const auto& places = holder.EnemySpawnPointViews(); !places.empty()) {
    entity->AddSpawnEnemyPoints(ReadAll(places, [](auto& place) {
      return Game::Models::Location::EnemySpawnPoint{place.EnemyType, place.object().position()};
    }));
  }
  if (!holder.NoteModels().empty()) entity->AddNoteModels(holder.NoteModels());
  if (const auto& places = holder.PlayerRespawnPointViews(); !places.empty())
    entity->AddPlayerRespawnPoints(ReadAll(places, [](auto& place) { return place.object().position(); }));
  return entity;
}

// Finds the note whose model holds this very graph, or returns null when there is none.
GameEntity* GetNoteByMissionGraph(GameContext& context, const Game::Models::Mission::MissionGraph& graph) {
  for (GameEntity* note : context.GetGroup(GameMatcher::Note())) {
    // Compares addresses, so a copy of the graph with the same contents does not match. A note
    // without a model is skipped before the model is read.
    if (note->hasNoteModel() && note->noteModel().Value->MissionGraph().get() == &graph) return note;
  }
  return nullptr;
}

// The transform comes first because it gives the scene object's present place. An entity without
// one must have a position component.
Vector3 GetPosition(const GameEntity& entity) {
  return entity.hasTransform() ? entity.transform().Value->position() : entity.position().Value;
}

// The point to aim at, raised from the position component: (3, 0, 5) becomes (3, 1, 5). It does
// not look at the transform, so the component has to be up to date.
Vector3 RealTargetPosition(const GameEntity& target) {
  return target.position().Value + Vector3::Up * AttackHeight;
}

// The same height as for the target, so a line between two fighters on level ground runs level.
Vector3 RealAttackerPosition(const GameEntity& attacker) { return RealTargetPosition(attacker); }

// Turns about the vertical axis only, so whatever gets this rotation stays upright.
Quaternion RandomYaw(MvUtils::RandomProvider::IRandomProvider& random) {
  return Quaternion::AngleAxis(random.Range(0.0f, 360.0f), Vector3::Up);
}

}  // namespace GameExtensions
