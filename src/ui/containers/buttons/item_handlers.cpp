/*
 * Lets the buttons of a screen act on whichever stack is selected there. The base class finds the
 * stack anew at each press and passes it to the derived handler, which files requests, starts
 * placement or asks a question first. Configure must come before Activate or any press, since the
 * selection is read through the getter it stores. Activate only decides whether the button is
 * visible, so handlers whose conditions can change in the meantime check them again when pressed.
 */
#include "ui/containers/buttons/item_handlers.h"

#include <algorithm>

#include "actions/generated/input_context.h"
#include "core/db/items/objects.h"
#include "core/find_entities.h"
#include "core/generated/capacity_component.h"
#include "core/generated/object_type_component.h"
#include "game_model/generated/count_component.h"
#include "game_model/generated/uid_component.h"
#include "inject/container.h"
#include "inventory/container_entities.h"
#include "inventory/container_requests.h"
#include "inventory/drop_slot_strategies.h"
#include "inventory/generated/container_action_context.h"
#include "inventory/generated/container_context.h"
#include "inventory/generated/container_item_context.h"
#include "inventory/generated/equippable_component.h"
#include "inventory/generated/in_container_component.h"
#include "survival/deed_reports.h"
#include "survival/generated/player_action_context.h"
#include "types/text.h"
#include "ui/alerts.h"
#include "ui/containers/buttons/container_handlers.h"
#include "ui/containers/registration.h"
#include "ui/equipment_view.h"
#include "windows/controller.h"

