/*
 * Checks that components in scene files can be bound to interfaces by name, through a SceneBinding
 * beside them. A watcher among the installers records which ISky components are resolvable at the
 * moment it runs. Contracts and classes must be registered before content that names them is
 * loaded.
 */
#include "inject/scene_binding.h"

#include <gmock/gmock.h>

#include "engine/content/resources.h"
#include "engine/content/scenes.h"
#include "engine/device/device.h"
#include "inject/context.h"
#include "io/files.h"
#include "temporary_folder.h"

namespace {

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;

struct ISky {
  virtual ~ISky() = default;
  virtual std::string Name() const = 0;
};

// Reports the name of its object, which lets the tests tell the bound components apart.
struct Sky final : Extends<engine::Component, ISky> {
  std::string Name() const override { return object().name(); }
};

// Sees what is bound when the installers begin.
struct SkyWatcher final : inject::Installer {
  void InstallBindings(inject::Container& container) override {
    for (const ISky* sky : container.ResolveAll<ISky>()) seen.push_back(sky->Name());
  }
  std::vector<std::string> seen;
};

class SceneBindingTest : public testing::Test {
 protected:
  SceneBindingTest() {
    inject::RegisterInjectClasses();
    // Makes the name "ISky" usable in the contracts of a file. "ISea" is never registered, which
    // is the mistake in Wrong.template.json.
    inject::RegisterSceneContract<ISky>();
    engine::RegisterComponent<Sky>();
    engine::RegisterComponent<SkyWatcher>();
  }

  // Day lists its binding before the component and Night after it, and Night is inactive as well.
  // Both must be found all the same.
  static std::filesystem::path Fill(const std::filesystem::path& folder) {
    io::WriteText(folder / "Game.scene.json", R"({"objects": [
        {"name": "Context", "components": [{"class": "SceneContext"}, {"class": "SkyWatcher"}]},
        {"name": "Day", "components": [{"class": "SceneBinding", "contracts": ["ISky"]}, {"class": "Sky"}]}]})");
    io::WriteText(folder / "Location.scene.json", R"({"objects": [
        {"name": "Place", "components": [{"class": "DecoratorContext", "contextName": "Context"}, {"class": "SkyWatcher"}]},
        {"name": "Night", "active": false,
         "components": [{"class": "Sky"}, {"class": "SceneBinding", "contracts": ["ISky"]}]}]})");
    io::WriteText(folder / "Wrong.template.json",
                  R"({"components": [{"class": "SceneBinding", "contracts": ["ISea"]}]})");
    return folder;
  }

  void Load(const char* scene) {
    for (const auto change = device.scenes().Load(scene); !change->IsDone();) device.Step();
  }
  engine::SceneObject& Object(const char* name) { return *device.scenes().FindObject(name); }

  TemporaryFolder folder;
  engine::Device device{{.content = Fill(folder.path())}};
};

// Place's watcher sees Night alone because Day's scene is bound later, just before the context's
// own installers. Each name turning up once shows that no component is bound twice.
TEST_F(SceneBindingTest, ComponentsAreBoundOnceBeforeTheInstallersOfTheirScene) {
  Load("Game");
  Load("Location");
  inject::SceneContext::Find("Context")->Run();
  EXPECT_THAT(Object("Place").Get<SkyWatcher>()->seen, ElementsAre("Night"));
  EXPECT_THAT(Object("Context").Get<SkyWatcher>()->seen, ElementsAre("Night", "Day"));
}

TEST_F(SceneBindingTest, MistakesAreTold) {
  // LoadAll returns the mistakes as texts instead of throwing, and the one wrong file gives one
  // entry.
  EXPECT_THAT(device.resources().LoadAll(),
              ElementsAre(AllOf(HasSubstr("Wrong.template.json:1:"), HasSubstr("\"ISea\" is no interface"))));
  Load("Game");
  // Taken away after loading, so the file is in order and the mistake comes to light when the
  // context runs.
  engine::Destroy(*Object("Day").Get<Sky>());
  EXPECT_THAT(
      [] { inject::SceneContext::Find("Context")->Run(); },
      testing::ThrowsMessage<types::InvalidOperationError>("No component of \"Day\" implements ISky"));
}

}  // namespace
