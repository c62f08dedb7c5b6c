// Binds the configuration tables for the whole project, each under its contracts.

#include "ai/trees/tree_settings_base.h"
#include "composition/installers.h"
#include "core/binding/resource_substitute.h"
#include "core/db/tables/bonus.h"
#include "core/db/tables/constructions.h"
#include "core/db/tables/containers.h"
#include "core/db/tables/crafting.h"
#include "core/db/tables/enemies.h"
#include "core/db/tables/environment.h"
#include "core/db/tables/equipment_buffs.h"
#include "core/db/tables/location.h"
#include "core/db/tables/objects.h"
#include "core/db/tables/player.h"
#include "core/db/tables/presentation.h"
#include "core/db/tables/products.h"
#include "core/db/tables/progression.h"
#include "core/db/tables/services.h"
#include "core/db/tables/spawn.h"
#include "core/db/tables/weapons.h"
#include "core/localization/localized_texts.h"
#include "core/localization/localizer.h"
#include "engine/device/device.h"
#include "inject/context.h"
#include "monetization/ads/ad_battle_table.h"
#include "monetization/ads/ad_emulator_settings.h"
#include "quests/mission_base.h"

namespace Installers {
namespace {

template <class Contract, class Table>
void BindTable(inject::Container& container, const std::shared_ptr<Table>& table) {
  DiUtil::Test::Extensions::ResourceSubstitute::BindFromSubstitute<Contract>(container,
                                                                             std::shared_ptr<Contract>(table))
      .Single();
}

class ProjectPrefabsInstaller final : public inject::Installer {
 public:
  std::shared_ptr<MvLocalization::LocalizationTable> localizationTable;
  std::shared_ptr<Db::BuildSetting::Impls::BuildSetting> buildSetting;
  std::shared_ptr<Db::Colors::Impls::ColorsBase> colorsBase;
  std::shared_ptr<Db::Prefabs::Impls::PrefabsBase> prefabsBase;
  std::shared_ptr<Db::Prefabs::Impls::MaterialsBase> materialsBase;
  std::shared_ptr<Db::Player::Impls::PlayerXpProgressionVo> playerXpProgressionVo;
  std::shared_ptr<Db::Player::Impls::PlayerGameRewardVo> playerGameRewardVo;
  std::shared_ptr<Db::Player::Impls::ScriptablePopularLevels> scriptablePopularLevels;
  std::shared_ptr<Db::Camera::Impls::ScriptableCameraBase> scriptableCameraBase;
  std::shared_ptr<Db::Ai::Impl::ZombieSettingsBase> zombieSettingsBase;
  std::shared_ptr<Db::Ai::Impl::AiBTreeSettingsBase> aiBTreeSettingsBase;
  std::shared_ptr<Db::Impls::TimeIntervalSettings> timeIntervalSettings;
  std::shared_ptr<DB::BattleResolver::AdBattleResolveConditionsBase> adBattleResolveConditionsBase;
  std::shared_ptr<Db::Player::Impls::GameSettingsBase> gameSettingsBase;
  std::shared_ptr<Db::Icons::Impls::IconsDatabase> iconsDatabase;
  std::shared_ptr<Db::Spawn::Impls::ObjectSpawnSettingsBase> objectSpawnSettingsBase;
  std::shared_ptr<Db::Objects::Impls::ObjectBase> objectBase;
  std::shared_ptr<Db::Objects::Impls::LootReplacementBase> lootReplacementBase;
  std::shared_ptr<Db::Receipts::Impls::ReceiptsBase> receiptsBase;
  std::shared_ptr<Db::Objects::Impls::ObjectsSettingBase> objectsSettingBase;
  std::shared_ptr<Db::Objects::Impls::ToolForHarvestBase> toolForHarvestBase;
  std::shared_ptr<Db::Icons::Impls::InteractingIconBase> interactingIconBase;
  std::shared_ptr<Db::Receipts::Impls::DefaultItemsBase> defaultItemsBase;
  std::shared_ptr<Db::Player::Impls::InitialPlayerParametersBase> initialPlayerParametersBase;
  std::shared_ptr<Db::Environment::Impls::EnvironmentSettingsBase> environmentSettingsBase;
  std::shared_ptr<Db::Environment::Impls::TemperatureBase> temperatureBase;
  std::shared_ptr<Db::Environment::Impls::DayHourDegreesBase> dayHourDegreesBase;
  std::shared_ptr<Db::Environment::Impls::TimeOfDayBase> timeOfDayBase;
  std::shared_ptr<Db::Environment::Impls::WeatherBase> weatherBase;
  std::shared_ptr<Db::Environment::Impls::ClothingTemperatureBase> clothingTemperatureBase;
  std::shared_ptr<Db::Environment::Impls::TemperatureDebuffBase> temperatureDebuffBase;
  std::shared_ptr<Db::Container::Impls::InventorySettingsBase> inventorySettingsBase;
  std::shared_ptr<Db::Constructions::Impls::ConstructionsBase> constructionsBase;
  std::shared_ptr<Db::Constructions::Impls::DefaultStructureBase> defaultStructureBase;
  std::shared_ptr<Db::Services::Impls::ScriptableShowAdsSettingsBase> scriptableShowAdsSettingsBase;
  std::shared_ptr<Libs::AdWrapper::AdManagerEmulatorSettings> adManagerEmulatorSettings;
  std::shared_ptr<Db::GameLog::Impls::GameLogsBaseScriptable> gameLogsBaseScriptable;
  std::shared_ptr<Db::GameNotification::Impls::GameNotificationsBaseScriptable>
      gameNotificationsBaseScriptable;
  std::shared_ptr<Db::Oasis::Impls::OasisBaseScriptable> oasisBaseScriptable;
  std::shared_ptr<Purchase::Db::Impls::InAppDatabase> inAppDatabase;
  std::shared_ptr<Db::Noise::Impls::NoiseSettingsBase> noiseSettingsBase;
  std::shared_ptr<Db::Weapons::Impls::WeaponBase> weaponBase;
  std::shared_ptr<Db::Container::Impls::ChestsBase> chestsBase;
  std::shared_ptr<Db::Services::Impls::ServiceTypesBase> serviceTypesBase;
  std::shared_ptr<Db::Fx::Impl::FxObjectBase> fxObjectBase;
  std::shared_ptr<Db::Oasis::Impls::OasisSpawnEnemyBase> oasisSpawnEnemyBase;
  std::shared_ptr<Db::DropContainer::Impls::AiContainersBase> aiContainersBase;
  std::shared_ptr<Db::InGameSettings::Impls::DefaultInGameSettingsBase> defaultInGameSettingsBase;
  std::shared_ptr<Db::Mission::Impls::MissionBase> missionBase;
  std::shared_ptr<Db::StartOffers::Impls::StartOffersBase> startOffersBase;
  std::shared_ptr<Db::Ai::Impl::EnemyModelViewBase> enemyModelViewBase;
  std::shared_ptr<Db::Building::Impls::FastBuildingBase> fastBuildingBase;
  std::shared_ptr<Db::Icons::Impls::PrimitiveStructureIconBase> primitiveStructureIconBase;
  std::shared_ptr<Db::Player::Impls::SwimmingSettingsBase> swimmingSettingsBase;
  std::shared_ptr<Db::Ai::Impl::AiHitboxSettingsBase> aiHitboxSettingsBase;
  std::shared_ptr<Db::Location::Impls::LocationSettingsBase> locationSettingsBase;
  std::shared_ptr<Db::Location::Impls::LootBase> lootBase;
  std::shared_ptr<Db::Location::Impls::HouseSettingsBase> houseSettingsBase;
  std::shared_ptr<Db::DropContainer::Impls::SimpleDropContainersBase> simpleDropContainersBase;
  std::shared_ptr<Db::DropContainer::Impls::LockedDropContainersBase> lockedDropContainersBase;
  std::shared_ptr<Db::DropContainer::Impls::ComplexDropContainersBase> complexDropContainersBase;
  std::shared_ptr<Db::Container::Impls::GlobalContainerSettingsBase> globalContainerSettingsBase;
  std::shared_ptr<Db::Equipment::Impls::EquipmentBuffsSettingsBase> equipmentBuffsSettingsBase;
  std::shared_ptr<Db::Player::Impls::RigSettingsBase> rigSettingsBase;
  std::shared_ptr<Db::Bonus::Impls::BonusBase> bonusBase;

