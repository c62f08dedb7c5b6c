#pragma once

#include <deque>

#include "core/utils/random/random.h"

// Gives the draws that it was told, as shares of their ranges; then the middle of each range.
struct LoadedDice final : MvUtils::RandomProvider::IRandomProvider {
  float Value() override {
    if (shares.empty()) return 0.5f;
    const float share = shares.front();
    shares.pop_front();
    return share;
  }
  int Range(int min, int /*max*/) override { return min; }
  float Range(float min, float max) override { return min + (max - min) * Value(); }
  types::Vector2 GetNormalizedVector2() override { return pointOfDisc; }

  std::deque<float> shares;
  types::Vector2 pointOfDisc;
};
