// Each kind of offer has a request in the Signal context, a system that takes it, a controller that hears its
// payload, and a popup.

#include "core/binding/system_registry.h"
#include "core/systems/request_system.h"
#include "inventory/container_service.h"
#include "inventory/generated/container_action_context.h"
#include "inventory/generated/container_context.h"
#include "monetization/ads_service.h"
#include "survival/generated/attribute_action_context.h"
#include "survival/generated/attribute_context.h"
#include "ui/generated/signal_execute_action_for_ad_component.h"
#include "ui/generated/signal_execute_action_for_ad_or_keys_component.h"
#include "ui/generated/signal_execute_action_for_ads_or_coins_component.h"
#include "ui/generated/signal_execute_action_for_coins_component.h"
#include "ui/mode_window.h"
#include "ui/paid_actions/handlers.h"
#include "ui/paid_actions/registration.h"
#include "ui/signals/signal_system.h"
#include "windows/binding.h"

namespace Game::Ui::Actions {
namespace {

using namespace Controllers::Handler;
using namespace Signals::Actions;
using ::Core::Utils::CompleteActionSourceType;
using Ecs::Signal::Systems::ASignalSystem;

// Closing the window pays nothing and completes nothing.
template <class TView, ISignalExecuteAction TSignal>
class AActionViewController
    : public Extends<SimpleUi::UiController<TView>, inject::IInitializable, inject::IDisposable> {
 public:
  // Must run before Initialize, which needs the bus. A handler whose button the view lacks is not
  // created, and its pointer stays null.
  void Inject(inject::Container& container) override {
    SimpleUi::UiController<TView>::Inject(container);
    signalBus_ = &container.signals();
    TakeHandler<IActionForVideoView>(container, ad_);
    TakeHandler<IActionForCoinsView>(container, coins_);
    TakeHandler<IActionForKeysView>(container, keys_);
  }

  void Initialize() override {
    offers_.Add(signalBus_->Subscribe<TSignal>([this](const TSignal& signal) { Open(signal); }));
    offers_.Add(signalBus_->Subscribe<SignalOfferIsOver>([this](const SignalOfferIsOver& offer) {
      // The message serves as the identity of the offer: the end of another offer leaves this
      // window open, but two offers with the same text are not told apart. Closing here leaves the
      // handlers configured until the next Open or Dispose clears them.
      if (this->View().Message->text() == offer.Message) Close();
    }));
    this->OnClick(*this->View().CloseArea, [this] { Close(); });
    this->OnClick(*this->View().CloseButton, [this] { Close(); });
  }

  void Dispose() override {
    // Drops the completions and close-related state of the offer first, as the completions for
    // coins and keys point back to this controller.
    Clear();
    offers_.Dispose();
  }

 protected:
  // Tells the handlers what to take for the step.
  virtual void Configure(const TSignal& signal) = 0;

  // Gives the ad handler the bare action rather than CompleteAndClose, because that handler runs
  // the close action itself, after a reward as well as after a refusal. Needs a view with an ad
  // button, or ad_ is null; the same holds for the other two methods and their handlers.
  void OfferForAd(const TSignal& signal) {
    const auto close = [this] {
      // Resets every handler of the window, so once the ad is done the coins or keys offered
      // beside it no longer have a completion.
      Clear();
      Close();
    };
    ad_->Configure(signal.ExecuteAction, close, signal.AdPlace);
  }
  void OfferForCoins(const TSignal& signal) {
    // The price is what the view shows, and the source type travels on to the request for buying
    // coins if the purse falls short.
    coins_->Configure(CompleteAndClose(signal), signal.GetValue(), signal.IapSourceType);
  }
  void OfferForKeys(const TSignal& signal) { keys_->Configure(CompleteAndClose(signal), signal.GetValue()); }

 private:
  // One for each kind of button that the view has.
  template <class Buttons, class Handler>
  void TakeHandler(inject::Container& container, std::shared_ptr<Handler>& handler) {
    // Has to be decided at compile time: for a view without these buttons the call to Initialize
    // below would not compile.
    if constexpr (std::derived_from<TView, Buttons>) {
      container.Fill(handler);
      handler->Initialize(this->View());
      // A plain pointer for Clear to loop over; the shared pointer in the member keeps the handler
      // alive.
      handlers_.push_back(handler.get());
    }
  }

  void Open(const TSignal& signal) {
    this->View().Show(signal.GetMessage(), signal.GetValue());
    // Must come before Configure, or it would erase the new offer. It also removes what is left of
    // an earlier offer that was closed or replaced without payment.
    Clear();
    Configure(signal);
  }

  PaidAction CompleteAndClose(const TSignal& signal) {
    // The action is copied into the completion, since the signal is just a reference and the
    // button is pressed later. For a price of 20 coins, the handler pays 20 and calls this, the
    // action learns that coins were the source, and then all handlers are reset and the window
    // closes. The reset also reaches the handler that is making this call.
    return [this, action = signal.ExecuteAction](CompleteActionSourceType source) {
      if (action) action(source);
      Clear();
      Close();
    };
  }

  // Works through the base class, so each handler's own Reset also clears its price or ad place.
  void Clear() {
    for (AActionHandler* handler : handlers_) handler->Reset();
  }
  void Close() { SimpleUi::CloseWindow(*signalBus_, *this, SimpleUi::EWindowLayer::Local); }

  inject::SignalBus* signalBus_ = nullptr;
  std::shared_ptr<ActionForAdHandler> ad_;
  std::shared_ptr<ActionForCoinsHandler> coins_;
  std::shared_ptr<ActionForKeysHandler> keys_;
  std::vector<AActionHandler*> handlers_;
  // Both subscriptions of Initialize, released together by Dispose.
  rx::SubscriptionGroup offers_;
};

// The signal needs no price for the handler here; its value goes to the view alone.
class ActionForVideoViewController final
    : public AActionViewController<ActionForVideoView, SignalActionForAd> {
  void Configure(const SignalActionForAd& signal) override { OfferForAd(signal); }
};

class ActionForCoinsViewController final
    : public AActionViewController<ActionForCoinsView, SignalActionForCoins> {
  void Configure(const SignalActionForCoins& signal) override { OfferForCoins(signal); }
};

class VideoAdOrCoinsViewController final
    : public AActionViewController<VideoAdOrCoinsView, SignalVideoAdOrCoins> {
  void Configure(const SignalVideoAdOrCoins& signal) override {
    // The order of the two calls is free, since each fills a different handler from the same
    // signal.
    OfferForCoins(signal);
    OfferForAd(signal);
  }
};

// The step costs as many coins as keys.
class KeysCoinsOrAdsViewController final
    : public AActionViewController<KeysCoinsOrAdsView, SignalKeysCoinsOrAds> {
  void Configure(const SignalKeysCoinsOrAds& signal) override {
    // One value serves twice: if it is 3, the step can be had for 3 keys, for 3 coins or for an
    // ad. The first completed payment resets the other two.
    OfferForKeys(signal);
    OfferForCoins(signal);
    OfferForAd(signal);
  }
};

// A popup with a single controller; the controller type settles which view and which signal belong
// to it.
template <class TController>
class AActionWindow : public Extends<MatchModeRelatedWindowBase, SimpleUi::IPopUp> {
  void AddControllers() override { AddController<TController>(); }
};

struct ActionForAdWindow final : AActionWindow<ActionForVideoViewController> {
  std::string Name() const override { return "ActionForAd"; }
};

struct ActionForCoinsWindow final : AActionWindow<ActionForCoinsViewController> {
  std::string Name() const override { return "ActionForCoins"; }
};

struct VideoAdOrCoinsWindow final : AActionWindow<VideoAdOrCoinsViewController> {
  std::string Name() const override { return "VideoAdOrCoins"; }
};

// Takes coins too, although the name does not say so, because its view extends ACoinsActionView.
struct VideoAdOrKeysWindow final : AActionWindow<KeysCoinsOrAdsViewController> {
  std::string Name() const override { return "VideoAdOrKeys"; }
};

// An offer that finds its window on top takes the place of the one before, which stays unpaid.
template <class TWindow>
class AOfferSystem : public ASignalSystem {
 protected:
  AOfferSystem(SignalContext& signal, const ecs::Matcher<SignalEntity>& kind, inject::SignalBus& signalBus,
               const SimpleUi::IUiController& controller)
      : ASignalSystem(signal, kind, signalBus), controller_(controller) {}

