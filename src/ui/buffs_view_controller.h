#pragma once

class BuffEntity;

namespace Game::Ui::Buffs {

// The HUD's row of icons. It is told of those buffs of the player that have one.
struct IBuffsViewController {
  virtual ~IBuffsViewController() = default;
  virtual void AddBuff(BuffEntity& buff) = 0;
  // The buff is flagged destroyed, and stays among those of its owner until the frame ends.
  virtual void RemoveBuff(BuffEntity& buff) = 0;
};

}  // namespace Game::Ui::Buffs
