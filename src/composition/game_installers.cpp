// Composes the scene "Game", apart from its screens.

#include "composition/context_bindings.h"
#include "composition/game_signals.h"
#include "composition/game_systems.h"
#include "composition/helpers_installer.h"
#include "composition/installers.h"
#include "core/binding/resource_substitute.h"
#include "core/binding/still_to_come.h"
#include "core/binding/system_registry.h"
#include "core/contexts.h"
#include "core/db/services.h"
#include "core/loop/main_bootstrap.h"
#include "core/loop/main_feature.h"
#include "core/models/match_mode.h"
#include "core/models/nickname_service.h"
#include "core/proxies/event_bus.h"
#include "core/signals/start_offers.h"
#include "core/utils/flow/separate_thread_executor.h"
#include "core/utils/pools/data_pool.h"
#include "core/utils/time/queue_helper.h"
#include "inject/context.h"
#include "presentation/location_view.h"
#include "presentation/ray_cast_provider.h"
#include "presentation/scene_cameras.h"
#include "types/log.h"
#include "ui/project/project_windows.h"

namespace Installers {
namespace {

using Db::BuildSetting::EBuildType;

EBuildType BuildTypeIn(inject::Container& container) {
  return container.Resolve<Db::BuildSetting::IBuildSetting>().BuildType();
}

// The entities, all systems and the main loop.
class EcsInstaller final : public inject::Installer {
 public:
  void InstallBindings(inject::Container& container) override {
    const auto mode = container.Resolve<Core::Models::MatchMode::IMatchModeService>().CurrentMode();
    types::Log::Info("[EcsInstaller] Game mode: " + types::TextOf(mode));

    // Systems ask for the contexts that they work on, not for all of them.
    Contexts& contexts = Contexts::sharedInstance();
    container.Bind<Contexts>().FromInstance(contexts).WithId(object().name());
    BindContexts(container, contexts);

    EcsClientInstaller::Install(container, GameSystems(), BuildTypeIn(container) != EBuildType::Release);
    BindEventSystems(container, contexts);
    BindDestroyedCleanups(container);

    container.Bind<Contexts>().FromInstance(contexts).WhenInjectedInto<MainBootstrap>();
    // Not under its other interfaces: it is no system of its own list.
    container.Bind<MainFeature>().Single();
    container.Bind<IMainFeature>().To<MainFeature>().Single();
    container.BindInterfaces<MainBootstrap>().Single();
  }
};

// The services of the game.
class GameInstaller final : public inject::Installer {
 public:
  void InstallBindings(inject::Container& container) override {
    DeclareGameSignals(container);
    BindBase(container);
    BindAi(container);
    BindFactories(container);
    BindWindows(container);
    BindManagers(container);
    BindModels(container);
    BindContainers(container);
    BindConstructors(container);
    BindAdServices(container);
    BindPurchases(container);
    BindGeneralState(container);
  }

 private:
  static void BindBase(inject::Container& container) {
    ToCome(container, {"MvAnalyticsServiceInstaller", "AppMetricaServiceInstaller"});
    container.Bind<LateFixedManager>().Single();
    container.Bind<LateFixedUpdate>().FromNewObject().Single().NonLazy();
    container.BindSelfAndInterfaces<Game::Models::Camera::Impl::PlayerCameraHolder>().Single();
    ToCome(container, {"AdGameResolver", "MvAudioManager"});
    container.BindInterfaces<Game::Utils::Queue::Impl::QueueHelper>().Transient();
    ToCome(container, {"FxHelper"});
  }

  static void BindAi(inject::Container& container) {
    ToCome(container, {"AiService", "AiRespawnService"});
    // The builders of the tasks of behaviour trees.
    ToCome(container, {"SelectorBuilder",
                       "SelectorRandomBuilder",
                       "SequenceBuilder",
                       "InverterBuilder",
                       "RepeaterBuilder",
                       "ReturnSuccessBuilder",
                       "ReturnFailureBuilder",
                       "SuccessWithChanceActionBuilder",
                       "RemoveDesiredPositionActionBuilder",
                       "MoveToTargetActionBuilder",
                       "AttackActionBuilder",
                       "IsAttackingConditionBuilder",
                       "IdleActionBuilder",
                       "IsTargetAvailableConditionBuilder",
                       "IsRemainingDistanceLowConditionBuilder",
                       "IsTargetInAttackAngleConditionBuilder",
                       "IsPlayerInRadiusConditionBuilder",
                       "IsTargetInAttackDistanceConditionBuilder",
                       "LookToTargetActionBuilder",
                       "WanderAroundHomeActionBuilder",
                       "MoveStoppedConditionBuilder",
                       "IsTargetInLookRangeConditionBuilder",
                       "FindConstructionToAttackActionBuilder",
                       "GoToNoiseActionBuilder",
                       "WaitTimeActionBuilder",
                       "FindRandomPointActionBuilder",
                       "IsConstructionTargetConditionBuilder",
                       "PathToPlayerExistsConditionBuilder",
                       "HasTargetConditionBuilder",
                       "ContinueGoingToTargetBuilder",
                       "ChanceIdleActionBuilder",
                       "SelectorRepeaterBuilder",
                       "RemoveTargetActionBuilder",
                       "HasEndPointConditionBuilder",
                       "WasAttackedConditionBuilder",
                       "SetTargetPlayerActionBuilder"});
  }

