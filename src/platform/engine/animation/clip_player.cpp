/*
 * Nothing is ticked here: a start stores the clip and the scaled clock time, and the rest is
 * worked out from the two when asked.
 */
#include "engine/animation/clip_player.h"

#include <algorithm>

#include "engine/device/device.h"
#include "engine/objects/scene_object.h"

namespace engine {

void ClipPlayer::Play(std::string_view clip) {
  const auto found = std::ranges::find_if(clips_, [&](const auto& own) { return own->name() == clip; });
  if (found == clips_.end())
    throw types::KeyNotFoundError(object().name() + " has no clip '" + std::string(clip) + "'");
  // Comes after the lookup, so an unknown name throws even while the player is disabled.
  if (!IsActiveAndEnabled()) return;
  playing_ = found->get();
  playedAt_ = Device::Current().clock().time();
}

bool ClipPlayer::IsPlaying(std::string_view clip) const {
  if (!playing_ || playing_->name() != clip) return false;
  // A looping clip has no end of its own; it lasts until stopped or replaced.
  return playing_->loops || Device::Current().clock().time() + Clock::Rounding < playedAt_ + playing_->length;
}

void ClipPlayer::OnEnabled() {
  if (playsByItself_ && !clips_.empty()) Play(clips_.front()->name());
}

}  // namespace engine
