#include "ui/dialogs/ad_test_panel.h"

#include "ui/hud/registration.h"
#include "ui/project/load_window.h"

namespace Game::Ui {

void AdTestController::Initialize() {
  OnClick(*View().Interstitial, [this] { Preload(interstitials_); });
  OnClick(*View().Video, [this] { Preload(videos_); });
}

void AdTestController::Preload(IAdsService& ads) {
  SimpleUi::OpenWindow<LoadAd::LoadWindow>(signalBus_, SimpleUi::EWindowLayer::Project);
  ads.Preload(Libs::AdWrapper::AdRequest::Empty);
}

void RegisterAdTestView() { engine::RegisterComponent<AdTestView>(); }

}  // namespace Game::Ui
