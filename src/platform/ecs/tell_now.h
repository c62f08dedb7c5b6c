#pragma once

#include "ecs/listeners.h"

namespace ecs {

// Calls the listeners in their order at once, with no event: for a value that was written in place and cannot
// wait. They must not subscribe to this list or leave it meanwhile.
template <class Listener, class Tell>
void TellNow(const ListenerList<Listener>& listeners, Tell tell) {
  for (std::size_t index = 0; index < listeners.size(); ++index) {
    if (Listener* const listener = listeners[index]) tell(*listener);
  }
}

}  // namespace ecs
