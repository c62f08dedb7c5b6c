/*
 * Asks the player for consent and passes his answer on. RequestAllow sends the two possible
 * answers by signal to the dialog's controller and opens the window; a click then runs one of
 * them.
 */
#include "monetization/ads/consent.h"

#include <utility>

#include "engine/device/device.h"
#include "engine/device/phone.h"
#include "monetization/external_addresses.h"
#include "windows/window_signals.h"

namespace Libs::AdWrapper::Yodo1 {

using ConsentConstants::ConsentPassedKey;
using Game::Signals::SignalDisplayConsent;
using SimpleUi::EWindowLayer;

void Yodo1ConsentDialog::Initialize() {
  geoLocationService_.RetrieveLocation(
      [this](const MvUtils::GeoLocation::LocationVo& location) { inEu_ = location.InEu; }, nullptr);
}

void Yodo1ConsentDialog::Configure() {
  if (IsPassed()) kit_.SetGDPR(true);
}

void Yodo1ConsentDialog::RequestAllow(std::function<void()> accept, std::function<void()> refuse) {
  // The consent is saved and given to the kit before accept runs, as accept may go straight on to
  // an ad.
  const auto rememberAndAccept = [this, accept = std::move(accept)] {
    playerPrefsManager_.SetValue(ConsentPassedKey, true);
    playerPrefsManager_.Save();
    kit_.SetGDPR(true);
    if (accept) accept();
  };
  // Sent before the window opens, so that the buttons have a question to answer.
  signalBus_.Fire(SignalDisplayConsent{rememberAndAccept, std::move(refuse)});
  SimpleUi::OpenWindow<ConsentWindow>(signalBus_, EWindowLayer::Local);
}

bool Yodo1ConsentDialog::IsPassed() { return playerPrefsManager_.GetValue(ConsentPassedKey, false); }

void Yodo1ConsentDialogController::Initialize() {
  questions_.Set(signalBus_.Subscribe<SignalDisplayConsent>(
      [this](const SignalDisplayConsent& question) { question_ = question; }));
  OnClick(*View().ButtonAccept, [this] { Answer(true); });
  OnClick(*View().ButtonRefuse, [this] { Answer(false); });
  OnClick(*View().ButtonOpenPrivacy,
          [] { engine::Device::Current().phone().OpenUrl(ExternalAddresses::Current().privacyPolicy); });
}

void Yodo1ConsentDialogController::Answer(bool isAccepted) {
  // Taken out before the answer runs; a new question that the answer raises is then not wiped.
  const SignalDisplayConsent question = std::exchange(question_, {});
  SimpleUi::CloseWindow(signalBus_, *this, EWindowLayer::Local);
  if (const auto& answer = isAccepted ? question.Accept : question.Refuse) answer();
}

}  // namespace Libs::AdWrapper::Yodo1
