#pragma once

#include "core/scenes/scene_loading_manager.h"
#include "engine/canvas/widgets.h"
#include "windows/view.h"

// "TestAdScene": the ad services behind a panel of buttons, with nothing of the game. Its load window and its
// alert are the project's.
namespace Tests::Playable::Ads::Utils {

// Leads to that scene in place of the game, and never to the menu.
class AdsSceneLoadingManager final : public Implements<ISceneLoadingManager> {
 public:
  void LoadGameFromSplash() override;
  void LoadGameFromMenu() override { LoadGameFromSplash(); }
  void LoadMenuFromSplash() override;
  void LoadMenuFromGame() override { LoadMenuFromSplash(); }
  float GetProgress() const override { return 0; }
};

inline namespace Window {

class AdsPlayableView final : public SimpleUi::UiView {
 public:
  engine::Handle<engine::Button> OpenVideoButtons;
  engine::Handle<engine::Button> OpenInterstitialButtons;
  // The two panels; one of them is shown.
  engine::Handle<engine::SceneObject> Video;
  engine::Handle<engine::SceneObject> Interstitial;
  engine::Handle<engine::Button> VideoPreloadAndShow;
  engine::Handle<engine::Button> VideoPreload;
  engine::Handle<engine::Button> InterstitialPreloadAndShow;
  engine::Handle<engine::Button> InterstitialPreload;

  RECORD(AdsPlayableView, (OpenVideoButtons), (OpenInterstitialButtons), (Video), (Interstitial),
         (VideoPreloadAndShow), (VideoPreload), (InterstitialPreloadAndShow), (InterstitialPreload))
};

}  // namespace Window

}  // namespace Tests::Playable::Ads::Utils
