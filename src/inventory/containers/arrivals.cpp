/*
 * Copies what is known of an arrival into one signal on a new entity of the signal context,
 * leaving fields without a source at their defaults.
 */
#include "inventory/containers/arrivals.h"

#include <utility>

#include "game_model/generated/container_id_component.h"
#include "game_model/generated/name_component.h"
#include "inventory/container_entities.h"
#include "inventory/generated/container_context.h"
#include "ui/generated/signal_context.h"

namespace Game::Models::Container {

void Report(SignalContext& signals, const Arrival& arrival, const std::string& locationName) {
  Signals::Container::SignalAddItemInContainer signal;
  signal.ObjectType = arrival.kind;
  signal.AddedCount = arrival.count;
  signal.Source = arrival.source;
  signal.IsInventoryOrInbox = IsInventoryOrInbox(arrival.to);
  // A container without a name component leaves ToContainerName as it was, since name() may be
  // read only when hasName() holds.
  if (arrival.to.hasName()) signal.ToContainerName = arrival.to.name().Value;
  signal.LocationName = locationName;
  // The null test has to come first: items that were in no container before have no entity to ask
  // for an ID.
  if (arrival.from && arrival.from->hasContainerID())
    signal.DropContainerID = arrival.from->containerID().Value;
  signals.CreateEntity()->AddSignalAddItemInContainer(std::move(signal));
}

}  // namespace Game::Models::Container
