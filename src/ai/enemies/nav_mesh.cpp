// When the ground that enemies walk on is baked.

#include <algorithm>

#include "actions/generated/action_context.h"
#include "actions/generated/action_matcher.h"
#include "actions/generated/rebake_all_surfaces_component.h"
#include "ai/enemies/registration.h"
#include "core/binding/system_registry.h"
#include "ecs/reactive_system.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/position_component.h"
#include "presentation/nav_mesh_service.h"

namespace Ecs::Game::Systems {
namespace {

using ::Game::Services::NavMesh::INavMeshService;

// In metres: a baker answers for the changes so near to it, and one without a Position for all.
constexpr float RebakeDistance = 16;

// Makes the one baker. Its surface covers the whole location, so it has no Position.
class SpawnNavMeshAreaBakeSystem final : public Implements<ecs::IInitializeSystem> {
 public:
  INJECT(SpawnNavMeshAreaBakeSystem(INavMeshService& navMesh)) : navMesh_(navMesh) {}

  void Initialize() override {
    if (GameEntity* const baker = navMesh_.CreateNavMeshBaker()) baker->isBakeNavMesh(true);
  }

 private:
  INavMeshService& navMesh_;
};

class NavMeshRebakeSystem final : public ecs::AReactiveSystemWithPool<ActionEntity> {
 public:
  INJECT(NavMeshRebakeSystem(ActionContext& actions, GameContext& game))
      : AReactiveSystemWithPool(actions, ActionMatcher::RebakeAllSurfaces().Added()),
        bakers_(game.GetGroup(GameMatcher::NavMeshBaker())) {}

 private:
  bool Filter(ActionEntity* request) override {
    return request->hasRebakeAllSurfaces() && !request->isDestroyed();
  }

  void Execute(const std::vector<ActionEntity*>& requests) override {
    for (GameEntity* baker : bakers_) {
      const auto isNear = [&](const ActionEntity* request) {
        const types::Vector3 away = request->rebakeAllSurfaces().SourcePosition - baker->position().Value;
        return away.SquaredLength() <= RebakeDistance * RebakeDistance;
      };
      if (!baker->hasPosition() || std::ranges::any_of(requests, isNear)) baker->isBakeNavMesh(true);
    }
    for (ActionEntity* request : requests) request->isDestroyed(true);
  }

  ecs::Group<GameEntity>& bakers_;
};

}  // namespace
}  // namespace Ecs::Game::Systems

void Modules::Ai::Enemies::RegisterNavMeshSystems(SystemRegistry& registry) {
  registry.Add<Ecs::Game::Systems::SpawnNavMeshAreaBakeSystem, Ecs::Game::Systems::NavMeshRebakeSystem>();
}
