// Binds the configuration tables for the whole project, each under its contracts.

#include "ai/trees/tree_settings.h"
#include "composition/installers.h"
#include "composition/table_field.h"
#include "core/db/items/constructions.h"
#include "core/db/items/container_settings.h"
#include "core/db/items/drop_containers.h"
#include "core/db/items/equipment_buffs.h"
#include "core/db/items/fast_building.h"
#include "core/db/items/objects.h"
#include "core/db/items/receipts.h"
#include "core/db/items/tools.h"
#include "core/db/items/weapons.h"
#include "core/db/player/noise.h"
#include "core/db/player/player.h"
#include "core/db/player/player_attributes.h"
#include "core/db/player/progression.h"
#include "core/db/player/rig_settings.h"
#include "core/db/presentation/camera.h"
#include "core/db/presentation/icons.h"
#include "core/db/presentation/looks.h"
#include "core/db/presentation/messages.h"
#include "core/db/presentation/sounds.h"
#include "core/db/services/bonus.h"
#include "core/db/services/in_game_settings.h"
#include "core/db/services/products.h"
#include "core/db/services/services.h"
#include "core/db/tables/services.h"
#include "core/db/world/default_structures.h"
#include "core/db/world/enemies.h"
#include "core/db/world/environment.h"
#include "core/db/world/location.h"
#include "core/db/world/missions.h"
#include "core/db/world/spawn.h"
#include "core/db/world/weather.h"
#include "core/localization/localized_texts.h"
#include "core/localization/localizer.h"
#include "engine/device/device.h"
#include "inject/context.h"
#include "monetization/ads/ad_battle_conditions.h"
#include "monetization/ads/ad_emulator_settings.h"

