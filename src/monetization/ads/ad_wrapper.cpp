/*
 * Carries an ad request from its start to the end of the ad and tells those concerned about its
 * states. Preload and Show pass a request to an ad manager, whose answers come back through
 * OnChangeState; there showImmediately_ decides whether a state is passed on or handled quietly.
 * The flags isWaitPreload_ and isLoaded_ remember a running load or a ready ad and hold off a
 * second load. Configure has to run before any answer can arrive, because it connects
 * OnChangeState. The wrappers for the kinds of ads share all of this and differ in their manager.
 */
#include "monetization/ad_wrapper.h"

#include <algorithm>
#include <optional>
#include <utility>

#include "engine/device/device.h"
#include "inject/container.h"
#include "inject/signal_bus.h"
#include "monetization/ads/ad_manager.h"
#include "monetization/ads/registration.h"
#include "monetization/device/network_connection_checker.h"
#include "rx/scheduler.h"
#include "types/log.h"
#include "types/text.h"

namespace Libs::AdWrapper {
namespace {

// Between the failure of a load that nobody waits for and the next try. It doubles with every further
// failure.
constexpr double FirstRetrySeconds = 2;
constexpr double LongestRetrySeconds = 60;

template <class... A>
void Log(std::string_view format, const A&... arguments) {
  types::Log::Info("[AbstractAdWrapper] " + types::Format(format, arguments...));
}

types::DateTime UtcNow() { return engine::Device::Current().clock().UtcNow(); }

// The type_identity_t keeps the arguments out of deduction, so A comes from the handler's
// signature alone. A slot whose Get gives null is skipped.
template <class T, class... A>
void Tell(const types::WeakRef<T>& slot, void (T::*handle)(A...), std::type_identity_t<A>... arguments) {
  if (T* const listener = slot.Get()) (listener->*handle)(arguments...);
}

// Works in two modes. In the immediate one somebody waits for the ad, and every state is passed on. In the
// delayed one the next ad is loaded in the background, and nobody hears of it.
class AbstractAdWrapper : public Implements<IAdWrapper> {
 public:
  AbstractAdWrapper(IAdManager& adManager, inject::SignalBus& signalBus)
      : adManager_(adManager), signalBus_(signalBus) {}

  void Configure() override {
    Log("Configure {0}", adManager_.GetAdType());
    adManager_.Configure();
    // The callback holds a bare pointer to this object, which therefore has to live as long as the
    // manager may report.
    adManager_.ListenState(std::bind_front(&AbstractAdWrapper::OnChangeState, this));
  }

  void SetChangeStateAction(ChangeStateAction action) override { changeStateAction_ = std::move(action); }
  bool IsAdsForbidden() override { return adManager_.IsAdsForbidden(); }
  bool IsLoaded(const AdRequest& request) override { return adManager_.IsLoaded(request); }

  void RequestAllowAds(const AdRequest& request, std::function<void()> success) override {
    Log("RequestAllowAds on place {0}", request.PlaceText());
    // Kept until the answer, so that a Forbidden state which arrives meanwhile is told to the
    // request that asked, not to the one before it.
    askingRequest_ = request;
    adManager_.RequestAllow(request, [this, success = std::move(success)] {
      // Emptied before success runs, since success may go on to make further requests.
      askingRequest_.reset();
      if (success) success();
    });
  }

  void PreloadOnly() override {
    if (!adManager_.PreloadAutomatically()) InternalPreload(AdRequest::Empty, false);
  }

  void Preload(const AdRequest& request) override {
    // A retry left running would later call InternalPreload with showImmediately false and silence
    // this request.
    retry_.Clear();
    retrySeconds_ = FirstRetrySeconds;
    InternalPreload(request, true);
  }

  void Show(const AdRequest& request) override {
    Log("Show on place {0}, _isLoaded: {1}", request.PlaceText(), isLoaded_);
    retry_.Clear();
    showImmediately_ = true;
    // Stored even when no ad is ready: the states of a load that is still running then go to this
    // request.
    adRequest_ = request;
    if (!isLoaded_) return Log("Show on place {0}, _isLoaded should be true", request.PlaceText());
    receivedCompleted_ = false;
    isLoaded_ = false;
    dateTime_ = UtcNow();
    adManager_.Show(request);
  }

  // Returns to the delayed mode. The load flags stay as they are, so an ad that still arrives is
  // kept for the next request.
  void DropRequest() override {
    adRequest_ = AdRequest::Empty;
    askingRequest_.reset();
    showImmediately_ = false;
    // A failure report still waiting for the check would otherwise reach the listener of the
    // dropped request.
    connectionCheck_.Clear();
    adManager_.CancelShow();
  }

