// How each platform takes reviews.

#include <memory>
#include <optional>
#include <utility>

#include "core/utils/device/platform.h"
#include "core/utils/storage/player_prefs.h"
#include "engine/device/phone.h"
#include "inject/signal_bus.h"
#include "kits/review_manager.h"
#include "monetization/app_review_service.h"
#include "monetization/device/registration.h"
#include "monetization/external_addresses.h"
#include "rx/scheduler.h"
#include "types/log.h"

namespace AppReview {
namespace {

using MvUtils::PlayerPrefs::IPlayerPrefsManager;
using Requests = rx::Stream<ERequestReviewStatus>;
using Launches = rx::Stream<ELaunchReviewStatus>;

namespace ReviewLinks {
void OpenStorePage() {
  const ExternalAddresses& addresses = ExternalAddresses::Current();
  engine::Device::Current().phone().OpenUrl(
      addresses.storeHost + "/store/apps/details?id=" + types::EscapeUrl(addresses.packageName));
}
}  // namespace ReviewLinks

// Gives the status to each subscriber at once.
template <class Status>
rx::Stream<Status> Just(Status status) {
  // Runs anew for each subscriber, before the subscribing call returns. Nothing is left to cancel
  // afterwards, hence the empty subscription.
  return rx::Stream<Status>([status](auto next, auto completed) {
    next(status);
    if (completed) completed();
    return rx::Subscription();
  });
}

struct IAppReviewPlatformWrapper {
  virtual ~IAppReviewPlatformWrapper() = default;
  virtual bool IsCanReviewApp() const = 0;
  virtual Requests RequestReview() = 0;
  virtual Launches LaunchReview() = 0;
};

// For platforms other than Android and the editor. IsCanReviewApp keeps NeedAppReview false, and a
// caller that asks all the same gets ExternalError instead of a stream that stays silent.
class EmptyAppReviewWrapper final : public Implements<IAppReviewPlatformWrapper> {
 public:
  bool IsCanReviewApp() const override { return false; }
  Requests RequestReview() override { return Just(ERequestReviewStatus::ExternalError); }
  Launches LaunchReview() override { return Just(ELaunchReviewStatus::ExternalError); }
};

// Asks with the game's own window, whose rate button leads to the game's page in the store.
class AOpenUrlReviewWrapper : public Implements<IAppReviewPlatformWrapper> {
 public:
  explicit AOpenUrlReviewWrapper(inject::SignalBus& signalBus) : signalBus_(signalBus) {}

  bool IsCanReviewApp() const override { return true; }
  Requests RequestReview() override { return Just(ERequestReviewStatus::Success); }
  // The signal is fired by the call itself, not by subscribing to the result. Success says no more
  // than that the signal went out: the player's choice comes later through the command, which runs
  // the OnRateUs of the derived class. The command holds a bare pointer to this wrapper, so the
  // wrapper must outlive the window.
  Launches LaunchReview() override {
    signalBus_.Fire(SignalOpenRateUsWindow{[this] { OnRateUs(); }});
    return Just(ELaunchReviewStatus::Success);
  }

 protected:
  virtual void OnRateUs() { ReviewLinks::OpenStorePage(); }

 private:
  inject::SignalBus& signalBus_;
};

class EditorAppReviewWrapper final : public AOpenUrlReviewWrapper {
 public:
  INJECT(EditorAppReviewWrapper(inject::SignalBus& signalBus)) : AOpenUrlReviewWrapper(signalBus) {}

 private:
  void OnRateUs() override { types::Log::Info("[EditorAppReviewWrapper] Open market url"); }
};

// Keeps the behaviour of its base, so the rate button goes straight to the store's page.
class GoogleAppReviewSDKLess21Wrapper final : public AOpenUrlReviewWrapper {
 public:
  INJECT(GoogleAppReviewSDKLess21Wrapper(inject::SignalBus& signalBus)) : AOpenUrlReviewWrapper(signalBus) {}
};

template <class... A>
void LogFlow(std::string_view format, const A&... arguments) {
  types::Log::Info("[GoogleAppReviewSDKGEqual21Wrapper] " + types::Format(format, arguments...));
}

// One attempt at the store's own dialog. It lives until the store has answered, wanted or not.
class ReviewFlowEvent final : public std::enable_shared_from_this<ReviewFlowEvent> {
 public:
  explicit ReviewFlowEvent(kits::IReviewManager& reviewManager) : reviewManager_(reviewManager) {}

