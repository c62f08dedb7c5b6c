/*
 * Shows one stack in a slot and passes on what happens to either. Listen registers the slot with
 * the stack's entity and copies its present values; later changes arrive through the listener
 * methods, and Reset returns the slot to its empty look. Three streams tell the grid of selection,
 * its removal and new counts, while the Subscribe methods turn pointer events on the background
 * into callbacks. Inject has to run before these, as icons and popup signals depend on it. The
 * expandable slot also updates its plus whenever a stack comes or goes.
 */
#include "ui/containers/cells/slots.h"

#include "core/db/presentation/icons.h"
#include "core/generated/object_type_component.h"
#include "game_model/generated/count_component.h"
#include "game_model/generated/durability_component.h"
#include "game_model/generated/fuel_component.h"
#include "game_model/generated/max_durability_component.h"
#include "game_model/generated/uid_component.h"
#include "inject/container.h"
#include "inject/signal_bus.h"
#include "types/numbers.h"
#include "types/text.h"
#include "ui/containers/cells/item_hint.h"
#include "ui/containers/registration.h"

namespace Game::Ui::Container {

using ::Db::EObjectType;
using engine::EventsOf;
using engine::PointerEvent;

void ContainerItemLinkableItemSlot::Inject(inject::Container& container) {
  container.Fill(icons_, signalBus_);
}

// --- following a stack

void ContainerItemLinkableItemSlot::Listen(ContainerItemEntity* entity) {
  entity->AddContainerItemCountListener(this);
  entity->AddContainerItemObjectTypeListener(this);
  entity->AddContainerItemSelectedItemListener(this);
  entity->AddContainerItemSelectedItemRemovedListener(this);
  entity->AddContainerItemFuelListener(this);
  entity->AddContainerItemDurabilityListener(this);

  entityUid_ = entity->uid().Value;
  // The kind goes before the fuel, because SetFuel does nothing while the kind is None. A
  // component that the stack lacks is skipped.
  if (entity->hasObjectType()) SetObjectType(entity->objectType().Value);
  if (entity->hasCount()) SetCount(entity->count().Value);
  if (entity->hasFuel()) SetFuel(entity->fuel().Value);
  if (entity->hasDurability())
    SetDurability(*entity, entity->durability().Value);
  else
    Durability->SetActive(false);
  SubscribeShowHint();
}

void ContainerItemLinkableItemSlot::Unlisten(ContainerItemEntity* /*entity*/) {
  // Reports a removal even if the stack was not selected, so whoever subscribes must check which
  // slot is meant. For a selected stack this is how the grid learns that its slot has let it go.
  SetSelect(false);
  longPresses_.Clear();
}

void ContainerItemLinkableItemSlot::Reset() {
  entityUid_ = Uid::Empty;
  objectType_ = EObjectType::None;
  count_ = 0;
  // isShowFuel_ is left as it is: it belongs to the slot, not to the stack, and the next stack
  // with fuel follows it.
  isFuel_ = false;
  for (engine::SceneObject* part : {&ImageIcon->object(), &ImageSelect->object(), &TextCount->object(),
                                    &FuelFrame->object(), &TextFuelCount->object(), &*Durability}) {
    part->SetActive(false);
  }
  longPresses_.Clear();
}

void ContainerItemLinkableItemSlot::SetObjectType(EObjectType objectType) {
  objectType_ = objectType;
  ImageIcon->object().SetActive(true);
  ImageIcon->sprite(icons_->GetIconObject(objectType));
  // A missing sprite is only logged; the slot still holds the kind and goes on working.
  if (!ImageIcon->sprite()) types::Log::Error(types::Format("No sprite for item with type {0}", objectType));
}

void ContainerItemLinkableItemSlot::SetCount(int count) {
  count_ = count;
  TextCount->object().SetActive(true);
  TextCount->text(std::to_string(count));
}

void ContainerItemLinkableItemSlot::OnCount(ContainerItemEntity*, int value) {
  SetCount(value);
  // Only a change is reported, not the first count that Listen sets: the grid hears of a new stack
  // through OnInContainer and would otherwise be told twice.
  counted_.Next();
}

void ContainerItemLinkableItemSlot::SetFuel(float fuel) {
  // An empty slot has no kind and must not start to show fuel.
  if (objectType_ == EObjectType::None) return;
  isFuel_ = true;
  // Shown as a whole number, so 2.7 reads as 3.
  TextFuelCount->text(std::to_string(types::RoundToInt(fuel)));
  // Passes the present setting back in, only to refresh both parts now that isFuel_ is true.
  SetShowFuel(isShowFuel_);
}

void ContainerItemLinkableItemSlot::SetShowFuel(bool value) {
  // Kept for later, so the choice also holds for fuel that arrives after this call.
  isShowFuel_ = value;
  FuelFrame->object().SetActive(value && isFuel_);
  TextFuelCount->object().SetActive(value && isFuel_);
}

void ContainerItemLinkableItemSlot::SetDurability(const ContainerItemEntity& entity, float durability) {
  const float most = entity.hasMaxDurability() ? entity.maxDurability().Value : 0;
  // A stack at 30 of 120 fills a quarter of the bar. Without a maximum, or with one of 0, the bar
  // stays empty and nothing is divided by zero.
  ImageDurability->fillAmount(most > 0 ? durability / most : 0);
  Durability->SetActive(true);
}

void ContainerItemLinkableItemSlot::SetSelect(bool value) {
  ImageSelect->object().SetActive(value);
  (value ? selected_ : selectionRemoved_).Next();
}

rx::Subscription ContainerItemLinkableItemSlot::SubscribeSelected(Action onSelected) {
  return selected_.Subscribe(std::move(onSelected));
}

rx::Subscription ContainerItemLinkableItemSlot::SubscribeSelectedRemove(Action onRemoved) {
  return selectionRemoved_.Subscribe(std::move(onRemoved));
}

rx::Subscription ContainerItemLinkableItemSlot::SubscribeCount(Action onCount) {
  return counted_.Subscribe(std::move(onCount));
}

// --- fingers

rx::Subscription ContainerItemLinkableItemSlot::SubscribeSelect(Action onSelect) {
  // Answers when the finger comes down, not when it leaves, so the selection is asked for before a
  // drag from this slot can begin.
  return EventsOf<engine::PointerDownTrigger>(*BackgroundImage)
      .Subscribe([onSelect = std::move(onSelect)](const PointerEvent&) { onSelect(); });
}

rx::Subscription ContainerItemLinkableItemSlot::SubscribeDrag(
    std::function<void(const types::Vector3&)> onDrag) {
  return EventsOf<engine::DragTrigger>(*BackgroundImage)
      .Subscribe([this, onDrag = std::move(onDrag)](const PointerEvent& event) {
        // A moving finger is no long press; without this the popup could open in the middle of a
        // drag.
        longPresses_.Clear();
        onDrag({event.position.x, event.position.y, 0});
      });
}

rx::Subscription ContainerItemLinkableItemSlot::SubscribeEndDrag(Action onEndDrag) {
  return EventsOf<engine::EndDragTrigger>(*BackgroundImage)
      .Subscribe([this, onEndDrag = std::move(onEndDrag)](const PointerEvent&) {
        // Brings back the long press that the drag took away. On a slot that has become empty it
        // does no harm, as the kind is tested when the press completes.
        SubscribeShowHint();
        onEndDrag();
      });
}

rx::Subscription ContainerItemLinkableItemSlot::SubscribeDrop(Action onDrop) {
  return EventsOf<engine::DropTrigger>(*BackgroundImage)
      .Subscribe([this, onDrop = std::move(onDrop)](const PointerEvent&) {
        // The slot under the finger renews its long press too, before the callback asks for the
        // drop.
        SubscribeShowHint();
        onDrop();
      });
}

rx::Subscription ContainerItemLinkableItemSlot::SubscribePointerUp() {
  return CloseInfoOn(EventsOf<engine::PointerUpTrigger>(*BackgroundImage), *signalBus_);
}

rx::Subscription ContainerItemLinkableItemSlot::SubscribeBeginDrag() {
  return CloseInfoOn(EventsOf<engine::BeginDragTrigger>(*BackgroundImage), *signalBus_);
}

void ContainerItemLinkableItemSlot::SubscribeShowHint() {
  // Hands over the field itself, not a copy, so a press tells the kind that the slot holds at that
  // moment. Set is used because this runs again after each drag and drop.
  longPresses_.Set(ShowInfoOnLongPress(*this, *BackgroundImage, objectType_, *signalBus_));
}

void ContainerItemExpandableSlot::SetPlusVisible(bool visible) {
  // The grid's word alone does not show the plus; SellsSlot has the last say.
  IsPlus = visible;
  ShowPlus();
}

void ContainerItemExpandableSlot::ShowPlus() {
  // Plus may be missing from a slot, and then there is nothing to switch.
  if (Plus) Plus->object().SetActive(SellsSlot());
}

void ContainerItemExpandableSlot::Listen(ContainerItemEntity* entity) {
  // The base goes first, so that SellsSlot is asked when the new stack's values are already in
  // place.
  ContainerItemLinkableItemSlot::Listen(entity);
  ShowPlus();
}

void ContainerItemExpandableSlot::Reset() {
  // Here too the slot must be empty before the plus is decided, so that it can come back once a
  // stack has left.
  ContainerItemLinkableItemSlot::Reset();
  ShowPlus();
}

}  // namespace Game::Ui::Container

void Modules::Ui::Containers::RegisterSlots() {
  using namespace Game::Ui::Container;
  engine::RegisterComponent<ContainerItemLinkableItemSlot>();
  engine::RegisterComponent<ContainerItemExpandableSlot>();
  engine::RegisterComponent<ContainerItemLockableSlot>();
}
