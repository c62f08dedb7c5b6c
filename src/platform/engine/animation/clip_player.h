#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/content/assets.h"
#include "engine/objects/component.h"

namespace engine {

class AnimationClip final : public Asset {
 public:
  // In seconds.
  float length = 1;
  bool loops = false;

  RECORD(AnimationClip, (length), (loops))
};

// Plays one of its clips at a time, in scaled seconds: for what is too simple to need an animator. It stops
// when it is disabled.
class ClipPlayer final : public Component {
 public:
  // From its start. A KeyNotFoundError when it has no clip of that name.
  void Play(std::string_view clip);
  void Stop() { playing_ = nullptr; }
  bool IsPlaying(std::string_view clip) const;

  void OnEnabled() override;
  void OnDisabled() override { Stop(); }

  RECORD(ClipPlayer, (clips_), (playsByItself_))

 private:
  std::vector<std::shared_ptr<AnimationClip>> clips_;
  // Its first clip, whenever it is enabled.
  bool playsByItself_ = false;
  const AnimationClip* playing_ = nullptr;
  double playedAt_ = 0;
};

}  // namespace engine
