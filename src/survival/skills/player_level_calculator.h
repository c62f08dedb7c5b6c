#pragma once

// The game itself does not use this.

namespace Game::Models::Player {

// Levels by the table of the player's progression, which is not the one that gives skill points. An
// ArgumentOutOfRangeError while that table is empty.
struct IPlayerLevelCalculator {
  virtual ~IPlayerLevelCalculator() = default;
  // The table's last level at most.
  virtual int CalcCurrentPlayerLevelByXp(int xp) const = 0;
  // How much of the way to the next level is done, in hundredths; the last point before it gives 0.
  virtual float CalcPlayerLevelProgress(int xp) const = 0;
};

}  // namespace Game::Models::Player
