#pragma once

#include <algorithm>
#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "inject/container.h"
#include "types/errors.h"

namespace inject {

// Item is what holds one item: a shared_ptr, or a handle for a scene component.
template <class Item>
struct IMemoryPool {
  virtual ~IMemoryPool() = default;
  // The item that came back last, or a new one. Items that were destroyed meanwhile are forgotten.
  virtual Item Spawn() = 0;
  // An InvalidOperationError when the pool has the item already.
  virtual void Despawn(const Item& item) = 0;
  // Makes or destroys items until so many lie ready: 0 or more.
  virtual void Resize(int inactive) = 0;
};

// Keeps items for reuse. Subclasses override the hooks and call their base first. See BindPool.
template <class Item>
class MemoryPool : public Implements<IMemoryPool<Item>> {
 public:
  Item Spawn() override {
    while (!inactive_.empty() && !inactive_.back()) inactive_.pop_back();
    if (inactive_.empty()) AddInactive();
    Item item = std::move(inactive_.back());
    inactive_.pop_back();
    OnSpawned(item);
    return item;
  }

  void Despawn(const Item& item) override {
    if (std::find(inactive_.begin(), inactive_.end(), item) != inactive_.end()) {
      throw types::InvalidOperationError("An item was returned to its pool twice: " +
                                         types::TypeName<Item>());
    }
    inactive_.push_back(item);
    OnDespawned(item);
  }

  void Resize(int inactive) override {
    if (inactive < 0) {
      throw types::ArgumentOutOfRangeError("inactive", std::to_string(inactive), "No pool is that small");
    }
    std::erase_if(inactive_, [](const Item& item) { return !item; });
    while (std::ssize(inactive_) < inactive) AddInactive();
    while (std::ssize(inactive_) > inactive) {
      const Item item = std::move(inactive_.back());
      inactive_.pop_back();
      OnDestroyed(item);
    }
  }

  // Done by whoever makes the pool, before anybody uses it.
  void SetSource(std::function<Item()> make) { make_ = std::move(make); }

 protected:
  virtual void OnCreated(const Item& /*item*/) {}
  virtual void OnSpawned(const Item& /*item*/) {}
  virtual void OnDespawned(const Item& /*item*/) {}
  // The pool lets go of it.
  virtual void OnDestroyed(const Item& /*item*/) {}

 private:
  void AddInactive() {
    Item item = make_();
    OnCreated(item);
    inactive_.push_back(std::move(item));
  }

  std::function<Item()> make_;
  std::vector<Item> inactive_;
};

// Binds a pool, and says where its items come from: unless told, from the constructor of their class.
template <class Pool>
class PoolBinder : public SourceBinder<Pool> {
  using Item = decltype(std::declval<Pool&>().Spawn());
  using Element = std::remove_reference_t<decltype(*std::declval<Item&>())>;

 public:
  PoolBinder(Container& container, int initialSize)
      : SourceBinder<Pool>(container.BindInterfaces<Pool>()), items_(this->AddHelper(ClassOf<Element>())) {
    this->Cached();
    this->SetWhenMade([items = items_, initialSize](void* object) {
      Pool& pool = *static_cast<Pool*>(object);
      pool.SetSource([items]() mutable { return items.template Get<Item>(); });
      pool.Resize(initialSize);
    });
  }

  // The component in a new copy of the template.
  PoolBinder& ItemsFromTemplate(std::shared_ptr<engine::Template> original) {
    items_.FromTemplate(std::move(original));
    return *this;
  }
  // What Create() of a factory object returns. The options can give the factory arguments.
  template <class Factory>
  PoolBinder& ItemsFromFactory(const std::function<void(Binder&)>& options = nullptr) {
    items_.template FromFactory<Factory>(options);
    return *this;
  }

 private:
  SourceBinder<Element> items_;
};

// Binds the pool under all its interfaces, as one object that has so many items ready when it is made.
template <class Pool>
PoolBinder<Pool> BindPool(Container& container, int initialSize = 0) {
  return {container, initialSize};
}

}  // namespace inject