  static void BindFactories(inject::Container& container) {
    ToCome(container, {"GameObjectFactory", "ContainerItemFactory", "FurnitureFactory",
                       "ConstructionPreviewFactory", "AddItemProcessorChainFactory", "ObjectPreviewFactory",
                       "BehaviourTreeFactory", "AiTaskBuildersLibrary"});
  }

  static void BindWindows(inject::Container& container) {
    ToCome(container,
           {"GameHudWindow", "GameEndedWindow", "InGameSettingsWindow", "PlacementWindow", "EquipmentWindow",
            "DropContainerWindow", "ComplexDropContainerWindow", "StationCraftWindow", "BlueprintBuildWindow",
            "ChestWindow", "InboxWindow", "RateUsWindow", "VideoAdOrCoinsWindow", "ActionForCoinsWindow",
            "ActionForAdWindow", "VideoAdOrKeysWindow"});
    container.BindSelfAndInterfaces<LoadingWindow>().Single();
    ToCome(container, {"FrictionlessIapPurchaseWindow", "IapPurchaseWindow", "IapPurchaseResourceWindow",
                       "FrictionlessCraftWindow", "ItemInfoWindow", "ConsentWindow", "DoorLockedWindow",
                       "ResourcesForVideoWindow", "InGameMenuWindow"});
  }

  static void BindManagers(inject::Container& container) {
    using Utils::Impl::DefaultSeparateThreadExecutor;
    ToCome(container, {"RevenueTargetingVisibilityUiManager",
                       "ReviewLauncherManager",
                       "HouseService",
                       "LinkedEntityRepository",
                       "SkyService",
                       "SpawnService",
                       "DropContainerService",
                       "PlacementService",
                       "ConstructionsService",
                       "AttachedContainerService",
                       "ConstructionPreviewService",
                       "BacklightService",
                       "GameStateService",
                       "GameReviveService",
                       "PlayerRespawnPointService",
                       "ContainerDestroyService",
                       "FpsService",
                       "MapConstructionContainerHolder",
                       "AdBattleResolver",
                       "ReceiptService",
                       "ReceiptServiceSandbox",
                       "ContainerService",
                       "TakeItemsHandler",
                       "CraftService",
                       "ContainerFuelService"});
    container.BindSelfAndInterfaces<Proxifier::EventBus>().Single().NonLazy();
    ToCome(container, {"ObjectPreviewService"});
    container
        .BindInterfaces<DefaultSeparateThreadExecutor<std::string>, DefaultSeparateThreadExecutor<>,
                        DefaultSeparateThreadExecutor<MvUtils::DataPool>>()
        .Single();
    container.BindSelfAndInterfaces<Game::Utils::Raycast::Impl::RayCastProvider>().Single().NonLazy();
    ToCome(container, {"NoiseService",
                       "NavMeshService",
                       "GameLog",
                       "GameNotifications",
                       "ActionForKeysHandler",
                       "ActionForCoinsHandler",
                       "ActionForAdHandler",
                       "InspectionInteractHandler",
                       "InGameSettingsService",
                       "DetectInteractableService",
                       "DetectTargetService",
                       "WeaponCrosshairHandler",
                       "RevenueTargetingService",
                       "FirstPurchaseEventService",
                       "PlayerMoveService",
                       "PlayerAttackService",
                       "WeaponService",
                       "MeleeBeginAttackStrategy",
                       "RangeBeginAttackStrategy",
                       "MeleeExecuteAttackStrategy",
                       "RangeExecuteAttackStrategy",
                       "WeatherDebuffFactory",
                       "GraphicsService",
                       "RainService",
                       "SoundFxHelper"});
  }

  static void BindModels(inject::Container& container) {
    container.BindInterfaces<Core::Models::Nickname::Impl::LocalStorageNicknameDao>().Transient();
    container.BindInterfaces<Core::Models::Nickname::Impl::NicknameService>().Single();
    ToCome(container, {"MarkerService"});
  }

