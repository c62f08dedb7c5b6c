#include "persistence/versions/patches.h"

#include <algorithm>

namespace Game::Models::Persistence::Patches {

void PersistencePatcher::ApplyAllPatches() {
  using MvUtils::AppVersion::Version;
  std::ranges::stable_sort(patches_, {}, &IPersistencePatch::Version);
  const Version lastApplied =
      Version::FromString(playerPrefs_.GetValue<std::string>(AppVersionPatchKey, "0.0.0"));
  for (IPersistencePatch* patch : patches_) {
    if (!patch->Version().IsGreaterThan(lastApplied)) continue;
    patch->ApplyPatch();
    playerPrefs_.SetValue(AppVersionPatchKey, patch->Version().ToString());
  }
  playerPrefs_.Save();
}

}  // namespace Game::Models::Persistence::Patches
