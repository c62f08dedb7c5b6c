#pragma once

#include "types/maths.h"

class ContainerItemEntity;

// The image of a stack that follows the finger.
struct IDragSlotHandler {
  virtual ~IDragSlotHandler() = default;
  // At every movement; the position is one of the world.
  virtual void DrawSlot(const ContainerItemEntity& entity, const types::Vector3& position) = 0;
  virtual void HideSlot() = 0;
};
