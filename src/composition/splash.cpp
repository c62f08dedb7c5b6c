/*
 * Fills the two labels of the splash view and takes the game from its first scene into loading.
 * Outside the editor the manager asks the analytics kit for a device ID and starts a timer;
 * whichever comes first, answer or timeout, calls LoadGame. That ends the wait before it loads, so
 * the slower of the two can't load the game again.
 */
#include "composition/splash.h"

#include "core/utils/device/platform.h"
#include "engine/device/device.h"
#include "rx/scheduler.h"
#include "types/log.h"

namespace Splash {

using DeviceId = kits::IYandexAppMetrica::DeviceId;
using Plugins::MvAnalytics::IMvAnalytics;
using types::Log;

namespace {

// An error is logged and nothing reaches the analytics client. The caller goes on to LoadGame
// either way, so a failed request doesn't have to wait for the timeout.
void HandOn(const DeviceId& answer, IMvAnalytics& analytics) {
  if (answer.error) return Log::Error("[SplashManager] RequestAppMetricaDeviceID error: " + *answer.error);
  Log::Info("[SplashManager] AppMetricaDeviceID: " + answer.id);
  analytics.ThirdParty().SetAppmetricaDeviceId(answer.id);
}

}  // namespace

void SplashView::OnCreated() {
  const engine::DeviceSettings& device = engine::Device::Current().settings();
  TextVersion->text("App version:" + device.appVersion);
  Id->text("ID: " + device.deviceId);
}

SplashManager::SplashManager(MvUtils::FirstStartService::IFirstStartService& firstStartService,
                             ISceneLoadingManager& sceneLoadingManager, kits::IYandexAppMetrica& appMetrica,
                             IMvAnalytics& analytics, float deviceIdTimeout)
    : firstStartService_(firstStartService),
      sceneLoadingManager_(sceneLoadingManager),
      appMetrica_(appMetrica),
      analytics_(analytics),
      deviceIdTimeout_(deviceIdTimeout) {}

void SplashManager::Initialize() {
  firstStartService_.SaveFirstStart([this] { appMetrica_.ReportEvent("FirstAppLaunch"); });
  if (Utils::PlatformUtils::IsEditor())
    LoadGame();
  else
    RequestDeviceId();
}

void SplashManager::RequestDeviceId() {
  rx::Scheduler& scheduler = engine::Device::Current().scheduler();
  // Serves as a token: only waiting_ owns it beyond a call, and the answer gets a weak copy.
  // Resetting waiting_ makes lock() return null, so the answer never follows a pointer to a
  // manager that has stopped waiting.
  waiting_ = std::make_shared<SplashManager*>(this);
  timeout_.Set(scheduler.After(deviceIdTimeout_, [this] {
    Log::Warning("[SplashManager] RequestAppMetricaDeviceID has not answered; going on without it");
    LoadGame();
  }));

  // An answer that comes after the splash has gone still counts, as long as the project's services are there.
  const auto onAnswer = [project = inject::ProjectContext::FindOrMake().container()->weak_from_this(),
                         &analytics = analytics_, waiting = std::weak_ptr(waiting_)](const DeviceId& answer) {
    // Comes before HandOn because analytics is held by plain reference.
    if (project.expired()) return;
    HandOn(answer, analytics);
    if (const auto manager = waiting.lock()) (*manager)->LoadGame();
  };
  // The kit's callback only posts the answer, so the work runs on the scheduler. The handler is
  // copied, as this method may have returned by then.
  appMetrica_.RequestAppMetricaDeviceID(
      [&scheduler, onAnswer](const DeviceId& answer) { scheduler.Post([=] { onAnswer(answer); }); });
}

// Dispose calls this too, so neither the timer nor an answer loads the game for a disposed
// manager.
void SplashManager::StopWaiting() {
  timeout_.Clear();
  waiting_.reset();
}

void SplashManager::LoadGame() {
  StopWaiting();
  sceneLoadingManager_.LoadGameFromSplash();
}

void SplashInstaller::InstallBindings(inject::Container& container) {
  container.BindSelfAndInterfaces<SplashManager>().WithArguments(deviceIdTimeout).Single().NonLazy();
}

}  // namespace Splash