  void Offer(const ISignalExecuteAction auto& payload) {
    // Fired before the window opens, so that the controller has already written the text and
    // configured the handlers when the player sees it. If the window is already on top, this alone
    // swaps the offer. The controller must have been initialized by then, or it would not hear the
    // payload.
    Fire(payload);
    OpenOnce<TWindow>(controller_);
  }

 private:
  const SimpleUi::IUiController& controller_;
};

// Each of these systems matches one component of the Signal context and passes its value to Offer.
// The payload type must be the one to which the controller of that window subscribes, or the
// window would open with old contents.
class SignalExecuteActionForAdSystem final : public AOfferSystem<ActionForAdWindow> {
 public:
  INJECT(SignalExecuteActionForAdSystem(SignalContext& signal, inject::SignalBus& signalBus,
                                        ActionForVideoViewController& controller))
      : AOfferSystem(signal, SignalMatcher::SignalExecuteActionForAd(), signalBus, controller) {}

 private:
  void CarryOut(SignalEntity& request) override { Offer(request.signalExecuteActionForAd().Value); }
};

class SignalExecuteActionForCoinsSystem final : public AOfferSystem<ActionForCoinsWindow> {
 public:
  INJECT(SignalExecuteActionForCoinsSystem(SignalContext& signal, inject::SignalBus& signalBus,
                                           ActionForCoinsViewController& controller))
      : AOfferSystem(signal, SignalMatcher::SignalExecuteActionForCoins(), signalBus, controller) {}