namespace Game::Ui::Container::Handlers::Items {
namespace {

using Models::Container::ItemFromContainerSource;

// Reads the container from the stack, so the stack must still be in one; SelectedStack sees to
// that.
void RequestRemoval(ContainerActionContext& requests, const ContainerItemEntity& stack, int count,
                    ItemFromContainerSource source) {
  requests.CreateEntity()->AddRemoveItemFromContainer(stack.uid().Value, count, stack.inContainer().Uid,
                                                      source);
}

}  // namespace

void ASelectedItemHandler::Inject(inject::Container& container) {
  container.Fill(containers_, items_, requests_, signalBus_);
}

// Setting the serial subscription drops the previous one, so configuring again does not make one
// press act twice. The getter is kept by address and must outlive its use here.
void ASelectedItemHandler::Configure(const IItemSlotGetter& itemSlotGetter) {
  itemSlotGetter_ = &itemSlotGetter;
  clicks_.Set(button_->clicked().Subscribe([this] {
    // A press with nothing selected, or on a stack that is gone by now, does nothing.
    if (ContainerItemEntity* stack = SelectedStack()) OnPressed(*stack);
  }));
}

// Judges the selection at the time of the call; after a change of selection it has to be called
// again.
void ASelectedItemHandler::Activate() {
  const ContainerItemEntity* stack = SelectedStack();
  button_->object().SetActive(stack && Suits(*stack));
}

void ASelectedItemHandler::Deactivate() { button_->object().SetActive(false); }

ContainerItemEntity* ASelectedItemHandler::SelectedStack() const {
  const IItemSlot* slot = SelectedSlot();
  // A slot may be selected and yet hold nothing, which its empty uid tells.
  if (!slot || slot->EntityUid() == Uid::Empty) return nullptr;
  ContainerItemEntity* stack = GetEntityWithUid(*items_, slot->EntityUid());
  // An entity can outlast its place in a container. The handlers read that place without asking,
  // so such a stack is treated as no selection.
  return stack && stack->hasInContainer() ? stack : nullptr;
}

// The getter must also be the screen's controller; if it is not, the cast of the reference throws
// std::bad_cast.
void ASelectedItemHandler::CloseScreen() const {
  const auto& screen = dynamic_cast<const SimpleUi::IUiController&>(*itemSlotGetter_);
  SimpleUi::CloseWindow(*signalBus_, screen, SimpleUi::EWindowLayer::Local);
}

// --- use

bool UseItemContainerHandler::Suits(const ContainerItemEntity& stack) const { return stack.isConsumable(); }

// Files two requests for one press: the effect on the player and the removal of one item. With a
// stack of 1 pressed twice, the first removal is still waiting, nothing is unclaimed, and the
// second press leaves before filing either.
void UseItemContainerHandler::OnPressed(ContainerItemEntity& stack) {
  // Of two fingers that leave the button in one frame, the second may find that the first has had the last.
  if (!Suits(stack) || removals_.UnclaimedOf(stack) == 0) return;
  ::Ecs::PlayerAction::CreateConsumeFood(playerActions_, stack.uid().Value);
  RequestRemoval(*requests_, stack, 1, ItemFromContainerSource::Use);
}

// --- equip

// What is worn does not change places with another of its kind.
bool EquipContainerHandler::Suits(const ContainerItemEntity& stack) const {
  // Must come first, as the equipment type is read from this component next.
  if (!stack.hasEquippable()) return false;
  // An empty equipment slot suits, and so does one with another object type. Only a worn item of
  // the same object type hides the button.
  const ContainerItemEntity* worn = FindEquippedItem(*containers_, *items_, stack.equippable().Value);
  return !worn || worn->objectType().Value != stack.objectType().Value;
}

void EquipContainerHandler::OnPressed(ContainerItemEntity& stack) {
  using Ecs::ContainerAction::Systems::DragAndDrop::Strategy::EquipmentDropStrategy;
  if (!Suits(stack)) return;
  const ::Db::Objects::EEquipmentType type = stack.equippable().Value;
  const int slotIndex = equipmentView_.GetItem(type).Index;
  // What is worn may be nothing; the request then carries an empty uid for the target slot.
  const ContainerItemEntity* worn = FindEquippedItem(*containers_, *items_, type);
  // The request below names the target slot and what is worn there, but not this stack; the flag
  // is what marks it.
  stack.isTemp(true);
  CreateDropContainerSlot(*requests_, containers_->equipmentEntity()->uid().Value,
                          worn ? worn->uid().Value : Uid::Empty, slotIndex,
                          std::make_shared<EquipmentDropStrategy>(*requests_, *items_, type, *signalBus_));
}

// --- place

bool PlacementContainerHandler::Suits(const ContainerItemEntity& stack) const { return stack.isFurniture(); }

void PlacementContainerHandler::OnPressed(ContainerItemEntity& stack) {
  // Without an input context the press is ignored, and the screen stays open.
  if (!input_) return;
  // Passes on the object type and not the stack's uid, and removes nothing from the stack.
  input_->ReplacePlacementMode(stack.objectType().Value, std::nullopt);
  CloseScreen();
}

// --- split

bool SplitContainerHandler::Suits(const ContainerItemEntity& stack) const {
  // One item cannot be divided, so the containers need not be searched.
  if (stack.count().Value <= 1) return false;
  const Uid containerUid = stack.inContainer().Uid;
  // A negative index means that no slot is free; 0 is a valid slot, hence the comparison with >=
  // 0.
  if (containerService_.GetFreeSlotIndex(containerUid) >= 0) return true;
  // In a full container, another stack of the same type with room will do: one of 15 with a
  // capacity of 20 allows the split, one of 20 does not.
  for (const ContainerItemEntity* other : GetEntitiesWithInContainer(*items_, containerUid)) {
    // The stack itself is skipped, or its own spare room would count as a place for the part split
    // off.
    if (other == &stack || other->objectType().Value != stack.objectType().Value) continue;
    if (other->hasCapacity() && other->count().Value < other->capacity().Value) return true;
  }
  return false;
}

void SplitContainerHandler::OnPressed(ContainerItemEntity& stack) {
  // Names the stack and its container only; how many items are split off is not decided here.
  requests_->CreateEntity()->AddSplitItemInContainer(stack.uid().Value, stack.inContainer().Uid);
}

// --- drop

void DropContainerHandler::OnPressed(ContainerItemEntity& stack) {
  // Copied now, since it appears in the question and later limits how much may be removed.
  const int count = stack.count().Value;
  // The question belongs to the project, and may outlast this scene.
  const auto dropIfStillHere = [weak = types::WeakRef<DropContainerHandler>(this), uid = stack.uid().Value,
                                count] {
    // If the handler is gone when the answer comes, the answer is dropped.
    if (DropContainerHandler* self = weak.Get()) self->Drop(uid, count);
  };
  const std::string question = types::Format("{0}\n{1}, {2}", ConfirmMessage,
                                             objects_.GetObject(stack.objectType().Value).Title, count);
  AskConfirmation(*signalBus_, {question, dropIfStillHere, Signals::SignalConfirmation::Color::Red});
}

// Removes no more than the player was asked about and no more than is left: asked about 5, it
// takes 5 of a stack grown to 8, and 3 of one shrunk to 3. If another stack is selected by then,
// nothing is removed.
void DropContainerHandler::Drop(Uid askedAbout, int count) {
  const IItemSlot* slot = SelectedSlot();
  types::Log::Info(
      types::Format("[DropContainerHandler] _itemSlotGetter.ItemSlot != null: {0}", slot != nullptr));
  // The next log line reads the slot, so a lost selection has to end the call here.
  if (!slot) return;
  types::Log::Info(types::Format("[DropContainerHandler]  item slot uid: {0}", slot->EntityUid()));
  // Another finger may have selected something else as the question came up, or added to the stack.
  if (const ContainerItemEntity* stack = SelectedStack(); stack && stack->uid().Value == askedAbout)
    RequestRemoval(*requests_, *stack, std::min(count, stack->count().Value), ItemFromContainerSource::Drop);
}

}  // namespace Game::Ui::Container::Handlers::Items

// Binds each handler as a single instance, so Configure and the press work on the same object. The
// handlers take their view interfaces from the container, so a screen that uses them must provide
// those too.
void Modules::Ui::Containers::BindInventoryHandlers(inject::Container& container) {
  using namespace Game::Ui::Container::Handlers;
  using namespace Items;
  container
      .BindSelfAndInterfaces<UseItemContainerHandler, PlacementContainerHandler, EquipContainerHandler,
                             SplitContainerHandler, DropContainerHandler, EmptyExpandContainerHandler>()
      .Single();
}
