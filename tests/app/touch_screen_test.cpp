/*
 * Drives the app's touch screen through text commands and checks what a finger would see and
 * reach. The fixture builds a canvas and a device, records in heard_ what the widgets receive, and
 * passes lines to Finger. The screen command describes controls, things before the camera, texts
 * and bars; the numbers it gives are then used by tap and drag. Commands that make no sense raise
 * Nonsense with an explanation.
 */
#include <gmock/gmock.h>

#include "engine/canvas/canvas.h"
#include "engine/canvas/widgets.h"
#include "engine/debug/gui.h"
#include "engine/device/device.h"
#include "engine/device/narrator.h"
#include "engine/device/phone.h"
#include "engine/input/keys.h"
#include "engine/navigation/nav_mesh_agent.h"
#include "engine/physics/colliders.h"
#include "engine/rendering/renderers.h"
#include "touch_screen/finger.h"

namespace {

using engine::SceneObject;
using testing::ElementsAre;
using testing::HasSubstr;
using types::Vector2;

class TouchScreen : public testing::Test {
 protected:
  TouchScreen() {
    canvas_->Add<engine::Canvas>();
    // Without a raycaster no touch would find a widget of this canvas.
    canvas_->Add<engine::GraphicRaycaster>();
  }

  template <class Graphic = engine::Image>
  SceneObject& Widget(const char* name, Vector2 position, SceneObject* parent = nullptr) {
    SceneObject& object = *SceneObject::Create(name, parent ? parent : canvas_.Get());
    object.Add<engine::RectTransform>().anchoredPosition(position);
    object.Add<Graphic>();
    return object;
  }

  engine::Button& Button(const char* name, Vector2 position) {
    auto& button = Widget(name, position).Add<engine::Button>();
    // The subscription keeps only the pointer to the name, so callers must pass text that outlives
    // the button, such as a literal.
    subscriptions_.push_back(button.clicked().Subscribe([this, name] { heard_.push_back(name); }));
    return button;
  }

  void Label(const char* text, Vector2 position, SceneObject* parent = nullptr) {
    auto& label = *Widget<engine::Text>("Label", position, parent).Get<engine::Text>();
    label.text(text);
    // The text must not catch the ray, or it would cover the button it lies on.
    label.raycastTarget(false);
  }

  void Picture(const char* name, SceneObject& parent) {
    auto sprite = std::make_shared<engine::Sprite>();
    // The sprite's name is what the screen tells of a picture, as in Plank 0/12.
    sprite->name(name);
    Widget("Icon", {}, &parent).Get<engine::Image>()->sprite(std::move(sprite));
  }

  static SceneObject& Thing(const std::string& name, const types::Vector3& position) {
    SceneObject& object = *SceneObject::Create(name);
    object.position(position);
    // Both parts are wanted: a thing with its renderer off or with a collider alone is not told
    // of.
    object.Add<engine::BoxCollider>();
    object.Add<engine::MeshRenderer>();
    return object;
  }

  template <class Trigger>
  void Hear(SceneObject& object, const char* what) {
    subscriptions_.push_back(
        object.Add<Trigger>().Events().Subscribe([this, what](const engine::PointerEvent& event) {
          // Records how far the finger has come since the press, not where it is, so the results
          // do not depend on the widget's position.
          const Vector2 way = event.position - event.pressPosition;
          heard_.push_back(fmt::format("{} {} {}", what, way.x, way.y));
        }));
  }

