/*
 * Plays through crafting from the player's side, then checks the inventory, the equipment and the
 * coins. The items and the receipts are replaced by doubles that each case fills before it loads
 * the game, since the start of the game is what hands them out. After that a case presses buttons,
 * waits for the windows, and compares cells counted from 0. The lacking-item cases pay with coins
 * or with an ad.
 */
#include "core/generated/object_type_component.h"
#include "game_model/generated/uid_component.h"
#include "scenarios/cases/belongings.h"
#include "scenarios/cases/offers.h"
#include "scenarios/cases/substitutes.h"
#include "scenarios/doubles/tables.h"
#include "ui/craft/views.h"
#include "ui/status/coins.h"

namespace Tests::Playable::Gameplay::Furniture {
namespace {

using Db::EObjectType;
using Game::Ui::CoinsView;
using Game::Ui::Craft::FrictionlessCraftView;
using Game::Ui::Shop::FrictionlessIapPurchaseView;
using Game::Ui::Shop::IapPurchaseView;
using Utils::EcsAssertions::AssertInventoryHasItem;

// Crafts by hand: furniture, armour and weapons, with the ingredients or without.
class GameplayBuildFurnitureTest final : public UiTest {
 public:
  void SubstituteResources() override {
    defaultItemBase_ = Substitute<Db::Receipts::IDefaultItemsBase, Mock::DefaultItemBase>();
    receiptsBase_ = Substitute<Db::Receipts::IReceiptsBase, Mock::ReceiptsBase>();
    playerPrefs_ = SubstitutePrefs();
    // Lets floors pile up in one cell, which the check for four of them in a single cell relies
    // on.
    EditObject(EObjectType::WoodenFloor).MaxItemCountInSlot = 10;
    SubstituteAdOrCoins();
    GameplayUtils::MakeTutorialCompleted();
  }

  // The ten planks are checked in cell 0 first, so the finished floor is expected beside them in
  // cell 1. That is checked before the equipment window opens and again through it.
  Routine BuildFurniture_Test() {
    co_await LoadWithItemsOf(DefaultItemsBase);
    co_await Press(CraftButton);
    co_await Seconds(1);
    AssertInventoryHasItem(0, EObjectType::Plank, 10);
    co_await GameplayUtils::PressOnReceipt(EObjectType::WoodenFloor);
    co_await Seconds(1);
    co_await Press(StartButton);
    co_await Seconds(1);
    AssertInventoryHasItem(1, EObjectType::WoodenFloor, 1);
    co_await ShowEquipment();
    co_await GameplayAssert::InventoryHasItem(1, EObjectType::WoodenFloor, 1);
  }

  Routine BuildArmor_Test() {
    co_await LoadWithItemsOf(DefaultItemsBaseInventoryFullPath);
    co_await GameplayUtils::OpenCraft();
    co_await Seconds(1);
    co_await Craft(EObjectType::FootballHelmet);
    co_await ShowEquipment();
    // No button puts the helmet on: crafting alone must bring it into the equipment.
    co_await GameplayAssert::EquipmentHasItem(EObjectType::FootballHelmet);
  }

  // Buys coins in two steps and lets the craft go through on them. Nothing is pressed to pay the
  // price; it must be taken by itself after the second purchase, which also closes the offer.
  Routine BuildFurniture_Frictionless_Coins() {
    co_await LoadLackingItems();
    co_await Press(CraftButton);
    co_await Seconds(2);
    co_await CraftLackingFloor();
    co_await AssertUiViewActive<CoinsView>();
    // The starting balance, raised by each Buy to what the player should own.
    int coins = GameplayUtils::GetCoinsBalance();
    co_await Seconds(1);
    co_await Press("[FrictionlessCraftView] Button - AddResourcesForCoins");
    co_await Seconds(1);
    co_await Buy<FrictionlessIapPurchaseView>(coins);
    co_await Seconds(2);
    co_await Buy<IapPurchaseView>(coins);
    co_await Seconds(5);
    co_await AssertUiViewInactive<FrictionlessCraftView>();
    // For example, from a balance of 0 with rewards of 20 and 30, coins is 50 and the balance must
    // be 50 - 27 = 23.
    Assert::AreEqual(coins - LackingItemsPrice, GameplayUtils::GetCoinsBalance(), "The coins");
    co_await OnlyFloorsAreLeft(1);
  }

