#pragma once

#include <functional>
#include <utility>
#include <vector>

#include "core/loop/bootstrap.h"
#include "core/loop/hook_dispatchers.h"
#include "core/loop/hooks.h"

class Contexts;
class MainFeature;

// The main loop: runs the systems that are bound in the game's container, in binding order. An exception that
// leaves a system is logged, and the next one runs; after a physics step, on the GUI and on gizmos it ends
// the phase.
class MainBootstrap final
    : public Implements<IBootstrap, inject::ITickable, inject::ILateTickable, inject::IFixedTickable,
                        ILateFixed, inject::IGuiRenderable, IGizmoRenderable> {
 public:
  INJECT(MainBootstrap(MainFeature& feature, Contexts& contexts, const inject::OwnList<ecs::ISystem>& systems,
                       std::vector<MvUtils::Interfaces::IStartable*> startables,
                       std::vector<Ecs::Interfaces::IResetable*> resetables));

  void Pause(bool isPaused) override { isPaused_ = isPaused || hasEnded_; }
  void Reset() override;
  // An exception leaves half a world, which no system may run on or save: the loop stops, and the app quits.
  void Initialize() override;
  // For good: no system runs any more, even if frames still come.
  void Dispose() override;
  void Tick() override;
  void LateTick() override;
  void FixedTick() override;
  void LateFixed() override;
  void GuiRender() override;
  void GizmoRender() override;

  // For measuring: hears of each system when its turn in a frame is over. Null for nobody.
  void Watch(std::function<void(const ecs::ISystem&)> watcher) { watcher_ = std::move(watcher); }

 private:
  template <class System, class Call>
  void Run(const std::vector<System*>& systems, Call call) const;

  MainFeature& feature_;
  Contexts& contexts_;
  std::vector<MvUtils::Interfaces::IStartable*> startables_;
  std::vector<Ecs::Interfaces::IResetable*> resetables_;
  std::vector<Ecs::Interfaces::ILateSystem*> late_;
  std::vector<Ecs::Interfaces::IFixedSystem*> fixed_;
  std::vector<Ecs::Interfaces::ILateFixedSystem*> lateFixed_;
  std::vector<Ecs::Interfaces::IGuiSystem*> gui_;
  std::vector<Ecs::Interfaces::IGizmoSystem*> gizmo_;
  std::function<void(const ecs::ISystem&)> watcher_;
  bool isInitialized_ = false;
  bool isPaused_ = false;
  bool hasEnded_ = false;
};
