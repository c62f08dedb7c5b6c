/*
 * Declares the tables behind sounds, icons, effects, prefabs, materials, colours and message
 * patterns. Each table is a data asset that holds its entries in public fields, names those fields
 * in RECORD and answers through an interface or a shared base. Callers ask by an enum value or a
 * name, and the table finds the matching entry. The footstep table alone keeps derived state, two
 * maps that must agree with its lists.
 */
#pragma once

#include <map>

#include "core/db/presentation/icons.h"
#include "core/db/presentation/looks.h"
#include "core/db/presentation/messages.h"
#include "core/db/presentation/sounds.h"
#include "engine/rendering/material.h"

namespace Db::Sound::Impls {

// Keeps the lists as they are described and a map per list for lookups. Once a map exists, edits
// to its list have no effect until OnLoaded runs again.
class FootstepSoundBase final : public Extends<engine::DataAsset, IFootstepSoundBase> {
 public:
  // Each surface once, with at least one clip.
  std::vector<Footstep> playerFootsteps;
  std::vector<Footstep> zombieFootsteps;

  // Not const, unlike the getters of the other sound tables, because the first request may have to
  // build the map.
  std::shared_ptr<engine::AudioClip> GetRandomPlayerStepClip(ESurfaceType surface) override;
  std::shared_ptr<engine::AudioClip> GetRandomZombieStepClip(ESurfaceType surface) override;
  void OnLoaded() override;

  // The maps are left out of the record, as they can be made again from the two lists.
  RECORD(FootstepSoundBase, (playerFootsteps), (zombieFootsteps))
  RECORD_ATTRIBUTES(types::Required{})

 private:
  using ClipsBySurface = std::map<ESurfaceType, Clips>;

  // Made from the lists once; a table that no file describes does so when it is first asked.
  std::optional<ClipsBySurface> playerClips_;
  std::optional<ClipsBySurface> zombieClips_;
};

// A sound type without an entry, or with an empty list of clips, gives null instead of an error.
struct InteractSoundBase final : Extends<engine::DataAsset, IInteractSoundBase> {
  std::vector<InteractSound> sounds;

  std::shared_ptr<engine::AudioClip> GetRandomClip(ESoundFxType sound) const override;

  RECORD(InteractSoundBase, (sounds))
};

// Holds a single PlayerSound, not a list: jumps draw from one set of clips, while landings are
// first narrowed down by surface.
struct PlayerSoundBase final : Extends<engine::DataAsset, IPlayerSoundBase> {
  PlayerSound playerSound;

  std::shared_ptr<engine::AudioClip> GetRandomJump() const override;
  std::shared_ptr<engine::AudioClip> GetRandomLand(ESurfaceType surface) const override;

  RECORD(PlayerSoundBase, (playerSound))
  RECORD_ATTRIBUTES(types::Required{})
};

// One entry per enemy type gathers all its groups of sounds, and each getter draws from one group
// together with that group's volume.
struct ZombieSoundBase final : Extends<engine::DataAsset, IZombieSoundBase> {
  std::vector<ZombieSound> sounds;

  ClipWithVolume GetRandomCalm(Ai::EEnemyType enemy) const override;
  ClipWithVolume GetRandomAggression(Ai::EEnemyType enemy) const override;
  ClipWithVolume GetRandomImpact(Ai::EEnemyType enemy) const override;
  ClipWithVolume GetRandomDeath(Ai::EEnemyType enemy) const override;
  ClipWithVolume GetRandomFirstAttack(Ai::EEnemyType enemy) const override;
  ClipWithVolume GetRandomSecondAttack(Ai::EEnemyType enemy) const override;

  RECORD(ZombieSoundBase, (sounds))
};

}  // namespace Db::Sound::Impls

namespace Db::Icons::Impls {

// The argument's type selects the overload and with it the list: an EObjectType is looked up in
// icons, an EEnemyType in enemyIcons.
struct IconsDatabase final : Extends<engine::DataAsset, IIconsDatabase> {
  std::vector<IconObject> icons;
  std::vector<EnemyIconObject> enemyIcons;

  std::shared_ptr<engine::Sprite> GetIconObject(EObjectType object) const override;
  std::shared_ptr<engine::Sprite> GetIconObject(Ai::EEnemyType enemy) const override;

