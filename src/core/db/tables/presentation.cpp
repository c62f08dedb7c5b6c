/*
 * Answers lookups in the presentation tables: sounds, icons, prefabs, materials and message
 * patterns. A sound request finds one list of clips, for instance by surface or enemy, and hands
 * it to AudioClipsUtils for a random pick. Footsteps go through maps that are built and checked
 * ahead, while the other keyed lookups go to their vector on each call. A missing sound gives null
 * or an empty ClipWithVolume, whereas a missing message pattern throws. Pattern references point
 * into the tables, so they last no longer than the entries.
 */
#include "core/db/tables/presentation.h"

#include "core/db/find.h"
#include "engine/device/device.h"
#include "types/errors.h"

namespace Db::Sound {

std::shared_ptr<engine::AudioClip> AudioClipsUtils::GetRandomClip(const Clips& clips) {
  if (clips.empty()) return nullptr;
  // The index must stay below size(), so this relies on Range leaving out its upper bound: three
  // clips give Range(0, 3) and indices 0 to 2. An empty list has no valid index, hence the check
  // above.
  return clips[engine::Device::Current().random().Range(0, static_cast<int>(clips.size()))];
}

// The volume belongs to the whole group, so whichever clip is drawn carries the same one. For an
// empty group the result is a default ClipWithVolume and the group's own volume is dropped.
ClipWithVolume AudioClipsUtils::GetRandomClip(const ClipsWithVolume& clips) {
  if (clips.value.empty()) return {};
  return {GetRandomClip(clips.value), clips.volume};
}

namespace Impls {
namespace {

using ClipsBySurface = std::map<ESurfaceType, Clips>;

// Enforces the rules for footstep lists while grouping them: each surface once, with at least one
// clip. The map stays local until it is complete, so an exception leaves the caller's earlier map
// untouched.
ClipsBySurface BySurface(const std::vector<Footstep>& footsteps) {
  ClipsBySurface clips;
  for (const Footstep& footstep : footsteps) {
    if (footstep.clips.empty())
      throw types::ArgumentError(types::Format("[FootstepSoundBase] {0} has no clips", footstep.surfaceType));
    // emplace keeps an existing entry and reports false in second, so a repeated surface raises an
    // error instead of silently losing its later list.
    if (!clips.emplace(footstep.surfaceType, footstep.clips).second) {
      throw types::DuplicateKeyError(
          types::Format("[FootstepSoundBase] {0} has several lists of footsteps", footstep.surfaceType));
    }
  }
  return clips;
}

std::shared_ptr<engine::AudioClip> GetRandomStep(std::optional<ClipsBySurface>& clips,
                                                 const std::vector<Footstep>& footsteps,
                                                 ESurfaceType surface) {
  // Covers a table whose OnLoaded has not run. If BySurface throws, the optional stays empty and
  // the next request tries again.
  if (!clips) clips = BySurface(footsteps);
  const auto found = clips->find(surface);
  // BySurface refuses empty lists, so null here can't come from an empty list; a surface without
  // an entry gives it.
  return found == clips->end() ? nullptr : AudioClipsUtils::GetRandomClip(found->second);
}

// The pointer to member picks which group of the found entry to draw from, so one lookup serves
// every kind of zombie sound. An unknown enemy and an empty group both end in a default
// ClipWithVolume.
ClipWithVolume GetRandomOf(const std::vector<ZombieSound>& sounds, Ai::EEnemyType enemy,
                           ClipsWithVolume ZombieSound::*group) {
  const ZombieSound* found = Find(sounds, &ZombieSound::enemyType, enemy);
  return found ? AudioClipsUtils::GetRandomClip(found->*group) : ClipWithVolume();
}

}  // namespace

std::shared_ptr<engine::AudioClip> FootstepSoundBase::GetRandomPlayerStepClip(ESurfaceType surface) {
  return GetRandomStep(playerClips_, playerFootsteps, surface);
}

std::shared_ptr<engine::AudioClip> FootstepSoundBase::GetRandomZombieStepClip(ESurfaceType surface) {
  return GetRandomStep(zombieClips_, zombieFootsteps, surface);
}

// Builds both maps anew even if they exist, so changed lists take effect and bad ones are reported
// at load, not at the first step. The player map is replaced first and stays replaced if the
// zombie lists then throw.
void FootstepSoundBase::OnLoaded() {
  playerClips_ = BySurface(playerFootsteps);
  zombieClips_ = BySurface(zombieFootsteps);
}

std::shared_ptr<engine::AudioClip> InteractSoundBase::GetRandomClip(ESoundFxType sound) const {
  const InteractSound* found = Find(sounds, &InteractSound::soundFxType, sound);
  return found ? AudioClipsUtils::GetRandomClip(found->clips) : nullptr;
}

std::shared_ptr<engine::AudioClip> PlayerSoundBase::GetRandomJump() const {
  return AudioClipsUtils::GetRandomClip(playerSound.jumpClips);
}

// Null stands for a surface without a landing entry as well as for an entry with no clips, since
// these lists don't pass through BySurface.
std::shared_ptr<engine::AudioClip> PlayerSoundBase::GetRandomLand(ESurfaceType surface) const {
  const LandSound* found = Find(playerSound.landSounds, &LandSound::surfaceType, surface);
  return found ? AudioClipsUtils::GetRandomClip(found->clips) : nullptr;
}

// The six getters differ only in the member they hand to GetRandomOf, so a change to the lookup or
// the fallback belongs there.
ClipWithVolume ZombieSoundBase::GetRandomCalm(Ai::EEnemyType enemy) const {
  return GetRandomOf(sounds, enemy, &ZombieSound::calm);
}

ClipWithVolume ZombieSoundBase::GetRandomAggression(Ai::EEnemyType enemy) const {
  return GetRandomOf(sounds, enemy, &ZombieSound::aggression);
}

ClipWithVolume ZombieSoundBase::GetRandomImpact(Ai::EEnemyType enemy) const {
  return GetRandomOf(sounds, enemy, &ZombieSound::impact);
}

ClipWithVolume ZombieSoundBase::GetRandomDeath(Ai::EEnemyType enemy) const {
  return GetRandomOf(sounds, enemy, &ZombieSound::death);
}

ClipWithVolume ZombieSoundBase::GetRandomFirstAttack(Ai::EEnemyType enemy) const {
  return GetRandomOf(sounds, enemy, &ZombieSound::firstAttack);
}

ClipWithVolume ZombieSoundBase::GetRandomSecondAttack(Ai::EEnemyType enemy) const {
  return GetRandomOf(sounds, enemy, &ZombieSound::secondAttack);
}

}  // namespace Impls
}  // namespace Db::Sound

