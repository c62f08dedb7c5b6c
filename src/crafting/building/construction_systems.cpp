// What happens to constructions once they stand: they take their cells, fall, and show their health.

#include "core/binding/system_registry.h"
#include "core/find_entities.h"
#include "core/loop/hooks.h"
#include "core/loop/time_provider.h"
#include "core/signals/construction.h"
#include "core/systems/request_system.h"
#include "core/utils/scene/layers.h"
#include "core/utils/scene/ray_casts.h"
#include "crafting/building/registration.h"
#include "crafting/constructions_map.h"
#include "crafting/constructions_service.h"
#include "engine/objects/scene_object.h"
#include "engine/rendering/camera.h"
#include "game_model/generated/constructions_map_component.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/parent_component.h"
#include "game_model/generated/pivot_component.h"
#include "game_model/generated/place_component.h"
#include "game_model/generated/uid_component.h"
#include "inject/signal_bus.h"
#include "presentation/camera_holders.h"
#include "presentation/linked_entity_repository.h"
#include "presentation/marker_service.h"
#include "presentation/object_hash.h"
#include "survival/generated/health_component.h"
#include "survival/generated/permanent_max_health_component.h"

namespace Ecs::Game::Systems {
namespace {

using ::Game::Models::Camera::IPlayerCameraHolder;
using ::Game::Models::Constructions::IConstructionsService;
using ::Game::Models::Marker::IMarkerService;
using ::Game::Utils::Raycast::IRayCastProvider;
using MvUtils::TimeProvider::ITimeProvider;

// Enters each newly placed piece into the map of the building it belongs to, under its cell and
// with its uid.
class AddBuildingSystem final : public AAddedSystem<GameEntity> {
 public:
  INJECT(AddBuildingSystem(GameContext& game)) : AAddedSystem(game, GameMatcher::Place()), game_(game) {}

 private:
  void OnAdded(GameEntity& piece) override {
    // The parent, place and uid are read without a test, so a piece must have all three by the
    // time it is handled. If no entity has the parent's uid, the piece is left out of any map
    // without an error.
    if (const GameEntity* container = GetEntityWithUid(game_, piece.parent().Uid))
      container->constructionsMap().Value->Add(piece.place().Value, piece.uid().Value);
  }

  const GameContext& game_;
};

// Reports destroyed constructions to the service on every run. The group asks for all four
// components, so a destroyed piece that has no link or no place is passed over.
class ConstructionDestroySystem final : public Implements<ecs::IExecuteSystem> {
 public:
  INJECT(ConstructionDestroySystem(GameContext& game, IConstructionsService& constructions))
      : destroyed_(game.GetGroup(GameMatcher::AllOf(GameMatcher::Destroyed(), GameMatcher::Furniture(),
                                                    GameMatcher::Place(), GameMatcher::Link()))),
        constructions_(constructions) {}

  void Execute() override {
    for (GameEntity* piece : destroyed_) constructions_.ConstructionDestroyed(*piece);
  }

 private:
  const ecs::Group<GameEntity>& destroyed_;
  IConstructionsService& constructions_;
};

// A piece outlasts its support by a moment, so that a house falls from the bottom up. In the player's hands
// it does not fall, but holds nothing any more.
class ConstructionNoSupportSystem final : public ecs::AReactiveSystemWithPool<GameEntity> {
 public:
  INJECT(ConstructionNoSupportSystem(GameContext& game, ITimeProvider& time,
                                     IConstructionsService& constructions))
      : AReactiveSystemWithPool(game, GameMatcher::NoSupport().Added(),
                                GameMatcher::Hidden().AddedOrRemoved()),
        time_(time),
        constructions_(constructions) {}

 private:
  // In seconds.
  static constexpr float DESTROY_FREQUENCY = 0.2f;

  // The triggers also fire when a piece is hidden or shown, whatever its support. The present
  // state decides: one that has its support back, or is destroyed already, is dropped.
  bool Filter(GameEntity* piece) override {
    return piece->isNoSupport() && piece->isFurniture() && piece->hasPlace() && !piece->isDestroyed();
  }

