#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "analytics/client/settings.h"
#include "analytics/client/transport/request_helper.h"
#include "rx/subscription.h"

namespace Plugins::MvAnalytics::Services::Impls::Actual {

// Tells the service when a session begins, that it goes on, and when it ends. A timer extends it while the
// player touches the screen and ends it after a period without a touch; the next touch begins another.
class SessionMvService {
 public:
  SessionMvService(const MvConfigModel& configModel, const IMvUtils& mvUtils,
                   RequestMvHelper& requestMvHelper, EventNumberInSameSessionHelper& eventNumbers,
                   std::string androidId);

  bool IsSessionInitiated() const { return isSessionInitiated_; }
  const UserParams& GetUserParams() const { return userParams_; }

  // A begin, an end and every tick of the timer first send the stored requests.
  void ExecuteBeginSession();
  void ExecuteEndSession(bool disposeTimer);
  void ExtendSession();
  // In every frame with a touch.
  void UpdateInputTime();

 private:
  struct Begin {
    std::string body;
    bool savesUid;
  };

  void PostBegin(const std::string& publicAddress, const std::function<void()>& answered = nullptr);
  void TakeUserParams(const std::string& answer, bool savesUid);
  void InitSessionTimer();
  void SessionTimerOnElapsedAsync();

  const MvConfigModel& configModel_;
  const IMvUtils& mvUtils_;
  RequestMvHelper& requestMvHelper_;
  EventNumberInSameSessionHelper& eventNumbers_;
  const std::string androidId_;

  bool isSessionInitiated_ = false;
  // Until the session's public address is known.
  std::shared_ptr<const Begin> waitingBegin_;
  UserParams userParams_;
  // The beginning of time until the first touch.
  types::DateTime lastInputTime_;
  // In unscaled time; nothing while no timer runs.
  std::optional<double> nextTick_;
  rx::SerialSubscription sessionTimer_;
};

}  // namespace Plugins::MvAnalytics::Services::Impls::Actual
