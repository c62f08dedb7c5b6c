#include "ui/utils/visibility.h"

#include <algorithm>

namespace Core::Utils::Ui::Visibility {

engine::SceneObject& PartIn(engine::Component& view, const types::Field& field, types::TypeToken attribute) {
  const auto* reference = dynamic_cast<const engine::ObjectReferenceType*>(&field.Type());
  engine::Object* held = reference ? reference->Get(field.In(view.Class().record(view))) : nullptr;
  if (const auto* part = dynamic_cast<engine::Component*>(held)) return part->object();
  throw types::ArgumentError(attribute.Name() + " applies only to scene objects: " + field.name + " of " +
                             view.Class().type.Name());
}

void VisibilityUiManager::Initialize() {
  const engine::Platform running = engine::Device::Current().settings().platform;
  for (IUiVisibility* view : views_) {
    for (const auto& [attribute, part] : MarkedParts<InvisibleAttribute>(*view)) {
      const std::vector<engine::Platform>& platforms = attribute->RuntimePlatforms;
      if (!platforms.empty()) part->SetActive(std::ranges::count(platforms, running) == 0);
    }
  }
}

}  // namespace Core::Utils::Ui::Visibility
