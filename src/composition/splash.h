#pragma once

#include <memory>

#include "analytics/client/mv_analytics.h"
#include "core/scenes/scene_loading_manager.h"
#include "core/utils/device/first_start_service.h"
#include "engine/canvas/widgets.h"
#include "inject/context.h"
#include "kits/app_metrica.h"
#include "windows/view.h"

// The first scene.
namespace Splash {

class SplashView final : public SimpleUi::UiView {
 public:
  engine::Handle<engine::Text> TextVersion;
  engine::Handle<engine::Text> Id;

  void OnCreated() override;

  RECORD(SplashView, (TextVersion), (Id))
};

// Records the first start, tells the analytics client how the analytics kit knows the device, and loads the
// game.
class SplashManager final : public Implements<inject::IInitializable, inject::IDisposable> {
 public:
  INJECT(SplashManager(MvUtils::FirstStartService::IFirstStartService& firstStartService,
                       ISceneLoadingManager& sceneLoadingManager, kits::IYandexAppMetrica& appMetrica,
                       Plugins::MvAnalytics::IMvAnalytics& analytics, float deviceIdTimeout));

  void Initialize() override;
  void Dispose() override { StopWaiting(); }

 private:
  void RequestDeviceId();
  void StopWaiting();
  void LoadGame();

  MvUtils::FirstStartService::IFirstStartService& firstStartService_;
  ISceneLoadingManager& sceneLoadingManager_;
  kits::IYandexAppMetrica& appMetrica_;
  Plugins::MvAnalytics::IMvAnalytics& analytics_;
  float deviceIdTimeout_;
  rx::SerialSubscription timeout_;
  // Set while the game waits for the kit's answer, which may outlive this object.
  std::shared_ptr<SplashManager*> waiting_;
};

class SplashInstaller final : public inject::Installer {
 public:
  // So many seconds the start waits for the analytics kit.
  float deviceIdTimeout = 10;

  void InstallBindings(inject::Container& container) override;

  RECORD(SplashInstaller, (deviceIdTimeout))
};

}  // namespace Splash
