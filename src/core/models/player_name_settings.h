#pragma once

// The game itself does not use this.

#include "engine/content/assets.h"

class PlayerNameSettings final : public engine::DataAsset {
 public:
  int PlayerNameMaxCharactersCount() const { return playerNameMaxCharactersCount_; }

  RECORD(PlayerNameSettings, (playerNameMaxCharactersCount_))

 private:
  int playerNameMaxCharactersCount_ = 0;
};
