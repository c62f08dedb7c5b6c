#pragma once

#include <functional>
#include <utility>

namespace Game::Models::CloudPersistenceService {

// The player's copy in the cloud. Each step shows its own windows on the project's layer; one that takes time
// cancels the one that was waited for. Callbacks may be empty.
struct ICloudPersistenceService {
  virtual ~ICloudPersistenceService() = default;
  virtual bool Authenticated() const = 0;
  virtual void Authenticate(std::function<void()> callback) = 0;
  // Calls back when there is a copy, and tells the player when there is none.
  virtual void CheckSavedGames(std::function<void()> onSuccess) = 0;
  virtual void SaveGame() = 0;
  // These two need a copy: an InvalidOperationError without.
  virtual void ShowCloudSaveFile() = 0;
  virtual void RestoreSavingsFromFile() = 0;
  virtual void DeleteSaveFile(std::function<void()> onSuccess) = 0;
};

inline void WhenAuthenticated(ICloudPersistenceService& cloud, std::function<void()> action) {
  if (cloud.Authenticated())
    action();
  else
    cloud.Authenticate(std::move(action));
}

}  // namespace Game::Models::CloudPersistenceService
