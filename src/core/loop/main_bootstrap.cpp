/*
 * Spreads the container's systems over the phases and runs them on its ticks. The constructor adds
 * each system to the feature, which runs execute and cleanup, and files it in at most one list of
 * further hooks. Initialize calls the startables before the systems; Reset empties the contexts
 * and goes through it again. The pause flag gates every tick, and an ended loop cannot be
 * unpaused.
 */
#include "core/loop/main_bootstrap.h"

#include <functional>
#include <utility>

#include "core/contexts.h"
#include "core/loop/main_feature.h"
#include "core/systems/give_turn.h"
#include "ecs/context.h"
#include "engine/device/device.h"
#include "types/errors.h"
#include "types/log.h"

using namespace Ecs::Interfaces;
using MvUtils::Interfaces::IStartable;

namespace {

template <class Hook>
bool FileIn(std::vector<Hook*>& list, ecs::ISystem* system) {
  auto* const hook = dynamic_cast<Hook*>(system);
  if (hook) list.push_back(hook);
  return hook != nullptr;
}

// The fold stops at the first success: a system that is both late and fixed is filed under late,
// and its Fixed is not called from here.
template <class... Lists>
void FileInFirstThatFits(ecs::ISystem* system, Lists&... lists) {
  (FileIn(lists, system) || ...);
}

}  // namespace

MainBootstrap::MainBootstrap(MainFeature& feature, Contexts& contexts,
                             const inject::OwnList<ecs::ISystem>& systems,
                             std::vector<IStartable*> startables, std::vector<IResetable*> resetables)
    : feature_(feature),
      contexts_(contexts),
      startables_(std::move(startables)),
      resetables_(std::move(resetables)) {
  for (ecs::ISystem* system : systems) {
    feature_.Add(*system);
    FileInFirstThatFits(system, late_, fixed_, lateFixed_, gui_, gizmo_);
  }
}

void MainBootstrap::Initialize() {
  if (isInitialized_) throw types::InvalidOperationError("[MainBootstrap] Bootstrap already is initialized");
  try {
    for (IStartable* startable : startables_) startable->Start();
    feature_.Initialize();
  } catch (...) {
    // With hasEnded_ set, even Pause(false) leaves isPaused_ true, so later ticks run no system
    // while the app quits.
    hasEnded_ = isPaused_ = true;
    engine::Device::Current().Quit();
    throw;
  }
  isInitialized_ = true;
  types::Log::Info("[MainBootstrap] The game is running");
}

void MainBootstrap::Reset() {
  isPaused_ = true;
  // Reactive systems stay off while the entities go, so that they do not react to the clearing,
  // and are on again before Initialize runs.
  feature_.DeactivateReactiveSystems();
  try {
    for (ecs::AnyContext* context : contexts_.allContexts()) {
      context->DestroyAllEntities();
      context->RestartCreationIndex();
    }
  } catch (const std::exception& error) {
    types::Log::Info(error.what());
  }
  for (IResetable* resetable : resetables_) resetable->Reset();
  feature_.ActivateReactiveSystems();
  // Otherwise Initialize would throw as if called twice.
  isInitialized_ = false;
  Initialize();
  Pause(false);
}

void MainBootstrap::Dispose() {
  hasEnded_ = true;
  isPaused_ = true;
  feature_.DeactivateReactiveSystems();
  contexts_.Reset();
  types::Log::Info("[MainBootstrap] The game has ended");
}

template <class System, class Call>
void MainBootstrap::Run(const std::vector<System*>& systems, Call call) const {
  // Asked once per round: a system that pauses the loop does not stop those after it in the same
  // round.
  if (isPaused_) return;
  for (System* system : systems) {
    std::invoke(call, *system);
    if (watcher_) watcher_(*system);
  }
}

void MainBootstrap::Tick() {
  if (!isPaused_) feature_.ExecuteWatched(watcher_);
}

void MainBootstrap::LateTick() {
  // Asked here too, because the cleanup does not go through Run. If a late system pauses the loop,
  // this frame's cleanup still happens.
  if (isPaused_) return;
  Run(late_, [](ILateSystem& system) { GiveTurn(system, [&] { system.Late(); }); });
  feature_.CleanupWatched(watcher_);
}

void MainBootstrap::FixedTick() {
  Run(fixed_, [](IFixedSystem& system) { GiveTurn(system, [&] { system.Fixed(); }); });
}
// Without GiveTurn an exception leaves the round at once, and the watcher does not hear of the
// failed system.
void MainBootstrap::LateFixed() { Run(lateFixed_, &ILateFixedSystem::LateFixed); }
void MainBootstrap::GuiRender() { Run(gui_, &IGuiSystem::Gui); }
void MainBootstrap::GizmoRender() { Run(gizmo_, &IGizmoSystem::Gizmo); }
