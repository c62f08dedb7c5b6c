/*
 * Keeps the user's uid and a first-launch mark in the device's preferences, and reads the Android
 * id from the system settings. The answer about the first launch is worked out once by Process and
 * then held in a device part, so Process has to run before IsFirstLaunchApp is asked.
 */
#include "analytics/identifiers.h"

#include "engine/device/device.h"
#include "engine/device/phone.h"
#include "engine/device/prefs.h"
#include "types/log.h"
#include "types/text.h"

namespace Plugins::MvAnalytics {
namespace {

constexpr std::string_view UserUidKey = "MvAnalytics.UserUid";
constexpr std::string_view FirstAppLaunchKey = "MvAnalytics.FirstAppLaunch";

struct FirstLaunch {
  std::optional<bool> isFirst;
};

engine::Prefs& Prefs() { return engine::Device::Current().prefs(); }
std::optional<bool>& IsFirst() { return engine::Device::Current().Part<FirstLaunch>().isFirst; }

}  // namespace

std::optional<std::int64_t> UserUidHelper::GetUserUid() {
  if (!Prefs().Has(UserUidKey)) return {};
  try {
    return types::ParseInteger(Prefs().GetText(UserUidKey));
  } catch (const types::FormatError&) {
    types::Log::Warning("[UserUidHelper] The stored user uid is damaged and is forgotten");
    // With the key gone, the next call returns at the check above and does not parse and warn
    // again.
    Prefs().Delete(UserUidKey);
    return {};
  }
}

void UserUidHelper::SaveUserUid(std::int64_t value) {
  Prefs().SetText(UserUidKey, std::to_string(value));
  Prefs().Save();
}

void FirstLaunchAppHelper::Process() {
  // The key's presence decides, not its value: the first run finds none and stores 1, later runs
  // find it and store 0. A second Process in the same run would therefore turn the answer to
  // false.
  const bool isFirst = !Prefs().Has(FirstAppLaunchKey);
  Prefs().SetInt(FirstAppLaunchKey, isFirst ? 1 : 0);
  Prefs().Save();
  IsFirst() = isFirst;
}

bool FirstLaunchAppHelper::IsFirstLaunchApp() {
  // An empty optional means that Process has not run, which is not the same as a stored false.
  if (!IsFirst())
    throw types::InvalidOperationError("FirstLaunchAppHelper.Process should be called when session begins");
  return *IsFirst();
}

std::string AndroidIdHelper::GetAndroidId() {
  std::string id = engine::Device::Current().phone().android().SecureSetting("android_id");
  types::Log::Info("[AndroidIdHelper] AndroidId: " + id);
  return id;
}

}  // namespace Plugins::MvAnalytics
