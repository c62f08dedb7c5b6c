/*
 * Makes the device classes known to the engine and binds the push token and review parts for
 * injection.
 */
#include "monetization/device/registration.h"

#include "engine/objects/messages.h"
#include "inject/signal_bus.h"
#include "monetization/device/push_token.h"
#include "monetization/device/rate_us.h"
#include "monetization/external_addresses.h"
#include "windows/binding.h"

namespace Modules::Monetization::Device {

using namespace AppReview;

void RegisterClasses() {
  engine::RegisterAsset<ExternalAddresses>();
  // The text is the name by which the message finds the method, so it must match what the sender
  // uses.
  engine::RegisterMessage("OnTokenResult", &Notifications::AndroidBridge::OnTokenResult);
  SimpleUi::RegisterView<RateUsController, RateUsView>();
  RegisterAppReview();
  RegisterLocalNotifications();
}

void BindPushToken(inject::Container& container) {
  // One instance means one bridge object and one stored token callback.
  container.BindInterfaces<Notifications::ProxyNotificationsService>().Single();
}

void BindRateUsWindow(inject::Container& container) {
  container.signals().Declare<SignalOpenRateUsWindow, SignalRateUsState>();
  // Bound by its own type as well, since the rate controller opens it as RateUsWindow.
  container.BindSelfAndInterfaces<RateUsWindow>().Single();
}

void BindReviewLauncher(inject::Container& container) {
  container.BindInterfaces<ReviewLauncherManager>().Single();
}

}  // namespace Modules::Monetization::Device