 private:
  using Response = std::shared_ptr<const IAdResponse>;

  void InternalPreload(const AdRequest& request, bool showImmediately) {
    Log("InternalPreload on place -> _isLoaded: {0}, _isWaitPreload: {1}, showImmediately: {2}", isLoaded_,
        isWaitPreload_, showImmediately);
    // Set before the early return below, so a request made during a background load takes that
    // load over and hears when it is done.
    adRequest_ = request;
    showImmediately_ = showImmediately;
    if (isLoaded_ || isWaitPreload_) {
      return Log("InternalPreload on place {0}, _isLoaded and _isWaitPreload should be false",
                 request.PlaceText());
    }
    isWaitPreload_ = true;
    adManager_.Preload(request);
  }

  void PreloadNext() {
    if (adManager_.PreloadAutomatically()) InternalPreload(adRequest_, false);
  }

  void OnChangeState(EAdState state, const std::string& error, const Response& response) {
    if (state == EAdState::Forbidden && askingRequest_) {
      adRequest_ = *std::exchange(askingRequest_, std::nullopt);
      showImmediately_ = true;
    }
    Log("OnChangeState {0}, _showImmediately: {1}", state, showImmediately_);
    if (showImmediately_)
      HandleImmediately(state, error, response);
    else
      HandleDelayed(state);
  }

  void HandleDelayed(EAdState state) {
    // The load has only begun. Clearing isWaitPreload_ here would let a second one start beside
    // it.
    if (state == EAdState::Preload) return;
    isWaitPreload_ = false;
    if (state == EAdState::Loaded) {
      isLoaded_ = true;
      retrySeconds_ = FirstRetrySeconds;
    }
    if (state == EAdState::Fail) {
      isLoaded_ = false;
      // Reads adRequest_ when the time is up, not now, so a request dropped meanwhile is not
      // brought back.
      retry_.Set(engine::Device::Current().scheduler().After(retrySeconds_,
                                                             [this] { InternalPreload(adRequest_, false); }));
      // The waits are 2, 4, 8, 16 and 32 seconds, then 60, as 64 is cut to the limit. An ad loaded
      // in the background or a call of Preload sets the wait back to 2.
      retrySeconds_ = std::min(retrySeconds_ * 2, LongestRetrySeconds);
    }
  }

  void HandleImmediately(EAdState state, const std::string& error, const Response& response) {
    using enum EAdState;
    // A copy: whoever is told may make the next request.
    const AdRequest request = adRequest_;
    const Listener& listener = request.GetListener();
    const SignalAd plain = CreateSignal(request, state, response);
    const SignalAd timed = WithDuration(plain);
    switch (state) {
      case None:
        return;
      case Preload:
        // A load that begins at 12:00:00 and ends at 12:00:04 gives its Loaded signal a duration
        // of 4. Show sets the start anew, so later states count from there.
        dateTime_ = UtcNow();
        Tell(listener.PreloadListener, &IAdPreloadListener::HandlePreload);
        return Announce(request, plain);
      case Fail:
      case FailToPlay:
        // The flags change before anybody is told; otherwise InternalPreload would turn away a
        // listener that asks for a new ad at once.
        EndWait(false);
        OnFailed(request, plain, error);
        // Comes after OnFailed because it may switch to the delayed mode; the failure is still
        // reported, from the copies taken there.
        return PreloadNext();
      case Loaded:
        EndWait(true);
        Tell(listener.LoadedListener, &IAdLoadedListener::HandleLoaded);
        return Announce(request, timed);
      case Open:
        Tell(listener.OpenListener, &IAdOpenListener::HandleOpen);
        return Announce(request, plain);
      case Close:
        EndWait(false);
        // An ad that was completed has already told its listener so, and HandleClose would be a
        // second ending. The state itself is announced either way.
        if (!receivedCompleted_) Tell(listener.CloseListener, &IAdCloseListener::HandleClose);
        Announce(request, timed);
        return PreloadNext();
      case Complete:
        EndWait(false);
        receivedCompleted_ = true;
        Tell(listener.CompleteListener, &IAdCompleteListener::HandleComplete);
        return Announce(request, timed);
      case Clicked:
        EndWait(false);
        // A click goes to the signal bus alone, as Expire does; neither the listener nor
        // changeStateAction_ hears of it.
        return signalBus_.Fire(plain);
      case Forbidden:
        EndWait(false);
        Tell(listener.ForbiddenListener, &IAdForbiddenListener::HandleForbidden);
        return Announce(request, timed);
      case Expire:
        signalBus_.Fire(plain);
        return PreloadNext();
    }
    throw types::ArgumentOutOfRangeError("state", types::EnumName(state),
                                         "[AbstractAdWrapper] Unknown state " + types::EnumName(state));
  }

