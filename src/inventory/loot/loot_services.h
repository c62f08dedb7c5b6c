/*
 * Declares the two services behind drop containers: one generates content and creates the entities
 * for it, the other takes a container apart again. Both get their contexts by injection and keep
 * only references, so those must outlive them. They do not call each other.
 */
#pragma once

#include <vector>

#include "core/db/items/container_settings.h"
#include "core/db/items/drop_containers.h"
#include "core/utils/random/random.h"
#include "inject/service.h"
#include "inventory/container_destroy_service.h"
#include "inventory/drop_container_service.h"

// Only references to the contexts are needed here, so a declaration is enough and the generated
// headers stay out of this one.
class ContainerContext;
class ContainerItemContext;

namespace Game::Models::Container::Impl {

class DropContainerService final : public Implements<IDropContainerService> {
 public:
  INJECT(DropContainerService(ContainerContext& containers, MvUtils::RandomProvider::IRandomProvider& random,
                              ::Db::Container::IGlobalContainerSettingsBase& settings))
      : containers_(containers), random_(random), settings_(settings) {}

  DropContainerContent GenerateItemsForDropContainer(
      Uid containerUid, const ::Db::DropContainer::ADropContainerVo& settings) override;
  DropContainerContent GenerateItemsForInnerContainer(
      Uid innerContainerUid, const ::Db::DropContainer::ComplexDropContainerVo& settings) override;
  ContainerEntity* CreateContainer(const GameEntity& gameContainer) override;
  ContainerEntity* CreateInnerContainer(const ContainerEntity& mainContainer) override;
  void InitGameContainerWithContent(GameEntity& gameContainer, const DropContainerContent& content) override;
  void InitInnerContainerWithContent(ContainerEntity& innerContainer,
                                     const DropContainerContent& content) override;

 private:
  // Rolls and resources are passed separately because a complex container has two sets of them,
  // one for the outer and one for the inner part. The kind serves only to name the container in
  // the error message.
  std::vector<ItemData> Roll(Uid containerUid, const ::Db::DropContainer::ADropContainerVo& kind, int rolls,
                             const std::vector<::Db::DropContainer::ResourceInDropContainer>& resources);

  ContainerContext& containers_;
  MvUtils::RandomProvider::IRandomProvider& random_;
  const ::Db::Container::IGlobalContainerSettingsBase& settings_;
};

// Needs no write access to the contexts: it looks entities up and marks them as destroyed, and
// creates none.
class ContainerDestroyService final : public Implements<IContainerDestroyService> {
 public:
  INJECT(ContainerDestroyService(ContainerContext& containers, ContainerItemContext& items))
      : containers_(containers), items_(items) {}

  void DestroyContainer(GameEntity& gameContainer) override;

 private:
  const ContainerContext& containers_;
  const ContainerItemContext& items_;
};

}  // namespace Game::Models::Container::Impl
