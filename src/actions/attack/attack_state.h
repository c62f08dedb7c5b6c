#pragma once

#include <functional>

#include "engine/animation/state_behaviour.h"
#include "tween/tween.h"

namespace Game::Services::Attack {

// On an animator's state: tells when a share of it has played, counted in real time, and when it is left.
class AttackState final : public engine::StateBehaviour {
 public:
  // For every later entering. Either callback may be empty.
  void DoAfter(float normalizedTime, std::function<void()> onAttack, std::function<void()> onExit);

  void OnStateEnter(engine::Animator& animator, const engine::StateInfo& state) override;
  void OnStateExit(engine::Animator& animator, const engine::StateInfo& state) override;

 private:
  float normalizedTime_ = 0;
  std::function<void()> onAttack_;
  std::function<void()> onExit_;
  tween::Tween attackTween_;
};

}  // namespace Game::Services::Attack
