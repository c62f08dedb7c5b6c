#pragma once

#include <vector>

namespace MvUtils {

// Items under keys, one under each.
template <class Key, class Item>
struct IRepository {
  virtual ~IRepository() = default;
  virtual std::vector<Item> GetAllItems() const = 0;
  // A DuplicateKeyError when the key is taken.
  virtual void Add(Key key, Item item) = 0;
  // A KeyNotFoundError when there is none.
  virtual Item Get(Key key) const = 0;
  virtual bool HasItem(Key key) const = 0;
  // Does nothing when there is none.
  virtual void Update(Key key, Item item) = 0;
  // A KeyNotFoundError when there is none.
  virtual void Delete(Key key) = 0;
};

}  // namespace MvUtils
