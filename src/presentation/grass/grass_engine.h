#pragma once

#include <array>
#include <memory>
#include <optional>
#include <vector>

#include "engine/objects/scene_object.h"
#include "presentation/grass/chunk_tree.h"
#include "presentation/grass/sampling.h"
#include "presentation/scenery_services.h"
#include "types/field_limits.h"

namespace GrassSystem {

// Shows grass as particles in a square around its target. Whenever that has moved far enough, the leaves of
// the chunk tree that left the square lose their blades and those that entered it are queued; each frame
// fills one. All buffers are made by Initialize.
class GrassEngine final : public engine::Component, public IGrassEngine {
 public:
  void Initialize() override;
  engine::SceneObject* TargetTransform() const override { return target_.Get(); }
  void TargetTransform(engine::SceneObject* target) override { target_ = target; }

  void OnUpdate() override;
  // In the editor: all leaves, those in sight, and the visible square.
  void OnGizmos() override;
  void OnDestroyed() override { meadow_.reset(); }

  // The editor shows the map's colour at the corners of the triangles in sight, too.
  bool debugDetailColor = false;
  std::shared_ptr<GrassSetting> grassSetting;
  float updateDistance = 1;
  // Choose it so that the visible square meets no more than ChunkTree::MaxIntersected leaves.
  int sliceDepth = 6;
  int grassDataCacheSize = 64;
  // Samples on each triangle.
  int grassDensity = 32;
  std::vector<engine::Handle<engine::MeshFilter>> meshFilters;
  float visibleRectSize = 48;

  RECORD(GrassEngine, (debugDetailColor), (grassSetting, types::Required{}), (updateDistance),
         (sliceDepth, types::Within{2, 8}), (grassDataCacheSize, types::Within{1, 1000}),
         (grassDensity, types::Within{0, 1000}), (meshFilters), (visibleRectSize))

 private:
  struct Meadow {
    Ground ground;
    ChunkTree tree;
    // Empty for a layer in which nothing grows.
    std::array<engine::Handle<engine::ParticleSystem>, LayerCount> layers = {};
    std::array<GrassLayerSettings, LayerCount> layerSettings = {};
    // Leaves, as indices of chunks: those that the last search found, those that are shown or queued, and the
    // queue.
    std::vector<int> intersectedChunks = {};
    std::vector<int> visibleChunks = {};
    std::vector<int> newVisibleChunks = {};
    // Scratch.
    std::vector<EmitParticle> blades = {};
    std::vector<engine::Particle> particles = {};
  };

  void InitializeGrassParticles();
  void RemoveInvisibleChunks(std::vector<int>& leaves) const;
  void RemoveParticlesFromInvisibleChunks(engine::ParticleSystem& layer);
  void ProcessNewIntersectedChunks();
  void DrawGrassAtNewVisibleChunks();
  void DrawDetailColors(const GrassChunk& leaf) const;
  const GrassChunk& Chunk(int index) const { return meadow_->tree.chunks()[index]; }

  engine::Handle<engine::SceneObject> target_;
  std::optional<Meadow> meadow_;
  types::Rect visibleRect_;
  types::Vector2 previousUpdatePosition_;
};

}  // namespace GrassSystem
