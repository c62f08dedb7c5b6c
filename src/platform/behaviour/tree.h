#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "behaviour/node.h"

namespace behaviour {

// Made by a TreeBuilder.
class Tree {
 public:
  Tree(std::string name, std::unique_ptr<Composite> root) : name_(std::move(name)), root_(std::move(root)) {}

  const std::string& name() const { return name_; }
  // Has one child at most; without one, every tick fails.
  const Node& root() const { return *root_; }
  // How many passes are complete.
  std::int64_t passCount() const { return passCount_; }

  // Ticks the root once. Success or Failure completes the pass: the tasks that are still at Continue exit,
  // and the next tick begins afresh.
  Status Tick();
  // Ends the pass in the same way, wherever it stands.
  void Reset();

 private:
  std::string name_;
  std::unique_ptr<Composite> root_;
  std::int64_t passCount_ = 0;
};

}  // namespace behaviour
