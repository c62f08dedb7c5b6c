#pragma once

// Leads from scene to scene behind the loading window, over many frames. The calls return at once.
struct ISceneLoadingManager {
  virtual ~ISceneLoadingManager() = default;
  virtual void LoadGameFromSplash() = 0;
  virtual void LoadMenuFromSplash() = 0;
  virtual void LoadGameFromMenu() = 0;
  virtual void LoadMenuFromGame() = 0;
  // Of the latest change of scenes, from 0 to 1; 0 before the first.
  virtual float GetProgress() const = 0;
};
