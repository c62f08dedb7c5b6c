/*
 * Adds the game's own nodes to a behaviour tree: two parents that start over from their first
 * child in every tick, waits that run on the game's clock, and a chance that is drawn anew. The
 * classes stay private to this file, and the functions at its end wrap them and hand them to the
 * tree. The parents remember a child through ChildIndex, while a wait remembers the time at which
 * it ends. Nodes keep references to the clock and the random source, which must outlive them.
 */
#include "ai/trees/game_nodes.h"

#include "core/loop/time_provider.h"
#include "core/utils/random/random.h"

namespace Game::Models::Ai::Utils {
namespace {

using behaviour::Status;
using BehaviourTreeBuilderExtensions::Logic;
using MvUtils::RandomProvider::IRandomProvider;
using MvUtils::TimeProvider::ITimeProvider;

class ARepeatingComposite : public behaviour::Composite {
 protected:
  // The children before the remembered one begin afresh; that one goes on.
  Status TickChild(std::size_t index) {
    behaviour::Node& child = *children()[index];
    // Say child 1 was running. In the next tick child 0 is reset and asked again, while child 1 is
    // not reset and keeps its progress. Resetting that one too would start its action over in
    // every tick.
    if (index < ChildIndex()) child.Reset();
    return child.Tick();
  }
};

class Repeater final : public ARepeatingComposite {
  Status OnUpdate() override {
    for (std::size_t i = 0; i < children().size(); ++i) {
      const Status status = TickChild(i);
      // Only a running child is remembered. If A succeeds and B continues, the index becomes 1, so
      // the next tick resets A and resumes B.
      if (status == Status::Continue) ChildIndex(i);
      if (status != Status::Success) return status;
    }
    // Also the answer when there are no children; the selector below answers failure in that case.
    return Status::Success;
  }
};

class SelectorRepeater final : public ARepeatingComposite {
  Status OnUpdate() override {
    for (std::size_t i = 0; i < children().size(); ++i) {
      const Status status = TickChild(i);
      if (status == Status::Failure) continue;
      // Remembered for success as well as for a running child. If child 0 takes over from child 1,
      // the index drops to 0 and child 1 is neither ticked nor reset here.
      ChildIndex(i);
      return status;
    }
    return Status::Failure;
  }
};

class AWaitWithProvider : public behaviour::Task {
 protected:
  AWaitWithProvider(const ITimeProvider& time, Logic continueLogic)
      : timeProvider_(time), continueLogic_(std::move(continueLogic)) {}

  void WaitFor(float seconds) { endTime_ = timeProvider_.Time() + seconds; }

 private:
  Status OnUpdate() final {
    // The comparison is strict: a wait of 2 seconds begun at 10 still continues at 12 and succeeds
    // at the first tick after it. Even a delay of 0 lasts until the clock has moved.
    if (endTime_ < timeProvider_.Time()) return Status::Success;
    // The logic is optional, and calling an empty std::function would throw.
    if (continueLogic_) continueLogic_();
    return Status::Continue;
  }

  const ITimeProvider& timeProvider_;
  Logic continueLogic_;
  // Means nothing until OnStart has called WaitFor, so each derived class has to do that.
  float endTime_ = 0;
};

class WaitTimeWithProvider final : public AWaitWithProvider {
 public:
  WaitTimeWithProvider(const ITimeProvider& time, float delay, Logic startLogic, Logic continueLogic)
      : AWaitWithProvider(time, std::move(continueLogic)),
        delay_(delay),
        startLogic_(std::move(startLogic)) {}

 private:
  void OnStart() override {
    WaitFor(delay_);
    if (startLogic_) startLogic_();
  }

  float delay_;
  Logic startLogic_;
};

class WaitCustomTimeWithProvider final : public AWaitWithProvider {
 public:
  WaitCustomTimeWithProvider(const ITimeProvider& time, std::function<float()> delay, Logic continueLogic)
      : AWaitWithProvider(time, std::move(continueLogic)), delayFunc_(std::move(delay)) {}

 private:
  void OnStart() override { WaitFor(delayFunc_()); }

  // Unlike the logics it is called without a test, so it must not be empty.
  std::function<float()> delayFunc_;
};

class CustomRandomChance final : public behaviour::Condition {
 public:
  CustomRandomChance(IRandomProvider& random, std::function<float()> chance)
      : randomProvider_(random), chanceGetter_(std::move(chance)) {}

 private:
  bool Holds() override {
    const float chance = chanceGetter_();
    // With a chance of 0.3, a draw of 0.29 holds and one of 0.3 does not. Being strict, it lets a
    // chance of 0 fail even when 0 is drawn.
    return chance > randomProvider_.Value();
  }

  IRandomProvider& randomProvider_;
  std::function<float()> chanceGetter_;
};

}  // namespace

namespace BehaviourTreeBuilderExtensions {

TreeBuilder& Repeater(TreeBuilder& tree, std::string name) {
  // The prefix is needed, because here the bare name means this function and not the node class.
  // The parent is left open, and the caller must end it after adding the children.
  return tree.Open(std::move(name), std::make_unique<Utils::Repeater>());
}

TreeBuilder& SelectorRepeater(TreeBuilder& tree, std::string name) {
  return tree.Open(std::move(name), std::make_unique<Utils::SelectorRepeater>());
}

TreeBuilder& Do(TreeBuilder& tree, std::string name, Logic start, std::function<Status()> update,
                Logic exit) {
  // The tree takes the update before the start, so the arguments change places here.
  return tree.Do(std::move(name), std::move(update), std::move(start), std::move(exit));
}

TreeBuilder& WaitTime(TreeBuilder& tree, std::string name, const ITimeProvider& time, float delay,
                      Logic continueLogic) {
  // The empty braces stand for the start logic, and the sixth argument selects the other overload.
  return WaitTime(tree, std::move(name), time, delay, {}, std::move(continueLogic));
}

TreeBuilder& WaitTime(TreeBuilder& tree, std::string name, const ITimeProvider& time, float delay,
                      Logic startLogic, Logic continueLogic) {
  return tree.Add(std::move(name), std::make_unique<WaitTimeWithProvider>(time, delay, std::move(startLogic),
                                                                          std::move(continueLogic)));
}

TreeBuilder& WaitCustomTime(TreeBuilder& tree, std::string name, const ITimeProvider& time,
                            std::function<float()> delay, Logic continueLogic) {
  return tree.Add(std::move(name), std::make_unique<WaitCustomTimeWithProvider>(time, std::move(delay),
                                                                                std::move(continueLogic)));
}

TreeBuilder& RandomChance(TreeBuilder& tree, std::string name, IRandomProvider& random,
                          std::function<float()> chance) {
  return tree.Add(std::move(name), std::make_unique<CustomRandomChance>(random, std::move(chance)));
}

}  // namespace BehaviourTreeBuilderExtensions
}  // namespace Game::Models::Ai::Utils
