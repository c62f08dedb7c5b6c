/*
 * Files each system under the phases whose interfaces it implements, then walks one phase's list
 * per call. A nested Systems implements all four phase interfaces, so a phase call on the outer
 * list runs the same phase of the inner one at its place. Reactive systems have no list of their
 * own: they are found by cast among the execute systems.
 */
#include "ecs/systems.h"

namespace ecs {
namespace {

void ForEachReactive(SystemPhase<IExecuteSystem>& systems, void (IReactiveSystem::*call)(),
                     void (Systems::*callNested)()) {
  systems.ForEach([&](IExecuteSystem& system) {
    // Systems is no IReactiveSystem, so a nested list is met by the second cast and passes the
    // call on to its own members.
    if (auto* reactive = dynamic_cast<IReactiveSystem*>(&system)) (reactive->*call)();
    if (auto* nested = dynamic_cast<Systems*>(&system)) (nested->*callNested)();
  });
}

}  // namespace

Systems::Systems() = default;
Systems::~Systems() = default;

void Systems::Add(const std::shared_ptr<ISystem>& system) {
  initialize_.Add(system);
  execute_.Add(system);
  cleanup_.Add(system);
  tearDown_.Add(system);
}

void Systems::Initialize() {
  initialize_.ForEach([](IInitializeSystem& system) { system.Initialize(); });
}

void Systems::Execute() {
  execute_.ForEach([](IExecuteSystem& system) { system.Execute(); });
}

void Systems::Cleanup() {
  cleanup_.ForEach([](ICleanupSystem& system) { system.Cleanup(); });
}

void Systems::TearDown() {
  tearDown_.ForEach([](ITearDownSystem& system) { system.TearDown(); });
}

void Systems::ActivateReactiveSystems() {
  ForEachReactive(execute_, &IReactiveSystem::Activate, &Systems::ActivateReactiveSystems);
}

void Systems::DeactivateReactiveSystems() {
  ForEachReactive(execute_, &IReactiveSystem::Deactivate, &Systems::DeactivateReactiveSystems);
}

void Systems::ClearReactiveSystems() {
  ForEachReactive(execute_, &IReactiveSystem::Clear, &Systems::ClearReactiveSystems);
}

}  // namespace ecs
