#pragma once

#include "engine/objects/component.h"

// What authors put on the objects of a location to say where things belong.
namespace Game::Location::Spawn {

// Where the player comes into the world.
class PlayerRespawnPlace final : public engine::Component {};

}  // namespace Game::Location::Spawn
