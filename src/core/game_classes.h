#pragma once

#include <string>

#include "engine/assets.h"

// What content/ says of the game as a whole.
class GameInfo final : public engine::DataAsset {
 public:
  std::string firstScene;

  RECORD(GameInfo, (firstScene))
};

// Makes the game's classes and layers known to content files. To be called once before anything is loaded;
// again is harmless.
void RegisterGameClasses();
