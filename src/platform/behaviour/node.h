#pragma once

#include <cstddef>
#include <memory>
#include <span>
#include <string>
#include <vector>

// Behaviour trees. A tree works in passes: one lasts from its first tick until the tick in which the root
// succeeds or fails. Within a pass a node remembers how far it has come, even when it has finished; only a
// reset makes it begin afresh. Ticks allocate nothing.
namespace behaviour {

enum class Status { Success = 0, Failure = 1, Continue = 2 };

class Node {
 public:
  Node() = default;
  Node(const Node&) = delete;
  Node& operator=(const Node&) = delete;
  virtual ~Node() = default;

  const std::string& name() const { return name_; }
  void name(std::string name) { name_ = std::move(name); }
  // None for a task.
  virtual std::span<const std::unique_ptr<Node>> children() const { return {}; }

  virtual Status Tick() = 0;
  // Lets every task exit that is still at Continue, here and below.
  virtual void End() = 0;
  // The same, and all of them begin afresh at their next tick.
  virtual void Reset() = 0;

 private:
  std::string name_;
};

// The base of leaves.
class Task : public Node {
 public:
  Status Tick() final;
  void End() final;
  void Reset() final;

 protected:
  // Before its first tick ever.
  virtual void OnInit() {}
  // Before its first tick in a pass or after a reset. A finished task that is ticked again does not start.
  virtual void OnStart() {}
  virtual Status OnUpdate() = 0;
  // After an update that succeeded or failed, and when it is ended or reset at Continue. Not when the tree is
  // destroyed.
  virtual void OnExit() {}

 private:
  bool isInitialized_ = false;
  bool hasStarted_ = false;
  bool isRunning_ = false;
};

// The base of leaves that succeed when something is so, and else fail.
class Condition : public Task {
 protected:
  virtual bool Holds() = 0;

 private:
  Status OnUpdate() final { return Holds() ? Status::Success : Status::Failure; }
};

// The base of nodes with children.
class Composite : public Node {
 public:
  std::span<const std::unique_ptr<Node>> children() const final { return children_; }
  virtual void AddChild(std::unique_ptr<Node> child);
  // The child that it stands at: 0 after a reset, and kept when it finishes.
  std::size_t ChildIndex() const { return childIndex_; }

  Status Tick() final;
  void End() final;
  void Reset() final;

 protected:
  void ChildIndex(std::size_t index) { childIndex_ = index; }

  virtual Status OnUpdate() = 0;
  // For what a subclass remembers of a pass.
  virtual void OnReset() {}

 private:
  std::vector<std::unique_ptr<Node>> children_;
  std::size_t childIndex_ = 0;
  // Branches that a pass has not entered need no reset.
  bool wasTicked_ = false;
};

}  // namespace behaviour
