#pragma once

// How the player and the enemies come back.
namespace Game::Services {

// Needs the player.
struct IPlayerRespawnPointService {
  virtual ~IPlayerRespawnPointService() = default;
  // Of two that are equally near the first wins; without any, the player goes to the origin.
  virtual void MovePlayerToClosestRespawnPoint() = 0;
};

// The location's enemies as a whole. Needs the location's entity.
struct IAiRespawnService {
  virtual ~IAiRespawnService() = default;
  // With the containers that they have left. No more come until RespawnEnemies.
  virtual void DestroyAll() = 0;
  // Fills the location's budget of enemies and asks for the first ones.
  virtual void RespawnEnemies() = 0;
};

struct IGameReviveService {
  virtual ~IGameReviveService() = default;
  // Brings the player back in full strength at the nearest respawn point, to a quiet world with fresh enemies
  // and no open window. What the player carries stays.
  virtual void Revive() = 0;
};

}  // namespace Game::Services
