/*
 * Registers the configuration tables as assets, in one call that takes the types group by group.
 * RegisterTables passes each group to a template that calls engine::RegisterAsset once per type,
 * so the table types themselves are the whole input. A new table needs its header included above
 * and its type added to a group.
 */
#include "core/db/tables/register.h"

#include "core/db/tables/containers.h"
#include "core/db/tables/crafting.h"
#include "core/db/tables/enemies.h"
#include "core/db/tables/environment.h"
#include "core/db/tables/equipment_buffs.h"
#include "core/db/tables/objects.h"
#include "core/db/tables/player.h"
#include "core/db/tables/presentation.h"
#include "core/db/tables/products.h"
#include "core/db/tables/progression.h"
#include "core/db/tables/services.h"
#include "core/db/tables/spawn.h"
#include "core/db/tables/weapons.h"

namespace Db {
namespace {

// The fold over the comma operator expands to one RegisterAsset call per type, from left to right:
// Register<A, B>() registers A and then B. Each call is its own template instance, so no list of
// types exists at run time.
template <class... Table>
void Register() {
  (engine::RegisterAsset<Table>(), ...);
}

}  // namespace

void RegisterTables() {
  // The in-app products live outside Db, so their name starts from the global namespace.
  Register<Objects::Impls::ObjectsSettingBase, Objects::Impls::ObjectBase,
           Objects::Impls::LootReplacementBase, Objects::Impls::ToolForHarvestBase,
           Weapons::Impls::WeaponBase, Player::Impls::RigSettingsBase, Receipts::Impls::ReceiptsBase,
           Receipts::Impls::DefaultItemsBase, Building::Impls::FastBuildingBase,
           Constructions::Impls::DefaultStructureBase, ::Purchase::Db::Impls::InAppDatabase,
           Equipment::Impls::EquipmentBuffsSettingsBase>();
  // Inventories and chests go together with the simple, locked, complex and AI drop containers.
  Register<Container::Impls::InventorySettingsBase, Container::Impls::ChestsBase,
           Container::Impls::GlobalContainerSettingsBase, DropContainer::Impls::SimpleDropContainersBase,
           DropContainer::Impls::LockedDropContainersBase, DropContainer::Impls::ComplexDropContainersBase,
           DropContainer::Impls::AiContainersBase>();
  Register<Spawn::Impls::ObjectSpawnSettingsBase, Oasis::Impls::OasisBaseScriptable,
           Oasis::Impls::OasisSpawnEnemyBase>();
  // The enemy tables sit in a namespace spelled Impl, not Impls as for the groups above.
  Register<Ai::Impl::ZombieSettingsBase, Ai::Impl::AiHitboxSettingsBase, Ai::Impl::EnemyModelViewBase>();
  // Covers both the player's settings and the progression tables. The types registered are the
  // asset versions, such as ScriptablePopularLevels, not the plain bases they inherit.
  Register<Player::Impls::InitialPlayerParametersBase, Player::Impls::GameSettingsBase,
           Player::Impls::SwimmingSettingsBase, Player::Attributes::Impls::PlayerAttributesBase,
           InGameSettings::Impls::DefaultInGameSettingsBase, Player::Impls::ExperienceByActionBase,
           Player::Impls::ExperienceByKillBase, Player::Impls::ExperienceLevelBase,
           Player::Impls::PlayerXpProgressionVo, Player::Impls::ScriptablePopularLevels,
           Player::Impls::PlayerGameRewardVo, Player::Skill::Impls::SkillSettingsBase>();
  Register<Environment::Impls::EnvironmentSettingsBase, Environment::Impls::TemperatureBase,
           Environment::Impls::DayHourDegreesBase, Environment::Impls::TimeOfDayBase,
           Environment::Impls::ClothingTemperatureBase, Environment::Impls::TemperatureDebuffBase,
           Environment::Impls::WeatherBase, Noise::Impls::NoiseSettingsBase,
           Camera::Impls::ScriptableCameraBase>();
  // These are the presentation tables. A type's namespace has to be given in full, as similar
  // tables are spread over Sound, Icons, Prefabs and others.
  Register<Sound::Impls::FootstepSoundBase, Sound::Impls::InteractSoundBase, Sound::Impls::PlayerSoundBase,
           Sound::Impls::ZombieSoundBase, Icons::Impls::IconsDatabase, Icons::Impls::InteractingIconBase,
           Icons::Impls::PrimitiveStructureIconBase, Fx::Impl::FxObjectBase, Prefabs::Impls::PrefabsBase,
           Prefabs::Impls::MaterialsBase, Colors::Impls::ColorsBase, GameLog::Impls::GameLogsBaseScriptable,
           GameNotification::Impls::GameNotificationsBaseScriptable>();
  // BuildSetting appears twice because the struct has the name of an outer namespace. DB in the
  // last entry is a different namespace from Db, as C++ names are case-sensitive.
  Register<Impls::TimeIntervalSettings, BuildSetting::Impls::BuildSetting,
           BuildSetting::Impls::DebugSettingsBase, Services::Impls::ServiceTypesBase,
           Services::Impls::ScriptableShowAdsSettingsBase, StartOffers::Impls::StartOffersBase,
           Mission::Impls::MissionBase, ::Game::Models::Mission::MissionGraph,
           ::DB::BattleResolver::AdBattleResolveConditionsBase>();
}

}  // namespace Db
