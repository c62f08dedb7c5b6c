#pragma once

#include <algorithm>
#include <concepts>
#include <vector>

#include "core/values/objects.h"
#include "types/interfaces.h"

class GameEntity;

// The two steps of the player's attack, each with one strategy for each type of attack. They are given the
// Game entity of the weapon in his hands.
namespace Game::Services::Attack {

struct IAttackStrategy {
  virtual ~IAttackStrategy() = default;
  virtual ::Db::Weapons::EWeaponAttackType AttackType() const = 0;
};

struct IBeginAttackStrategy : Implements<IAttackStrategy> {
  // When the player asks for it.
  virtual void BeginAttack(GameEntity& weapon) = 0;
};

struct IExecuteAttackStrategy : Implements<IAttackStrategy> {
  // When the blow lands or the shot leaves the barrel.
  virtual void ExecuteAttack(GameEntity& weapon) = 0;
};

inline namespace AttackStrategyExtensions {

// With one strategy of each type, a type's number is then the place of its strategy.
template <std::derived_from<IAttackStrategy> Strategy>
std::vector<Strategy*> SortByAttackType(std::vector<Strategy*> strategies) {
  std::ranges::sort(strategies, {}, &IAttackStrategy::AttackType);
  return strategies;
}

}  // namespace AttackStrategyExtensions
}  // namespace Game::Services::Attack
