#pragma once

#include <memory>

#include "inventory/drop_container_service.h"
#include "scenarios/doubles/location.h"
#include "types/maths.h"

// What the cases of drop containers have in common.
namespace Tests::Playable::Gameplay::Container::DropContainer {

// The game's own service, over the contexts of the case that is running and the game's own table.
std::shared_ptr<Game::Models::Container::IDropContainerService> CreateDefaultService();

// Adds a house of clothing with one place for a container. Only Locked and Complex ones stand in houses.
void CreateNonSimpleContainer(Helpers::Mock::LocationViewHolder& location,
                              Db::DropContainer::EDropContainerType type, const types::Vector3& position);

// It has exactly one compartment, which is locked and has a price. Gives that.
const ContainerEntity& AssertHasLockedCompartment(Uid containerUid);

}  // namespace Tests::Playable::Gameplay::Container::DropContainer
