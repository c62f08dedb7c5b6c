#pragma once

// The game itself does not use this, ResizeList and Shuffle aside.

#include <algorithm>
#include <concepts>
#include <functional>
#include <ranges>
#include <span>
#include <string>
#include <utility>
#include <vector>

#include "core/utils/random/random_providers.h"
#include "types/errors.h"

namespace Core::Utils::Collections {

// Sorting in place, by an order like std::less. Equal elements may change places.
namespace HeapSortExtensions {

// Lets the element at the index sink below greater ones within the first `size` elements.
template <class T, class Less = std::less<>>
void MinHeapify(std::vector<T>& list, int size, int index, Less less = {}) {
  while (true) {
    int first = index;
    for (const int child : {2 * index + 1, 2 * index + 2}) {
      if (child < size && less(list[first], list[child])) first = child;
    }
    if (first == index) return;
    std::swap(list[index], list[first]);
    index = first;
  }
}

// The smallest first.
template <class T, class Less = std::less<>>
void MinHeapSort(std::vector<T>& list, Less less = {}) {
  const int count = static_cast<int>(list.size());
  for (int i = count / 2 - 1; i >= 0; --i) MinHeapify(list, count, i, less);
  for (int end = count - 1; end >= 0; --end) {
    std::swap(list[0], list[end]);
    MinHeapify(list, end, 0, less);
  }
}

// Lets the element at the index sink below smaller ones within the first `size` elements.
template <class T, class Less = std::less<>>
void MaxHeapify(std::vector<T>& list, int size, int index, Less less = {}) {
  MinHeapify(list, size, index, [&](const T& a, const T& b) { return less(b, a); });
}

// The greatest first.
template <class T, class Less = std::less<>>
void MaxHeapSort(std::vector<T>& list, Less less = {}) {
  MinHeapSort(list, [&](const T& a, const T& b) { return less(b, a); });
}

}  // namespace HeapSortExtensions

// Removal at a steady cost: the last element moves into the freed place.
namespace ListExtensions {

// Gives the removed element.
template <class T>
T RemoveWithSwapAtIndex(std::vector<T>& list, int index) {
  if (index < 0 || index >= static_cast<int>(list.size())) {
    throw types::ArgumentOutOfRangeError("index", std::to_string(index), "The list has no such place");
  }
  std::swap(list[index], list.back());
  T removed = std::move(list.back());
  list.pop_back();
  return removed;
}

// Removes all that satisfy the condition and gives their number.
template <class T, std::predicate<const T&> Condition>
int RemoveWithSwap(std::vector<T>& list, Condition condition) {
  const std::size_t before = list.size();
  for (std::size_t i = 0; i < list.size();) {
    if (condition(list[i]))
      RemoveWithSwapAtIndex(list, static_cast<int>(i));
    else
      ++i;
  }
  return static_cast<int>(before - list.size());
}

// Removes the first that satisfies the condition; false when there is none.
template <class T, std::predicate<const T&> Condition>
bool RemoveWithSwapFirst(std::vector<T>& list, Condition condition) {
  const auto found = std::ranges::find_if(list, condition);
  if (found == list.end()) return false;
  RemoveWithSwapAtIndex(list, static_cast<int>(found - list.begin()));
  return true;
}

}  // namespace ListExtensions
}  // namespace Core::Utils::Collections

namespace Core::Utils::Native::NativeUtils {

// For code that refills a pooled list: the list's elements as they lie in memory, until it grows.
template <class T>
std::span<T> ExtractArrayFromList(std::vector<T>& list) {
  return list;
}

// Never allocates: an ArgumentOutOfRangeError for a size below 0 or beyond what the list has room for.
template <class T>
void ResizeList(std::vector<T>& list, int size) {
  if (size < 0 || static_cast<std::size_t>(size) > list.capacity()) {
    throw types::ArgumentOutOfRangeError("list", std::to_string(size), "invalid size to resize.");
  }
  list.resize(size);
}

}  // namespace Core::Utils::Native::NativeUtils

namespace Utils::ListExtensions {

// Every order is equally likely.
template <class T>
void Shuffle(std::vector<T>& list) {
  MvUtils::RandomProvider::Impl::SystemRandomProvider random;
  for (int count = static_cast<int>(list.size()); count > 1; --count) {
    std::swap(list[random.Range(0, count)], list[count - 1]);
  }
}

}  // namespace Utils::ListExtensions

namespace Helpers::LinqExtensions {

// Each element that satisfies the predicate begins a new group. No group is empty.
template <std::ranges::input_range Sequence, class T = std::ranges::range_value_t<Sequence>>
std::vector<std::vector<T>> SplitBy(const Sequence& sequence, std::predicate<const T&> auto predicate) {
  std::vector<std::vector<T>> groups;
  for (const T& element : sequence) {
    if (groups.empty() || predicate(element)) groups.emplace_back();
    groups.back().push_back(element);
  }
  return groups;
}

}  // namespace Helpers::LinqExtensions
