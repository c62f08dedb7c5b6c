/*
 * Works out a level and the progress within it from a total of experience. Both answers rest on
 * the same table, whose XpToNextLevel is a running total and not the cost of one level, so its
 * rows must rise.
 */
#include "survival/skills/player_level_calculator.h"

#include <algorithm>
#include <cmath>

#include "core/db/player/progression.h"
#include "inject/container.h"
#include "survival/skills/registration.h"
#include "types/numbers.h"

namespace Game::Models::Player::Impl {
namespace {

using Db::Player::PlayerLevelProgression;

class PlayerLevelCalculator final : public Implements<IPlayerLevelCalculator> {
 public:
  INJECT(PlayerLevelCalculator(const Db::Player::IPlayerXpProgressionVo& progression))
      : progression_(progression) {}

  int CalcCurrentPlayerLevelByXp(int xp) const override {
    const auto& rows = progression_.PlayerXpProgressions();
    if (rows.empty()) {
      throw types::ArgumentOutOfRangeError("xp", std::to_string(xp),
                                           "[PlayerLevelCalculator] There are no levels");
    }
    if (xp >= rows.back().XpToNextLevel) return rows.back().PlayerLevel;
    // This finds a row for certain, since the last one has passed the check above. With limits 100
    // and 250 for levels 1 and 2, 100 xp is already level 2.
    return std::ranges::find_if(rows, [xp](const auto& row) { return row.XpToNextLevel > xp; })->PlayerLevel;
  }

  float CalcPlayerLevelProgress(int xp) const override {
    const int level = CalcCurrentPlayerLevelByXp(xp);
    const int first = GetPlayerMinXpByLevel(level);
    const int last = GetPlayerMinXpByLevel(level + 1) - 1;
    // A level one point wide would divide by zero.
    if (last == first) return 0;
    const double done = static_cast<float>(xp - first) / static_cast<float>(last - first);
    // Level 2 from 100 to 249: 175 xp gives 75 / 149, so 0.5; 249 gives a full 1, whose fraction
    // is 0.
    return static_cast<float>(types::RoundToInt((done - std::trunc(done)) * 100) / 100.0);
  }

 private:
  // 0 for a level that has none below it.
  int GetPlayerMinXpByLevel(int level) const {
    const auto& rows = progression_.PlayerXpProgressions();
    const auto below = std::ranges::find(rows, level - 1, &PlayerLevelProgression::PlayerLevel);
    return below == rows.end() ? 0 : below->XpToNextLevel;
  }

  const Db::Player::IPlayerXpProgressionVo& progression_;
};

}  // namespace
}  // namespace Game::Models::Player::Impl

void Modules::Survival::Skills::BindLevelCalculator(inject::Container& container) {
  container.BindSelfAndInterfaces<Game::Models::Player::Impl::PlayerLevelCalculator>().Single();
}
