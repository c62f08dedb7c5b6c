#pragma once

#include <algorithm>
#include <memory>
#include <string>
#include <vector>

#include "engine/content/assets.h"
#include "inject/instantiate_as.h"
#include "windows/collections/interfaces.h"
#include "windows/view.h"

namespace SimpleUi {
namespace detail {

template <class TView>
using Views = std::vector<engine::Handle<TView>>;

template <class TView>
const engine::Handle<TView>& At(const Views<TView>& views, int index) {
  if (index < 0 || index >= std::ssize(views)) {
    throw types::ArgumentOutOfRangeError("index", std::to_string(index),
                                         "The collection has no view at " + std::to_string(index));
  }
  return views[static_cast<std::size_t>(index)];
}

// -1 for a view that is not among them.
template <class TView>
int IndexOf(const Views<TView>& views, TView& view) {
  const auto found = std::ranges::find(views, engine::Handle<TView>(&view));
  return found == views.end() ? -1 : static_cast<int>(found - views.begin());
}

template <class TView>
engine::Handle<TView> TakeAt(Views<TView>& views, int index) {
  engine::Handle<TView> view = At(views, index);
  views.erase(views.begin() + index);
  return view;
}

template <class TView>
void DestroyAll(Views<TView>& views) {
  for (const auto& view : std::exchange(views, {})) view->Destroy();
}

}  // namespace detail

inline namespace Abstracts {

// Makes views from a template and puts them below a root. A screen derives a class without code from one of
// the families, registers it as a component and puts it into its view's template:
//
//   class RankCollection final : public SimpleUi::UiListCollection<RankView> {};
//   {"class": "RankCollection", "prefab": "RankView", "collectionRoot": "Rows"}
template <class TView>
class UiCollectionBase : public Extends<engine::Component, IUiCollectionBase<TView>>,
                         public virtual inject::Injected {
 public:
  std::shared_ptr<engine::Template> prefab;
  engine::Handle<engine::SceneObject> collectionRoot;

  std::span<const engine::Handle<TView>> Items() const override { return views_; }
  void Inject(inject::Container& container) override { container_ = &container; }

  RECORD(UiCollectionBase, (prefab, types::Required{}), (collectionRoot, types::Required{}))

 protected:
  TView& NewView() { return inject::InstantiateAs<TView>(*container_, *prefab); }

  // Gives the view its arguments, if there are any, and then its place.
  template <class... Params>
  TView& Present(TView& view, Params&&... params) {
    if constexpr (sizeof...(Params) > 0) view.Parametrize(std::forward<Params>(params)...);
    OnViewCreated(view);
    return view;
  }

  // Overriders call this one first.
  virtual void OnViewCreated(TView& view) {
    view.SetParent(*collectionRoot);
    view.Show();
  }

  detail::Views<TView> views_;

 private:
  inject::Container* container_ = nullptr;
};

}  // namespace Abstracts
}  // namespace SimpleUi
