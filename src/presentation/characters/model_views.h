/*
 * Gives a model's animator and renderers to whoever wears it, in one of two ways: from recorded
 * fields, or by a search of the model's own object. Both answer through the same overrides, so the
 * wearer need not know which kind it has.
 */
#pragma once

#include "engine/animation/animator.h"
#include "engine/rendering/renderers.h"
#include "presentation/model_view.h"

namespace Ecs::Views::Linkable::Impl::Characters {

class PlayerModelView final : public Ai::AModelView {
 public:
  engine::Handle<engine::Animator> Animator() override { return animator_; }
  const std::vector<engine::Handle<engine::Renderer>>& Renderers() override { return renderers_; }

  RECORD(PlayerModelView, (animator_), (renderers_))

 private:
  engine::Handle<engine::Animator> animator_;
  std::vector<engine::Handle<engine::Renderer>> renderers_;
};

// Finds its animator and renderers when it is first asked.
class ZombieModelView final : public Ai::AModelView {
 public:
  engine::Handle<engine::Animator> Animator() override {
    Initialize();
    return cachedAnimator_;
  }
  const std::vector<engine::Handle<engine::Renderer>>& Renderers() override {
    Initialize();
    return cachedRenderers_;
  }

 private:
  void Initialize() {
    // The flag is set before the search, so the search runs once even if it finds nothing. Parts
    // added to the model later are not picked up.
    if (std::exchange(wasInitialized_, true)) return;
    // The animator is sought on this object itself, the renderers down through its children.
    cachedAnimator_ = object().Get<engine::Animator>();
    const auto renderers = object().GetAllInChildren<engine::Renderer>();
    cachedRenderers_.assign(renderers.begin(), renderers.end());
  }

  bool wasInitialized_ = false;
  engine::Handle<engine::Animator> cachedAnimator_;
  std::vector<engine::Handle<engine::Renderer>> cachedRenderers_;
};

}  // namespace Ecs::Views::Linkable::Impl::Characters