  static void BindContainers(inject::Container& container) {
    ToCome(container, {"TakeAllItemsContainerHandler<DropContainerView>",
                       "TakeAllItemsContainerHandler<ChestView>", "TakeAllItemsContainerHandler<InboxView>",
                       "ComplexTakeAllItemsContainerHandler<InnerDropContainerView>"});
  }

  static void BindConstructors(inject::Container& container) {
    ToCome(container, {"ChestConstructor", "InteractableConstructor", "StructureConstructor"});
  }

  static void BindAdServices(inject::Container& container) {
    ToCome(container,
           {"RewardVideoService", "InterstitialService", "InterstitialAdUIResolver", "ContainerItemService"});
  }

  static void BindPurchases(inject::Container& container) {
    ToCome(container, {"CoinsRewardResolver", "ObjectRewardResolver", "GasolineRewardResolver",
                       "RewardService", "SetPurchaseActionInitializer"});
  }

  static void BindGeneralState(inject::Container& container) {
    ToCome(container, {"PersistenceService<GeneralState>", "GeneralStateDao.Factory", "GeneralStateDao",
                       "GeneralStateByteConverter", "GeneralStateDaoMigration"});
  }
};

class EquipmentInstaller final : public inject::Installer {
 public:
  void InstallBindings(inject::Container& container) override {
    ToCome(container, {"EquipmentHandler", "DamageProtectionBuffHandler", "StaminaRegenerationBuffHandler",
                       "StealthBuffHandler", "IncreaseCapacityBuffHandler"});
  }
};

class AttributeBuffInstaller final : public inject::Installer {
 public:
  void InstallBindings(inject::Container& container) override {
    ToCome(container,
           {"ApplyOrRemoveBuffService", "ChangeStaminaRegBuffFactory", "ChangeHealthIntervalBuffFactory",
            "ChangeHungerIntervalBuffFactory", "ChangeThirstIntervalBuffFactory",
            "ChangeStaminaIntervalBuffFactory", "ChangeHealthActiveMaxIntervalBuffFactory",
            "ChangeHungerActiveMaxIntervalBuffFactory", "ChangeThirstActiveMaxIntervalBuffFactory",
            "ChangeStaminaActiveMaxIntervalBuffFactory"});
  }
};

class BattleInstaller final : public inject::Installer {
 public:
  void InstallBindings(inject::Container& container) override {
    ToCome(container, {"NavMeshPointValidator"});
  }
};

// What the debug systems draw with.
class DebugInstaller final : public inject::Installer {
 public:
  void InstallBindings(inject::Container& container) override {
    if (BuildTypeIn(container) == EBuildType::Debug) DiUtil::Installers::HelpersInstaller::Install(container);
  }
};

class StartOfferInstaller final : public inject::Installer {
 public:
  void InstallBindings(inject::Container& container) override {
    using namespace Game::Signals::StartOffers;
    container.signals()
        .Declare<SignalStartOfferDisplayed, SignalStartIapOfferPurchased, SignalStartSpecialOfferPurchased,
                 SignalStartVideoOfferDisplayed, SignalStartVideoOfferCompleted>();
    ToCome(container, {"StartOffersProcessorChainFactory", "StartOffersService", "StartOffersUtils"});
  }
};

// Stands in a location's scene, on a context that decorates the game's.
class LocationInstaller final : public inject::Installer {
 public:
  engine::Handle<Ecs::Views::Linkable::Impl::Location::LocationView> locationView;

  void InstallBindings(inject::Container& container) override {
    using Ecs::Views::Linkable::Impl::Location::ILocationViewHolder;
    DiUtil::Test::Extensions::ResourceSubstitute::BindFromSubstitute<ILocationViewHolder>(container,
                                                                                          locationView)
        .Single();
  }

  RECORD(LocationInstaller, (locationView))
};

}  // namespace

void RegisterGameInstallers() {
  engine::RegisterComponent<EcsInstaller>();
  engine::RegisterComponent<GameInstaller>();
  engine::RegisterComponent<EquipmentInstaller>();
  engine::RegisterComponent<AttributeBuffInstaller>();
  engine::RegisterComponent<BattleInstaller>();
  engine::RegisterComponent<DebugInstaller>();
  engine::RegisterComponent<StartOfferInstaller>();
  engine::RegisterComponent<LocationInstaller>();
  engine::RegisterComponent<DiUtil::Installers::HelpersInstaller>();
}

}  // namespace Installers