namespace Installers {
namespace {

// Sets up the localizer and binds the tables below. Most fields need no code of their own:
// BindTables finds them through the record at the end of the class. Only the two plain shared
// pointers are handled by name in InstallBindings.
class ProjectPrefabsInstaller final : public inject::Installer {
 public:
  // Not a Table, so BindTables skips it: the description of its type is no TableType. It gets no
  // binding here and serves only to initialize the localizer.
  std::shared_ptr<MvLocalization::LocalizationTable> localizationTable;
  // The template argument alone decides the contract under which a table is bound. The field's
  // name plays no part in it, so two fields with the same contract would both bind to that
  // contract.
  Table<Db::BuildSetting::IBuildSetting> buildSetting;
  Table<Db::Colors::IColorsBase> colorsBase;
  Table<Db::Prefabs::IPrefabsBase> prefabsBase;
  Table<Db::Prefabs::IMaterialsBase> materialsBase;
  Table<Db::Player::IPlayerXpProgressionVo> playerXpProgressionVo;
  Table<Db::Player::IPlayerGameRewardVo> playerGameRewardVo;
  Table<Db::Player::IPopularLevels> scriptablePopularLevels;
  Table<Db::Camera::ICameraBase> scriptableCameraBase;
  Table<Db::Ai::IZombieSettingsBase> zombieSettingsBase;
  Table<Db::Ai::IAiBTreeSettingsBase> aiBTreeSettingsBase;
  // Held by its class and not as a Table, so BindTables passes over it and InstallBindings has to
  // bind it to its interface by hand.
  std::shared_ptr<Db::Impls::TimeIntervalSettings> timeIntervalSettings;
  Table<Game::Models::Ads::AdBattleResolver::IAdBattleResolveConditions> adBattleResolveConditionsBase;
  Table<Db::Player::IGameSettingsBase> gameSettingsBase;
  Table<Db::Icons::IIconsDatabase> iconsDatabase;
  Table<Db::Spawn::IObjectSpawnSettingsBase> objectSpawnSettingsBase;
  Table<Db::Objects::IObjectBase> objectBase;
  Table<Db::Objects::ILootReplacementBase> lootReplacementBase;
  Table<Db::Receipts::IReceiptsBase> receiptsBase;
  // One asset under three contracts, and Accepts takes it only if it implements all three.
  // BindTables makes three bindings that share its ownership. Substitutes are looked up for each
  // contract separately: with one for IConsumableObjectsBase alone, that contract gets the
  // substitute while the other two still get this asset.
  Table<Db::Objects::IObjectsSettingBase, Db::Objects::IConsumableObjectsBase,
        Db::Objects::IStationsSettingBase>
      objectsSettingBase;
  Table<Db::Objects::IToolForHarvestBase> toolForHarvestBase;
  Table<Db::Icons::IInteractingIconBase> interactingIconBase;
  Table<Db::Receipts::IDefaultItemsBase> defaultItemsBase;
  Table<Db::Player::IPlayerParameters> initialPlayerParametersBase;
  Table<Db::Environment::IEnvironmentSettings> environmentSettingsBase;
  Table<Db::Environment::ITemperatureBase> temperatureBase;
  Table<Db::Environment::IDayHourDegreesBase> dayHourDegreesBase;
  Table<Db::Environment::ITimeOfDayBase> timeOfDayBase;
  Table<Db::Environment::IWeatherBase> weatherBase;
  Table<Db::Environment::IClothingTemperatureBase> clothingTemperatureBase;
  Table<Db::Environment::ITemperatureDebuffBase> temperatureDebuffBase;
  Table<Db::Container::IInventorySettingsBase> inventorySettingsBase;
  Table<Db::Constructions::IConstructionsBase> constructionsBase;
  Table<Db::Constructions::IDefaultStructureBase> defaultStructureBase;
  Table<Db::Services::IShowAdsSettingsBase> scriptableShowAdsSettingsBase;
  Table<Libs::AdWrapper::IAdEmulatorSettings> adManagerEmulatorSettings;
  Table<Db::GameLog::IGameLogsBase> gameLogsBaseScriptable;
  Table<Db::GameNotification::IGameNotificationBase> gameNotificationsBaseScriptable;
  Table<Db::Oasis::IOasisBase> oasisBaseScriptable;
  Table<Purchase::Db::IInAppDatabase> inAppDatabase;
  Table<Db::Noise::INoiseSettingsBase> noiseSettingsBase;
  Table<Db::Weapons::IWeaponBase> weaponBase;
  Table<Db::Container::IChestsBase> chestsBase;
  Table<Db::Services::IServiceTypesBase> serviceTypesBase;
  Table<Db::Fx::IFxObjectBase> fxObjectBase;
  Table<Db::Oasis::IOasisSpawnEnemyBase> oasisSpawnEnemyBase;
  Table<Db::DropContainer::IAiContainersBase> aiContainersBase;
  Table<Db::InGameSettings::IDefaultInGameSettingsBase> defaultInGameSettingsBase;
  Table<Db::Mission::IMissionBase> missionBase;
  Table<Db::StartOffers::IStartOffersBase> startOffersBase;
  Table<Db::Ai::IEnemyModelViewBase> enemyModelViewBase;
  Table<Db::Building::IFastBuildingBase> fastBuildingBase;
  Table<Db::Icons::IPrimitiveStructureIconBase> primitiveStructureIconBase;
  Table<Db::Player::ISwimmingSettingsBase> swimmingSettingsBase;
  Table<Db::Ai::IAiHitboxSettingsBase> aiHitboxSettingsBase;
  Table<Db::Location::ILocationSettingsBase> locationSettingsBase;
  Table<Db::Location::ILootBase> lootBase;
  Table<Db::Location::IHouseSettingsBase> houseSettingsBase;
  Table<Db::DropContainer::ISimpleDropContainersBase> simpleDropContainersBase;
  Table<Db::DropContainer::ILockedDropContainersBase> lockedDropContainersBase;
  Table<Db::DropContainer::IComplexDropContainersBase> complexDropContainersBase;
  Table<Db::Container::IGlobalContainerSettingsBase> globalContainerSettingsBase;
  Table<Db::Equipment::IEquipmentBuffsSettingsBase> equipmentBuffsSettingsBase;
  Table<Db::Player::IRigSettingsBase> rigSettingsBase;
  Table<Db::Bonus::IBonusBase> bonusBase;

