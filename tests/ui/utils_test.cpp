/*
 * Checks the small helpers for buttons, fades and platform visibility on a bare object. Presses
 * are sent straight to its handlers, with no screen position involved, and time moves only when
 * Play or Step advances the device.
 */
#include <gmock/gmock.h>

#include "engine/device/device.h"
#include "ui/utils/buttons.h"
#include "ui/utils/fade.h"
#include "ui/utils/long_press.h"
#include "ui/visibility.h"

namespace {

using namespace Core::Utils::Ui;

class UiUtils : public testing::Test {
 protected:
  void Press() { engine::Send(*object_, &engine::PointerDownHandler::OnPointerDown, {}); }
  void Release() { engine::Send(*object_, &engine::PointerUpHandler::OnPointerUp, {}); }
  // Counts thirty steps to a second and rounds a part of a step up, so 0.25 seconds makes 8 steps.
  void Play(double seconds) {
    for (int frame = 0; frame < seconds * 30; ++frame) device_.Step();
  }

  engine::Device device_;
  engine::Handle<engine::SceneObject> object_ = engine::SceneObject::Create("Button");
  engine::Button& button_ = object_->Add<engine::Button>();
};

TEST_F(UiUtils, OnlyAPressThatLastsIsALongPress) {
  int longPresses = 0;
  OnPointerStayAsObservable(&button_, 0.8f).Subscribe([&](const auto&) { ++longPresses; });
  // The expected numbers are running totals. Holding for 2 seconds counts once, not twice, and the
  // second of waiting after each release would reveal a timer that the release of the 0.7 press
  // had failed to stop.
  for (const auto& [seconds, expected] : {std::pair{0.7, 0}, {2.0, 1}, {0.9, 2}}) {
    Press();
    Play(seconds);
    Release();
    Play(1);
    EXPECT_EQ(longPresses, expected) << seconds;
  }
  Press();
  // The button vanishes under the finger and no release follows, which must also end the press.
  object_->SetActive(false);
  Play(1);
  EXPECT_EQ(longPresses, 2);
}

TEST_F(UiUtils, AButtonGrowsUnderTheFingerUnlessItIsLocked) {
  auto& tint = object_->Add<Game::Ui::Buttons::ButtonBodyColorAvailableOrNot>();
  tint.Value = &button_;
  tint.ImageBody = &object_->Add<engine::Image>();
  tint.notAvailableBodyColor = {0.5f, 0.5f, 0.5f, 1};
  device_.Step();
  for (const bool isAvailable : {true, false}) {
    tint.SetAvailable(isAvailable);
    Press();
    Play(0.2);
    EXPECT_FLOAT_EQ(object_->localScale().x, isAvailable ? 1.05f : 1);
    Release();
    Play(0.2);
    EXPECT_FLOAT_EQ(object_->localScale().x, 1);
  }
  EXPECT_EQ(tint.ImageBody->color(), tint.notAvailableBodyColor);
}

TEST_F(UiUtils, AFadeBelongsToItsGroup) {
  auto& group = object_->Add<engine::CanvasGroup>();
  Core::Utils::DoAlpha(group, 0, 1).SetEase(tween::Linear);
  Play(0.5);
  // The fade is found by its group alone. If it were missed, alpha would go on to 0 during the
  // next second instead of resting near 0.5.
  tween::KillAll(group);
  Play(1);
  EXPECT_NEAR(group.alpha(), 0.5, 0.05);
}

struct PlatformView final : Extends<SimpleUi::UiView, Visibility::IUiVisibility> {
  engine::Handle<engine::Button> NotHere, NotElsewhere, Anywhere;

  RECORD(PlatformView, (NotHere, Visibility::InvisibleAttribute{engine::Platform::Android}),
         (NotElsewhere, Visibility::InvisibleAttribute{engine::Platform::IPhonePlayer}),
         (Anywhere, Visibility::InvisibleAttribute{}))
};

TEST_F(UiUtils, MarkedPartsAreHiddenOnTheirPlatforms) {
  auto& view = object_->Add<PlatformView>();
  Visibility::VisibilityUiManager manager({&view});
  // The handles are still empty, and a marked part that is not set has to be reported.
  EXPECT_THROW(manager.Initialize(), types::ArgumentError);

  // The first two parts start in the opposite state to the one expected, which shows that
  // Initialize both hides and reveals. The outcome is that of an Android device.
  for (auto* part : {&view.NotHere, &view.NotElsewhere, &view.Anywhere}) {
    *part = &engine::SceneObject::Create()->Add<engine::Button>();
    (*part)->object().SetActive(part == &view.NotHere);
  }
  manager.Initialize();
  EXPECT_FALSE(view.NotHere->object().ActiveSelf());
  EXPECT_TRUE(view.NotElsewhere->object().ActiveSelf());
  EXPECT_FALSE(view.Anywhere->object().ActiveSelf());
}

}  // namespace
