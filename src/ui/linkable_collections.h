#pragma once

#include "types/text.h"
#include "ui/linkable_view.h"
#include "windows/collections/collection.h"

// Collections of views that each show an entity. A screen resizes one, links the view at each position, and
// unlinks them all when it hides.
namespace Ecs::Views::Linkable::Impl::Ui {

template <class TEntity, class TView>
struct IUiLinkableCollection : Implements<SimpleUi::IUiListCollectionBase<TView>> {
  virtual void Resize(int size) = 0;
  // The views stay.
  virtual void UnlinkAll() = 0;
};

template <class TEntity, class TView>
struct IUiLinkableListCollection : Implements<IUiLinkableCollection<TEntity, TView>> {};

template <class TEntity, class TView>
struct IUiLinkableStaticCollection : Implements<IUiLinkableCollection<TEntity, TView>> {};

// What both kinds do alike. A view is unlinked before it is destroyed.
template <class TEntity, class TView>
class ALinkableCollection : public Extends<engine::Component, IUiLinkableCollection<TEntity, TView>>,
                            public virtual inject::Injected {
 public:
  std::span<const engine::Handle<TView>> Items() const override { return items_; }
  TView& operator[](int index) const override { return *SimpleUi::detail::At(items_, index); }

  void UnlinkAll() override {
    for (const auto& view : items_) view->Unlink();
  }
  void Remove(TView& view) override {
    const int index = SimpleUi::detail::IndexOf(items_, view);
    if (index < 0) {
      throw types::ArgumentError(
          types::Format("[{0}] No item in collection {1}", this->Class().type.Name(), view.object().name()));
    }
    RemoveAt(index);
  }
  void RemoveAt(int index) override {
    const engine::Handle<TView> view = SimpleUi::detail::TakeAt(items_, index);
    view->Unlink();
    view->Destroy();
  }
  void Clear() override {
    while (!items_.empty()) RemoveAt(0);
  }

 protected:
  std::vector<engine::Handle<TView>> items_;
};

// Makes its views from a template. It grows at its end; when it shrinks, the newest views go.
template <class TEntity, class TView>
class UiLinkableMonoCollectionBase
    : public Extends<ALinkableCollection<TEntity, TView>, IUiLinkableListCollection<TEntity, TView>> {
 public:
  std::shared_ptr<engine::Template> prefab;
  engine::Handle<engine::SceneObject> collectionRoot;

  void Inject(inject::Container& container) override { container_ = &container; }

  void Resize(int size) override {
    while (this->Count() < size) this->items_.emplace_back(&Create());
    while (this->Count() > size) this->RemoveAt(this->Count() - 1);
  }

  // An empty view below the root, which is not part of the collection.
  virtual TView& Create() {
    TView& view = inject::InstantiateAs<TView>(*container_, *prefab, {.parent = &*collectionRoot});
    view.Reset();
    return view;
  }

  RECORD(UiLinkableMonoCollectionBase, (prefab, types::Required{}), (collectionRoot, types::Required{}))

 private:
  inject::Container* container_ = nullptr;
};

// Of the views that its template lists as "items"; it never makes one.
template <class TEntity, class TView>
class UiStaticLinkableMonoCollectionBase
    : public Extends<ALinkableCollection<TEntity, TView>, IUiLinkableStaticCollection<TEntity, TView>> {
 public:
  void Inject(inject::Container& container) override { Configure(container); }
  void Resize(int /*size*/) override {}

  RECORD(UiStaticLinkableMonoCollectionBase, (items_))

 private:
  using ALinkableCollection<TEntity, TView>::items_;

  // The collection may be injected before its views, which need their services to be reset; so they
  // may be injected twice.
  void Configure(inject::Container& container) {
    for (const auto& view : items_) {
      if (auto* injected = dynamic_cast<inject::Injected*>(&*view)) container.Inject(*injected);
      view->Reset();
    }
  }
};

}  // namespace Ecs::Views::Linkable::Impl::Ui
