#pragma once

#include <memory>
#include <string>

#include "engine/content/assets.h"

namespace engine {
class Device;
class SceneChange;
}  // namespace engine

// What content/ says of the game as a whole.
class GameInfo final : public engine::DataAsset {
 public:
  std::string firstScene;

  RECORD(GameInfo, (firstScene))
};

// Makes the game's classes and layers known to content files. To be called once before anything is loaded;
// again is harmless.
void RegisterGameClasses();

// Begins the game, over the next frames, in place of all scenes that are there.
std::shared_ptr<engine::SceneChange> LoadFirstScene(engine::Device& device);
