#pragma once

#include <functional>

#include "core/utils/storage/dao.h"
#include "persistence/general_state.h"

namespace Game::Models::Persistence {

// Keeps the saved game of the mode that is being played. Save takes over a snapshot from the pool and may end
// later; Load gives one that the caller returns to the pool, and raises an error for bytes that end early.
struct IGeneralStateDao : Implements<MvUtils::Dao::IDao<::Ecs::Access::GeneralState>> {
  // Meanwhile Save does nothing.
  virtual bool SaveInProgress() const = 0;
  // To be asked right after Save. The call comes once that save is in its place, which may be as late as the
  // end of the scene, and never if it fails.
  virtual void WhenSaved(std::function<void()> call) = 0;
  virtual bool Exists() const = 0;
  // Gives up the save that Load finds. From then on it finds the one before, if there is any.
  virtual void SetAsideDamaged() = 0;
};

}  // namespace Game::Models::Persistence
