// Entering and leaving the placement of constructions.

#include <algorithm>

#include "actions/generated/input_context.h"
#include "actions/generated/input_matcher.h"
#include "actions/generated/placement_mode_component.h"
#include "actions/input/registration.h"
#include "actions/player_state.h"
#include "core/binding/system_registry.h"
#include "core/generated/object_type_component.h"
#include "core/systems/request_system.h"
#include "crafting/placement_service.h"
#include "ecs/entity_lists.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/position_component.h"
#include "game_model/generated/rotation_component.h"
#include "windows/windows_controller.h"
#include "world/game_entities.h"

namespace Ecs::Input::Systems {
namespace {

using ::Game::Models::GameMode;
using ::Game::Models::Placement::IPlacementService;
using SimpleUi::EWindowLayer;
using SimpleUi::IWindowsController;

// Opening, closing and the search among the open windows all go by this name, so they have to
// share it.
constexpr const char* PlacementWindow = "Placement";

// Turns a request for placement mode into a running placement: the service gets the object, the
// game mode changes and the window opens.
class EnableBuildingSystem final : public AAddedSystem<InputEntity> {
 public:
  INJECT(EnableBuildingSystem(InputContext& input, GameContext& game, IPlacementService& placement,
                              IWindowsController& windows, inject::SignalBus& signalBus))
      : AAddedSystem(input, InputMatcher::PlacementMode()),
        game_(game),
        placement_(placement),
        windows_(windows),
        signalBus_(signalBus) {}

 private:
  void OnAdded(InputEntity& entity) override {
    // Asked for with his last breath. The window would hold up the revival, which takes the request back.
    if (game_.isPlayerDead()) return;
    const auto request = entity.placementMode();
    // With neither, the player chooses in the window what to build.
    if (request.ChangePlaceObjectUid) {
      // A uid wins over a type when the request has both. The choice of game mode below follows
      // the same rule, so moving an existing object leads to EditPlacement.
      placement_.BeginPlacementItemById(*request.ChangePlaceObjectUid);
    } else if (request.PlaceObjectType != ::Db::EObjectType::None) {
      placement_.BeginPlacementItem(request.PlaceObjectType);
    }
    game_.ReplaceGameMode(request.ChangePlaceObjectUid ? GameMode::EditPlacement : GameMode::Placement);
    // The mode can be set again while the window is already there, for instance to place another
    // object. The check keeps a second one from being opened.
    if (!std::ranges::count(windows_.Windows(), PlacementWindow, &SimpleUi::IWindow::Name))
      SimpleUi::OpenWindow(signalBus_, PlacementWindow, EWindowLayer::Local);
  }

  GameContext& game_;
  IPlacementService& placement_;
  const IWindowsController& windows_;
  inject::SignalBus& signalBus_;
};

// Undoes what EnableBuildingSystem set up once the mode is removed: it ends the placement, closes
// the window, shows hidden constructions again and gives back the game mode.
class DisableBuildingSystem final : public ecs::AReactiveSystemWithPool<InputEntity> {
 public:
  INJECT(DisableBuildingSystem(InputContext& input, GameContext& game, IPlacementService& placement,
                               inject::SignalBus& signalBus))
      : AReactiveSystemWithPool(input, InputMatcher::PlacementMode().Removed()),
        game_(game),
        placement_(placement),
        signalBus_(signalBus),
        beingMoved_(game.GetGroup(GameMatcher::AllOf(GameMatcher::Place(), GameMatcher::Hidden()))) {}

 private:
  // Removing the mode through its context destroys the entity, which then comes here without any component.
  bool Filter(InputEntity* entity) override { return !entity->hasPlacementMode() && !entity->isDestroyed(); }

  // The entities themselves are not needed, since the filter has settled that the mode is gone.
  // Several removals collected together lead to one ending.
  void Execute(const std::vector<InputEntity*>&) override {
    placement_.EndPlacement();
    SimpleUi::CloseWindow(signalBus_, PlacementWindow, EWindowLayer::Local);
    // Showing a construction takes it out of this group, so the loop runs over a copy and not over
    // a list that shrinks beneath it.
    for (GameEntity* construction : ecs::Copy(beingMoved_)) {
      construction->isHidden(false);
      if (construction->objectType().Value == ::Db::EObjectType::Stairs) StepOutFromBelow(*construction);
    }
    // Asked first so that a mode which has meanwhile taken the place of placement is left as it
    // is.
    if (Utils::IsPlacing(game_))
      game_.ReplaceGameMode(IsPlayerInWater() ? GameMode::Swimming : GameMode::Game);
  }

  // Who stands where stairs come back could be shut in below them. He finds himself on their foot instead.
  void StepOutFromBelow(const GameEntity& stairs) {
    static constexpr types::Bounds Below{{-0.75f, 0.75f, 0}, {0.75f, 0.75f, 1.5f}};
    // In the stairs' own space, so it turns with them. For unturned stairs at (10, 0, 5) the
    // player is put at (11, 0.9, 5).
    static constexpr types::Vector3 Foot{1, 0.9f, 0};
    GameEntity* const player = game_.playerEntity();
    const types::Vector3 place = GetPosition(stairs);
    const types::Quaternion& rotation = stairs.rotation().Value;
    // Taking away the place and undoing the rotation brings the player into the stairs' own space,
    // where one fixed box serves for stairs facing any way.
    if (player && Below.Contains(rotation.Inverse() * (GetPosition(*player) - place)))
      player->ReplacePosition(place + rotation * Foot);
  }

  // Without a player the answer is no, and the game returns to its ordinary mode.
  bool IsPlayerInWater() const {
    const GameEntity* const player = game_.playerEntity();
    return player && player->hasInWater();
  }

  GameContext& game_;
  IPlacementService& placement_;
  inject::SignalBus& signalBus_;
  ecs::Group<GameEntity>& beingMoved_;
};

}  // namespace
}  // namespace Ecs::Input::Systems

void Modules::Actions::Input::RegisterPlacementModeSystems(SystemRegistry& registry) {
  using namespace Ecs::Input::Systems;
  registry.Add<EnableBuildingSystem, DisableBuildingSystem>();
}
