/*
 * Rolls the loot of drop containers, creates their container entities, and destroys them together
 * with what they hold. Generating only returns data: the caller passes the result to the matching
 * Init method, which puts type and price on the entity, and has to turn the rolled items into
 * stacks itself. A container entity and its game entity share one uid, and destruction relies on
 * this to get from one to the other.
 */
#include "inventory/loot/loot_services.h"

#include "game_model/generated/container_id_component.h"
#include "game_model/generated/game_context.h"
#include "inventory/container_entities.h"
#include "inventory/generated/container_context.h"
#include "inventory/stacks.h"
#include "types/log.h"
#include "types/text.h"

namespace Game::Models::Container::Impl {

using namespace ::Db::DropContainer;

DropContainerContent DropContainerService::GenerateItemsForDropContainer(Uid containerUid,
                                                                         const ADropContainerVo& settings) {
  // The settings are one of several kinds, and a cast to the wrong one yields null. The price
  // which that kind does not have then becomes 0.
  const auto* complex = dynamic_cast<const ComplexDropContainerVo*>(&settings);
  const auto* locked = dynamic_cast<const LockedDropContainerVo*>(&settings);
  return {.Type = settings.ContainerType(),
          .UnlockCoinPrice = complex ? complex->unlockCoinsPrice : 0,
          .UnlockKeysAmount = locked ? locked->unlockKeysAmount : 0,
          .Items = Roll(containerUid, settings, settings.capacity, settings.resources)};
}

DropContainerContent DropContainerService::GenerateItemsForInnerContainer(
    Uid innerContainerUid, const ComplexDropContainerVo& settings) {
  // The inner compartment is locked whatever the outer container is, and it is filled from the
  // locked half of the settings. It is priced in coins, so no amount of keys is given.
  return {.Type = EDropContainerType::Locked,
          .UnlockCoinPrice = settings.unlockCoinsPrice,
          .Items = Roll(innerContainerUid, settings, settings.lockedCapacity, settings.lockedResources)};
}

// Each roll draws from the full table, so one type can turn up several times, as separate entries.
// Rolls that find None add nothing: 4 rolls with one None give 3 items.
std::vector<ItemData> DropContainerService::Roll(Uid containerUid, const ADropContainerVo& kind, int rolls,
                                                 const std::vector<ResourceInDropContainer>& resources) {
  // With no rolls the weights are never used, so an empty table is no error then.
  if (rolls > 0 && MvUtils::Weight::WeightUtils::CalcWeightSum(resources) <= 0) {
    types::Log::Error(
        types::Format("[DropContainerService] The {0} container '{1}' ({2}) needs a 'chanceToFind' above 0",
                      kind.ContainerType(), kind.name, kind.id));
  }
  std::vector<ItemData> items;
  for (int roll = 0; roll < rolls; ++roll) {
    const ResourceInDropContainer& found = MvUtils::Weight::WeightUtils::GetByWeight(resources, random_);
    const int count = random_.Range(found.minCount, found.maxCount);
    if (found.objectType == ::Db::EObjectType::None) continue;
    items.push_back({.ObjectType = found.objectType, .Count = count, .ContainerUid = containerUid});
  }
  return items;
}

// The new entity takes over the uid of the game container. Its capacity comes from the global
// settings, not from the number of rolls.
ContainerEntity* DropContainerService::CreateContainer(const GameEntity& gameContainer) {
  ContainerEntity* container = CreateDropContainer(containers_, gameContainer.uid().Value);
  container->AddObjectType(::Db::EObjectType::DropContainer);
  if (gameContainer.hasContainerID()) container->AddContainerID(gameContainer.containerID().Value);
  container->AddCapacity(settings_.ContainerCapacity());
  container->AddContainerSettings({.StartCapacity = settings_.ContainerCapacity()});
  return container;
}

ContainerEntity* DropContainerService::CreateInnerContainer(const ContainerEntity& mainContainer) {
  ContainerEntity* inner = ContainerExtensions::CreateInnerContainer(containers_, mainContainer.uid().Value,
                                                                     settings_.InnerContainerCapacity());
  if (mainContainer.hasContainerID()) inner->AddContainerID(mainContainer.containerID().Value);
  return inner;
}

void DropContainerService::InitGameContainerWithContent(GameEntity& gameContainer,
                                                        const DropContainerContent& content) {
  gameContainer.AddContainerType(content.Type);
  // Only a locked container gets Keys and the lock. UnlockDropContainerSystem wants to see both
  // before it opens one.
  if (content.Type != EDropContainerType::Locked) return;
  gameContainer.AddKeys(content.UnlockKeysAmount);
  gameContainer.isLocked(true);
}

void DropContainerService::InitInnerContainerWithContent(ContainerEntity& innerContainer,
                                                         const DropContainerContent& content) {
  // Added even when the price is 0, because UnlockInnerContainerSystem ignores a compartment
  // without Coins.
  innerContainer.AddCoins(content.UnlockCoinPrice);
}

void ContainerDestroyService::DestroyContainer(GameEntity& gameContainer) {
  // Marked before the lookup, so an object whose container entity was never made is cleared away
  // as well.
  gameContainer.isDestroyed(true);
  const Uid uid = gameContainer.uid().Value;
  ContainerEntity* container = GetEntityWithUid(containers_, uid);
  if (!container) return;
  // The copy keeps the loop valid while the stacks it walks over are being destroyed.
  for (ContainerItemEntity* stack : ecs::Copy(GetEntitiesWithInContainer(items_, uid))) DestroyStack(*stack);
  container->isDestroyed(true);
}

}  // namespace Game::Models::Container::Impl
