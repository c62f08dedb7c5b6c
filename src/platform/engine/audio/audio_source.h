#pragma once

#include <memory>
#include <utility>

#include "engine/content/assets.h"
#include "engine/objects/component.h"

namespace engine {

// A place in the scene that sounds come from.
class AudioSource final : public Component {
 public:
  const std::shared_ptr<AudioClip>& clip() const { return clip_; }
  void clip(std::shared_ptr<AudioClip> clip) { clip_ = std::move(clip); }

  RECORD(AudioSource, (clip_))

 private:
  std::shared_ptr<AudioClip> clip_;
};

}  // namespace engine
