/*
 * Creates one container for constructions at the world's origin and has the furniture factory put
 * each default structure into it.
 */
#include "crafting/building/builds_initialize_system.h"

#include "core/db/world/default_structures.h"
#include "crafting/building/registration.h"
#include "crafting/furniture_factory.h"
#include "inject/container.h"
#include "world/game_entities.h"

namespace Ecs::Game::Systems::Initialize {

void BuildsInitializeSystem::Initialize() {
  // The container comes first because every structure takes its parent's uid from it. The player's
  // entity must exist by then as well: the factory reads the owner of each piece from it.
  const GameEntity* const container = CreateConstructionContainer(game_, types::Vector3::Zero, true);
  for (const ::Db::Constructions::DefaultStructureVo& structure : structures_.Structures()) {
    // Only the y angle is set, so a structure is turned about the vertical axis and not tilted.
    const auto rotation = types::Quaternion::FromEuler({0, static_cast<float>(structure.Angle), 0});
    factory_.Create(*container, structure.type, structure.Place, rotation);
  }
}

}  // namespace Ecs::Game::Systems::Initialize

void Modules::Crafting::Building::BindBuildsInitialize(inject::Container& container) {
  container.Bind<Ecs::Game::Systems::Initialize::BuildsInitializeSystem>().Single();
}
