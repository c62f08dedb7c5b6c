/*
 * Runs whole scenes on a real device and checks in which order the dependency containers install,
 * inject, start, tick and end. The fixture writes scene and template files into a temporary
 * folder, and the installers, services and views named there report what happens to them as lines
 * in one shared list. A test loads scenes, runs a context or steps the device, then drains that
 * list and compares it line by line. Loading creates the objects, running a context installs and
 * injects, and the next step initializes services and starts views.
 */
#include "inject/context.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <filesystem>
#include <string>

#include "captured_log.h"
#include "engine/content/resources.h"
#include "engine/content/scenes.h"
#include "engine/device/device.h"
#include "inject/gui.h"
#include "inject/scene_objects.h"
#include "io/files.h"
#include "temporary_folder.h"

namespace {

using inject::Container;
using testing::ElementsAre;

// Global because the engine makes the components from files, so none of them can be handed a
// pointer to the fixture. It outlives a test, hence the clearing in the fixture's constructor.
std::vector<std::string> said;

void Say(const std::string& who, const char* what) { said.push_back(who + " " + what); }

// Takes part in all phases a container can drive. Its name is that of the object whose installer
// bound it, so a line such as "GameContext tick" tells which container did the work.
class Service final : public Implements<inject::IInitializable, inject::ITickable, inject::ILateTickable,
                                        inject::IFixedTickable, inject::IGuiRenderable, inject::IDisposable> {
 public:
  INJECT(Service(std::string name)) : name(std::move(name)) {}
  // Kept apart from "disposed": disposal ends the work of a service, while the object itself may
  // live on for views that still point to it.
  ~Service() override { Say(name, "gone"); }
  void Initialize() override { Say(name, "initialized"); }
  void FixedTick() override { Say(name, "fixed tick"); }
  void Tick() override { Say(name, "tick"); }
  void LateTick() override { Say(name, "late tick"); }
  void GuiRender() override { Say(name, "gui"); }
  void Dispose() override { Say(name, "disposed"); }
  std::string name;
};

class ServiceInstaller final : public inject::Installer {
 public:
  void InstallBindings(Container& container) override {
    Say(object().name(), "installs");
    container.BindSelfAndInterfaces<Service>().WithArguments(object().name()).Single();
    container.Bind<inject::GuiRenderableManager>().Single();
    // No test resolves the renderer, so it is bound as NonLazy to be made all the same; the "gui"
    // lines depend on it.
    container.Bind<inject::GuiRenderer>().FromNewObject().Single().NonLazy();
  }
};

struct Note {};

// Supplies the other half of what a View needs. In Game with Location the service is bound by
// GameContext and the note by Place, so views can be filled only if both installers serve one
// container.
class NoteInstaller final : public inject::Installer {
 public:
  void InstallBindings(Container& container) override {
    Say(object().name(), "installs");
    container.Bind<Note>().Single();
  }
};

class NamedInstaller final : public inject::InstallerAsset {
 public:
  void InstallBindings(Container&) override { Say(name(), "installs"); }
};

class FailingInstaller final : public inject::Installer {
 public:
  // Resolves while installing. In Broken.scene.json nothing binds Note, so this throws out of the
  // installation.
  void InstallBindings(Container& container) override { container.Resolve<Note>(); }
};

// Needs both a Service and a Note from the container that injects it, and logs each stage of its
// life.
class View final : public Extends<engine::Component, inject::Injected> {
 public:
  void Inject(Container& container) override {
    container.Fill(service, note);
    Say(object().name(), "injected");
  }
  void OnCreated() override { Say(object().name(), "created"); }
  void OnStart() override { Say(object().name(), "started"); }
  // Reads through the pointer on purpose: the line comes out right only if the service outlives
  // the view. The pointer is null until Inject, so a view must be injected before it is destroyed.
  void OnDestroyed() override { Say(service->name, "served to the end"); }
  Service* service = nullptr;
  Note* note = nullptr;
};

class ContextTest : public testing::Test {
 protected:
  // The members are built before this body runs, so the device exists before the classes are
  // registered. That is early enough, as the tests load their first scene later. Clearing comes
  // last to drop lines that the previous test's device left while it was torn down.
  ContextTest() {
    inject::RegisterInjectClasses();
    engine::RegisterComponent<ServiceInstaller>();
    engine::RegisterComponent<NoteInstaller>();
    engine::RegisterComponent<FailingInstaller>();
    engine::RegisterComponent<View>();
    engine::RegisterAsset<NamedInstaller>();
    said.clear();
  }

