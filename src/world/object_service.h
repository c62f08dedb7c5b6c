#pragma once

#include <optional>
#include <span>
#include <string>

#include "core/values/objects.h"
#include "types/maths.h"

class GameEntity;

namespace Db::Spawn {
struct LootChanceVo;
}

namespace Game::Services {

// Chooses objects by their weights and puts them into the world. Where there is nothing to choose from, the
// answer is None or the empty text; weights that are all 0 are an error.
struct IObjectService {
  virtual ~IObjectService() = default;
  virtual ::Db::EObjectType GetLootByChance(std::span<const ::Db::Spawn::LootChanceVo> lootChances) = 0;
  // These four choose from the spawn settings; all but the first give names of templates.
  virtual ::Db::EObjectType GetLootByChance() = 0;
  virtual std::string GetEnvironmentByChance() = 0;
  virtual std::string GetInterestPointByChance() = 0;
  virtual std::string GetOasisByChance() = 0;
  // Turned by chance, and asking for a view. Null for None.
  virtual GameEntity* SpawnLoot(::Db::EObjectType lootType, const types::Vector3& position) = 0;
  // Its name.
  virtual std::optional<std::string> GetTutorialOasis() const = 0;
};

}  // namespace Game::Services