  // The callback owns a share of the flow, which keeps it alive until the store answers, even if a
  // newer attempt has taken its place in the wrapper. The flow must already be held by a shared
  // pointer when this is called, as Prepare sees to.
  void RequestReview(Requests::Receiver answer) {
    if (isRequestDisposed_) return;
    reviewManager_.RequestReviewFlow(
        [flow = shared_from_this(), answer = std::move(answer)](const auto& info) {
          const auto status = info ? ERequestReviewStatus::Success : ERequestReviewStatus::ExternalError;
          LogFlow("OnRequestReviewFlow: {0} Disposed:{1}", status, flow->isRequestDisposed_);
          if (flow->isRequestDisposed_) return;
          // Stored before the answer goes out, so that a listener can launch at once. After a
          // failed request it stays empty, and LaunchReview then does nothing.
          flow->reviewInfo_ = info;
          answer(status);
        });
    LogFlow("RequestReview");
  }

  // Once, and only after a request that succeeded.
  void LaunchReview(Launches::Receiver answer) {
    // The exchange stands last, so a call turned away by the earlier tests does not use up the one
    // launch.
    if (isLaunchDisposed_ || !reviewInfo_ || std::exchange(isReviewLaunched_, true)) return;
    reviewManager_.LaunchReviewFlow(
        *reviewInfo_, [flow = shared_from_this(), answer = std::move(answer)](bool isSuccess) {
          const auto status = isSuccess ? ELaunchReviewStatus::Success : ELaunchReviewStatus::ExternalError;
          LogFlow("OnLaunchReviewFlow: {0} Disposed:{1}", status, flow->isLaunchDisposed_);
          if (!flow->isLaunchDisposed_) answer(status);
        });
    LogFlow("LaunchReview");
  }

  // From then on the store's answer goes to nobody.
  void DisposeRequest() { isRequestDisposed_ = true; }
  void DisposeLaunch() { isLaunchDisposed_ = true; }

 private:
  kits::IReviewManager& reviewManager_;
  std::optional<kits::IReviewManager::ReviewInfo> reviewInfo_;
  bool isReviewLaunched_ = false;
  bool isRequestDisposed_ = false;
  bool isLaunchDisposed_ = false;
};

// The rate button opens the store's own dialog where that could be prepared in time.
class GoogleAppReviewSDKGEqual21Wrapper final : public AOpenUrlReviewWrapper {
 public:
  INJECT(GoogleAppReviewSDKGEqual21Wrapper(inject::SignalBus& signalBus, kits::IReviewManager& reviewManager))
      : AOpenUrlReviewWrapper(signalBus), reviewManager_(reviewManager) {}

  // Always succeeds: there is the store's page to fall back on.
  Requests RequestReview() override {
    // Each subscription begins its own attempt. First ends it with the first status, and that end
    // stops the timer and silences the store.
    return Requests([this](Requests::Receiver next, Requests::Completed) { return Prepare(std::move(next)); })
        .First();
  }

 private:
  static constexpr double RequestLimitSeconds = 8;

  // The store and the timer race, and the first to finish settles what the rate button will do. If
  // the store succeeds after 3 seconds, the timer is stopped and the dialog can be used. If it is
  // still silent after 8 seconds, the timer rules the dialog out and the button will lead to the
  // store's page; an answer in the ninth second is then dropped.
  rx::Subscription Prepare(Requests::Receiver next) {
    loadNativeReviewFiled_ = false;
    // The local copy ties the callbacks below to this attempt, even after a later subscription has
    // replaced the member.
    const auto flow = reviewFlowEvent_ = std::make_shared<ReviewFlowEvent>(reviewManager_);
    const auto finish = [this, next = std::move(next)](ERequestReviewStatus status) {
      // Set before the subscriber hears anything, since he may open the window straight away. The
      // real result is kept here alone; he is told Success either way.
      loadNativeReviewFiled_ = status != ERequestReviewStatus::Success;
      next(ERequestReviewStatus::Success);
    };
    rx::Subscription timer = engine::Device::Current().scheduler().After(RequestLimitSeconds, [flow, finish] {
      flow->DisposeLaunch();
      finish(ERequestReviewStatus::ExternalError);
    });
    flow->RequestReview(finish);
    // Also ended by the first status.
    return rx::Subscription([flow, timer]() mutable {
      timer.Dispose();
      flow->DisposeRequest();
    });
  }

