#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "behaviour/tree.h"

namespace behaviour {

// Makes a tree from top to bottom. Every node goes into the innermost open parent:
//
//   TreeBuilder().Sequence("guard").Condition("sees", sees).Do("shout", shout).End().Build();
//
// The root and decorators take one child; a second one is an InvalidOperationError.
class TreeBuilder {
 public:
  TreeBuilder();

  // Of the tree.
  TreeBuilder& Name(std::string name);

  // Parents, open until End().

  TreeBuilder& Open(std::string name, std::unique_ptr<Composite> parent);
  // Goes on from child to child, within one tick, while they fail. Fails when all have.
  TreeBuilder& Selector(std::string name);
  // A selector that takes its children in a new order after every reset.
  TreeBuilder& SelectorRandom(std::string name);
  // Goes on from child to child, within one tick, while they succeed. Succeeds when all have.
  TreeBuilder& Sequence(std::string name);
  // Ticks all children that have not succeeded yet, and then judges: if one has failed, it ends them all and
  // fails; when all have succeeded, it succeeds.
  TreeBuilder& Parallel(std::string name);
  // Gives what the function makes of its child; without a child it fails.
  TreeBuilder& Decorator(std::string name, std::function<Status(Node& child)> decorate);
  // These three pass Continue on.
  TreeBuilder& Inverter(std::string name);
  TreeBuilder& ReturnSuccess(std::string name);
  TreeBuilder& ReturnFailure(std::string name);
  // An InvalidOperationError when no parent is open.
  TreeBuilder& End();

  // Leaves.

  TreeBuilder& Add(std::string name, std::unique_ptr<Task> task);
  // Start and exit may be empty; see Task for when they are called.
  TreeBuilder& Do(std::string name, std::function<Status()> update, std::function<void()> start = {},
                  std::function<void()> exit = {});
  // Called "action".
  TreeBuilder& Do(std::function<Status()> update);
  TreeBuilder& Condition(std::string name, std::function<bool()> holds);
  // Succeeds when the device's random value is at most chance / outOf.
  TreeBuilder& RandomChance(std::string name, int chance, int outOf);
  // Called "wait". Succeeds once the frames in which it was ticked have lasted so long.
  TreeBuilder& Wait(float seconds);

  // Closes what is still open. The builder is used up.
  std::shared_ptr<Tree> Build();

 private:
  void Attach(std::string name, std::unique_ptr<Node> node);

  std::string name_;
  std::unique_ptr<Composite> root_;
  // From the root inwards.
  std::vector<Composite*> open_;
};

}  // namespace behaviour
