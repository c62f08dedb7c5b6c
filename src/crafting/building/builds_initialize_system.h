#pragma once

#include "ecs/systems.h"
#include "inject/service.h"

class GameContext;

namespace Db::Constructions {
struct IDefaultStructureBase;
}
namespace Game::Models::Constructions {
struct IFurnitureFactory;
}

namespace Ecs::Game::Systems::Initialize {

// Makes the building that all constructions belong to, with the default structures in it. It has no place in
// the order of the systems: it is bound by its class, and called once the player has his own station.
class BuildsInitializeSystem final : public Implements<ecs::IInitializeSystem> {
 public:
  INJECT(BuildsInitializeSystem(GameContext& game, ::Db::Constructions::IDefaultStructureBase& structures,
                                ::Game::Models::Constructions::IFurnitureFactory& factory))
      : game_(game), structures_(structures), factory_(factory) {}

  void Initialize() override;

 private:
  GameContext& game_;
  const ::Db::Constructions::IDefaultStructureBase& structures_;
  ::Game::Models::Constructions::IFurnitureFactory& factory_;
};

}  // namespace Ecs::Game::Systems::Initialize
