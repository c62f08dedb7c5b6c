#pragma once

#include <memory>
#include <vector>

#include "engine/content/assets.h"
#include "inject/context.h"

namespace MvUtils::MvAudio {

// Gives a scene its music, its effects, and the clicks of its buttons and of the project's.
class AudioInstaller final : public inject::Installer {
 public:
  // With MvAudioSources on its root.
  std::shared_ptr<engine::Template> audioSources;
  // At least one.
  std::vector<std::shared_ptr<engine::AudioClip>> Tracks;

  void InstallBindings(inject::Container& container) override;

  RECORD(AudioInstaller, (audioSources, types::Required{}), (Tracks, types::Required{}))
};

}  // namespace MvUtils::MvAudio
