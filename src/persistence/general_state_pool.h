#pragma once

#include "inject/memory_pool.h"
#include "persistence/general_state.h"

namespace Ecs::Access {

using IGeneralStateMemoryPool = inject::IMemoryPool<std::shared_ptr<GeneralState>>;

// Hands out blank snapshots. Their lists keep the room that they have had, so a save seldom asks for memory.
class GeneralStatePool final : public inject::MemoryPool<std::shared_ptr<GeneralState>> {
  void OnCreated(const std::shared_ptr<GeneralState>& state) override;
  void OnDespawned(const std::shared_ptr<GeneralState>& state) override;
};

}  // namespace Ecs::Access
