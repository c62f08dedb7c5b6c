#pragma once

#include <cstdint>
#include <memory>
#include <string_view>
#include <vector>

#include "engine/animation/animator_controller.h"

namespace engine {

// Where one animator stands in one layer of its controller. For the engine's own sources.
//
// Behaviours and events run the game's code, which may reset, disable or destroy the animator in mid-frame.
class LayerPlayer {
 public:
  // Both must outlive it.
  LayerPlayer(Animator& animator, const AnimatorController::Layer& layer);

  // False when the animator was reset, disabled or destroyed meanwhile.
  bool Advance(double seconds);
  void Reset();

  bool IsIn(std::string_view state) const { return current_ && current_->plan->name == state; }
  void CollectBehaviours(std::vector<StateBehaviour*>& found) const;

 private:
  using Transition = AnimatorController::Transition;
  using Callback = void (StateBehaviour::*)(Animator&, const StateInfo&);

  struct State {
    const AnimatorController::State* plan;
    std::vector<std::unique_ptr<StateBehaviour>> behaviours = {};
    // How many of them have heard "enter" and not yet "exit".
    std::size_t entered = 0;
    bool wasEnteredThisFrame = false;
  };

  bool IsInterrupted() const;
  // The one that comes first within so many seconds, as the parameters stand; null when none does.
  const Transition* NextTransition(double seconds) const;
  bool Holds(const AnimatorController::Condition& condition) const;
  double SecondsUntil(double normalizedTime) const;

  void PlayUntil(double normalizedTime);
  void SendEvents();
  void Take(const Transition& transition);
  void Enter(State& state);
  void Exit();
  void Call(StateBehaviour& behaviour, Callback callback, const State& state) const;

  Animator& animator_;
  std::vector<State> states_;
  State* current_ = nullptr;
  // Normalised.
  double time_ = 0;
  // In the current state, over all its laps.
  std::uint64_t eventsSent_ = 0;
  bool wasReset_ = false;
};

}  // namespace engine
