#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/content/assets.h"

namespace engine {

struct Pixel {
  std::uint8_t r = 0;
  std::uint8_t g = 0;
  std::uint8_t b = 0;
  std::uint8_t a = 0;

  friend bool operator==(const Pixel&, const Pixel&) = default;
};

// A picture. One that no code reads needs no pixels.
class Texture final : public SelfReadingAsset {
 public:
  Texture() = default;
  // An ArgumentError unless the pixels fill whole rows.
  Texture(int width, std::vector<Pixel> pixels);

  int width() const { return width_; }
  int height() const { return width_ == 0 ? 0 : static_cast<int>(pixels_.size()) / width_; }
  // Row after row from the bottom up, each from left to right.
  std::span<const Pixel> pixels() const { return pixels_; }

  void Read(const AssetText& text) override;

 private:
  int width_ = 0;
  std::vector<Pixel> pixels_;
};

}  // namespace engine
