/*
 * Declares the consent question: the dialog that decides whether to ask, and the window, view and
 * controller that do the asking. The two sides share no pointers; SignalDisplayConsent carries the
 * callbacks from one to the other.
 */
#pragma once

#include <functional>

#include "core/signals/analytics_attributes.h"
#include "core/signals/messages.h"
#include "core/utils/storage/player_prefs.h"
#include "engine/canvas/widgets.h"
#include "kits/ad_kit.h"
#include "monetization/ads/ad_manager.h"
#include "monetization/device/geo_location_service.h"
#include "windows/window.h"

// A player in the European Union is asked before he sees his first ad.
namespace Libs::AdWrapper::Yodo1 {

namespace ConsentConstants {
// In the prefs, once he has accepted.
inline constexpr const char* ConsentPassedKey = "ConsentPassed";
}  // namespace ConsentConstants

// Lives in the project; the window that it opens belongs to the game scene.
class Yodo1ConsentDialog final : public Implements<IConsentDialog, inject::IInitializable> {
 public:
  INJECT(Yodo1ConsentDialog(kits::IAdKit& kit, MvUtils::GeoLocation::IGeoLocationService& geoLocationService,
                            MvUtils::PlayerPrefs::IPlayerPrefsManager& playerPrefsManager,
                            inject::SignalBus& signalBus))
      : kit_(kit),
        geoLocationService_(geoLocationService),
        playerPrefsManager_(playerPrefsManager),
        signalBus_(signalBus) {}

  void Initialize() override;
  // Tells the kit about a consent stored earlier. Without one the kit is told nothing here.
  void Configure() override;
  // Not while the player's location is unknown.
  bool IsRequired() override { return inEu_ == 1 && !IsPassed(); }
  // Only an acceptance is stored. After a refusal IsRequired still answers true, so the player can
  // be asked again.
  void RequestAllow(std::function<void()> accept, std::function<void()> refuse) override;

 private:
  bool IsPassed();

  kits::IAdKit& kit_;
  MvUtils::GeoLocation::IGeoLocationService& geoLocationService_;
  MvUtils::PlayerPrefs::IPlayerPrefsManager& playerPrefsManager_;
  inject::SignalBus& signalBus_;
  // Holds 0 until the location has arrived. Only the value 1 counts as inside.
  int inEu_ = 0;
};

// Holds the buttons and the names under which analytics knows them. What a click does is set by
// the controller.
class Yodo1ConsentDialogView final : public Extends<SimpleUi::UiView, Analytics::IAnalyticable> {
 public:
  engine::Handle<engine::Button> ButtonAccept;
  engine::Handle<engine::Button> ButtonRefuse;
  engine::Handle<engine::Button> ButtonOpenPrivacy;

  RECORD(Yodo1ConsentDialogView, (ButtonAccept, Analytics::UiEventAttribute{"accept"}),
         (ButtonRefuse, Analytics::UiEventAttribute{"refuse"}),
         (ButtonOpenPrivacy, Analytics::UiEventAttribute{"privacy"}))
};

class Yodo1ConsentDialogController final : public Extends<SimpleUi::UiController<Yodo1ConsentDialogView>,
                                                          inject::IInitializable, inject::IDisposable> {
 public:
  INJECT(Yodo1ConsentDialogController(inject::SignalBus& signalBus)) : signalBus_(signalBus) {}

  void Initialize() override;
  // Ends the subscription, whose callback writes to this object.
  void Dispose() override { questions_.Dispose(); }

 private:
  void Answer(bool isAccepted);

  inject::SignalBus& signalBus_;
  rx::SerialSubscription questions_;
  // The latest question: a newer signal replaces it, and Answer empties it. Either callback may be
  // empty and is then skipped.
  Game::Signals::SignalDisplayConsent question_;
};

class ConsentWindow final : public Extends<SimpleUi::WindowBase, SimpleUi::IPopUp> {
 public:
  std::string Name() const override { return "ConsentWindow"; }

 protected:
  // The controller is made part of this window, so closing from within Answer concerns the window
  // that holds the buttons.
  void AddControllers() override { AddController<Yodo1ConsentDialogController>(); }
};

}  // namespace Libs::AdWrapper::Yodo1
