/*
 * Enters the classes of the core folder into the lists and containers that the app is built from.
 * RegisterClasses and RegisterSystems name types for the engine and the system registry; the Bind
 * functions tell a container which class stands for which interface and how widely one object is
 * shared. The parts lean on each other across these functions: the EventBus of BindGameServices
 * hears a signal that BindProjectServices declares, and MatchModeService takes the player prefs
 * bound there. A container for the game therefore needs the project bindings within its reach.
 */
#include "core/module.h"

#include "core/binding/resource_substitute.h"
#include "core/binding/system_registry.h"
#include "core/contexts.h"
#include "core/db/registration.h"
#include "core/db/remote/settings_service.h"
#include "core/localization/localized_objects.h"
#include "core/localization/localizer.h"
#include "core/loop/engine_time_provider.h"
#include "core/loop/main_bootstrap.h"
#include "core/loop/main_feature.h"
#include "core/models/match_mode_service.h"
#include "core/models/nickname_service.h"
#include "core/models/player_name_settings.h"
#include "core/proxies/event_bus.h"
#include "core/proxies/notifier.h"
#include "core/scheduler/scheduler_systems.h"
#include "core/uid_initialize_system.h"
#include "core/utils/device/keyboard_input.h"
#include "core/utils/device/start_services.h"
#include "core/utils/flow/separate_thread_executor.h"
#include "core/utils/pools/data_pool.h"
#include "core/utils/random/random_providers.h"
#include "core/utils/scene/layers.h"
#include "core/utils/scene/scene_behaviours.h"
#include "core/utils/storage/player_prefs_managers.h"
#include "core/utils/storage/spreadsheet.h"
#include "core/utils/time/queue_helper.h"
#include "core/utils/time/timer_services.h"
#include "inject/signal_bus.h"

namespace Modules::Core {

void RegisterClasses() {
  Utils::Layers::Register();
  // The leading :: is needed: inside Modules::Core a plain Core means this namespace and not the
  // global one.
  engine::RegisterAssets<PlayerNameSettings, ::Core::Utils::Impls::PhoneKeyboardInput>();
  Db::RegisterItemTables();
  Db::RegisterSpawnTables();
  Db::RegisterPlayerTables();
  Db::RegisterSurroundingsTables();
  Db::RegisterServiceTables();
  engine::RegisterAsset<Plugins::Extensions::SpreadsheetUtil::SpreadsheetSettings>();
  engine::RegisterComponent<Game::Utils::Map::ResetableBehaviour>();
  engine::RegisterComponent<Game::Utils::StaticBatchingBehaviour>();
  engine::RegisterAsset<MvLocalization::LocalizationTable>();
  engine::RegisterComponent<MvLocalization::LocalizedObjects::LocalizedText>();
  engine::RegisterComponent<MvLocalization::LocalizedObjects::LocalizedImage>();
  engine::RegisterComponent<MvLocalization::LocalizedObjects::LocalizedAudioSource>();
}

void RegisterSystems(SystemRegistry& registry) {
  // The clock is named here as a system and bound in BindProjectServices as the ITimeProvider that
  // others read.
  registry.Add<MvUtils::TimeProvider::Impl::EngineTimeProvider, UidInitializeSystem,
               ExecuteScheduledActionSystem, IntervalSystem, TimerSystem, ElapsedSystem>();
}

void BindProjectServices(inject::Container& container) {
  using namespace MvUtils;
  using DiUtil::Test::Extensions::ResourceSubstitute;
  container.BindInterfaces<RandomProvider::Impl::EngineRandomProvider>().Single();
  container.BindInterfaces<TimeProvider::Impl::EngineTimeProvider>().Single();
  ResourceSubstitute::BindFromSubstitute<PlayerPrefs::IPlayerPrefsManager,
                                         PlayerPrefs::Impl::PersistancePlayerPrefsManager>(container)
      .Single();
  ResourceSubstitute::BindFromSubstitute<AppVersion::IAppVersionService, AppVersion::Impl::AppVersionService>(
      container)
      .Single();
  ResourceSubstitute::BindFromSubstitute<DateTimeService::IDateTimeService,
                                         DateTimeService::Impl::DateTimeService>(container)
      .Single();
  // Transient, unlike its neighbours: each taker gets an object of its own, so takers do not share
  // its state.
  container.BindSelfAndInterfaces<IntervalTimeManager::Impl::IntervalTimeManager>().Transient();
  ResourceSubstitute::BindFromSubstitute<FirstStartService::IFirstStartService,
                                         FirstStartService::Impl::FirstStartService>(container)
      .Single();
  container.BindSelfAndInterfaces<Game::Utils::RemoteSettings::Impls::RemoteSettingsService>().Single();
  container.BindInterfaces<Proxifier::ProxySignalNotifier>().Single();
  container.BindInterfaces<ScheduledExecutorService::Impl::ScheduledExecutorService>().Single();
  container.BindSelfAndInterfaces<::Core::Models::MatchMode::Impl::MatchModeService>().Single();
  // The notifier fires both signals around each announced call, whether or not somebody listens.
  // The EventBus hears only the second one, and only from its Initialize to its Dispose, so a
  // signal without subscriber has to be allowed.
  container.signals().Declare<Proxifier::SignalProxyBefore, Proxifier::SignalProxyAfter>(
      {.needsSubscriber = false});
}

void BindMenuServices(inject::Container& container) {
  using Utils::Impl::DefaultSeparateThreadExecutor;
  // Executors without a result type and for DataPool; the one for std::string is bound in
  // BindGameServices alone.
  container
      .BindInterfaces<DefaultSeparateThreadExecutor<>, DefaultSeparateThreadExecutor<MvUtils::DataPool>>()
      .Single();
}

void BindMainLoop(inject::Container& container) {
  // The contexts are the shared instance, not made by the container. The condition limits this
  // binding to MainBootstrap; other classes cannot get Contexts through it.
  container.Bind<Contexts>().FromInstance(Contexts::sharedInstance()).WhenInjectedInto<MainBootstrap>();
  // Not under its other interfaces: it is no system of its own list.
  container.Bind<MainFeature>().Single();
  container.Bind<IMainFeature>().To<MainFeature>().Single();
  container.BindInterfaces<MainBootstrap>().Single();
}

void BindGameServices(inject::Container& container) {
  using Utils::Impl::DefaultSeparateThreadExecutor;
  container.Bind<LateFixedManager>().Single();
  container.Bind<LateFixedUpdate>().FromNewObject().Single().NonLazy();
  container.BindInterfaces<Game::Utils::Queue::Impl::QueueHelper>().Transient();
  // NonLazy, because the bus works by its subscription and has to exist even if no class asks for
  // it. It takes its listeners in the constructor, so one that is added later is not heard.
  container.BindSelfAndInterfaces<Proxifier::EventBus>().Single().NonLazy();
  container
      .BindInterfaces<DefaultSeparateThreadExecutor<std::string>, DefaultSeparateThreadExecutor<>,
                      DefaultSeparateThreadExecutor<MvUtils::DataPool>>()
      .Single();
  container.BindInterfaces<::Core::Models::Nickname::Impl::LocalStorageNicknameDao>().Transient();
  // Single, because it remembers the names that it gave: with two objects the same name could come
  // from both. The dao above has no state and can be made for each taker.
  container.BindInterfaces<::Core::Models::Nickname::Impl::NicknameService>().Single();
}

}  // namespace Modules::Core
