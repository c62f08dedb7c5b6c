/*
 * Builds the world that the inventory tests run in and gives them short ways to fill containers,
 * act on stacks and read the outcome. The constructor installs the fakes and stack limits before
 * Begin starts the rules and looks up the player's containers, whose Uids the tests then pass
 * around. Put and the Make helpers write entities straight into the contexts, while DragAndDrop
 * only files requests, so a test has to step before it looks. Offers and alerts gather in the
 * fixture as the rules raise them.
 */
#include "inventory_test.h"

#include <map>

#include "core/db/tables/objects.h"
#include "core/signals/messages.h"
#include "core/uid_generator.h"
#include "game_model/generated/game_context.h"
#include "inventory/container_item_factory.h"
#include "inventory/drop_container_service.h"
#include "inventory/drop_slot_strategies.h"
#include "inventory/generated/container_settings_component.h"
#include "inventory/generated/equippable_component.h"
#include "presentation/location_view_holder.h"
#include "survival/generated/attribute_action_context.h"
#include "survival/generated/attribute_context.h"
#include "survival/generated/change_coins_component.h"
#include "types/text.h"
#include "ui/generated/signal_add_item_in_container_component.h"
#include "ui/generated/signal_context.h"
#include "world/game_entities.h"

using namespace Ecs::ContainerAction::Systems::DragAndDrop::Strategy;
using Ecs::Action::Services::ExecuteActionService::IExecuteActionService;

InventoryTest::InventoryTest() {
  // Keeps each offer instead of performing it, so the test decides whether to call pay. It writes
  // into the fixture's vector by reference.
  struct OfferWindow final : IExecuteActionService {
    explicit OfferWindow(std::vector<Offer>& offers) : offers(offers) {}
    void Execute(std::string, int price, std::string adPlace, Game::Signals::Actions::PaidAction pay,
                 Game::Signals::Iap::EIapSourceType) override {
      offers.push_back({price, std::move(adPlace), std::move(pay)});
    }
    std::vector<Offer>& offers;
  };

  UseInventory();
  Fake<IExecuteActionService>(std::make_shared<OfferWindow>(offers_));
  // Put copies these limits into the capacity of a stack, and expected contents rest on them: 4
  // apples dropped on 8 fill up to 10 and leave 2.
  const std::map<EObjectType, int> limits = {
      {Wood, 50}, {Apple, 10}, {DropContainerKey, 10}, {WoodenSpear, 3}};
  for (auto& object : Table<Db::Objects::Impls::ObjectsSettingBase>().objectSettings) {
    if (limits.contains(object.type)) object.MaxItemCountInSlot = limits.at(object.type);
  }
}

// A fixture with a SetUp of its own has to call this first, because the three container Uids mean
// nothing before it has run.
void InventoryTest::Begin() {
  Start();
  inventory_ = contexts().container().inventoryEntity()->uid().Value;
  inbox_ = contexts().container().inboxEntity()->uid().Value;
  equipment_ = contexts().container().equipmentEntity()->uid().Value;
  Container(inventory_).ReplaceCapacity(10);
  Container(inventory_).ReplaceContainerSettings({10, 15, 20});
  if (!contexts().attribute().isPlayer()) {
    contexts().attribute().isPlayer(true);
    contexts().attribute().playerEntity()->AddUid(PlayerUid());
  }
  GameScene().signals().Subscribe<Game::Signals::SignalAlert>(
      [this](const Game::Signals::SignalAlert& alert) { alerts_.push_back(alert.Message); });
}

// Gives the container a Uid and a capacity but no object in the Game context, unlike
// MakeDropContainer.
Uid InventoryTest::MakeChest(int capacity) {
  ContainerEntity* chest = contexts().container().CreateEntity();
  chest->AddUid(UidGenerator::Next());
  chest->AddCapacity(capacity);
  return chest->uid().Value;
}

Uid InventoryTest::MakeDropContainer() {
  GameEntity* object = CreateDropContainer(contexts().game(), {}, {});
  object->AddContainerID(Game::Models::Location::EContainerID::Box);
  return Get<IDropContainerService>().CreateContainer(*object)->uid().Value;
}

