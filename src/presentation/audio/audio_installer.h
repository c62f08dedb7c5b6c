#pragma once

#include <memory>
#include <vector>

#include "engine/content/assets.h"
#include "inject/context.h"
#include "types/field_limits.h"

namespace MvUtils::MvAudio {

// Gives a scene its music, its effects, and the clicks of its buttons and of the project's.
class AudioInstaller final : public inject::Installer {
 public:
  // With MvAudioSources on its root.
  std::shared_ptr<engine::Template> audioSources;
  std::vector<std::shared_ptr<engine::AudioClip>> Tracks;

  void InstallBindings(inject::Container& container) override;

  RECORD(AudioInstaller, (audioSources, types::Required{}), (Tracks, types::NotEmpty{}, types::Required{}))
};

}  // namespace MvUtils::MvAudio
