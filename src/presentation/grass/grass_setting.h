#pragma once

#include <array>
#include <memory>

#include "engine/content/assets.h"
#include "engine/objects/scene_object.h"
#include "engine/particles/particle_system.h"
#include "engine/rendering/texture.h"
#include "types/field_limits.h"

namespace GrassSystem {

// One for each channel of the detail map: red, green, blue, alpha.
inline constexpr int LayerCount = 4;

struct GrassLayerSettings {
  // A blade's size along each axis is its drawn size times this.
  types::Vector3 scale3D;
  // The least and the greatest size where the layer's channel is 0, and where it is 255.
  types::Vector2 minScaleRange;
  types::Vector2 maxScaleRange;

  RECORD(GrassLayerSettings, (scale3D), (minScaleRange), (maxScaleRange))
  RECORD_ATTRIBUTES(types::Required{})
};

struct GrassLayer {
  // With a particle system on its root. Without one nothing grows in this layer.
  std::shared_ptr<engine::Template> particleSystem;
  GrassLayerSettings settings;

  RECORD(GrassLayer, (particleSystem, types::MayBeEmpty{}), (settings))
};

// What grows where: each channel of the map says how much of its layer.
class GrassSetting final : public engine::DataAsset {
 public:
  std::shared_ptr<engine::Texture> grassDetailMap;
  GrassLayer layerR;
  GrassLayer layerG;
  GrassLayer layerB;
  GrassLayer layerA;

  std::array<const GrassLayer*, LayerCount> Layers() const { return {&layerR, &layerG, &layerB, &layerA}; }

  void OnLoaded() override {
    for (const GrassLayer* layer : Layers()) {
      if (layer->particleSystem && !layer->particleSystem->Root().Get<engine::ParticleSystem>())
        throw types::InvalidOperationError(layer->particleSystem->name() + " has no particle system");
    }
  }

  RECORD(GrassSetting, (grassDetailMap, types::Required{}), (layerR), (layerG), (layerB), (layerA))
};

}  // namespace GrassSystem
