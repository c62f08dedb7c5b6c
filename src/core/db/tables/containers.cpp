#include "core/db/tables/containers.h"

namespace Db {

const Container::ContainerSettings& Container::Impls::ChestsBase::GetSettingsByType(EObjectType type) const {
  return Get(Chests, &ChestVo::Type, type, "[ChestBase] No settings for chest: ").Settings;
}

const DropContainer::SimpleDropContainerVo* DropContainer::Impls::AiContainersBase::Get(
    Ai::EEnemyType type) const {
  const AiContainerVo* found = Find(containers, &AiContainerVo::enemyType, type);
  return found ? &found->container : nullptr;
}

}  // namespace Db
