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
  // Turns the camera with the touch pad until the point is in the middle of the picture.
  void Face(const types::Vector3& point);
  // In a straight line with the stick, until so near; a failure when something bars the way.
  void WalkTo(const types::Vector3& point, float within = 0.4f);
  // Through the inventory's window.
  void PutOn(Db::EObjectType type);

  touch_screen::Screen Screen() { return touch_screen::Look(*device_); }
  std::string Shown() { return Screen().ToString(); }

  static GameContext& World() { return Contexts::sharedInstance().game(); }
  static GameEntity& Player() { return *World().playerEntity(); }
  static types::Vector3 PlayerPosition();
  // In the player's inventory.
  static int Carried(Db::EObjectType type);
  // Where the object of that name or path stands.
  types::Vector3 PlaceOf(std::string_view path);
  // Of the world's objects of that kind; an error when there is none.
  static GameEntity& Nearest(Db::EObjectType type);

 private:
  void Turn(float degreesRight, float degreesUp);
};
