#include "engine/physics/bounds_tree.h"

#include <algorithm>
#include <bit>
#include <utility>

namespace engine {
namespace {

// Metres of room around a body that has moved: it goes on for a while without changing the tree.
constexpr float Leeway = 0.2f;
constexpr int LeastCrowd = 64;

int AllowedDepth(std::size_t leaves) { return 2 * static_cast<int>(std::bit_width(leaves)); }

// As the library makes them, since it frees them.
btDbvtNode* NewNode() { return new (btAlignedAlloc(sizeof(btDbvtNode), alignof(btDbvtNode))) btDbvtNode(); }

}  // namespace

btDbvtNode* BoundsTree::Insert(PhysicsBody& body, const btDbvtVolume& volume) {
  if (!vacant_.empty()) {
    btDbvtNode* leaf = vacant_.back();
    vacant_.pop_back();
    leaf->data = &body;
    btDbvtVolume exact = volume;
    tree_.update(leaf, exact);
    KeepShallow(*leaf);
    return leaf;
  }
  // When a scene is loaded, building the whole tree at once is quicker and gives a better one.
  if (inserted_ > std::max(LeastCrowd, tree_.m_leaves / 4)) {
    btDbvtNode* leaf = waiting_.emplace_back(NewNode());
    leaf->volume = volume;
    leaf->data = &body;
    return leaf;
  }
  ++inserted_;
  btDbvtNode* leaf = tree_.insert(volume, &body);
  KeepShallow(*leaf);
  return leaf;
}

void BoundsTree::Remove(btDbvtNode* leaf) {
  leaf->data = nullptr;
  vacant_.push_back(leaf);
}

void BoundsTree::Settle() {
  if (std::exchange(inserted_, 0) == 0 && vacant_.empty()) return;
  // Now, so that no move or removal allocates.
  const std::size_t room = std::bit_ceil(tree_.m_leaves + waiting_.size());
  leaves_.reserve(room);
  forks_.reserve(room);
  vacant_.reserve(room);
  // Vacant leaves wait for the next bodies, so that a collider that comes and goes allocates nothing. Once
  // they are the most, as when a scene is unloaded, what stays is built anew.
  if (!waiting_.empty() || std::ssize(vacant_) > std::max(LeastCrowd, tree_.m_leaves / 2)) Rebuild();
}

// The whole tree, with the leaves that wait and without the vacant ones.
void BoundsTree::Rebuild() {
  leaves_.clear();
  TakeApart(*tree_.m_root);
  for (btDbvtNode* leaf : waiting_) {
    leaves_.emplace_back(*leaf);
    forks_.push_back(NewNode());
  }
  std::erase_if(leaves_, [](const Leaf& leaf) { return !leaf.hasBody; });
  tree_.m_leaves = static_cast<int>(leaves_.size());
  tree_.m_root = leaves_.empty() ? nullptr : &Join(leaves_);
  if (tree_.m_root) tree_.m_root->parent = nullptr;

  for (btDbvtNode* leaf : vacant_) btAlignedFree(leaf);
  for (btDbvtNode* spare : forks_) btAlignedFree(spare);
  forks_.clear();
  waiting_.clear();
  vacant_.clear();
}

void BoundsTree::Move(btDbvtNode* leaf, btDbvtVolume volume) {
  if (tree_.update(leaf, volume, Leeway)) KeepShallow(*leaf);
}

float BoundsTree::Reach(const btVector3& from, const btVector3& halfExtents) const {
  if (!tree_.m_root) return 0;
  const btDbvtVolume& all = tree_.m_root->volume;
  return ((from - all.Center()).absolute() + all.Extents() + halfExtents).length();
}

bool BoundsTree::MayMeet(const btDbvtVolume& volume, const geometry::UnitRay& ray,
                         const btVector3& halfExtents, float length) {
  float enter = 0;
  float leave = length;
  for (int axis = 0; axis < 3; ++axis) {
    const float low = volume.Mins()[axis] - halfExtents[axis] - ray.origin[axis];
    const float high = volume.Maxs()[axis] + halfExtents[axis] - ray.origin[axis];
    if (ray.direction[axis] == 0) {
      if (low > 0 || high < 0) return false;
      continue;
    }
    const float first = low / ray.direction[axis];
    const float last = high / ray.direction[axis];
    enter = std::max(enter, std::min(first, last));
    leave = std::min(leave, std::max(first, last));
  }
  return enter <= leave;
}

// Where a leaf lies too deep, the smallest branch above it that is too deep for its size is built anew. Large
// branches are thus rebuilt seldom, and an insertion costs a logarithm on average.
void BoundsTree::KeepShallow(btDbvtNode& leaf) {
  int depth = 0;
  for (const btDbvtNode* node = &leaf; node->parent; node = node->parent) ++depth;
  if (depth <= AllowedDepth(tree_.m_leaves)) return;

  leaves_.assign(1, Leaf(leaf));
  btDbvtNode* branch = &leaf;
  for (int height = 0; height <= AllowedDepth(leaves_.size()); ++height) {
    btDbvtNode* fork = branch->parent;
    TakeApart(*fork->childs[fork->childs[0] == branch ? 1 : 0]);
    forks_.push_back(fork);
    branch = fork;
  }
  // The last fork is the first to be used again, so the branch keeps its place in the tree.
  Join(leaves_);
}

void BoundsTree::TakeApart(btDbvtNode& node) {
  if (node.isleaf()) return leaves_.push_back(Leaf(node));
  forks_.push_back(&node);
  TakeApart(*node.childs[0]);
  TakeApart(*node.childs[1]);
}

// Halves the leaves across the axis on which their middles lie farthest apart.
btDbvtNode& BoundsTree::Join(std::span<Leaf> leaves) {
  if (leaves.size() == 1) return *leaves.front().node;
  btDbvtNode& fork = *forks_.back();
  forks_.pop_back();

  btVector3 low = leaves.front().middle, high = low;
  for (const Leaf& leaf : leaves) {
    low.setMin(leaf.middle);
    high.setMax(leaf.middle);
  }
  const int axis = (high - low).maxAxis();
  const std::size_t half = leaves.size() / 2;
  std::ranges::nth_element(leaves, leaves.begin() + static_cast<std::ptrdiff_t>(half), {},
                           [axis](const Leaf& leaf) { return leaf.middle[axis]; });
  fork.childs[0] = &Join(leaves.first(half));
  fork.childs[1] = &Join(leaves.subspan(half));
  fork.childs[0]->parent = fork.childs[1]->parent = &fork;
  Merge(fork.childs[0]->volume, fork.childs[1]->volume, fork.volume);
  return fork;
}

}  // namespace engine
