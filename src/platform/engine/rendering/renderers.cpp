/*
 * Keeps an own copy beside the shared material: asking to change it makes one, giving a new asset
 * or null drops it.
 */
#include "engine/rendering/renderers.h"

namespace engine {

const std::shared_ptr<Material>& Renderer::material() {
  if (!own_ && material_) own_ = material_->Copy();
  return own_;
}

void Renderer::material(std::shared_ptr<Material> material) {
  if (material && material->IsCopy()) {
    own_ = std::move(material);
  } else {
    material_ = std::move(material);
    own_ = nullptr;
  }
}

}  // namespace engine
