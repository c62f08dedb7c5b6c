#pragma once

#include "engine/objects/scene_object.h"
#include "types/numbers.h"

// What bends a model's bones on top of its animation. The headless engine poses no bones: it keeps how
// strongly each of these would act. Weights are kept within 0 and 1.
namespace engine {

class RigPart : public Component {
 public:
  float weight() const { return weight_; }
  void weight(float weight) { weight_ = types::Clamp01(weight); }

  RECORD(RigPart, (weight_))

 private:
  float weight_ = 1;
};

// Weighs all constraints below it.
class RigLayer final : public RigPart {};

// Takes an object along with others, as if it were their child.
class MultiParentConstraint final : public RigPart {};

// Bends an arm or a leg to reach a target, the elbow or knee towards a hint.
class TwoBoneConstraint final : public RigPart {
 public:
  float hintWeight() const { return hintWeight_; }
  void hintWeight(float weight) { hintWeight_ = types::Clamp01(weight); }

  RECORD_EXTENDS(TwoBoneConstraint, RigPart, (hintWeight_))

 private:
  float hintWeight_ = 1;
};

// Bends all bones from the root to the tip, those of a finger for instance, to reach the target.
class ChainConstraint final : public RigPart {
 public:
  Handle<SceneObject> root;
  Handle<SceneObject> tip;
  Handle<SceneObject> target;

  RECORD_EXTENDS(ChainConstraint, RigPart, (root), (tip), (target))
};

}  // namespace engine
