#include "inject/context.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <string>

#include "engine/device.h"
#include "engine/instantiate.h"
#include "engine/scenes.h"
#include "inject/gui.h"
#include "inject/scene_objects.h"

namespace {

using inject::Container;
using testing::ElementsAre;
using testing::HasSubstr;

std::vector<std::string> events;

// Says under its name what happens to it.
class Service : public Implements<inject::IInitializable, inject::ITickable, inject::ILateTickable,
                                  inject::IFixedTickable, inject::IGuiRenderable, inject::IDisposable> {
 public:
  INJECT(Service(std::string name)) : name(std::move(name)) {}
  ~Service() override { Say("gone"); }
  void Initialize() override { Say("initialized"); }
  void Tick() override { Say("tick"); }
  void LateTick() override { Say("late tick"); }
  void FixedTick() override { Say("fixed tick"); }
  void GuiRender() override { Say("gui"); }
  void Dispose() override { Say("disposed"); }
  void Say(const std::string& what) { events.push_back(name + " " + what); }
  std::string name;
};

class View final : public Extends<engine::Component, inject::Injected> {
 public:
  void Inject(Container& container) override {
    container.Fill(service);
    Say("injected");
  }
  void OnCreated() override { Say("created"); }
  void OnStart() override { Say("started"); }
  void OnDestroyed() override { Say("destroyed"); }
  void Say(const std::string& what) { events.push_back(object().name() + " " + what); }
  Service* service = nullptr;
};

class ServiceInstaller final : public inject::Installer {
 public:
  void InstallBindings(Container& container) override {
    container.BindSelfAndInterfaces<Service>().WithArguments(object().name()).Single().NonLazy();
    container.Bind<inject::GuiRenderableManager>().Single();
    container.Bind<inject::GuiRenderer>().FromNewObject().Single().NonLazy();
  }
};

class ContextTest : public testing::Test {
 protected:
  ContextTest() { events.clear(); }

  engine::SceneObject& Make(const char* name) { return *engine::SceneObject::Create(name); }

  inject::SceneContext& MakeGame() {
    engine::SceneObject& object = Make("GameContext");
    object.Add<ServiceInstaller>();
    return object.Add<inject::SceneContext>();
  }

  engine::Device device;
};

TEST_F(ContextTest, ObjectsStandingInASceneStartWhenItsServicesAre) {
  inject::SceneContext& game = MakeGame();
  Make("Door").Add<View>();
  device.Step();
  EXPECT_THAT(events, ElementsAre("Door created"));
  events.clear();

  EXPECT_EQ(inject::SceneContext::Find("GameContext"), &game);
  EXPECT_EQ(inject::SceneContext::Find("Gamecontext"), nullptr);
  game.Run();
  EXPECT_THAT(events, ElementsAre("Door injected"));
  events.clear();

  device.Step(0.02);
  EXPECT_THAT(events, ElementsAre("GameContext initialized", "GameContext fixed tick", "Door started",
                                  "GameContext tick", "GameContext late tick", "GameContext gui"));
}

TEST_F(ContextTest, ServicesEndBeforeTheObjectsThatUseThem) {
  inject::SceneContext& game = MakeGame();
  Make("Door").Add<View>();
  game.Run();
  device.Step();
  events.clear();
  engine::Destroy(game.object());
  EXPECT_THAT(events, ElementsAre("GameContext disposed"));
  device.Step();
  device.Step();
  EXPECT_THAT(events, ElementsAre("GameContext disposed", "GameContext gone"));
}

TEST_F(ContextTest, CopiesGetTheirServicesBeforeTheyAreCreated) {
  inject::SceneContext& game = MakeGame();
  game.Run();
  View& door = Make("Door").Add<View>();
  events.clear();
  View& copy = inject::Instantiate(*game.container(), door);
  EXPECT_THAT(events, ElementsAre("Door injected", "Door created"));
  EXPECT_EQ(copy.service->name, "GameContext");
}

TEST_F(ContextTest, AFailingInstallerLeavesTheCallAndEndsTheContext) {
  struct Broken final : inject::Installer {
    void InstallBindings(Container& container) override { container.Resolve<View>(); }
  };
  inject::SceneContext& game = MakeGame();
  game.object().Add<Broken>();
  EXPECT_THROW(game.Run(), inject::ResolveError);
  device.Step();
  EXPECT_THAT(events, ElementsAre());
}

TEST_F(ContextTest, TheProjectsServicesEndWithItsObjectAndAreMadeAnew) {
  inject::ProjectContext& first = inject::ProjectContext::FindOrMake();
  EXPECT_EQ(&inject::ProjectContext::FindOrMake(), &first);
  engine::Destroy(first.object());
  EXPECT_EQ(inject::ProjectContext::Find(), nullptr);
  EXPECT_NE(&inject::ProjectContext::FindOrMake(), &first);
}

}  // namespace
