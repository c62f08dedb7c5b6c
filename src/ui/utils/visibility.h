#pragma once

#include <initializer_list>
#include <utility>
#include <vector>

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

// The object of the component that a field of the view holds; an ArgumentError when it holds none.
engine::SceneObject& PartIn(engine::Component& view, const types::Field& field, types::TypeToken attribute);

// The objects behind those public fields of a view that carry the attribute.
template <class Attribute, class View>
std::vector<std::pair<const Attribute*, engine::SceneObject*>> MarkedParts(View& view) {
  std::vector<std::pair<const Attribute*, engine::SceneObject*>> parts;
  auto& component = dynamic_cast<engine::Component&>(view);
  const types::RecordType* record = component.Class().fields();
  if (!record) return parts;
  for (const types::Field& field : record->fields()) {
    const Attribute* attribute = field.attributes.Find<Attribute>();
    if (attribute && field.IsPublic())
      parts.emplace_back(attribute, &PartIn(component, field, types::TypeOf<Attribute>()));
  }
  return parts;
}

}  // namespace Core::Utils::Ui::Visibility
