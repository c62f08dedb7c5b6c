/*
 * Runs the life of the client that talks to a server. OnCreated builds the services as one Parts
 * object and starts them, frame updates tell the session about input, and a pause or a loss of
 * focus sends what was recorded. IsRunning holds from creation until End closes the database, and
 * the steps in between check it first. The log is listened to only while the client is enabled and
 * in front, and its entries go to the crash reports.
 */
#include "analytics/client/client.h"

#include "analytics/client/input_observer.h"
#include "analytics/client/services/event_services.h"
#include "analytics/client/services/optional_parameters.h"
#include "analytics/client/services/reporting_services.h"
#include "analytics/client/services/session_service.h"
#include "analytics/identifiers.h"
#include "web/address.h"

namespace Plugins::MvAnalytics::Impl {

using namespace Services;
using namespace Services::Impls::Actual;

namespace {

// So long the end of the app waits for requests that are under way.
constexpr double QuitWaitSeconds = 2;

// Held as a part of the device, where OnCreated writes it and Instance reads it. A client created
// later takes the place of an earlier one.
struct LatestClient {
  engine::Handle<MvAnalytics> client;
};

class MvUtils final : public IMvUtils {
 public:
  explicit MvUtils(MvAnalytics& client) : client_(client) {}

  std::string GetUniqueDeviceId() const override { return engine::Device::Current().settings().deviceId; }

  std::string GetCrushInputUrl() const override {
    // Without a configured path the result is an empty string and not the bare server address.
    const std::string& path = client_.Auth.CrashReportPath;
    return path.empty() ? std::string() : UrlOf(path);
  }

  types::ValueMap GetBaseParams() const override {
    // An unknown uid is written as "-": user 42 without a location gives "42" for user_uid and "-"
    // for location_uid.
    const auto textOf = [](std::optional<std::int64_t> uid) { return uid ? std::to_string(*uid) : "-"; };
    const UserParams& user = client_.GetUserParams();
    return {{"device_id", client_.Device().DeviceId()},
            {"user_uid", textOf(user.UserUid)},
            {"location_uid", textOf(user.LocationUid)}};
  }

  types::ValueMap GetAppKeyAndDeviceIdParams() const override {
    return {{"device_id", client_.Device().DeviceId()}};
  }

 private:
  std::string UrlOf(std::string_view path) const override {
    return web::Below(client_.Initialization().ServerUrl(), path);
  }

  MvAnalytics& client_;
};

}  // namespace

// Members are built in the order in which they stand, and later ones take references to earlier
// ones, so a service has to stay below all that it is given. During this construction the client's
// parts_ is still null: a constructor here that asked utils for the base parameters would get the
// error from parts(). The service members carry the names that ServiceSet::Of reads.
struct MvAnalytics::Parts {
  explicit Parts(MvAnalytics& client) : config(client.Config), utils(client) {}

  const MvConfigModel& config;
  MvUtils utils;
  LocalStore store;
  RequestMvHelper requests{config, utils, store.requests};

  OptionalParametersMvService optionalParameters;
  InitializationMvService initialization;
  SessionMvService sessions{config, utils, requests, store.eventNumbers, AndroidIdHelper::GetAndroidId()};
  CrushReportsMvService crushReports{utils, requests, config};
  EventMvService events{config, utils, requests, store};
  DeviceIdMvService device{utils, sessions, events};
  RemoteConfigMvService remoteConfigs{utils, requests, store.configDao};
  StarRatingMvService starRating{events};
  UserDetailsMvService userDetails{utils, requests};
  ViewMvService views{events};
  BalanceMvService balance{utils, requests};
  ThirdPartyIdMvService thirdParty{utils, requests};
  std::unique_ptr<IInputObserver> inputObserver = InputObserverResolver::Resolve();
};

// Constructor and destructor are defined here because the unique_ptr can destroy Parts only where
// that type is complete.
MvAnalytics::MvAnalytics() = default;
MvAnalytics::~MvAnalytics() = default;

MvAnalytics* MvAnalytics::Instance() { return engine::Device::Current().Part<LatestClient>().client.Get(); }

MvAnalytics::Parts& MvAnalytics::parts() {
  if (!parts_) throw types::InvalidOperationError("[MvAnalytics] The client has not started");
  return *parts_;
}

AClient::ServiceSet MvAnalytics::services() { return ServiceSet::Of(parts()); }

const UserParams& MvAnalytics::GetUserParams() { return parts().sessions.GetUserParams(); }

engine::RunningRoutine MvAnalytics::StartRoutine(engine::Routine routine) {
  return engine::Device::Current().routines().Start(*this, std::move(routine));
}

void MvAnalytics::OnCreated() {
  engine::Device::Current().Part<LatestClient>().client = this;
  // Has to come before the calls below, since Initialization() and Device() reach their services
  // through parts(), which throws while parts_ is null.
  parts_ = std::make_unique<Parts>(*this);
  Initialization().Begin(Auth.ServerUrl);
  Device().InitDeviceId();
  Initialization().SetDefaults(Config, parts_->sessions);
}

// False again after End, although parts_ stays: the services can still be reached then, but the
// steps that check this do nothing.
bool MvAnalytics::IsRunning() const { return parts_ && parts_->store.database.IsOpen(); }

void MvAnalytics::OnUpdate() {
  if (IsRunning() && parts_->inputObserver->HasInput()) parts_->sessions.UpdateInputTime();
}

void MvAnalytics::SubscribeToLog() {
  // Enabling, gaining focus and the end of a pause can each lead here, so a listening that is
  // still alive is kept and entries are not reported twice.
  if (logListening_.use_count() > 0 || !IsRunning()) return;
  logListening_ = types::Log::ListenToThisThread([this](const types::LogEntry& entry) {
    CrushReports().LogCallback(entry.message, entry.stackTrace, entry.kind);
  });
}

void MvAnalytics::HandleAppPauseOrFocus() {
  logListening_.reset();
  // A pause and a loss of focus that come together lead here twice, and each time the recorded
  // events are reported.
  if (IsRunning() && parts_->sessions.IsSessionInitiated()) ReportAll();
}

void MvAnalytics::End() {
  // Quitting and destruction both call this. The second call finds the database closed and
  // returns.
  if (!IsRunning()) return;
  logListening_.reset();
  // Under manual session handling neither the reports nor the end of the session are sent from
  // here, but the requests are still finished and the database is still closed.
  if (parts_->sessions.IsSessionInitiated() && !Config.EnableManualSessionHandling) {
    // Reports go first, so that the recorded events are handed over before their session ends.
    ReportAll();
    parts_->sessions.ExecuteEndSession(true);
  }
  // Before the database closes, so that what does not get through can still be kept.
  parts_->requests.Finish(QuitWaitSeconds);
  parts_->store.database.Close();
}

}  // namespace Plugins::MvAnalytics::Impl
