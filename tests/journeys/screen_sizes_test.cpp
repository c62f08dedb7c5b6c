/*
 * Takes the same tour through splash, game, windows and menu at four screen sizes and demands the
 * same controls and texts each time. Look appends what it sees to shown_, and the list from the
 * first size becomes the measure for the later ones. Between these looks the tour also walks,
 * turns and seeks markers, which shows that the controls work and not only that they are there.
 */
#include "engine/canvas/pointer.h"
#include "engine/objects/scene_object.h"
#include "engine/rendering/camera.h"
#include "played_game.h"

namespace {

using types::Vector2;

class ScreenSizes : public PlayedGame {
 protected:
  // Notes all controls in reach and all texts.
  void Look() {
    // One snapshot serves both lists, so the controls and the texts belong to the same moment.
    const touch_screen::Screen screen = Screen();
    for (const touch_screen::Control& control : screen.Reachable()) shown_.push_back(control.name);
    shown_.insert(shown_.end(), screen.texts.begin(), screen.texts.end());
  }

  // From a place that is given as shares of the screen's width and height, by so many pixels.
  void Drag(const Vector2& place, const Vector2& way) {
    const Vector2 size = device_->settings().screenSize;
    const Vector2 from{size.x * place.x, size.y * place.y};
    auto& pointers = device_->Part<engine::Pointers>();
    pointers.Press(from);
    // Lets the press be seen in a frame of its own, so that what follows is a movement of a finger
    // already down.
    device_->Step();
    pointers.Move(from + way);
    Play(0.5);
    pointers.Release();
    Play(0.1);
  }

  void UseBothThumbs() {
    const types::Vector3 place = PlayerPosition();
    Drag({0.05f, 0.1f}, {0, 200});
    EXPECT_GT(Distance(PlayerPosition(), place), 0.5f);
    const types::Vector3 look = engine::Camera::Main()->object().forward();
    // Starts close to the right edge and moves left, since there is hardly room on the other side:
    // at a width of 800 the finger goes down at 788.
    Drag({0.985f, 0.1f}, {-200, 0});
    EXPECT_GT(Angle(engine::Camera::Main()->object().forward(), look), 5);
  }

  void LookForMarkersAllAround() {
    for (int direction = 0; direction < 12; ++direction) {
      const auto reachable = Screen().Reachable();
      // The projection compares names only, and any count but zero will do: at least one marker
      // must be in reach in each of the twelve directions.
      EXPECT_TRUE(std::ranges::count(reachable, "Marker", &touch_screen::Control::name))
          << direction << Shown();
      Do(R"(drag "Touchpad" 375 0)");
      Play(0.1);
    }
  }

  std::vector<std::string> shown_;
};

TEST_F(ScreenSizes, AllShowTheSameAndLeaveItInReach) {
  std::vector<std::string> expected;
  for (const Vector2 size : {Vector2{1920, 1080}, {800, 480}, {3200, 1440}, {2048, 1536}}) {
    SCOPED_TRACE(size.x);
    shown_.clear();
    SwitchOn({.screenSize = size});
    // A single frame brings up the first screen, which has to be noted before FinishLoading leaves
    // it behind.
    device_->Step();
    Look();
    FinishLoading();
    Play(1);
    Look();
    for (const char* opening : {"Button - Inventory", "Button - Craft", "Button - Inbox", "Button - Menu"}) {
      Press(opening);
      Play(0.2);
      Look();
      Press("Button - Close");
      Play(0.2);
    }
    UseBothThumbs();
    LookForMarkersAllAround();

    Press("Button - Menu");
    Press("Main menu");
    // Looks before loading is finished, so that what shows during the change to the menu is
    // compared too.
    Look();
    FinishLoading();
    Look();
    // The first size is compared with itself and so only sets the standard.
    if (expected.empty()) expected = shown_;
    EXPECT_EQ(shown_, expected);
  }
}

}  // namespace
