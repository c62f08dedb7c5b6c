#pragma once

#include <concepts>
#include <string>
#include <vector>

#include "scenarios/harness/entity_match.h"
#include "scenarios/harness/integration_test.h"

namespace Plugins::UITest {

// The base of all scenario classes, with the steps that know nothing of the game. Every assertion is a wait:
// it ends as soon as it holds, and fails when it still does not after its time-out.
class UiTest : public Tests::Abstracts::MvIntegrationTest {
 public:
  // In place of all other scenes.
  static engine::Routine LoadScene(std::string name);

  // Clicks on the button's very object, whatever covers it, and lets a frame pass.
  static engine::Routine Press(std::string buttonName);
  static engine::Routine Press(engine::Handle<engine::SceneObject> button);
  static engine::Routine Press(engine::SceneObject& button) { return Press(&button); }

  // WaitFor(ObjectAppeared<HintView>(), 2)
  template <std::derived_from<ICondition> TCondition>
  static engine::Routine WaitFor(TCondition condition, float timeout) {
    return Await(std::make_shared<TCondition>(std::move(condition)), timeout);
  }

  static engine::Routine ObjectActive(std::string id);
  static engine::Routine ObjectInactive(std::string id);
  static engine::Routine AssertObjectActive(std::string id);
  static engine::Routine AssertObjectInactive(std::string id);
  // Each in its turn; then a frame passes.
  static engine::Routine AssertObjectArrayActive(const auto&... ids) {
    return ForEach(ObjectActive, {ids...});
  }
  static engine::Routine AssertObjectArrayInactive(const auto&... ids) {
    return ForEach(ObjectInactive, {ids...});
  }

  static engine::Routine AssertLabel(std::string id, std::string text);
  static engine::Routine AssertToggle(std::string id, bool value);
  static engine::Routine AssertSlider(std::string id, float value);
  static engine::Routine AssertObjectEulerRotationZ(std::string id, Utils::Interval value);

  // Below the project's canvas, or the scene's own. Views of subclasses count too.
  template <class TView>
  static engine::Routine AssertUiViewActive(bool projectScope = false, float timeout = DefaultTimeout) {
    return AssertUiViewActive(ComponentKind::Of<TView>(), projectScope, timeout);
  }
  template <class TView>
  static engine::Routine AssertUiViewInactive(bool projectScope = false, float timeout = DefaultTimeout) {
    return AssertUiViewInactive(ComponentKind::Of<TView>(), projectScope, timeout);
  }
  static engine::Routine AssertUiViewActive(ComponentKind view, bool projectScope = false,
                                            float timeout = DefaultTimeout);
  static engine::Routine AssertUiViewInactive(ComponentKind view, bool projectScope = false,
                                              float timeout = DefaultTimeout);

  // No step yet: the caller adds the checks and waits for Build().
  template <class TEntity>
  static auto AssertEntityMatch(std::string conditionName) {
    typename ::UITest::Custom::Conditions::EntityMatchCase<TEntity>::Builder builder;
    return builder.SetConditionName(std::move(conditionName));
  }

 private:
  static engine::Routine ForEach(engine::Routine (*step)(std::string), std::vector<std::string> ids);
};

}  // namespace Plugins::UITest
