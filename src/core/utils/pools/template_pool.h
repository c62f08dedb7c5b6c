#pragma once

#include <ranges>
#include <vector>

#include "core/utils/scene/named_objects.h"
#include "engine/objects/instantiate.h"

namespace MvUtils {

// Copies of one scene object for a screen that shows many short-lived items. A shown copy is in use, a hidden
// one is free; showing and hiding are the active state of its object.
template <std::derived_from<engine::Component> T>
class TemplatePool {
 public:
  // Hides the original, which is never handed out.
  TemplatePool(T& original, engine::SceneObject& parent, int capacity)
      : original_(&original), parent_(&parent) {
    original.object().SetActive(false);
    for (int i = 0; i < capacity; ++i) AddCopy();
  }

  // Gives a hidden copy for the caller to show, or, when all are in use, a new one that is shown already.
  T& GetFirstAvailable() {
    if (const auto copy = CollectionExtensions::GetFirstInactiveOrNull(copies_)) return *copy;
    T& copy = AddCopy();
    copy.object().SetActive(true);
    return copy;
  }

  // Hides the copy; what is none of the pool's stays as it is.
  void Release(T& copy) {
    if (std::ranges::find(copies_, engine::Handle<T>(&copy)) != copies_.end()) copy.object().SetActive(false);
  }
  void ReleaseAll() {
    for (const auto& copy : copies_) copy->object().SetActive(false);
  }
  void SetAllToScaleOne() {
    for (const auto& copy : copies_) copy->object().localScale(types::Vector3::One);
  }

  // The shown copies in the order in which they were made. Each step looks anew; the pool must not grow
  // meanwhile.
  auto GetActiveTemplates() const {
    return copies_ | std::views::filter([](const auto& copy) { return copy->object().ActiveSelf(); }) |
           std::views::transform([](const auto& copy) -> T& { return *copy; });
  }

 private:
  T& AddCopy() { return *copies_.emplace_back(&engine::Instantiate(*original_, {.parent = parent_.Get()})); }

  engine::Handle<T> original_;
  engine::Handle<engine::SceneObject> parent_;
  std::vector<engine::Handle<T>> copies_;
};

}  // namespace MvUtils
