#pragma once

// The game itself does not use this.

#include <memory>
#include <optional>
#include <string>

#include "rx/reactive_value.h"
#include "types/record.h"

// What a tutorial of numbered steps is made of; see tutorial_flow.h.
namespace Libs::MvTutorial {

// Tells when the player has done something.
struct ICondition {
  virtual ~ICondition() = default;
  virtual const rx::ReactiveValue<bool>& Satisfied() const = 0;
  // Begins to watch.
  virtual void Configure() = 0;
  virtual void Clear() = 0;
};

// Shows a step.
struct IStepExecutor {
  virtual ~IStepExecutor() = default;
  // Between its Reset and the next step.
  virtual int DelayFramesAfterReset() const = 0;
  virtual void Execute() = 0;
  // Takes away what Execute shows.
  virtual void Reset() = 0;
};

struct Step {
  std::string Name;
  // The step that follows has the next one.
  int Index = 0;
  std::shared_ptr<IStepExecutor> Executor;
  std::shared_ptr<ICondition> SuccessCondition;
};

// How far the player has come in one tutorial.
struct TutorialInfo {
  std::string Type;
  int CompletedStepIndex = 0;
  bool Completed = false;
  std::optional<std::string> Data = {};

  RECORD(TutorialInfo, (Type), (CompletedStepIndex), (Completed), (Data))
};

struct ITutorialPersistenceManager {
  virtual ~ITutorialPersistenceManager() = default;
  virtual void SaveTutorialInfo(const TutorialInfo& info) = 0;
  // Nothing for a tutorial that was never saved.
  virtual std::optional<TutorialInfo> LoadTutorialInfoByType(const std::string& type) = 0;

  // The index of the last completed step; -1 for a tutorial that was never saved.
  int LoadTutorialStepByType(const std::string& type) {
    const std::optional<TutorialInfo> info = LoadTutorialInfoByType(type);
    return info ? info->CompletedStepIndex : -1;
  }
};

}  // namespace Libs::MvTutorial
