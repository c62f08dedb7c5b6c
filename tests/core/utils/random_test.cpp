/*
 * Checks the choice by weight with a random source that returns a set number, and the real sources
 * with a seeded device.
 */
#include "core/utils/random/random.h"

#include <gtest/gtest.h>

#include <vector>

#include "core/utils/random/random_providers.h"
#include "engine/device/device.h"

namespace {

using MvUtils::Weight::WeightUtils::GetByWeight;

// Draws what the test says.
struct FixedRandom : MvUtils::RandomProvider::IRandomProvider {
  explicit FixedRandom(float draw) : draw(draw) {}
  float Value() override { return draw; }
  int Range(int, int) override { return static_cast<int>(draw); }
  float Range(float, float) override { return draw; }
  types::Vector2 GetNormalizedVector2() override { return {draw, 0}; }

  float draw;
};

struct Item {
  float weight = 0;
  float Weight() const { return weight; }
};

// The weights add up to 4. A draw below 1 takes the first item, and 1 itself already belongs to
// the third, since the second has no width. A draw of 4, the very end, must not slip on to the
// last item, whose weight is zero.
TEST(GetByWeight, ChoosesInProportionToTheWeights) {
  const std::vector<Item> items{{1}, {0}, {3}, {0}};
  const struct {
    float draw;
    int chosen;
  } cases[] = {{0, 0}, {0.5f, 0}, {1, 2}, {3.9f, 2}, {4, 2}};
  for (const auto& [draw, chosen] : cases) {
    FixedRandom random(draw);
    EXPECT_EQ(&GetByWeight(items, random) - items.data(), chosen) << draw;
  }
}

TEST(GetByWeight, FailsWithoutAnyWeight) {
  FixedRandom random(0);
  // An empty list and a list of zeros fail alike.
  for (const std::vector<Item>& items : {std::vector<Item>{}, std::vector<Item>{{0}, {0}}}) {
    EXPECT_THROW(GetByWeight(items, random), types::Error);
  }
}

TEST(RandomProviders, DrawFromTheDeviceSoThatARunCanBeRepeated) {
  using namespace MvUtils::RandomProvider::Impl;
  const auto draw = [] {
    engine::Device device({.seed = 42});
    EngineRandomProvider global;
    SystemRandomProvider own;
    // A braced list is evaluated from left to right, so the draws come in the same order in each
    // run.
    return std::vector{global.Value(), own.Value(), MvUtils::Range{5, 6}.Random(own)};
  };
  const std::vector<float> draws = draw();
  EXPECT_EQ(draws, draw());
  // The two sources must not hand out the same number, though one seed stands behind both.
  EXPECT_NE(draws[0], draws[1]);
  EXPECT_GE(draws[2], 5);
  EXPECT_LE(draws[2], 6);
}

}  // namespace
