/*
 * Runs the steps of a scene change one after another. DoProcess begins a step with a callback that
 * counts it, tells stepFinished_ and calls DoProcess for the next. Steps that wait keep their
 * subscription in waiting_.
 */
#include "core/scenes/loading_processor.h"

#include <utility>

#include "engine/content/resources.h"
#include "engine/device/device.h"
#include "rx/scheduler.h"
#include "types/log.h"

namespace MvUtils::SceneLoading {

using engine::Device;

LoadingProcessor& LoadingProcessor::AddProcess(std::unique_ptr<IProcess> process) {
  // Asked before the move below empties the pointer. The bare pointer stays valid, since
  // processes_ owns the step and drops none.
  if (const auto* progressable = dynamic_cast<IProgressable*>(process.get())) {
    progressables_.push_back(progressable);
  }
  processes_.push_back(std::move(process));
  return *this;
}

void LoadingProcessor::DoProcess() {
  if (begun_ == processes_.size()) return;
  // begun_ goes up before Do runs, because a step may finish within the call and the nested
  // DoProcess must find the next one.
  processes_[begun_++]->Do([this] {
    ++finished_;
    stepFinished_.Next();
    DoProcess();
  });
}

float LoadingProcessor::Progress() const {
  if (progressables_.empty()) return 0;
  float sum = 0;
  for (const IProgressable* progressable : progressables_) sum += progressable->Progress();
  // A finished load at 1 and a SetActiveSceneProcess at 0.5 give 0.75.
  return sum / static_cast<float>(progressables_.size());
}

void LoadingProcess::Do(std::function<void()> complete) {
  operation_ = Device::Current().scenes().Load(sceneName_, mode_);
  operation_->allowActivation(true);
  waiting_.Set(operation_->done().Subscribe([this, complete = std::move(complete)] {
    types::Log::Info("[LoadingProcess] The scene " + sceneName_ + " is loaded");
    complete();
  }));
}

void UnloadProcess::Do(std::function<void()> complete) {
  const auto operation = Device::Current().scenes().Unload(sceneName_);
  waiting_.Set(operation->done().Subscribe([this, complete = std::move(complete)] {
    // Only now, with the scene gone, can the assets that it alone used count as unused.
    Device::Current().resources().ReleaseUnused();
    types::Log::Info("[UnloadProcess] The scene " + sceneName_ + " is unloaded");
    complete();
  }));
}

void SetActiveSceneProcess::Do(std::function<void()> complete) {
  Device::Current().scenes().SetActive(sceneName_);
  complete();
}

void WaitFramesProcessor::Do(std::function<void()> complete) {
  waiting_.Set(
      Device::Current().scheduler().AfterFrames(frames_, std::move(complete), rx::FramePass::FrameEnd));
}

}  // namespace MvUtils::SceneLoading
