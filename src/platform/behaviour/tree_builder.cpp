/*
 * Builds trees out of the node types defined here. Each added node passes through Attach, which
 * names it and gives it to the innermost open parent, the last in open_. That list holds plain
 * pointers, since the nodes belong to their parents and, through them, to root_. In a built tree
 * the parents make one status of their children's answers, while the leaves call the given
 * functions or count time. Build hands root_ on, and an empty root_ then marks the builder as used
 * up.
 */
#include "behaviour/tree_builder.h"

#include <utility>

#include "engine/device/device.h"
#include "types/errors.h"

namespace behaviour {
namespace {

// Sequences and selectors, which differ in the status that lets them go on.
class Chain : public Composite {
 public:
  explicit Chain(Status goesOn) : goesOn_(goesOn) {}

 protected:
  // The index outlives the tick, so a child at Continue is the first to be ticked next time. In a
  // sequence whose children give Success and then Continue, the index stays at 1 and child 0 is
  // not asked again. An empty sequence succeeds and an empty selector fails.
  Status OnUpdate() override {
    for (; ChildIndex() < children().size(); ChildIndex(ChildIndex() + 1)) {
      if (const Status status = ChildAt(ChildIndex()).Tick(); status != goesOn_) return status;
    }
    return goesOn_;
  }

  virtual Node& ChildAt(std::size_t place) { return *children()[place]; }

 private:
  Status goesOn_;
};

class RandomSelector final : public Chain {
 public:
  RandomSelector() : Chain(Status::Failure) {}

  void AddChild(std::unique_ptr<Node> child) override {
    // The pointer is read before the move empties child.
    order_.push_back(child.get());
    Chain::AddChild(std::move(child));
  }

 private:
  Status OnUpdate() override {
    // One order lasts the whole pass: a shuffle between ticks could put another child at the index
    // where the selector waits.
    if (!std::exchange(isShuffled_, true)) {
      types::Random& random = engine::Device::Current().random();
      // Fills the places from the last down, so three children take two draws, with left at 3 and
      // then 2.
      for (int left = static_cast<int>(order_.size()); left > 1; --left)
        std::swap(order_[left - 1], order_[random.Range(0, left)]);
    }
    return Chain::OnUpdate();
  }
  void OnReset() override { isShuffled_ = false; }
  Node& ChildAt(std::size_t place) override { return *order_[place]; }

  std::vector<Node*> order_;
  bool isShuffled_ = false;
};

class ParallelNode final : public Composite {
 public:
  void AddChild(std::unique_ptr<Node> child) override {
    hasSucceeded_.push_back(false);
    Composite::AddChild(std::move(child));
  }

 private:
  // A failure does not cut the round short, and children that succeeded earlier are skipped
  // without spoiling allSucceeded. After Success and Continue the node gives Continue; the next
  // tick asks only the second child, whose Success completes the node. Without children it
  // succeeds.
  Status OnUpdate() override {
    bool oneFailed = false;
    bool allSucceeded = true;
    for (std::size_t i = 0; i < children().size(); ++i) {
      if (hasSucceeded_[i]) continue;
      const Status status = children()[i]->Tick();
      hasSucceeded_[i] = status == Status::Success;
      oneFailed |= status == Status::Failure;
      allSucceeded &= status == Status::Success;
    }
    if (!oneFailed) return allSucceeded ? Status::Success : Status::Continue;
    // Composite::Tick has set wasTicked_ already, so this reaches the children and lets those
    // still at Continue exit.
    End();
    return Status::Failure;
  }
  void OnReset() override { hasSucceeded_.assign(hasSucceeded_.size(), false); }

  std::vector<bool> hasSucceeded_;
};

class DecoratorNode final : public Composite {
 public:
  explicit DecoratorNode(std::function<Status(Node&)> decorate) : decorate_(std::move(decorate)) {}

  void AddChild(std::unique_ptr<Node> child) override {
    if (!children().empty()) {
      throw types::InvalidOperationError("\"" + name() + "\" takes one child, so \"" + child->name() +
                                         "\" is one too many");
    }
    Composite::AddChild(std::move(child));
  }

 private:
  Status OnUpdate() override { return children().empty() ? Status::Failure : decorate_(*children().front()); }

  std::function<Status(Node&)> decorate_;
};

// Continue is kept apart because the child has not decided yet. Mapping(Failure, Success) turns
// Success into Failure and the reverse.
auto Mapping(Status ofSuccess, Status ofFailure) {
  return [=](Node& child) {
    const Status status = child.Tick();
    if (status == Status::Continue) return status;
    return status == Status::Success ? ofSuccess : ofFailure;
  };
}

class FunctionAction final : public Task {
 public:
  FunctionAction(std::function<Status()> update, std::function<void()> start, std::function<void()> exit)
      : update_(std::move(update)), start_(std::move(start)), exit_(std::move(exit)) {}

 private:
  void OnStart() override {
    if (start_) start_();
  }
  // Unlike start_ and exit_, update_ is called unchecked and must not be empty.
  Status OnUpdate() override { return update_(); }
  void OnExit() override {
    if (exit_) exit_();
  }

