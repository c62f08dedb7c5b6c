#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "types/maths.h"

namespace io {
struct XmlElement;
}

// Behaviour trees as an author's tool holds them. The running game reads only their texts.
namespace BehaviourTreeDesigner {
namespace Tasks {

// A node on the designer's canvas. Links do not own: all nodes belong to their BehaviorTreeData. A link that
// is refused is an InvalidOperationError, and changes nothing.
class ATaskScriptable {
 public:
  ATaskScriptable() = default;
  ATaskScriptable(const ATaskScriptable&) = delete;
  ATaskScriptable& operator=(const ATaskScriptable&) = delete;
  virtual ~ATaskScriptable() = default;

  types::Vector2 editorPosition;
  // Unique within its tree.
  std::string GUID;

  // -1 when it stands left of the other, else 1.
  int CompareTo(const ATaskScriptable& other) const;

  // A node that cannot have children ignores these two.
  virtual void ConnectChild(ATaskScriptable& /*child*/) {}
  virtual void DisconnectChild(ATaskScriptable& /*child*/) {}
  virtual bool CanConnectChild() const { return false; }
  const std::vector<ATaskScriptable*>& Children() const { return children_; }
  int ChildCount() const { return static_cast<int>(children_.size()); }
  bool ContainsChild(const ATaskScriptable& node) const;

  ATaskScriptable* Parent() const { return parent_; }
  // Only follows what the parents say: the new one must have it as a child; for null, the old one must not.
  virtual void Parent(ATaskScriptable* parent);
  // Warns when it has no parent.
  virtual void Unparent();
  // From its parent and all its children.
  void Disconnect();
  // The nearest first.
  std::vector<ATaskScriptable*> Ancestors() const;

  // Its parameters, as attributes. One that is missing or unreadable reads as 0.
  virtual void Serialize(io::XmlElement& /*element*/) const {}
  virtual void Deserialize(const io::XmlElement& /*element*/) {}

  // Its class.
  std::string ToString() const;

 protected:
  void Link(ATaskScriptable& child);
  void Unlink(ATaskScriptable& child);

  std::vector<ATaskScriptable*> children_;

 private:
  ATaskScriptable* parent_ = nullptr;
};

class AActionScriptable : public ATaskScriptable {};

class ACompositeScriptable : public ATaskScriptable {
 public:
  void ConnectChild(ATaskScriptable& child) final { Link(child); }
  void DisconnectChild(ATaskScriptable& child) final { Unlink(child); }
  bool CanConnectChild() const final { return true; }
  // From left to right.
  void SortChildren();
};

// What decorators and the root have in common.
class ASingleChildScriptable : public ATaskScriptable {
 public:
  void ConnectChild(ATaskScriptable& child) final;
  void DisconnectChild(ATaskScriptable& child) final { Unlink(child); }
  bool CanConnectChild() const final { return children_.empty(); }
};

class ADecoratorBaseScriptable : public ASingleChildScriptable {};

class RootScriptable final : public ASingleChildScriptable {
 public:
  using ATaskScriptable::Parent;
  void Parent(ATaskScriptable* parent) override;
  void Unparent() override { Parent(nullptr); }
};

// Stands for a task that the designer does not know.
class NullScriptable final : public AActionScriptable {};

}  // namespace Tasks

struct BehaviorTreeData {
  std::string Name;
  Tasks::RootScriptable* rootNode = nullptr;
  // Attached or not, the root too, in the order in which they were added.
  std::vector<std::unique_ptr<Tasks::ATaskScriptable>> nodes;

  template <class Node>
  Node& Add() {
    return static_cast<Node&>(*nodes.emplace_back(std::make_unique<Node>()));
  }
  void SetRoot(Tasks::RootScriptable& root) { rootNode = &root; }
  // The first one, or null.
  Tasks::ATaskScriptable* GetNodeByGuid(std::string_view guid) const;
};

}  // namespace BehaviourTreeDesigner
