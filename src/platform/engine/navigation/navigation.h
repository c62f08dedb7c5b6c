#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "engine/device/frame.h"
#include "engine/navigation/tiled_mesh.h"

namespace engine {
class Device;
class NavMeshObstacle;
}  // namespace engine

namespace engine::navigation {

// The meshes and obstacles of a device. Changes are only noted; whoever asks something has them worked in
// first. For the navigation's own sources.
class Navigation {
 public:
  explicit Navigation(Device& device);
  static Navigation& Current();

  // It takes part for as long as the result is kept.
  std::shared_ptr<TiledMesh> AddMesh(const NavMeshBuildSettings& settings, const Extent& volume);

  void Enter(const NavMeshObstacle& obstacle);
  void Leave(const NavMeshObstacle& obstacle);
  void Moved(const NavMeshObstacle& obstacle);

  // Gives the number of tiles that were out of date.
  int Bake(TiledMesh& mesh);
  // Gives the version of the meshes, which is never 0. Places hold until it changes.
  std::uint64_t CatchUp();
  std::optional<MeshPlace> Nearest(const types::Vector3& point, float maxDistance, int areaMask);

 private:
  struct Obstacle {
    const NavMeshObstacle* component;
    bool mayHaveMoved = true;
    // Where it was when it last counted as moving, and for how long it has not since.
    std::optional<Hole> noted = {};
    float restSeconds = 0;
    std::optional<Hole> cut = {};
  };

  void NoteMoves();
  void LetRest(float seconds);
  void Cut(Obstacle& obstacle, const std::optional<Hole>& hole);

  std::vector<std::weak_ptr<TiledMesh>> meshes_;
  std::vector<Obstacle> obstacles_;
  bool anyMayHaveMoved_ = false;
  std::uint64_t version_ = 1;
  Hook frame_;
};

}  // namespace engine::navigation
