#pragma once

// The game itself does not use this.

#include <algorithm>
#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "rx/subject.h"
#include "types/errors.h"

namespace rx {

enum class ListChange { Added, Replaced, Removed, Cleared };

// A list whose changes can be heard: what happened, and at which index (0 when cleared). Told after the fact.
template <class T>
class ObservableList {
 public:
  const Stream<ListChange, int>& Changes() const { return changes_; }

  int Count() const { return static_cast<int>(items_.size()); }
  const T& operator[](int index) const {
    RequirePlace(index, Count() - 1);
    return items_[index];
  }
  auto begin() const { return items_.begin(); }
  auto end() const { return items_.end(); }

  // Of the first element that satisfies the predicate, or -1.
  int FindIndex(const std::function<bool(const T&)>& predicate) const {
    const auto found = std::ranges::find_if(items_, predicate);
    return found == items_.end() ? -1 : static_cast<int>(found - items_.begin());
  }

  void Add(T item) { Insert(Count(), std::move(item)); }
  void Insert(int index, T item) {
    RequirePlace(index, Count());
    items_.insert(items_.begin() + index, std::move(item));
    changes_.Next(ListChange::Added, index);
  }
  void Replace(int index, T item) {
    RequirePlace(index, Count() - 1);
    items_[index] = std::move(item);
    changes_.Next(ListChange::Replaced, index);
  }
  void RemoveAt(int index) {
    RequirePlace(index, Count() - 1);
    items_.erase(items_.begin() + index);
    changes_.Next(ListChange::Removed, index);
  }
  void Clear() {
    items_.clear();
    changes_.Next(ListChange::Cleared, 0);
  }

 private:
  static void RequirePlace(int index, int last) {
    if (index >= 0 && index <= last) return;
    throw types::ArgumentOutOfRangeError("index", std::to_string(index),
                                         "The list has no place " + std::to_string(index));
  }

  std::vector<T> items_;
  Subject<ListChange, int> changes_;
};

}  // namespace rx
