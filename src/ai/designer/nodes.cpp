/*
 * Keeps the links between the nodes of a behaviour tree in step in both directions: a parent lists
 * its children, and each child points back. Link and Unlink change the list first and then call
 * Parent, which checks the list before it accepts the pointer. If Parent refuses, the list is put
 * back and the error passed on.
 */
#include "ai/designer/nodes.h"

#include <algorithm>

#include "types/class_name.h"
#include "types/errors.h"
#include "types/log.h"
#include "types/text.h"

namespace BehaviourTreeDesigner {
namespace Tasks {
namespace {

[[noreturn]] void Refuse(std::string_view format, const ATaskScriptable& first,
                         const ATaskScriptable& second) {
  throw types::InvalidOperationError(types::Format(format, first.ToString(), second.ToString()));
}

}  // namespace

int ATaskScriptable::CompareTo(const ATaskScriptable& other) const {
  return editorPosition.x < other.editorPosition.x ? -1 : 1;
}

bool ATaskScriptable::ContainsChild(const ATaskScriptable& node) const {
  return std::ranges::find(children_, &node) != children_.end();
}

void ATaskScriptable::Parent(ATaskScriptable* parent) {
  if (!parent && parent_ && parent_->ContainsChild(*this))
    Refuse("Cannot set parent of {0} to null because {1} still contains it in its children", *this, *parent_);
  // The list has to be changed before the pointer, for connecting as for removing. Calling this
  // without updating the children first throws and leaves the old parent in place.
  if (parent && !parent->ContainsChild(*this))
    Refuse("{0} must contain {1} as a child before setting the child parent property", *parent, *this);
  parent_ = parent;
}

void ATaskScriptable::Unparent() {
  if (parent_)
    parent_->DisconnectChild(*this);
  else
    types::Log::Warning(types::Format("Attempted unparenting {0} while it has no parent", ToString()));
}

void ATaskScriptable::Disconnect() {
  // The parent goes first, then the children from the last to the first. Each Unlink shortens the
  // list, which is what ends the loop.
  if (parent_) Unparent();
  while (!children_.empty()) Unlink(*children_.back());
}

std::vector<ATaskScriptable*> ATaskScriptable::Ancestors() const {
  // Ordered from the nearest parent up to the top, and empty for a node without a parent.
  std::vector<ATaskScriptable*> ancestors;
  for (ATaskScriptable* node = parent_; node; node = node->parent_) ancestors.push_back(node);
  return ancestors;
}

std::string ATaskScriptable::ToString() const { return types::ClassName(typeid(*this)); }

void ATaskScriptable::Link(ATaskScriptable& child) {
  children_.push_back(&child);
  try {
    child.Parent(this);
  } catch (...) {
    // Reached, for instance, when the child is a Root, whose Parent always throws. The child was
    // appended last, so removing the last entry restores the list.
    children_.pop_back();
    throw;
  }
}

void ATaskScriptable::Unlink(ATaskScriptable& child) {
  const auto found = std::ranges::find(children_, &child);
  if (found == children_.end()) Refuse("{0} is not a child of {1}", child, *this);
  const auto place = children_.erase(found);
  try {
    child.Parent(nullptr);
  } catch (...) {
    // Goes back to the place it was taken from, because the order of children matters: if removing
    // B from A, B, C is refused, the list is A, B, C again.
    children_.insert(place, &child);
    throw;
  }
}

void ACompositeScriptable::SortChildren() {
  // Orders children from left to right in the editor. For equal x, CompareTo gives 1 both ways, so
  // neither counts as less and the stable sort keeps their present order.
  std::ranges::stable_sort(children_,
                           [](const auto* left, const auto* right) { return left->CompareTo(*right) < 0; });
}

void ASingleChildScriptable::ConnectChild(ATaskScriptable& child) {
  if (!CanConnectChild()) Refuse("{0} already has a connected child, cannot connect {1}", *this, child);
  Link(child);
}

void RootScriptable::Parent(ATaskScriptable* /*parent*/) {
  // Throws for null as well, since the argument is not looked at.
  throw types::InvalidOperationError("The Root node cannot have a parent connection");
}

}  // namespace Tasks

Tasks::ATaskScriptable* BehaviorTreeData::GetNodeByGuid(std::string_view guid) const {
  // The first match wins. The node still belongs to this tree, so the pointer is good only as long
  // as the tree keeps it.
  for (const auto& node : nodes) {
    if (node->GUID == guid) return node.get();
  }
  return nullptr;
}

}  // namespace BehaviourTreeDesigner
