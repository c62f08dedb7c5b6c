#include "ui/dialogs/ad_test_panel.h"

#include "ui/dialogs/registration.h"
#include "ui/project/load_window.h"

namespace Game::Ui {

void AdTestController::Initialize() {
  OnClick(*View().Interstitial, [this] { Preload(interstitials_); });
  OnClick(*View().Video, [this] { Preload(videos_); });
}

void AdTestController::Preload(IAdsService& ads) {
  using Libs::AdWrapper::AdRequest;
  // No news would come of an ad that is there already, and so nothing would close the window.
  if (ads.IsLoaded(AdRequest::Empty)) return ads.Show(AdRequest::Empty);
  SimpleUi::OpenWindow<LoadAd::LoadWindow>(signalBus_, SimpleUi::EWindowLayer::Project);
  ads.Preload(AdRequest::Empty);
}

}  // namespace Game::Ui

void Modules::Ui::Dialogs::RegisterAdTestView() {
  using namespace Game::Ui;
  engine::RegisterComponent<AdTestView>();
}
