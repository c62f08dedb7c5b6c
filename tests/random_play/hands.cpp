/*
 * Turns chance and errands into touches of up to three fingers. Move runs before each frame: it
 * may let Begin start something, then presses, shifts or releases what the fingers hold. Begin
 * takes either the front step of the errand or a random control, and both ways end in Start, which
 * fills a free finger. Controls come from the list that LookAtScreen last filled, so references
 * and pointers into it hold only until the next look.
 */
#include "hands.h"

#include <fmt/format.h>

#include "engine/canvas/canvas.h"
#include "engine/canvas/pointer.h"
#include "engine/content/scenes.h"
#include "engine/rendering/camera.h"

namespace random_play {
namespace {

using touch_screen::Control;
using types::Vector2;
using types::Vector3;

// With the default sensitivity.
constexpr float DegreesPerPixel = 0.08f;
// After so many touches in windows the hands look for the way out.
constexpr int Patience = 20;

// All cells of a grid are one kind of control, or a window's few buttons would drown among them.
std::string_view KindOf(const Control& control) {
  const std::string_view name = control.name;
  // "Bag 12" gives "Bag ", with the space that WeightOf expects. A name of digits alone gives an
  // empty kind, since npos + 1 is 0.
  return name.substr(0, name.find_last_not_of("0123456789") + 1);
}

float WeightOf(std::string_view kind) {
  constexpr std::pair<std::string_view, float> weights[] = {{"Exit", 0.1f},   {"Button - Menu", 0.5f},
                                                            {"Main menu", 2}, {"Play", 2},
                                                            {"Stick", 2},     {"Interact", 2},
                                                            {"Bag ", 5},      {"Loot ", 2},
                                                            {"Chest ", 3},    {"Item", 3},
                                                            {"Placement", 8}, {"PutOn", 6},
                                                            {"Start", 2},     {"AddCoins", 0.2f}};
  for (const auto& [endOfKind, weight] : weights) {
    if (kind.ends_with(endOfKind)) return weight;
  }
  return 1;
}

Vector3 Level(const Vector3& vector) { return {vector.x, 0, vector.z}; }

}  // namespace

void Hands::Move() {
  auto& pointers = stage_.device->Part<engine::Pointers>();
  hasSeenLoading_ = hasSeenLoading_ || stage_.IsLoading();
  const bool isBusy = std::ranges::any_of(fingers_, [](const auto& finger) { return finger.has_value(); });
  // While a finger is down, another joins only without an errand. With all fingers up, the pause
  // has to run out: a pause of 2 counts 1, 0, -1, so two idle frames pass before the third begins
  // something.
  if (isBusy ? !HaveErrand() && dice_.Chance(haste_) : --pauseFrames_ < 0) Begin();

  for (int finger = 0; finger < std::ssize(fingers_); ++finger) {
    if (!fingers_[finger]) continue;
    Gesture& gesture = *fingers_[finger];
    if (gesture.frame == 0) {
      pointers.Press(gesture.from, finger);
    } else if (gesture.frame <= gesture.moveFrames) {
      const float share = static_cast<float>(gesture.frame) / static_cast<float>(gesture.moveFrames);
      pointers.Move(gesture.from + (gesture.to - gesture.from) * share, finger);
    }
    // With frames at 0, press and release fall into this same call; with 1, the release comes a
    // frame later.
    if (gesture.frame++ < gesture.frames) continue;
    pointers.Release(finger);
    if (gesture.frames > 1) stage_.Note(fmt::format("finger {} lets go", finger));
    fingers_[finger].reset();
  }
}

void Hands::Begin() {
  pauseFrames_ = dice_.Chance(0.01f) ? dice_.Between(30, 150) : dice_.Between(1, 6);
  if (dice_.Chance(0.25f + haste_)) pauseFrames_ = 0;
  // Looking costs more than several frames of the game.
  if (controls_.empty() || dice_.Chance(windowChanges_ == stage_.windowChanges ? 0.2f : 0.9f)) LookAtScreen();
  if (controls_.empty()) return;
  lastTouch_ = stage_.seconds;
  touchesInWindows_ = stage_.ShowsHudAlone() ? 0 : touchesInWindows_ + 1;

  // Even an errand gives way now and then, at a chance of 0.25 or 0.025. A step that returns false
  // drops the rest of the errand.
  if (!HaveErrand() || dice_.Chance(haste_ / 2))
    Touch(Choose());
  else if (!std::visit([this](auto& step) { return Do(step); }, errand_.front()))
    errand_.clear();
  while (!controls_.empty() && dice_.Chance(haste_)) Touch(Choose());
}

void Hands::LookAtScreen() {
  // The flag is cleared only once the loading is over, so the search for canvases runs once per
  // loading. Other looks reuse the handles, and those that have become empty are skipped below.
  if (!stage_.IsLoading() && std::exchange(hasSeenLoading_, false)) {
    const auto canvases = stage_.device->scenes().FindAll<engine::Canvas>();
    canvases_.assign(canvases.begin(), canvases.end());
  }
  windowChanges_ = stage_.windowChanges;
  controls_.clear();
  for (const auto& canvas : canvases_) {
    if (canvas)
      std::ranges::move(touch_screen::ReachableOn(*stage_.device, *canvas), std::back_inserter(controls_));
  }
}

bool Hands::Do(Face& face) {
  if (windowChanges_ != stage_.windowChanges) LookAtScreen();
  const Control* pad = Find("TouchpadView");
  if (!pad) return false;
  const engine::SceneObject& eye = engine::Camera::Main()->object();
  const Vector3 way = face.point - eye.position();
  // The first is the turn about the vertical, the second the difference in tilt: from an eye at 90
  // degrees to Up to a point at 60 it is 30 degrees, or 375 pixels.
  const Vector2 degrees{SignedAngle(Level(eye.forward()), Level(way), Vector3::Up),
                        Angle(Vector3::Up, eye.forward()) - Angle(Vector3::Up, way)};
  Start("turns to " + face.point.ToString(),
        {pad->point, pad->point + degrees * (1 / DegreesPerPixel), 1, 2});
  pauseFrames_ = 1;
  if (--face.turnsLeft == 0) errand_.pop_front();
  return true;
}

bool Hands::Do(const Press& press) {
  if (windowChanges_ != stage_.windowChanges || !Find(press.control)) LookAtScreen();
  const Control* control = Find(press.control);
  if (!control) return false;
  Start("taps " + control->name, {control->point, control->point, 0, 1});
  pauseFrames_ = 2;
  errand_.pop_front();
  return true;
}

bool Hands::Do(const Wait& wait) {
  // Wait{2} gives 60 frames, and the step stays at the front as Wait{0}. It is popped only when
  // Begin comes to it again after the pause, so HaveErrand holds until then.
  pauseFrames_ = static_cast<int>(wait.seconds * 30);
  errand_.front() = Wait{0};
  if (pauseFrames_ == 0) errand_.pop_front();
  return true;
}

const Control& Hands::Choose() {
  // Cells that hold something are worth more than empty ones.
  const auto share = [](const Control& control) {
    return control.caption.empty() || control.caption == "CellLocked" ? 1.0f : 6.0f;
  };
  std::map<std::string_view, float> shares;
  for (const Control& control : controls_) shares[KindOf(control)] += share(control);
  std::vector<float> weights;
  for (const Control& control : controls_) {
    // Dividing by the kind's sum gives a whole kind its weight, however many cells it has. With 2
    // full and 18 empty "Bag " cells the sum is 30, so a full one weighs 5 * 6 / 30 = 1 and an
    // empty one 1/6.
    weights.push_back(WeightOf(KindOf(control)) * share(control) / shares[KindOf(control)]);
    if (touchesInWindows_ > Patience && control.name.find("Close") != control.name.npos) weights.back() *= 10;
  }
  return controls_[dice_.ByWeight(weights)];
}

void Hands::Touch(const Control& control) {
  const std::string name = control.caption.empty() ? control.name : control.name + ": " + control.caption;
  const Vector2 point = control.point;
  const bool isForDragging = control.name == "Stick" || control.name == "TouchpadView";
  const bool isCell = KindOf(control) != control.name;

  enum { Tap, Hold, DragToControl, DragAway };
  // A plain button is tapped with 20 of 24; a cell has 12 of 35 for a drag to a chosen control;
  // the stick and the touchpad have 20 of 25 for a drag away.
  switch (dice_.ByWeight(
      {isForDragging ? 2.0f : 20.0f, 2, isCell ? 12.0f : 1.0f, isForDragging ? 20.0f : 1.0f})) {
    case Tap:
      return Start("taps " + name, {point, point, 0, dice_.Between(0, 1)});
    case Hold:
      return Start("holds " + name, {point, point, 0, dice_.Between(5, 50)});
    case DragToControl: {
      const Control& target = Choose();
      const int moveFrames = dice_.Between(1, 5);
      return Start(fmt::format("drags {} to {}", name, target.name),
                   {point, target.point, moveFrames, moveFrames + dice_.Between(0, 6)});
    }
    case DragAway: {
      const Vector2 way{dice_.Between(-500.0f, 500.0f), dice_.Between(-300.0f, 300.0f)};
      const int moveFrames = dice_.Between(1, 5);
      return Start(fmt::format("drags {} by {:.0f} {:.0f}", name, way.x, way.y),
                   {point, point + way, moveFrames, moveFrames + dice_.Between(0, 40)});
    }
  }
}

void Hands::Start(const std::string& what, const Gesture& gesture) {
  const auto free = std::ranges::find_if(fingers_, [](const auto& finger) { return !finger; });
  // With all fingers down the touch is dropped and leaves nothing in the tally or the trail.
  if (free == fingers_.end()) return;
  *free = gesture;
  ++stage_.tally["touches"];
  stage_.Note(fmt::format("finger {} {}", free - fingers_.begin(), what));
}

const Control* Hands::Find(std::string_view words) const {
  const auto found = std::ranges::find_if(controls_, [&](const Control& control) {
    return control.name.ends_with(words) || control.caption.starts_with(words);
  });
  return found == controls_.end() ? nullptr : &*found;
}

}  // namespace random_play
