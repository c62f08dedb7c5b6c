#include "ui/dialogs/close.h"

#include "monetization/ads_service.h"
#include "ui/hud/registration.h"
#include "windows/binding.h"

namespace Game::Ui {

void CloseViewController::Initialize() {
  OnClick(*View().ButtonClose, [this] {
    SimpleUi::CloseWindow(signalBus_, *this, SimpleUi::EWindowLayer::Local);
    interstitials_.TryDisplayAdAfterClosed();
  });
}

void RegisterCloseView() { SimpleUi::RegisterView<CloseViewController, CloseView>(); }

}  // namespace Game::Ui
