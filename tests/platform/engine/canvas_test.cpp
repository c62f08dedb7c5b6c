/*
 * Presses, moves and releases a pointer over widgets on a canvas and checks which handlers,
 * triggers and controls hear of it. Pointer calls only queue up: their events arrive in the next
 * device.Step, in order. Recorder writes what it hears to one static list, so the order between
 * widgets shows too; the fixture clears that list before a test and Tap empties it after a tap.
 * Send, by contrast, reaches a handler at once, without any pointer.
 */
#include "engine/canvas/canvas.h"

#include <gmock/gmock.h>

#include <algorithm>

#include "engine/canvas/widgets.h"
#include "engine/device/device.h"
#include "engine/objects/instantiate.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Handles every event, and writes down what it hears as "name:event".
struct Recorder : Component,
                  PointerDownHandler,
                  PointerUpHandler,
                  PointerClickHandler,
                  BeginDragHandler,
                  DragHandler,
                  EndDragHandler,
                  DropHandler {
  static inline std::vector<std::string> calls;

  void Note(const char* event) { calls.push_back(object().name() + ":" + event); }
  void OnPointerDown(const PointerEvent&) override { Note("down"); }
  void OnPointerUp(const PointerEvent&) override { Note("up"); }
  void OnPointerClick(const PointerEvent&) override { Note("click"); }
  void OnBeginDrag(const PointerEvent&) override { Note("begin"); }
  void OnDrag(const PointerEvent&) override { Note("drag"); }
  void OnEndDrag(const PointerEvent&) override { Note("end"); }
  void OnDrop(const PointerEvent&) override { Note("drop"); }
};

class CanvasTest : public testing::Test {
 protected:
  // The members are built before this body runs, so the canvas already exists and only needs its
  // components.
  CanvasTest() {
    Recorder::calls.clear();
    canvas->Add<Canvas>();
    canvas->Add<GraphicRaycaster>();
  }

  // A rectangle of 100 by 100 pixels around a point that is counted from the middle of the screen.
  Image& Widget(std::string name, const types::Vector2& position, SceneObject* parent = nullptr) {
    // Without a parent the widget goes right under the canvas. A later sibling lies in front of an
    // earlier one, so the order of these calls decides who gets a touch.
    SceneObject& object = *SceneObject::Create(std::move(name), parent ? parent : canvas.Get());
    object.Add<RectTransform>().anchoredPosition(position);
    return object.Add<Image>();
  }

  // Pixels from the middle of the screen.
  static types::Vector2 Middle(float x = 0, float y = 0) { return {500 + x, 400 + y}; }

  // Steps once for the press and once for the release, then hands over the notes and leaves the
  // list empty, so successive taps can be compared on their own.
  std::vector<std::string> Tap(const types::Vector2& position) {
    pointers.Press(position);
    device.Step();
    pointers.Release();
    device.Step();
    return std::exchange(Recorder::calls, {});
  }

  // Must stay the first member: the pointers are a part of it and the canvas is created after it,
  // and both go before it does.
  Device device{{.screenSize = {1000, 800}}};
  Pointers& pointers = device.Part<Pointers>();
  Handle<SceneObject> canvas = SceneObject::Create("Canvas");
};

TEST_F(CanvasTest, TouchGoesToTheFrontMostGraphicAndUpToItsHandler) {
  Image& back = Widget("Back", {0, 0});
  back.object().Add<Recorder>();
  Image& front = Widget("Front", {40, 0});
  front.object().Add<Recorder>();
  Image& icon = Widget("Icon", {40, 0}, &front.object());

  // Back covers -50 to 50 and Front -10 to 90, so 45 lies on both. The icon covers 30 to 130 and
  // is hit first, but has no handler, so its parent gets the events.
  EXPECT_THAT(Tap(Middle(45)), ElementsAre("Front:down", "Front:up", "Front:click"));
  EXPECT_THAT(Tap(Middle(-45)), ElementsAre("Back:down", "Back:up", "Back:click"));
  EXPECT_THAT(Tap(Middle(45, 60)), IsEmpty());
  // The icon sticks out of its parent.
  EXPECT_THAT(Tap(Middle(125)), ElementsAre("Front:down", "Front:up", "Front:click"));

  // Without the icon nothing is left at 125, as Front itself ends at 90.
  icon.raycastTarget(false);
  EXPECT_THAT(Tap(Middle(125)), IsEmpty());
  back.object().SetAsLastSibling();
  EXPECT_THAT(Tap(Middle(45)), ElementsAre("Back:down", "Back:up", "Back:click"));
  // A group that doesn't block rays lets the touch through to Front, although Back is now drawn
  // over it.
  back.object().GetOrAdd<CanvasGroup>().blocksRaycasts(false);
  EXPECT_THAT(Tap(Middle(45)), ElementsAre("Front:down", "Front:up", "Front:click"));

  Handle<SceneObject> popups = SceneObject::Create("Popups");
  popups->Add<Canvas>();
  popups->Add<GraphicRaycaster>();
  Widget("Cover", {0, 0}, popups.Get());
  // The cover has no handler and yet swallows the touch: the search for a handler goes up from the
  // front-most hit and not on to what lies behind.
  EXPECT_THAT(Tap(Middle(45)), IsEmpty());
  canvas->Get<Canvas>()->sortingOrder(1);
  EXPECT_THAT(Tap(Middle(45)), ElementsAre("Front:down", "Front:up", "Front:click"));
}

