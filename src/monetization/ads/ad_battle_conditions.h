#pragma once

// The game itself does not use this.

#include <optional>
#include <vector>

#include "types/record.h"

// What decides whether a battle ends with an ad.
namespace Game::Models::Ads::AdBattleResolver {

ENUM(LogicOperator, (And, 0), (Or, 1))

struct IAdBattleCondition {
  virtual ~IAdBattleCondition() = default;
  // Conditions are asked by ascending index; each joins the result of those before it by its operator.
  virtual int Index() const = 0;
  virtual AdBattleResolver::LogicOperator LogicOperator() const = 0;
  // Only then does it take part.
  virtual bool Activated() const = 0;
  // An ArgumentError before the value to compare with is set.
  virtual bool Resolve() const = 0;
};

namespace Impl {

struct BasicAdBattleCondition : IAdBattleCondition {
  int index = 0;
  AdBattleResolver::LogicOperator logicOperator{};
  bool activated = false;

  int Index() const override { return index; }
  AdBattleResolver::LogicOperator LogicOperator() const override { return logicOperator; }
  bool Activated() const override { return activated; }

  // The player's rank, his sessions or his battles.
  void SetComparision(int value) { comparison_ = value; }

  RECORD(BasicAdBattleCondition, (index), (logicOperator, types::StoredName{"operator"}), (activated))

 protected:
  int Comparison(const char* missing) const;

 private:
  std::optional<int> comparison_;
};

// True for a player of one of the ranks.
struct BattleRanksCondition final : BasicAdBattleCondition {
  std::vector<int> ranks;

  bool Resolve() const override;

  RECORD_EXTENDS(BattleRanksCondition, BasicAdBattleCondition, (ranks))
};

struct SessionCondition final : BasicAdBattleCondition {
  int sessionCountGreaterThen = 0;

  bool Resolve() const override;

  RECORD_EXTENDS(SessionCondition, BasicAdBattleCondition, (sessionCountGreaterThen))
};

struct BattleCountCondition final : BasicAdBattleCondition {
  int battleCountGreaterThen = 0;

  bool Resolve() const override;

  RECORD_EXTENDS(BattleCountCondition, BasicAdBattleCondition, (battleCountGreaterThen))
};

}  // namespace Impl

struct IAdBattleResolveConditions {
  virtual ~IAdBattleResolveConditions() = default;
  virtual Impl::BattleRanksCondition& BattleRanks() = 0;
  virtual Impl::SessionCondition& Session() = 0;
  virtual Impl::BattleCountCondition& BattleCount() = 0;
  // All three, in this order.
  virtual std::vector<IAdBattleCondition*> GetList() = 0;
};

}  // namespace Game::Models::Ads::AdBattleResolver
