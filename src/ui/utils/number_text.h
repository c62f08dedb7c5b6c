#pragma once

#include <string>

#include "engine/device/device.h"
#include "types/text.h"

namespace Game::Ui {

// As it is written in the phone's language.
inline std::string LocalNumberText(float number) {
  return types::NumberText(number, engine::Device::Current().settings().language);
}

}  // namespace Game::Ui
