#pragma once

#include <memory>

#include "analytics/client/client_base.h"
#include "analytics/client/settings.h"
#include "engine/device/routines.h"

namespace Plugins::MvAnalytics {

struct UserParams;

namespace Impl {

// The client that speaks to a server. It starts as soon as it is created, since the splash calls it before
// any component's start, and ends its session when the app quits or its object goes.
class MvAnalytics final : public AClient {
 public:
  MvAuthModel Auth;
  MvConfigModel Config;

  MvAnalytics();
  ~MvAnalytics() override;

  // The client that started last; null before the first, and once it has gone.
  static MvAnalytics* Instance();

  const UserParams& GetUserParams();
  // For a caller that has no object of its own: the routine outlasts scenes, and ends with the client.
  engine::RunningRoutine StartRoutine(engine::Routine routine);

  void OnCreated() override;
  void OnEnabled() override { SubscribeToLog(); }
  void OnUpdate() override;
  void OnDisabled() override { logListening_.reset(); }
  void OnDestroyed() override { End(); }
  void OnApplicationFocus(bool focused) override { focused ? SubscribeToLog() : HandleAppPauseOrFocus(); }
  void OnApplicationPause(bool paused) override { paused ? HandleAppPauseOrFocus() : SubscribeToLog(); }
  void OnApplicationQuit() override { End(); }

  RECORD(MvAnalytics, (Auth), (Config))

 private:
  struct Parts;

  // An InvalidOperationError before the client is created, as in a template.
  Parts& parts();
  ServiceSet services() override;
  bool IsRunning() const;
  void SubscribeToLog();
  void HandleAppPauseOrFocus();
  void End();

  std::unique_ptr<Parts> parts_;
  types::Log::Listening logListening_;
};

}  // namespace Impl
}  // namespace Plugins::MvAnalytics
