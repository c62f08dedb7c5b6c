#include "presentation/grass/sampling.h"

#include <array>

#include "presentation/scenery/index_random.h"

namespace GrassSystem {
namespace {

// As good as for ever: blades go when their leaf leaves the visible square.
constexpr float BladeLifetimeSec = 100000;

// The amounts of the layers at one pixel.
using Channels = std::array<int, LayerCount>;

// A point of a triangle, by how far it lies along two edges and between the two points so found.
struct Shares {
  template <class Point>
  Point Of(const Point& first, const Point& second, const Point& third) const {
    const Point a = second + (first - second) * alongSecond;
    const Point b = third + (first - third) * alongThird;
    return a + (b - a) * across;
  }

  float alongSecond;
  float alongThird;
  float across;
};

// The first at which the running total reaches the pick; for 0 that is the first, even with no amount.
int LayerFor(const Channels& channels, int pick) {
  int layer = 0;
  for (int total = channels[0]; total < pick; total += channels[layer]) ++layer;
  return layer;
}

types::Vector3 SizeOf(const GrassLayerSettings& settings, int amount, float draw) {
  const types::Vector2 range = settings.minScaleRange + (settings.maxScaleRange - settings.minScaleRange) *
                                                            (static_cast<float>(amount) / 255);
  return settings.scale3D * (range.x + (range.y - range.x) * draw);
}

}  // namespace

const engine::Pixel* PixelAt(const engine::Texture& detailMap, const types::Vector2& uv) {
  const auto width = static_cast<float>(detailMap.width());
  const auto height = static_cast<float>(detailMap.height());
  const types::Vector2 point{uv.x * width, uv.y * height};
  if (!types::Rect{0, 0, width, height}.Contains(point)) return nullptr;
  return &detailMap.pixels()[static_cast<int>(point.y) * detailMap.width() + static_cast<int>(point.x)];
}

void CalculateEmitParamsJob::Execute(int place) const {
  const Triangle& triangle = triangles[leafTriangles[place]];
  Game::Utils::IndexRandom random(place);
  for (int sample = 0; sample < grassDensity && std::ssize(blades) < MaxBlades; ++sample) {
    const Shares shares{random.NextFloat(), random.NextFloat(), random.NextFloat()};
    const engine::Pixel* const pixel =
        PixelAt(detailMap, shares.Of(triangle.UV1, triangle.UV2, triangle.UV3));
    if (!pixel) continue;
    const int sum = pixel->r + pixel->g + pixel->b + pixel->a;
    if (sum == 0) continue;

    const Channels channels{pixel->r, pixel->g, pixel->b, pixel->a};
    const int layer = LayerFor(channels, random.NextInt(sum));
    blades.push_back({layer,
                      {.position = shares.Of(triangle.Point1, triangle.Point2, triangle.Point3),
                       .size3D = SizeOf(layerSettings[layer], channels[layer], random.NextFloat()),
                       .lifetime = BladeLifetimeSec}});
  }
}

}  // namespace GrassSystem
