#pragma once

#include <initializer_list>
#include <utility>
#include <vector>

#include "engine/content/marked_fields.h"
#include "engine/device/device.h"
#include "engine/objects/scene_object.h"
#include "inject/service.h"

// Parts of views that are there for some players only.
namespace Core::Utils::Ui::Visibility {

// A view whose fields may carry the attribute below.
struct IUiVisibility {
  virtual ~IUiVisibility() = default;
};

// On a view's component: its object is hidden on these platforms and shown on the others. Without any it
// stays as it is.
struct InvisibleAttribute {
  InvisibleAttribute(std::initializer_list<engine::Platform> platforms = {}) : RuntimePlatforms(platforms) {}

  std::vector<engine::Platform> RuntimePlatforms;
};

// Applies that attribute, once.
class VisibilityUiManager final : public Implements<inject::IInitializable> {
 public:
  INJECT(VisibilityUiManager(std::vector<IUiVisibility*> views)) : views_(std::move(views)) {}

  void Initialize() override;

 private:
  std::vector<IUiVisibility*> views_;
};

// The objects behind those public fields of a view that carry the attribute; an ArgumentError when one holds
// no component.
template <class Attribute, class View>
std::vector<std::pair<const Attribute*, engine::SceneObject*>> MarkedParts(View& view) {
  std::vector<std::pair<const Attribute*, engine::SceneObject*>> parts;
  auto& component = dynamic_cast<engine::Component&>(view);
  for (const auto& field : engine::MarkedFields<Attribute>(component)) {
    const auto* const part = dynamic_cast<engine::Component*>(field.object);
    if (!part) {
      throw types::ArgumentError(types::TypeName<Attribute>() + " applies only to scene objects: " +
                                 field.name + " of " + component.Class().type.Name());
    }
    parts.emplace_back(&field.attribute, &part->object());
  }
  return parts;
}

}  // namespace Core::Utils::Ui::Visibility