  RECORD(IconsDatabase, (icons), (enemyIcons))
};

// Both lists share the entry type but not the treatment of gaps: Get passes an error message for a
// missing type, while GetAimable returns null.
struct InteractingIconBase final : Extends<engine::DataAsset, IInteractingIconBase> {
  std::vector<InteractingIconVo> interactingIcons;
  std::vector<InteractingIconVo> aimIcons;

  std::shared_ptr<engine::Sprite> Get(InteractType type) const override;
  std::shared_ptr<engine::Sprite> GetAimable(InteractType type) const override;

  RECORD(InteractingIconBase, (interactingIcons), (aimIcons))
};

// Get returns a shared pointer, so the sprite can outlive the table's own hold on it.
struct PrimitiveStructureIconBase final : Extends<engine::DataAsset, IPrimitiveStructureIconBase> {
  std::vector<PrimitiveStructureIconVo> icons;

  std::shared_ptr<engine::Sprite> Get(Building::EPrimitiveStructureType structure) const override;

  RECORD(PrimitiveStructureIconBase, (icons))
};

}  // namespace Db::Icons::Impls

namespace Db::Fx::Impl {

// Offers no lookup of its own; callers receive the entire list by reference and search it
// themselves, so they see later changes to it.
struct FxObjectBase final : Extends<engine::DataAsset, IFxObjectBase> {
  std::vector<FxPrefab> fxObjects;

  const std::vector<FxPrefab>& FxObjects() const override { return fxObjects; }

  RECORD(FxObjectBase, (fxObjects))
};

}  // namespace Db::Fx::Impl

namespace Db::Prefabs::Impls {

// Prefabs are asked for by exact name, and the result is a reference to the template that the
// entry's shared pointer owns. It stays valid while the entry or another owner keeps that template
// alive.
struct PrefabsBase final : Extends<engine::DataAsset, IPrefabsBase> {
  struct Prefab {
    std::string Name;
    std::shared_ptr<engine::Template> Template;

    RECORD(Prefab, (Name), (Template))
    RECORD_ATTRIBUTES(types::Required{})
  };

  std::vector<Prefab> prefabs;

  const engine::Template& Get(std::string_view name) const override;

  RECORD(PrefabsBase, (prefabs))
};

// Works by name like the prefabs, but hands out a shared pointer, so a caller may hold on to a
// material independently of the table.
struct MaterialsBase final : Extends<engine::DataAsset, IMaterialsBase> {
  struct MaterialData {
    std::string Name;
    std::shared_ptr<engine::Material> Material;

    RECORD(MaterialData, (Name), (Material))
    RECORD_ATTRIBUTES(types::Required{})
  };

  std::vector<MaterialData> materials;

  std::shared_ptr<engine::Material> Get(std::string_view name) const override;

  RECORD(MaterialsBase, (materials))
};

}  // namespace Db::Prefabs::Impls

namespace Db::Colors::Impls {

// Adds no fields: the data comes from SimpleColorsBase, which RECORD_EXTENDS names in place of a
// field list, and DataAsset makes it an asset.
struct ColorsBase final : engine::DataAsset, SimpleColorsBase {
  RECORD_EXTENDS(ColorsBase, SimpleColorsBase)
};

}  // namespace Db::Colors::Impls

namespace Db::GameLog::Impls {

// Entries are found by GameLogType, and a type without an entry is an error, so each type that is
// asked for needs one.
struct GameLogsBaseScriptable final : Extends<engine::DataAsset, IGameLogsBase> {
  std::vector<GameLogVo> gameLogs;

  const GameLogVo& GetPatternByLogType(GameLogType type) const override;

  RECORD(GameLogsBaseScriptable, (gameLogs))
};

}  // namespace Db::GameLog::Impls

namespace Db::GameNotification::Impls {

// Follows the same rule as the game log patterns: a notification type without an entry throws.
struct GameNotificationsBaseScriptable final : Extends<engine::DataAsset, IGameNotificationBase> {
  std::vector<GameNotificationVo> gameNotifications;

  const std::string& GetPatternByNotificationType(EGameNotificationType type) const override;

  RECORD(GameNotificationsBaseScriptable, (gameNotifications))
};

}  // namespace Db::GameNotification::Impls
