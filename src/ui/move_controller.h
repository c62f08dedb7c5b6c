#pragma once

#include "types/maths.h"

namespace Game::Ui::Input {

// The stick with which the player walks.
struct IMoveController {
  virtual ~IMoveController() = default;
  // Right and forward; no longer than 1.
  virtual types::Vector2 Velocity() const = 0;
  virtual void OnJumpComplete() = 0;
};

}  // namespace Game::Ui::Input
