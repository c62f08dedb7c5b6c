#pragma once

#include <functional>
#include <string>

#include "core/signals/actions.h"
#include "inject/service.h"
#include "inject/signal_bus.h"
#include "monetization/rewarded_ad_listener.h"
#include "ui/paid_actions/views.h"

class ContainerActionContext;
class ContainerContext;
struct IRewardVideoService;
class SignalContext;

namespace Game::Models::Container {
struct IContainerService;
}
namespace Survival {
class CoinPurse;
}

// Each takes one kind of payment when its button is pressed, and then completes the step. Every controller
// has handlers of its own.
namespace Game::Ui::Actions::Controllers::Handler {

using Signals::Actions::PaidAction;

class AActionHandler {
 public:
  virtual ~AActionHandler() = default;
  // Forgets the step.
  virtual void Reset() { executeAction_ = nullptr; }

 protected:
  void Configure(PaidAction completion) { executeAction_ = std::move(completion); }
  void Execute(::Core::Utils::CompleteActionSourceType source) const;
  void PayWith(engine::Button& button, std::function<void()> pay) {
    clicks_.Set(button.clicked().Subscribe(std::move(pay)));
  }

 private:
  PaidAction executeAction_;
  rx::SerialSubscription clicks_;
};

class ActionForAdHandler final : public AActionHandler, public Libs::AdWrapper::ARewardedAdListener {
 public:
  INJECT(ActionForAdHandler(IRewardVideoService& adsService)) : adsService_(adsService) {}

  void Initialize(IActionForVideoView& view);
  // The close action runs after the completion, and alone when the player declines the ad.
  void Configure(PaidAction completion, std::function<void()> closeAction, std::string adPlace);
  void Reset() override;
  void ShowAd();

 private:
  void OnAdRewarded() override;
  void OnAdDeclined() override { Close(); }
  void Close() const;

  IRewardVideoService& adsService_;
  std::string adPlace_;
  std::function<void()> closeAction_;
};

class ActionForCoinsHandler final : public AActionHandler {
 public:
  INJECT(ActionForCoinsHandler(SignalContext& signal, Survival::CoinPurse& purse))
      : signal_(signal), purse_(purse) {}

  void Initialize(IActionForCoinsView& view);
  void Configure(PaidAction completion, int coins, Signals::Iap::EIapSourceType iapSource);
  void Reset() override;
  // A player who has too few is offered some to buy.
  void SpendCoins();
  // Pays if the player's coins reach the price together with those just bought, which are not yet credited.
  void SuccessExecute(int boughtCoins);

 private:
  SignalContext& signal_;
  Survival::CoinPurse& purse_;
  int coinsToExecuteAction_ = 0;
  Signals::Iap::EIapSourceType iapSource_{};
};

class ActionForKeysHandler final : public AActionHandler {
 public:
  INJECT(ActionForKeysHandler(ContainerActionContext& containerAction, ContainerContext& container,
                              Models::Container::IContainerService& containerService,
                              inject::SignalBus& signalBus))
      : containerAction_(containerAction),
        container_(container),
        containerService_(containerService),
        signalBus_(signalBus) {}

  void Initialize(IActionForKeysView& view);
  void Configure(PaidAction completion, int keys);
  void Reset() override;
  void SpendKeys();
  int GetCurrentKeysCount() const;

 private:
  ContainerActionContext& containerAction_;
  ContainerContext& container_;
  Models::Container::IContainerService& containerService_;
  inject::SignalBus& signalBus_;
  int keysToExecuteAction_ = 0;
};

}  // namespace Game::Ui::Actions::Controllers::Handler
