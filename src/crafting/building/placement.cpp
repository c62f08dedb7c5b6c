// From a valid ghost to a construction: a new one, paid for with an item, or one that is moved.

#include "crafting/building/placement.h"
#include "actions/generated/action_context.h"
#include "actions/generated/action_matcher.h"
#include "actions/generated/do_placement_component.h"
#include "actions/generated/input_context.h"
#include "actions/player_state.h"
#include "core/binding/system_registry.h"
#include "core/find_entities.h"
#include "core/generated/object_type_component.h"
#include "core/systems/request_system.h"
#include "crafting/building/registration.h"
#include "crafting/building_grid.h"
#include "crafting/construction_preview_service.h"
#include "crafting/constructions_map.h"
#include "crafting/furniture_factory.h"
#include "crafting/generated/craft_action_context.h"
#include "crafting/generated/craft_station_context.h"
#include "crafting/receipt_service.h"
#include "game_model/generated/constructions_map_component.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/parent_component.h"
#include "game_model/generated/place_component.h"
#include "game_model/generated/position_component.h"
#include "game_model/generated/uid_component.h"
#include "inventory/container_item_service.h"
#include "inventory/generated/container_action_context.h"
#include "inventory/generated/container_item_entity.h"
#include "inventory/generated/in_container_component.h"
#include "types/log.h"
#include "ui/generated/signal_context.h"

using Db::EObjectType;

namespace Game::Models::Placement {

bool PlacementService::CanPlace() const { return preview_.IsValidPlacement(); }

// The uid kept here makes DoPlacement move this construction instead of making a new one. It is
// kept even when no entity has it; DoPlacement then answers Fail. The construction is only hidden,
// and keeps its place and parent until it is moved.
void PlacementService::BeginPlacementItemById(Uid uid) {
  changePlaceObjectUid_ = uid;
  if (GameEntity* construction = GetEntityWithUid(game_, uid)) construction->isHidden(true);
}

// Checks the ghost again, so a caller that has not asked CanPlace gets Fail and nothing is built.
DoPlacementResponse PlacementService::DoPlacement() {
  if (!CanPlace()) return DoPlacementResponse::Fail;
  return changePlaceObjectUid_ ? DoChangePlaceOldObject() : DoPlaceNewObject();
}

void PlacementService::EndPlacement() {
  placementObject_ = EObjectType::None;
  // If the uid stayed, the next new piece would be taken for a move of the old construction.
  changePlaceObjectUid_.reset();
  preview_.Hide();
}

DoPlacementResponse PlacementService::DoPlaceNewObject() {
  types::Log::Info(preview_.Place().ToString());
  // The container is used without a null test, on the strength of the check in DoPlacement.
  // Nothing is paid here: DoPlacementSystem asks for the item's removal after a success.
  factory_.Create(*preview_.ContainerEntity(), placementObject_, preview_.Place(), preview_.Rotation());
  return Announce(placementObject_);
}

DoPlacementResponse PlacementService::DoChangePlaceOldObject() {
  if (!changePlaceObjectUid_) {
    throw types::ArgumentError(
        "[PlacementService] DoChangePlaceOldObject -> ChangePlaceObjectUid cannot be null");
  }
  GameEntity* const construction = GetEntityWithUid(game_, *changePlaceObjectUid_);
  // The construction may have gone since the move began; nothing has been changed yet at this
  // point.
  if (!construction) return DoPlacementResponse::Fail;

  const Uid parentUid = construction->hasParent() ? construction->parent().Uid : Uid::Empty;
  // The old cell is freed while the construction still has its old place. After ReplacePlace the
  // map would be asked to remove the new cell and would keep the old one.
  if (const GameEntity* former = GetEntityWithUid(game_, parentUid))
    former->constructionsMap().Value->Remove(construction->place().Value);
  // Cleared before the construction is shown again. ConstructionNoSupportSystem reacts to the
  // change of Hidden, and a piece still marked as unsupported would be given a time to be
  // destroyed.
  construction->isNoSupport(false);
  construction->isHidden(false);

  const GameEntity& container = *preview_.ContainerEntity();
  construction->ReplacePlace(preview_.Place());
  // Places count from the building's own position, so that is added to get the position in the
  // world.
  construction->ReplacePosition(container.position().Value + ToVector3(preview_.Place()));
  construction->ReplaceRotation(preview_.Rotation());
  // Compared with the uid read before the move, so shifting a piece within its building causes no
  // change of parent.
  if (parentUid != container.uid().Value) construction->ReplaceParent(container.uid().Value);
  return Announce(construction->objectType().Value);
}

// Both ways of placing end here, so the signal and the response carry the same type and place.
DoPlacementResponse PlacementService::Announce(EObjectType placed) {
  signals_.CreateEntity()->AddSignalPlaceObject(placed, preview_.Place());
  return {placed, preview_.Place()};
}

}  // namespace Game::Models::Placement

