// What the buttons below the inventory do with the selected stack.

#include "scenarios/cases/inventory/inventory_playable_test.h"
#include "scenarios/cases/player.h"
#include "scenarios/cases/skills/experience_bar.h"
#include "scenarios/cases/substitutes.h"
#include "scenarios/doubles/tables.h"
#include "survival/generated/experience_component.h"
#include "ui/containers/views.h"
#include "ui/project/dialog_windows.h"

namespace Tests::Playable::Gameplay::Container::Inventory {
namespace {

class DropItemFromInventoryPlayableTest final : public AInventoryPlayableTest {
 public:
  void SubstituteResources() override { SubstituteGame(LoadItems(DefaultItemsBasePath)); }

  // Cell 1 is selected after cell 0 has been emptied, which also shows that the remaining stacks
  // keep their places instead of moving up.
  Routine Drop_Item() {
    co_await LoadWithoutPrefs();
    co_await OpenInventory();
    co_await Seconds(1);
    co_await ValidateItems();
    co_await DropItem(0);
    co_await Seconds(1);
    co_await GameplayUtils::PressInventoryItem(1);
    co_await AssertUseAndDropOffered();
    co_await CloseInventory();
  }

 private:
  // The press on Drop only opens the confirmation, and the item leaves once that is accepted. With
  // the cell empty nothing is selected any more, so all three buttons must be gone.
  static Routine DropItem(int cell) {
    co_await GameplayUtils::PressInventoryItem(cell);
    co_await Seconds(2);
    co_await AssertUseAndDropOffered();
    co_await Press(DropButton);
    co_await Seconds(1);
    // The dialog is looked for on the project's canvas, unlike the inventory's own views.
    co_await AssertUiViewActive<ConfirmationView>(OnProjectCanvas);
    co_await Press("[ConfirmationView] Button - Confirm");
    co_await Seconds(1);
    co_await AssertUiViewInactive<ConfirmationView>(OnProjectCanvas);
    co_await GameplayAssert::InventoryCellIsEmpty(cell);
    co_await AssertNothingOffered();
  }
};

CASE(DropItemFromInventoryPlayableTest, Drop_Item, .timeoutMs = TimeoutMs);

class SplitItemFromInventoryPlayableTest final : public AInventoryPlayableTest {
 public:
  static constexpr const char* SplitFullDefaultItemsBasePath =
      "BaseGameLoop/InventoryActions/Split_Full_DefaultItemsBase";

  void SubstituteResources() override {
    // The table's items go into a double, so that a case can replace them before it loads the
    // game.
    defaultItemsBase_ = std::make_shared<Mock::DefaultItemBase>(ItemsAt(DefaultItemsBasePath));
    SubstituteGame(defaultItemsBase_);
  }

  // Cell 0 holds a single apple, and one item cannot be divided.
  Routine Split_Item_One_Item_Fail() {
    co_await LoadWithoutPrefs();
    co_await AssertCannotBeSplit(0);
  }

  // Cell 1 holds two bottles, the smallest stack that can be split.
  Routine Split_Item_Success() {
    co_await LoadWithoutPrefs();
    co_await OpenInventory();
    co_await Seconds(1);
    co_await ValidateItems();
    co_await SplitItem(1);
    co_await Seconds(1);
    co_await CloseInventory();
  }

  Routine Split_Item_InFuelBurner() {
    defaultItemsBase_->SetItems({{Db::EObjectType::Plank, 3}});
    co_await GameplayUtils::Load();
    co_await Seconds(1);
    co_await GameplayUtils::FakeMoveBackward();
    co_await Seconds(0.3);
    co_await GameplayUtils::FakeMoveStop();
    co_await GameplayUtils::FakeTouchDown(350);
    co_await Seconds(1);
    co_await GameplayUtils::Interact();
    co_await Seconds(1);

    co_await GameplayUtils::PressInventoryItem(0);
    co_await Seconds(0.5);
    co_await Press(SplitButton);
    co_await Seconds(1);

    const auto& splitOff = Find<Game::Ui::Container::AInventoryView>().GetLinkableContainerItems()[1];
    Assert::IsTrue(splitOff.FuelFrame->object().ActiveSelf(), "The new stack shows its fuel");
    Assert::Greater(GameplayUtils::NumberIn(*splitOff.TextFuelCount), 0);
  }

