/*
 * Answers questions about time and version from the current device, and keeps the running version
 * and the time of the first start in the player prefs. Version texts pass through one parser,
 * whether they come from the device or from the prefs. The services that write to the prefs finish
 * with a Save.
 */
#include "core/utils/device/start_services.h"

#include "engine/device/device.h"
#include "types/log.h"

namespace MvUtils::DateTimeService::Impl {

types::DateTime DateTimeService::UtcNow() { return engine::Device::Current().clock().UtcNow(); }
types::DateTime DateTimeService::Now() { return engine::Device::Current().clock().Now(); }

}  // namespace MvUtils::DateTimeService::Impl

namespace MvUtils::AppVersion {

Version Version::FromString(std::string_view text) {
  Version version;
  int* const numbers[] = {&version.major, &version.minor, &version.patch};
  const auto parts = types::Split(text, '.');
  try {
    // Missing parts keep their defaults, and parts past the third are not even parsed: "1.2" sets
    // major and minor, and "1.2.3.x" gives 1.2.3 without an error.
    for (std::size_t i = 0; i < std::min(parts.size(), std::size(numbers)); ++i) {
      *numbers[i] = types::ParseInt(parts[i]);
    }
  } catch (const types::FormatError&) {
    // StoredVersion catches this type, so a parse error that left here unconverted would get past
    // it.
    throw types::ArgumentError("version " + std::string(text) + " has wrong format");
  }
  return version;
}

std::string Version::ToString() const { return types::Format("{0}.{1}.{2}", major, minor, patch); }

Version StoredVersion(PlayerPrefs::IPlayerPrefsManager& prefs, const std::string& key) {
  try {
    return Version::FromString(prefs.GetValue<std::string>(key, "0.0.0"));
  } catch (const types::ArgumentError& error) {
    types::Log::Warning(types::Format("[AppVersion] {0} is damaged: {1}", key, std::string(error.what())));
    // Without the key, the next read falls back to "0.0.0" instead of failing on the same text
    // again.
    prefs.DeleteKey(key);
    return {};
  }
}

namespace Impl {

constexpr const char* AppVersionKey = "AppVersion";

AppVersionService::AppVersionService(PlayerPrefs::IPlayerPrefsManager& playerPrefs)
    : playerPrefs_(playerPrefs) {}

void AppVersionService::Initialize() {
  // Overwrites what the previous run stored, so code that compares the two versions has to read
  // the key before this runs.
  playerPrefs_.SetValue(AppVersionKey, engine::Device::Current().settings().appVersion);
  playerPrefs_.Save();
}

Version AppVersionService::GetVersion() {
  return Version::FromString(engine::Device::Current().settings().appVersion);
}

}  // namespace Impl
}  // namespace MvUtils::AppVersion

namespace MvUtils::FirstStartService::Impl {

constexpr const char* FirstStartKey = "Game.FirstStartTs";
constexpr const char* FirstStartTimeKey = "Game.FirstStartTimeTs";

FirstStartService::FirstStartService(PlayerPrefs::IPlayerPrefsManager& prefsManager,
                                     DateTimeService::IDateTimeService& dateTimeService)
    : prefsManager_(prefsManager), dateTimeService_(dateTimeService) {}

void FirstStartService::SaveFirstStart(const std::function<void()>& firstStartAction) {
  // The presence of the key decides, not its value: the first start stores true, and later ones
  // store false under the same key.
  const bool isFirst = !prefsManager_.HasKey(FirstStartKey);
  prefsManager_.SetValue(FirstStartKey, isFirst);
  if (isFirst) {
    // Runs before the time is stored, so on a fresh device GetFirstStartTimeUtc still gives
    // nothing within the action.
    if (firstStartAction) firstStartAction();
    prefsManager_.SetValue(FirstStartTimeKey, dateTimeService_.UtcNow().ToUnixMilliseconds());
  }
  prefsManager_.Save();
}

std::optional<types::DateTime> FirstStartService::GetFirstStartTimeUtc() {
  if (!prefsManager_.HasKey(FirstStartTimeKey)) return std::nullopt;
  // Only a found time is cached. While the key is absent, each call looks again, so a time saved
  // later is still picked up.
  if (!firstTimeUtc_) {
    firstTimeUtc_ =
        types::DateTime::FromUnixMilliseconds(prefsManager_.GetValue<std::int64_t>(FirstStartTimeKey));
  }
  return firstTimeUtc_;
}

}  // namespace MvUtils::FirstStartService::Impl
