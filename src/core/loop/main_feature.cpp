/*
 * Changes and runs the phase lists of systems. AddBefore and AddAfter both end in Insert, which
 * finds the neighbour in each phase anew, as its place can differ from phase to phase. The watched
 * runs give each system its turn through GiveTurn and then tell the watcher.
 */
#include "core/loop/main_feature.h"

#include <string>

#include "core/systems/give_turn.h"
#include "types/errors.h"

namespace {

template <class Interface>
std::size_t IndexIn(const ecs::SystemPhase<Interface>& phase, const std::string& phaseName,
                    IMainFeature::SystemType type) {
  const std::size_t index = phase.Find(type.info);
  // Find answers with the size when nothing matches.
  if (index == phase.size()) {
    throw types::ArgumentError("[MainFeature] no " + phaseName + " system " + type.token.Name());
  }
  return index;
}

template <class Interface>
bool Is(const std::shared_ptr<ecs::ISystem>& system) {
  return dynamic_cast<Interface*>(system.get()) != nullptr;
}

}  // namespace

void MainFeature::AddBefore(SystemType neighbour, const std::shared_ptr<ecs::ISystem>& system) {
  Insert(neighbour, 0, system);
}

void MainFeature::AddAfter(SystemType neighbour, const std::shared_ptr<ecs::ISystem>& system) {
  Insert(neighbour, 1, system);
}

// The offset is 0 for before and 1 for after: with the neighbour at 3, the new system goes to 3
// and pushes it to 4, or goes to 4 itself. Phases are handled in turn, so an error in a later one
// leaves the system in the earlier ones.
void MainFeature::Insert(SystemType neighbour, std::size_t offset,
                         const std::shared_ptr<ecs::ISystem>& system) {
  if (Is<ecs::IInitializeSystem>(system))
    initialize_.Insert(GetInitializeSystemIndex(neighbour) + offset, system);
  if (Is<ecs::IExecuteSystem>(system)) execute_.Insert(GetExecuteSystemIndex(neighbour) + offset, system);
  if (Is<ecs::ICleanupSystem>(system)) cleanup_.Insert(GetCleanupSystemIndex(neighbour) + offset, system);
  if (Is<ecs::ITearDownSystem>(system)) tearDown_.Insert(GetTearDownSystemIndex(neighbour) + offset, system);
}

// Taken by value, so the system lives until the end even if the lists held its last other owner.
void MainFeature::Remove(std::shared_ptr<ecs::ISystem> system) {
  execute_.Remove(*system);
  if (auto* reactive = dynamic_cast<ecs::IReactiveSystem*>(system.get())) return reactive->Deactivate();
  initialize_.Remove(*system);
  cleanup_.Remove(*system);
  tearDown_.Remove(*system);
}

void MainFeature::ExecuteWatched(const std::function<void(const ecs::ISystem&)>& watcher) {
  execute_.ForEach([&](ecs::IExecuteSystem& system) {
    // The watcher is called outside the turn, so it also hears of a system that failed. An empty
    // one is skipped, since calling it would throw.
    GiveTurn(system, [&] { system.Execute(); });
    if (watcher) watcher(system);
  });
}

void MainFeature::CleanupWatched(const std::function<void(const ecs::ISystem&)>& watcher) {
  cleanup_.ForEach([&](ecs::ICleanupSystem& system) {
    GiveTurn(system, [&] { system.Cleanup(); });
    if (watcher) watcher(system);
  });
}

// An index holds only until a system is inserted into the phase or removed from it.
std::size_t MainFeature::GetInitializeSystemIndex(SystemType type) const {
  return IndexIn(initialize_, "initialize", type);
}

std::size_t MainFeature::GetExecuteSystemIndex(SystemType type) const {
  return IndexIn(execute_, "execute", type);
}

std::size_t MainFeature::GetCleanupSystemIndex(SystemType type) const {
  return IndexIn(cleanup_, "cleanup", type);
}

std::size_t MainFeature::GetTearDownSystemIndex(SystemType type) const {
  return IndexIn(tearDown_, "tear down", type);
}
