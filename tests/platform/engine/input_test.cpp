/*
 * Feeds key presses, mouse movement and control input to a device and checks what its components
 * see in the following frames. Input given between frames takes effect at the next Step and is
 * used up there, apart from keys, which stay held until released. The Panel redraws its controls
 * and gizmos in each frame, and the tests act on them through Gui by their text.
 */
#include <gmock/gmock.h>

#include "engine/debug/gizmos.h"
#include "engine/debug/gui.h"
#include "engine/device/device.h"
#include "engine/input/keys.h"
#include "engine/objects/scene_object.h"

namespace {

using namespace engine;

TEST(Keys, GoDownInOneFrameAndAreHeldUntilReleased) {
  Device device;
  Keys& keys = device.Part<Keys>();
  // Steps one frame and tells the state of W in it. It also checks that S stays untouched and that
  // AnyWentDown agrees with W.
  const auto next = [&] {
    device.Step();
    EXPECT_FALSE(keys.IsHeld(Key::S));
    EXPECT_EQ(keys.AnyWentDown(), keys.WentDown(Key::W));
    return std::string(keys.WentDown(Key::W) ? "down " : "") + (keys.IsHeld(Key::W) ? "held" : "up");
  };
  keys.Press(Key::W);
  EXPECT_FALSE(keys.IsHeld(Key::W));
  EXPECT_EQ(next(), "down held");
  // A repeated press of a held key does not count as going down again.
  keys.Press(Key::W);
  EXPECT_EQ(next(), "held");
  keys.Release(Key::W);
  EXPECT_EQ(next(), "up");

  // Pressed and released between two frames, the key still counts as down and held for one of
  // them, so a quick tap is not lost.
  keys.Press(Key::W);
  keys.Release(Key::W);
  keys.MoveMouse({1, 2});
  keys.MoveMouse({3, -1});
  EXPECT_EQ(next(), "down held");
  // The movements of a frame add up: 1 + 3 and 2 - 1. The next frame starts from zero.
  EXPECT_EQ(keys.mouseAxes(), (types::Vector2{4, 1}));
  EXPECT_EQ(next(), "up");
  EXPECT_EQ(keys.mouseAxes(), types::Vector2{});
}

struct Panel : Component {
  void OnGui() override {
    Gui& gui = Device::Current().Part<Gui>();
    gui.Label({0, 0, 100, 30}, "Pressed " + std::to_string(presses), {.fontSize = 40});
    if (gui.Button({0, 30, 100, 30}, "More")) ++presses;
    if (gui.Button({0, 60, 100, 30}, "Less")) --presses;
    damage = gui.Toggle({0, 90, 100, 30}, damage, "Damage");
    speed = gui.HorizontalSlider({0, 120, 100, 30}, speed, 1, 10);
  }
  void OnGizmos() override {
    Gizmos& gizmos = Device::Current().Part<Gizmos>();
    gizmos.color({1, 0, 0, 1});
    gizmos.DrawWireSphere({1, 2, 3}, speed);
    // Sets the colour back to white so that red does not carry over to what is drawn next.
    gizmos.color({1, 1, 1, 1});
  }

  int presses = 0;
  bool damage = true;
  float speed = 1;
};

class GuiTest : public testing::Test {
 protected:
  // The panel already exists here, since members are built before this body. One frame draws its
  // controls, so that the tests find them to press.
  GuiTest() { device.Step(); }

  Device device;
  Handle<Panel> panel = &SceneObject::Create()->Add<Panel>();
};

TEST_F(GuiTest, ControlsAnswerOnceToWhatIsDoneToThem) {
  Gui& gui = device.Part<Gui>();
  gui.Press("More");
  gui.Press("Damage");
  // Beyond the slider's end, so the speed stops at 10.
  gui.Slide(12);
  for (int frame = 0; frame < 3; ++frame) device.Step();
  EXPECT_EQ(panel->presses, 1);
  EXPECT_FALSE(panel->damage);
  EXPECT_EQ(panel->speed, 10);
  ASSERT_EQ(gui.Controls().size(), 5u);
  // The label is drawn before the button counts its press, so the new number shows a frame later.
  // The three frames above leave room for that.
  EXPECT_EQ(gui.Controls()[0].text, "Pressed 1");
  EXPECT_EQ(gui.Find("Damage")->value, 0);
  // A label cannot be pressed, and the panel has no second slider.
  EXPECT_THROW(gui.Press("Pressed 1"), types::KeyNotFoundError);
  EXPECT_THROW(gui.Slide(1, 1), types::KeyNotFoundError);

  const auto gizmos = device.Part<Gizmos>().Shown();
  ASSERT_EQ(gizmos.size(), 1u);
  EXPECT_EQ(gizmos[0].radius, 10);
  EXPECT_EQ(gizmos[0].color, (types::Color{1, 0, 0, 1}));
}

TEST_F(GuiTest, WhatIsNoLongerDrawnIsGoneWithItsPresses) {
  Gui& gui = device.Part<Gui>();
  // Not yet delivered when the panel is disabled. It must be dropped then, not kept for when the
  // button comes back.
  gui.Press("More");
  panel->enabled(false);
  device.Step();
  EXPECT_TRUE(gui.Controls().empty());
  EXPECT_TRUE(device.Part<Gizmos>().Shown().empty());
  panel->enabled(true);
  device.Step();
  EXPECT_NE(gui.Find("More"), nullptr);
  EXPECT_EQ(panel->presses, 0);
}

}  // namespace
