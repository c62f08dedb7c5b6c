#pragma once

// The game itself does not use this.

#include <map>
#include <vector>

#include "types/errors.h"
#include "types/interfaces.h"
#include "types/value.h"

// State machines that keep no state of their own: their owner does.
namespace Libs::Fsm {

template <class TOwner, class TState>
struct IFsmState {
  virtual ~IFsmState() = default;
  // What this object stands for.
  virtual TState State() const = 0;
  virtual void Enter(TOwner& owner) = 0;
  virtual void Execute(TOwner& owner) = 0;
  virtual void Exit(TOwner& owner) = 0;
};

template <class TOwner, class TState>
struct IStateMachine {
  virtual ~IStateMachine() = default;
  // Changes over from the current state to the next where they differ, then carries out the next one.
  virtual void Execute(TState current, TState next, TOwner& owner) = 0;
};

namespace Impls {

template <class TOwner, class TState>
class DefaultStateMachine final : public Implements<IStateMachine<TOwner, TState>> {
 public:
  // The states live as long as the machine. Two objects for one state are a DuplicateKeyError.
  explicit DefaultStateMachine(const std::vector<IFsmState<TOwner, TState>*>& states) {
    for (auto* state : states) {
      if (!states_.emplace(state->State(), state).second) {
        throw types::DuplicateKeyError("There are two objects for the state " +
                                       types::TextOf(state->State()));
      }
    }
  }

  void Execute(TState current, TState next, TOwner& owner) override {
    if (!(current == next)) {
      Find(current).Exit(owner);
      Find(next).Enter(owner);
    }
    Find(next).Execute(owner);
  }

 private:
  IFsmState<TOwner, TState>& Find(const TState& state) const {
    const auto found = states_.find(state);
    if (found == states_.end()) {
      throw types::KeyNotFoundError("There is no object for the state " + types::TextOf(state));
    }
    return *found->second;
  }

  std::map<TState, IFsmState<TOwner, TState>*> states_;
};

}  // namespace Impls
}  // namespace Libs::Fsm