  void Execute(const std::vector<GameEntity*>& pieces) override {
    for (GameEntity* piece : pieces) {
      if (piece->isHidden()) {
        // The timer has to go, or a piece picked up just before its fall would still be destroyed
        // while the player holds it.
        if (piece->hasDestroyAfterTime()) piece->RemoveDestroyAfterTime();
        constructions_.ConstructionDestroyed(*piece);
      } else {
        // A piece reported at time 10.0 is due at 10.2. A further report replaces the time, so the
        // wait starts afresh; this also happens when a hidden piece is shown again and still has
        // no support.
        piece->ReplaceDestroyAfterTime(time_.Time() + DESTROY_FREQUENCY);
      }
    }
  }

  const ITimeProvider& time_;
  IConstructionsService& constructions_;
};

// Shows the health of the construction the player looks at. While a piece is in view the show
// signal goes out on every late update, with fresh health and screen position; the hide signal
// goes out once, when the view leaves it.
class ConstructionHealthInfoSystem final : public Implements<Interfaces::ILateSystem> {
 public:
  INJECT(ConstructionHealthInfoSystem(IPlayerCameraHolder& cameraHolder, IRayCastProvider& rayCasts,
                                      Utils::ILinkedEntityRepository& links, IMarkerService& markers,
                                      inject::SignalBus& signalBus))
      : cameraHolder_(cameraHolder),
        rayCasts_(rayCasts),
        links_(links),
        markers_(markers),
        signalBus_(signalBus) {}

  void Late() override {
    using namespace ::Game::Signals::Construction;
    const engine::Camera* const camera = cameraHolder_.GetCamera();
    // Without a camera nothing is fired and isVisible_ keeps its state, so a hide signal that is
    // still due follows once there is a camera again.
    if (!camera) return;
    if (const GameEntity* piece = PieceBefore(camera->object())) {
      isVisible_ = true;
      // The point comes from the pivot, not from where the ray struck, so the display does not
      // wander over the piece with the player's gaze. Pivot, health, permanent maximum and uid are
      // read without a test; furniture with a view must have them all.
      const types::Vector2 point = markers_.GetMarkerScreenPosition(piece->pivot().Value->position()).Value;
      signalBus_.Fire(SignalShowConstructionInfo{piece->uid().Value,
                                                 piece->health().Value,
                                                 piece->permanentMaxHealth().Value,
                                                 {point.x, point.y, 0}});
    } else if (std::exchange(isVisible_, false)) {
      // The exchange clears the flag as it reads it, so the following updates with nothing in view
      // stay silent.
      signalBus_.Fire(SignalHideConstructionInfo{});
    }
  }

 private:
  // In metres.
  static constexpr float Range = 6;

  // Goes from the ray's hit to the object, its hash and the linked entity, and gives null as soon
  // as one of them is lacking. An entity that is not furniture counts as nothing too.
  const GameEntity* PieceBefore(const engine::SceneObject& eye) const {
    // Only colliders on the layers of the Floor mask can be hit, so an object on another layer
    // does not hide the piece behind it. Pieces farther than Range are not found.
    const auto hit = rayCasts_.Raycast({eye.position(), eye.forward()}, Range, ::Utils::LayerMasks::Floor(),
                                       engine::Triggers::Ignored);
    const auto* const view = hit ? hit->object().Get<Views::Linkable::IObjectHash>() : nullptr;
    const GameEntity* const entity = view ? links_.TryGet(view->Hash()) : nullptr;
    return entity && entity->isFurniture() ? entity : nullptr;
  }

  const IPlayerCameraHolder& cameraHolder_;
  IRayCastProvider& rayCasts_;
  const Utils::ILinkedEntityRepository& links_;
  const IMarkerService& markers_;
  inject::SignalBus& signalBus_;
  // True from the first show signal until the hide signal that ends it.
  bool isVisible_ = false;
};

}  // namespace
}  // namespace Ecs::Game::Systems

// The systems live in an unnamed namespace, so they can be registered only from here. A new one
// has to be added to this list to run.
void Modules::Crafting::Building::RegisterConstructionSystems(SystemRegistry& registry) {
  using namespace Ecs::Game::Systems;
  registry.Add<AddBuildingSystem, ConstructionDestroySystem, ConstructionNoSupportSystem,
               ConstructionHealthInfoSystem>();
}
