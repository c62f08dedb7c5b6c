/*
 * Drives a windows controller through signals and checks which views are visible, which callbacks
 * run and in what order. Windows, controllers and views are templates over a letter, so a string
 * such as "Ap<" reads as a script of steps, and the visible views read back as a string too.
 * Controllers write to one global list of events, which the signal listeners of one test share, so
 * that a single sequence shows how callbacks and signals interleave. The fixture binds everything,
 * resolves the controller and initializes the container before a test opens its first window.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <string>

#include "engine/device/device.h"
#include "engine/objects/scene_object.h"
#include "types/errors.h"
#include "windows/binding.h"

namespace {

using SimpleUi::EWindowLayer;
using testing::ElementsAre;

// Global because the container creates the controllers; the fixture empties it before each test.
std::vector<std::string> events;
// Whose controller fails.
char broken = 0;

template <char name>
struct View final : SimpleUi::UiView {};

template <char name>
struct Controller final : SimpleUi::UiController<View<name>> {
  void OnShow() override { Say("shown"); }
  void OnHide() override { Say("hidden"); }
  void OnHasFocus(bool inFocus) override { Say(inFocus ? "focused" : "unfocused"); }
  void Say(const char* what) {
    // Throws before recording, so a failing controller leaves no event behind. With broken at 0 no
    // letter matches and none fails.
    if (name == broken) throw types::Error("Broken");
    events.push_back(std::string(1, name) + " " + what);
  }
};

// Called by a letter, with a view of its own and whatever others share.
template <char name, class Marks = SimpleUi::WindowBase, char... shared>
struct Window final : Marks {
  std::string Name() const override { return std::string(1, name); }
  // The window's own controller is added first and its view ends up in front: Y adds Y, A and Z,
  // and is seen as "ZAY" from back to front.
  void AddControllers() override {
    this->template AddController<Controller<name>>();
    (this->template AddController<Controller<shared>>(), ...);
  }
};
using PopUp = Extends<SimpleUi::WindowBase, SimpleUi::IPopUp>;
using NoneHidden = Extends<SimpleUi::WindowBase, SimpleUi::INoneHidden>;
using NoneHiddenPopUp = Extends<SimpleUi::WindowBase, SimpleUi::IPopUp, SimpleUi::INoneHidden>;

class WindowsTest : public testing::Test {
 protected:
  WindowsTest() {
    events.clear();
    SimpleUi::BindWindowsController<SimpleUi::WindowsController>(*container, EWindowLayer::Local);
    SimpleUi::BindUiSignals(*container, EWindowLayer::Local);
    // Z has a view but no window of its own; it appears only as a part that X and Y share.
    BindViews<'A', 'B', 'V', 'X', 'Y', 'Z', 'p', 'q', 'v'>();
    container
        ->BindSelfAndInterfaces<Window<'A'>, Window<'B'>, Window<'V', NoneHidden>,  //
                                Window<'X', SimpleUi::WindowBase, 'Z'>,
                                Window<'Y', SimpleUi::WindowBase, 'A', 'Z'>,  //
                                Window<'p', PopUp>, Window<'q', PopUp>, Window<'v', NoneHiddenPopUp>>()
        .Single();
    windows = &container->Resolve<SimpleUi::IWindowsController>();
    container->Initialize();
  }

  template <char... names>
  void BindViews() {
    (BindView<names>(), ...);
  }
  template <char name>
  void BindView() {
    // The original stays outside the canvas, so Shown() sees only the copies made from it, which
    // carry its letter as their name.
    const auto original = engine::SceneObject::Create(std::string(1, name));
    original->Add<View<name>>();
    SimpleUi::BindUiView<Controller<name>, View<name>>(
        *container, std::make_shared<engine::Template>(original), canvas.Get());
  }

  // Opens the window of that letter; "<" goes back, "^" to the root window, "0" resets.
  void Do(char step) {
    if (step == '<') {
      SimpleUi::BackWindow(signals, EWindowLayer::Local);
    } else if (step == '^') {
      signals.Fire(SimpleUi::SignalOpenRootWindow{}, EWindowLayer::Local);
    } else if (step == '0') {
      windows->Reset();
    } else {
      SimpleUi::OpenWindow(signals, std::string(1, step), EWindowLayer::Local);
    }
  }

  // The views that are shown, from back to front.
  std::string Shown() const {
    std::string shown;
    for (const engine::SceneObject* view : canvas->children()) {
      if (view->ActiveSelf()) shown += view->name();
    }
    return shown;
  }

  // The order of these members matters: the device comes before the scene objects that need it and
  // outlives them, and signals is taken from the container declared just above it.
  engine::Device device;
  std::shared_ptr<inject::Container> container = std::make_shared<inject::Container>();
  inject::SignalBus& signals = container->signals();
  engine::Handle<engine::SceneObject> canvas = engine::SceneObject::Create("Canvas");
  SimpleUi::IWindowsController* windows = nullptr;
};

TEST_F(WindowsTest, CoverAndUncoverEachOther) {
  // Capital letters are full windows and cover what is below, except V, which stays visible under
  // them. A pop-up leaves the window below visible but replaces an earlier plain pop-up: "Apq"
  // ends as "Aq", while "Avq" keeps all three. A full window hides the whole group, v included,
  // and going back restores it. Opening the same window twice makes two entries, so "AA<<" shows A
  // until the second step back. Steps on an empty stack do nothing.
  const struct {
    const char* steps;
    // After each step, what is shown from back to front.
    const char* shown;
  } cases[] = {
      {"Ap<<", "A Ap A -"},
      {"AB<", "A B A"},
      {"Apq<<", "A Ap Aq Ap A"},
      {"Avq<<", "A Av Avq Av A"},
      {"VAB<<", "V VA VB VA V"},
      {"ApB<<", "A Ap B Ap A"},
      {"ApA<<<", "A Ap A Ap A -"},
      {"AvqB<<<", "A Av Avq B Avq Av A"},
      {"pA<<", "p A p -"},
      {"AA<<", "A A A -"},
      {"ApqB^", "A Ap Aq B A"},
      {"ApB0A", "A Ap B - A"},
      {"<^0", "- - -"},
      // Windows that share views.
      {"XY<", "ZX ZAY ZX"},
  };
  for (const auto& [steps, expected] : cases) {
    // The cases share one fixture, so each starts by emptying the stack that the last one left.
    windows->Reset();
    std::string shown;
    for (const char* step = steps; *step; ++step) {
      Do(*step);
      shown += (shown.empty() ? "" : " ") + (Shown().empty() ? "-" : Shown());
    }
    EXPECT_EQ(shown, expected) << steps;
  }
}

TEST_F(WindowsTest, CloseOneThatIsNamedAndNeverAnother) {
  // Closing a full window takes along the pop-ups that lie on it: closing A in "ApB" leaves only
  // B. Closing a pop-up removes just that one, so "Apq" without p still shows q. With two entries
  // of one name the upper goes: "ABA" without A becomes A under B. Naming a window that is not
  // open changes nothing.
  const struct {
    const char* opened;
    char closed;
    // At once, and after each step back.
    const char* shown;
  } cases[] = {
      {"A", 'B', "A -"},      {"AB", 'A', "B -"},    {"ABp", 'B', "A -"},
      {"Apq", 'p', "Aq A -"}, {"Aqp", 'A', "-"},     {"ApB", 'A', "B -"},
      {"ApB", 'p', "B A -"},  {"ABA", 'A', "B A -"}, {"pAB", 'A', "B p -"},
  };
  for (const auto& [opened, closed, expected] : cases) {
    windows->Reset();
    for (const char* name = opened; *name; ++name) Do(*name);
    SimpleUi::CloseWindow(signals, std::string(1, closed), EWindowLayer::Local);
    std::string shown = Shown().empty() ? "-" : Shown();
    // Going back to the very end also exposes entries that were hidden when the window closed, so
    // one wrongly kept or dropped below the top would show up here.
    while (!windows->Windows().empty()) {
      Do('<');
      shown += " " + (Shown().empty() ? "-" : Shown());
    }
    EXPECT_EQ(shown, expected) << closed << " of " << opened;
  }
}

TEST_F(WindowsTest, TellOfEveryChangeOnceTheStackHasIt) {
  // The type_identity argument only carries the signal's type, so that each call can choose it
  // without spelling out the lambda's template operator.
  const auto listen = [&]<class Signal>(const char* what, std::type_identity<Signal>) {
    signals.Subscribe<Signal>(
        [this, what](const Signal& signal) {
          // Records the stack's size at the moment of the signal: 1 after the first opening and 1
          // again after the pop-up closes, so the stack has already changed when listeners hear of
          // it.
          events.push_back(what + signal.Window->Name() + " of " + std::to_string(windows->Windows().size()));
        },
        EWindowLayer::Local);
  };
  listen("show ", std::type_identity<SimpleUi::SignalShowWindow>());
  listen("active ", std::type_identity<SimpleUi::SignalActiveWindow>());
  listen("focus ", std::type_identity<SimpleUi::SignalFocusWindow>());
  listen("close ", std::type_identity<SimpleUi::SignalCloseWindow>());
  const auto& state = container->Resolve<SimpleUi::IWindowState>();

  SimpleUi::OpenWindow<Window<'A'>>(signals, EWindowLayer::Local);
  EXPECT_THAT(std::exchange(events, {}),
              ElementsAre("A shown", "A focused", "show A of 1", "active A of 1", "focus A of 1"));
  Do('p');
  EXPECT_EQ(state.CurrentWindowName(), "p");
  // A loses focus but is not hidden, because a pop-up leaves it in view.
  EXPECT_THAT(std::exchange(events, {}), ElementsAre("A unfocused", "p shown", "p focused", "show p of 2",
                                                     "active p of 2", "focus p of 2"));
  Do('<');
  EXPECT_EQ(state.CurrentWindowName(), "A");
  // Uncovering a window announces it as active and focused, but fires no second show signal.
  EXPECT_THAT(std::exchange(events, {}), ElementsAre("p hidden", "p unfocused", "close p of 1", "A focused",
                                                     "active A of 1", "focus A of 1"));
  Do('p');
  Do('B');
  events.clear();
  Do('<');
  // Both A and p come back into view, yet only p, the top one, receives focus and the signals.
  EXPECT_THAT(std::exchange(events, {}),
              ElementsAre("B hidden", "B unfocused", "close B of 2", "A shown", "p shown", "p focused",
                          "active p of 2", "focus p of 2"));
  Do('0');
  // A reset closes from the top one at a time, so A briefly regains focus before it is closed
  // itself.
  EXPECT_THAT(std::exchange(events, {}),
              ElementsAre("p hidden", "p unfocused", "close p of 1", "A focused", "active A of 1",
                          "focus A of 1", "A hidden", "A unfocused", "close A of 0"));
}

TEST_F(WindowsTest, HideAndShowAgainAViewThatTheyShare) {
  Do('X');
  events.clear();
  Do('Y');
  // Only the shared view is of interest: it goes through a full hide and show between the two
  // windows rather than just staying on.
  std::erase_if(events, [](const std::string& event) { return event[0] != 'Z'; });
  EXPECT_THAT(events, ElementsAre("Z hidden", "Z unfocused", "Z shown", "Z focused"));
}

TEST_F(WindowsTest, ShowAndHideTheirOtherViewsWhenOneFails) {
  broken = 'X';
  Do('X');
  EXPECT_EQ(Shown(), "ZX");
  // The controller counts as focused although its own handler threw.
  EXPECT_TRUE(container->Resolve<Controller<'X'>>().InFocus());
  Do('A');
  // The value is global, so leaving it set would make X fail in later tests as well. It is cleared
  // only after A has opened, so that hiding X fails too.
  broken = 0;
  EXPECT_EQ(Shown(), "A");
}

TEST_F(WindowsTest, RefuseToOpenWhatIsNoWindow) {
  EXPECT_THROW(SimpleUi::OpenWindow(signals, "Nowhere", EWindowLayer::Local), types::KeyNotFoundError);
  // The type is bound in the container but is no window, which gives a different error from a name
  // that is not known at all.
  EXPECT_THROW(SimpleUi::OpenWindow<Controller<'A'>>(signals, EWindowLayer::Local), types::InvalidCastError);
  EXPECT_THAT(windows->Windows(), testing::IsEmpty());
}

}  // namespace