  void InstallBindings(inject::Container& container) override {
    // It has a language already when the project is composed a second time.
    if (MvLocalization::Localizer::CurrentLocale().empty()) {
      MvLocalization::Localizer::Initialize(*localizationTable,
                                            Utils::Localization::LocalizationKeyToIntCodeConverter(),
                                            engine::Device::Current().settings().language);
    }

    BindTable<Db::BuildSetting::IBuildSetting>(container, buildSetting);
    BindTable<Db::Colors::IColorsBase>(container, colorsBase);
    BindTable<Db::Prefabs::IPrefabsBase>(container, prefabsBase);
    BindTable<Db::Prefabs::IMaterialsBase>(container, materialsBase);
    BindTable<Db::Player::IPlayerXpProgressionVo>(container, playerXpProgressionVo);
    BindTable<Db::Player::IPlayerGameRewardVo>(container, playerGameRewardVo);
    BindTable<Db::Player::IPopularLevels>(container, scriptablePopularLevels);
    BindTable<Db::Camera::ICameraBase>(container, scriptableCameraBase);
    BindTable<Db::Ai::IZombieSettingsBase>(container, zombieSettingsBase);
    BindTable<Db::Ai::IAiBTreeSettingsBase>(container, aiBTreeSettingsBase);
    // The one table that takes no substitute.
    container.Bind<Db::ITimeIntervalSettings>().FromInstance(timeIntervalSettings).Single();
    BindTable<Game::Models::Ads::AdBattleResolver::IAdBattleResolveConditions>(container,
                                                                               adBattleResolveConditionsBase);
    BindTable<Db::Player::IGameSettingsBase>(container, gameSettingsBase);
    BindTable<Db::Icons::IIconsDatabase>(container, iconsDatabase);
    BindTable<Db::Spawn::IObjectSpawnSettingsBase>(container, objectSpawnSettingsBase);
    BindTable<Db::Objects::IObjectBase>(container, objectBase);
    BindTable<Db::Objects::ILootReplacementBase>(container, lootReplacementBase);
    BindTable<Db::Receipts::IReceiptsBase>(container, receiptsBase);
    BindTable<Db::Objects::IObjectsSettingBase>(container, objectsSettingBase);
    BindTable<Db::Objects::IConsumableObjectsBase>(container, objectsSettingBase);
    BindTable<Db::Objects::IStationsSettingBase>(container, objectsSettingBase);
    BindTable<Db::Objects::IToolForHarvestBase>(container, toolForHarvestBase);
    BindTable<Db::Icons::IInteractingIconBase>(container, interactingIconBase);
    BindTable<Db::Receipts::IDefaultItemsBase>(container, defaultItemsBase);
    BindTable<Db::Player::IPlayerParameters>(container, initialPlayerParametersBase);
    BindTable<Db::Environment::IEnvironmentSettings>(container, environmentSettingsBase);
    BindTable<Db::Environment::ITemperatureBase>(container, temperatureBase);
    BindTable<Db::Environment::IDayHourDegreesBase>(container, dayHourDegreesBase);
    BindTable<Db::Environment::ITimeOfDayBase>(container, timeOfDayBase);
    BindTable<Db::Environment::IWeatherBase>(container, weatherBase);
    BindTable<Db::Environment::IClothingTemperatureBase>(container, clothingTemperatureBase);
    BindTable<Db::Environment::ITemperatureDebuffBase>(container, temperatureDebuffBase);
    BindTable<Db::Container::IInventorySettingsBase>(container, inventorySettingsBase);
    BindTable<Db::Constructions::IConstructionsBase>(container, constructionsBase);
    BindTable<Db::Constructions::IDefaultStructureBase>(container, defaultStructureBase);
    BindTable<Db::Services::IShowAdsSettingsBase>(container, scriptableShowAdsSettingsBase);
    BindTable<Libs::AdWrapper::IAdEmulatorSettings>(container, adManagerEmulatorSettings);
    BindTable<Db::GameLog::IGameLogsBase>(container, gameLogsBaseScriptable);
    BindTable<Db::GameNotification::IGameNotificationBase>(container, gameNotificationsBaseScriptable);
    BindTable<Db::Oasis::IOasisBase>(container, oasisBaseScriptable);
    BindTable<Purchase::Db::IInAppDatabase>(container, inAppDatabase);
    BindTable<Db::Noise::INoiseSettingsBase>(container, noiseSettingsBase);
    BindTable<Db::Weapons::IWeaponBase>(container, weaponBase);
    BindTable<Db::Container::IChestsBase>(container, chestsBase);
    BindTable<Db::Services::IServiceTypesBase>(container, serviceTypesBase);
    BindTable<Db::Fx::IFxObjectBase>(container, fxObjectBase);
    BindTable<Db::Oasis::IOasisSpawnEnemyBase>(container, oasisSpawnEnemyBase);
    BindTable<Db::DropContainer::IAiContainersBase>(container, aiContainersBase);
    BindTable<Db::InGameSettings::IDefaultInGameSettingsBase>(container, defaultInGameSettingsBase);
    BindTable<Db::Mission::IMissionBase>(container, missionBase);
    BindTable<Db::StartOffers::IStartOffersBase>(container, startOffersBase);
    BindTable<Db::Ai::IEnemyModelViewBase>(container, enemyModelViewBase);
    BindTable<Db::Building::IFastBuildingBase>(container, fastBuildingBase);
    BindTable<Db::Icons::IPrimitiveStructureIconBase>(container, primitiveStructureIconBase);
    BindTable<Db::Player::ISwimmingSettingsBase>(container, swimmingSettingsBase);
    BindTable<Db::Ai::IAiHitboxSettingsBase>(container, aiHitboxSettingsBase);
    BindTable<Db::Location::ILocationSettingsBase>(container, locationSettingsBase);
    BindTable<Db::Location::ILootBase>(container, lootBase);
    BindTable<Db::Location::IHouseSettingsBase>(container, houseSettingsBase);
    BindTable<Db::DropContainer::ISimpleDropContainersBase>(container, simpleDropContainersBase);
    BindTable<Db::DropContainer::ILockedDropContainersBase>(container, lockedDropContainersBase);
    BindTable<Db::DropContainer::IComplexDropContainersBase>(container, complexDropContainersBase);
    BindTable<Db::Container::IGlobalContainerSettingsBase>(container, globalContainerSettingsBase);
    BindTable<Db::Equipment::IEquipmentBuffsSettingsBase>(container, equipmentBuffsSettingsBase);
    BindTable<Db::Player::IRigSettingsBase>(container, rigSettingsBase);
    BindTable<Db::Bonus::IBonusBase>(container, bonusBase);
  }

