#pragma once

#include <algorithm>
#include <cstddef>
#include <memory>
#include <utility>
#include <vector>

namespace ecs {

// A list of pointers that may change while it is walked. A walk goes by position: what is put in behind it is
// still visited, what is taken out before its turn is not, and nobody is skipped or visited twice. What is
// taken out during a walk stays alive until the walk ends. Weak references to what is destroyed are passed
// over.
template <class Pointer>
class LiveList {
 public:
  std::size_t size() const { return items_.size(); }
  bool empty() const { return items_.empty(); }
  const Pointer& operator[](std::size_t index) const { return items_[index]; }

  void Add(Pointer item) {
    if constexpr (IsWeak) {
      if (!walks_) std::erase_if(items_, [](const Pointer& held) { return held.IsFreed(); });
    }
    items_.push_back(std::move(item));
  }

  void Insert(std::size_t index, Pointer item) {
    items_.insert(items_.begin() + static_cast<std::ptrdiff_t>(index), std::move(item));
    for (Walk* walk = walks_; walk; walk = walk->outer) walk->next += index < walk->next;
  }

  // The first occurrence; false when there is none.
  template <class T>
  bool Remove(const T* item) {
    const auto found = std::ranges::find_if(items_, [item](const Pointer& held) {
      if constexpr (IsWeak)
        return held.Is(item);
      else
        return std::to_address(held) == item;
    });
    if (found == items_.end()) return false;
    const auto index = static_cast<std::size_t>(found - items_.begin());
    if (walks_) removed_.push_back(std::move(*found));
    items_.erase(found);
    for (Walk* walk = walks_; walk; walk = walk->outer) walk->next -= index < walk->next;
    return true;
  }

  void Clear() {
    for (Walk* walk = walks_; walk; walk = walk->outer) walk->next = 0;
    if (walks_) std::ranges::move(items_, std::back_inserter(removed_));
    items_.clear();
  }

  template <class Visit>
  void ForEach(Visit visit) {
    if (items_.empty()) return;
    Walk walk(*this);
    while (walk.next < items_.size()) {
      const Pointer& held = items_[walk.next++];
      if constexpr (IsWeak) {
        if (auto* item = held.Get()) visit(*item);
      } else {
        visit(*held);
      }
    }
  }

 private:
  static constexpr bool IsWeak = requires(const Pointer& held) { held.IsFreed(); };

  struct Walk {
    // GCC overlooks that the walk takes its address back when it ends.
#ifndef __clang__
#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wdangling-pointer"
#endif
    explicit Walk(LiveList& list) : list(list), outer(std::exchange(list.walks_, this)) {}
#ifndef __clang__
#pragma GCC diagnostic pop
#endif
    ~Walk() {
      list.walks_ = outer;
      if (!outer && !list.removed_.empty()) list.removed_.clear();
    }

    LiveList& list;
    Walk* outer;
    std::size_t next = 0;
  };

  std::vector<Pointer> items_;
  std::vector<Pointer> removed_;
  Walk* walks_ = nullptr;
};

}  // namespace ecs
