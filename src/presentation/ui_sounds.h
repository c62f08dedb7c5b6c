#pragma once

#include <string>

// What views say about the sounds of their buttons and toggles.
namespace MvUtils::MvAudio {

// A view with such controls.
struct IMvUiSoundPlayable {
  virtual ~IMvUiSoundPlayable() = default;
};

// On a button or toggle: each click plays this clip.
struct UiSoundAttribute {
  std::string Clip;
};

}  // namespace MvUtils::MvAudio
