#include "composition/game_systems.h"

#include "core/loop/engine_time_provider.h"
#include "core/scheduler/scheduler_systems.h"
#include "core/uid_initialize_system.h"

namespace {

void RegisterCoreSystems(SystemRegistry& registry) {
  registry.Add<MvUtils::TimeProvider::Impl::EngineTimeProvider, UidInitializeSystem,
               ExecuteScheduledActionSystem, IntervalSystem, TimerSystem, ElapsedSystem>();
}

}  // namespace

SystemRegistry GameSystems() {
  SystemRegistry registry;
  RegisterCoreSystems(registry);
  return registry;
}
