#pragma once

#include <string>

// Leads from scene to scene behind the loading window, over many frames. The calls return at once; one that
// is made while a change is under way is ignored.
struct ISceneLoadingManager {
  virtual ~ISceneLoadingManager() = default;
  virtual void LoadGameFromSplash() = 0;
  virtual void LoadMenuFromSplash() = 0;
  virtual void LoadGameFromMenu() = 0;
  virtual void LoadMenuFromGame() = 0;
  // Of the latest change of scenes, from 0 to 1; 0 before the first.
  virtual float GetProgress() const = 0;
};

struct IGameSceneNameProvider {
  virtual ~IGameSceneNameProvider() = default;
  // Of the location in which the game is played. It is loaded beside the scene "Game".
  virtual std::string SceneName() const = 0;
};