  Routine BuildFurniture_Frictionless_Ad() {
    co_await LoadLackingItems();
    // A hundred coins would cover the price of 27, so the unchanged balance below shows that the
    // ad alone paid for the resources.
    co_await GameplayUtils::AddCoinsForPlayer(100);
    co_await Press(CraftButton);
    co_await AssertUiViewActive<CoinsView>();
    const int coins = GameplayUtils::GetCoinsBalance();
    co_await Seconds(2);
    co_await CraftLackingFloor();
    co_await Seconds(1);
    co_await Press("[FrictionlessCraftView] Button - AddResourcesForAd");
    co_await Seconds(5);
    Assert::AreEqual(coins, GameplayUtils::GetCoinsBalance(), "The coins");
    co_await OnlyFloorsAreLeft(4);
  }

  // With the full set of items, crafting leads to an offer of an ad or coins. After the ad the
  // floor must lie in cell 10, the eleventh.
  Routine BuildFurniture_FullInventory() {
    co_await LoadWithItemsOf(DefaultItemsBaseInventoryFullPath);
    co_await Press(CraftButton);
    co_await Seconds(1);
    co_await Craft(EObjectType::WoodenFloor);
    co_await Press("[VideoAdOrCoinsView] Button - ShowAd");
    co_await Seconds(3);
    co_await ShowEquipment();
    co_await GameplayAssert::InventoryHasItem(10, EObjectType::WoodenFloor, 1);
  }

  Routine BuildWeapon_AnyWeaponEquipped() {
    co_await LoadWithRifle();
    co_await Press(CraftButton);
    co_await Seconds(1);
    co_await ShowEquipment();
    // The rifle lies in cell 1, behind the planks in cell 0; putting it on empties that cell and
    // makes it the one stack in the equipment.
    co_await GameplayUtils::PressInventoryItem(1);
    co_await Seconds(1);
    co_await Press("[InventoryView] Button - PutOn");
    co_await Seconds(1);
    co_await GameplayAssert::InventoryCellIsEmpty(1);
    Assert::AreEqual(1, Equipment().size(), "The stacks in the equipment");

    co_await GameplayUtils::Close();
    co_await GameplayUtils::OpenCraft();
    co_await Seconds(1);
    co_await GameplayUtils::PressOnReceipt(EObjectType::DesertEagle);
    co_await Seconds(1);
    co_await Press(StartButton);
    co_await Seconds(1);
    co_await ShowEquipment();
    // With a weapon already worn, the new one goes to the inventory and takes cell 1, which the
    // rifle left free.
    co_await GameplayAssert::InventoryHasItem(1, EObjectType::DesertEagle, 1);
  }

  // The counterpart of the case above: the rifle stays in the inventory, so the crafted weapon
  // must go straight into the equipment, and the rifle must still be in cell 1 at the end.
  Routine BuildWeapon_And_Equip() {
    co_await LoadWithRifle();
    co_await Press(CraftButton);
    co_await GameplayUtils::PressOnReceipt(EObjectType::DesertEagle);
    co_await Seconds(1);
    co_await Press(StartButton);
    co_await Seconds(2);
    // The count comes first, so that First below can only mean the crafted weapon.
    Assert::AreEqual(1, Equipment().size(), "The stacks in the equipment");
    Assert::AreEqual(EObjectType::DesertEagle, Equipment().First()->objectType().Value, "The weapon");
    co_await ShowEquipment();
    co_await GameplayAssert::InventoryHasItem(1, EObjectType::Ak47, 1);
  }

 private:
  static constexpr const char* DefaultItemsBase = "BaseGameLoop/BuildFurniture/DefaultItemsBase";
  static constexpr const char* DefaultItemsBaseInventoryFullPath =
      "BaseGameLoop/BuildFurniture/DefaultItemsBase_InventoryFull";
  static constexpr const char* ReceiptsBase = "BaseGameLoop/BuildFurniture/ReceiptsBase";
  static constexpr const char* LackingItemsReceiptsBasePath =
      "BaseGameLoop/BuildFurniture/LackingItemsReceiptsBase";

  static constexpr const char* CraftButton = "[InteractView] Button - Craft";
  static constexpr const char* StartButton = "[CraftStartView] - ButtonStart";
  // Must agree with the receipts at LackingItemsReceiptsBasePath: it is compared with the price on
  // the offer and then with the coins spent.
  static constexpr int LackingItemsPrice = 27;

  void UseReceipts(const char* path) { receiptsBase_->SetReceipts(ReceiptsAt(path)); }

