#pragma once

#include <memory>
#include <utility>

#include "engine/content/mesh.h"
#include "engine/objects/component.h"
#include "engine/rendering/material.h"

namespace engine {

// Shows something with a material, while it is enabled.
class Renderer : public Component {
 public:
  // What it is drawn with now, perhaps along with many others: to be read, or given back later. May be null.
  const std::shared_ptr<Material>& sharedMaterial() const { return own_ ? own_ : material_; }
  // What it is drawn with, to be changed: the first call after it was given an asset makes a copy of that, so
  // that the asset stays as it is. Null without a material.
  const std::shared_ptr<Material>& material();
  // A copy is taken as it is, and its holder can go on changing it.
  void material(std::shared_ptr<Material> material);

  RECORD(Renderer, (material_))

 private:
  std::shared_ptr<Material> material_;
  // Not described, so that a copy of the object starts from the asset again.
  std::shared_ptr<Material> own_;
};

// The shape of its object, for renderers and for whoever else asks.
class MeshFilter final : public Component {
 public:
  static constexpr bool OnePerObject = true;

  // May be null.
  const std::shared_ptr<Mesh>& mesh() const { return mesh_; }
  void mesh(std::shared_ptr<Mesh> mesh) { mesh_ = std::move(mesh); }

  RECORD(MeshFilter, (mesh_))

 private:
  std::shared_ptr<Mesh> mesh_;
};

class MeshRenderer final : public Renderer {
 public:
  using Requires = MeshFilter;
};

// Shows the particles of the system beside it.
class ParticleRenderer final : public Renderer {};

}  // namespace engine
