#pragma once

// The game itself does not use this.

#include <functional>
#include <vector>

#include "quests/tutorial/steps.h"

namespace Libs::MvTutorial::Impl {

// Runs a tutorial's steps one by one, and saves its progress after each. The game's own tutorial is a
// mission, and does without.
class TutorialFlow {
 public:
  // The flow goes on with the step after this one: -1 for a first step of index 0.
  int CompletedStepIndex = 0;

  // The store must outlive the flow.
  TutorialFlow(std::vector<Step> steps, std::string type, std::shared_ptr<ICondition> startCondition,
               ITutorialPersistenceManager& store);
  TutorialFlow(std::vector<Step> steps, std::string type, ITutorialPersistenceManager& store)
      : TutorialFlow(std::move(steps), std::move(type), nullptr, store) {}

  TutorialFlow& SetStartCondition(std::shared_ptr<ICondition> condition);
  TutorialFlow& SetActivateAction(std::function<void()> action);
  TutorialFlow& SetCompleteAction(std::function<void()> action);
  // Lets the start condition activate the flow; a NullReferenceError when it has none.
  TutorialFlow& Configure();

  // Only an error in the log once the flow is completed.
  void ActivateTutorialFlow();
  void Complete();
  // Takes away what the steps of a running flow show and watch, and forgets the data.
  void Reset();

  // Saved with the progress.
  void SetData(std::string data) { data_ = std::move(data); }
  // Null when there is none.
  const Step* GetStepByIndex(int index) const;
  TutorialInfo Info() const { return {type_, CompletedStepIndex, completed_, data_}; }
  bool Running() const { return running_; }
  // True when a running flow completes.
  const rx::Stream<bool>& CompletedSbj() const { return completedSbj_; }

 private:
  void ProcessFlow(int completedStepIndex);
  void OnStepSatisfied(const Step& step);

  std::vector<Step> steps_;
  std::string type_;
  std::shared_ptr<ICondition> startCondition_;
  ITutorialPersistenceManager& store_;
  std::function<void()> activateAction_;
  std::function<void()> completeAction_;
  std::optional<std::string> data_;
  bool completed_ = false;
  bool running_ = false;
  rx::Subject<bool> completedSbj_;
  rx::SubscriptionGroup starts_;
  rx::SerialSubscription currentStep_;
  rx::SerialSubscription delay_;
};

}  // namespace Libs::MvTutorial::Impl