  // Listeners want to know whether the network is to blame.
  void OnFailed(const AdRequest& request, const SignalAd& failure, const std::string& error) {
    // Everything is captured by value, since the check may answer after adRequest_ has changed.
    const auto report = [this, request, failure, error](bool networkOrHttpError) {
      // Measured when the check answers, so the time it took is included.
      SignalAd signal = WithDuration(failure);
      signal.Error = error;
      signal.NetworkOrHttpError = networkOrHttpError;
      const Listener& listener = request.GetListener();
      if (signal.State == EAdState::Fail)
        Tell(listener.FailListener, &IAdFailListener::HandleFail, networkOrHttpError);
      else
        Tell(listener.FailToPlayListener, &IAdFailToPlayListener::HandleFailToPlay, networkOrHttpError);
      Announce(request, signal);
    };
    // The first callback is for a working connection, where the network is not to blame, and the
    // second for a missing one.
    connectionCheck_.Set(MvUtils::NetworkConnectionChecker::Check(std::bind_front(report, false),
                                                                  std::bind_front(report, true)));
  }

  void EndWait(bool isLoaded) {
    isWaitPreload_ = false;
    isLoaded_ = isLoaded;
  }

  void Announce(const AdRequest& request, const SignalAd& signal) {
    Tell(request.GetListener().StateChangedListener, &IAdStateChangedListener::HandleChangeState,
         signal.State, request);
    // Called through a copy, because the action may lead to SetChangeStateAction, which would
    // destroy the function while it runs.
    if (const ChangeStateAction action = changeStateAction_) action(signal.State, request);
    signalBus_.Fire(signal);
  }

  SignalAd CreateSignal(const AdRequest& request, EAdState state, const Response& response) const {
    return {request.GetPlace(), adManager_.GetAdType(), state, adManager_.GetSdkType(), response};
  }

  SignalAd WithDuration(SignalAd signal) const {
    signal.Duration = (UtcNow() - dateTime_).TotalSeconds();
    return signal;
  }

  IAdManager& adManager_;
  inject::SignalBus& signalBus_;
  ChangeStateAction changeStateAction_;
  AdRequest adRequest_;
  // The one for which the player is being asked for his consent.
  std::optional<AdRequest> askingRequest_;
  bool showImmediately_ = false;
  bool isWaitPreload_ = false;
  bool isLoaded_ = false;
  // Set by Complete and cleared by the next Show that has an ad to play. Close reads it.
  bool receivedCompleted_ = false;
  // Durations count from here.
  types::DateTime dateTime_ = UtcNow();
  rx::SerialSubscription retry_;
  double retrySeconds_ = FirstRetrySeconds;
  rx::SerialSubscription connectionCheck_;
};

class RewardVideoWrapper final : public Extends<AbstractAdWrapper, IRewardVideoWrapper> {
 public:
  INJECT(RewardVideoWrapper(IRewardVideoManager& adManager, inject::SignalBus& signalBus))
      : Extends(adManager, signalBus) {}
};

class InterstitialWrapper final : public Extends<AbstractAdWrapper, IInterstitialWrapper> {
 public:
  INJECT(InterstitialWrapper(IInterstitialManager& adManager, inject::SignalBus& signalBus))
      : Extends(adManager, signalBus) {}
};

class BannerWrapper final : public Extends<AbstractAdWrapper, IBannerWrapper> {
 public:
  // The manager is kept a second time under its own type for Hide, as the base class holds it as a
  // plain IAdManager.
  INJECT(BannerWrapper(IBannerManager& adManager, inject::SignalBus& signalBus))
      : Extends(adManager, signalBus), bannerManager_(adManager) {}

  void Hide() override { bannerManager_.Hide(); }

 private:
  IBannerManager& bannerManager_;
};

}  // namespace
}  // namespace Libs::AdWrapper

void Modules::Monetization::Ads::BindWrappers(inject::Container& container) {
  using namespace Libs::AdWrapper;
  container.signals().Declare<SignalAd>();
  // One wrapper for each kind of ad, because its flags describe the state of a manager and a
  // second wrapper would not see them change.
  container.Bind<IInterstitialWrapper>().To<InterstitialWrapper>().Single();
  container.Bind<IRewardVideoWrapper>().To<RewardVideoWrapper>().Single();
  container.Bind<IBannerWrapper>().To<BannerWrapper>().Single();
}
