/*
 * Keeps a square of grass around a moving target by emitting and ending particles leaf by leaf.
 * Initialize reads the ground, builds the tree and makes the particle layers; until it has run and
 * a target is set, updates do nothing. When the target has moved far enough, OnUpdate drops the
 * leaves outside the square, ends the particles there and queues the leaves newly met. Every
 * update then takes one leaf off the queue, if there is one, and emits its blades, which spreads
 * the cost of a large move over several frames.
 */
#include "presentation/grass/grass_engine.h"

#include <algorithm>
#include <utility>

#include "core/utils/device/platform.h"
#include "core/values/vectors.h"
#include "engine/device/device.h"
#include "engine/objects/instantiate.h"
#include "engine/rendering/jobs.h"
#include "inject/scene_binding.h"
#include "presentation/grass/grass_setting.h"
#include "presentation/grass/native_utils.h"
#include "presentation/grass/rects.h"
#include "presentation/grass/registration.h"

namespace GrassSystem {

using types::Color;
using types::Vector2;

void GrassEngine::Initialize() {
  if (meadow_) return;
  Ground ground = ReadGround(meshFilters);
  ChunkTree tree(ground, sliceDepth, grassDataCacheSize);
  // The ground may be moved once the tree is built, since the tree refers to triangles by index
  // and not by address.
  meadow_ = Meadow{std::move(ground), std::move(tree)};
  for (std::vector<int>* leaves :
       {&meadow_->intersectedChunks, &meadow_->visibleChunks, &meadow_->newVisibleChunks})
    leaves->reserve(ChunkTree::MaxIntersected);
  meadow_->blades.reserve(CalculateEmitParamsJob::MaxBlades);
  // Just the size matters here; OnUpdate sets the corner when it centres the square on the target.
  visibleRect_ = {0, 0, visibleRectSize, visibleRectSize};
  InitializeGrassParticles();
}

void GrassEngine::InitializeGrassParticles() {
  const auto layers = grassSetting->Layers();
  for (int index = 0; index < LayerCount; ++index) {
    const GrassLayer& layer = *layers[index];
    // The slot of such a layer stays empty but keeps its place, so that a blade's layer number
    // fits both arrays.
    if (!layer.particleSystem) continue;
    auto& particles =
        *engine::Instantiate(*layer.particleSystem, {.parent = &object()}).Get<engine::ParticleSystem>();
    particles.EmitFrom(meadow_->ground.bounds);
    meadow_->layers[index] = &particles;
    meadow_->layerSettings[index] = layer.settings;
    // One buffer serves the layers in turn. Reserving never shrinks it, so it ends up with room
    // for the largest.
    meadow_->particles.reserve(particles.maxParticles());
  }
}

void GrassEngine::OnUpdate() {
  if (!target_ || !meadow_) return;
  const Vector2 position = ::Game::Utils::To2D(target_->position());
  const Vector2 way = position - previousUpdatePosition_;
  // Compares squares, which saves a root. With a distance of 1, a move of (0.6, 0.6) gives 0.72
  // and waits, while (0.8, 0.8) gives 1.28 and counts.
  if (way.x * way.x + way.y * way.y > updateDistance * updateDistance) {
    previousUpdatePosition_ = position;
    // Half the side to each direction: a target at 100 and a side of 48 give a square from 76 to
    // 124.
    visibleRect_.x = position.x - visibleRect_.width / 2;
    visibleRect_.y = position.y - visibleRect_.height / 2;
    // The order matters. The particles are judged by the visible leaves, so that list is pruned
    // first. The queue is pruned as well, or a leaf that left before its turn would still be
    // filled, and would be queued twice if it came back.
    RemoveInvisibleChunks(meadow_->visibleChunks);
    RemoveInvisibleChunks(meadow_->newVisibleChunks);
    for (const auto& layer : meadow_->layers) {
      if (layer) RemoveParticlesFromInvisibleChunks(*layer);
    }
    ProcessNewIntersectedChunks();
  }
  DrawGrassAtNewVisibleChunks();
}

// The last entry takes the place of each that goes.
void GrassEngine::RemoveInvisibleChunks(std::vector<int>& leaves) const {
  for (std::size_t place = 0; place < leaves.size();) {
    // After a removal the place is not advanced, because the entry moved into it is still
    // unchecked. If 5 goes from 5, 8, 9, the list is 9, 8 and 9 is next.
    if (IsIntersect(Chunk(leaves[place]).Rect, visibleRect_)) {
      ++place;
    } else {
      leaves[place] = leaves.back();
      leaves.pop_back();
    }
  }
}

void GrassEngine::RemoveParticlesFromInvisibleChunks(engine::ParticleSystem& layer) {
  std::vector<engine::Particle>& particles = meadow_->particles;
  ::GrassEngine::Native::ResizeList(particles, layer.ParticleCount());
  layer.GetParticles(particles);

  const std::vector<int>& visible = meadow_->visibleChunks;
  // Blades come leaf by leaf, so most stand where the one before them does.
  types::Rect lastHolder;
  for (engine::Particle& particle : particles) {
    const Vector2 point = ::Game::Utils::To2D(particle.position);
    if (lastHolder.Contains(point)) continue;
    const auto holder =
        std::ranges::find_if(visible, [&](int leaf) { return Chunk(leaf).Rect.Contains(point); });
    if (holder == visible.end())
      particle.remainingLifetime = 0;
    else
      lastHolder = Chunk(*holder).Rect;
  }
  // The changes were made to a copy in the buffer and take effect when it is handed back.
  layer.SetParticles(particles);
}

void GrassEngine::ProcessNewIntersectedChunks() {
  meadow_->tree.FindIntersections(visibleRect_, meadow_->intersectedChunks);
  for (const int leaf : meadow_->intersectedChunks) {
    // A leaf in this list is filled or queued already; adding it again would give it a second set
    // of blades.
    if (std::ranges::count(meadow_->visibleChunks, leaf)) continue;
    meadow_->visibleChunks.push_back(leaf);
    meadow_->newVisibleChunks.push_back(leaf);
  }
}

void GrassEngine::DrawGrassAtNewVisibleChunks() {
  Meadow& meadow = *meadow_;
  if (meadow.newVisibleChunks.empty()) return;
  // Leaves are taken from the back, so the one queued last is filled first.
  const std::span<const int> leafTriangles = meadow.tree.TrianglesOf(Chunk(meadow.newVisibleChunks.back()));
  meadow.newVisibleChunks.pop_back();

  // The job gets this list to put its blades in, so those of the previous leaf must be gone or
  // they would be emitted again.
  meadow.blades.clear();
  engine::RunJob(CalculateEmitParamsJob{meadow.ground.triangles, leafTriangles, *grassSetting->grassDetailMap,
                                        meadow.layerSettings, grassDensity, meadow.blades},
                 static_cast<int>(leafTriangles.size()));
  // A leaf without blades still uses up its turn; the next one waits for the next update.
  if (meadow.blades.empty()) return;
  for (const EmitParticle& blade : meadow.blades) {
    // Blades of a layer that has no particle system are dropped here.
    if (const auto& layer = meadow.layers[blade.Layer]) layer->Emit(blade.EmitParams);
  }
  for (const auto& layer : meadow.layers) {
    if (layer) layer->Play();
  }
}

void GrassEngine::OnGizmos() {
  if (!meadow_ || !::Utils::PlatformUtils::IsEditor()) return;
  engine::Gizmos& gizmos = engine::Device::Current().Part<engine::Gizmos>();
  if (debugDetailColor) {
    for (const int leaf : meadow_->intersectedChunks) DrawDetailColors(Chunk(leaf));
  }
  constexpr Color Cyan{0, 1, 1, 1};
  gizmos.color(Cyan);
  for (const GrassChunk& chunk : meadow_->tree.chunks()) {
    if (chunk.IsLeaf()) DrawGizmo(gizmos, chunk.Rect);
  }
  gizmos.color(Color::Yellow);
  // Drawn after the cyan leaves so that the yellow outlines, and the red square after them, come
  // out on top.
  for (const int leaf : meadow_->intersectedChunks) DrawGizmo(gizmos, Chunk(leaf).Rect);
  gizmos.color(Color::Red);
  DrawGizmo(gizmos, visibleRect_);
}

void GrassEngine::DrawDetailColors(const GrassChunk& leaf) const {
  engine::Gizmos& gizmos = engine::Device::Current().Part<engine::Gizmos>();
  const auto drawCorner = [&](const types::Vector3& point, const Vector2& uv) {
    // Where the map has no pixel for the coordinates, the corner gets no sphere.
    const engine::Pixel* const pixel = PixelAt(*grassSetting->grassDetailMap, uv);
    if (!pixel) return;
    // Brings channels of 0 to 255 into the range 0 to 1, so 51 becomes 0.2. The sphere is opaque
    // whatever the pixel's own alpha.
    gizmos.color({pixel->r / 255.0f, pixel->g / 255.0f, pixel->b / 255.0f, 1});
    gizmos.DrawSphere(point, 0.25f);
  };
  for (const int index : meadow_->tree.TrianglesOf(leaf)) {
    const Triangle& triangle = meadow_->ground.triangles[index];
    drawCorner(triangle.Point1, triangle.UV1);
    drawCorner(triangle.Point2, triangle.UV2);
    drawCorner(triangle.Point3, triangle.UV3);
  }
}

}  // namespace GrassSystem

void Modules::Presentation::Grass::RegisterClasses() {
  engine::RegisterAsset<GrassSystem::GrassSetting>();
  engine::RegisterComponent<GrassSystem::GrassEngine>();
  inject::RegisterSceneContract<GrassSystem::IGrassEngine>();
}
