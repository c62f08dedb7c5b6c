/*
 * Puts clothes into the equipment container and checks the buffs they give: extra inventory slots,
 * stealth and stamina regeneration. The fixture composes the rules first, then fills in the two
 * containers; a test adds stacks, marks them as equipped and steps. Buffs follow the items with a
 * delay, while the capacity meant for a save is worked out from the worn items, so both are
 * compared frame by frame.
 */
#include "core/db/tables/equipment_buffs.h"

#include <algorithm>

#include "actions/generated/action_context.h"
#include "core/generated/capacity_component.h"
#include "game_model/generated/game_context.h"
#include "inventory/generated/container_context.h"
#include "inventory/generated/container_item_context.h"
#include "survival/buff_model.h"
#include "survival/equipment_buff_handler.h"
#include "survival/generated/attribute_action_context.h"
#include "survival/generated/buff_context.h"
#include "survival/generated/buff_model_component.h"
#include "survival/generated/change_stamina_regeneration_component.h"
#include "survival/worn_slots.h"
#include "survival_test.h"

namespace {

using namespace Ecs::Buff::Services;
using Db::EObjectType;
using Db::Equipment::IEquipmentBuffsSettingsBase;

// In the shipped table the windbreaker gives two slots and armour, the pants one slot.
class EquipmentBuffsTest : public SurvivalTest {
 protected:
  // Ties the stacks to the equipment container: the container gets this Uid and the stacks name it
  // as the place they are in.
  static constexpr Uid Equipment{900};

  EquipmentBuffsTest() {
    Compose();
    contexts().container().isInventory(true);
    contexts().container().inventoryEntity()->AddCapacity(20);
    contexts().container().isEquipment(true);
    contexts().container().equipmentEntity()->AddUid(Equipment);
  }

  // The stack is in the container but not yet marked as equipped, so a test can choose when it
  // counts as worn.
  ContainerItemEntity& PutInEquipment(EObjectType type) {
    ContainerItemEntity& stack = *contexts().containerItem().CreateEntity();
    stack.AddObjectType(type);
    stack.AddInContainer(Equipment);
    return stack;
  }
  int Capacity() { return contexts().container().inventoryEntity()->capacity().Value; }
  int CapacityToSave() {
    return InventoryCapacityToSave(contexts().container(), contexts().containerItem(), contexts().buff(),
                                   Get<IEquipmentBuffsSettingsBase>());
  }
  // Needs at least one live buff, and takes the last entity of the group as the newest. The group
  // holds pointers, hence the second dereference.
  BuffEntity& NewestBuff() {
    return **std::next(contexts().buff().entities().begin(), std::ssize(Buffs()) - 1);
  }
};

TEST_F(EquipmentBuffsTest, SlotsComeAndGoAFrameAfterTheItemAndTheSaveDoesNotLag) {
  Start();
  ContainerItemEntity& jacket = PutInEquipment(EObjectType::Windbreaker);
  jacket.isEquipped(true);
  // The first frame still shows the old 20 slots and the second 22. The capacity to save is 22 in
  // both, so saving between them loses nothing.
  for (const int capacity : {20, 22}) {
    Step();
    EXPECT_EQ(Capacity(), capacity);
    EXPECT_EQ(CapacityToSave(), 22);
  }
  Step();
  EXPECT_TRUE(HasBuff("Thick cloth"));
  EXPECT_EQ(Of(Survival::Armor.value), 0);

  // The same delay the other way: the slots last one frame longer, but the save already counts 20.
  jacket.RemoveInContainer();
  jacket.isEquipped(false);
  for (const int capacity : {22, 20}) {
    Step();
    EXPECT_EQ(Capacity(), capacity);
    EXPECT_EQ(CapacityToSave(), 20);
  }
  EXPECT_FALSE(HasBuff("Thick cloth"));
}

// The loaded 20 slots already include those of the clothes.
TEST_F(EquipmentBuffsTest, ALoadedGameGetsItsWornSlotsOnceForEachName) {
  contexts().game().isGameLoaded(true);
  const std::array worn{&PutInEquipment(EObjectType::Windbreaker), &PutInEquipment(EObjectType::Windbreaker),
                        &PutInEquipment(EObjectType::Pants)};
  Start();
  // The start takes the slots of the clothes off, to be given back by their buffs: 20 - 2 - 1 =
  // 17. The second windbreaker has the same buff names and counts for nothing; counted by stack,
  // the result would be 15.
  EXPECT_EQ(Capacity(), 17);
  EXPECT_EQ(CapacityToSave(), 20);
  // Now the buffs arrive and restore the 20, again with one set of pockets for two jackets.
  for (ContainerItemEntity* stack : worn) stack->isEquipped(true);
  Step(2);
  EXPECT_EQ(std::ranges::count(Buffs(), "Deep pockets"), 1);
  EXPECT_EQ(Capacity(), 20);
  EXPECT_EQ(CapacityToSave(), 20);
}

TEST_F(EquipmentBuffsTest, ShoesAskForStealthAndRegenerationAndADestroyedPairTakesBothBack) {
  Start();
  ContainerItemEntity& shoes = PutInEquipment(EObjectType::Sneakers);
  shoes.isEquipped(true);
  Step(2);
  // The cast gives null if the newest buff is of another kind, so the assertion has to come before
  // the pointer is used.
  const auto* stealth =
      dynamic_cast<Game::Models::Buffs::StealthBuffModel*>(NewestBuff().buffModel().Value.get());
  ASSERT_TRUE(stealth);
  EXPECT_EQ(stealth->ChangeDelta, 10);

  // The flag alone is not relied on here: the buffs are ended by a direct call that passes the
  // object type and all handlers of the scene.
  shoes.isDestroyed(true);
  EndEquipmentBuffs(Get<IEquipmentBuffsSettingsBase>(), GameScene().ResolveAll<IEquipmentBuffHandler>(),
                    EObjectType::Sneakers);
  Step();
  EXPECT_FALSE(HasBuff("Soft soles"));
  // One request comes from putting the shoes on and one from losing them. Both are still in the
  // context, so they can be counted together.
  EXPECT_EQ(
      std::ranges::count_if(contexts().action().entities(),
                            [](const ActionEntity* request) { return request->isRecalculateStealth(); }),
      2);
  std::vector<float> regeneration;
  // Reads the component without asking whether it is there, so no other kind of attribute request
  // may be left at this point.
  for (const AttributeActionEntity* request : Changes().entities()) {
    regeneration.push_back(request->changeStaminaRegeneration().Delta);
  }
  EXPECT_THAT(regeneration, testing::ElementsAre(0.5f, -0.5f));
}

}  // namespace
