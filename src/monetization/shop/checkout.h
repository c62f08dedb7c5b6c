#pragma once

#include <functional>
#include <vector>

#include "core/signals/iap.h"
#include "engine/canvas/widgets.h"
#include "inject/service.h"
#include "inject/signal_bus.h"
#include "windows/view.h"

namespace Purchase::Services {
struct IPurchaseService;
}
namespace SimpleUi::inline Interfaces {
struct IUiController;
}

// What the windows that sell a product have in common.
namespace Game::Ui::Shop {

using Purchase::Services::EProductName;
using SourceTypes = std::vector<Signals::Iap::EIapSourceType>;

class APurchaseView : public SimpleUi::UiView {
 public:
  // All but the close area lies below it, so the window can be left while it is hidden.
  engine::Handle<engine::SceneObject> Root;
  engine::Handle<engine::Button> CloseArea;
  engine::Handle<engine::Button> CloseButton;
  engine::Handle<engine::Text> PriceAndCurrency;
  engine::Handle<engine::Button> ButtonBuy;

  RECORD(APurchaseView, (Root), (CloseArea), (CloseButton), (PriceAndCurrency), (ButtonBuy))
};

// Works the buttons of such a view, and closes its window when the player has bought or leaves.
class Checkout {
 public:
  // Each action may be empty.
  struct Offer {
    EProductName product = EProductName::None;
    SourceTypes sourceTypes = {};
    std::function<void()> whenBought = {};
    // The window stays, for another try.
    std::function<void()> whenFailed = {};
    std::function<void()> whenClosed = {};
  };

  Checkout(inject::SignalBus& signalBus, Purchase::Services::IPurchaseService& purchases)
      : signalBus_(signalBus), purchases_(purchases) {}

  void Serve(APurchaseView& view, const SimpleUi::IUiController& controller);
  void SetOffer(Offer offer) { offer_ = std::move(offer); }
  // Closes the window and tells that there is no store.
  void Refuse();

 private:
  void Buy();
  void Close();
  void CloseWindow();

  inject::SignalBus& signalBus_;
  Purchase::Services::IPurchaseService& purchases_;
  engine::Handle<APurchaseView> view_;
  const SimpleUi::IUiController* controller_ = nullptr;
  Offer offer_;
  rx::SubscriptionGroup clicks_;
  rx::SerialSubscription outcome_;
};

}  // namespace Game::Ui::Shop
