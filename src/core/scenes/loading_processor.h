#pragma once

#include <cstddef>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/content/scenes.h"
#include "rx/subject.h"
#include "types/interfaces.h"

// A change of scenes as a queue of steps.
namespace MvUtils::SceneLoading {

struct IProcess {
  virtual ~IProcess() = default;
  // Begins the step. The callback comes once, when it has finished, perhaps within this call; never when the
  // step fails or is dropped before.
  virtual void Do(std::function<void()> complete) = 0;
};

struct IProgressable {
  virtual ~IProgressable() = default;
  // From 0 to 1.
  virtual float Progress() const = 0;
};

struct IProcessor {
  virtual ~IProcessor() = default;
  virtual IProcessor& AddProcess(std::unique_ptr<IProcess> process) = 0;
  // Begins the next step, if there is one. The others follow by themselves, each when the last has finished.
  virtual void DoProcess() = 0;
};

struct ILoadingProcessor {
  virtual ~ILoadingProcessor() = default;
  // The mean of all steps that tell their progress, finished or not; 0 without any.
  virtual float Progress() const = 0;
};

// A step that fails leaves the rest undone.
class LoadingProcessor final : public Implements<ILoadingProcessor, IProcessor> {
 public:
  LoadingProcessor& AddProcess(std::unique_ptr<IProcess> process) override;
  void DoProcess() override;
  float Progress() const override;

  bool IsFinished() const { return finished_ == processes_.size(); }
  // After each step, before the next begins.
  const rx::Stream<>& stepFinished() const { return stepFinished_; }

 private:
  std::vector<std::unique_ptr<IProcess>> processes_;
  std::vector<const IProgressable*> progressables_;
  std::size_t begun_ = 0;
  std::size_t finished_ = 0;
  rx::Subject<> stepFinished_;
};

// A step that waits for something stops waiting when it is dropped.
class Process : public Implements<IProcess> {
 protected:
  rx::SerialSubscription waiting_;
};

class LoadingProcess final : public Extends<Process, IProgressable> {
 public:
  LoadingProcess(std::string sceneName, engine::LoadMode mode)
      : sceneName_(std::move(sceneName)), mode_(mode) {}

  void Do(std::function<void()> complete) override;
  float Progress() const override { return operation_ ? operation_->Progress() : 0; }

 private:
  std::string sceneName_;
  engine::LoadMode mode_;
  std::shared_ptr<engine::SceneChange> operation_;
};

// Releases the assets that nobody uses any longer, too.
class UnloadProcess final : public Process {
 public:
  explicit UnloadProcess(std::string sceneName) : sceneName_(std::move(sceneName)) {}

  void Do(std::function<void()> complete) override;

 private:
  std::string sceneName_;
};

class SetActiveSceneProcess final : public Extends<Process, IProgressable> {
 public:
  explicit SetActiveSceneProcess(std::string sceneName) : sceneName_(std::move(sceneName)) {}

  void Do(std::function<void()> complete) override;
  // Before and after, which is why loading never shows 100 %.
  float Progress() const override { return 0.5f; }

 private:
  std::string sceneName_;
};

// Finishes at the end of a frame.
class WaitFramesProcessor final : public Process {
 public:
  explicit WaitFramesProcessor(int frames) : frames_(frames) {}

  void Do(std::function<void()> complete) override;

 private:
  int frames_;
};

}  // namespace MvUtils::SceneLoading
