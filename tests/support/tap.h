#pragma once

#include "engine/canvas/pointer.h"
#include "engine/canvas/widgets.h"
#include "engine/device/device.h"

// Touches the screen where the button is, and lets a frame pass. Whatever lies in front gets the touch.
inline void Tap(const engine::Handle<engine::Button>& button) {
  engine::Device& device = engine::Device::Current();
  const types::Vector3 place = button->object().position();
  auto& pointers = device.Part<engine::Pointers>();
  pointers.Press(device.settings().screenSize * 0.5f + types::Vector2{place.x, place.y});
  pointers.Release();
  device.Step();
}
