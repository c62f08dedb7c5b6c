/*
 * Sorts hooks by priority once, at construction, and calls them in that order whenever a scene
 * component asks for it. The late-fixed component asks from an endless routine after each physics
 * step, the gizmo one from its drawing callback.
 */
#include "core/loop/hook_dispatchers.h"

#include <fmt/format.h>

#include <algorithm>
#include <exception>
#include <optional>

#include "engine/device/device.h"
#include "inject/container.h"
#include "types/class_name.h"
#include "types/errors.h"
#include "types/log.h"

template <class Hook>
AHookDispatcher<Hook>::AHookDispatcher(const char* name, std::vector<Hook*> hooks,
                                       const Priorities& priorities)
    : name_(name), hooks_(std::move(hooks)) {
  // The sort is stable, so equal priorities keep their order. With 5 for A and -1 for C, hooks
  // bound as A, B, C run as C, B, A.
  std::ranges::stable_sort(hooks_, {}, [&](Hook* hook) {
    std::optional<int> found;
    for (const HookPriority<Hook>* given : priorities) {
      if (given->type != typeid(*hook)) continue;
      // The same priority given twice passes.
      if (found && *found != given->priority) {
        throw types::InvalidOperationError(
            fmt::format("[{}] {} has several priorities", name_, types::ClassName(typeid(*hook))));
      }
      found = given->priority;
    }
    return found.value_or(0);
  });
}

template <class Hook>
void AHookDispatcher<Hook>::Dispatch(void (Hook::*call)()) const {
  for (Hook* hook : hooks_) {
    try {
      (hook->*call)();
    } catch (const std::exception& error) {
      // Has to be called inside the handler, where it can attach the exception being handled.
      std::throw_with_nested(types::Error(
          fmt::format("[{}] Error in {}: {}", name_, types::ClassName(typeid(*hook)), error.what())));
    }
  }
}

// The templates' members are defined in this file, so each hook type needs its instantiation here
// to link.
template class AHookDispatcher<ILateFixed>;
template class AHookDispatcher<IGizmoRenderable>;

void LateFixedUpdate::Inject(inject::Container& container) { container.Fill(manager_); }

void LateFixedUpdate::OnStart() { engine::Device::Current().routines().Start(*this, AfterEachPhysicsStep()); }

engine::Routine LateFixedUpdate::AfterEachPhysicsStep() {
  while (true) {
    co_await engine::PhysicsStepEnd();
    try {
      manager_->OnLateFixed();
    } catch (...) {
      // Leaving the routine, it would end the hook for good.
      types::Log::CurrentException();
    }
  }
}

void GizmoRenderer::Inject(inject::Container& container) { container.Fill(manager_); }
