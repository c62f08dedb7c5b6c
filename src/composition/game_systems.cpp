#include "composition/game_systems.h"

#include "actions/module.h"
#include "core/module.h"
#include "monetization/module.h"
#include "presentation/module.h"
#include "ui/module.h"
#include "world/module.h"

SystemRegistry GameSystems() {
  SystemRegistry registry;
  Modules::Core::RegisterSystems(registry);
  Modules::Actions::RegisterInputSystems(registry);
  Modules::World::RegisterMatchAndWeather(registry);
  Modules::World::RegisterDebugSystems(registry);
  Modules::Presentation::RegisterSystems(registry);
  Modules::Presentation::RegisterScenerySystems(registry);
  Modules::Presentation::RegisterMarkerSystems(registry);
  Modules::Ui::RegisterSystems(registry);
  Modules::Monetization::RegisterSystems(registry);
  return registry;
}
