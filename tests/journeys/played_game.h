#pragma once

#include <string>

#include "core/contexts.h"
#include "game_model/generated/game_context.h"
#include "journey.h"
#include "touch_screen/finger.h"

// A journey by fingers, during which nothing may be logged but information.
class PlayedGame : public Journey {
 protected:
  void TearDown() override { EXPECT_THAT(log_.troubles, testing::IsEmpty()); }

  // Until the player stands in the village.
  void Begin() {
    StartGame();
    Play(1);
  }

  void Do(const std::string& line) { touch_screen::Finger(*device_).Do(line); }
  void Press(const std::string& control) { Do("tap \"" + control + "\""); }
  touch_screen::Screen Screen() { return touch_screen::Look(*device_); }

  static GameContext& World() { return Contexts::sharedInstance().game(); }
  static GameEntity& Player() { return *World().playerEntity(); }
};
