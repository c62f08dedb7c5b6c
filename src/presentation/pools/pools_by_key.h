#pragma once

#include <functional>
#include <map>
#include <vector>

#include "types/errors.h"
#include "types/text.h"

namespace Game::Utils::Pools {

// The pools that a container has of one kind, each under what it is for.
template <class Key, class Pool>
class PoolsByKey {
 public:
  // A DuplicateKeyError when two share their key.
  template <class KeyOf>
  PoolsByKey(const std::vector<Pool*>& pools, KeyOf keyOf) {
    for (Pool* pool : pools) {
      const Key& key = std::invoke(keyOf, *pool);
      if (!pools_.emplace(key, pool).second)
        throw types::DuplicateKeyError(types::Format("There are two pools for {0}", key));
    }
  }

  // Null when there is none.
  Pool* Find(const auto& key) const {
    const auto found = pools_.find(key);
    return found == pools_.end() ? nullptr : found->second;
  }
  Pool& Get(const Key& key) const {
    if (Pool* pool = Find(key)) return *pool;
    throw types::KeyNotFoundError(types::Format("There is no pool for {0}", key));
  }

 private:
  std::map<Key, Pool*, std::less<>> pools_;
};

}  // namespace Game::Utils::Pools
