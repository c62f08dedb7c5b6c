#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/scenes/loading_processor.h"
#include "core/scenes/scene_loading_manager.h"
#include "inject/service.h"
#include "world/location_despawn.h"

namespace inject {
class SignalBus;
}

class GameSceneNameProvider final : public Implements<IGameSceneNameProvider> {
 public:
  std::string SceneName() const override { return "FirstLocation"; }
};

class SceneLoadingManager : public Implements<ISceneLoadingManager> {
 public:
  INJECT(SceneLoadingManager(inject::SignalBus& signalBus, IGameSceneNameProvider& gameSceneNameProvider,
                             GameEntry& gameEntry))
      : signalBus_(signalBus), gameSceneNameProvider_(gameSceneNameProvider), gameEntry_(gameEntry) {}

  void LoadGameFromSplash() override { Change(Splash(), Game()); }
  void LoadMenuFromSplash() override { Change(Splash(), Menu()); }
  void LoadGameFromMenu() override { Change(Menu(), Game()); }
  void LoadMenuFromGame() override { Change(Game(), Menu()); }
  float GetProgress() const override { return processor_ ? processor_->Progress() : 0; }

 private:
  // Where the player can be.
  struct Stage {
    // For the log.
    std::string title;
    // In the order in which they come; they go in the reverse. The first becomes the active one.
    std::vector<std::string> scenes;
    // Is run when they are all there.
    std::string context;
  };

  static Stage Splash();
  static Stage Menu();
  Stage Game() const;
  void Change(const Stage& from, const Stage& to);
  void LogProgress();

  inject::SignalBus& signalBus_;
  IGameSceneNameProvider& gameSceneNameProvider_;
  GameEntry& gameEntry_;
  std::unique_ptr<MvUtils::SceneLoading::LoadingProcessor> processor_;
  int loggedPercent_ = 0;
};
