/*
 * A base for scenarios that play through the inventory screen. A derived fixture calls
 * SubstituteGame while resources are being substituted, and its cases then load, open the screen,
 * act on cells and close it again. The paths and button names are kept here so that the cases
 * agree on them.
 */
#pragma once

#include <memory>

#include "core/db/items/receipts.h"
#include "core/db/player/player.h"
#include "core/utils/storage/player_prefs.h"
#include "scenarios/harness/case.h"

namespace Tests::Playable::Gameplay::Container::Inventory {

// Fifty seconds, passed by the cases when they are registered.
inline constexpr int TimeoutMs = 50'000;

// What the cases of the inventory's screen share.
class AInventoryPlayableTest : public UiTest {
 protected:
  static constexpr const char* SpawnSettingsPath = "BaseGameLoop/InventoryActions/ObjectSpawnSettings";
  static constexpr const char* DefaultItemsBasePath = "BaseGameLoop/InventoryActions/DefaultItemsBase";
  static constexpr const char* InitialPlayerParametersBasePath =
      "BaseGameLoop/InventoryActions/InitialPlayerParametersBase";

  static constexpr const char* UseButton = "[InventoryView] Button - Use";
  static constexpr const char* DropButton = "[InventoryView] Button - Drop";
  static constexpr const char* SplitButton = "[InventoryView] Button - Split";

  static std::shared_ptr<Db::Receipts::IDefaultItemsBase> LoadItems(const char* path);

  // A quiet game whose player starts with these items.
  void SubstituteGame(const std::shared_ptr<Db::Receipts::IDefaultItemsBase>& defaultItems);
  // Needs SubstituteGame to have run, as it clears the preferences kept there.
  Routine LoadWithoutPrefs();

  static Routine OpenInventory();
  static Routine CloseInventory();
  // The cells hold what the table at DefaultItemsBasePath gives.
  static Routine ValidateItems();
  static Routine AssertUseAndDropOffered();
  static Routine AssertNothingOffered();
  static Routine AssertHudInitialPlayerParameters(const Db::Player::IPlayerParameters& parameters);

 private:
  // Null until SubstituteGame sets it.
  std::shared_ptr<MvUtils::PlayerPrefs::IPlayerPrefsManager> playerPrefs_;
};

}  // namespace Tests::Playable::Gameplay::Container::Inventory
