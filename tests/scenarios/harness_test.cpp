#include <gmock/gmock.h>

#include "composition/game_classes.h"
#include "core/db/drop_containers.h"
#include "engine/canvas/canvas.h"
#include "engine/canvas/widgets.h"
#include "engine/device/device.h"
#include "game_model/generated/game_context.h"
#include "project_root.h"
#include "runner/runner.h"
#include "scenarios/doubles/device.h"
#include "scenarios/doubles/location.h"
#include "scenarios/doubles/services.h"
#include "scenarios/harness/case.h"
#include "scenarios/harness/di_fixture.h"
#include "scenarios/module.h"
#include "ui/project/load_window.h"
#include "ui/status/coins.h"

namespace Tests::Playable::Gameplay {
namespace {

using engine::Device;
using engine::SceneObject;
using Game::Ui::LoadAd::LoadView;
using testing::HasSubstr;
using testing::StartsWith;
using Steps = std::function<Routine()>;

struct Improvised final : UiTest {
  static inline Steps steps;

  void SubstituteResources() override {}
  Routine Play() { return steps(); }
};

runner::Outcome Play(Steps steps) {
  RegisterGameClasses();
  Improvised::steps = std::move(steps);
  return runner::Run(runner::CaseOf<Improvised, &Improvised::Play>("Improvised", "Play"), ShippedContent());
}

// A canvas with two load views, a hidden button and some controls.
void MakeScreen() {
  SceneObject& canvas = *SceneObject::Create("Canvas");
  canvas.Add<engine::Canvas>();
  for (const char* name : {"First", "Second"}) SceneObject::Create(name, &canvas)->Add<LoadView>();
  SceneObject& panel = *SceneObject::Create("Panel", &canvas);
  SceneObject::Create("Button", &panel)->Add<engine::Button>();
  panel.SetActive(false);
  SceneObject::Create("Label")->Add<engine::Text>().text("Hello ");
  SceneObject::Create("Toggle")->Add<engine::Toggle>();
  SceneObject::Create("Slider")->Add<engine::Slider>().value(0.5f);
  SceneObject::Create("Dial")->rotation(types::Quaternion::FromEuler({0, 0, 20}));
}

GameEntity& MakePlayer() {
  GameEntity& player = *Contexts::sharedInstance().game().CreateEntity();
  player.isPlayer(true);
  return player;
}

TEST(AllContent, HasNoMistakes) {
  RegisterGameClasses();
  Modules::Scenarios::RegisterClasses();
  EXPECT_THAT(Device({.content = ShippedContent()}).resources().LoadAll(), testing::IsEmpty());
}

TEST(Waits, TellWhatDidNotHoldAndWhatWasFound) {
  using Plugins::UITest::Utils::Interval;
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
      Device::Current().clock().timeScale(0);
      return wait();
    });
    EXPECT_THAT(outcome.error.value_or(""), StartsWith("Operation timed out: " + text));
    EXPECT_NEAR(outcome.seconds, 2.1, 0.1);
  }
}

TEST(Waits, CostNoFrameWhenTheyHold) {
  const runner::Outcome outcome = Play([]() -> Routine {
    MakeScreen();
    TryFindObject("Second")->SetActive(false);
    co_await UiTest::AssertUiViewActive<LoadView>();
    co_await UiTest::AssertLabel("Label", "Hello ");
    co_await UiTest::AssertObjectInactive("Button");
    co_await UiTest::AssertObjectEulerRotationZ("Dial", Plugins::UITest::Utils::Interval(20, 20));
  });
  EXPECT_EQ(outcome.Reason(), "");
  EXPECT_NEAR(outcome.seconds, 1.0 / 30, 0.001);
}

