/*
 * Drives a list of steps from a start condition to completion. ProcessFlow watches and shows one
 * step, OnStepSatisfied saves it and leads back to ProcessFlow at once or some frames later, and a
 * missing next index ends the flow through Reset and Complete. Callbacks hold pointers into
 * steps_, which keeps its elements in place because it does not change after construction.
 */
#include "quests/tutorial/tutorial_flow.h"

#include <algorithm>

#include "engine/device/device.h"
#include "rx/scheduler.h"
#include "types/errors.h"
#include "types/log.h"

namespace Libs::MvTutorial::Impl {

TutorialFlow::TutorialFlow(std::vector<Step> steps, std::string type,
                           std::shared_ptr<ICondition> startCondition, ITutorialPersistenceManager& store)
    : steps_(std::move(steps)),
      type_(std::move(type)),
      startCondition_(std::move(startCondition)),
      store_(store) {}

TutorialFlow& TutorialFlow::SetStartCondition(std::shared_ptr<ICondition> condition) {
  startCondition_ = std::move(condition);
  return *this;
}

TutorialFlow& TutorialFlow::SetActivateAction(std::function<void()> action) {
  activateAction_ = std::move(action);
  return *this;
}

TutorialFlow& TutorialFlow::SetCompleteAction(std::function<void()> action) {
  completeAction_ = std::move(action);
  return *this;
}

TutorialFlow& TutorialFlow::Configure() {
  if (!startCondition_) throw types::NullReferenceError("The tutorial " + type_ + " has no start condition");
  // Subscribed before the condition begins to watch, so that a change made within its Configure is
  // heard.
  starts_.Add(startCondition_->Satisfied().Subscribe([this](bool isSatisfied) {
    if (isSatisfied) ActivateTutorialFlow();
  }));
  startCondition_->Configure();
  return *this;
}

void TutorialFlow::ActivateTutorialFlow() {
  if (completed_)
    return types::Log::Error("Cannot activate tutorial, it has already been completed! Info: " + type_);
  running_ = true;
  if (activateAction_) activateAction_();
  ProcessFlow(CompletedStepIndex);
}

void TutorialFlow::Complete() {
  // The flag falls before the callbacks, which thus see a flow that no longer runs; a second call
  // saves again but announces nothing.
  const bool wasRunning = std::exchange(running_, false);
  completed_ = true;
  if (wasRunning) {
    completedSbj_.Next(true);
    if (completeAction_) completeAction_();
  }
  store_.SaveTutorialInfo(Info());
}

void TutorialFlow::Reset() {
  currentStep_.Clear();
  if (running_) {
    for (const Step& step : steps_) {
      step.Executor->Reset();
      step.SuccessCondition->Clear();
    }
  }
  data_.reset();
}

const Step* TutorialFlow::GetStepByIndex(int index) const {
  const auto found = std::ranges::find(steps_, index, &Step::Index);
  return found == steps_.end() ? nullptr : &*found;
}

void TutorialFlow::ProcessFlow(int completedStepIndex) {
  const Step* const step = GetStepByIndex(completedStepIndex + 1);
  if (!step) {
    // Reset must come first: it takes the steps down only while running_ is true, and Complete
    // lowers that. The final save therefore carries no data.
    Reset();
    return Complete();
  }
  step->SuccessCondition->Configure();
  step->Executor->Execute();
  // A step that is done already must not finish within Subscribe: its subscription would take the place of
  // the next step's.
  const rx::ReactiveValue<bool>& satisfied = step->SuccessCondition->Satisfied();
  if (satisfied.value()) return OnStepSatisfied(*step);
  currentStep_.Set(satisfied.Subscribe([this, step](bool isSatisfied) {
    if (isSatisfied) OnStepSatisfied(*step);
  }));
}

void TutorialFlow::OnStepSatisfied(const Step& step) {
  CompletedStepIndex = step.Index;
  // With steps 0 to 2, finishing step 2 finds no index 3, so this save already says completed,
  // before any delay and before Complete.
  completed_ = !GetStepByIndex(step.Index + 1);
  store_.SaveTutorialInfo(Info());
  step.Executor->Reset();
  // This may drop the very callback that is running; step stays valid because it refers to an
  // element of steps_.
  currentStep_.Clear();

  delay_.Clear();
  const int frames = step.Executor->DelayFramesAfterReset();
  if (frames == 0) return ProcessFlow(step.Index);
  delay_.Set(engine::Device::Current().scheduler().AfterFrames(
      frames, [this, index = step.Index] { ProcessFlow(index); }));
}

}  // namespace Libs::MvTutorial::Impl
