#pragma once

#include <string_view>
#include <vector>

#include "core/utils/device/app_version.h"
#include "core/utils/storage/player_prefs.h"
#include "inject/service.h"

// Repairs a game after it was loaded: each patch once on a device, in whichever mode is played first.
namespace Game::Models::Persistence::Patches {

struct IPersistencePatch {
  virtual ~IPersistencePatch() = default;
  // Of the app that brought it.
  virtual MvUtils::AppVersion::Version Version() const = 0;
  virtual void ApplyPatch() = 0;
};

class APersistencePatch : public Implements<IPersistencePatch> {
 public:
  MvUtils::AppVersion::Version Version() const final { return version_; }

 protected:
  explicit APersistencePatch(std::string_view version)
      : version_(MvUtils::AppVersion::Version::FromString(version)) {}

 private:
  MvUtils::AppVersion::Version version_;
};

class PersistencePatcher {
 public:
  // Holds the version of the last patch that was applied.
  static constexpr const char* AppVersionPatchKey = "AppVersionPatchKey";

  INJECT(PersistencePatcher(std::vector<IPersistencePatch*> patches,
                            MvUtils::PlayerPrefs::IPlayerPrefsManager& playerPrefs))
      : patches_(std::move(patches)), playerPrefs_(playerPrefs) {}

  // Those that are newer than the last, the oldest first. An error in one stops the rest.
  void ApplyAllPatches();

 private:
  std::vector<IPersistencePatch*> patches_;
  MvUtils::PlayerPrefs::IPlayerPrefsManager& playerPrefs_;
};

}  // namespace Game::Models::Persistence::Patches
