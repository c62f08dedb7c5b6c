/*
 * Applies the patches newer than the version noted in the prefs, moving that version forward after
 * each.
 */
#include "persistence/versions/patches.h"

#include <algorithm>

namespace Game::Models::Persistence::Patches {

void PersistencePatcher::ApplyAllPatches() {
  std::ranges::stable_sort(patches_, {}, &IPersistencePatch::Version);
  // Read once, before the loop, so two new patches of the same version both run.
  const auto lastApplied = MvUtils::AppVersion::StoredVersion(playerPrefs_, AppVersionPatchKey);
  for (IPersistencePatch* patch : patches_) {
    if (!patch->Version().IsGreaterThan(lastApplied)) continue;
    patch->ApplyPatch();
    playerPrefs_.SetValue(AppVersionPatchKey, patch->Version().ToString());
  }
  playerPrefs_.Save();
}

}  // namespace Game::Models::Persistence::Patches
