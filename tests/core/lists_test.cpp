/*
 * Checks the helpers that sort, shrink, resize, shuffle and split lists. Most work in place on the
 * list they are given, so the tests compare the list afterwards as well as the returned value.
 * Sorting is tried on every order of a few small lists, and shuffling is made repeatable by a
 * device with a fixed seed.
 */
#include "core/values/lists.h"

#include <gmock/gmock.h>

#include <numeric>

#include "engine/device/device.h"

namespace {

using namespace Core::Utils::Collections;
using testing::ElementsAre;
using List = std::vector<int>;

TEST(HeapSort, SortsBothWays) {
  for (const List& sorted : {List{}, List{1}, List{1, 2}, List{1, 2, 2, 3, 5, 8, 9}}) {
    List list = sorted;
    // Starting from the sorted list, the loop visits each distinct order once and ends when
    // next_permutation wraps around. The longest list has seven elements with one repeated, so
    // 7!/2 = 2520 orders. The body runs before the test, so the empty list is tried too.
    do {
      List ascending = list, descending = list;
      HeapSortExtensions::MinHeapSort(ascending);
      HeapSortExtensions::MaxHeapSort(descending);
      ASSERT_EQ(ascending, sorted);
      ASSERT_EQ(descending, List(sorted.rbegin(), sorted.rend()));
    } while (std::ranges::next_permutation(list).found);
  }
}

TEST(RemoveWithSwap, FillsTheGapWithTheLastElement) {
  const auto isTwo = [](int number) { return number == 2; };
  List list{1, 2, 3, 2, 2};
  // The first 2, at index 1, is overwritten by the last element, which happens to be a 2 as well,
  // and the list gets shorter by one.
  EXPECT_TRUE(ListExtensions::RemoveWithSwapFirst(list, isTwo));
  EXPECT_THAT(list, ElementsAre(1, 2, 3, 2));
  // From {1, 2, 3, 2} both twos go. The element moved into a gap may itself match, so it must not
  // escape the check.
  EXPECT_EQ(ListExtensions::RemoveWithSwap(list, isTwo), 2);
  EXPECT_THAT(list, ElementsAre(1, 3));
  EXPECT_FALSE(ListExtensions::RemoveWithSwapFirst(list, isTwo));
  // Returns the removed element. Only {1} is left, so index 1 is out of range the next time.
  EXPECT_EQ(ListExtensions::RemoveWithSwapAtIndex(list, 1), 3);
  EXPECT_THROW(ListExtensions::RemoveWithSwapAtIndex(list, 1), types::ArgumentOutOfRangeError);
}

TEST(ResizeList, StaysWithinTheRoomThatIsThere) {
  List list{7};
  list.reserve(3);
  Core::Utils::Native::NativeUtils::ResizeList(list, 3);
  EXPECT_THAT(list, ElementsAre(7, 0, 0));
  // Computed from the real capacity, because reserve(3) may provide more room than asked for.
  const int tooMany = static_cast<int>(list.capacity()) + 1;
  for (const int size : {-1, tooMany}) {
    EXPECT_THROW(Core::Utils::Native::NativeUtils::ResizeList(list, size), types::ArgumentError);
  }
}

TEST(Shuffle, KeepsAllElements) {
  const auto shuffle = [] {
    // The device supplies the random numbers, and a new one with the same seed starts them over,
    // so both calls must give the same order.
    engine::Device device({.seed = 3});
    List list(50);
    std::iota(list.begin(), list.end(), 0);
    Utils::ListExtensions::Shuffle(list);
    return list;
  };
  List list = shuffle();
  EXPECT_EQ(list, shuffle());
  EXPECT_FALSE(std::ranges::is_sorted(list));
  std::ranges::sort(list);
  EXPECT_EQ(list.front(), 0);
  // After sorting, equal elements would be neighbours. unique finding none shows that no element
  // was doubled.
  EXPECT_EQ(std::ranges::unique(list).begin(), list.end());
}

TEST(SplitBy, BeginsAGroupAtEachMatch) {
  const auto split = [](const List& list) {
    return Helpers::LinqExtensions::SplitBy(list, [](int number) { return number == 5; });
  };
  // The matching element opens its group, and what precedes the first match forms a group of its
  // own. A list that begins with a match gets no empty group in front, and an empty list gives no
  // groups.
  EXPECT_THAT(split({1, 5, 2, 5, 3}), ElementsAre(List{1}, List{5, 2}, List{5, 3}));
  EXPECT_THAT(split({5, 1}), ElementsAre(List{5, 1}));
  EXPECT_THAT(split({}), ElementsAre());
}

}  // namespace
