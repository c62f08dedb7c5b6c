/*
 * Checks the movement stick, the touchpad and two components that are tried on their own. Controls
 * works in a started game, where player_ moves the stick and pointer events go straight to the
 * pad. SpareControls starts a bare device on a template that the test writes itself. The checks
 * depend on how many frames or seconds have passed, since the ring glides back over time.
 */
#include <fstream>
#include <functional>
#include <optional>

#include "actions/generated/input_matcher.h"
#include "engine/canvas/widgets.h"
#include "engine/device/device.h"
#include "engine/objects/instantiate.h"
#include "player_test.h"
#include "temporary_folder.h"
#include "ui/input/input_views.h"
#include "ui/input/registration.h"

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
  // A tilt of 2 goes past the edge of the stick, and the knob stops 120 from the middle of the
  // ring.
  player_.HoldStick({2, 0});
  Step();
  const Vector3 underFinger = Part("Ring").localPosition();
  EXPECT_NE(underFinger, rest);
  EXPECT_THAT(Part("Knob").localPosition(), Near({120, 0, 0}));

  player_.ReleaseStick();
  Step(3);
  // Three frames after the release the ring is still on its way, so the next touch comes in the
  // middle of the glide.
  EXPECT_NE(Part("Ring").localPosition(), rest);
  player_.HoldStick({0, 0.5f});
  // Half a second is longer than the glide, which is over within 0.4 below. A glide still running
  // would have carried the ring away from the finger by now.
  Play(0.5);
  EXPECT_EQ(Part("Ring").localPosition(), underFinger) << "a new touch ends the glide";

  player_.ReleaseStick();
  Play(0.4);
  EXPECT_EQ(Part("Ring").localPosition(), rest);
  EXPECT_EQ(Part("Knob").localPosition(), Vector3::Zero);

  auto& controller = Get<Game::Ui::Input::MoveViewController>();
  // Reset and Hide each have to stop the stick while the finger is still down, and without a frame
  // in between. The release afterwards lets the next round begin with a new touch.
  for (const auto& end : std::initializer_list<std::function<void()>>{[&] { controller.Reset(); },
                                                                      [&] { controller.Hide(); }}) {
    player_.HoldStick({0, 1});
    Step();
    end();
    EXPECT_EQ(Get<MoveView>().Velocity, Vector2{});
    EXPECT_EQ(Part("Ring").localPosition(), rest);
    player_.ReleaseStick();
    Step();
  }
}

TEST_F(Controls, OtherHandlersLimitOrLockTheStick) {
  auto& stick = Get<MoveView>().Stick();
  // Reads the value while the stick is held, then lets go and steps, so each call starts from
  // rest.
  const auto valueOf = [&](Vector2 tilt) {
    player_.HoldStick(tilt);
    Step();
    const Vector2 value = Get<MoveView>().Velocity;
    player_.ReleaseStick();
    Step();
    return value;
  };
  // Each handler wraps the one in use. This one lets only the forward part through: (0.5, -0.25)
  // becomes zero and (-0.25, 0.75) becomes (0, 0.75).
  stick.SetStickHandler(std::make_shared<ForwardStickHandler>(stick.StickHandler()));
  EXPECT_EQ(valueOf({0.5f, -0.25f}), Vector2{});
  EXPECT_EQ(valueOf({-0.25f, 0.75f}), (Vector2{0, 0.75f}));
  stick.SetStickHandler(std::make_shared<EmptyStickHandler>(stick.StickHandler()));
  EXPECT_EQ(valueOf({0, 1}), Vector2{});
  // One call drops both wrappers, and the sideways part comes through again.
  stick.SetDefaultStick();
  EXPECT_EQ(valueOf({-0.25f, 0.75f}), (Vector2{-0.25f, 0.75f}));
}

