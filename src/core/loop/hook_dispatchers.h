#pragma once

#include <typeindex>
#include <vector>

#include "engine/device/routines.h"
#include "engine/objects/component.h"
#include "inject/service.h"

// Two more moments at which a container calls what is bound in it. Each has a manager, and a scene component
// that drives the manager.

struct ILateFixed {
  virtual ~ILateFixed() = default;
  // After each physics step.
  virtual void LateFixed() = 0;
};

struct IGizmoRenderable {
  virtual ~IGizmoRenderable() = default;
  virtual void GizmoRender() = 0;
};

// Bound to move the hooks of exactly one class. Lower numbers run first; without one a hook has 0.
template <class Hook>
struct HookPriority {
  std::type_index type;
  int priority;
};

// Calls hooks by priority, then in binding order. An error in one ends the round: it is raised again, nested
// in one that names the hook's class.
template <class Hook>
class AHookDispatcher {
 protected:
  using Priorities = inject::OwnList<HookPriority<Hook>>;

  // An InvalidOperationError when a class has two different priorities.
  AHookDispatcher(const char* name, std::vector<Hook*> hooks, const Priorities& priorities);
  void Dispatch(void (Hook::*call)()) const;

 private:
  const char* name_;
  std::vector<Hook*> hooks_;
};

class LateFixedManager final : AHookDispatcher<ILateFixed> {
 public:
  INJECT(LateFixedManager(const inject::OwnList<ILateFixed>& hooks, const Priorities& priorities))
      : AHookDispatcher("LateFixedManager", hooks, priorities) {}

  void OnLateFixed() const { Dispatch(&ILateFixed::LateFixed); }
};

class LateFixedUpdate final : public Extends<engine::Component, inject::Injected> {
 public:
  void Inject(inject::Container& container) override;
  void OnStart() override;

 private:
  engine::Routine AfterEachPhysicsStep();

  LateFixedManager* manager_ = nullptr;
};

class GizmoRenderableManager final : AHookDispatcher<IGizmoRenderable> {
 public:
  INJECT(GizmoRenderableManager(const inject::OwnList<IGizmoRenderable>& hooks, const Priorities& priorities))
      : AHookDispatcher("GizmoRenderableManager", hooks, priorities) {}

  void OnDrawGizmos() const { Dispatch(&IGizmoRenderable::GizmoRender); }
};

class GizmoRenderer final : public Extends<engine::Component, inject::Injected> {
 public:
  void Inject(inject::Container& container) override;
  void OnGizmos() override { manager_->OnDrawGizmos(); }

 private:
  GizmoRenderableManager* manager_ = nullptr;
};