  std::function<Status()> update_;
  std::function<void()> start_;
  std::function<void()> exit_;
};

class FunctionCondition final : public Condition {
 public:
  explicit FunctionCondition(std::function<bool()> holds) : holds_(std::move(holds)) {}

 private:
  bool Holds() override { return holds_(); }

  std::function<bool()> holds_;
};

class WaitTask final : public Task {
 public:
  explicit WaitTask(float seconds) : seconds_(seconds) {}

 private:
  void OnStart() override { waited_ = 0; }
  // The frame of the first tick counts too: leaving Rounding aside, a wait of 0.5 with frames of
  // 0.25 succeeds on its second tick. Rounding lets a sum that falls just short of seconds_ pass.
  Status OnUpdate() override {
    waited_ += engine::Device::Current().clock().deltaTime();
    return waited_ + engine::Clock::Rounding >= seconds_ ? Status::Success : Status::Continue;
  }

  float seconds_;
  double waited_ = 0;
};

}  // namespace

// root_ is declared before open_ and so is set when open_ takes its pointer.
TreeBuilder::TreeBuilder()
    : root_(std::make_unique<DecoratorNode>([](Node& child) { return child.Tick(); })), open_{root_.get()} {
  root_->name("root");
}

TreeBuilder& TreeBuilder::Name(std::string name) {
  name_ = std::move(name);
  return *this;
}

TreeBuilder& TreeBuilder::Open(std::string name, std::unique_ptr<Composite> parent) {
  Composite* opened = parent.get();
  // Attaching comes before the push, so the node goes into the parent that was innermost until
  // now, and a refusal leaves open_ unchanged.
  Attach(std::move(name), std::move(parent));
  open_.push_back(opened);
  return *this;
}

TreeBuilder& TreeBuilder::Selector(std::string name) {
  return Open(std::move(name), std::make_unique<Chain>(Status::Failure));
}

TreeBuilder& TreeBuilder::SelectorRandom(std::string name) {
  return Open(std::move(name), std::make_unique<RandomSelector>());
}

TreeBuilder& TreeBuilder::Sequence(std::string name) {
  return Open(std::move(name), std::make_unique<Chain>(Status::Success));
}

TreeBuilder& TreeBuilder::Parallel(std::string name) {
  return Open(std::move(name), std::make_unique<ParallelNode>());
}

TreeBuilder& TreeBuilder::Decorator(std::string name, std::function<Status(Node&)> decorate) {
  return Open(std::move(name), std::make_unique<DecoratorNode>(std::move(decorate)));
}

TreeBuilder& TreeBuilder::Inverter(std::string name) {
  return Decorator(std::move(name), Mapping(Status::Failure, Status::Success));
}

TreeBuilder& TreeBuilder::ReturnSuccess(std::string name) {
  return Decorator(std::move(name), Mapping(Status::Success, Status::Success));
}

TreeBuilder& TreeBuilder::ReturnFailure(std::string name) {
  return Decorator(std::move(name), Mapping(Status::Failure, Status::Failure));
}

TreeBuilder& TreeBuilder::End() {
  // The first entry is the root, which End never closes.
  if (open_.size() <= 1) throw types::InvalidOperationError("The tree has no open parent to close");
  open_.pop_back();
  return *this;
}

TreeBuilder& TreeBuilder::Add(std::string name, std::unique_ptr<Task> task) {
  Attach(std::move(name), std::move(task));
  return *this;
}

TreeBuilder& TreeBuilder::Do(std::string name, std::function<Status()> update, std::function<void()> start,
                             std::function<void()> exit) {
  return Add(std::move(name),
             std::make_unique<FunctionAction>(std::move(update), std::move(start), std::move(exit)));
}

TreeBuilder& TreeBuilder::Do(std::function<Status()> update) { return Do("action", std::move(update)); }

TreeBuilder& TreeBuilder::Condition(std::string name, std::function<bool()> holds) {
  return Add(std::move(name), std::make_unique<FunctionCondition>(std::move(holds)));
}

TreeBuilder& TreeBuilder::RandomChance(std::string name, int chance, int outOf) {
  // The casts keep the fraction: 1 out of 4 gives 0.25, where whole numbers would give 0.
  const float probability = static_cast<float>(chance) / static_cast<float>(outOf);
  return Condition(std::move(name),
                   [probability] { return engine::Device::Current().random().Value() <= probability; });
}

TreeBuilder& TreeBuilder::Wait(float seconds) { return Add("wait", std::make_unique<WaitTask>(seconds)); }

std::shared_ptr<Tree> TreeBuilder::Build() {
  if (!root_) throw types::InvalidOperationError("The tree has been built already");
  open_.clear();
  return std::make_shared<Tree>(std::move(name_), std::move(root_));
}

void TreeBuilder::Attach(std::string name, std::unique_ptr<Node> node) {
  // After Build open_ is empty, so back() must not be reached.
  if (!root_) throw types::InvalidOperationError("The tree has been built already");
  // AddChild may quote the name in its error, so it is set first.
  node->name(std::move(name));
  open_.back()->AddChild(std::move(node));
}

}  // namespace behaviour
