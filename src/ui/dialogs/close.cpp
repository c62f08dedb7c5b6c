/*
 * Wires the shared close button: a click closes the window that this controller belongs to and
 * then offers the moment to an interstitial ad.
 */
#include "ui/dialogs/close.h"

#include "monetization/ads_service.h"
#include "ui/dialogs/registration.h"
#include "windows/binding.h"

namespace Game::Ui {

void CloseViewController::Initialize() {
  OnClick(*View().ButtonClose, [this] {
    SimpleUi::CloseWindow(signalBus_, *this, SimpleUi::EWindowLayer::Local);
    interstitials_.TryDisplayAdAfterClosed();
  });
}

}  // namespace Game::Ui

void Modules::Ui::Dialogs::RegisterCloseView() {
  using namespace Game::Ui;
  SimpleUi::RegisterView<CloseViewController, CloseView>();
}
