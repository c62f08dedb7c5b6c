#pragma once

#include <optional>
#include <string_view>

#include "core/utils/device/app_version.h"
#include "core/utils/device/first_start_service.h"
#include "core/utils/time/date_time_service.h"

// In the place of what the phone knows and keeps. A text that cannot be read raises its parser's error and
// changes nothing.
namespace Tests::Helpers::Mock {

// Begins with the version of the device's app.
class AppVersionService final : public Implements<MvUtils::AppVersion::IAppVersionService> {
 public:
  AppVersionService() { SetVersion(engine::Device::Current().settings().appVersion); }

  void SetVersion(std::string_view text) { version_ = MvUtils::AppVersion::Version::FromString(text); }
  MvUtils::AppVersion::Version GetVersion() override { return version_; }

 private:
  MvUtils::AppVersion::Version version_;
};

// A clock that stands still. What is given as a text is taken to UTC.
class DateTimeService final : public Implements<MvUtils::DateTimeService::IDateTimeService> {
 public:
  types::DateTime utcNow;
  types::DateTime now;

  DateTimeService() = default;
  DateTimeService(std::string_view utcNowText, std::string_view nowText) {
    SetUtcNow(utcNowText);
    SetNow(nowText);
  }

  void SetUtcNow(std::string_view text) { utcNow = types::DateTime::Parse(text).ToUtc(); }
  void SetNow(std::string_view text) { now = types::DateTime::Parse(text).ToUtc(); }
  types::DateTime UtcNow() override { return utcNow; }
  types::DateTime Now() override { return now; }
};

// Every start is the first.
class FirstStartService final : public Implements<MvUtils::FirstStartService::IFirstStartService> {
 public:
  void SetFirstStartTimeUtc(types::DateTime time) { firstStartTimeUtc_ = time; }
  void SetFirstStartTimeUtc(std::string_view text) { firstStartTimeUtc_ = types::DateTime::Parse(text); }

  void SaveFirstStart(const std::function<void()>& firstStartAction) override {
    if (firstStartAction) firstStartAction();
  }
  std::optional<types::DateTime> GetFirstStartTimeUtc() override { return firstStartTimeUtc_; }

 private:
  std::optional<types::DateTime> firstStartTimeUtc_;
};

}  // namespace Tests::Helpers::Mock