  // Returns its argument so that it can run inside the initializer of the device, which thereby
  // finds the files already written.
  static std::filesystem::path Fill(const std::filesystem::path& folder) {
    // Location and Weather hold decorators that name GameContext, which lives in Game. Splash has
    // a context that runs by itself and binds just a note, so its views get their service from the
    // project's container.
    const std::pair<const char*, const char*> files[] = {
        {"ProjectContext.template.json", R"({"components": [{"class": "ServiceInstaller"}]})"},
        {"Window.template.json", R"({"components": [{"class": "View"}]})"},
        {"Game.scene.json", R"({"objects": [
            {"name": "Door", "components": [{"class": "View"}]},
            {"name": "GameContext", "components": [{"class": "SceneContext"}, {"class": "ServiceInstaller"}]}]})"},
        {"Location.scene.json", R"({"objects": [
            {"name": "Place", "components": [{"class": "NoteInstaller"},
                                             {"class": "DecoratorContext", "contextName": "GameContext"}]},
            {"name": "Tree", "components": [{"class": "View"}]}]})"},
        {"installers.assets.json", R"({"NamedInstaller": {"Early": {}, "Late": {}}})"},
        {"Weather.scene.json", R"({"objects": [
            {"name": "Rain", "components": [{"class": "NoteInstaller"},
                                            {"class": "DecoratorContext", "contextName": "GameContext",
                                             "installers": ["Early"], "lateInstallers": ["Late"]}]},
            {"name": "Cloud", "components": [{"class": "DecoratorContext", "contextName": "GameContext"},
                                             {"class": "View"}]}]})"},
        {"Splash.scene.json", R"({"objects": [
            {"name": "Splash", "components": [{"class": "SceneContext", "runsByItself": true},
                                              {"class": "NoteInstaller"}]},
            {"name": "Logo", "components": [{"class": "View"}]}]})"},
        {"Broken.scene.json", R"({"objects": [
            {"name": "BrokenContext", "components": [{"class": "SceneContext"}, {"class": "ServiceInstaller"},
                                                     {"class": "FailingInstaller"}]}]})"},
    };
    for (const auto& [name, text] : files) {
      io::MakeFolderOf(folder / name);
      io::WriteText(folder / name, text);
    }
    return folder;
  }

  // Steps of zero seconds let the change proceed without game time passing. They still run the
  // phases of the device, so ticks may be logged meanwhile.
  void Finish(const engine::SceneChange& change) {
    while (!change.IsDone()) device.Step(0);
  }
  std::vector<std::string> TakeEvents() { return std::exchange(said, {}); }
  // Throws away the lines of others for good, along with ticks and gui calls, whose number depends
  // on how many steps Finish needed. The ending "tick" covers "fixed tick" and "late tick" too.
  std::vector<std::string> TakeEventsOf(const std::string& who) {
    std::erase_if(said, [&](const std::string& event) {
      return !event.starts_with(who) || event.ends_with("tick") || event.ends_with("gui");
    });
    return TakeEvents();
  }

  // Must stay above the device, which is built from this folder's path and has to be destroyed
  // before the folder is.
  TemporaryFolder folder;
  engine::Device device{{.content = Fill(folder.path())}};
  engine::Scenes& scenes = device.scenes();
};

TEST_F(ContextTest, AGameInTwoScenesSharesItsServicesFromStartToEnd) {
  // The decorating scene comes first, so its context is not there yet when it loads. Its view is
  // created but neither injected nor started.
  Finish(*scenes.Load("Location"));
  Finish(*scenes.Load("Game"));
  EXPECT_THAT(TakeEvents(), ElementsAre("Tree created", "Door created"));

  // Names are compared with regard to case.
  EXPECT_EQ(inject::SceneContext::Find("gamecontext"), nullptr);
  inject::SceneContext& game = *inject::SceneContext::Find("GameContext");
  // Installation goes from the project over the decorator to the context itself. Injection starts
  // with the context's own scene, so Door precedes Tree although Tree was created earlier.
  game.Run();
  EXPECT_THAT(TakeEvents(), ElementsAre("ProjectContext installs", "Place installs", "GameContext installs",
                                        "Door injected", "Tree injected"));
  // Long enough for one fixed tick. Each container initializes its service right before that
  // service's first fixed tick, and both do so before any view starts.
  device.Step(0.02);
  EXPECT_THAT(TakeEvents(),
              ElementsAre("ProjectContext initialized", "ProjectContext fixed tick",
                          "GameContext initialized", "GameContext fixed tick", "Tree started", "Door started",
                          "ProjectContext tick", "GameContext tick", "ProjectContext late tick",
                          "GameContext late tick", "ProjectContext gui", "GameContext gui"));

  // Door goes with Game and still reads the service after its disposal. Tree in Location holds on
  // to it as well, so "gone" must not appear here but after the second unloading.
  Finish(*scenes.Unload("Game"));
  EXPECT_THAT(TakeEventsOf("GameContext"),
              ElementsAre("GameContext disposed", "GameContext served to the end"));
  Finish(*scenes.Unload("Location"));
  EXPECT_THAT(TakeEventsOf("GameContext"), ElementsAre("GameContext served to the end", "GameContext gone"));
}