  Routine Split_Item_When_Full_Inventory_Fail() {
    // The items are exchanged before the load, because afterwards the player would already have
    // those of the default table.
    defaultItemsBase_->SetItems(ItemsAt(SplitFullDefaultItemsBasePath));
    co_await LoadWithoutPrefs();
    co_await AssertCannotBeSplit(1);
  }

 private:
  static Routine SplitItem(int cell) {
    co_await GameplayUtils::PressInventoryItem(cell);
    co_await Seconds(2);
    co_await AssertUseAndDropOffered();
    co_await AssertObjectActive(SplitButton);
    co_await Press(SplitButton);
    co_await Seconds(1);
    // The selection must survive the split, so Use and Drop are still offered. Split is not
    // checked again: two bottles leave one in each stack, which is too few to divide.
    co_await AssertUseAndDropOffered();
  }

  // Opens the inventory itself, so the caller only has to load the game. Use and Drop are checked
  // first: they prove that a stack is selected, and without them a missing Split button could
  // simply mean that nothing was.
  static Routine AssertCannotBeSplit(int cell) {
    co_await OpenInventory();
    co_await Seconds(1);
    co_await GameplayUtils::PressInventoryItem(cell);
    co_await AssertUseAndDropOffered();
    co_await AssertObjectInactive(SplitButton);
  }

  // Kept so that the cases can set other items between the substitution and the load.
  std::shared_ptr<Mock::DefaultItemBase> defaultItemsBase_;
};

CASE(SplitItemFromInventoryPlayableTest, Split_Item_One_Item_Fail, .timeoutMs = TimeoutMs);
CASE(SplitItemFromInventoryPlayableTest, Split_Item_Success, .timeoutMs = TimeoutMs);
// No station that burns fuel stands where the player looks, so no window opens.
CASE(SplitItemFromInventoryPlayableTest, Split_Item_InFuelBurner, .isMarked = false,
     .failsAt = {.step = "PressInventoryItem", .reason = "Active view(AInventoryView)"});
CASE(SplitItemFromInventoryPlayableTest, Split_Item_When_Full_Inventory_Fail, .timeoutMs = TimeoutMs);

class UseItemFromInventoryPlayableTest final : public AInventoryPlayableTest {
 public:
  void SubstituteResources() override {
    SubstituteGame(LoadItems(DefaultItemsBasePath));
    SubstituteExperienceByAction();
    // The table is kept so that the case can ask it for levels and compare them with what the
    // screen shows.
    levelBase_ = SubstituteLevels();
  }

  Routine Use_Item() {
    co_await LoadWithoutPrefs();
    // Looked up after the load, once the player exists, and read again after the item has been
    // used.
    const SkillEntity& player = PlayerSkills();
    const int before = player.experience().Value;

    co_await OpenInventory();
    co_await Seconds(1);
    co_await ValidateItems();
    co_await UseItem(0);
    co_await Seconds(1);
    co_await GameplayUtils::PressInventoryItem(1);
    co_await AssertUseAndDropOffered();
    co_await CloseInventory();

    const int experience = player.experience().Value;
    // The exact value alone would not show a gain, since it would also fit a player who had 8 from
    // the start.
    Assert::Less(before, experience);
    Assert::AreEqual(8, experience);
    Assert::AreEqual(1, Skills::UiLevel());
    Assert::AreEqual(1, levelBase_->GetLevelByExperience(experience));
    // Experience of 19 still gives level 1 and 21 gives level 2, so the border lies between them.
    // The bar agrees with a border of 20: 8 / 20 = 0.4.
    Assert::AreEqual(1, levelBase_->GetLevelByExperience(19));
    Assert::AreEqual(2, levelBase_->GetLevelByExperience(21));
    Assert::AreApproximatelyEqual(0.4f, Skills::UiExperienceFillAmount());
  }

 private:
  // Suits only a cell with a single item, because the cell must be empty after one use. A stack of
  // two would keep one and fail the check.
  static Routine UseItem(int cell) {
    co_await GameplayUtils::PressInventoryItem(cell);
    co_await Seconds(2);
    co_await AssertUseAndDropOffered();
    co_await Press(UseButton);
    co_await Seconds(1);
    co_await GameplayAssert::InventoryCellIsEmpty(cell);
    co_await AssertNothingOffered();
  }

  std::shared_ptr<Db::Player::IExperienceLevelBase> levelBase_;
};

CASE(UseItemFromInventoryPlayableTest, Use_Item, .timeoutMs = TimeoutMs);

}  // namespace
}  // namespace Tests::Playable::Gameplay::Container::Inventory
