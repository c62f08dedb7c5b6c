#pragma once

#include <memory>
#include <utility>
#include <vector>

#include "ecs/entity.h"
#include "ecs/entity_set.h"

namespace ecs {

// A list of entities for the time of a block, from a pool that the whole process shares: it starts empty and
// costs no allocation once the pool is warm.
template <class E>
class PooledList {
 public:
  PooledList() {
    if (spare_.empty()) {
      list_ = std::make_unique<std::vector<E*>>();
    } else {
      list_ = std::move(spare_.back());
      spare_.pop_back();
    }
  }
  explicit PooledList(const Entities<E>& entities) : PooledList() { entities.CopyTo(*list_); }
  PooledList(const PooledList&) = delete;
  PooledList& operator=(const PooledList&) = delete;
  ~PooledList() {
    list_->clear();
    spare_.push_back(std::move(list_));
  }

  std::vector<E*>& operator*() const { return *list_; }
  std::vector<E*>* operator->() const { return list_.get(); }
  auto begin() const { return list_->begin(); }
  auto end() const { return list_->end(); }

 private:
  static inline std::vector<std::unique_ptr<std::vector<E*>>> spare_;

  std::unique_ptr<std::vector<E*>> list_;
};

// The members that a set had, retained for the time of a block: one that is destroyed meanwhile stays empty
// and does not come back as another.
template <class E>
class RetainedList {
 public:
  explicit RetainedList(const Entities<E>& entities) : list_(entities) {
    for (E* entity : list_) entity->Retain();
  }
  ~RetainedList() {
    for (E* entity : list_) entity->Release();
  }

  const std::vector<E*>& operator*() const { return *list_; }
  const std::vector<E*>* operator->() const { return &*list_; }
  auto begin() const { return list_->cbegin(); }
  auto end() const { return list_->cend(); }

 private:
  PooledList<E> list_;
};

template <class E>
class Group;

// What the set holds now, to be walked while its members change: for (GameEntity* entity : ecs::Copy(group_))
// …
template <class E>
RetainedList<E> Copy(const Entities<E>& entities) {
  return RetainedList<E>(entities);
}
template <class E>
RetainedList<E> Copy(const Group<E>& group) {
  return RetainedList<E>(group.entities());
}

}  // namespace ecs
