#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/animation/animator_controller.h"
#include "engine/animation/human_bone.h"
#include "engine/objects/component.h"

namespace engine {

class LayerPlayer;

// Plays the states of its controller in scaled time, as its parameters lead it; see docs/animation.md. While
// it is disabled it stands still.
//
// A parameter is named by the number that Hash makes of its name, and is 0 or false until it is set. One that
// the controller does not have, or has as another kind, is an ArgumentError. Without a controller the
// animator only keeps whatever it is given.
class Animator final : public Component {
 public:
  Animator();
  ~Animator() override;

  // It remembers the name, for that error.
  static int Hash(std::string_view parameter);

  float GetFloat(int parameter) const;
  void SetFloat(int parameter, float value);
  int GetInt(int parameter) const;
  void SetInt(int parameter, int value);
  bool GetBool(int parameter) const;
  void SetBool(int parameter, bool value);
  // It stays set until a transition that asks for it is taken.
  void SetTrigger(int parameter);
  void SetTrigger(std::string_view name) { SetTrigger(Hash(name)); }

  // Whether any layer is in a state of that name; none is before the animator's first frame.
  bool IsInState(std::string_view name) const;
  // Leaves its states and forgets its parameters, to begin anew in its next frame. Its behaviours stay, and
  // so does what is subscribed to them.
  void Reset();

  // Those of a class or with that base, on all states, in the order of the file.
  template <class T>
  std::vector<T*> GetBehaviours() {
    std::vector<T*> found;
    for (StateBehaviour* behaviour : AllBehaviours()) {
      if (T* match = dynamic_cast<T*>(behaviour)) found.push_back(match);
    }
    return found;
  }

  // The object below its own that is called like the bone; null when there is none.
  SceneObject* GetBone(HumanBone bone) const;

  void OnEnabled() override;
  void OnDisabled() override;
  void OnDestroyed() override;

  RECORD(Animator, (controller_))

 private:
  friend class LayerPlayer;
  struct Enabled;
  struct Value {
    int parameter;
    double number;
  };

  double Get(const AnimatorController::Parameter& parameter) const;
  void Set(const AnimatorController::Parameter& parameter, double number);
  void Require(const AnimatorController::Parameter& parameter) const;
  // Made on first need, since behaviours may be asked for before the object was ever active.
  std::vector<LayerPlayer>& Layers();
  std::vector<StateBehaviour*> AllBehaviours();
  void Advance();

  std::shared_ptr<AnimatorController> controller_;
  std::vector<Value> values_;
  std::vector<LayerPlayer> layers_;
};

}  // namespace engine