  Routine LoadWithItemsOf(const char* path) {
    defaultItemBase_->SetItems(ItemsAt(path));
    UseReceipts(ReceiptsBase);
    // Clears the stored preferences before loading, so that progress saved earlier does not stand
    // in for the items set above.
    co_await GameplayUtils::DeletePlayerPrefs(*playerPrefs_);
    co_await GameplayUtils::Load();
  }

  Routine LoadLackingItems() {
    // Planks take cell 0 and gasoline cell 1, too little for the floor of these receipts;
    // OnlyFloorsAreLeft counts on this layout.
    defaultItemBase_->SetItems({{EObjectType::Plank, 2}, {EObjectType::Gasoline, 1}});
    UseReceipts(LackingItemsReceiptsBasePath);
    co_await GameplayUtils::DeletePlayerPrefs(*playerPrefs_);
    co_await GameplayUtils::Load();
  }

  Routine LoadWithRifle() {
    defaultItemBase_->SetItems({{EObjectType::Plank, 10}, {EObjectType::Ak47, 1}});
    UseReceipts(ReceiptsBase);
    co_await GameplayUtils::Load();
  }

  static Routine Craft(EObjectType type) {
    co_await GameplayUtils::PressOnReceipt(type);
    co_await Press(StartButton);
    co_await Seconds(1);
  }

  // Presses start although the ingredients do not suffice, and checks that the offer names three
  // lacking kinds and the price of 27. The offer stays open, for the caller to choose coins or the
  // ad.
  static Routine CraftLackingFloor() {
    co_await Craft(EObjectType::WoodenFloor);
    co_await AssertUiViewActive<FrictionlessCraftView>();
    const FrictionlessCraftView& offer = Find<FrictionlessCraftView>();
    Assert::AreEqual(3, offer.LackingItems->Count(), "The kinds that are lacking");
    Assert::AreEqual(LackingItemsPrice, GameplayUtils::NumberIn(*offer.TextCoinsCount), "Their price");
  }

  // Adds the coins that the view promises.
  template <class TView>
  static Routine Buy(int& coins) {
    co_await AssertUiViewActive<TView>();
    // The reward is read before the press, while the view is sure to be there. The reference
    // points to the caller's local, which lives on while the caller awaits this routine.
    coins += RewardOf(Find<TView>());
    co_await Press(Find<TView>().ButtonBuy->object());
  }

  static Routine ShowEquipment() {
    co_await GameplayUtils::OpenEquipmentFromFastMenu();
    co_await Seconds(1);
  }

  // Cells 0 and 1 held the planks and the gasoline, so their being empty shows that the craft used
  // up what the player had. The floors are expected in cell 2.
  static Routine OnlyFloorsAreLeft(int count) {
    co_await ShowEquipment();
    co_await GameplayAssert::InventoryCellIsEmpty(0);
    co_await GameplayAssert::InventoryCellIsEmpty(1);
    co_await GameplayAssert::InventoryHasItem(2, EObjectType::WoodenFloor, count);
  }

  // Reads the container itself, so it works with no window open, but only after the game has
  // loaded and the equipment entity exists.
  static ecs::Entities<ContainerItemEntity> Equipment() {
    return ItemsIn(Contexts::sharedInstance().container().equipmentEntity()->uid().Value);
  }

  // Kept so that each case can fill the doubles after SubstituteResources has put them in place.
  std::shared_ptr<Mock::DefaultItemBase> defaultItemBase_;
  std::shared_ptr<Mock::ReceiptsBase> receiptsBase_;
  std::shared_ptr<MvUtils::PlayerPrefs::IPlayerPrefsManager> playerPrefs_;
};

CASE(GameplayBuildFurnitureTest, BuildFurniture_Test, .isMarked = false);
CASE(GameplayBuildFurnitureTest, BuildArmor_Test, .isMarked = false);
CASE(GameplayBuildFurnitureTest, BuildFurniture_Frictionless_Coins, .isMarked = false);
CASE(GameplayBuildFurnitureTest, BuildFurniture_Frictionless_Ad, .isMarked = false);
CASE(GameplayBuildFurnitureTest, BuildFurniture_FullInventory, .isMarked = false);
CASE(GameplayBuildFurnitureTest, BuildWeapon_AnyWeaponEquipped, .isMarked = false);
CASE(GameplayBuildFurnitureTest, BuildWeapon_And_Equip, .isMarked = false);

}  // namespace
}  // namespace Tests::Playable::Gameplay::Furniture
