#pragma once

#include <functional>
#include <memory>

#include "core/models/match_mode.h"
#include "core/values/objects.h"

class MainBootstrap;
namespace engine {
class Device;
}

// The shipped game, with 2,000 more objects in the village and 50 living enemies around the player (none in
// the sandbox). Fingers make him walk up and down and fight by turns. He is healed and his weapon mended;
// who is killed is cleared away, and another one comes.
class CrowdedVillage {
 public:
  enum class Ground {
    Street,
    // Where the enemies hear him and find no way in.
    ShutHouse
  };
  struct Setting {
    Core::Models::MatchMode::EMatchMode mode = Core::Models::MatchMode::EMatchMode::Regular;
    Db::EObjectType weapon = Db::EObjectType::BaseballBat;
    Ground ground = Ground::Street;
  };
  struct Deeds {
    double metres = 0;
    // The player's, whether they hit or not.
    int blows = 0;
    int enemyBlows = 0;
    int kills = 0;
    int frames = 0;
    // Summed over the frames: enemies that lived, and those that stood within 15 metres of the player.
    double living = 0;
    double near = 0;
  };

  static constexpr int FramesPerSecond = 30;
  static constexpr int Enemies = 50;
  static constexpr int Objects = 2000;

  // An error when the game does not start.
  explicit CrowdedVillage(const Setting& setting);
  ~CrowdedVillage();

  // The step steps the device once; all else that is done for a frame is not the game's work. An error when
  // the player has died or the game has logged more than information.
  void Play(int seconds, const std::function<void()>& step);
  void Play(int seconds);
  // Since they were last taken.
  Deeds TakeDeeds();
  // The loot and the resources that stand in the scene.
  int CountObjects() const;

  engine::Device& device();
  MainBootstrap& loop();

 private:
  class Game;
  std::unique_ptr<Game> game_;
};
