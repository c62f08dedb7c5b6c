#pragma once

#include <BulletCollision/BroadphaseCollision/btDbvt.h>
#include <span>
#include <vector>

#include "engine/physics/geometry.h"

namespace engine {

struct PhysicsBody;

// Finds bodies by the boxes around them: the physics library's tree, kept shallow. By itself it grows into a
// list when bodies come in a line or on one spot.
class BoundsTree {
 public:
  // The leaf must be left alone, and may not be found, until Settle has been called.
  btDbvtNode* Insert(PhysicsBody& body, const btDbvtVolume& volume);
  void Settle();
  void Move(btDbvtNode* leaf, btDbvtVolume volume);
  // Its body is not found from now on; the leaf is the tree's again.
  void Remove(btDbvtNode* leaf);

  // Beyond this distance a box with these half extents meets nothing.
  float Reach(const btVector3& from, const btVector3& halfExtents) const;

  // Visits the bodies that may reach into the volume.
  template <class Visit>
  void Within(const btDbvtVolume& volume, Visit visit) const {
    Walk(
        tree_.m_root, [&](const btDbvtVolume& node) { return Intersect(node, volume); }, visit);
  }

  // Visits the bodies that a box with these half extents may meet on its way. The visitor may shorten the
  // length; what lies exactly at its end is still visited, so that the order of the visits never matters.
  template <class Visit>
  void Along(const geometry::UnitRay& ray, const btVector3& halfExtents, const float& length,
             Visit visit) const {
    Walk(
        tree_.m_root, [&](const btDbvtVolume& node) { return MayMeet(node, ray, halfExtents, length); },
        visit);
  }

  template <class Visit>
  void ForAll(Visit visit) const {
    Walk(
        tree_.m_root, [](const btDbvtVolume&) { return true; }, visit);
  }

 private:
  struct Leaf {
    explicit Leaf(btDbvtNode& leaf) : middle(leaf.volume.Center()), node(&leaf), hasBody(leaf.data) {}

    btVector3 middle;
    btDbvtNode* node;
    bool hasBody;
  };

  static bool MayMeet(const btDbvtVolume& volume, const geometry::UnitRay& ray, const btVector3& halfExtents,
                      float length);

  template <class Enters, class Visit>
  static void Walk(const btDbvtNode* node, const Enters& enters, Visit& visit) {
    for (; node && enters(node->volume); node = node->childs[1]) {
      if (node->isleaf()) {
        if (node->data) visit(*static_cast<PhysicsBody*>(node->data));
        return;
      }
      Walk(node->childs[0], enters, visit);
    }
  }

  void Rebuild();
  void KeepShallow(btDbvtNode& leaf);
  void TakeApart(btDbvtNode& node);
  btDbvtNode& Join(std::span<Leaf> leaves);

  btDbvt tree_;
  // Since the last Settle: how many went into the tree one by one, and those that wait.
  int inserted_ = 0;
  std::vector<btDbvtNode*> waiting_;
  // In the tree, without a body.
  std::vector<btDbvtNode*> vacant_;
  // The nodes of the branch that is being rebuilt.
  std::vector<Leaf> leaves_;
  std::vector<btDbvtNode*> forks_;
};

}  // namespace engine
