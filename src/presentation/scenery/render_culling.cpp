/*
 * Draws scenery only while the target is inside its radius. The start hides each renderable; the
 * updates then compare distances from the target, but only after it has moved far enough since the
 * last decision. SetActive passes on real changes alone, so renderers are touched just when a
 * renderable crosses its radius.
 */
#include "presentation/scenery/render_culling.h"

#include "core/utils/device/platform.h"
#include "engine/debug/gizmos.h"
#include "engine/device/device.h"

namespace Game::Optimization::RenderDisabler {

void ARenderableBehaviour::SetActive(bool isRendered) {
  if (isRendered == isRendered_) return;
  isRendered_ = isRendered;
  if (isRendered)
    RenderEnable();
  else
    RenderDisable();
}

void MeshRenderableBehaviour::EnableRenderers(bool enabled) {
  for (const auto& renderer : renderers) {
    if (renderer) renderer->enabled(enabled);
  }
}

void RenderDisableBehaviour::OnStart() {
  for (const auto& renderable : renderables) {
    if (renderable) renderable->SetActive(false);
  }
}

void RenderDisableBehaviour::OnUpdate() {
  if (!target_) return;
  const types::Vector3 position = target_->position();
  // On a skipped frame previousPosition_ stays put, so small steps add up: with an offset of 25, a
  // total move of 4 units (16) is skipped and one of 5 (25) is not.
  if ((position - previousPosition_).SquaredLength() < static_cast<float>(sqrExecutionOffset)) return;
  previousPosition_ = position;
  for (const auto& renderable : renderables) {
    if (!renderable) continue;
    const float radius = renderable->Radius();
    // Squares on both sides spare the square root. At exactly the radius a renderable is hidden,
    // so one of radius 0 never shows.
    renderable->SetActive((renderable->Position() - position).SquaredLength() < radius * radius);
  }
}

void RenderDisableBehaviour::OnGizmos() {
  if (!::Utils::PlatformUtils::IsEditor()) return;
  engine::Gizmos& gizmos = engine::Device::Current().Part<engine::Gizmos>();
  gizmos.color(types::Color::Yellow);
  for (const auto& renderable : renderables) {
    if (renderable) gizmos.DrawWireSphere(renderable->Position(), renderable->Radius());
  }
}

}  // namespace Game::Optimization::RenderDisabler
