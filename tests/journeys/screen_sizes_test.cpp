#include "played_game.h"

namespace {

class ScreenSizes : public PlayedGame {
 protected:
  // Of the HUD and of its windows, one after the other.
  std::vector<std::string> ControlsInReach() {
    std::vector<std::string> names;
    const auto add = [&] {
      for (const touch_screen::Control& control : Screen().Reachable()) names.push_back(control.name);
    };
    add();
    for (const char* opening : {"Button - Inventory", "Button - Craft", "Button - Inbox", "Button - Menu"}) {
      Press(opening);
      Play(0.2);
      add();
      Press("Button - Close");
      Play(0.2);
    }
    return names;
  }
};

TEST_F(ScreenSizes, LeaveEveryControlAndMarkerInReach) {
  std::vector<std::string> expected;
  for (const types::Vector2 size : {types::Vector2{1920, 1080}, {1280, 720}, {2400, 1080}, {2048, 1536}}) {
    SCOPED_TRACE(size.x);
    StartGame({.screenSize = size});
    Play(1);
    const std::vector<std::string> controls = ControlsInReach();
    if (expected.empty()) expected = controls;
    EXPECT_EQ(controls, expected);
    for (int direction = 0; direction < 12; ++direction) {
      const auto reachable = Screen().Reachable();
      EXPECT_TRUE(std::ranges::count(reachable, "Marker", &touch_screen::Control::name))
          << direction << Shown();
      Do(R"(drag "Touchpad" 375 0)");
      Play(0.1);
    }
  }
}

}  // namespace
