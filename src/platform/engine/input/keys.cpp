/*
 * Gathers presses and mouse movement as they arrive and hands them over once a frame, so that
 * readers see one unchanging state.
 */
#include "engine/input/keys.h"

#include <utility>

#include "engine/device/device.h"

namespace engine {

Keys::Keys(Device& device) : hook_(device.frame().On(Moment::Input, [this] { BeginFrame(); })) {}

void Keys::Press(Key key) {
  if (down_.test(Index(key))) return;
  down_.set(Index(key));
  pressed_.set(Index(key));
}

void Keys::BeginFrame() {
  wentDown_ = std::exchange(pressed_, {});
  // Without wentDown_, a key released before the frame began would never count as held.
  held_ = down_ | wentDown_;
  mouseAxes_ = std::exchange(moved_, {});
}

}  // namespace engine
