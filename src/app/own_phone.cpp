#include "own_phone.h"

#include <fmt/format.h>

#include <chrono>
#include <cstdlib>
#include <ctime>
#include <random>
#include <string>

#include "engine/device/prefs.h"

namespace {

// In the form of the one that a new device has.
std::string DrawId() {
  std::random_device random;
  const auto word = [&] { return random() & 0xFFFF; };
  return fmt::format("{:04x}{:04x}-{:04x}-4{:03x}-{:04x}-{:04x}{:04x}{:04x}", word(), word(), word(),
                     word() & 0xFFF, 0x8000 | (word() & 0x3FFF), word(), word(), word());
}

}  // namespace

types::DateTime MachineTime() {
  const auto now = std::chrono::system_clock::now().time_since_epoch();
  return types::DateTime::FromUnixMilliseconds(
      std::chrono::duration_cast<std::chrono::milliseconds>(now).count());
}

void TakePlaceOfMachine(engine::DeviceSettings& settings) {
  tzset();  // sets timezone, which counts westwards and without summer time
  const std::time_t start = settings.startUtc.ToUnixSeconds();
  std::tm local{};
  localtime_r(&start, &local);
  settings.utcOffset = types::TimeSpan::FromSeconds(static_cast<double>(local.tm_gmtoff));
  settings.summerTime = types::TimeSpan::FromSeconds(static_cast<double>(local.tm_gmtoff + timezone));

  const char* const environment = std::getenv("LANG");
  const std::string language = std::string(environment ? environment : "").substr(0, 2);
  if (language.size() == 2 && language.find_first_of("./") == language.npos &&
      std::filesystem::exists(settings.content / "localization" / (language + ".json")))
    settings.language = language;
}

void TakeIdOfSaves(engine::Device& device) {
  // Where the analytics client looks for it, and keeps that of a run that is to be repeated.
  constexpr const char* Key = "DeviceID";
  std::string& id = device.settings().deviceId;
  std::string kept = device.prefs().GetText(Key);
  if (kept.empty() || kept == id) {
    kept = DrawId();
    device.prefs().SetText(Key, kept);
    device.prefs().Save();
  }
  id = kept;
}