// Early and Late enclose the installer on Rain's own object. Cloud's decorator is the second one
// in the same scene, yet Cloud is injected a single time.
TEST_F(ContextTest, DecoratorsInstallInOrderAndTheirSceneIsInjectedOnce) {
  Finish(*scenes.Load("Weather"));
  Finish(*scenes.Load("Game"));
  TakeEvents();
  inject::SceneContext::Find("GameContext")->Run();
  EXPECT_THAT(TakeEvents(),
              ElementsAre("ProjectContext installs", "Early installs", "Rain installs", "Late installs",
                          "GameContext installs", "Door injected", "Cloud injected"));
}

TEST_F(ContextTest, CopiesGetTheirServicesBeforeTheyAreCreated) {
  Finish(*scenes.Load("Splash"));
  TakeEvents();
  Container& container = *inject::SceneContext::Find("Splash")->container();
  // A copy is injected before OnCreated, unlike views that come with a scene, which are created
  // first and injected when their context runs.
  const View* copy = &inject::Instantiate(container, *scenes.FindObject("Logo")->Get<View>());
  EXPECT_THAT(TakeEvents(), ElementsAre("Logo injected", "Logo created"));
  EXPECT_EQ(copy->object().scene(), scenes.Find("Splash"));
}

TEST_F(ContextTest, AViewComesFromItsTemplateAndIsHiddenAtOnce) {
  Finish(*scenes.Load("Splash"));
  Container& container = *inject::SceneContext::Find("Splash")->container();
  engine::SceneObject& canvas = *scenes.FindObject("Logo");
  // Binding makes nothing yet. The first Resolve copies the template below the canvas and the
  // second returns the same view, so one pair of lines is logged.
  container.BindSelfAndInterfaces<View>()
      .FromTemplate(device.resources().Load<engine::Template>("Window"), &canvas,
                    [](engine::SceneObject& copy) { copy.SetActive(false); })
      .Single();
  TakeEvents();
  const View& view = container.Resolve<View>();
  EXPECT_EQ(&container.Resolve<View>(), &view);
  EXPECT_THAT(TakeEvents(), ElementsAre("Window injected", "Window created"));
  EXPECT_EQ(view.object().parent(), &canvas);
  EXPECT_FALSE(view.object().ActiveSelf());
}

// ServiceInstaller has run by the time its neighbour throws. The step afterwards must not
// initialize the service, which would show as a further line.
TEST_F(ContextTest, AFailingInstallerLeavesTheCallAndEndsTheContext) {
  Finish(*scenes.Load("Broken"));
  EXPECT_THROW(inject::SceneContext::Find("BrokenContext")->Run(), inject::ResolveError);
  device.Step();
  EXPECT_THAT(TakeEventsOf("BrokenContext"), ElementsAre("BrokenContext installs"));
}

TEST_F(ContextTest, TheProjectsServicesEndWithItsObjectAndAreMadeAnew) {
  EXPECT_EQ(inject::ProjectContext::Find(), nullptr);
  inject::ProjectContext& first = inject::ProjectContext::FindOrMake();
  EXPECT_EQ(&inject::ProjectContext::FindOrMake(), &first);
  // The service is made on demand; without this call there would be nothing to dispose when the
  // object is destroyed.
  first.container()->Resolve<Service>();
  engine::Destroy(first.object());
  EXPECT_EQ(inject::ProjectContext::Find(), nullptr);
  EXPECT_NE(&inject::ProjectContext::FindOrMake(), &first);
  EXPECT_THAT(TakeEvents(),
              ElementsAre("ProjectContext installs", "ProjectContext disposed", "ProjectContext installs"));
}

TEST_F(ContextTest, ASceneContextThatRunsInTheProjectsTemplateIsToldOnce) {
  // Replaces the template from Fill before the project's context is first made, so that the
  // context is built from this text.
  io::WriteText(folder.path() / "ProjectContext.template.json",
                R"({"components": [{"class": "SceneContext", "runsByItself": true}]})");
  // Has to exist before the context is made, or the message would be missed.
  const CapturedLog log;
  inject::ProjectContext::FindOrMake();
  EXPECT_THAT(log.troubles, ElementsAre(testing::HasSubstr("runsByItself")));
}

}  // namespace