namespace Ecs::Action::Systems {
namespace {

using ::Game::Models::Container::IContainerItemService;
using ::Game::Models::Placement::IPlacementService;
using Game::Services::IReceiptService;

// Asks first, so it has no effect when the mode has already been left.
void LeavePlacement(InputContext& input) {
  if (input.hasPlacementMode()) input.RemovePlacementMode();
}

// Carries out requests to place the chosen piece. One from the inventory or a chest is used first;
// failing that, one is crafted and placed by a later request; if neither is possible, placement
// mode ends. After a success the mode stays on, so the player can go on placing.
class DoPlacementSystem final : public ecs::AReactiveSystemWithPool<ActionEntity> {
 public:
  INJECT(DoPlacementSystem(ActionContext& actions, GameContext& game, InputContext& input,
                           ContainerActionContext& containerRequests, CraftActionContext& craftRequests,
                           CraftStationContext& stations, IPlacementService& placement,
                           IContainerItemService& items, IReceiptService& receipts))
      : AReactiveSystemWithPool(actions, ActionMatcher::DoPlacement().Added()),
        actions_(actions),
        game_(game),
        input_(input),
        containerRequests_(containerRequests),
        craftRequests_(craftRequests),
        stations_(stations),
        placement_(placement),
        items_(items),
        receipts_(receipts) {}

 private:
  bool Filter(ActionEntity* request) override {
    return request->hasDoPlacement() && !request->isDestroyed() &&
           Utils::IsInMode(game_, ::Game::Models::GameMode::Placement);
  }

  // Neither the ghost nor the stack knows of a placement before the next frame, so a frame's requests count
  // as one. That which follows a craft is void when the player has chosen another piece meanwhile.
  void Execute(const std::vector<ActionEntity*>& requests) override {
    const EObjectType chosen = placement_.PlacementObject();
    bool isAskedFor = false;
    for (ActionEntity* request : requests) {
      // Marked before anything is decided, so a request that is refused below does not stay behind
      // for another attempt.
      request->isDestroyed(true);
      // A request without a type means whatever is chosen now. With a wall chosen, two open
      // requests and one for a floor still lead to a single wall; the one for the floor alone
      // leads to nothing.
      isAskedFor |= request->doPlacement().ObjectType.value_or(chosen) == chosen;
    }
    if (!isAskedFor || chosen == EObjectType::None || !placement_.CanPlace()) return;

    if (const ContainerItemEntity* stack = items_.GetFirstItemFromInventoryOrChests(chosen))
      PlaceOneOf(*stack);
    else if (receipts_.CanStationCraftItem(Db::Stations::StationType::Regular, chosen))
      CraftAndPlace(chosen);
    else
      LeavePlacement(input_);
  }

  // The item is asked for only after the piece stands, so a failed placement costs nothing. The
  // removal is itself a request, for one item of this stack in the container that holds it.
  void PlaceOneOf(const ContainerItemEntity& stack) {
    if (!placement_.DoPlacement().Success) return;
    containerRequests_.CreateEntity()->AddRemoveItemFromContainer(
        stack.uid().Value, 1, stack.inContainer().Uid,
        ::Game::Models::Container::ItemFromContainerSource::Placement);
  }

  // Places nothing itself. The craft request takes along a callback that raises a new DoPlacement
  // request, which goes through Execute like any other and looks for a stack again.
  void CraftAndPlace(EObjectType type) {
    const CraftStationEntity* const station = stations_.regularEntity();
    if (!station) return;
    // The callback can outlive this call, so it holds the type by value and refers to the context
    // itself, not to the system. The type lets Execute see whether the choice has changed since.
    const auto place = [&actions = actions_, type] { actions.CreateEntity()->AddDoPlacement(type); };
    craftRequests_.CreateEntity()->AddCraft({station->uid().Value, type, place});
  }

  ActionContext& actions_;
  const GameContext& game_;
  InputContext& input_;
  ContainerActionContext& containerRequests_;
  CraftActionContext& craftRequests_;
  const CraftStationContext& stations_;
  IPlacementService& placement_;
  const IContainerItemService& items_;
  IReceiptService& receipts_;
};

// Places the piece once and leaves placement mode after a success, unlike DoPlacementSystem, which
// takes no item into account only through its own stack search.
class EditPlacementSystem final : public ARequestSystem<ActionEntity> {
 public:
  INJECT(EditPlacementSystem(ActionContext& actions, InputContext& input, IPlacementService& placement))
      : ARequestSystem(actions, ActionMatcher::EditPlacement()), input_(input), placement_(placement) {}

 private:
  void CarryOut(ActionEntity& /*request*/) override {
    // If the ghost is not valid or the placement fails, the mode stays on and the player can look
    // for another spot.
    if (placement_.CanPlace() && placement_.DoPlacement().Success) LeavePlacement(input_);
  }

  InputContext& input_;
  IPlacementService& placement_;
};

}  // namespace
}  // namespace Ecs::Action::Systems

void Modules::Crafting::Building::RegisterPlacementSystems(SystemRegistry& registry) {
  registry.Add<Ecs::Action::Systems::DoPlacementSystem, Ecs::Action::Systems::EditPlacementSystem>();
}
