#pragma once

// The game itself does not use this.

#include <functional>
#include <map>
#include <memory>
#include <utility>

#include "engine/content/assets.h"
#include "engine/objects/scene_object.h"
#include "inject/container.h"
#include "types/value.h"
#include "windows/binding.h"

namespace Utils::UiPatch {

// The variants of a piece of the UI, of which an installer binds the one that it needs.
template <class TEnum>
class UiPatch {
 public:
  struct Data {
    const inject::Class* Controller;
    const inject::Class* View;
    std::shared_ptr<engine::Template> Prefab;
    // Binds what else the variant needs, before the two. May be missing.
    std::function<void()> Bindings;
  };

  // A DuplicateKeyError when there is such a variant.
  template <class TController, std::derived_from<engine::Component> TView>
  UiPatch& Add(TEnum key, std::shared_ptr<engine::Template> prefab, std::function<void()> bindings = {}) {
    const Data data{&inject::ClassOf<TController>(), &inject::ClassOf<TView>(), std::move(prefab),
                    std::move(bindings)};
    if (!dictionary_.emplace(key, data).second) {
      throw types::DuplicateKeyError("[UiPatch] There is a variant " + types::TextOf(key));
    }
    return *this;
  }

  // A KeyNotFoundError when there is no such variant.
  const Data& GetData(TEnum key) const {
    const auto found = dictionary_.find(key);
    if (found == dictionary_.end()) {
      throw types::KeyNotFoundError("[UiPatch] There is no variant " + types::TextOf(key));
    }
    return found->second;
  }

 private:
  std::map<TEnum, Data> dictionary_;
};

inline namespace UiPatchExtensions {

// Binds the variant's controller, and its view in a new copy of its template. The view starts hidden.
template <class TEnum>
void ApplyUiPatch(inject::Container& container, TEnum key, const UiPatch<TEnum>& patch,
                  engine::SceneObject* parent) {
  const auto& data = patch.GetData(key);
  if (data.Bindings) data.Bindings();
  SimpleUi::BindUiView(container, *data.Controller, *data.View, data.Prefab, parent);
}

}  // namespace UiPatchExtensions
}  // namespace Utils::UiPatch
