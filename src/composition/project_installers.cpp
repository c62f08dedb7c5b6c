// Composes what all scenes share, apart from the tables.

#include "composition/installers.h"
#include "composition/scene_flow.h"
#include "core/binding/resource_substitute.h"
#include "core/binding/still_to_come.h"
#include "core/db/remote_settings_service.h"
#include "core/loop/engine_time_provider.h"
#include "core/models/match_mode_service.h"
#include "core/proxies/notifier.h"
#include "core/signals/game.h"
#include "core/signals/messages.h"
#include "core/utils/device/start_services.h"
#include "core/utils/random/random_providers.h"
#include "core/utils/storage/player_prefs_managers.h"
#include "core/utils/time/timer_services.h"
#include "engine/device/device.h"
#include "inject/context.h"
#include "inject/scene_objects.h"
#include "types/log.h"
#include "ui/framework/binding.h"
#include "ui/project/project_windows.h"

namespace Installers {
namespace {

using DiUtil::Test::Extensions::ResourceSubstitute;

class ProjectInstaller final : public inject::Installer {
 public:
  void InstallBindings(inject::Container& container) override {
    using namespace MvUtils;
    engine::Device::Current().clock().targetFrameRate(30);

    container.BindInterfaces<RandomProvider::Impl::EngineRandomProvider>().Single();
    container.BindInterfaces<TimeProvider::Impl::EngineTimeProvider>().Single();
    ResourceSubstitute::BindFromSubstitute<IGameSceneNameProvider, GameSceneNameProvider>(container)
        .Single()
        .IfNotBound();
    ResourceSubstitute::BindSubstituteInterfacesTo<ISceneLoadingManager, SceneLoadingManager>(container)
        .Single();
    ResourceSubstitute::BindFromSubstitute<PlayerPrefs::IPlayerPrefsManager,
                                           PlayerPrefs::Impl::PersistancePlayerPrefsManager>(container)
        .Single();
    ResourceSubstitute::BindFromSubstitute<AppVersion::IAppVersionService,
                                           AppVersion::Impl::AppVersionService>(container)
        .Single();
    ResourceSubstitute::BindFromSubstitute<DateTimeService::IDateTimeService,
                                           DateTimeService::Impl::DateTimeService>(container)
        .Single();
    container.BindSelfAndInterfaces<IntervalTimeManager::Impl::IntervalTimeManager>().Transient();
    ResourceSubstitute::BindFromSubstitute<FirstStartService::IFirstStartService,
                                           FirstStartService::Impl::FirstStartService>(container)
        .Single();
    ToCome(container, {"VibrationService"});
    container.BindSelfAndInterfaces<Game::Utils::RemoteSettings::Impls::RemoteSettingsService>().Single();
    container.BindInterfaces<Proxifier::ProxySignalNotifier>().Single();
    ToCome(container, {"ProxyNotificationsService", "GeoLocationService", "PlayerLevelCalculator"});
    container.BindInterfaces<ScheduledExecutorService::Impl::ScheduledExecutorService>().Single();
    ToCome(container, {"WebRequester<LocationVo>", "WebRequester<String>", "GeoLocationService.Settings"});
    container.BindSelfAndInterfaces<Core::Models::MatchMode::Impl::MatchModeService>().Single();
    ToCome(container, {"MailService"});
    container.BindInterfaces<ProjectWindowManager>().Single().NonLazy();
    ToCome(container, {"RevenueTargetingHolder"});
    container.signals().Declare<Proxifier::SignalProxyBefore, Proxifier::SignalProxyAfter>(
        {.needsSubscriber = false});
  }

  void OnStart() override {
    types::Log::Info("device ID = " + engine::Device::Current().settings().deviceId);
  }
};

class ProjectUiPrefabsInstaller final : public inject::Installer {
 public:
  std::shared_ptr<engine::Template> canvas;
  std::shared_ptr<engine::Template> emptyView;
  std::shared_ptr<engine::Template> loadingView;

  void InstallBindings(inject::Container& container) override {
    // Below the context, so that it goes with the project.
    engine::SceneObject* const parent = &inject::Instantiate(container, *canvas, {.parent = &object()});
    SimpleUi::BindUiView<EmptyController, EmptyView>(container, emptyView, parent);
    SimpleUi::BindUiView<LoadingController, LoadingView>(container, loadingView, parent);
    ToCome(container, {"IapPurchaseStatusView", "AlertView", "ConfirmationView", "LoadView"});
  }

  RECORD(ProjectUiPrefabsInstaller, (canvas, types::Required{}), (emptyView), (loadingView))
};

class UiInstaller final : public inject::Installer {
 public:
  void InstallBindings(inject::Container& container) override {
    using namespace Game::Signals;
    container.signals().Declare<SignalMainMenuOpen, SignalAlert, SignalConfirmation>();
    container.BindSelfAndInterfaces<EmptyWindow, LoadingWindow>().Single();
    ToCome(container, {"LoadWindow", "AlertWindow", "ConfirmationWindow"});
  }
};

}  // namespace

void RegisterProjectInstallers() {
  engine::RegisterComponent<ProjectInstaller>();
  engine::RegisterComponent<ProjectUiPrefabsInstaller>();
  engine::RegisterComponent<UiInstaller>();
}

}  // namespace Installers