ContainerItemEntity& InventoryTest::Put(Uid container, EObjectType kind, int count, int slot) {
  ContainerItemEntity* stack = Get<IContainerItemFactory>().Create(kind);
  // The free slot is looked up before the stack joins the container. A slot named by the caller is
  // not checked here, so two stacks can end up in one place.
  stack->AddIndex(slot < 0 ? service().GetFreeSlotIndex(container) : slot);
  stack->AddCount(count);
  stack->AddCapacity(Get<Db::Objects::IObjectsSettingBase>().GetObject(kind).MaxItemCountInSlot);
  stack->AddInContainer(container);
  return *stack;
}

void InventoryTest::Fill(Uid container, int freeSlots) {
  // Has to be a live view that grows with each Put, or the loop would not end. Stacks already
  // present count too: with capacity 10 and 2 slots to stay free, it stops at 8 stacks.
  const auto stacks = GetEntitiesWithInContainer(contexts().containerItem(), container);
  while (std::ssize(stacks) + freeSlots < Container(container).capacity().Value) Put(container, Stone, 1);
}

void InventoryTest::DragAndDrop(const ContainerItemEntity& stack, Uid container, int slot) {
  std::shared_ptr<IDropSlotStrategy> strategy;
  if (container == equipment_) {
    // Equipment slots count from 0 and their types from 1, so slot 0 takes type 1. Wear does the
    // reverse.
    strategy = std::make_shared<EquipmentDropStrategy>(
        requests(), contexts().containerItem(), static_cast<EEquipmentType>(slot + 1), GameScene().signals());
  } else {
    strategy = std::make_shared<ContainerDropSlotStrategy>(
        contexts().container(), contexts().containerItem(), contexts().game(), requests(),
        contexts().signal(), Get<ContainerDropSlotStrategy::ILocationViewHolder>());
  }
  // Looked up when the drop is filed, not when it is carried out, so the slot may have changed by
  // the time the rules get to it.
  const ContainerItemEntity* there = At(container, slot);
  CreateSelectSlot(requests(), stack.uid().Value);
  CreateDragSlot(requests(), stack.uid().Value, {});
  CreateDropContainerSlot(requests(), container, there ? there->uid().Value : Uid::Empty, slot, strategy);
  CreateEndDragContainerSlot(requests());
}

void InventoryTest::Wear(const ContainerItemEntity& stack) {
  DragAndDrop(stack, equipment_, static_cast<int>(stack.equippable().Value) - 1);
  Step(2);
}

std::string InventoryTest::Contents(Uid container) {
  // A multimap, so that two stacks wrongly sharing a slot both show up in the text instead of one
  // hiding the other.
  std::multimap<int, const ContainerItemEntity*> bySlot;
  for (const ContainerItemEntity* stack : GetEntitiesWithInContainer(contexts().containerItem(), container)) {
    bySlot.emplace(stack->index().Value, stack);
  }
  std::string text;
  for (const auto& [slot, stack] : bySlot) {
    if (!text.empty()) text += " ";
    text += types::Format("{0}:{1}*{2}", slot, stack->objectType().Value, stack->count().Value);
  }
  return text;
}

ContainerItemEntity* InventoryTest::At(Uid container, int slot) {
  return FindStackInSlot(contexts().containerItem(), container, slot);
}

std::vector<std::string> InventoryTest::CoinChanges() {
  std::vector<std::string> changes;
  for (const AttributeActionEntity* request : contexts().attributeAction().entities()) {
    // Read without asking whether it is there, so this suits tests whose waiting attribute actions
    // are coin changes. A source without an argument shows as "-", as in "DropSlot/- 30".
    const auto& change = request->changeCoins();
    EXPECT_EQ(change.Target, PlayerUid());
    changes.push_back(
        types::Format("{0}/{1} {2}", change.Source.Name, change.Source.Argument.value_or("-"), change.Delta));
  }
  return changes;
}

std::vector<Game::Signals::Container::SignalAddItemInContainer> InventoryTest::Arrivals() {
  std::vector<Game::Signals::Container::SignalAddItemInContainer> arrivals;
  for (const SignalEntity* signal : contexts().signal().entities()) {
    if (signal->hasSignalAddItemInContainer()) arrivals.push_back(signal->signalAddItemInContainer().Value);
  }
  return arrivals;
}
