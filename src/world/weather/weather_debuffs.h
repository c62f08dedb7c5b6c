#pragma once

#include <memory>
#include <string>

#include "core/db/world/environment.h"
#include "survival/buff_model.h"

namespace Ecs::Environment::Utils {

// The model of a weather debuff, and of no other buff.
struct EnvironmentBuff final : ::Game::Models::Buffs::BuffModel {
  // Of its row in the table of debuffs.
  std::string Id;
  float ChangeValue = 0;
};

struct IWeatherDebuffFactory {
  virtual ~IWeatherDebuffFactory() = default;
  // An endless buff that changes the player's thirst after each period, whatever attribute the row names.
  virtual std::shared_ptr<::Game::Models::Buffs::BuffModel> Create(
      const ::Db::Environment::Vo::DebuffParameter& debuff) = 0;
};

}  // namespace Ecs::Environment::Utils