  // The localizer is reached through static calls, so its language belongs to no container and
  // outlasts this one. The bindings belong to the container, so they are made on each call,
  // whether or not the language was set before.
  void InstallBindings(inject::Container& container) override {
    // It has a language already when the project is composed a second time.
    if (MvLocalization::Localizer::CurrentLocale().empty()) {
      // Dereferences the table, so localizationTable must be set whenever there is no locale yet.
      // The language comes from the settings of the current device, which must therefore exist
      // before this installer runs.
      MvLocalization::Localizer::Initialize(*localizationTable,
                                            Utils::Localization::LocalizationKeyToIntCodeConverter(),
                                            engine::Device::Current().settings().language);
    }

    // Passing *this selects the template overload, which finds the record by the static type and
    // hands on the object's address. Each field is then read from that address, so record and
    // object must belong to the same class.
    BindTables(container, *this);
    // The one table that takes no substitute.
    container.Bind<Db::ITimeIntervalSettings>().FromInstance(timeIntervalSettings).Single();
  }

  // BindTables sees the fields named here and not the declarations above. A new table therefore
  // needs both a member and an entry in this list; with the member alone it would get no binding,
  // and whoever asks for its contract would not be served by this installer.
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

// Works like the installer above but has nothing besides tables, so BindTables does the whole job.
class PlayerProjectPrefabsInstaller final : public inject::Installer {
 public:
  // The binding gets the asset's shared pointer along with the object, so the asset's lifetime
  // doesn't depend on this installer keeping its field.
  Table<Db::Player::Skill::ISkillSettingsBase> skillSettingsBase;
  Table<Db::Player::Attributes::IPlayerAttributesBase> playerAttributesBase;
  Table<Db::Player::IExperienceLevelBase> experienceLevelBase;
  Table<Db::Player::IExperienceByActionBase> experienceByActionBase;
  Table<Db::Player::IExperienceByKillBase> experienceByKillBase;

  // Here *this has the type of this very class, so its own record is walked. The same line in a
  // shared base class would look up the record of the base and miss these five fields.
  void InstallBindings(inject::Container& container) override { BindTables(container, *this); }

  // Holds the same five names as the members; keep the two in step when a table is added, renamed
  // or removed.
  RECORD(PlayerProjectPrefabsInstaller, (skillSettingsBase), (playerAttributesBase), (experienceLevelBase),
         (experienceByActionBase), (experienceByKillBase))
  RECORD_ATTRIBUTES(types::Required{})
};

// Four tables of one contract each, which makes four bindings.
class SoundPrefabInstaller final : public inject::Installer {
 public:
  Table<Db::Sound::IFootstepSoundBase> footstepSoundBase;
  Table<Db::Sound::IZombieSoundBase> zombieSoundBase;
  Table<Db::Sound::IPlayerSoundBase> playerSoundBase;
  Table<Db::Sound::IInteractSoundBase> interactSoundBase;

  // For footstepSoundBase, the loop finds a TableType with one contract, casts the asset to
  // IFootstepSoundBase and looks for a substitute object under that contract. It binds the
  // substitute if there is one and otherwise the asset, then goes on to zombieSoundBase.
  void InstallBindings(inject::Container& container) override { BindTables(container, *this); }

  RECORD(SoundPrefabInstaller, (footstepSoundBase), (zombieSoundBase), (playerSoundBase), (interactSoundBase))
  RECORD_ATTRIBUTES(types::Required{})
};

}  // namespace

// The installers sit in an unnamed namespace, so other source files can't name them, and this
// function is how the engine gets to know them. A new installer in this file needs a line here as
// well.
void RegisterTableInstallers() {
  engine::RegisterComponent<ProjectPrefabsInstaller>();
  engine::RegisterComponent<PlayerProjectPrefabsInstaller>();
  engine::RegisterComponent<SoundPrefabInstaller>();
}

}  // namespace Installers
