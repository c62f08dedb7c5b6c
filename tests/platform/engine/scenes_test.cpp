/*
 * Checks how scenes are loaded, activated, replaced and unloaded over several frames. The fixture
 * writes small scene files into a temporary folder and gives that folder to a device as its
 * content. Witness components in those scenes append their callbacks to the shared list calls, so
 * the order across objects can be compared. Load and Unload merely begin a change, which goes on
 * as the device is stepped.
 */
#include "engine/content/scenes.h"

#include <gmock/gmock.h>

#include "captured_log.h"
#include "engine/device/device.h"
#include "io/files.h"
#include "temporary_folder.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

std::vector<std::string> calls;

struct Witness : Component {
  void Note(const char* callback) { calls.push_back(object().name() + ":" + callback); }
  void OnCreated() override { Note("created"); }
  void OnEnabled() override { Note("enabled"); }
  void OnStart() override { Note("start"); }
  void OnDestroyed() override { Note("destroyed"); }
};

class ScenesTest : public testing::Test {
 protected:
  ScenesTest() {
    // The scene files name this class, so it has to be registered before the first of them is
    // read.
    RegisterComponent<Witness>();
    calls.clear();
  }

  // Returns the folder so that it can run inside the initializer of device_, which puts the files
  // in place before the device is built.
  static std::filesystem::path Fill(const std::filesystem::path& folder) {
    const auto write = [&](const char* name, const char* text) {
      io::MakeFolderOf(folder / name);
      io::WriteText(folder / name, text);
    };
    write("A.scene.json", R"({"objects": [{"name": "a", "components": [{"class": "Witness"}]},
                                          {"name": "b", "components": [{"class": "Witness"}]}]})");
    write("B.scene.json", R"({"objects": [{"name": "root", "children": [{"name": "c", "components":
                                          [{"class": "Witness"}]}]}]})");
    write("Hidden.template.json", R"({"active": false, "components": [{"class": "Witness"}]})");
    // The first object is sound and would wake a Witness, while the second has the mistake. An
    // empty calls list later proves that the first was not brought to life either.
    write("Broken.scene.json", R"({"objects": [{"template": "Hidden", "active": true}, {"nam": "e"}]})");
    return folder;
  }

  // Gives the number of steps taken. The limit of 100 ends the loop for a change that never gets
  // done.
  int FramesUntilDone(const SceneChange& change) {
    int frames = 0;
    for (; !change.IsDone() && frames < 100; ++frames) device_.Step();
    return frames;
  }
  std::vector<std::string> Names() {
    std::vector<std::string> names;
    for (const auto& scene : scenes_.loaded()) names.push_back(scene->name());
    return names;
  }

  // Members are built in this order: the folder must exist before device_ fills and reads it, and
  // scenes_ refers into the device.
  TemporaryFolder folder_;
  Device device_{{.content = Fill(folder_.path())}};
  Scenes& scenes_ = device_.scenes();
};

TEST_F(ScenesTest, LoadsOverSeveralFramesAndActivatesWhenAllowed) {
  const auto change = scenes_.Load("A");
  int toldDone = 0;
  change->done().Subscribe([&] { ++toldDone; });
  change->allowActivation(false);
  EXPECT_EQ(change->Progress(), 0);
  for (int i = 0; i < 5; ++i) device_.Step();
  // Without permission to activate, progress halts at 0.9, no callback has run and the scene
  // cannot be found yet.
  EXPECT_FLOAT_EQ(change->Progress(), 0.9f);
  EXPECT_THAT(calls, IsEmpty());
  EXPECT_EQ(scenes_.Find("A"), nullptr);

  change->allowActivation(true);
  EXPECT_EQ(FramesUntilDone(*change), 1);
  EXPECT_EQ(toldDone, 1);
  EXPECT_EQ(change->Progress(), 1);
  // Both objects are created before either is enabled, and both are enabled before either starts,
  // so a callback can count on the earlier stage of its neighbours.
  EXPECT_THAT(calls, ElementsAre("a:created", "b:created", "a:enabled", "b:enabled", "a:start", "b:start"));
  // A scene loaded beside others does not become the active one by itself. New objects go to the
  // active scene, as the check after SetActive shows.
  EXPECT_EQ(scenes_.Active().name(), "Untitled");
  scenes_.SetActive("A");
  EXPECT_EQ(SceneObject::Create()->scene(), scenes_.Find("A"));
}