TEST_F(Controls, OnlyAShortWayOnThePadItselfIsATap) {
  TouchpadView& pad = Get<TouchpadView>();
  const auto& taps = input().GetGroup(InputMatcher::TouchScreen());
  const auto drag = [](float pixels) { return engine::PointerEvent{{}, {}, {pixels, 0}}; };

  pad.OnDrag(drag(pad.touchThresholdDeltaPos));
  // The lengths of the drags add up whatever their direction. Going back by 1 makes the way
  // threshold + 1, which is too long for a tap, although the finger ends up nearer to its start.
  pad.OnDrag(drag(-1));
  pad.OnPointerUp({});
  EXPECT_EQ(taps.size(), 0u);

  pad.OnDrag(drag(pad.touchThresholdDeltaPos));
  // This drag is handed to the pad from elsewhere. It turns the view but adds nothing to the way,
  // which stays exactly at the threshold and still counts as a tap.
  pad.SetDragPointerEventData(drag(500));
  pad.OnPointerUp({});
  EXPECT_EQ(taps.size(), 1u);
  // Three calls of OnDrag and one of SetDragPointerEventData make four.
  EXPECT_EQ(input().GetGroup(InputMatcher::RotateVelocity()).size(), 4u);

  pad.OnDrag(drag(500));
  pad.Hide();
  pad.Show();
  pad.OnPointerUp({});
  EXPECT_EQ(taps.size(), 2u) << "a drag that a window cut short does not count against the next tap";
}

// For the components that the game's own screens do not use.
class SpareControls : public testing::Test {
 protected:
  engine::SceneObject& Make(std::string_view templateText) {
    Modules::Ui::Input::RegisterViews();
    // The stream is a temporary, so the file is written and closed at the end of this statement,
    // before the device loads it.
    std::ofstream(content_.path() / "Control.template.json") << templateText;
    device_.emplace(engine::DeviceSettings{.content = content_.path()});
    return engine::Instantiate(*device_->resources().Load<engine::Template>("Control"));
  }

  // Declared before the device, so the folder is destroyed after it and outlasts its use.
  TemporaryFolder content_;
  std::optional<engine::Device> device_;
};

TEST_F(SpareControls, AStickWithoutAnimationsIsBackAtRestAtOnce) {
  engine::SceneObject& area = Make(R"({
    "components": [{"class": "RectTransform"}, {"class": "Canvas"},
                   {"class": "StickBehaviour", "touch": "Ring", "stick": "Knob", "touchRadius": 50}],
    "children": [{"name": "Ring", "position": [7, 8, 0], "components": [{"class": "RectTransform"}],
                  "children": [{"name": "Knob", "components": [{"class": "RectTransform"}]}]}]})");
  auto& stick = *area.Get<Game::Ui::Stick::StickBehaviour>();
  std::vector<Vector2> values;
  stick.Subscribe(
      nullptr, [&](Vector2 value) { values.push_back(value); }, nullptr);
  const auto at = [](float x) {
    engine::PointerEvent event;
    event.position = {x, 0};
    return event;
  };

  // The touch sets the middle at 100 and reports no value. With a radius of 50, 125 gives 25 / 50
  // = 0.5, and 200 would give 2 but is held to 1 with the knob at 50. Letting go reports zero.
  stick.OnPointerDown(at(100));
  stick.OnDrag(at(125));
  stick.OnDrag(at(200));
  EXPECT_EQ(area.FindByName("Knob")->localPosition(), Vector3(50, 0, 0));
  stick.OnPointerUp(at(200));
  EXPECT_THAT(values, testing::ElementsAre(Vector2{0.5f, 0}, Vector2{1, 0}, Vector2{}));
  EXPECT_EQ(area.FindByName("Ring")->localPosition(), Vector3(7, 8, 0));
  EXPECT_EQ(area.FindByName("Knob")->localPosition(), Vector3::Zero);
}

TEST_F(SpareControls, TheFrameRateLabelShowsWholeFramesASecond) {
  engine::SceneObject& label =
      Make(R"({"components": [{"class": "Text"}, {"class": "FpsCounterBehavior", "text": "."}]})");
  // One frame of 0.03 seconds makes 33.3 frames a second, and the fraction is dropped.
  device_->Step(0.03);
  EXPECT_EQ(label.Get<engine::Text>()->text(), "FPS: 33");
}

}  // namespace