namespace Db::Icons::Impls {

std::shared_ptr<engine::Sprite> IconsDatabase::GetIconObject(EObjectType object) const {
  const IconObject* found = Find(icons, &IconObject::ObjectType, object);
  // Null can mean that there is no entry or that the entry holds no sprite; callers can't tell the
  // two apart.
  return found ? found->Sprite : nullptr;
}

std::shared_ptr<engine::Sprite> IconsDatabase::GetIconObject(Ai::EEnemyType enemy) const {
  const EnemyIconObject* found = Find(enemyIcons, &EnemyIconObject::EnemyType, enemy);
  return found ? found->Sprite : nullptr;
}

std::shared_ptr<engine::Sprite> InteractingIconBase::Get(InteractType type) const {
  // The namespace has to be written out, because inside this class a plain Get would find the
  // member function and hide the free one.
  return Db::Get(interactingIcons, &InteractingIconVo::Type, type,
                 "[InteractingIconBase] No icon for interact type: ")
      .Icon;
}

// A missing aim icon is an ordinary result here and gives null, so callers must test for it.
std::shared_ptr<engine::Sprite> InteractingIconBase::GetAimable(InteractType type) const {
  const InteractingIconVo* found = Find(aimIcons, &InteractingIconVo::Type, type);
  return found ? found->Icon : nullptr;
}

std::shared_ptr<engine::Sprite> PrimitiveStructureIconBase::Get(
    Building::EPrimitiveStructureType structure) const {
  return Db::Get(icons, &PrimitiveStructureIconVo::structureType, structure,
                 "[PrimitiveStructureIconBase] No icon for primitive structure: ")
      .icon;
}

}  // namespace Db::Icons::Impls

namespace Db::Prefabs::Impls {

// The entry's Template must be set, since it is dereferenced to form the result. The caller gets a
// reference without a share in ownership.
const engine::Template& PrefabsBase::Get(std::string_view name) const {
  return *Db::Get(prefabs, &Prefab::Name, name, "[PrefabsBase] Can't find prefab with name: ").Template;
}

std::shared_ptr<engine::Material> MaterialsBase::Get(std::string_view name) const {
  return Db::Get(materials, &MaterialData::Name, name, "[MaterialsBase] Can't find material with name: ")
      .Material;
}

}  // namespace Db::Prefabs::Impls

namespace Db::GameLog::Impls {

// Hands out the whole entry by reference, so it must not be kept across a change to gameLogs.
const GameLogVo& GameLogsBaseScriptable::GetPatternByLogType(GameLogType type) const {
  const GameLogVo* found = Find(gameLogs, &GameLogVo::GameLogType, type);
  if (!found) {
    throw types::ArgumentError(types::Format("Pattern for game log type {0} does not exist", type));
  }
  return *found;
}

}  // namespace Db::GameLog::Impls

namespace Db::GameNotification::Impls {

// Returns just the text of the entry, by reference into gameNotifications, and throws rather than
// falling back to an empty pattern.
const std::string& GameNotificationsBaseScriptable::GetPatternByNotificationType(
    EGameNotificationType type) const {
  const GameNotificationVo* found = Find(gameNotifications, &GameNotificationVo::NotificationType, type);
  if (!found) {
    throw types::ArgumentError(types::Format("Pattern for game notification type {0} does not exist", type));
  }
  return found->Pattern;
}

}  // namespace Db::GameNotification::Impls
