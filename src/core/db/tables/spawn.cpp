/*
 * Finds oases by name and enemy spawn settings by location type. The oasis list goes before the
 * optional tutorial oasis, so a listed one wins if names match. A missing name throws; a missing
 * location gives null.
 */
#include "core/db/tables/spawn.h"

#include "core/db/find.h"
#include "core/values/vectors.h"

namespace Db::Oasis {

types::RectInt OasisVo::Rect() const { return ::Game::Utils::ToRectInt(rect); }

const OasisVo& Impls::OasisBaseScriptable::GetOasisByName(std::string_view name) const {
  if (const OasisVo* oasis = Find(Oasises, &OasisVo::Name, name)) return *oasis;
  if (tutorialOasis && tutorialOasis->Name == name) return *tutorialOasis;
  throw types::ArgumentError("[OasisSpawnBaseScriptable] No oasis with index " + std::string(name));
}

const OasisSpawnEnemyVo* Impls::OasisSpawnEnemyBase::Get(::Game::Models::Location::ELocationType type) const {
  return Find(locations, &OasisSpawnEnemyVo::locationType, type);
}

}  // namespace Db::Oasis
