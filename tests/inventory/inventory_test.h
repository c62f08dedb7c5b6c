#pragma once

#include <string>
#include <vector>

#include "core/signals/container.h"
#include "inventory/container_entities.h"
#include "inventory/container_requests.h"
#include "inventory/container_service.h"
#include "inventory/generated/container_action_context.h"
#include "inventory/generated/container_context.h"
#include "inventory/stacks.h"
#include "monetization/execute_action_service.h"
#include "rules_test.h"

using namespace Game::Models::Container;
using Core::Utils::CompleteActionSourceType;
using Db::EObjectType;
using Db::Objects::EEquipmentType;
using testing::ElementsAre;
using testing::IsEmpty;
using enum Db::EObjectType;

// The rules of belongings alone, with a player who has 10 slots and can buy 15 more for 20 coins. Wood stacks
// to 50, apples and keys to 10, spears to 3.
class InventoryTest : public RulesTest {
 protected:
  struct Offer {
    int price;
    std::string adPlace;
    Game::Signals::Actions::PaidAction pay;
  };

  InventoryTest();
  void SetUp() override { Begin(); }
  void Begin();

  // --- arranging

  ContainerEntity& Container(Uid uid) { return GetContainer(contexts().container(), uid); }
  Uid MakeChest(int capacity);
  // With its Game entity.
  Uid MakeDropContainer();
  // At once, into the given slot or the lowest free one. Tops up no other stack.
  ContainerItemEntity& Put(Uid container, EObjectType kind, int count, int slot = -1);
  // With stones, until so many slots are free.
  void Fill(Uid container, int freeSlots = 0);

  // --- acting

  ContainerActionContext& requests() { return contexts().containerAction(); }
  ContainerActionEntity& Request() { return *requests().CreateEntity(); }
  IContainerService& service() { return Get<IContainerService>(); }
  // Presses the stack, drags it and lets go over that slot, as a screen would ask for it, all for the next
  // frame.
  void DragAndDrop(const ContainerItemEntity& stack, Uid container, int slot);
  // Drops it onto its slot of the equipment and steps until it is worn.
  void Wear(const ContainerItemEntity& stack);

  // --- looking

  // By slot: "0:Wood*50 2:Apple*1"
  std::string Contents(Uid container);
  ContainerItemEntity* At(Uid container, int slot);
  // The coins that the player is to get, as "AddToInventory/Loot 25".
  std::vector<std::string> CoinChanges();
  // What the screens were told; it stays in the Signal context.
  std::vector<Game::Signals::Container::SignalAddItemInContainer> Arrivals();

  Uid inventory_, inbox_, equipment_;
  std::vector<Offer> offers_;
  std::vector<std::string> alerts_;
};
