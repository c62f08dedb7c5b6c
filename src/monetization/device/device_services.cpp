// The small services of the project that speak to the phone or the web.

#include <optional>
#include <utility>

#include "core/utils/storage/player_prefs.h"
#include "core/utils/time/date_time_service.h"
#include "engine/device/phone.h"
#include "inject/container.h"
#include "monetization/device/geo_location_service.h"
#include "monetization/device/registration.h"
#include "monetization/device/web_requester.h"
#include "monetization/external_addresses.h"
#include "monetization/mail_service.h"
#include "monetization/vibration_service.h"
#include "types/log.h"

namespace MvUtils {
namespace {

using DateTimeService::IDateTimeService;
using GeoLocation::LocationVo;
using PlayerPrefs::IPlayerPrefsManager;

// The setting is read from the preferences once and then kept. The setter updates both places, but
// a change written to the preferences by other code after the first read goes unnoticed here.
class VibrationService final : public Implements<Vibration::IVibrationService> {
 public:
  INJECT(VibrationService(IPlayerPrefsManager& prefs)) : prefs_(prefs) {}

  bool Enabled() override {
    // Empty until somebody asks. With nothing stored, vibration counts as on.
    if (!enabled_) enabled_ = prefs_.GetValue(Key(), true);
    return *enabled_;
  }

  void Enabled(bool enabled) override {
    prefs_.SetValue(Key(), enabled);
    enabled_ = enabled;
  }

  void Vibrate() override {
    if (Enabled()) engine::Device::Current().phone().Vibrate();
  }

 private:
  static std::string Key() { return PlayerPrefs::Value(PlayerPrefs::PlayerPrefsKeys::VibrationOn); }

  IPlayerPrefsManager& prefs_;
  std::optional<bool> enabled_;
};

class GeoLocationService final : public Implements<GeoLocation::IGeoLocationService> {
 public:
  struct Settings {
    // For so long an answer is used again.
    std::int64_t HoursUpdateInterval;
  };

  INJECT(GeoLocationService(IPlayerPrefsManager& prefs,
                            std::shared_ptr<Web::IWebRequester<LocationVo>> requester,
                            IDateTimeService& dateTimeService, Settings settings))
      : prefs_(prefs),
        requester_(std::move(requester)),
        dateTimeService_(dateTimeService),
        settings_(settings) {}

  // Tries the stored answer first and the web second. With a recent answer or without an address,
  // the callback runs before this returns.
  void RetrieveLocation(std::function<void(const LocationVo&)> callback,
                        std::function<void()> error) override {
    const std::optional<LocationVo> stored = Stored();
    // With 24 hours the limit lies 86400 seconds back. At time 1000000 an answer stamped 913600 is
    // still used, while one stamped 913599 is asked for again.
    if (stored && stored->TimestampSec >= Now() - settings_.HoursUpdateInterval * 3600) {
      if (callback) callback(*stored);
      return;
    }
    const std::string& address = ExternalAddresses::Current().geoLocation;
    if (address.empty()) {
      if (error) error();
      return;
    }
    // Both callbacks are copied because they are needed after this returns. The service is held by
    // a bare pointer and must still be alive when the answer comes.
    requester_->Get(address, [this, callback, error](const Web::WebResponse<LocationVo>& response) {
      if (response.Value) {
        const LocationVo location = Store(*response.Value);
        if (callback) callback(location);
      } else {
        // A request can succeed and yet bring no value; the log then gives its own reason instead
        // of the response's error.
        types::Log::Error("[GeoLocationService] Retrieve location: " +
                          (response.IsSuccess() ? "The answer is empty" : response.Error));
        if (error) error();
      }
    });
  }

 private:
  static constexpr const char* Key = "GeoLoc";

  std::int64_t Now() { return dateTimeService_.UtcNow().ToUnixSeconds(); }

  // A damaged one counts as none.
  std::optional<LocationVo> Stored() {
    if (!prefs_.HasKey(Key)) return std::nullopt;
    try {
      // The optional lets a stored null be read as no answer. After damaged text the web is asked
      // again, and a good answer overwrites it.
      return io::FromJson<std::optional<LocationVo>>(prefs_.GetValue<std::string>(Key));
    } catch (const types::Error&) {
      return std::nullopt;
    }
  }

  LocationVo Store(LocationVo location) {
    // The stamp comes from the same clock that later measures the age, and replaces whatever the
    // answer carried.
    location.TimestampSec = Now();
    prefs_.SetValue(Key, io::ToJson(location));
    prefs_.Save();
    return location;
  }

  IPlayerPrefsManager& prefs_;
  std::shared_ptr<Web::IWebRequester<LocationVo>> requester_;
  IDateTimeService& dateTimeService_;
  Settings settings_;
};

}  // namespace

namespace MailService {
namespace {

class MailService final : public Implements<IMailService> {
 public:
  void Open(const Mail& mail) override {
    using types::EscapeUrl;
    // Each part is escaped by itself, so that an & in the subject or body stays text and does not
    // begin another field.
    engine::Device::Current().phone().OpenUrl("mailto:" + EscapeUrl(mail.Email) + "?subject=" +
                                              EscapeUrl(mail.Subject) + "&body=" + EscapeUrl(mail.Body));
  }
};

}  // namespace
}  // namespace MailService
}  // namespace MvUtils

void Modules::Monetization::Device::BindPhoneAndWeb(inject::Container& container) {
  using namespace MvUtils;
  container.BindSelfAndInterfaces<VibrationService>().Single();
  // The settings are given here by hand, as the constructor's last argument; the container finds
  // the others.
  container.BindInterfaces<GeoLocationService>()
      .WithArguments(GeoLocationService::Settings{.HoursUpdateInterval = 24})
      .Single();
  container.BindSelfAndInterfaces<Web::WebRequester<LocationVo>, Web::WebRequester<std::string>>()
      .Transient();
  container.BindSelfAndInterfaces<MailService::MailService>().Single();
}