TEST_F(CanvasTest, DragEndsWithADropInsteadOfAClick) {
  Widget("From", {0, 0}).object().Add<Recorder>();
  Widget("To", {200, 0}).object().Add<Recorder>();
  std::vector<types::Vector2> deltas;
  EventsOf<DragTrigger>(*canvas->FindByName("From")->Get<Image>()).Subscribe([&](const PointerEvent& event) {
    deltas.push_back(event.delta);
  });
  pointers.Press(Middle());
  pointers.Move(Middle(150, 10));
  pointers.Move(Middle(200, 0));
  pointers.Release();
  EXPECT_THAT(Recorder::calls, IsEmpty());
  device.Step();
  // The first move both begins the drag and counts as a drag. On release the source hears "up",
  // then the target its drop, and the source its end last; no click follows.
  EXPECT_THAT(Recorder::calls, ElementsAre("From:down", "From:begin", "From:drag", "From:drag", "From:up",
                                           "To:drop", "From:end"));
  // A delta is counted from the previous position, the first one from the press: (200, 0) - (150,
  // 10) = (50, -10).
  EXPECT_THAT(deltas, ElementsAre(types::Vector2{150, 10}, types::Vector2{50, -10}));
  EXPECT_THROW(pointers.Release(), types::InvalidOperationError);
}

TEST_F(CanvasTest, ReleaseElsewhereIsNoClick) {
  Widget("From", {0, 0}).object().Add<PointerClickTrigger>();
  bool clicked = false;
  EventsOf<PointerClickTrigger>(*canvas->FindByName("From")->Get<Image>())
      .Subscribe([&](const PointerEvent&) { clicked = true; });
  pointers.Press(Middle());
  // From ends at 50, so the finger is off it when it lifts. The tap below shows that the trigger
  // does work.
  pointers.Move(Middle(100));
  pointers.Release();
  device.Step();
  EXPECT_FALSE(clicked);
  Tap(Middle());
  EXPECT_TRUE(clicked);
}

TEST_F(CanvasTest, RaycasterMayTakeHitsOut) {
  struct Filter : GraphicRaycaster {
    int allowed = 0;
    void Raycast(const types::Vector2& point, std::vector<Graphic*>& hits) const override {
      // The usual search comes first and fills the hits; then all but the allowed object are
      // struck out, so the touch reaches Back although Front covers it.
      GraphicRaycaster::Raycast(point, hits);
      std::erase_if(hits, [&](Graphic* hit) { return hit->object().InstanceId() != allowed; });
    }
  };
  // Takes the fixture's own raycaster away, so that Filter alone decides.
  Destroy(*canvas->Get<GraphicRaycaster>());
  Image& back = Widget("Back", {0, 0});
  back.object().Add<Recorder>();
  Widget("Front", {0, 0});
  canvas->Add<Filter>().allowed = back.object().InstanceId();
  EXPECT_THAT(Tap(Middle()), ElementsAre("Back:down", "Back:up", "Back:click"));
}

TEST_F(CanvasTest, ButtonClicksOnlyWhileInteractable) {
  Button& button = Widget("Button", {0, 0}).object().Add<Button>();
  CanvasGroup& group = canvas->Add<CanvasGroup>();
  int clicks = 0;
  button.clicked().Subscribe([&] { ++clicks; });
  Tap(Middle());
  EXPECT_EQ(clicks, 1);
  group.interactable(false);
  Tap(Middle());
  group.interactable(true);
  button.interactable(false);
  Tap(Middle());
  // Even an event sent straight to the handler is ignored while the button is not interactable.
  Send(button.object(), &PointerClickHandler::OnPointerClick, {});
  EXPECT_EQ(clicks, 1);
  // This goes to the subscribers directly, past the check for interactable, and so it counts.
  button.clicked().Next();
  EXPECT_EQ(clicks, 2);
}

TEST_F(CanvasTest, OneToggleOfAGroupIsOn) {
  ToggleGroup& group = canvas->Add<ToggleGroup>();
  Toggle& low = Widget("Low", {-200, 0}).object().Add<Toggle>();
  Toggle& high = Widget("High", {200, 0}).object().Add<Toggle>();
  low.isOn(true);
  for (Toggle* toggle : {&low, &high}) toggle->group(&group);
  std::vector<std::string> changes;
  low.States().Subscribe([&](bool on) { changes.push_back(on ? "low on" : "low off"); });
  high.States().Subscribe([&](bool on) { changes.push_back(on ? "high on" : "high off"); });
  Tap(Middle(200));
  Tap(Middle(200));
  // The first two entries are the current states, given on subscribing. The tap then turns the old
  // one off before the new one on, and a second tap on the toggle that is on changes nothing.
  EXPECT_THAT(changes, ElementsAre("low on", "high off", "low off", "high on"));
  EXPECT_TRUE(high.isOn());
}

