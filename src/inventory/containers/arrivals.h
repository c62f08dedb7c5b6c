#pragma once

#include <optional>
#include <string>

#include "core/values/item_sources.h"
#include "core/values/objects.h"

class ContainerEntity;
class SignalContext;

namespace Game::Models::Container {

// Items that have entered a container.
struct Arrival {
  ::Db::EObjectType kind;
  int count;
  std::optional<ItemToContainerSource> source;
  // Null for items that were in no container before.
  const ContainerEntity* from;
  const ContainerEntity& to;
};

// Tells the screens, and through them the game log, missions and analytics.
void Report(SignalContext& signals, const Arrival& arrival, const std::string& locationName);

}  // namespace Game::Models::Container
