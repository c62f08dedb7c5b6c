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

}  // namespace Ecs::Views::Linkable::Impl::Characters
