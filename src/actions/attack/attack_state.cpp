/*
 * Schedules the attack callback on entering the state and cancels it on leaving, so an attack
 * broken off early does not land, though the exit callback still runs.
 */
#include "actions/attack/attack_state.h"

#include <utility>

#include "core/utils/scene/scene_helpers.h"

namespace Game::Services::Attack {

void AttackState::DoAfter(float normalizedTime, std::function<void()> onAttack,
                          std::function<void()> onExit) {
  normalizedTime_ = normalizedTime;
  onAttack_ = std::move(onAttack);
  onExit_ = std::move(onExit);
}

void AttackState::OnStateEnter(engine::Animator& animator, const engine::StateInfo& state) {
  attackTween_ = Utils::DoDelay(animator, state.length * state.speed * normalizedTime_, [this] {
    if (onAttack_) onAttack_();
  });
}

void AttackState::OnStateExit(engine::Animator& /*animator*/, const engine::StateInfo& /*state*/) {
  // Empties the field before the kill, so no ended tween stays behind.
  std::exchange(attackTween_, {}).Kill();
  if (onExit_) onExit_();
}

}  // namespace Game::Services::Attack
