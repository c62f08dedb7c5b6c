/*
 * Plain data pairing a kind of enemy with its place.
 */
#pragma once

#include "core/values/enemies.h"
#include "types/maths.h"

namespace Game::Models::Location {

struct EnemySpawnPoint {
  ::Db::Ai::EEnemyType EnemyType{};
  // CreateLocation fills this with the spawn point's position(), not its localPosition().
  types::Vector3 Position;
};

}  // namespace Game::Models::Location