TEST(Waits, PressAButtonThatComesInTime) {
  static int clicks;
  clicks = 0;
  const auto showLater = []() -> Routine {
    co_await Seconds(1.5);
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

TEST(PlayerChecks, NeedAPlayer) {
  const Steps checks[] = {[] { return GameplayAssert::PlayerExists("PlayerExists"); },
                          [] { return GameplayAssert::PlayerDead("PlayerDead"); },
                          [] { return GameplayAssert::AssertPlayerHealth(0); },
                          [] { return GameplayAssert::AssertPlayerHunger(0); },
                          [] { return GameplayAssert::AssertPlayerThirst(0); }};
  const auto amongOthers = [](const Steps& check) {
    return Play([&] {
             Contexts::sharedInstance().game().CreateEntity();
             return check();
           })
        .Reason();
  };
  for (const Steps& check : checks)
    EXPECT_THAT(amongOthers(check), HasSubstr(" : Unexpected count case, actual count: 0)"));
  EXPECT_EQ(amongOthers([] { return GameplayAssert::PlayerDestroyed(1); }), "");

  const runner::Outcome wounded = Play([]() -> Routine {
    MakePlayer().AddHealth(40);
    co_await GameplayAssert::AssertPlayerHealth(40);
    co_await GameplayAssert::AssertPlayerHealth(41);
  });
  EXPECT_THAT(wounded.Reason(), HasSubstr("EntityMatch(PlayerHealth : Unexpected entity match case)"));
}

TEST(Cases, LeaveNothingToTheNextOneWhenTheyFail) {
  const runner::Outcome first = Play([]() -> Routine {
    Substitute<IGameSceneNameProvider, Mock::GameSceneNameProvider>();
    co_await GameplayUtils::LoadSplash();
    MakePlayer();
    Game::Ui::CoinsView::Instant = true;
    throw types::Error("Halfway");
  });
  EXPECT_EQ(first.error, "Halfway");
  EXPECT_EQ(ResourceSubstitute::GetSubstituteData<IGameSceneNameProvider>(), nullptr);

  const runner::Outcome second = Play([]() -> Routine {
    EXPECT_FALSE(Contexts::sharedInstance().game().isPlayer());
    EXPECT_FALSE(Game::Ui::CoinsView::Instant);
    EXPECT_EQ(DiUtils::Container(), nullptr);
    co_return;
  });
  EXPECT_EQ(second.Reason(), "");
}

TEST(DiFixture, InitialisesOnceWhenAskedAndDisposes) {
  struct Counter final : Implements<inject::IInitializable, inject::IDisposable> {
    void Initialize() override { ++count; }
    void Dispose() override { --count; }
    int count = 0;
  };
  struct Fixture final : Abstracts::MvDiUnitTestFixture {
    void Install(inject::Container& container) override {
      container.BindInterfaces<Counter>().FromInstance(counter).Single();
    }
    std::shared_ptr<Counter> counter = std::make_shared<Counter>();
  };
  const Device device;
  Fixture fixture;
  fixture.AutoInitialize = false;
  fixture.SetUp();
  EXPECT_EQ(fixture.counter->count, 0);
  fixture.Initialize();
  fixture.Initialize();
  EXPECT_EQ(fixture.counter->count, 1);
  fixture.TearDown();
  EXPECT_EQ(fixture.counter->count, 0);
}

TEST(Doubles, FillEachDropContainerWithThePresetContent) {
  const Db::DropContainer::ComplexDropContainerVo record;
  Mock::DropContainerService service;
  EXPECT_THROW(service.GenerateItemsForDropContainer(Uid(1), record), types::ArgumentError);
  service.SetContent({.UnlockKeysAmount = 2, .Items = {{.ObjectType = Db::EObjectType::Ore, .Count = 1}}});
  for (const Uid container : {Uid(1), Uid(2)}) {
    const auto content = service.GenerateItemsForDropContainer(container, record);
    EXPECT_EQ(content.Type, Db::DropContainer::EDropContainerType::Complex);
    EXPECT_EQ(content.UnlockKeysAmount, 2);
    EXPECT_EQ(content.Items.at(0).ContainerUid, container);
  }
}

TEST(Doubles, KeepTheirValuesWhenATextCannotBeRead) {
  const Device device({.appVersion = "4.5"});
  Mock::AppVersionService version;
  EXPECT_THROW(version.SetVersion("new"), types::Error);
  EXPECT_EQ(version.GetVersion().ToString(), "4.5.0");

  Mock::DateTimeService clock("2024-03-01T10:00:00", "2024-03-01T13:00:00+03:00");
  EXPECT_THROW(clock.SetNow("noon"), types::Error);
  EXPECT_EQ(clock.Now().ToIso8601(), "2024-03-01T10:00:00+00:00");
}

}  // namespace
}  // namespace Tests::Playable::Gameplay
