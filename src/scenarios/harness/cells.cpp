// The steps and checks for the cells of the containers' screens.

#include <fmt/format.h>

#include "core/find_entities.h"
#include "core/generated/object_type_component.h"
#include "game_model/generated/count_component.h"
#include "inventory/generated/container_item_context.h"
#include "runner/checks.h"
#include "scenarios/harness/gameplay_assert.h"
#include "scenarios/harness/gameplay_utils.h"
#include "scenarios/harness/pointer_events.h"
#include "scenarios/harness/ui_test.h"
#include "ui/containers/equipment.h"
#include "ui/containers/views.h"
#include "ui/craft/views.h"

namespace Tests::Playable::Gameplay {
namespace {

using namespace Game::Ui::Container;
using namespace Utils::GameObjectExtensions;
using Db::EObjectType;
using engine::Routine;
using Plugins::UITest::ComponentKind;
using Plugins::UITest::Find;
using Plugins::UITest::UiTest;
using Slot = ContainerItemLinkableItemSlot;
namespace Assert = runner::Assert;

// A view of a kind that does not implement ILinkableContainerView makes the reference cast throw
// std::bad_cast; there is no null to test for.
const ILinkableContainerView& Grid(ComponentKind view) {
  return dynamic_cast<ILinkableContainerView&>(Find(view));
}

template <class TView>
ISlotCollection& SlotsOf() {
  return Find<TView>().GetLinkableContainerItems();
}

// The title begins the error for a cell that is not there.
Slot& CheckedSlot(const ISlotCollection& slots, int index, std::string_view title) {
  // Indexes start at 0: with 12 cells, index 11 passes and index 12 throws.
  if (slots.Count() <= index)
    throw types::ArgumentError(
        fmt::format("[GameplayAssert] {} contain {} but you call {}", title, slots.Count(), index));
  return slots[index];
}

// The first, or null.
Slot* SlotWith(const ISlotCollection& slots, EObjectType type) {
  // The elements are handles, so the projection goes through one to reach the type, and the result
  // is unwrapped twice: iterator to handle, handle to slot. The caller gets a plain pointer and no
  // ownership.
  const auto found = std::ranges::find(slots, type, [](const auto& slot) { return slot->ObjectType(); });
  return found == slots.end() ? nullptr : &**found;
}

// The checks run from the cell inwards: a uid, an entity for it, both components, then the kind.
// Each one guards the next, so the values are read only after their components were asserted. The
// component types are taken from the accessors' own return types.
const ContainerItemEntity& CheckedStack(const Slot& slot, EObjectType type) {
  Assert::AreNotEqual(Uid::Empty, slot.EntityUid(), "The stack in the cell");
  const ContainerItemEntity* stack =
      GetEntityWithUid(Contexts::sharedInstance().containerItem(), slot.EntityUid());
  Assert::IsNotNull(stack, "The entity of the cell");
  GameplayAssert::EntityHasComponent<decltype(stack->objectType())>(*stack);
  GameplayAssert::EntityHasComponent<decltype(stack->count())>(*stack);
  Assert::AreEqual(type, stack->objectType().Value, "The kind of the stack");
  return *stack;
}

// The count can be read without a further check because CheckedStack has already asserted that the
// component is there.
void CheckStack(const Slot& slot, EObjectType type, int count) {
  Assert::AreEqual(count, CheckedStack(slot, type).count().Value, "The size of the stack");
}

// The handler interface is deduced from the member pointer, so one helper serves begin, drag, up,
// drop and end. The event is left at its default.
template <class Handler>
void Send(const engine::Handle<Slot>& slot, void (Handler::*handle)(const engine::PointerEvent&)) {
  engine::Send(slot->object(), handle, {});
}

}  // namespace

namespace Utils::GameplayUtils {

Routine PressContainerItem(ComponentKind view, int cellIndex) {
  co_await UiTest::AssertUiViewActive(view);
  // The cell is fetched after the wait, so the reference is not held across a suspension.
  const Slot& slot = CheckedSlot(Grid(view).GetLinkableContainerItems(), cellIndex, "+ " + view.type.Name());
  ExecutePointerTapHandler(*slot.BackgroundImage);
}

Routine PressInventoryItem(int cellIndex) { co_await PressContainerItem<AInventoryView>(cellIndex); }
Routine PressChestItem(int cellIndex) { co_await PressContainerItem<ChestView>(cellIndex); }
Routine PressComplexContainerItem(int cellIndex) {
  co_await PressContainerItem<DropContainer::ComplexDropContainerView>(cellIndex);
}
Routine PressInnerContainerItem(int cellIndex) {
  co_await PressContainerItem<DropContainer::InnerDropContainerView>(cellIndex);
}

// With several stacks of the same kind, the first cell in the collection's order is pressed. The
// null check has to come before the tap, which dereferences the slot.
Routine PressInventoryItem(EObjectType objectType) {
  co_await UiTest::AssertUiViewActive<AInventoryView>();
  const Slot* const slot = SlotWith(SlotsOf<AInventoryView>(), objectType);
  Assert::IsNotNull(slot, fmt::format("The cell with {}", types::TextOf(objectType)));
  ExecutePointerTapHandler(*slot->BackgroundImage);
}

Routine PressOnReceipt(EObjectType receiptType) {
  co_await UiTest::WaitFor(Plugins::UITest::ObjectAppeared<Game::Ui::Craft::ACraftContainerView>(),
                           Plugins::UITest::DefaultTimeout);
  // All matches are collected instead of stopping at the first, so that two cells for the same
  // receipt fail the step. The check for exactly one also guards the call to front().
  std::vector<ContainerItemView*> cells;
  for (const auto& cell : *Find<Game::Ui::Craft::ACraftContainerView>().CollectionContainerItem) {
    if (cell->ObjectType == receiptType) cells.push_back(&*cell);
  }
  Assert::AreEqual(1, cells.size(), fmt::format("The receipts for {}", types::TextOf(receiptType)));
  ExecutePointerTapHandler(*cells.front()->BackgroundImage);
}

// Having no plus cell is an ordinary answer here, not an error, because AssertExpand checks for
// both outcomes. If the fourth item is the plus, the result is 3.
std::optional<int> GetContainerPlusButtonIndex(ComponentKind view) {
  const auto cells = Grid(view).GetItems<ContainerItemExpandableSlot>();
  const auto plus = std::ranges::find_if(cells, &ContainerItemExpandableSlot::IsPlus);
  if (plus == cells.end()) return std::nullopt;
  return static_cast<int>(plus - cells.begin());
}

Routine ExpandContainer(ComponentKind view) {
  // The index is looked up before PressContainerItem waits for the view, so that wait does not
  // cover this search: the view should be open already. The index is then applied to
  // GetLinkableContainerItems, so both lists must have the same order.
  const std::optional<int> plus = GetContainerPlusButtonIndex(view);
  Assert::IsNotNull(plus, "The cell that buys a slot");
  co_await PressContainerItem(view, *plus);
}

// This short form sends only the begin to the source and the drop to the target, with no press,
// drag or end. The half second afterwards is part of the step, so callers look at the cells only
// after it.
Routine DragAndDropInTheInventory(int startSlotIndex, int endSlotIndex) {
  const engine::Handle<Slot> start = &SlotsOf<AInventoryView>()[startSlotIndex];
  const engine::Handle<Slot> end = &SlotsOf<AInventoryView>()[endSlotIndex];
  Send(start, &engine::BeginDragHandler::OnBeginDrag);
  Send(end, &engine::DropHandler::OnDrop);
  co_await engine::Seconds(0.5);
}

// Unlike the drag inside the inventory, this plays the whole gesture. The cells are kept as
// handles because they are used again after the waits.
Routine DragAndDropFromInventoryToEquipment(int inventorySlotIndex, int equipmentSlotIndex) {
  const engine::Handle<Slot> start = &SlotsOf<AInventoryView>()[inventorySlotIndex];
  const engine::Handle<Slot> end = &SlotsOf<EquipmentView>()[equipmentSlotIndex];
  ExecutePointerDownHandler(*start);
  // The press is held for half a second before the drag begins.
  co_await engine::Seconds(0.5);
  Send(start, &engine::BeginDragHandler::OnBeginDrag);
  Send(start, &engine::DragHandler::OnDrag);
  co_await engine::NextFrame();
  // The order is release on the source, drop on the target, end on the source. The target thus
  // gets its drop while the source has not yet been told that the drag is over.
  Send(start, &engine::PointerUpHandler::OnPointerUp);
  Send(end, &engine::DropHandler::OnDrop);
  Send(start, &engine::EndDragHandler::OnEndDrag);
  co_await engine::NextFrame();
}

}  // namespace Utils::GameplayUtils

namespace GameplayAssert {

// Emptiness is judged by the icon alone; the entity behind the cell is not looked up. The type in
// the message tells what was found instead.
Routine InventoryCellIsEmpty(int cellIndex) {
  co_await UiTest::AssertUiViewActive<AInventoryView>();
  const Slot& slot = SlotsOf<AInventoryView>()[cellIndex];
  Assert::IsFalse(slot.ImageIcon->object().ActiveSelf(),
                  fmt::format("The cell shows an icon ({})", types::TextOf(slot.ObjectType())));
}

Routine InventoryHasItem(int cellIndex, EObjectType type, int count) {
  co_await UiTest::AssertUiViewActive<AInventoryView>();
  CheckStack(CheckedSlot(SlotsOf<AInventoryView>(), cellIndex, "Inventory"), type, count);
}

Routine DropContainerHasItem(int cellIndex, EObjectType type, int count) {
  co_await UiTest::AssertUiViewActive<DropContainer::DropContainerView>();
  CheckStack(CheckedSlot(SlotsOf<DropContainer::DropContainerView>(), cellIndex, "Drop container"), type,
             count);
}

Routine EquipmentHasItem(EObjectType type) {
  co_await UiTest::AssertUiViewActive<EquipmentView>();
  const Slot* const slot = SlotWith(SlotsOf<EquipmentView>(), type);
  Assert::IsNotNull(slot, fmt::format("The cell with {}", types::TextOf(type)));
  // SlotWith matched the type that the cell reports; this confirms that the entity behind it is of
  // the same kind. The size of the stack is not checked.
  CheckedStack(*slot, type);
}

Routine AssetInventorySlots(int expectedSlotCount) {
  co_await UiTest::AssertUiViewActive<AInventoryView>();
  // The number comes from the view's own GetInventorySlots, not from counting the cells in its
  // collection.
  Assert::AreEqual(expectedSlotCount, Find<AInventoryView>().GetInventorySlots(),
                   "The slots of the inventory");
  co_await engine::NextFrame();
}

Routine AssetChestSlots(int expectedSlotCount) {
  co_await UiTest::AssertUiViewActive<ChestView>();
  Assert::AreEqual(expectedSlotCount, Find<ChestView>().GetChestSlots(), "The slots of the chest");
  co_await engine::NextFrame();
}

// This is no routine and does not wait for the view. The caller's location is passed on, so a
// failure points to the calling line and not to this one.
void AssertExpand(ComponentKind view, bool expected, std::source_location here) {
  Assert::AreEqual(expected, Utils::GameplayUtils::GetContainerPlusButtonIndex(view).has_value(),
                   "A cell buys a slot", here);
}

}  // namespace GameplayAssert
}  // namespace Tests::Playable::Gameplay
