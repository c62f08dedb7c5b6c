#pragma once

#include <functional>
#include <string>
#include <utility>

#include "core/db/items/objects.h"
#include "engine/content/assets.h"
#include "inject/instantiate_as.h"
#include "inject/memory_pool.h"

namespace Game::Utils::Pools {

// Says of which template a pool's next item is to be made.
struct TemplateChoice {
  // Always that one, which a table must keep.
  static TemplateChoice Of(const engine::Template& original) {
    return {[&original]() -> const engine::Template& { return original; }};
  }

  std::function<const engine::Template&()> Next;
};

template <class View>
class ViewFactory {
 public:
  INJECT(ViewFactory(inject::Container& container, TemplateChoice choice))
      : container_(container), choice_(std::move(choice)) {}

  engine::Handle<View> Create() { return &inject::InstantiateAs<View>(container_, choice_.Next()); }

 private:
  inject::Container& container_;
  TemplateChoice choice_;
};

// The binder takes the arguments of the pool itself.
template <class Pool, class View>
inject::Binder BindViewPool(inject::Container& container, TemplateChoice choice, int initialSize = 0) {
  return inject::BindPool<Pool>(container, initialSize)
      .template ItemsFromFactory<ViewFactory<View>>(
          [&](inject::Binder& factory) { factory.WithArguments(std::move(choice)); });
}

// A pool of another class for one kind of object, which its constructor is told.
template <class Pool, class View>
void BindCustomPool(inject::Container& container, ::Db::EObjectType type) {
  const engine::Template& original = container.Resolve<::Db::Objects::IObjectBase>().Get(type);
  BindViewPool<Pool, View>(container, TemplateChoice::Of(original)).WithArguments(type);
}

// Lets IPrefabPoolService answer for that row of the table of templates.
void BindPrefabPool(inject::Container& container, const std::string& name);

}  // namespace Game::Utils::Pools
