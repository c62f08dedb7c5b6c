#pragma once

#include <string>

#include "tween/tween.h"

namespace engine {
class Text;
}

namespace tween {

// Types a text over the one that the widget, its target, shows when the tween begins to move: letter by
// letter from the left. Tags such as <b> are no letters; they are never cut, and none is left open.
Tween Type(engine::Text& widget, std::string text, float duration);

}  // namespace tween
