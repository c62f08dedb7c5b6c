/*
 * The shared steps behind the inventory scenarios: substituting the tables, loading without saved
 * progress, opening and closing the screen, and checking cells, buttons and bars. SubstituteGame
 * comes first and keeps the preferences manager that LoadWithoutPrefs later clears. The remaining
 * helpers work on the running game and expect it to be loaded.
 */
#include "scenarios/cases/inventory/inventory_playable_test.h"

#include "core/db/tables/crafting.h"
#include "core/db/tables/player.h"
#include "core/db/tables/spawn.h"
#include "scenarios/cases/substitutes.h"
#include "types/text.h"
#include "ui/containers/views.h"

namespace Tests::Playable::Gameplay::Container::Inventory {

using Db::EObjectType;
using Db::Receipts::IDefaultItemsBase;
using Game::Ui::Container::AInventoryView;

std::shared_ptr<IDefaultItemsBase> AInventoryPlayableTest::LoadItems(const char* path) {
  return LoadAsset<Db::Receipts::Impls::DefaultItemsBase>(path);
}

// The table is shared with the caller, who may keep a pointer to it and change its items until the
// game loads.
void AInventoryPlayableTest::SubstituteGame(const std::shared_ptr<IDefaultItemsBase>& defaultItems) {
  SubstituteTable<Db::Spawn::IObjectSpawnSettingsBase, Db::Spawn::Impls::ObjectSpawnSettingsBase>(
      SpawnSettingsPath);
  ResourceSubstitute::AddSubstitute<IDefaultItemsBase>(defaultItems);
  playerPrefs_ = SubstitutePrefs();
  SubstituteTable<Db::Player::IPlayerParameters, Db::Player::Impls::InitialPlayerParametersBase>(
      InitialPlayerParametersBasePath);
  GameplayUtils::MakeTutorialCompleted();
}

Routine AInventoryPlayableTest::LoadWithoutPrefs() {
  // Clearing comes before loading, so that the player starts with the default items and not with a
  // saved inventory. SubstituteGame must have set the pointer by then.
  co_await GameplayUtils::DeletePlayerPrefs(*playerPrefs_);
  co_await GameplayUtils::Load();
}

Routine AInventoryPlayableTest::OpenInventory() {
  co_await Seconds(1);
  co_await Press("[InteractView] Button - Inventory");
  // Waits for the view to appear, with a limit of 2, so a case does not go on to press cells that
  // are not there yet.
  co_await WaitFor(ObjectAppeared<AInventoryView>(), 2);
}

Routine AInventoryPlayableTest::CloseInventory() {
  co_await Press("[CloseView] Button - Close");
  co_await AssertUiViewInactive<AInventoryView>();
}

// Other cases build on these amounts: the single apple in cell 0 is gone after one use and cannot
// be split, while the two bottles in cell 1 can.
Routine AInventoryPlayableTest::ValidateItems() {
  co_await GameplayAssert::InventoryHasItem(0, EObjectType::Apple, 1);
  co_await GameplayAssert::InventoryHasItem(1, EObjectType::BottleOfWater, 2);
  co_await GameplayAssert::InventoryHasItem(2, EObjectType::Gasoline, 1);
}

// Split is left out on purpose, as it depends on the stack and not just on there being a
// selection.
Routine AInventoryPlayableTest::AssertUseAndDropOffered() {
  co_await AssertObjectActive(UseButton);
  co_await AssertObjectActive(DropButton);
}

Routine AInventoryPlayableTest::AssertNothingOffered() {
  co_await AssertObjectInactive(UseButton);
  co_await AssertObjectInactive(DropButton);
  co_await AssertObjectInactive(SplitButton);
}

// The bars checked here must be full whatever the starting numbers are, while the labels follow
// the parameters: an initial health of 100 reads "100".
Routine AInventoryPlayableTest::AssertHudInitialPlayerParameters(
    const Db::Player::IPlayerParameters& parameters) {
  co_await AssertSlider("[Health] - Value", 1);
  co_await AssertLabel("[Health] - Value", types::FormatNumber(parameters.InitialHealth(), "0"));
  co_await AssertSlider("[Health] - Progress", 1);
  co_await AssertLabel("[Hunger] - Value", types::FormatNumber(parameters.InitialHunger(), "0"));
  co_await AssertSlider("[Thirst] - Value", 1);
  co_await AssertLabel("[Thirst] - Value", types::FormatNumber(parameters.InitialThirst(), "0"));
}

}  // namespace Tests::Playable::Gameplay::Container::Inventory