TEST_F(CanvasTest, GroupOfACopyKnowsTogglesThatWereNeverShown) {
  SceneObject& panel = Widget("Panel", {0, 0}).object();
  // Switched off before the toggles are added, so the group has to work without their ever having
  // been active.
  panel.SetActive(false);
  ToggleGroup& group = panel.Add<ToggleGroup>();
  for (const char* name : {"Low", "High"}) Widget(name, {0, 0}, &panel).object().Add<Toggle>().group(&group);
  panel.GetInChildren<Toggle>(Inactive::Included)->isOn(true);

  const std::vector<Toggle*> copies = Instantiate(panel).GetAllInChildren<Toggle>(Inactive::Included);
  EXPECT_TRUE(copies[0]->isOn());
  copies[1]->isOn(true);
  EXPECT_FALSE(copies[0]->isOn());
  copies[1]->isOn(false);
  // Turning one toggle off must not turn the other back on.
  EXPECT_FALSE(copies[0]->isOn());
  copies[0]->isOn(true);
  EXPECT_TRUE(copies[0]->isOn());
  // The copies belong to the copied group; were they still tied to the original one, their changes
  // would have turned this toggle off.
  EXPECT_TRUE(panel.GetInChildren<Toggle>(Inactive::Included)->isOn());
}

TEST_F(CanvasTest, AnyTouchCountsRealFingersHoweverBrief) {
  const auto next = [&] {
    device.Step();
    return pointers.AnyTouch();
  };
  SceneObject& widget = Widget("Button", {0, 0}).object();
  widget.Add<Recorder>();
  Send(widget, &PointerDownHandler::OnPointerDown, {});
  // An event sent by hand is no finger.
  EXPECT_FALSE(next());
  pointers.Press({1, 1});
  EXPECT_TRUE(next());
  EXPECT_TRUE(next());
  pointers.Release();
  // The step that handles the release still counts as touched; only the one after it doesn't.
  EXPECT_TRUE(next());
  EXPECT_FALSE(next());
  pointers.Press({1, 1});
  pointers.Release();
  // Press and release fell between two steps, and the touch is still seen once.
  EXPECT_TRUE(next());
}

TEST_F(CanvasTest, FingersAndItsCameraAgreeOnAScaledCanvas) {
  const auto eye = SceneObject::Create("Eye", canvas.Get());
  const Camera& camera = eye->Add<Camera>();
  const RectTransform& rectangle =
      *Widget("Corner", {400, 0}).object().Add<Recorder>().object().Get<RectTransform>();
  device.settings().screenSize = {960, 800};
  canvas->Add<CanvasScaler>();
  EXPECT_EQ(canvas->Get<RectTransform>()->sizeDelta(), (types::Vector2{1920, 1600}));
  // The canvas has 1920 units on 960 pixels, so a unit is half a pixel. The corner's middle lies
  // 200 pixels out and its half width is 25, which makes 220 a hit and 230 a miss.
  EXPECT_THAT(Tap({480 + 220, 400}), ElementsAre("Corner:down", "Corner:up", "Corner:click"));
  EXPECT_THAT(Tap({480 + 230, 400}), IsEmpty());

  // From so far away its picture is as high as the canvas.
  eye->position({0, 0, -400 * std::sqrt(3.0f)});
  const types::Vector2 pixel{480 + 220, 410};
  // The pixel is 20 right of and 10 above the corner's middle, which is 40 and 20 in units of the
  // canvas.
  EXPECT_EQ(rectangle.FromScreen(pixel), (types::Vector2{40, 20}));
  EXPECT_NEAR(rectangle.FromScreen(pixel, camera)->x, 40, 0.01);
  EXPECT_NEAR(rectangle.FromScreen(pixel, camera)->y, 20, 0.01);
  eye->forward(types::Vector3::Forward * -1);
  // With the camera turned away the pixel's ray never meets the rectangle, so there is no value.
  EXPECT_FALSE(rectangle.FromScreen(pixel, camera));
}

TEST_F(CanvasTest, SliderFollowsTheFingerBetweenItsEnds) {
  Slider& slider = Widget("Slider", {50, 0}).object().Add<Slider>();
  slider.maxValue(10);
  std::vector<float> values;
  slider.Values().Subscribe([&](float value) { values.push_back(value); });
  pointers.Press(Middle(25));
  pointers.Move(Middle(50));
  pointers.Move(Middle(300));
  pointers.Move(Middle(400));
  device.Step();
  slider.value(-1);
  // The slider covers 0 to 100 pixels for values of 0 to 10, so 25 gives 2.5. Beyond the end it
  // holds 10 and doesn't repeat it for the second move; -1 is raised to 0. The leading 0 comes
  // from subscribing.
  EXPECT_THAT(values, ElementsAre(0, 2.5f, 5, 10, 0));
}

}  // namespace
}  // namespace engine
