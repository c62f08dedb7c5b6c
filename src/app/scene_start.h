#pragma once

#include <memory>
#include <optional>
#include <string>

namespace engine {
class Device;
class SceneChange;
}  // namespace engine

// Starts the program in a scene, over the device's next frames, and tells when it is there.
//
// "Game", "Menu" and the locations cannot run alone: the splash screen leads to them. A location other than
// the game's own keeps its saved game and prefs in memory. Both work through ResourceSubstitute.
class SceneStart {
 public:
  // Without a name, as a player starts it. An ArgumentError that lists the scenes when none has the name.
  SceneStart(engine::Device& device, const std::optional<std::string>& scene);

  // To be called after every frame.
  void Watch();
  // The scene's objects have started, and neither the splash screen nor the loading window covers it.
  bool HasBegun() const { return hasBegun_; }
  // It never will.
  bool HasFailed() const;

 private:
  bool IsCovered() const;

  engine::Device& device_;
  std::shared_ptr<engine::SceneChange> loading_;
  // They do so in the next frame.
  bool objectsMayStart_ = false;
  bool hasBegun_ = false;
};
