#pragma once

// The game itself does not use this.

#include "engine/objects/component.h"
#include "engine/objects/scene_object.h"
#include "types/enums.h"

// Marks for whoever lays out a scene; the game's rules read none of them.
namespace Game::Utils::SpawnPoints {

class SpawnPoint : public engine::Component {
 public:
  types::Vector3 Position() const { return object().position(); }

  void OnGizmos() override;

 protected:
  explicit SpawnPoint(const types::Color& color) : color_(color) {}

 private:
  types::Color color_;
};

class BotSpawnPoint final : public SpawnPoint {
 public:
  BotSpawnPoint() : SpawnPoint({1, 0, 0, 0.5f}) {}
};

class PlayerSpawnPoint final : public SpawnPoint {
 public:
  PlayerSpawnPoint() : SpawnPoint({0, 1, 0, 0.5f}) {}
};

ENUM(ERestrictionType, (Nothing, 0), (NavMeshArea, 1))
ENUM(EInstantiationType, (Instant, 0), (Interval, 1))

struct SpawnerSettings {
  ERestrictionType Restriction = ERestrictionType::Nothing;
  EInstantiationType Instantiation = EInstantiationType::Instant;
  // All areas.
  int NavMeshAreaMask = -1;
  engine::Handle<engine::SceneObject> Parent;
  // On the ground: its y is the world's z.
  types::Rect SpawnArea;
  float SpawnInterval = 0;
  int MaximumObjects = 0;

  RECORD(SpawnerSettings, (Restriction), (Instantiation), (NavMeshAreaMask), (Parent), (SpawnArea),
         (SpawnInterval), (MaximumObjects))
};

class SpawnerBehaviour final : public engine::Component {
 public:
  SpawnerSettings Settings;
  bool enableGizmo = false;

  // In the editor: outlines the area.
  void OnGizmos() override;

  RECORD(SpawnerBehaviour, (Settings), (enableGizmo))
};

struct ISpawnPointValidator {
  virtual ~ISpawnPointValidator() = default;
  // Whether something can stand there.
  virtual bool Validate(const types::Vector3& point) = 0;
};

}  // namespace Game::Utils::SpawnPoints
