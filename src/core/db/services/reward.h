/*
 * Describes one reward as a kind, an object type and an amount, with equality and a hash so that
 * it can be a key in unordered containers.
 */
#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "core/values/objects.h"
#include "core/values/player.h"
#include "types/record.h"

namespace Db::Reward {

struct RewardVo {
  ERewardType RewardType{};
  // Says what an Object reward gives.
  EObjectType ObjectType{};
  std::int32_t Amount = 0;

  RewardVo() = default;
  // Leaves ObjectType at its zero value, for rewards that give no object.
  RewardVo(ERewardType type, std::int32_t amount) : RewardType(type), Amount(amount) {}
  RewardVo(ERewardType type, EObjectType objectType, std::int32_t amount)
      : RewardType(type), ObjectType(objectType), Amount(amount) {}

  std::string ToString() const { return types::FieldsText(*this); }
  friend bool operator==(const RewardVo&, const RewardVo&) = default;

  RECORD(RewardVo, (RewardType), (ObjectType), (Amount))
};

}  // namespace Db::Reward

template <>
struct std::hash<Db::Reward::RewardVo> {
  // ObjectType is left out, so rewards that differ only in it share a hash and are told apart by
  // ==. Type value 2 with amount 5 gives 794 ^ 5 = 799. The unsigned casts let large products wrap
  // and negative amounts convert without undefined behaviour.
  std::size_t operator()(const Db::Reward::RewardVo& reward) const noexcept {
    return static_cast<std::uint32_t>(reward.RewardType) * 397 ^ static_cast<std::uint32_t>(reward.Amount);
  }
};
