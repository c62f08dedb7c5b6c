/*
 * Keeps views in a row, and differs by kind in what becomes of a view that is removed. Create and
 * Resize take a view from NewView or the pool and give it to Present; OnViewCreated appends it, so
 * an index follows the order of arrival. Remove destroys the view in the list and static
 * collections, while the pooled one moves views between views_ and pool_.
 */
#pragma once

#include "windows/collections/collection.h"

// Collections that keep their views in a row.
namespace SimpleUi {
inline namespace Abstracts {

template <class TView>
class UiListCollectionBase : public Extends<UiCollectionBase<TView>, IUiListCollectionBase<TView>> {
 public:
  TView& operator[](int index) const override { return *detail::At(this->views_, index); }
  void Remove(TView& view) override { RemoveAt(detail::IndexOf(this->views_, view)); }
  // The view leaves the row before it is destroyed, and those behind it move down by one index.
  void RemoveAt(int index) override { detail::TakeAt(this->views_, index)->Destroy(); }
  void Clear() override { detail::DestroyAll(this->views_); }

 protected:
  void OnViewCreated(TView& view) override {
    UiCollectionBase<TView>::OnViewCreated(view);
    this->views_.emplace_back(&view);
  }
};

template <class TView, class... Params>
class UiListCollection : public Extends<UiListCollectionBase<TView>, IUiListCollection<TView, Params...>> {
 public:
  TView& Create(Params... params) override {
    return this->Present(this->NewView(), std::forward<Params>(params)...);
  }
};

// Grows at its end; when it shrinks, the oldest views go.
template <class TView>
class UiResizableListCollection
    : public Extends<UiListCollectionBase<TView>, IUiResizableListCollectionBase<TView>> {
 public:
  // From 5 views to 3, RemoveAt(0) runs twice and the view that was at index 2 becomes the first.
  // New views are presented without parameters.
  void Resize(int size) override {
    while (this->Count() < size) this->Present(this->NewView());
    while (this->Count() > size) this->RemoveAt(0);
  }
};

// For views that come and go often: it destroys none, and uses those again first that it hid first.
template <class TView>
class UiPooledCollectionBase : public Extends<UiCollectionBase<TView>, IUiPooledCollectionBase<TView>> {
 public:
  // The handle is held in taken while the view is in neither list. OnDespawn thus runs on a hidden
  // view that GetFromPool cannot hand out yet.
  void Despawn(TView& view) override {
    engine::Handle<TView> taken = detail::TakeAt(this->views_, detail::IndexOf(this->views_, view));
    view.Hide();
    OnDespawn(view);
    pool_.push_back(std::move(taken));
  }
  // Despawn takes the view out of views_, which ends the loop; going from the front, it fills the
  // pool in row order.
  void Clear() override {
    while (!this->views_.empty()) Despawn(*this->views_.front());
  }

 protected:
  TView& GetFromPool() { return pool_.empty() ? this->NewView() : *detail::TakeAt(pool_, 0); }

  void OnViewCreated(TView& view) override {
    UiCollectionBase<TView>::OnViewCreated(view);
    this->views_.emplace_back(&view);
  }
  virtual void OnDespawn(TView& /*view*/) {}

 private:
  detail::Views<TView> pool_;
};

template <class TView, class... Params>
class UiPooledCollection
    : public Extends<UiPooledCollectionBase<TView>, IUiPooledCollection<TView, Params...>> {
 public:
  TView& Create(Params... params) override {
    return this->Present(this->GetFromPool(), std::forward<Params>(params)...);
  }
};

// Of views that are laid out in the template. Clear only forgets them.
template <class TView>
class UiStaticCollection : public Extends<engine::Component, IUiStaticCollection<TView>> {
 public:
  std::vector<engine::Handle<TView>> Views;

  std::span<const engine::Handle<TView>> Items() const override { return Views; }
  TView& operator[](int index) const override { return *detail::At(Views, index); }
  void Remove(TView& view) override { RemoveAt(detail::IndexOf(Views, view)); }
  void RemoveAt(int index) override { detail::TakeAt(Views, index)->Destroy(); }
  void Clear() override { Views.clear(); }

  RECORD(UiStaticCollection, (Views))
};

}  // namespace Abstracts
}  // namespace SimpleUi
