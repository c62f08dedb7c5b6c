// The program begun in each of its scenes, and what those for developers offer.

#include "app/scene_start.h"

#include <filesystem>

#include "crafting/construction_preview_service.h"
#include "crafting/furniture_factory.h"
#include "engine/content/resources.h"
#include "engine/input/keys.h"
#include "game_model/generated/count_component.h"
#include "game_model/generated/index_component.h"
#include "inventory/generated/container_item_context.h"
#include "played_game.h"
#include "project_root.h"
#include "scenarios/develop/cameras.h"
#include "scenarios/module.h"
#include "world/game_entities.h"

namespace {

using engine::Key;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using types::Vector3;

// Begins the program directly in a named scene, and offers short ways to that scene's objects,
// services and input.
class StartInScene : public PlayedGame {
 protected:
  // Can be called again within a test, each time for a fresh start. The old device goes before the
  // process state is renewed, and the classes are registered before SceneStart sets about loading
  // a scene that is made of them. The content folder is set here whatever the caller passes.
  void Open(const std::string& scene, engine::DeviceSettings settings = {}) {
    device_.reset();
    process_ = FreshProcess();
    RegisterGameClasses();
    Modules::Scenarios::RegisterClasses();
    settings.content = ShippedContent();
    SceneStart start(device_.emplace(settings), scene);
    // Watch follows each frame so that the start can react to what the frame has loaded. The limit
    // of 100 frames turns a start that hangs into a failed test.
    for (int frame = 0; frame < 100 && !start.HasBegun(); ++frame) {
      device_->Step();
      start.Watch();
    }
    ASSERT_TRUE(start.HasBegun()) << scene;
  }

