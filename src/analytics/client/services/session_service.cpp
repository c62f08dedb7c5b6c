/*
 * Reports the life of a session: its begin, its extensions and its end. A begin is prepared at
 * once but held back while the phone's public address is looked up, and it is posted when the
 * answer comes or when the session ends first. A timer checked in each frame then decides between
 * extending and ending, by the time of the last touch. The waiting begin and the next tick are the
 * state that ties these steps together.
 */
#include "analytics/client/services/session_service.h"

#include "analytics/device_report.h"
#include "analytics/identifiers.h"
#include "engine/device/device.h"
#include "monetization/external_addresses.h"
#include "rx/scheduler.h"
#include "types/log.h"
#include "types/trim.h"
#include "web/address.h"

namespace Plugins::MvAnalytics::Services::Impls::Actual {
namespace {

// Takes the address's place in the path when none is known.
constexpr const char* NoPublicAddress = "-";
// So long the begin waits for the phone's address. An app that is killed meanwhile never tells of it.
constexpr double AddressSeconds = 5;

// It becomes part of a path, so nothing else that the echo service may say is taken.
std::string PublicAddressIn(const MvResponse& echo) {
  // The view points into the answer's text, so an accepted address is copied before it is
  // returned.
  const std::string_view address = types::Trim(echo.Data);
  return echo.IsSuccess() && web::IsIpAddress(address) ? std::string(address) : NoPublicAddress;
}

MvSessionModel SessionNow() {
  return {.Timestamp = TimestampNow(),
          .Metrics = MvMetricModel::Metrics(),
          .RuntimePlatform = DeviceReport::RuntimePlatform()};
}

engine::Clock& Clock() { return engine::Device::Current().clock(); }

}  // namespace

SessionMvService::SessionMvService(const MvConfigModel& configModel, const IMvUtils& mvUtils,
                                   RequestMvHelper& requestMvHelper,
                                   EventNumberInSameSessionHelper& eventNumbers, std::string androidId)
    : configModel_(configModel),
      mvUtils_(mvUtils),
      requestMvHelper_(requestMvHelper),
      eventNumbers_(eventNumbers),
      androidId_(std::move(androidId)) {}

void SessionMvService::ExecuteBeginSession() {
  // First of all, so that the stored requests carry it.
  const std::optional<std::int64_t> storedUid = UserUidHelper::GetUserUid();
  if (storedUid) userParams_.UserUid = storedUid;

  requestMvHelper_.ProcessQueue();
  FirstLaunchAppHelper::Process();
  isSessionInitiated_ = true;
  eventNumbers_.RemoveAllEvents();
  // A timer that survived ExecuteEndSession(false) still has its next tick set and goes on, so it
  // is not restarted here.
  if (!configModel_.EnableManualSessionHandling && !nextTick_) InitSessionTimer();

  MvSessionModel session = SessionNow();
  session.AndroidId = androidId_;
  // The body is made now, so its timestamp is that of the begin and not of the later post. The
  // user id from the answer is to be saved only if none was stored.
  const auto begin = std::make_shared<const Begin>(CompactJson(session), !storedUid);
  waitingBegin_ = begin;
  const std::string& echoUrl = ExternalAddresses::Current().ipEcho;
  if (echoUrl.empty()) return PostBegin(NoPublicAddress);
  // The pointer identifies this begin. If it was posted meanwhile, or a newer one is waiting, the
  // late echo is ignored.
  requestMvHelper_.GetTaskAsync(echoUrl, {.withMvParams = false, .timeLimitSeconds = AddressSeconds},
                                [=, this](const MvResponse& echo) {
                                  if (waitingBegin_ == begin) PostBegin(PublicAddressIn(echo));
                                });
}

void SessionMvService::PostBegin(const std::string& publicAddress, const std::function<void()>& answered) {
  // Needs a waiting begin, since its body is read below. Taking it out first keeps the echo from
  // posting it a second time.
  const auto begin = std::exchange(waitingBegin_, nullptr);
  requestMvHelper_.PostTaskAsync(mvUtils_.GetSessionInputUrl() + "/begin/" + publicAddress, begin->body,
                                 {.addToRequestQueue = true}, [=, this](const MvResponse& answer) {
                                   // An empty answer leaves the parameters alone, yet the callback
                                   // still runs, so an end that waits for it is not lost.
                                   if (!answer.Data.empty()) TakeUserParams(answer.Data, begin->savesUid);
                                   if (answered) answered();
                                 });
}

void SessionMvService::TakeUserParams(const std::string& answer, bool savesUid) {
  try {
    // If reading fails, the assignment never happens and the former parameters stay.
    userParams_ = ReadJsonObject<UserParams>(answer);
  } catch (const types::FormatError&) {
    return types::Log::Warning("[SessionMvService] The answer to the session's begin cannot be read");
  }
  if (savesUid && userParams_.UserUid) UserUidHelper::SaveUserUid(*userParams_.UserUid);
}

void SessionMvService::ExecuteEndSession(bool disposeTimer) {
  requestMvHelper_.ProcessQueue();
  isSessionInitiated_ = false;
  eventNumbers_.RemoveAllEvents();
  // Without a next tick, the next touch can begin a session in UpdateInputTime.
  if (disposeTimer) {
    sessionTimer_.Clear();
    nextTick_.reset();
  }
  // The body is made here, so an end that waits for its begin still tells the time at which the
  // session ended.
  const auto postEnd = [this, body = CompactJson(SessionNow())] {
    requestMvHelper_.PostTaskAsync(mvUtils_.GetSessionInputUrl() + "/end", body, {.addToRequestQueue = true});
  };
  // Side by side, the end could arrive before the begin. It does not wait where a new device id ends the
  // session, since it would carry that one.
  if (waitingBegin_ && disposeTimer) return PostBegin(NoPublicAddress, postEnd);
  // The begin is handed over first, and the end follows without waiting for its answer.
  if (waitingBegin_) PostBegin(NoPublicAddress);
  postEnd();
}

void SessionMvService::ExtendSession() {
  requestMvHelper_.PostTaskAsync(mvUtils_.GetSessionInputUrl() + "/extend",
                                 CompactJson(MvSessionModel{.Timestamp = TimestampNow()}), {});
}

void SessionMvService::UpdateInputTime() {
  lastInputTime_ = Clock().Now();
  if (!isSessionInitiated_ && !nextTick_) ExecuteBeginSession();
}

// The scheduler's own timers would stand still with the time scale.
void SessionMvService::InitSessionTimer() {
  nextTick_ = Clock().unscaledTime() + configModel_.SessionDuration;
  sessionTimer_.Set(engine::Device::Current().scheduler().EveryFrame([this, &clock = Clock()] {
    // A frame that falls short of the deadline by no more than the rounding counts as having
    // reached it.
    if (clock.unscaledTime() + rx::TimeRounding < *nextTick_) return;
    // Counted from this frame and not from the old deadline, so a long pause brings one tick and
    // not a burst.
    nextTick_ = clock.unscaledTime() + configModel_.SessionDuration;
    SessionTimerOnElapsedAsync();
  }));
}

void SessionMvService::SessionTimerOnElapsedAsync() {
  requestMvHelper_.ProcessQueue();
  // The timer can outlive a session; such a tick still sends the stored requests.
  if (!isSessionInitiated_) return;
  // Idleness is tested at ticks alone. With a duration of 60 and the last touch one second after a
  // tick, the next tick sees 59 seconds and extends, and the one after sees 119 and ends.
  if ((Clock().Now() - lastInputTime_).TotalSeconds() >= configModel_.SessionDuration)
    ExecuteEndSession(true);
  else
    ExtendSession();
}

}  // namespace Plugins::MvAnalytics::Services::Impls::Actual
