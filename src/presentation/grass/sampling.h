#pragma once

#include <span>
#include <vector>

#include "presentation/grass/grass_setting.h"
#include "presentation/grass/ground.h"

namespace GrassSystem {

// A blade of grass, ready for the particle system of its layer.
struct EmitParticle {
  int Layer = 0;
  engine::EmitParams EmitParams;
};

// Null outside [0, 1).
const engine::Pixel* PixelAt(const engine::Texture& detailMap, const types::Vector2& uv);

// Scatters blades over the triangles of one leaf. Where they fall on a triangle depends on its place in the
// leaf's list alone, so a leaf that comes into sight again looks as it did.
struct CalculateEmitParamsJob {
  // A leaf gets no more.
  static constexpr int MaxBlades = 6144;

  // For each place in the leaf's list.
  void Execute(int place) const;

  std::span<const Triangle> triangles;
  std::span<const int> leafTriangles;
  const engine::Texture& detailMap;
  std::span<const GrassLayerSettings, LayerCount> layerSettings;
  // Samples on each triangle.
  int grassDensity;
  // Added to.
  std::vector<EmitParticle>& blades;
};

}  // namespace GrassSystem