  RECORD(ProjectPrefabsInstaller, (localizationTable), (buildSetting), (colorsBase), (prefabsBase),
         (materialsBase), (playerXpProgressionVo), (playerGameRewardVo), (scriptablePopularLevels),
         (scriptableCameraBase), (zombieSettingsBase), (aiBTreeSettingsBase), (timeIntervalSettings),
         (adBattleResolveConditionsBase), (gameSettingsBase), (iconsDatabase), (objectSpawnSettingsBase),
         (objectBase), (lootReplacementBase), (receiptsBase), (objectsSettingBase), (toolForHarvestBase),
         (interactingIconBase), (defaultItemsBase), (initialPlayerParametersBase), (environmentSettingsBase),
         (temperatureBase), (dayHourDegreesBase), (timeOfDayBase), (weatherBase), (clothingTemperatureBase),
         (temperatureDebuffBase), (inventorySettingsBase), (constructionsBase), (defaultStructureBase),
         (scriptableShowAdsSettingsBase), (adManagerEmulatorSettings), (gameLogsBaseScriptable),
         (gameNotificationsBaseScriptable), (oasisBaseScriptable), (inAppDatabase), (noiseSettingsBase),
         (weaponBase), (chestsBase), (serviceTypesBase), (fxObjectBase), (oasisSpawnEnemyBase),
         (aiContainersBase), (defaultInGameSettingsBase), (missionBase), (startOffersBase),
         (enemyModelViewBase), (fastBuildingBase), (primitiveStructureIconBase), (swimmingSettingsBase),
         (aiHitboxSettingsBase), (locationSettingsBase), (lootBase), (houseSettingsBase),
         (simpleDropContainersBase), (lockedDropContainersBase), (complexDropContainersBase),
         (globalContainerSettingsBase), (equipmentBuffsSettingsBase), (rigSettingsBase), (bonusBase))
  RECORD_ATTRIBUTES(types::Required{})
};

class PlayerProjectPrefabsInstaller final : public inject::Installer {
 public:
  std::shared_ptr<Db::Player::Skill::Impls::SkillSettingsBase> skillSettingsBase;
  std::shared_ptr<Db::Player::Attributes::Impls::PlayerAttributesBase> playerAttributesBase;
  std::shared_ptr<Db::Player::Impls::ExperienceLevelBase> experienceLevelBase;
  std::shared_ptr<Db::Player::Impls::ExperienceByActionBase> experienceByActionBase;
  std::shared_ptr<Db::Player::Impls::ExperienceByKillBase> experienceByKillBase;

