/*
 * Tests the waiting steps of UiTest on a small screen instead of the game. One test lets each wait
 * run out and compares the start of its error, one shows that waits which already hold take no
 * time, and one lets a button appear while a press is waiting for it. MakeScreen is called within
 * the played steps, since its objects have to exist while the case runs.
 */
#include <gmock/gmock.h>

#include "engine/canvas/canvas.h"
#include "engine/canvas/widgets.h"
#include "engine/device/device.h"
#include "improvised_case.h"
#include "ui/project/load_window.h"
#include "ui/status/coins.h"

namespace Tests::Playable::Gameplay {
namespace {

using engine::Device;
using engine::SceneObject;
using Game::Ui::LoadAd::LoadView;
using testing::StartsWith;

// A canvas with two load views, a hidden button and some controls.
void MakeScreen() {
  SceneObject& canvas = *SceneObject::Create("Canvas");
  canvas.Add<engine::Canvas>();
  for (const char* name : {"First", "Second"}) SceneObject::Create(name, &canvas)->Add<LoadView>();
  SceneObject& panel = *SceneObject::Create("Panel", &canvas);
  // The button itself stays switched on and is hidden by its parent alone, which is why the error
  // for it names the panel.
  SceneObject::Create("Button", &panel)->Add<engine::Button>();
  panel.SetActive(false);
  // The space at the end makes "Hello" a wrong text, and shows that labels are compared without
  // trimming.
  SceneObject::Create("Label")->Add<engine::Text>().text("Hello ");
  SceneObject::Create("Toggle")->Add<engine::Toggle>();
  SceneObject::Create("Slider")->Add<engine::Slider>().value(0.5f);
  SceneObject::Create("Dial")->rotation(types::Quaternion::FromEuler({0, 0, 20}));
}

TEST(Waits, TellWhatDidNotHoldAndWhatWasFound) {
  using Plugins::UITest::Utils::Interval;
  // Each wait stands beside the text that its error must begin with, after the words about the
  // time-out.
  const std::pair<Steps, std::string> waits[] = {
      {[] { return UiTest::Press("Nothing"); }, "ObjectAppeared(Nothing); there is no such object"},
      {[] { return UiTest::Press("Button"); }, "ObjectAppeared(Button); \"Panel\" is switched off"},
      {[] { return UiTest::Press("Label"); }, "Button Label has no Button component attached"},
      {[] { return UiTest::AssertObjectArrayInactive("Nothing", "Label", "Dial"); },
       "ObjectDisappeared(Label); it is shown"},
      {[] { return UiTest::AssertLabel("Label", "Hello"); },
       "Label Label\n text expected: Hello,\n actual: Hello "},
      {[] { return UiTest::AssertLabel("Dial", ""); }, "Label object Dial has no Text attached"},
      {[] { return UiTest::AssertToggle("Toggle", true); },
       "Toggle Toggle\n value expected: True,\n actual: False"},
      {[] { return UiTest::AssertSlider("Slider", 1); }, "Slider Slider\n value expected: 1,\n actual: 0.5"},
      {[] { return UiTest::AssertObjectEulerRotationZ("Dial", Interval(10, 19.5f)); },
       "Object Dial\n z expected inside: Origin: 10, End: 19.5,\n actual: 20"},
      {[] { return UiTest::WaitFor(Plugins::UITest::SceneLoaded("Splash"), 2); },
       "Plugins.UITest.SceneLoaded 'Splash'"},
      {[] { return UiTest::AssertUiViewActive<LoadView>(); },
       "Active view(LoadView); 2 of 2 shown on Canvas, which shows [First, Second]"},
      {[] { return UiTest::AssertUiViewInactive<Game::Ui::CoinsView>(); },
       "Inactive view(CoinsView); 0 of 0 shown"},
      {[] { return UiTest::AssertUiViewInactive<LoadView>(OnProjectCanvas); },
       "Inactive view(LoadView); there is no such canvas"},
  };
  for (const auto& [wait, text] : waits) {
    const runner::Outcome outcome = Play([&wait] {
      MakeScreen();
      // With the game's time standing still, a wait that measured its limit in that time would not
      // run out.
      Device::Current().clock().timeScale(0);
      return wait();
    });
    EXPECT_THAT(outcome.error.value_or(""), StartsWith("Operation timed out: " + text));
    // Allows 2.0 to 2.2 seconds: the limit of 2 and a little for the case around it.
    EXPECT_NEAR(outcome.seconds, 2.1, 0.1);
  }
}

TEST(Waits, CostNoFrameWhenTheyHold) {
  const runner::Outcome outcome = Play([]() -> Routine {
    MakeScreen();
    // Leaves one of the two load views shown. With both shown the same wait fails, as the table
    // above has it.
    TryFindObject("Second")->SetActive(false);
    co_await UiTest::AssertUiViewActive<LoadView>();
    co_await UiTest::AssertLabel("Label", "Hello ");
    co_await UiTest::AssertObjectInactive("Button");
    // An interval from 20 to 20 holds the angle of 20, so both ends belong to it.
    co_await UiTest::AssertObjectEulerRotationZ("Dial", Plugins::UITest::Utils::Interval(20, 20));
  });
  EXPECT_EQ(outcome.Reason(), "");
  // One frame at 30 a second is what the whole case takes, so the four waits have added none.
  EXPECT_NEAR(outcome.seconds, 1.0 / 30, 0.001);
}

TEST(Waits, PressAButtonThatComesInTime) {
  static int clicks;
  // A static keeps its value when gtest repeats the test in one process, so it starts from 0 here.
  clicks = 0;
  const auto showLater = []() -> Routine {
    // Comes before the 2 seconds after which a press gives up, but late enough that the press has
    // to wait.
    co_await Seconds(1.5);
    // The button is still hidden by its parent, so a search among active objects would miss it.
    // The next line can do without this, and subscribes before the routine yields, so no click is
    // lost.
    Find<engine::Button>(engine::Inactive::Included).object().parent()->SetActive(true);
    Find<engine::Button>().clicked().Subscribe([] { ++clicks; });
  };
  const runner::Outcome outcome = Play([&] {
    MakeScreen();
    Device::Current().routines().Start(showLater());
    return UiTest::Press("Button");
  });
  EXPECT_EQ(outcome.Reason(), "");
  EXPECT_EQ(clicks, 1);
}

}  // namespace
}  // namespace Tests::Playable::Gameplay
