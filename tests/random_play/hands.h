#pragma once

#include <array>
#include <variant>

#include "stage.h"
#include "touch_screen/screen.h"

namespace random_play {

// The steps of an errand.
struct Face {
  types::Vector3 point;
  // The camera swings around the player, so each turn changes the angle that is left.
  int turnsLeft = 3;
};
struct Press {
  // The end of the control's name, or the beginning of its caption.
  std::string control;
};
struct Wait {
  float seconds;
};
using Step = std::variant<Face, Press, Wait>;

// Taps, holds and drags at random, with up to three fingers at once. They last as long as one device.
class Hands {
 public:
  explicit Hands(Stage& stage) : stage_(stage), dice_(stage.dice) {}

  // Before each frame.
  void Move();
  // Left to chance, they would hardly ever hit anything. They go through these steps until one cannot be
  // done, and now and then do something else in between.
  void Run(std::deque<Step> errand) { errand_ = std::move(errand); }
  bool HaveErrand() const { return !errand_.empty(); }
  // For how long they have found nothing to touch.
  double IdleSeconds() const { return stage_.seconds - lastTouch_; }

 private:
  struct Gesture {
    types::Vector2 from, to;
    // It moves in the first ones and then holds. With none, it is pressed and released within one frame.
    int moveFrames = 0, frames = 0;
    int frame = 0;
  };

  void Begin();
  void LookAtScreen();
  // False when the step cannot be done.
  bool Do(Face& face);
  bool Do(const Press& press);
  bool Do(const Wait& wait);
  const touch_screen::Control& Choose();
  void Touch(const touch_screen::Control& control);
  void Start(const std::string& what, const Gesture& gesture);
  const touch_screen::Control* Find(std::string_view words) const;

  Stage& stage_;
  Dice& dice_;
  // How readily another finger joins in. Most faults need two touches in one frame, most errands need calm.
  float haste_ = dice_.Chance(0.4f) ? 0.5f : 0.05f;
  std::array<std::optional<Gesture>, 3> fingers_;
  int pauseFrames_ = 0;
  double lastTouch_ = stage_.seconds;
  // The reachable ones, as last seen. A hasty finger goes to where one has been.
  std::vector<touch_screen::Control> controls_;
  int windowChanges_ = 0;
  std::vector<engine::Handle<engine::Canvas>> canvases_;
  bool hasSeenLoading_ = true;
  std::deque<Step> errand_;
  // Since the HUD was alone.
  int touchesInWindows_ = 0;
};

}  // namespace random_play
