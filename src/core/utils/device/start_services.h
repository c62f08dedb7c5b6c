/*
 * Gives callers the device's time, the running version and the moment of the first start behind
 * interfaces. The version service and the first start service write to the same player prefs, and
 * the latter takes its time from the date service. Initialize stores the version, whereas a first
 * start is recorded only through SaveFirstStart.
 */
#pragma once

#include <optional>

#include "core/utils/device/app_version.h"
#include "core/utils/device/first_start_service.h"
#include "core/utils/storage/player_prefs.h"
#include "core/utils/time/date_time_service.h"
#include "inject/service.h"

namespace MvUtils::DateTimeService::Impl {

class DateTimeService final : public Implements<IDateTimeService> {
 public:
  types::DateTime UtcNow() override;
  types::DateTime Now() override;
};

}  // namespace MvUtils::DateTimeService::Impl

namespace MvUtils::AppVersion::Impl {

// Leaves the running version in the player prefs at every start.
class AppVersionService final : public Implements<IAppVersionService, inject::IInitializable> {
 public:
  INJECT(AppVersionService(PlayerPrefs::IPlayerPrefsManager& playerPrefs));

  void Initialize() override;
  // Parses the device's setting at each call rather than the stored text, so it does not depend on
  // Initialize.
  Version GetVersion() override;

 private:
  PlayerPrefs::IPlayerPrefsManager& playerPrefs_;
};

}  // namespace MvUtils::AppVersion::Impl

namespace MvUtils::FirstStartService::Impl {

class FirstStartService final : public Implements<IFirstStartService> {
 public:
  INJECT(FirstStartService(PlayerPrefs::IPlayerPrefsManager& prefsManager,
                           DateTimeService::IDateTimeService& dateTimeService));

  void SaveFirstStart(const std::function<void()>& firstStartAction) override;
  std::optional<types::DateTime> GetFirstStartTimeUtc() override;

 private:
  // Both services are held by reference and must outlive this one.
  PlayerPrefs::IPlayerPrefsManager& prefsManager_;
  DateTimeService::IDateTimeService& dateTimeService_;
  // Filled by the first successful read, not by SaveFirstStart.
  std::optional<types::DateTime> firstTimeUtc_;
};

}  // namespace MvUtils::FirstStartService::Impl
