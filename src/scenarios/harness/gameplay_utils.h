#pragma once

#include <optional>
#include <string>

#include "core/values/objects.h"
#include "engine/device/routines.h"
#include "scenarios/harness/search.h"

namespace engine {
class Button;
class Text;
}  // namespace engine
namespace MvUtils::PlayerPrefs {
struct IPlayerPrefsManager;
}

// The steps with which cases play. They act as the player does where they can, and take short cuts where only
// the effect counts. Those that work on a window wait for its view first.
namespace Tests::Playable::Gameplay::Utils::GameplayUtils {

// --- starting

// For substitution steps, once: progress in tutorials of numbered steps reads as completed.
void MakeTutorialCompleted();
// Starts a debug build as the app does, until the splash screen shows.
engine::Routine LoadSplash();
// Starts the game in "TestLocation" and waits until the player has settled. Unless the class has registered
// doubles of its own for them, there is no tutorial, no start offer, no bonus and no default structure, and
// saves stay in memory. A second call keeps the project's services and goes on from the last autosave, if
// any.
engine::Routine Load();
// Cannot succeed while the splash screen always leads to the game.
engine::Routine LoadMenu();

// --- stick and touch pad; each of these lets a frame pass

// A finger takes the stick in the middle of the screen, and lets go three frames later.
engine::Routine FakeTap();
// By so many pixels.
engine::Routine FakeTouchUp(float touchDelta);
engine::Routine FakeTouchDown(float touchDelta);
engine::Routine FakeTouchLeft(float touchDelta);
engine::Routine FakeTouchRight(float touchDelta);
// The player keeps going until he is stopped or the HUD hides.
engine::Routine FakeMoveForward();
engine::Routine FakeMoveBackward();
engine::Routine FakeMoveLeft();
engine::Routine FakeMoveRight();
engine::Routine FakeMoveStop();
// Does nothing without a player.
engine::Routine SetPlayerPosition(types::Vector3 position);

// --- buttons

// Runs the button's listeners at once: no pointer, no line in the log, no frame. So do the steps below but
// Press.
void Click(engine::Button& button);

engine::Routine Interact();
// Also waits until the search of the container is over.
engine::Routine InteractWithContainer();
engine::Routine OpenInventory();
engine::Routine OpenCraft();
engine::Routine OpenEquipmentFromFastMenu();
engine::Routine OpenBlueprintsFromFastMenu();
engine::Routine Close();
engine::Routine Press(std::string buttonName);
// In the fast-building panel.
engine::Routine SelectStructureToPlace(Db::Building::EPrimitiveStructureType type);

// --- cells; the kind or TView is that of a view with slots

engine::Routine PressContainerItem(Plugins::UITest::ComponentKind view, int cellIndex);
template <class TView>
engine::Routine PressContainerItem(int cellIndex) {
  return PressContainerItem(Plugins::UITest::ComponentKind::Of<TView>(), cellIndex);
}
engine::Routine PressInventoryItem(int cellIndex);
// The first stack of that kind.
engine::Routine PressInventoryItem(Db::EObjectType objectType);
engine::Routine PressChestItem(int cellIndex);
engine::Routine PressComplexContainerItem(int cellIndex);
engine::Routine PressInnerContainerItem(int cellIndex);
engine::Routine PressOnReceipt(Db::EObjectType receiptType);

// Of the cell that buys one more slot, if the view shows one.
std::optional<int> GetContainerPlusButtonIndex(Plugins::UITest::ComponentKind view);
template <class TView>
std::optional<int> GetContainerPlusButtonIndex() {
  return GetContainerPlusButtonIndex(Plugins::UITest::ComponentKind::Of<TView>());
}
// Presses that cell.
engine::Routine ExpandContainer(Plugins::UITest::ComponentKind view);
template <class TView>
engine::Routine ExpandContainer() {
  return ExpandContainer(Plugins::UITest::ComponentKind::Of<TView>());
}

// Only the beginning of a drag and a drop; half a second passes after them.
engine::Routine DragAndDropInTheInventory(int startSlotIndex, int endSlotIndex);
// All that a finger does: it rests for half a second, drags for a frame, and lets go.
engine::Routine DragAndDropFromInventoryToEquipment(int inventorySlotIndex, int equipmentSlotIndex);

// --- crafting

// Clicks the start button of the selected recipe.
engine::Routine StartCraft();
// Slots count from 0 here. The slot must show that button.
engine::Routine PressSpeedUpItemFromSlot(int slotIndex);
engine::Routine PressTakeItemFromSlot(int slotIndex);

// --- coins and prefs

// Takes a second, in which the counter does not count up.
engine::Routine AddCoinsForPlayer(int addCoins);
// As the counter has it, also while no window shows it.
int GetCoinsBalance();
// A FormatError when the text is no whole number.
int NumberIn(const engine::Text& text);
engine::Routine DeletePlayerPrefs(MvUtils::PlayerPrefs::IPlayerPrefsManager& playerPrefsManager);

}  // namespace Tests::Playable::Gameplay::Utils::GameplayUtils
