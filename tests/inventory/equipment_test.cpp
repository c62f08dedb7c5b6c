/*
 * Follows equipment from the inventory to the player's hands and body and back, including what
 * happens when it wears out. Drags, durability changes and tools taken in hand are requests that
 * take effect in later steps, so the number of steps before an expectation is part of what is
 * checked. Three things must agree in the end: the contents of the containers, the uid in the
 * player's hands, and the models that are switched on.
 */
#include "actions/generated/action_context.h"
#include "core/models/match_mode.h"
#include "engine/objects/scene_object.h"
#include "game_model/generated/durability_component.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/item_in_hands_component.h"
#include "game_model/generated/max_durability_component.h"
#include "inventory/equipment_handler.h"
#include "inventory_test.h"
#include "presentation/equipment_model.h"

namespace {

using Ecs::Views::Linkable::Impl::Player::EquipItem::EquipmentModel;
using Game::Models::Equipment::IEquipmentHandler;

class Equipment : public InventoryTest {
 protected:
  void SetUp() override {
    Begin();
    // Pants have two models, yet putting on one pair must show just one of them.
    for (EObjectType kind : {WoodenSpear, BaseballBat, Pants, Pants}) {
      EquipmentModel& model = engine::SceneObject::Create("Mesh")->Add<EquipmentModel>();
      model.objectType = kind;
      models_.push_back(&model);
    }
    Get<IEquipmentHandler>().SetModels(models_);
  }

  std::vector<EObjectType> Shown() const {
    std::vector<EObjectType> shown;
    for (const auto& model : models_) {
      if (model->object().ActiveSelf()) shown.push_back(model->objectType);
    }
    return shown;
  }
  // Null for empty hands.
  const ContainerItemEntity* Held() {
    // The hands keep a uid and not a pointer, so a stack that was removed would leave them
    // pointing at nothing; this lookup catches that in every test that asks.
    if (!Player().hasItemInHands()) return nullptr;
    const auto* stack = GetEntityWithUid(contexts().containerItem(), Player().itemInHands().ItemUid);
    EXPECT_NE(stack, nullptr) << "The hands hold a stack that is gone";
    return stack;
  }
  void TakeInHands(const ContainerItemEntity& tool) {
    contexts().action().CreateEntity()->AddEquipItem(tool.uid().Value);
    Step();
  }
  // Steps to the end of the frame in which the item is removed.
  void WearOut(const ContainerItemEntity& stack) {
    ChangeItemDurability(requests(), stack.uid().Value, -1000);
    Step(2);
  }

