#pragma once

#include <span>

#include "engine/objects/object.h"
#include "types/interfaces.h"

// What the collections of rows and cells offer. Params are the arguments that a new view is given.
namespace SimpleUi {
inline namespace Interfaces {

template <class... Params>
struct IParametrizedView {
  virtual ~IParametrizedView() = default;
  // Before the view is shown.
  virtual void Parametrize(Params... params) = 0;
};

template <class TKey>
struct IUniqueView {
  virtual ~IUniqueView() = default;
  virtual TKey Key() const = 0;
};

template <class TView, class... Params>
struct IUiFactory {
  virtual ~IUiFactory() = default;
  // Makes, shows and files a view.
  virtual TView& Create(Params... params) = 0;
};

// A loop over a collection gives the handles of its views, oldest first. It must not add or take out any.
template <class TView>
struct IUiCollectionBase {
  virtual ~IUiCollectionBase() = default;
  virtual std::span<const engine::Handle<TView>> Items() const = 0;
  virtual void Clear() = 0;

  int Count() const { return static_cast<int>(Items().size()); }
  auto begin() const { return Items().begin(); }
  auto end() const { return Items().end(); }
};

// A position or a view that the list does not have is an error. What is removed is destroyed.
template <class TView>
struct IUiListCollectionBase : Implements<IUiCollectionBase<TView>> {
  virtual TView& operator[](int index) const = 0;
  virtual void Remove(TView& view) = 0;
  virtual void RemoveAt(int index) = 0;
};

template <class TView>
struct IUiPooledCollectionBase : Implements<IUiCollectionBase<TView>> {
  // Hides the view and keeps it for a later Create.
  virtual void Despawn(TView& view) = 0;
};

template <class TView>
struct IUiResizableListCollectionBase : Implements<IUiListCollectionBase<TView>> {
  virtual void Resize(int size) = 0;
};

// A key that the collection does not have is an error, unless it says otherwise. What is removed is
// destroyed.
template <class TKey, class TView>
struct IUiUniqueCollectionBase : Implements<IUiCollectionBase<TView>> {
  virtual engine::Handle<TView> operator[](const TKey& key) const = 0;
  virtual void Remove(const TKey& key) = 0;
  virtual bool Contains(const TKey& key) const = 0;
};

template <class TView, class... Params>
struct IUiCollection : Implements<IUiCollectionBase<TView>, IUiFactory<TView, Params...>> {};

template <class TView, class... Params>
struct IUiListCollection : Implements<IUiListCollectionBase<TView>, IUiCollection<TView, Params...>> {};

template <class TView, class... Params>
struct IUiPooledCollection : Implements<IUiPooledCollectionBase<TView>, IUiCollection<TView, Params...>> {};

template <class TKey, class TView, class... Params>
struct IUiUniqueCollection
    : Implements<IUiUniqueCollectionBase<TKey, TView>, IUiCollection<TView, TKey, Params...>> {};

template <class TView>
struct IUiStaticCollection : Implements<IUiListCollectionBase<TView>> {};

template <class TKey, class TView>
struct IUiUniqueStaticCollection : Implements<IUiUniqueCollectionBase<TKey, TView>> {};

}  // namespace Interfaces
}  // namespace SimpleUi