  // Leads to the store's page when the preparation failed or was not asked for, and also when the
  // dialog itself reports a failure. Another press in the same attempt launches nothing, because a
  // flow launches once.
  void OnRateUs() override {
    LogFlow("OnRateUs _loadNativeReviewFiled: {0}", loadNativeReviewFiled_);
    if (loadNativeReviewFiled_ || !reviewFlowEvent_) return ReviewLinks::OpenStorePage();
    reviewFlowEvent_->LaunchReview([](ELaunchReviewStatus status) {
      if (status != ELaunchReviewStatus::Success) ReviewLinks::OpenStorePage();
    });
  }

  kits::IReviewManager& reviewManager_;
  std::shared_ptr<ReviewFlowEvent> reviewFlowEvent_;
  // The store's dialog cannot be used.
  bool loadNativeReviewFiled_ = false;
};

// Adds a log and the memory of having asked to whichever wrapper the platform has. Launching does
// not mark the player as asked: until the caller uses ReviewComplete, NeedAppReview can go on
// being true.
class AppReviewService final : public Implements<IAppReviewService> {
 public:
  INJECT(AppReviewService(IAppReviewPlatformWrapper& wrapper, IPlayerPrefsManager& prefs))
      : wrapper_(wrapper), prefs_(prefs) {}

  // The presence of the key decides, not its value.
  bool NeedAppReview() override { return !prefs_.HasKey(CompletedKey) && wrapper_.IsCanReviewApp(); }
  Requests RequestReview() override { return Logged("RequestReview", wrapper_.RequestReview()); }
  Launches LaunchReview() override { return Logged("LaunchReview", wrapper_.LaunchReview()); }

  void ReviewComplete() override {
    prefs_.SetValue(CompletedKey, 1);
    // Written out at once, so that the player is not asked again if the game ends soon after.
    prefs_.Save();
  }

 private:
  static constexpr const char* CompletedKey = "AppReview.Completed";

  template <class Status>
  static rx::Stream<Status> Logged(const char* operation, const rx::Stream<Status>& statuses) {
    // The filter lets each status pass and serves to log it on the way to the subscriber.
    return statuses.Filter([operation](Status status) {
      types::Log::Info(types::Format("[AppReviewService] {0}: {1}", operation, status));
      return true;
    });
  }

  IAppReviewPlatformWrapper& wrapper_;
  IPlayerPrefsManager& prefs_;
};

class AppReviewInstaller final : public inject::Installer {
 public:
  void InstallBindings(inject::Container& container) override {
    container.Bind<kits::IReviewManager>().FromInstance(
        engine::Device::Current().Part<kits::FakeReviewManager>());
    container.BindInterfaces(WrapperOfPlatform()).Single();
    container.BindInterfaces<AppReviewService>().Single();
  }

 private:
  static constexpr int FirstAndroidLevelWithDialog = 21;

  // The editor is tested first, so it gets its harmless button whatever the other tests would say.
  // On Android, level 20 gets the store's page and level 21 the store's own dialog.
  static const inject::Class& WrapperOfPlatform() {
    if (Utils::PlatformUtils::IsEditor()) return inject::ClassOf<EditorAppReviewWrapper>();
    if (!Utils::PlatformUtils::IsAndroid()) return inject::ClassOf<EmptyAppReviewWrapper>();
    if (Utils::AndroidUtils::GetSDKInt() < FirstAndroidLevelWithDialog)
      return inject::ClassOf<GoogleAppReviewSDKLess21Wrapper>();
    return inject::ClassOf<GoogleAppReviewSDKGEqual21Wrapper>();
  }
};

}  // namespace
}  // namespace AppReview

void Modules::Monetization::Device::RegisterAppReview() {
  engine::RegisterComponent<AppReview::AppReviewInstaller>();
}