  IEquipmentHandler::Models models_;
};

TEST_F(Equipment, TakesOneItemAndReturnsTheRestToItsSlotAFrameLater) {
  ContainerItemEntity& spears = Put(inventory_, WoodenSpear, 3, 4);
  // A weapon does not fit the slot for the head, so the drag changes nothing.
  DragAndDrop(spears, equipment_, 1);  // for the head
  Step();
  EXPECT_EQ(Contents(equipment_), "");

  const auto& equipped = Record<Game::Signals::SignalEquipItem>();
  DragAndDrop(spears, equipment_, 0);
  Step();
  EXPECT_EQ(Contents(equipment_), "0:WoodenSpear*1");
  // For one frame the other two spears are in neither container, and hands and model are not yet
  // updated.
  EXPECT_TRUE(Contents(inventory_).empty() && !Held() && Shown().empty());
  Step();
  EXPECT_EQ(Contents(inventory_), "4:WoodenSpear*2");
  // The original stack is the one that is worn; the two left over return as a new stack.
  EXPECT_EQ(Held(), &spears);
  EXPECT_THAT(Shown(), ElementsAre(WoodenSpear));
  ASSERT_EQ(equipped.size(), 2u);
  EXPECT_EQ(equipped[1].EquipmentType, EEquipmentType::Weapon);

  Wear(Put(inventory_, Pants, 1));
  EXPECT_EQ(Held(), &spears);
  EXPECT_THAT(Shown(), ElementsAre(WoodenSpear, Pants));
}

TEST_F(Equipment, LosesNothingOfAnOversizedStackToLootThatWantsItsSlot) {
  ContainerItemEntity& spears = Put(inventory_, WoodenSpear, 9);
  // Allows more in this stack than usual, so the 8 left after wearing one must return whole,
  // without being cut to a smaller limit.
  spears.ReplaceCapacity(9);
  Fill(inventory_);
  // Asks for more loot as soon as the stone has been put in, so that the slot the spears leave is
  // wanted while their rest is still on its way.
  const auto moreLoot = [&](Uid) {
    CreateAddItemInContainer(requests(), {.ObjectType = Apple, .Count = 1, .ContainerUid = inventory_});
  };
  CreateAddItemInContainer(
      requests(), {.ObjectType = Stone, .Count = 1, .ContainerUid = inventory_, .SuccessAction = moreLoot});
  Wear(spears);
  EXPECT_EQ(service().GetCurrentItemCountInContainerByType(WoodenSpear, inventory_), 8);
}

TEST_F(Equipment, TakesOffWhatIsSwappedOrDraggedOutWithoutItsScreen) {
  const ContainerItemEntity& spear = Put(inventory_, WoodenSpear, 1);
  const ContainerItemEntity& bat = Put(inventory_, BaseballBat, 1);
  Put(inventory_, Apple, 1);
  Wear(spear);
  Wear(bat);
  // The swap puts the spear in slot 1, where the bat came from, and leaves slot 0 empty.
  EXPECT_EQ(Contents(inventory_), "1:WoodenSpear*1 2:Apple*1");
  EXPECT_TRUE(!spear.isEquipped() && Held() == &bat);
  EXPECT_THAT(Shown(), ElementsAre(BaseballBat));

  // Slot 2 holds an apple, which cannot go to the weapon slot in exchange, so the bat stays on.
  // The next drag goes to the empty slot.
  DragAndDrop(bat, inventory_, 2);
  Step();
  EXPECT_EQ(Contents(equipment_), "0:BaseballBat*1");
  DragAndDrop(bat, inventory_, 0);
  Step(2);
  EXPECT_TRUE(!bat.isEquipped() && !Held() && Shown().empty());
}

TEST_F(Equipment, WearsWithinBoundsAndSoDoesItsObjectInTheHands) {
  const ContainerItemEntity& axe = Put(inventory_, Axe, 1);
  GameEntity* inHands = contexts().game().CreateEntity();
  inHands->AddUid(axe.uid().Value);
  const float full = axe.maxDurability().Value;
  // Each change is limited before the next: full - 1, then back to full, then full - 0.5. Adding
  // them up first would end at full. The apple has no durability, and the request for it must pass
  // without effect.
  for (float delta : {-1.0f, 1000.0f, -0.5f}) ChangeItemDurability(requests(), axe.uid().Value, delta);
  ChangeItemDurability(requests(), Put(inventory_, Apple, 1).uid().Value, -1);
  Step();
  EXPECT_EQ(axe.durability().Value, full - 0.5f);
  // The object in the hands is tied to the stack by the same uid and follows its durability.
  EXPECT_EQ(inHands->durability().Value, full - 0.5f);
}

TEST_F(Equipment, LosesTheToolThatWoreOutAndNotItsTwin) {
  Put(inventory_, Axe, 1);
  const ContainerItemEntity& used = Put(inventory_, Axe, 1);
  TakeInHands(used);
  EXPECT_EQ(Held(), &used);
  WearOut(used);
  // Removal goes by uid: the axe in slot 0 is of the same kind but stays, and it is not taken in
  // hand as a replacement.
  EXPECT_EQ(Contents(inventory_), "0:Axe*1");
  EXPECT_EQ(Held(), nullptr);
}

TEST_F(Equipment, KeepsAToolInHandWhileItIsInTheInventory) {
  const ContainerItemEntity& axe = Put(inventory_, Axe, 1);
  Put(inventory_, Apple, 1);
  TakeInHands(axe);
  // Swaps places with the apple. The uid stays the same, so the axe is still held; only leaving
  // the inventory for the chest empties the hands.
  DragAndDrop(axe, inventory_, 1);
  Step(2);
  EXPECT_EQ(Contents(inventory_), "0:Apple*1 1:Axe*1");
  EXPECT_EQ(Held(), &axe);

  DragAndDrop(axe, MakeChest(1), 0);
  Step(2);
  EXPECT_EQ(Held(), nullptr);
}

TEST_F(Equipment, GoesOnWithTheNextItemOfAStack) {
  const ContainerItemEntity& spears = Put(equipment_, WoodenSpear, 3);
  Step(2);
  WearOut(spears);
  Step();
  EXPECT_EQ(Contents(equipment_), "0:WoodenSpear*2");
  // The stack loses one item and its durability starts again at the maximum, while the entity
  // stays the same.
  EXPECT_EQ(spears.durability().Value, spears.maxDurability().Value);
}

TEST_F(Equipment, ReplacesTheLastHeldWeaponWithASpareOverThreeFrames) {
  const ContainerItemEntity& worn = Put(inventory_, WoodenSpear, 1);
  Wear(worn);
  // A spear in a chest is no spare: only the player's own are considered.
  Put(MakeChest(1), WoodenSpear, 1);
  ContainerItemEntity& blunt = Put(inventory_, WoodenSpear, 3, 1);
  Step();
  // The component is changed without being replaced, so no system is told. The worn out stack in
  // slot 1 can then show that it is passed over for the spare in slot 6.
  blunt.durability().Value = 0;  // in place, so that it stays
  const ContainerItemEntity& spare = Put(inventory_, WoodenSpear, 2, 6);

  WearOut(worn);
  EXPECT_EQ(At(equipment_, 0), &spare);
  // One spear has been taken from the spare stack, but its rest and the hands come later: slot 6
  // is filled again after one more step, and hands and model follow after another.
  EXPECT_EQ(Contents(equipment_), "0:WoodenSpear*1");
  EXPECT_TRUE(!Held() && Shown().empty());
  Step();
  EXPECT_EQ(Contents(inventory_), "1:WoodenSpear*3 6:WoodenSpear*1");
  EXPECT_EQ(Held(), nullptr);
  Step();
  EXPECT_EQ(Held(), &spare);
  EXPECT_THAT(Shown(), ElementsAre(WoodenSpear));
}

struct EquipmentWithBuffs : Equipment {
  // The constructor runs before SetUp, so the survival rules are in use by the time the scene
  // begins.
  EquipmentWithBuffs() { UseSurvival(); }