  void InstallBindings(inject::Container& container) override {
    BindTable<Db::Player::Skill::ISkillSettingsBase>(container, skillSettingsBase);
    BindTable<Db::Player::Attributes::IPlayerAttributesBase>(container, playerAttributesBase);
    BindTable<Db::Player::IExperienceLevelBase>(container, experienceLevelBase);
    BindTable<Db::Player::IExperienceByActionBase>(container, experienceByActionBase);
    BindTable<Db::Player::IExperienceByKillBase>(container, experienceByKillBase);
  }

  RECORD(PlayerProjectPrefabsInstaller, (skillSettingsBase), (playerAttributesBase), (experienceLevelBase),
         (experienceByActionBase), (experienceByKillBase))
  RECORD_ATTRIBUTES(types::Required{})
};

class SoundPrefabInstaller final : public inject::Installer {
 public:
  std::shared_ptr<Db::Sound::Impls::FootstepSoundBase> footstepSoundBase;
  std::shared_ptr<Db::Sound::Impls::ZombieSoundBase> zombieSoundBase;
  std::shared_ptr<Db::Sound::Impls::PlayerSoundBase> playerSoundBase;
  std::shared_ptr<Db::Sound::Impls::InteractSoundBase> interactSoundBase;

  void InstallBindings(inject::Container& container) override {
    BindTable<Db::Sound::IFootstepSoundBase>(container, footstepSoundBase);
    BindTable<Db::Sound::IZombieSoundBase>(container, zombieSoundBase);
    BindTable<Db::Sound::IPlayerSoundBase>(container, playerSoundBase);
    BindTable<Db::Sound::IInteractSoundBase>(container, interactSoundBase);
  }

  RECORD(SoundPrefabInstaller, (footstepSoundBase), (zombieSoundBase), (playerSoundBase), (interactSoundBase))
  RECORD_ATTRIBUTES(types::Required{})
};

}  // namespace

void RegisterTableInstallers() {
  engine::RegisterComponent<ProjectPrefabsInstaller>();
  engine::RegisterComponent<PlayerProjectPrefabsInstaller>();
  engine::RegisterComponent<SoundPrefabInstaller>();
}

}  // namespace Installers
