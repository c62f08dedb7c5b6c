#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/animation/state_behaviour.h"
#include "engine/content/assets.h"
#include "types/enums.h"

namespace engine {

ENUM(ParameterKind, (Float, 0), (Int, 1), (Bool, 2), (Trigger, 3))

// The states and transitions that animators play, as a file gives them; docs/animation.md tells its form.
class AnimatorController final : public SelfReadingAsset {
 public:
  struct Parameter {
    int id;
    ParameterKind kind;
  };

  enum class Comparison { Equal, NotEqual, Less, Greater };

  // Bools and triggers count as 0 or 1.
  struct Condition {
    Parameter parameter;
    Comparison comparison;
    double value;
  };

  struct Transition {
    // Among the states of its layer.
    int to;
    // The normalised time that it waits for.
    float after;
    std::vector<Condition> conditions;
  };

  struct Event {
    // Normalised time.
    float at;
    std::string method;
    int argument;
  };

  // Holds the values that the animators' own objects begin with.
  struct Behaviour {
    const StateBehaviourClass* type;
    std::shared_ptr<StateBehaviour> original;

    std::unique_ptr<StateBehaviour> Copy() const;
  };

  struct State {
    std::string name;
    float length;
    float speed;
    bool loops;
    std::vector<Behaviour> behaviours = {};
    // In order of time.
    std::vector<Event> events = {};
    // Those that lead away from it, in the order of the file.
    std::vector<Transition> transitions = {};
  };

  // Begins in its first state.
  struct Layer {
    std::vector<State> states;
  };

  const std::vector<Parameter>& parameters() const { return parameters_; }
  // Null when there is none.
  const Parameter* FindParameter(int id) const;
  const std::vector<Layer>& layers() const { return layers_; }

  void Read(const AssetText& text) override;

 private:
  std::vector<Parameter> parameters_;
  std::vector<Layer> layers_;
};

}  // namespace engine