  engine::Device device_;
  // Built from device_, so it has to be declared after it.
  touch_screen::Finger finger_{device_};
  engine::Handle<SceneObject> canvas_ = SceneObject::Create("Canvas");
  std::vector<rx::Subscription> subscriptions_;
  std::vector<std::string> heard_;
};

TEST_F(TouchScreen, TellsWhatIsSeenAndNumbersWhatCanBeReached) {
  Label("<b>Day 1</b>", {0, 400});
  // Lies outside the screen and must not be told of, like the label under the wholly transparent
  // group below.
  Label("Beyond the edge", {5000, 0});
  SceneObject& ingredient = Widget("Ingredient", {0, 300});
  Picture("Plank", ingredient);
  Label("0/12", {}, &ingredient);
  SceneObject& faded = Widget("Faded", {0, 200});
  faded.Add<engine::CanvasGroup>().alpha(0);
  Label("Unseen", {}, &faded);
  SceneObject& health = Widget("Health", {-400, 400});
  health.tag("Bar");
  health.Get<engine::Image>()->fillAmount(0.25f);
  SceneObject& use = Button("Use", {0, 0}).object();
  Label("Eat", {}, &use);
  // A bar inside a control is told with the control's name, as Wear of Use.
  Widget("Wear", {}, &use).tag("Bar");
  engine::Button& disabled = Button("Disabled", {200, 0});
  // A disabled button gets no number, but its caption can still be read and appears among the
  // texts.
  disabled.interactable(false);
  Label("Full", {}, &disabled.object());
  // The cover added next lies right on top, so neither the button nor its caption is told.
  Label("Below", {}, &Button("Covered", {400, 0}).object());
  Widget("Cover", {400, 0});
  Widget("Sound", {600, 0}).Add<engine::Toggle>();

  const auto camera = SceneObject::Create("Camera");
  camera->tag("MainCamera");
  camera->Add<engine::Camera>();
  // Of several things with one name only the nearest visible is told: this tree is about 12.7 m
  // away, the next sqrt(9 + 9) = 4.2 m and 45° to the left. The third is nearer, but its renderer
  // is off.
  Thing("Tree", {9, 0, 9});
  Thing("Tree", {-3, 0, 3});
  Thing("Tree", {0, 0, 3}).Get<engine::Renderer>()->enabled(false);
  Thing("Apple", {0, -1, 1});
  Thing("Behind", {0, 0, -2});
  SceneObject::Create("Unseen wall")->Add<engine::BoxCollider>();

  const auto player = SceneObject::Create("Player");
  player->tag("Player");
  // Belongs to the player and is left out, although it stands before the camera.
  Thing("Feet", {0, 0, 2}).SetParent(player.Get());

  EXPECT_EQ(finger_.Do("screen"),
            "Controls:\n"
            "   1  Use: Eat\n"
            "   2  Sound: off\n"
            "Before the camera:\n"
            "      Apple: 1.4 m, 45° down\n"
            "      Tree: 4.2 m, 45° left\n"
            "Texts: Day 1 | Plank 0/12 | Full\n"
            "Bars: Health 25%, Wear of Use 100%\n");
}

TEST_F(TouchScreen, TellsInTheGamesWordsAndLeavesOutNobodyForThings) {
  struct Words final : engine::Narrator {
    std::string TitleOf(const SceneObject& thing) const override {
      // An empty title leaves a thing its own name, as the walls show.
      return thing.name() == "Plant" ? "Tall grass" : "";
    }
    // Given without a full stop, which the screen adds.
    std::vector<std::string> Remarks() const override { return {"A wall can stand 2 m ahead"}; }
  } words;
  device_.phone().narrator(&words);
  const auto camera = SceneObject::Create("Camera");
  camera->tag("MainCamera");
  camera->Add<engine::Camera>();
  Thing("Plant", {0, 0, 1});
  // More walls than the list has room for: the plant and walls 2 to 10 make ten things. The
  // wanderers stand farther off but are told in addition, and both of them despite their common
  // name, because they are agents.
  for (int wall = 2; wall < 20; ++wall) Thing(fmt::format("Wall {}", wall), {0, 0, static_cast<float>(wall)});
  Thing("Wanderer", {0, 0, 30}).Add<engine::NavMeshAgent>();
  Thing("Wanderer", {0, 0, 31}).Add<engine::NavMeshAgent>();

  const std::string shown = finger_.Do("screen");
  EXPECT_THAT(shown,
              testing::StartsWith("Before the camera:\n      Tall grass: 1.0 m\n      Wall 2: 2.0 m\n"));
  EXPECT_THAT(shown,
              testing::EndsWith("      Wall 10: 10.0 m\n      Wanderer: 30.0 m\n      Wanderer: 31.0 m\n"
                                "A wall can stand 2 m ahead.\n"));
}

TEST_F(TouchScreen, TapsReachOnlyWhatAFingerWould) {
  Label("Eat", {}, &Button("Use", {0, 0}).object());
  Button("Use all", {0, 200});
  Button("Half hidden", {0, -200});
  // Moved 20 pixels aside, so part of the button stays free and the tap must find that part.
  Widget("Cover", {20, -200});
  Button("Covered", {400, 0});
  Widget("Cover", {400, 0});
  Button("Disabled", {200, 0}).interactable(false);
  // Its name only begins with Disabled. The tap must stop at the exact match and report it instead
  // of passing on to this button.
  Button("Disabled no more", {-200, 0});
  Label("Place", {}, &Button("Confirm", {-400, 0}).object());
  Button("Placement", {-400, 200});

  // An exact name or caption goes before a mere beginning: Use does not mean Use all, and place
  // means the caption of Confirm, not Placement. Case does not matter, what follows # is ignored,
  // and an empty line does nothing, so eight lines make seven clicks.
  for (const char* line : {"tap \"Use\"", "tap \"eat\"  # by its caption", " tap 2", "tap \"half\"",
                           "tap \"Use: Eat\"", "tap \"Use: E\"", "tap \"place\"", ""})
    EXPECT_EQ(finger_.Do(line), "");
  for (const char* line : {"tap \"Covered\"", "tap \"Disabled\""})
    EXPECT_THAT(finger_.Do(line), HasSubstr("is covered or disabled"));
  EXPECT_THAT(heard_, ElementsAre("Use", "Use", "Use all", "Half hidden", "Use", "Use", "Confirm"));
}

TEST_F(TouchScreen, NumbersMeanWhatTheLastScreenShowed) {
  engine::Button& first = Button("First", {0, 0});
  Button("Second", {200, 0});
  finger_.Do("screen");
  // With First gone, 2 must still mean Second, and 1 must fail rather than reach whatever comes
  // first now.
  first.object().SetActive(false);
  finger_.Do("tap 2");
  EXPECT_THROW(finger_.Do("tap 1"), touch_screen::Nonsense);
  EXPECT_THAT(heard_, ElementsAre("Second"));
}

TEST_F(TouchScreen, DragsHoldsAndDrops) {
  SceneObject& stick = Widget("Stick", {0, 0});
  Hear<engine::DragTrigger>(stick, "drag");
  Hear<engine::PointerUpTrigger>(stick, "up");
  Hear<engine::DropTrigger>(Widget("Cell", {300, 0}), "drop");

  // The last number is the duration in seconds. The way ends beside the cell, so no drop is heard.
  finger_.Do("drag \"Stick\" -10 200 2");
  EXPECT_NEAR(device_.clock().unscaledTime(), 2, 0.2);
  // A drag without a way is a long press: only the release is heard.
  finger_.Do("drag \"Stick\" 0 0 1");
  // The cell lies 300 pixels to the right, which gives the way 300 0. The release is heard before
  // the drop.
  finger_.Do("drag \"Stick\" to \"Cell\"");
  EXPECT_THAT(heard_,
              ElementsAre("drag -10 200", "up -10 200", "up 0 0", "drag 300 0", "up 300 0", "drop 300 0"));
}

TEST_F(TouchScreen, HoldsAKey) {
  int frames = 0;
  // This finger gets its own way of passing a frame, so that the frames with the key held can be
  // counted.
  touch_screen::Finger finger(device_, [&] {
    device_.Step();
    frames += device_.Part<engine::Keys>().IsHeld(engine::Key::W);
    return true;
  });
  finger.Do("key w 1");
  // Shows that the key was released: 1 s at 30 frames a second makes 30, and this second adds
  // none.
  finger.Do("wait 1");
  EXPECT_EQ(frames, 30);
}

TEST_F(TouchScreen, UsesTheDevelopersPanel) {
  auto& panel = device_.Part<engine::Gui>();
  float speed = 1;
  // The panel is drawn anew at each Gui moment and answers in the same call: Button is true only
  // when pressed, and the slider returns the value to pass in next time.
  const engine::Hook drawing = device_.frame().On(engine::Moment::Gui, [&] {
    if (panel.Button({0, 0, 100, 30}, "Dead")) heard_.push_back("Dead");
    speed = panel.HorizontalSlider({0, 40, 100, 30}, speed, 1, 10);
  });
  for (const char* line : {"wait 0", "panel \"Dead\"", "panel 4"}) finger_.Do(line);
  EXPECT_THAT(heard_, ElementsAre("Dead"));
  EXPECT_EQ(speed, 4);
}

TEST_F(TouchScreen, AnswersNonsenseInWordsAndTouchesNothing) {
  // Two buttons share a name and differ by caption, so Slot alone is ambiguous and 3 is out of
  // range.
  Label("Axe", {}, &Button("Slot", {0, 0}).object());
  Label("Rope", {}, &Button("Slot", {200, 0}).object());
  const std::pair<const char*, const char*> cases[] = {
      {"jump", "There is no command jump"},
      {"tap", "lacks a control"},
      {"tap 3", "one of 2 numbers"},
      {"tap Slot", "a name in quotes"},
      {"tap \"Slot", "A quote is not closed"},
      {"tap \"Slot\"", R"(fits 2 controls, among them "Slot: Axe" and "Slot: Rope")"},
      {"tap \"Door\"", "No control on the screen is called \"Door\""},
      {"tap 1 twice", "too long: twice"},
      {"drag 1 5", "lacks a number of pixels"},
      {"drag 1 5 5 -1", "In place of -1"},
      {"wait nan", "In place of nan"},
      {"panel Dead", "a text in quotes or a number"},
      {"panel \"Dead\"", "No button or toggle \"Dead\" is shown"},
      {"key Q", "There is no key Q; there are W, A"},
  };
  for (const auto& [line, answer] : cases) {
    const auto act = [&] { finger_.Do(line); };
    EXPECT_THAT(act, testing::ThrowsMessage<touch_screen::Nonsense>(HasSubstr(answer))) << line;
  }
  // A line is checked as a whole before anything moves, so even the drag with a bad last number
  // has passed no time.
  EXPECT_EQ(device_.clock().unscaledTime(), 0);
}

}  // namespace