  int SlotsAfterAWhile() {
    // Taking off, removing the buff and changing the capacity may take a frame each, so the result
    // is read after four.
    Step(4);
    return Container(inventory_).capacity().Value;
  }
};

TEST_F(EquipmentWithBuffs, GivesItsPocketsUntilItIsTakenOffOrDestroyed) {
  const ContainerItemEntity& pants = Put(inventory_, Pants, 1);
  Wear(pants);
  // The player has 10 slots and pants add one. Wearing them again must give 11 and not 12, so the
  // first bonus has to be fully gone.
  EXPECT_EQ(SlotsAfterAWhile(), 11);
  DragAndDrop(pants, inventory_, 0);
  EXPECT_EQ(SlotsAfterAWhile(), 10);

  Wear(pants);
  EXPECT_EQ(SlotsAfterAWhile(), 11);
  WearOut(pants);
  EXPECT_EQ(SlotsAfterAWhile(), 10);
  EXPECT_THAT(Shown(), IsEmpty());
}

// So it is with one that was saved in the frame in which it wore out.
TEST_F(EquipmentWithBuffs, GivesNothingWhenItGoesInTheFrameInWhichItIsPutOn) {
  // Replaced rather than changed in place, so the systems notice and remove the pants. The bonus
  // must not be left behind by an item that goes as it comes.
  Put(equipment_, Pants, 1).ReplaceDurability(0);
  EXPECT_EQ(SlotsAfterAWhile(), 10);
  EXPECT_EQ(Contents(equipment_), "");
  EXPECT_THAT(Shown(), IsEmpty());
}

struct SandboxEquipment : Equipment {
  SandboxEquipment() {
    using namespace Core::Models::MatchMode;
    // Set in the constructor, so the mode is known before the scene begins in SetUp.
    Project().Resolve<IMatchModeService>().SetMode(EMatchMode::Sandbox);
  }
};

TEST_F(SandboxEquipment, TakesNoSpare) {
  const ContainerItemEntity& worn = Put(inventory_, BaseballBat, 1);
  // A spare that would qualify outside the sandbox; here the slot and the hands stay empty even
  // after further steps.
  Put(inventory_, BaseballBat, 1);
  Wear(worn);
  WearOut(worn);
  Step(2);
  EXPECT_TRUE(Contents(equipment_).empty() && !Held());
}

}  // namespace
