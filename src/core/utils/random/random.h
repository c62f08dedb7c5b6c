#pragma once

#include <concepts>
#include <ranges>

#include "types/errors.h"
#include "types/maths.h"
#include "types/record.h"

namespace MvUtils::RandomProvider {

// The one source of chance in the game's rules.
struct IRandomProvider {
  virtual ~IRandomProvider() = default;
  // In [0, 1], both ends included.
  virtual float Value() = 0;
  // In [min, max), or min where the two are equal.
  virtual int Range(int min, int max) = 0;
  // In [min, max], both ends included.
  virtual float Range(float min, float max) = 0;
  // A point of the disc of radius 1 around the origin.
  virtual types::Vector2 GetNormalizedVector2() = 0;
};

}  // namespace MvUtils::RandomProvider

namespace MvUtils {

struct Range {
  float min = 0;
  float max = 0;

  float Random(RandomProvider::IRandomProvider& random) const { return random.Range(min, max); }

  RECORD(Range, (min), (max))
  RECORD_ATTRIBUTES(types::GivenAsList{})
};

}  // namespace MvUtils

namespace MvUtils::Weight {

// Has a chance to be chosen, in proportion to the weights of those beside it.
template <class T>
concept IWeight = requires(const T& item) {
  { item.Weight() } -> std::convertible_to<float>;
};

namespace WeightUtils {

template <std::ranges::forward_range Items>
requires IWeight<std::ranges::range_value_t<Items>>
float CalcWeightSum(const Items& items) {
  float sum = 0;
  for (const auto& item : items) sum += item.Weight();
  return sum;
}

// An error when no item has a weight above 0.
template <std::ranges::forward_range Items>
requires IWeight<std::ranges::range_value_t<Items>>
auto& GetByWeight(Items& items, RandomProvider::IRandomProvider& random) {
  const float draw = random.Range(0.0f, CalcWeightSum(items));
  // The draw may equal the sum of all weights.
  std::remove_reference_t<std::ranges::range_reference_t<Items>>* lastWeighty = nullptr;
  float sum = 0;
  for (auto& item : items) {
    sum += item.Weight();
    if (draw < sum) return item;
    if (item.Weight() > 0) lastWeighty = &item;
  }
  if (!lastWeighty) throw types::Error("[ObjectService] Can't choose object");
  return *lastWeighty;
}

}  // namespace WeightUtils
}  // namespace MvUtils::Weight
