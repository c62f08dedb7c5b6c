/*
 * Two scenarios put items on from the inventory and check both sides of the move: the equipment
 * gains the item and the stack loses one. The second goes on to wear out the rifle with a single
 * shot and expects the spare to be equipped in its place. Both depend on the substituted tables,
 * which fix the starting stacks and the rifle's durability before the game loads.
 */
#include "ui/containers/equipment.h"
#include "engine/rendering/camera.h"
#include "scenarios/cases/substitutes.h"
#include "scenarios/doubles/tables.h"
#include "scenarios/harness/case.h"

namespace Tests::Playable::Gameplay::Container::Equipment {
namespace {

using Db::EObjectType;
using Game::Ui::Container::EquipmentView;

// The first camera whose name contains the text is taken. Having none throws, so the case stops
// here with a clear message instead of going on without a camera.
const engine::Camera& EquipmentCamera() {
  for (const engine::Camera* camera : engine::Camera::All()) {
    if (camera->object().name().find("CharacterEquipment") != std::string::npos) return *camera;
  }
  throw types::InvalidOperationError("No camera has \"CharacterEquipment\" in its name");
}

// The player starts with two rifles and two helmets, each pair in one stack. A rifle lasts one shot.
class EquipmentPlayableTest final : public UiTest {
 public:
  void SubstituteResources() override {
    Substitute<Db::Receipts::IDefaultItemsBase, Mock::DefaultItemBase>()->SetItems(
        {{EObjectType::Ak47, 2}, {EObjectType::FootballHelmet, 2}});
    SubstitutePrefs();

    // A slot limit above 1 is what lets each pair share one cell. The cases count on it: rifles in
    // cell 0 and helmets in cell 1, two of each.
    EditObject(EObjectType::Ak47).MaxItemCountInSlot = 10;
    EditObject(EObjectType::Ak47).Durability = 1;
    EditObject(EObjectType::FootballHelmet).MaxItemCountInSlot = 10;
    GameplayUtils::MakeTutorialCompleted();
  }

  Routine Equip_Items() {
    co_await GameplayUtils::Load();
    co_await GameplayUtils::OpenInventory();
    co_await GameplayAssert::InventoryHasItem(0, EObjectType::Ak47, 2);
    co_await GameplayAssert::InventoryHasItem(1, EObjectType::FootballHelmet, 2);
    co_await AssertUiViewActive<EquipmentView>();

    co_await GameplayUtils::PressInventoryItem(EObjectType::Ak47);
    // Looked at while the rifle is selected and nothing has been put on yet.
    Assert::Greater(EquipmentCamera().depth(), 0.f);
    co_await PutOnSelected(EObjectType::Ak47);
    co_await GameplayAssert::InventoryHasItem(0, EObjectType::Ak47, 1);

    co_await GameplayUtils::PressInventoryItem(EObjectType::FootballHelmet);
    co_await PutOnSelected(EObjectType::FootballHelmet);
    // The helmets are still in cell 1, because one rifle stays behind in cell 0.
    co_await GameplayAssert::InventoryHasItem(1, EObjectType::FootballHelmet, 1);
  }

  // The rifles go from 2 in the cell to 1 in the cell and 1 in hand. The shot uses up the
  // durability of 1, and the spare moves up, leaving none in the cell.
  Routine EquipWeapon_ShootAndDestroy_Then_Equip_New_Weapon() {
    co_await GameplayUtils::Load();
    co_await GameplayUtils::OpenInventory();
    co_await GameplayAssert::InventoryHasItem(0, EObjectType::Ak47, 2);
    co_await AssertUiViewActive<EquipmentView>();
    co_await GameplayUtils::PressInventoryItem(EObjectType::Ak47);
    co_await PutOnSelected(EObjectType::Ak47);
    // The inventory is closed first, so that the interaction is a shot and not input to an open
    // screen.
    co_await GameplayUtils::Close();
    co_await Seconds(1);

    co_await GameplayUtils::Interact();
    co_await Seconds(1);

    // The spare has taken the place of the worn-out rifle.
    co_await GameplayUtils::OpenInventory();
    co_await Seconds(1);
    // This is what proves the swap. Had the first rifle survived, the equipment would still show a
    // rifle, but the spare would be lying in cell 0.
    co_await GameplayAssert::InventoryCellIsEmpty(0);
    co_await GameplayAssert::EquipmentHasItem(EObjectType::Ak47);
  }

 private:
  // The button acts on the current selection, so the caller must have pressed the item beforehand.
  // The type only serves the check at the end.
  static Routine PutOnSelected(EObjectType type) {
    co_await Seconds(1);
    co_await Press("[InventoryView] Button - PutOn");
    co_await Seconds(1);
    co_await GameplayAssert::EquipmentHasItem(type);
  }
};

CASE(EquipmentPlayableTest, Equip_Items);
CASE(EquipmentPlayableTest, EquipWeapon_ShootAndDestroy_Then_Equip_New_Weapon);

}  // namespace
}  // namespace Tests::Playable::Gameplay::Container::Equipment
