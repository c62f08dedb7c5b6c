#pragma once

#include "ui/mode_window.h"

namespace Game::Ui {

// Open while the player plays; all other screens of the game return to it.
class GameHudWindow final : public MatchModeRelatedWindowBase {
 public:
  std::string Name() const override { return "Gameplay"; }

 protected:
  void AddControllers() override;
};

}  // namespace Game::Ui
