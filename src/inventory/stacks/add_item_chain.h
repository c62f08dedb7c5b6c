#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "core/uid.h"
#include "core/utils/flow/processor_chain.h"
#include "core/values/add_item_response.h"
#include "core/values/objects.h"
#include "inject/service.h"

class ContainerContext;
class ContainerItemContext;
class ContainerItemEntity;

namespace Game::Models::Container {

struct IContainerItemFactory;

struct AddItemRequest {
  ::Db::EObjectType ObjectType = ::Db::EObjectType::None;
  // Still to be placed.
  int Count = 0;
  // The limit of new stacks.
  int Capacity = 0;
  Uid ContainerUid = {};
  std::optional<int> SpecificSlotIndex = {};
  // The chain's first steps fill these in.
  std::vector<ContainerItemEntity*> AllItemsInContainerSortedByIndex = {};
  std::vector<int> EmptySlots = {};
};

using AddItemChain = MvUtils::ProcessorChain::IProcessorChain<AddItemRequest, AddItemResponse>;

struct IAddItemProcessorChainFactory {
  virtual ~IAddItemProcessorChainFactory() = default;
  // Good for one request.
  virtual std::unique_ptr<AddItemChain> Create() const = 0;
};

namespace Impl {

class AddItemProcessorChainFactory final : public Implements<IAddItemProcessorChainFactory> {
 public:
  INJECT(AddItemProcessorChainFactory(ContainerItemContext& items, ContainerContext& containers,
                                      IContainerItemFactory& itemFactory));

  std::unique_ptr<AddItemChain> Create() const override;

 private:
  // They keep nothing of a request, so all chains share them.
  std::vector<std::shared_ptr<MvUtils::ProcessorChain::IProcessor<AddItemRequest, AddItemResponse>>>
      processors_;
};

}  // namespace Impl
}  // namespace Game::Models::Container