 private:
  void CarryOut(SignalEntity& request) override { Offer(request.signalExecuteActionForCoins().Value); }
};

class SignalExecuteActionForAdsOrCoinsSystem final : public AOfferSystem<VideoAdOrCoinsWindow> {
 public:
  INJECT(SignalExecuteActionForAdsOrCoinsSystem(SignalContext& signal, inject::SignalBus& signalBus,
                                                VideoAdOrCoinsViewController& controller))
      : AOfferSystem(signal, SignalMatcher::SignalExecuteActionForAdsOrCoins(), signalBus, controller) {}

 private:
  void CarryOut(SignalEntity& request) override { Offer(request.signalExecuteActionForAdsOrCoins().Value); }
};

// Matches the component for an ad or keys, and the window it opens accepts coins as well.
class SignalExecuteActionForKeysSystem final : public AOfferSystem<VideoAdOrKeysWindow> {
 public:
  INJECT(SignalExecuteActionForKeysSystem(SignalContext& signal, inject::SignalBus& signalBus,
                                          KeysCoinsOrAdsViewController& controller))
      : AOfferSystem(signal, SignalMatcher::SignalExecuteActionForAdOrKeys(), signalBus, controller) {}

 private:
  void CarryOut(SignalEntity& request) override { Offer(request.signalExecuteActionForAdOrKeys().Value); }
};

}  // namespace
}  // namespace Game::Ui::Actions

namespace Modules::Ui::PaidActions {

using namespace Game::Ui::Actions;

// Each pair must name the view with which the controller's base was instantiated.
void RegisterViews() {
  SimpleUi::RegisterView<ActionForVideoViewController, ActionForVideoView>();
  SimpleUi::RegisterView<ActionForCoinsViewController, ActionForCoinsView>();
  SimpleUi::RegisterView<VideoAdOrCoinsViewController, VideoAdOrCoinsView>();
  SimpleUi::RegisterView<KeysCoinsOrAdsViewController, KeysCoinsOrAdsView>();
}

void RegisterSystems(SystemRegistry& registry) {
  // The four match different components, so no two of them compete for a request by its kind.
  registry.Add<SignalExecuteActionForAdSystem, SignalExecuteActionForCoinsSystem,
               SignalExecuteActionForAdsOrCoinsSystem, SignalExecuteActionForKeysSystem>();
}

void BindWindows(inject::Container& container) {
  container
      .BindSelfAndInterfaces<VideoAdOrCoinsWindow, ActionForCoinsWindow, ActionForAdWindow,
                             VideoAdOrKeysWindow>()
      .Single();
}

// Transient, because a handler stores one button's subscription and one offer's price and
// completion. If controllers shared one, the last to initialize it would take over its click.
void BindHandlers(inject::Container& container) {
  container.BindSelfAndInterfaces<ActionForKeysHandler, ActionForCoinsHandler, ActionForAdHandler>()
      .Transient();
}

}  // namespace Modules::Ui::PaidActions
