/*
 * Tests the on-screen stick and touchpad by feeding them touches and reading back positions,
 * velocities and input entities. The stick tests hold and release it through the player helper,
 * with steps in between so that the views can react. The touchpad test calls the pointer handlers
 * directly and counts the entities that they create.
 */
#include "actions/generated/input_matcher.h"
#include "player_test.h"
#include "ui/input/input_views.h"

namespace {

using namespace Game::Ui::Stick::Impl;
using Game::Ui::Input::MoveView;
using Game::Ui::Input::TouchpadView;
using types::Vector2;
using types::Vector3;

class Controls : public PlayerTest {
 protected:
  void SetUp() override { player_.Start(); }

  engine::SceneObject& Part(std::string_view name) { return *Get<MoveView>().object().FindByName(name); }
};

TEST_F(Controls, TheRingGoesUnderTheFingerAndGlidesBack) {
  const Vector3 rest = Part("Ring").localPosition();
  player_.HoldStick({2, 0});
  Step();
  const Vector3 underFinger = Part("Ring").localPosition();
  EXPECT_NE(underFinger, rest);
  EXPECT_THAT(Part("Knob").localPosition(), Near({120, 0, 0}));

  player_.ReleaseStick();
  Step(3);
  EXPECT_NE(Part("Ring").localPosition(), rest);
  player_.HoldStick({0, 0.5f});
  // Longer than the 0.4 that a glide needs to finish further down, so a glide still running would
  // have carried the ring away by now.
  Play(0.5);
  EXPECT_EQ(Part("Ring").localPosition(), underFinger) << "a new touch ends the glide";

  player_.ReleaseStick();
  Play(0.4);
  EXPECT_EQ(Part("Ring").localPosition(), rest);
  EXPECT_EQ(Part("Knob").localPosition(), Vector3::Zero);

  player_.HoldStick({0, 1});
  Step();
  // Called while the stick is still held: velocity and ring go back at once, with no glide and no
  // further step.
  Get<Game::Ui::Input::MoveViewController>().Reset();
  EXPECT_EQ(Get<MoveView>().Velocity, Vector2{});
  EXPECT_EQ(Part("Ring").localPosition(), rest);
}

TEST_F(Controls, OtherHandlersLimitOrLockTheStick) {
  auto& stick = Get<MoveView>().Stick();
  const auto valueOf = [&](Vector2 tilt) {
    player_.HoldStick(tilt);
    Step();
    const Vector2 value = Get<MoveView>().Velocity;
    // Lets go after reading, so that every tilt is measured as a touch of its own.
    player_.ReleaseStick();
    Step();
    return value;
  };
  // This handler passes on only the forward part: a backward tilt gives nothing, and {-0.25, 0.75}
  // becomes {0, 0.75}.
  stick.SetStickHandler(std::make_shared<ForwardStickHandler>(stick.StickHandler()));
  EXPECT_EQ(valueOf({0.5f, -0.25f}), Vector2{});
  EXPECT_EQ(valueOf({-0.25f, 0.75f}), (Vector2{0, 0.75f}));
  stick.SetStickHandler(std::make_shared<EmptyStickHandler>(stick.StickHandler()));
  EXPECT_EQ(valueOf({0, 1}), Vector2{});
  stick.SetDefaultStick();
  EXPECT_EQ(valueOf({-0.25f, 0.75f}), (Vector2{-0.25f, 0.75f}));
}

TEST_F(Controls, OnlyAShortWayOnThePadItselfIsATap) {
  TouchpadView& pad = Get<TouchpadView>();
  const auto& taps = input().GetGroup(InputMatcher::TouchScreen());
  const auto drag = [](float pixels) { return engine::PointerEvent{{}, {}, {pixels, 0}}; };

  pad.OnDrag(drag(pad.touchThresholdDeltaPos));
  // The way adds up regardless of direction. One pixel back leaves the finger nearer to its start,
  // yet brings the total over the threshold, which on its own still counts as a tap.
  pad.OnDrag(drag(-1));
  pad.OnPointerUp({});
  EXPECT_EQ(taps.size(), 0u);

  pad.OnDrag(drag(pad.touchThresholdDeltaPos));
  // Drag data handed in from outside turns the view but does not add to the way, so the tap
  // survives 500 pixels. Together with the three drags on the pad it makes the four rotations
  // counted below.
  pad.SetDragPointerEventData(drag(500));
  pad.OnPointerUp({});
  EXPECT_EQ(taps.size(), 1u);
  EXPECT_EQ(input().GetGroup(InputMatcher::RotateVelocity()).size(), 4u);

  pad.OnDrag(drag(500));
  pad.Hide();
  pad.Show();
  pad.OnPointerUp({});
  EXPECT_EQ(taps.size(), 2u) << "a drag that a window cut short does not count against the next tap";
}

}  // namespace
