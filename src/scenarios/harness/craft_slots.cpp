// The steps and checks for the craft screens.

#include <fmt/format.h>

#include "core/find_entities.h"
#include "core/generated/object_type_component.h"
#include "crafting/generated/craft_slot_context.h"
#include "game_model/generated/available_component.h"
#include "game_model/generated/coins_component.h"
#include "game_model/generated/completed_component.h"
#include "game_model/generated/count_component.h"
#include "game_model/generated/countdown_component.h"
#include "game_model/generated/in_processing_component.h"
#include "runner/checks.h"
#include "scenarios/harness/gameplay_assert.h"
#include "scenarios/harness/gameplay_utils.h"
#include "scenarios/harness/revenue_targeting_utils.h"
#include "ui/craft/slot_views.h"
#include "ui/craft/views.h"

namespace Tests::Playable::Gameplay {
namespace {

using namespace Ecs::Game::Components::Serializables;
using namespace Game::Ui::Craft;
using Db::EObjectType;
using Ecs::Common::Components::ObjectTypeComponent;
using engine::Routine;
using Flags::AvailableComponent;
using Flags::CompletedComponent;
using Flags::InProcessingComponent;
using Plugins::UITest::Find;
using Plugins::UITest::UiTest;
namespace Assert = runner::Assert;

// The view is searched for on each call and nothing is cached, so callers wait for
// StationCraftSlotsView before they use this.
CollectionStationCraftSlotItems& Cells() {
  return *Find<StationCraftSlotsView>().collectionStationCraftSlotItems;
}

const CraftSlotItemView& CheckedCell(int index) {
  // With 3 cells, index 2 passes and index 3 throws.
  if (Cells().Count() <= index) {
    throw types::ArgumentError(
        fmt::format("[GameplayAssert] CraftSlotView contain {} but you call {}", Cells().Count(), index));
  }
  return Cells()[index];
}

// Leads from the cell on the screen to the slot entity that it shows. A cell without a uid and a
// uid without an entity fail with different messages, which tells the two cases apart.
const CraftSlotEntity& SlotOf(const CraftSlotItemView& cell) {
  Assert::AreNotEqual(Uid::Empty, cell.EntityUid, "The slot of the cell");
  const CraftSlotEntity* const slot =
      GetEntityWithUid(Contexts::sharedInstance().craftSlot(), cell.EntityUid);
  Assert::IsNotNull(slot, "The entity of the cell");
  return *slot;
}

// The fold checks the types from left to right in the order they are listed.
template <class... Components>
void Has(const CraftSlotEntity& slot) {
  (GameplayAssert::EntityHasComponent<Components>(slot), ...);
}

// Each listed component must be absent; it is not enough that one of them is.
template <class... Components>
void Lacks(const CraftSlotEntity& slot) {
  (GameplayAssert::EntityDoesNotHaveComponent<Components>(slot), ...);
}

// The pointer to member chooses which of the cell's buttons to press, so speeding up and taking
// share the same steps.
Routine PressSlotButton(int slotIndex, engine::Handle<engine::Button> CraftSlotItemView::*button) {
  co_await UiTest::AssertUiViewActive<StationCraftSlotsView>();
  engine::SceneObject& object = (Cells()[slotIndex].*button)->object();
  // The button is checked before the press, so one that is switched off fails here under its
  // object's name.
  Assert::IsTrue(object.ActiveSelf(), fmt::format("The slot shows {}", object.name()));
  co_await UiTest::Press(object);
}

}  // namespace

namespace Utils::GameplayUtils {

// The button is clicked directly and the step ends at once; it does not wait for a slot to fill.
Routine StartCraft() {
  co_await UiTest::AssertUiViewActive<ACraftStartView>();
  Click(*Find<ACraftStartView>().ButtonStart);
}

Routine PressSpeedUpItemFromSlot(int slotIndex) {
  co_await PressSlotButton(slotIndex, &CraftSlotItemView::ButtonSpeedUp);
}
Routine PressTakeItemFromSlot(int slotIndex) {
  co_await PressSlotButton(slotIndex, &CraftSlotItemView::ButtonTake);
}

}  // namespace Utils::GameplayUtils

namespace GameplayAssert {

// Checks the cell's picture as well as the entity behind it. The flag is strict both ways: false
// demands that the slot is not in processing, instead of leaving the matter open.
Routine CraftSlotHasItem(int slotIndex, EObjectType type, bool isInProcessing, std::optional<int> count) {
  co_await UiTest::AssertUiViewActive<StationCraftSlotsView>();
  const CraftSlotItemView& cell = CheckedCell(slotIndex);
  const CraftSlotEntity& slot = SlotOf(cell);
  Assert::IsTrue(cell.ImageIcon->object().ActiveSelf(), "The slot shows an icon");
  Assert::IsNotNull(cell.ImageIcon->sprite(), "The sprite of the slot's icon");
  // Both components are asserted first because their values are read below.
  Has<ObjectTypeComponent, CountComponent>(slot);
  if (isInProcessing)
    Has<InProcessingComponent>(slot);
  else
    Lacks<InProcessingComponent>(slot);
  // Without an expected count the number is not compared, though the slot must still have a
  // CountComponent.
  if (count) Assert::AreEqual(*count, slot.count().Value, "The items in the slot");
  Assert::AreEqual(type, slot.objectType().Value, "The kind of item in the slot");
}

// An empty slot still has an entity: it must be available and carry none of the components that an
// item, its progress or its completion would bring. A cell without an entity therefore fails
// instead of passing as empty.
Routine CraftSlotEmpty(int slotIndex) {
  co_await UiTest::AssertUiViewActive<StationCraftSlotsView>();
  const CraftSlotItemView& cell = CheckedCell(slotIndex);
  Assert::IsFalse(cell.ImageIcon->object().ActiveSelf(), "The slot shows an icon");
  const CraftSlotEntity& slot = SlotOf(cell);
  Has<AvailableComponent>(slot);
  Lacks<ObjectTypeComponent, CountComponent, CountdownComponent, CoinsComponent, CompletedComponent,
        InProcessingComponent>(slot);
}

// A slot that can be emptied is both available and completed, with no processing or countdown
// left. Neither the kind nor the number of items is compared; CraftSlotHasItem does that.
Routine CanTakeItemFromCraftSlot(int slotIndex) {
  co_await UiTest::AssertUiViewActive<StationCraftSlotsView>();
  const CraftSlotItemView& cell = CheckedCell(slotIndex);
  const CraftSlotEntity& slot = SlotOf(cell);
  Assert::IsNotNull(cell.ImageIcon->sprite(), "The sprite of the slot's icon");
  Has<AvailableComponent, ObjectTypeComponent, CountComponent, CoinsComponent, CompletedComponent>(slot);
  Lacks<InProcessingComponent, CountdownComponent>(slot);
}

}  // namespace GameplayAssert

// Walks from the interaction button through the receipt and the start button to the offer, then
// checks the offer without accepting it. The button for crafting must be on the screen when this
// begins.
Routine Utils::RevenueTargetingPlayableTestUtils::ValidateInstantCraft(bool expectedAdVisible) {
  co_await UiTest::Press("[InteractView] Button - Craft");
  co_await engine::Seconds(1);
  // This needs exactly one receipt for the wooden floor, and it waits for the craft view itself,
  // on top of the pause before it.
  co_await GameplayUtils::PressOnReceipt(EObjectType::WoodenFloor);
  co_await UiTest::Press("[CraftStartView] - ButtonStart");
  co_await engine::Seconds(1);
  co_await UiTest::AssertUiViewActive<FrictionlessCraftView>();
  const FrictionlessCraftView& offer = Find<FrictionlessCraftView>();
  Assert::IsTrue(offer.IsShow(), "The offer is shown");
  // The ad button must match the expectation both ways: with false, a visible one fails. The
  // button for coins has to be shown in either case.
  Assert::AreEqual(expectedAdVisible, offer.ButtonAddResourcesForAd->object().ActiveSelf(),
                   "An ad is offered");
  Assert::IsTrue(offer.ButtonAddResourcesForCoins->object().ActiveSelf(), "Coins are taken");
  co_await engine::Seconds(1);
}

}  // namespace Tests::Playable::Gameplay
