#pragma once

#include "engine/animation/state_behaviour.h"
#include "rx/subject.h"

// Stand on states of a character's animator, and tell its view how far the animation has come.
namespace Ecs::Views::Linkable::Impl::Ai::Animation::Behaviours {

class ACallbackStateMachine : public engine::StateBehaviour {
 public:
  // Within the state: 0 at its start, 1 at its end.
  float eventTime = 0;

  // Once in each pass through the state, when that time has come.
  const rx::Stream<>& Trigger() const { return trigger_; }
  const rx::Stream<>& Exit() const { return exit_; }

  void OnStateEnter(engine::Animator&, const engine::StateInfo&) override { isArmed_ = true; }

  void OnStateUpdate(engine::Animator&, const engine::StateInfo& state) override {
    if (!isArmed_ || state.normalizedTime < eventTime) return;
    isArmed_ = false;
    trigger_.Next();
  }

  void OnStateExit(engine::Animator&, const engine::StateInfo&) override { exit_.Next(); }

  RECORD(ACallbackStateMachine, (eventTime))

 private:
  bool isArmed_ = false;
  rx::Subject<> trigger_;
  rx::Subject<> exit_;
};

class AttackCallbackStateMachine final : public ACallbackStateMachine {};
class ImpactCallbackStateMachine final : public ACallbackStateMachine {};
class WakeCallbackStateMachine final : public ACallbackStateMachine {};
class UseToolCallbackStateMachine final : public ACallbackStateMachine {};

}  // namespace Ecs::Views::Linkable::Impl::Ai::Animation::Behaviours
