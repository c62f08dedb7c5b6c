#include "inventory/stacks/add_item_chain.h"

#include <algorithm>
#include <cstdint>
#include <iterator>
#include <utility>

#include "inventory/container_entities.h"
#include "inventory/container_item_factory.h"
#include "inventory/generated/container_context.h"
#include "inventory/stacks.h"
#include "types/log.h"
#include "types/text.h"

namespace Game::Models::Container::Impl {
namespace {

using Processor = MvUtils::ProcessorChain::IProcessor<AddItemRequest, AddItemResponse>;

int SlotOf(const ContainerItemEntity* stack) { return stack->index().Value; }

bool CanTopUp(const ContainerItemEntity& stack, const AddItemRequest& request) {
  return stack.objectType().Value == request.ObjectType && stack.hasCapacity() && stack.hasCount();
}

class ItemsInContainerSortedByIndexProcessor final : public Processor {
 public:
  explicit ItemsInContainerSortedByIndexProcessor(const ContainerItemContext& items) : items_(items) {}

  void DoProcess(AddItemRequest request, AddItemResponse& response, AddItemChain& chain) override {
    GetEntitiesWithInContainer(items_, request.ContainerUid).CopyTo(request.AllItemsInContainerSortedByIndex);
    std::ranges::stable_sort(request.AllItemsInContainerSortedByIndex, {}, SlotOf);
    chain.DoProcess(std::move(request), response);
  }

 private:
  const ContainerItemContext& items_;
};

class EmptySlotsProcessor final : public Processor {
 public:
  explicit EmptySlotsProcessor(const ContainerContext& containers) : containers_(containers) {}

  void DoProcess(AddItemRequest request, AddItemResponse& response, AddItemChain& chain) override {
    const auto offer = [&request](int slot) {
      if (!std::ranges::binary_search(request.AllItemsInContainerSortedByIndex, slot, {}, SlotOf)) {
        request.EmptySlots.push_back(slot);
      }
    };
    if (request.SpecificSlotIndex) {
      offer(*request.SpecificSlotIndex);
    } else {
      const int capacity = GetContainer(containers_, request.ContainerUid).capacity().Value;
      for (int slot = 0; slot < capacity; ++slot) offer(slot);
    }
    chain.DoProcess(std::move(request), response);
  }

 private:
  const ContainerContext& containers_;
};

// Ends the chain, before anything has changed, unless everything fits.
class CanAddItemProcessor final : public Processor {
 public:
  void DoProcess(AddItemRequest request, AddItemResponse& response, AddItemChain& chain) override {
    std::int64_t room = 0;
    for (const ContainerItemEntity* stack : request.AllItemsInContainerSortedByIndex) {
      if (CanTopUp(*stack, request)) room += RoomIn(*stack);
    }
    if (StacksNeeded(request.Count - room, request.Capacity) > std::ssize(request.EmptySlots)) {
      return response.Fail(AddItemError::NoFreeSlots);
    }
    response.Success = true;
    chain.DoProcess(std::move(request), response);
  }
};

class UpdateExistedItemProcessor final : public Processor {
 public:
  void DoProcess(AddItemRequest request, AddItemResponse& response, AddItemChain& chain) override {
    for (ContainerItemEntity* stack : request.AllItemsInContainerSortedByIndex) {
      if (request.Count <= 0) break;
      if (!CanTopUp(*stack, request)) continue;
      const int put = std::min(request.Count, RoomIn(*stack));
      stack->ReplaceCount(stack->count().Value + put);
      request.Count -= put;
      response.CreateOrUpdateItemUid = stack->uid().Value;
    }
    chain.DoProcess(std::move(request), response);
  }
};

class CreateNewItemProcessor final : public Processor {
 public:
  explicit CreateNewItemProcessor(IContainerItemFactory& itemFactory) : itemFactory_(itemFactory) {}

  void DoProcess(AddItemRequest request, AddItemResponse& response, AddItemChain& chain) override {
    for (const int slot : request.EmptySlots) {
      if (request.Count <= 0) break;
      const int count = std::min(request.Count, request.Capacity);
      ContainerItemEntity* stack = itemFactory_.Create(request.ObjectType);
      stack->AddCount(count);
      stack->AddInContainer(request.ContainerUid);
      stack->AddIndex(slot);
      stack->AddCapacity(request.Capacity);
      types::Log::Info(types::Format("[CreateNewItemProcessor] replace index to {0} for item {1}", slot,
                                     request.ObjectType));
      request.Count -= count;
      response.CreateOrUpdateItemUid = stack->uid().Value;
    }
    chain.DoProcess(std::move(request), response);
  }

 private:
  IContainerItemFactory& itemFactory_;
};

}  // namespace

AddItemProcessorChainFactory::AddItemProcessorChainFactory(ContainerItemContext& items,
                                                           ContainerContext& containers,
                                                           IContainerItemFactory& itemFactory)
    : processors_{std::make_shared<ItemsInContainerSortedByIndexProcessor>(items),
                  std::make_shared<EmptySlotsProcessor>(containers), std::make_shared<CanAddItemProcessor>(),
                  std::make_shared<UpdateExistedItemProcessor>(),
                  std::make_shared<CreateNewItemProcessor>(itemFactory)} {}

std::unique_ptr<AddItemChain> AddItemProcessorChainFactory::Create() const {
  auto chain =
      std::make_unique<MvUtils::ProcessorChain::Impl::ProcessorChain<AddItemRequest, AddItemResponse>>();
  for (const auto& processor : processors_) chain->AddProcessor(processor);
  return chain;
}

}  // namespace Game::Models::Container::Impl
