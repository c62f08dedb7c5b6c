/*
 * Connects code to an enemy's animator: hashed parameter names, a helper that sets the movement
 * parameters, and behaviours that stand on animator states and change parameters as those are
 * entered or left. Each kind of behaviour does its work in a base class, and the derived classes
 * only name the parameter. For an attack, one behaviour draws a number into AttackState on
 * entering its state, and another clears Attack on leaving its own.
 */
#pragma once

#include "engine/animation/animator.h"
#include "engine/animation/state_behaviour.h"
#include "engine/device/device.h"

namespace Ecs::Views::Linkable::Impl::Ai {

// The parameters of an enemy's animator.
namespace Animation::AnimationKeys {

// Each name is hashed once when the program starts, and inline gives all files the same constant.
// The strings must match the animator's parameters exactly, letter case included.
inline const int Walk = engine::Animator::Hash("Walk");
inline const int Die = engine::Animator::Hash("Die");
inline const int DieState = engine::Animator::Hash("DieState");
inline const int Impact = engine::Animator::Hash("Impact");
inline const int ImpactState = engine::Animator::Hash("ImpactState");
inline const int Attack = engine::Animator::Hash("Attack");
inline const int AttackState = engine::Animator::Hash("AttackState");
inline const int AttackType = engine::Animator::Hash("AttackType");
inline const int NearDeath = engine::Animator::Hash("NearDeath");

}  // namespace Animation::AnimationKeys

namespace AnimatorExtensions {

inline void SetVelocity(engine::Animator& animator, float x, float y) {
  // Hashed at the first call and kept, as this may be called often. The other overload ends here
  // too.
  static const int X = engine::Animator::Hash("X"), Y = engine::Animator::Hash("Y");
  animator.SetFloat(X, x);
  animator.SetFloat(Y, y);
}

inline void SetVelocity(engine::Animator& animator, const types::Vector2& velocity) {
  SetVelocity(animator, velocity.x, velocity.y);
}

}  // namespace AnimatorExtensions

namespace Animation::Behaviours {

// Clears a parameter when its state is left.
class AExitStateMachine : public engine::StateBehaviour {
 public:
  void OnStateExit(engine::Animator& animator, const engine::StateInfo&) override {
    // Left true, the parameter could lead the animator straight back into the state it has just
    // left.
    animator.SetBool(SetFalseAnimationKey(), false);
  }

 private:
  virtual int SetFalseAnimationKey() const = 0;
};

class AttackExitStateMachine final : public AExitStateMachine {
  int SetFalseAnimationKey() const override { return AnimationKeys::Attack; }
};

class ImpactExitStateMachine final : public AExitStateMachine {
  int SetFalseAnimationKey() const override { return AnimationKeys::Impact; }
};

// Clears a parameter when its state is entered.
class AEnterStateMachine : public engine::StateBehaviour {
 public:
  void OnStateEnter(engine::Animator& animator, const engine::StateInfo&) override {
    // Cleared at the start and not at the end, so that a request made while the state plays is not
    // wiped out when it is left.
    animator.SetBool(SetFalseAnimationKey(), false);
  }

 private:
  virtual int SetFalseAnimationKey() const = 0;
};

// Draws which of the states that follow its own is played.
class ARandomStateMachine : public engine::StateBehaviour {
 public:
  // Set for each state in its record, and to be kept in step with the number of states that
  // follow. The draw starts at 0, so they are numbered from there.
  int statesCount = 0;

  void OnStateEnter(engine::Animator& animator, const engine::StateInfo&) override {
    // Drawn afresh at each entry, so the same number may come twice in a row.
    animator.SetInt(StateKey(), engine::Device::Current().random().Range(0, statesCount));
  }

  RECORD(ARandomStateMachine, (statesCount))

 private:
  virtual int StateKey() const = 0;
};

// Draws into AttackState only; AttackType is a separate parameter and keeps its value.
class AttackRandomStateMachine final : public ARandomStateMachine {
  int StateKey() const override { return AnimationKeys::AttackState; }
};

class DieRandomStateMachine final : public ARandomStateMachine {
  int StateKey() const override { return AnimationKeys::DieState; }
};

class ImpactRandomStateMachine final : public ARandomStateMachine {
  int StateKey() const override { return AnimationKeys::ImpactState; }
};

}  // namespace Animation::Behaviours
}  // namespace Ecs::Views::Linkable::Impl::Ai
