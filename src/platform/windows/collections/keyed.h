#pragma once

// The game itself does not use this.

#include "windows/collections/collection.h"

// Collections that file their views under keys. The views are IUniqueView<TKey>.
namespace SimpleUi {
namespace detail {

// The keys of a list of views, in its order.
template <class TKey>
class Keys {
 public:
  bool Contains(const TKey& key) const { return std::ranges::count(keys_, key) > 0; }
  int IndexOf(const TKey& key) const {
    const auto found = std::ranges::find(keys_, key);
    if (found == keys_.end()) throw types::KeyNotFoundError("The collection has no view with this key");
    return static_cast<int>(found - keys_.begin());
  }
  void Add(TKey key) {
    if (Contains(key)) throw types::DuplicateKeyError("The collection has a view with this key already");
    keys_.push_back(std::move(key));
  }
  // Gives the place that it had.
  int Remove(const TKey& key) {
    const int index = IndexOf(key);
    keys_.erase(keys_.begin() + index);
    return index;
  }
  void Clear() { keys_.clear(); }

 private:
  std::vector<TKey> keys_;
};

}  // namespace detail

inline namespace Abstracts {

template <class TKey, class TView>
class UiUniqueCollectionBase : public Extends<UiCollectionBase<TView>, IUiUniqueCollectionBase<TKey, TView>> {
 public:
  engine::Handle<TView> operator[](const TKey& key) const override {
    return detail::At(this->views_, keys_.IndexOf(key));
  }
  bool Contains(const TKey& key) const override { return keys_.Contains(key); }
  void Remove(const TKey& key) override { detail::TakeAt(this->views_, keys_.Remove(key))->Destroy(); }
  void Clear() override {
    keys_.Clear();
    detail::DestroyAll(this->views_);
  }

 protected:
  void OnViewCreated(TView& view) override {
    UiCollectionBase<TView>::OnViewCreated(view);
    keys_.Add(view.Key());
    this->views_.emplace_back(&view);
  }

 private:
  detail::Keys<TKey> keys_;
};

// The view gets the key as its first argument. A second view for a key is an error, raised once it is shown.
template <class TKey, class TView, class... Params>
class UiUniqueCollection
    : public Extends<UiUniqueCollectionBase<TKey, TView>, IUiUniqueCollection<TKey, TView, Params...>> {
 public:
  TView& Create(TKey key, Params... params) override {
    return this->Present(this->NewView(), std::move(key), std::forward<Params>(params)...);
  }
};

// The same, but for a key that it does not have it gives no view instead of an error.
template <class TKey, class TView, class... Params>
class UiUniqueOrderedCollection : public UiUniqueCollection<TKey, TView, Params...> {
 public:
  engine::Handle<TView> operator[](const TKey& key) const override {
    if (!this->Contains(key)) return nullptr;
    return UiUniqueCollectionBase<TKey, TView>::operator[](key);
  }
};

// Of views that are laid out in the template; it files them when its object is first active.
template <class TKey, class TView>
class UiUniqueStaticCollection : public Extends<engine::Component, IUiUniqueStaticCollection<TKey, TView>> {
 public:
  std::vector<engine::Handle<TView>> views;

  void OnCreated() override {
    for (const auto& view : views) {
      keys_.Add(view->Key());
      filed_.push_back(view);
    }
  }

  std::span<const engine::Handle<TView>> Items() const override { return filed_; }
  engine::Handle<TView> operator[](const TKey& key) const override {
    return detail::At(filed_, keys_.IndexOf(key));
  }
  bool Contains(const TKey& key) const override { return keys_.Contains(key); }
  void Remove(const TKey& key) override {
    const engine::Handle<TView> view = detail::TakeAt(filed_, keys_.Remove(key));
    std::erase(views, view);
    view->Destroy();
  }
  void Clear() override {
    keys_.Clear();
    views.clear();
    detail::DestroyAll(filed_);
  }

  RECORD(UiUniqueStaticCollection, (views))

 private:
  detail::Keys<TKey> keys_;
  detail::Views<TView> filed_;
};

}  // namespace Abstracts
}  // namespace SimpleUi