  // Takes the first T in the loaded scenes, so a test may ask only for what its scene holds.
  template <class T>
  T& The() {
    return *device_->scenes().FindAll<T>().at(0);
  }
  inject::Container& Services() { return *The<inject::SceneContext>().container(); }
  engine::Keys& Keys() { return device_->Part<engine::Keys>(); }
  // The step lets the game read the movement before the next one is made or a key is released.
  void MoveMouse(float right, float up) {
    Keys().MoveMouse({right, up});
    device_->Step();
  }
  // In degrees: down, and to the right.
  static void ExpectLook(float pitch, float yaw) {
    // Compares directions instead of angles, so that different angles for one and the same
    // direction count as equal. A negative pitch looks up.
    const Vector3 look = engine::Camera::Main()->object().forward();
    EXPECT_LT(Distance(look, types::Quaternion::FromEuler({pitch, yaw, 0}) * Vector3::Forward), 0.001f)
        << pitch << ", " << yaw;
  }
};

TEST_F(StartInScene, LoadsWhatTheSceneNeeds) {
  using Scenes = std::vector<std::string>;
  // The first pair settles the element type for the braces after it. Beginning in FirstLocation
  // brings in Game as well, and so ends with the same two scenes as beginning in Game.
  for (const auto& [scene, loaded] : {std::pair{"Game", Scenes{"FirstLocation", "Game"}},
                                      {"FirstLocation", {"FirstLocation", "Game"}},
                                      {"Menu", {"Menu"}},
                                      {"TestAdScene", {"TestAdScene"}}}) {
    Open(scene);
    EXPECT_EQ(LoadedScenes(), loaded);
    EXPECT_THAT(Screen().Reachable(), testing::Not(IsEmpty())) << scene;
  }
}

TEST_F(StartInScene, KeepsAnotherLocationOutOfThePlayersSave) {
  Open("TestLocation", {.persistentData = folder_.path()});
  EXPECT_THAT(LoadedScenes(), ElementsAre("TestLocation", "Game"));
  // Six seconds of play and then the end of the app give the game both of its occasions to save,
  // and neither may leave a file.
  Play(6);
  device_.reset();
  EXPECT_FALSE(std::filesystem::exists(folder_.path() / "generalState"));
}

TEST_F(StartInScene, WalksWithKeysAndStickAtOneSpeedAndFalls) {
  Open("DevelopConstruction");
  engine::SceneObject& body = The<FreeMoveController>().object();
  // Measures the way from wherever the body stands, so the lines can follow one another without a
  // return to the start.
  const auto expectWay = [&](const std::string& line, const Vector3& way) {
    const Vector3 from = body.position();
    Do(line);
    EXPECT_LT(Distance(body.position() - from, way), 0.2f) << line;
  };
  expectWay("key S 1", {0, 0, -4});
  // A pixel turns the look by 0.65 degrees, so 138.46 pixels make 90 degrees to the right. Forward
  // is then +x and left is +z, which is why key A leads along z and the stick along x, each by the
  // same 4 units in a second.
  Do(R"(drag "Touchpad" 138.46 0)");
  expectWay("key A 1", {0, 0, 4});
  expectWay(R"(drag "Stick" 0 30 1)", {4, 0, 0});

  body.position({0, 20, 0});
  // Opposite keys cancel out, which leaves the fall alone. It is expected at a steady 9.81 units a
  // second; a body accelerating from rest would cover only about 4.9.
  Keys().Press(Key::W);
  Keys().Press(Key::S);
  expectWay("wait 1", {0, -9.81f, 0});
}

TEST_F(StartInScene, LooksWithTheMouseAfterTabAndNeverPastTheVertical) {
  Open("DevelopConstruction");
  // Made while the cursor is still free, this movement must be lost and not stored: after Tab the
  // yaw comes to 30, not 60.
  MoveMouse(30, 10);
  ExpectLook(0, 0);
  Do("key Tab");
  EXPECT_TRUE(Keys().cursor().isLocked && !Keys().cursor().isVisible);
  MoveMouse(30, 200);
  ExpectLook(-89, 30);
  // Taken from -89, 200 degrees down would lead to 111, so the look stops at 89.
  MoveMouse(0, -200);
  ExpectLook(89, 30);
  Do("key Tab");
  EXPECT_TRUE(!Keys().cursor().isLocked && Keys().cursor().isVisible);
}

TEST_F(StartInScene, TakesADragUpToTheThresholdForATap) {
  Open("DevelopConstruction");
  auto& pad = The<DefaultNamespace::TouchpadView>();
  int taps = 0;
  pad.SetTouchAction([&](types::Vector2) { ++taps; });
  // Plays one touch from its drags to its release and returns the taps it caused. The exchange
  // sets the counter back for the next touch.
  const auto touch = [&](std::initializer_list<float> drags) {
    for (const float up : drags) pad.OnDrag({.position = {}, .pressPosition = {}, .delta = {0, up}});
    pad.OnPointerUp({});
    return std::exchange(taps, 0);
  };
  // Each single drag is measured, not their sum: 11 is over the threshold although the touch ends
  // only 1 away, while twice 10 still makes a tap.
  EXPECT_EQ(touch({11, -10}), 0);
  EXPECT_EQ(touch({10, 10}), 1);
  pad.SetActivated(false);
  EXPECT_EQ(touch({50}), 1);
  // The first two touches turned the look by 11 - 10 + 10 + 10 = 21 pixels in all. The 50 pixels
  // on the deactivated pad added nothing, though that touch still counted as a tap.
  ExpectLook(-21 * 0.65f, 0);
}

TEST_F(StartInScene, GivesViewsToEveryPieceThatIsBuiltInTheConstructionScene) {
  using namespace Game::Models::Constructions;
  Open("DevelopConstruction");
  const GameEntity& building = *CreateConstructionContainer(World(), {20, 0, 0}, true);
  auto& preview = Services().Resolve<IConstructionPreviewService>();
  // Stands two units in front of the building and looks down at it: 60 pixels at 0.65 degrees each
  // make 39 degrees.
  The<FreeMoveController>().object().position({20, 0, -2});
  Do(R"(drag "Touchpad" 0 -60)");
  for (const Db::EObjectType type :
       {Db::EObjectType::WoodenFloor, Db::EObjectType::Bonfire, Db::EObjectType::Chest}) {
    const GameEntity* piece = Services().Resolve<IFurnitureFactory>().Create(building, type, {}, {});
    // The view is linked to the new entity in the course of a frame, so hasLink would come too
    // early without this step.
    device_->Step();
    preview.Show(type, {}, std::nullopt);
    EXPECT_EQ(preview.ContainerEntity(), &building);
    EXPECT_TRUE(piece->hasLink());
  }
}

TEST_F(StartInScene, FillsTheCraftingScenesInventoryAndTakesItAlong) {
  const ContainerItemContext* items = nullptr;
  // Several seeds show that the filling does not hang on one lucky roll.
  for (unsigned seed = 1; seed <= 5; ++seed) {
    Open("DevelopCrafting", {.seed = seed});
    items = &Contexts::sharedInstance().containerItem();
    std::vector<int> cells;
    for (const ContainerItemEntity* stack : items->entities()) {
      // A stack with a cell is noted by its index and one without by its negated count, which
      // keeps the two apart. The expected list thus means cells 1 to 8, and then two stacks of 20
      // that lie in no cell.
      if (stack->hasCount())
        cells.push_back(stack->hasIndex() ? stack->index().Value : -stack->count().Value);
    }
    EXPECT_THAT(cells, ElementsAre(1, 2, 3, 4, 5, 6, 7, 8, -20, -20));
  }
  Press("Plank");
  EXPECT_THAT(Screen().texts, Contains("Plank 2"));
  Do(R"(drag "Bag 2" 0 0 2)");
  Press("Button - Close");
  EXPECT_THAT(Screen().controls, IsEmpty());

  // Single mode replaces the loaded scenes, so the crafting scene ends here and has to remove its
  // items from the shared context.
  device_->scenes().Load("DevelopHud", engine::LoadMode::Single);
  Play(0.5);
  EXPECT_EQ(items->count(), 0u);
}

TEST_F(StartInScene, ShowsThreeNotificationsInTurn) {
  Open("DevelopNotifications");
  for (const char* text : {"Test One ", "Test Two ", "Test Final "}) {
    // Each text has a turn of five seconds and is looked at one second into it, that is after 1, 6
    // and 11 seconds. ElementsAre also demands that no other text is on the screen.
    Play(1);
    EXPECT_THAT(Screen().texts, ElementsAre(text));
    Play(4);
  }
}

TEST_F(StartInScene, OpensTheHudAfterThreeSecondsAndLooksWithTheRightButton) {
  Open("DevelopHud");
  // The checks at 2.8 and 3.2 seconds enclose the opening at three seconds without hanging on the
  // exact frame.
  Play(2.8);
  EXPECT_THAT(Screen().bars, IsEmpty());
  Play(0.4);
  EXPECT_THAT(Shown(), HasSubstr("[Health]"));

  Keys().Press(Key::MouseRight);
  MoveMouse(40, 200);
  ExpectLook(-85, 40);
  MoveMouse(0, -200);
  Keys().Release(Key::MouseRight);
  // With the button released the movement must not turn the look, so the direction stays at the
  // limit of 85 degrees that was reached before.
  MoveMouse(40, 40);
  ExpectLook(85, 40);
}

}  // namespace