TEST_F(ScenesTest, UnloadingTakesTheObjectsAlong) {
  FramesUntilDone(*scenes_.Load("A"));
  FramesUntilDone(*scenes_.Load("B"));
  scenes_.SetActive("A");
  calls.clear();
  std::string nameAtLast;
  // The signal comes while the scene's objects still exist; otherwise FindObject would give null
  // here.
  scenes_.Get("A").unloading().Subscribe([&] { nameAtLast = scenes_.FindObject("b")->name(); });
  const auto change = scenes_.Unload("A");
  EXPECT_THROW(scenes_.Unload("A"), types::KeyNotFoundError);
  // The active role moves on at once, before the unloading is done, and goes to B even though
  // Untitled is loaded too.
  EXPECT_EQ(scenes_.Active().name(), "B");
  FramesUntilDone(*change);
  EXPECT_EQ(nameAtLast, "b");
  EXPECT_THAT(calls, ElementsAre("a:destroyed", "b:destroyed"));
  EXPECT_THAT(Names(), ElementsAre("Kept", "Untitled", "B"));
}

TEST_F(ScenesTest, ASingleSceneReplacesAllButKeptObjects) {
  Handle<SceneObject> kept = SceneObject::Create("kept");
  scenes_.Keep(*kept);
  Handle<SceneObject> lost = SceneObject::Create("lost");
  FramesUntilDone(*scenes_.Load("A"));
  calls.clear();
  FramesUntilDone(*scenes_.Load("B", LoadMode::Single));
  EXPECT_TRUE(kept);
  EXPECT_FALSE(lost);
  // The old scene's objects are destroyed before the new ones are created. The object "lost" goes
  // as well but has no Witness to tell of it.
  EXPECT_THAT(calls, ElementsAre("a:destroyed", "b:destroyed", "c:created", "c:enabled", "c:start"));
  EXPECT_THAT(Names(), ElementsAre("Kept", "B"));
  EXPECT_EQ(scenes_.Active().name(), "B");
  // B is the last scene besides Kept, and that one may not be unloaded.
  EXPECT_THROW(scenes_.Unload("B"), types::InvalidOperationError);

  SceneObject* found = scenes_.FindObject("c");
  ASSERT_NE(found, nullptr);
  EXPECT_EQ(scenes_.FindObject("root/c"), found);
  EXPECT_THAT(scenes_.FindAll<Witness>(), ElementsAre(found->Get<Witness>()));
  found->SetActive(false);
  EXPECT_EQ(scenes_.FindObject("root/c"), nullptr);
}

TEST_F(ScenesTest, AMistakeIsLoggedAndLeavesNothingBehind) {
  CapturedLog log;
  // An unknown name throws at the call. A mistake inside a file shows up later, as a failed change
  // and a line in the log.
  EXPECT_THROW(scenes_.Load("C"), types::KeyNotFoundError);
  const auto change = scenes_.Load("Broken", LoadMode::Single);
  for (int i = 0; i < 10; ++i) device_.Step();
  EXPECT_TRUE(change->HasFailed());
  EXPECT_FALSE(change->IsDone());
  EXPECT_THAT(log.lines,
              ElementsAre(HasSubstr("Broken.scene.json:1:55: There is no field 'nam' in SceneObject")));
  EXPECT_THAT(calls, IsEmpty());
  // The failed load was to replace everything, yet Untitled is still there: the old scene is not
  // given up before the new one has been read.
  EXPECT_THAT(Names(), ElementsAre("Kept", "Untitled"));
}

}  // namespace
}  // namespace engine
