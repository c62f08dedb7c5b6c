// The look of a player who builds: it picks the construction to move, and leads the ghost of the piece.

#include "actions/action_requests.h"
#include "actions/generated/input_context.h"
#include "actions/interact_parameters.h"
#include "actions/interaction/interacting_filter.h"
#include "actions/interaction/registration.h"
#include "actions/player_state.h"
#include "core/binding/system_registry.h"
#include "core/generated/object_type_component.h"
#include "crafting/construction_preview_service.h"
#include "crafting/constructions_service.h"
#include "crafting/placement_service.h"
#include "game_model/generated/parent_component.h"
#include "game_model/generated/place_component.h"
#include "game_model/generated/rotation_component.h"
#include "game_model/generated/uid_component.h"

namespace {

using namespace Ecs::Utils;
using Db::EObjectType;
using Game::Models::GameMode;
using Game::Models::Constructions::IConstructionPreviewService;
using Game::Models::Constructions::IConstructionsService;
using Game::Models::Placement::IPlacementService;

// Each Execute hands the preview at most one piece. A piece being moved comes first, and the piece
// chosen for building is considered only while no move is under way. Nothing is kept between
// calls, so the ghost follows whatever the placement service reports at that moment.
class DetectPlacementForObjectSystem final : public Implements<ecs::IExecuteSystem> {
 public:
  INJECT(DetectPlacementForObjectSystem(GameContext& game, InputContext& input, IPlacementService& placement,
                                        IConstructionPreviewService& preview))
      : game_(game), input_(input), placement_(placement), preview_(preview) {}

  void Execute() override {
    // Only a mode that is set and is none of the placing ones stops the work here. A context
    // without any game mode goes on to the placement service.
    if (game_.hasGameMode() && !IsPlacing(game_)) return;
    if (const std::optional<Uid> movedUid = placement_.ChangePlaceObjectUid()) {
      // Enemies may have broken it meanwhile.
      const GameEntity* moved = GetEntityWithUid(game_, *movedUid);
      // A moved piece is shown with the type and rotation it has now, and its Uid goes along to
      // the preview. Once its entity is gone there is nothing to show, so placement mode is taken
      // off instead; the check before it keeps this from being done when the mode is no longer
      // there.
      if (moved)
        preview_.Show(moved->objectType().Value, moved->rotation().Value, movedUid);
      else if (input_.hasPlacementMode())
        input_.RemovePlacementMode();
    } else if (placement_.PlacementObject() != EObjectType::None) {
      // A new piece has no entity yet, hence the neutral rotation and no Uid.
      preview_.Show(placement_.PlacementObject(), types::Quaternion::Identity, std::nullopt);
    }
  }

 private:
  const GameContext& game_;
  InputContext& input_;
  const IPlacementService& placement_;
  IConstructionPreviewService& preview_;
};

// While he looks for a piece to move, nothing else is on offer but what he can still use: doors and radios.
class InteractingPlacedObjectFilterSystem final : public AInteractingFilterSystem {
 public:
  INJECT(InteractingPlacedObjectFilterSystem(ActionContext& actions, GameContext& game,
                                             IConstructionsService& constructions))
      : AInteractingFilterSystem(actions, game), actions_(actions), constructions_(constructions) {}

 private:
  bool Matches(const GameEntity& object) const override {
    // Placed pieces match whatever they are, so a door that has a Place is treated as a piece to
    // move. Without a Place, doors and noise sources do not match and are left alone, while
    // everything else matches so that Offer can withdraw it.
    return IsInMode(game_, GameMode::PreEditPlacement) &&
           (object.hasPlace() || !(object.isDoor() || object.hasNoiseSource()));
  }

  void Offer(GameEntity& piece) override {
    if (!piece.hasPlace()) {
      // Goes out as a request through the action context; the flag is not cleared on the entity
      // here.
      if (piece.isInteracting()) Ecs::Action::CreateRemoveInteracting(actions_, piece.uid().Value);
      return;
    }
    const auto place = piece.place().Value;
    // Leaves before the piece is marked or the info replaced. A floor at height 0 is passed over,
    // one at height 1 goes on like any other piece.
    if (constructions_.IsFloor(piece) && place.y == 0) return;  // foundations stay where they are

    const EObjectType type = piece.objectType().Value;
    GameEntity* building = GetEntityWithUid(game_, piece.parent().Uid);
    // A piece whose building cannot be found counts as not movable. It is still marked and
    // described below, with the refusal carried in the info.
    const bool movable = building && constructions_.CanMove(*building, type, place, piece.rotation().Value);
    piece.isEditingPlacement(true);
    game_.ReplaceInteractInfo(InfoOf(Db::Icons::InteractType::PlacedObject,
                                     PlaceObjectInteractParameters(piece.uid().Value, type), movable));
  }

  ActionContext& actions_;
  IConstructionsService& constructions_;
};

}  // namespace

void Modules::Actions::Interaction::RegisterPlacementLookSystems(SystemRegistry& registry) {
  registry.Add<DetectPlacementForObjectSystem, InteractingPlacedObjectFilterSystem>();
}
