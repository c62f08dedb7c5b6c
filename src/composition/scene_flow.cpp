/*
 * Moves the player between the splash screen, the menu and the game by queuing steps in a
 * processor and running them in order. The loading window opens, the new scenes are loaded beside
 * the old ones, the first becomes active and the context is run; a few frames later the old scenes
 * are unloaded and the window closes. The processor is kept as a member, since it also gives the
 * progress and shows whether a change is still under way.
 */
#include "composition/scene_flow.h"

#include <fmt/format.h>

#include <ranges>
#include <utility>

#include "engine/device/device.h"
#include "inject/context.h"
#include "rx/scheduler.h"
#include "types/log.h"
#include "types/numbers.h"
#include "ui/project/project_windows.h"

using namespace MvUtils::SceneLoading;
using SimpleUi::EWindowLayer;

namespace {

// The new scene's services begin meanwhile, behind the loading window.
constexpr int FramesBeforeUnloading = 4;

// A step that asks something of the project's windows and gives them a frame for it.
class AWindowProcess : public Process {
 public:
  explicit AWindowProcess(inject::SignalBus& signalBus) : signalBus_(signalBus) {}

  void Do(std::function<void()> complete) final {
    Ask(signalBus_);
    waiting_.Set(engine::Device::Current().scheduler().NextFrame(std::move(complete)));
  }

 private:
  virtual void Ask(inject::SignalBus& signalBus) = 0;

  inject::SignalBus& signalBus_;
};

class OpenLoadingWindowProcess final : public AWindowProcess {
  using AWindowProcess::AWindowProcess;
  void Ask(inject::SignalBus& signalBus) override {
    SimpleUi::OpenWindow<LoadingWindow>(signalBus, EWindowLayer::Project);
  }
};

class ProjectWindowBack final : public AWindowProcess {
  using AWindowProcess::AWindowProcess;
  void Ask(inject::SignalBus& signalBus) override {
    SimpleUi::CloseWindow<LoadingWindow>(signalBus, EWindowLayer::Project);
  }
};

class RunContextProcess final : public Process {
 public:
  explicit RunContextProcess(std::string contextName) : contextName_(std::move(contextName)) {}

  void Do(std::function<void()> complete) override {
    // Looked up when the step runs and not when it is queued, because the context arrives with a
    // scene that an earlier step loads.
    inject::SceneContext* const context = inject::SceneContext::Find(contextName_);
    if (!context) {
      throw types::KeyNotFoundError("[RunContextProcess] Cannot find context with name: " + contextName_);
    }
    context->Run();
    complete();
  }

 private:
  std::string contextName_;
};

}  // namespace

// Has no context, which is enough because the splash screen is only ever left and Change runs the
// context of the target alone.
SceneLoadingManager::Stage SceneLoadingManager::Splash() { return {"the splash screen", {"Splash"}, {}}; }

SceneLoadingManager::Stage SceneLoadingManager::Menu() { return {"the menu", {"Menu"}, "MenuContext"}; }

// With GameSceneNameProvider the scenes are "FirstLocation" and "Game": the location is loaded
// first and becomes active, and on the way back "Game" is unloaded before it.
SceneLoadingManager::Stage SceneLoadingManager::Game() const {
  return {"the game", {gameSceneNameProvider_.SceneName(), "Game"}, "GameContext"};
}

void SceneLoadingManager::Change(const Stage& from, const Stage& to) {
  // Two at once would compose the game twice, over the same entities.
  if (processor_ && !processor_->IsFinished()) {
    return types::Log::Warning("[SceneLoadingManager] Ignored a request for " + to.title +
                               ": another change of scenes is under way");
  }
  types::Log::Info("[SceneLoadingManager] Leaving " + from.title + " for " + to.title);
  // Set before anything is loaded, as LocationDespawnReporter reads it when the game's services
  // begin. From the menu to the game it is true, from the splash screen to the game false.
  gameEntry_.isFromMenu = from.context == Menu().context;

  processor_ = std::make_unique<LoadingProcessor>();
  processor_->AddProcess(std::make_unique<OpenLoadingWindowProcess>(signalBus_));
  for (const std::string& scene : to.scenes) {
    processor_->AddProcess(std::make_unique<LoadingProcess>(scene, engine::LoadMode::Additive));
  }
  processor_->AddProcess(std::make_unique<SetActiveSceneProcess>(to.scenes.front()))
      .AddProcess(std::make_unique<RunContextProcess>(to.context))
      .AddProcess(std::make_unique<WaitFramesProcessor>(FramesBeforeUnloading));
  for (const std::string& scene : from.scenes | std::views::reverse) {
    processor_->AddProcess(std::make_unique<UnloadProcess>(scene));
  }
  processor_->AddProcess(std::make_unique<ProjectWindowBack>(signalBus_));

  loggedPercent_ = 0;
  // Copies the title, since the stage is a temporary of the caller and gone when later steps
  // finish. Subscribes before the processor starts, so that the first step is logged too.
  processor_->stepFinished().Subscribe([this, title = to.title] {
    LogProgress();
    if (processor_->IsFinished()) types::Log::Info("[SceneLoadingManager] Entered " + title);
  });
  processor_->DoProcess();
}

void SceneLoadingManager::LogProgress() {
  const int percent = types::RoundToInt(GetProgress() * 100);
  // Stores the new value and compares the old one, so a repeated percentage is logged once:
  // progress of 0.25, 0.25 and 0.5 gives lines for 25 and 50.
  if (std::exchange(loggedPercent_, percent) != percent) {
    types::Log::Info(fmt::format("[SceneLoadingManager] {}% loaded", percent));
  }
}
