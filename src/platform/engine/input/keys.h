#pragma once

#include <bitset>

#include "engine/device/frame.h"
#include "types/enums.h"
#include "types/maths.h"

namespace engine {

class Device;

// The keys and mouse buttons that controls for developers listen to.
ENUM(Key, (W, 0), (A, 1), (S, 2), (D, 3), (C, 4), (I, 5), (Tab, 6), (MouseLeft, 7), (MouseRight, 8))

struct Cursor {
  // Held in the middle of the screen.
  bool isLocked = false;
  bool isVisible = true;
};

// Keyboard and mouse. One per device: device.Part<Keys>().
class Keys {
 public:
  explicit Keys(Device& device);

  // --- what the game reads; the same throughout a frame
  // Also in the one frame of a key that was pressed and released between two.
  bool IsHeld(Key key) const { return held_[Index(key)]; }
  bool WentDown(Key key) const { return wentDown_[Index(key)]; }
  bool AnyWentDown() const { return wentDown_.any(); }
  // How far the mouse has moved since the last frame: x to the right, y away from the player.
  const types::Vector2& mouseAxes() const { return mouseAxes_; }
  Cursor& cursor() { return cursor_; }

  // --- what the player does; it counts from the next frame on
  // Pressing a key that is down does nothing, nor does releasing one that is up.
  void Press(Key key);
  void Release(Key key) { down_.reset(Index(key)); }
  void MoveMouse(const types::Vector2& way) { moved_ = moved_ + way; }

 private:
  using KeySet = std::bitset<static_cast<std::size_t>(Key::MouseRight) + 1>;

  static std::size_t Index(Key key) { return static_cast<std::size_t>(key); }
  void BeginFrame();

  KeySet down_;
  KeySet pressed_;
  types::Vector2 moved_;

  KeySet held_;
  KeySet wentDown_;
  types::Vector2 mouseAxes_;
  Cursor cursor_;
  Hook hook_;
};

}  // namespace engine
