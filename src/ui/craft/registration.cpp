/*
 * Registers the crafting cells and rows as engine components, and pairs each crafting controller
 * with the view it drives. It includes the headers of contexts that the controllers' header merely
 * forward-declares.
 */
#include "ui/craft/registration.h"

#include "crafting/generated/craft_action_context.h"
#include "crafting/generated/craft_slot_context.h"
#include "game_model/generated/game_context.h"
#include "presentation/camera_holders.h"
#include "ui/craft/controllers.h"
#include "windows/binding.h"

namespace Modules::Ui::Craft {

using namespace Game::Ui::Craft;

void RegisterViews() {
  // Types without a controller of their own are registered as plain components; a new kind of cell
  // belongs in this group.
  engine::RegisterComponent<BlueprintContainerItemView>();
  engine::RegisterComponent<BlueprintCraftResourceItemView>();
  engine::RegisterComponent<CraftItemResultView>();
  engine::RegisterComponent<BlueprintCraftItemResultView>();
  engine::RegisterComponent<Notification>();
  engine::RegisterComponent<CraftSlotItemView>();
  engine::RegisterComponent<CollectionStationCraftSlotItems>();
  engine::RegisterComponent<LackingItemsRow>();
  // The controller comes first and its view second. The view has to be the one the controller is
  // built on, as BlueprintCraftStartViewController is on BlueprintCraftStartView.
  SimpleUi::RegisterView<BlueprintsContainerViewController, BlueprintCraftContainerView>();
  SimpleUi::RegisterView<BlueprintCraftStartViewController, BlueprintCraftStartView>();
  SimpleUi::RegisterView<StationCraftContainerViewController, StationCraftContainerView>();
  SimpleUi::RegisterView<StationCraftStartViewController, StationCraftStartView>();
  SimpleUi::RegisterView<StationCraftSlotsViewController, StationCraftSlotsView>();
  SimpleUi::RegisterView<FrictionlessCraftViewController, FrictionlessCraftView>();
  SimpleUi::RegisterView<StationUpgradeViewController, StationUpgradeView>();
}

}  // namespace Modules::Ui::Craft
