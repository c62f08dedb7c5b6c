#pragma once

#include <functional>
#include <memory>
#include <string>
#include <utility>

#include "engine/device/routines.h"
#include "scenarios/harness/search.h"
#include "types/value.h"

// What steps wait for. They never poll by hand.
namespace Plugins::UITest {

// Of every wait that sets no other, in seconds.
inline constexpr float DefaultTimeout = 2;

struct ICondition {
  virtual ~ICondition() = default;
  virtual bool Satisfied() = 0;
  // What did not hold, for the error of a wait that ran out.
  virtual std::string ToString() const = 0;
  // What was seen in its place, where the text does not tell.
  virtual std::string Found() const { return {}; }
};

class WaitCondition {
 public:
  // The time-out is in unscaled seconds, so it also runs out while the game stands still.
  WaitCondition(std::shared_ptr<ICondition> condition, float timeout)
      : condition_(std::move(condition)), timeout_(timeout) {}

  // Asks once a frame; a condition that holds at once costs none. A second call goes on with the time that is
  // left.
  engine::Routine Poll();

 private:
  std::shared_ptr<ICondition> condition_;
  float timeout_;
  float time_ = 0;
};

// Polls with a new WaitCondition.
engine::Routine Await(std::shared_ptr<ICondition> condition, float timeout);

template <class T>
class Condition : public ICondition {
 public:
  // The name or path of the object that it inspects; empty when it inspects none by name.
  std::string ObjectName;
  // The expected value.
  T Param{};

  Condition() = default;
  explicit Condition(T param) : Param(std::move(param)) {}
  Condition(std::string objectName, T param) : ObjectName(std::move(objectName)), Param(std::move(param)) {}

 protected:
  // The text of a condition that has nothing better to say.
  template <class Self>
  std::string DefaultText(const Self*) const {
    return types::FullTypeName<Self>() + " '" + Param + "'";
  }
};

// It is the active scene.
class SceneLoaded final : public Condition<std::string> {
 public:
  explicit SceneLoaded(std::string name) : Condition(std::move(name)) {}

  bool Satisfied() override;
  std::string ToString() const override { return DefaultText(this); }
  std::string Found() const override;
};

// How many there are of that kind, shown and hidden.
std::string CensusOf(ComponentKind kind);

// ObjectAppeared<HintView>(): an active object has such a component.
template <class T = void>
class ObjectAppeared final : public Condition<std::string> {
 public:
  ObjectAppeared() {}

  bool Satisfied() override { return TryFind<T>() != nullptr; }
  std::string ToString() const override { return DefaultText(this); }
  std::string Found() const override { return CensusOf(ComponentKind::Of<T>()); }
};

// ObjectAppeared("Name"): there is an active object of that name or path.
template <>
class ObjectAppeared<void> : public Condition<std::string> {
 public:
  std::string Path;
  // What the latest ask found.
  engine::Handle<engine::SceneObject> Obj;

  explicit ObjectAppeared(std::string path) : Path(std::move(path)) {}

  bool Satisfied() override;
  std::string ToString() const override;
  std::string Found() const override;
};
ObjectAppeared(std::string)->ObjectAppeared<void>;

template <class T = void>
class ObjectDisappeared final : public Condition<std::string> {
 public:
  ObjectDisappeared() {}

  bool Satisfied() override { return TryFind<T>() == nullptr; }
  std::string ToString() const override { return DefaultText(this); }
  std::string Found() const override { return CensusOf(ComponentKind::Of<T>()); }
};

template <>
class ObjectDisappeared<void> final : public ObjectAppeared<> {
 public:
  using ObjectAppeared::ObjectAppeared;

  bool Satisfied() override { return !ObjectAppeared::Satisfied(); }
  std::string ToString() const override;
};
ObjectDisappeared(std::string)->ObjectDisappeared<void>;

namespace Utils {

// Both ends belong to it.
struct Interval {
  float Origin = 0;
  float End = 0;

  Interval() = default;
  Interval(float origin, float end) : Origin(origin), End(end) {}
  std::string ToString() const;
};

}  // namespace Utils

inline namespace Conditions {

// The object is there and has a button, whether that is interactable and in sight or not.
class ButtonAccessible final : public Condition<std::string> {
 public:
  explicit ButtonAccessible(engine::Handle<engine::SceneObject> button) : button_(std::move(button)) {}

  bool Satisfied() override { return AccessibilityMessage().empty(); }
  std::string ToString() const override;

 private:
  std::string AccessibilityMessage() const;

  engine::Handle<engine::SceneObject> button_;
};

// Holds when it has nothing to complain of; the complaint is its text.
template <class T>
class AControlCondition : public Condition<T> {
 public:
  AControlCondition(std::string objectName, T expected)
      : Condition<T>(std::move(objectName), std::move(expected)) {}

  bool Satisfied() final { return this->ToString().empty(); }
};

class LabelTextAppeared final : public AControlCondition<std::string> {
 public:
  using AControlCondition::AControlCondition;
  std::string ToString() const override;
};

class ToggleValueAppeared final : public AControlCondition<bool> {
 public:
  using AControlCondition::AControlCondition;
  std::string ToString() const override;
};

class AssertSliderValue final : public AControlCondition<float> {
 public:
  using AControlCondition::AControlCondition;
  std::string ToString() const override;
};

// The angle is read from 0 up to 360 degrees.
class ObjectRotationZCondition final : public AControlCondition<Utils::Interval> {
 public:
  using AControlCondition::AControlCondition;
  std::string ToString() const override;
};

// A NullReferenceError when the object or its player of clips is missing.
class ObjectAnimationPlaying final : public Condition<std::string> {
 public:
  ObjectAnimationPlaying(std::string objectName, std::string clip)
      : Condition(std::move(objectName), std::move(clip)) {}

  bool Satisfied() override;
  std::string ToString() const override { return DefaultText(this); }
};

class BoolCondition final : public Condition<std::string> {
 public:
  explicit BoolCondition(std::function<bool()> getter) : getter_(std::move(getter)) {}

  bool Satisfied() override { return getter_ && getter_(); }
  std::string ToString() const override;

 private:
  std::function<bool()> getter_;
};

}  // namespace Conditions
}  // namespace Plugins::UITest

namespace UITest::Custom::Conditions {

// Looks for views of one kind below the project's canvas, or below the scene's own.
class AUiViewCondition : public Plugins::UITest::ICondition {
 public:
  AUiViewCondition(Plugins::UITest::ComponentKind kind, bool projectScope)
      : kind_(kind), projectScope_(projectScope) {}

  std::string Found() const override;

 protected:
  // The canvas's object, or null.
  engine::SceneObject* GetCanvas() const;
  std::vector<engine::Component*> ViewsOn(const engine::SceneObject& canvas, engine::Inactive inactive) const;

  Plugins::UITest::ComponentKind kind_;

 private:
  bool projectScope_;
};

// Exactly one is shown.
class UiViewActive final : public AUiViewCondition {
 public:
  using AUiViewCondition::AUiViewCondition;

  bool Satisfied() override;
  std::string ToString() const override;
};

// There is exactly one, and it is switched off. Of an abstract class there may be several: the first alone
// counts, and none at all is an ArgumentOutOfRangeError.
class UiViewInactive final : public AUiViewCondition {
 public:
  using AUiViewCondition::AUiViewCondition;

  bool Satisfied() override;
  std::string ToString() const override;
};

}  // namespace UITest::Custom::Conditions
