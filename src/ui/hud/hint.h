#pragma once

#include <optional>

#include "core/signals/hints.h"
#include "engine/canvas/canvas.h"
#include "engine/canvas/widgets.h"
#include "monetization/rewarded_ad_listener.h"
#include "presentation/ui_sounds.h"
#include "quests/tutorial_related_object.h"
#include "windows/controller.h"

struct IRewardVideoService;

namespace Db::Icons {
struct IIconsDatabase;
}
namespace Survival {
class CoinPurse;
}

// The banner that offers the player a shortcut: for an ad, for coins or for nothing.
namespace Game::Ui {

namespace Shop {
class FrictionlessIapPurchaseViewController;
}

class HintView final : public Extends<SimpleUi::UiView, MvUtils::MvAudio::IMvUiSoundPlayable> {
 public:
  engine::Handle<engine::CanvasGroup> Canvas;
  engine::Handle<engine::Text> Message;
  engine::Handle<engine::Text> ButtonText;
  engine::Handle<engine::Button> ButtonAccept;
  // The frame of the icon.
  engine::Handle<engine::SceneObject> Left;
  engine::Handle<engine::Image> ImageIcon;
  engine::Handle<engine::SceneObject> ImageCoins;
  engine::Handle<engine::Text> TextCoinPrice;
  engine::Handle<engine::SceneObject> ImageVideo;

  // A banner that is not shown lets fingers through.
  void SetBannerShown(bool isShown);

  RECORD(HintView, (Canvas), (Message), (ButtonText),
         (ButtonAccept, MvUtils::MvAudio::UiSoundAttribute{"Click"}), (Left), (ImageIcon), (ImageCoins),
         (TextCoinPrice), (ImageVideo))
};

// Shows one hint at a time, while the HUD is shown and no tutorial runs.
class HintViewController final : public Extends<SimpleUi::UiController<HintView>, inject::IDisposable,
                                                Libs::MvTutorial::ITutorialRelatedObject>,
                                 public Libs::AdWrapper::ARewardedAdListener {
 public:
  INJECT(HintViewController(Shop::FrictionlessIapPurchaseViewController& coinOffer,
                            IRewardVideoService& adsService, ::Db::Icons::IIconsDatabase& iconsDatabase,
                            inject::SignalBus& signalBus, Survival::CoinPurse& purse))
      : coinOffer_(coinOffer),
        adsService_(adsService),
        iconsDatabase_(iconsDatabase),
        signalBus_(signalBus),
        purse_(purse) {}

  void Dispose() override { disposables_.Dispose(); }
  void HandleStartTutorial() override { activated_ = false; }
  void HandleCompleteTutorial() override { activated_ = true; }

 private:
  using Hint = Signals::Hint::SignalDisplayHint;

  static constexpr float cancelDelayS_ = 5;
  static constexpr double DoubleTapSeconds = 1;

  void OnShow() override;
  void OnHide() override;
  void OnAdRewarded() override { Execute(); }
  void OnAdDeclined() override { ResetBanner(); }

  void Display(const Hint& hint);
  void ResetBanner();
  void Accept(const Hint& hint);
  // Coins that were just bought are not yet credited.
  void PayWithCoins(int boughtCoins);
  void Execute();

  Shop::FrictionlessIapPurchaseViewController& coinOffer_;
  IRewardVideoService& adsService_;
  ::Db::Icons::IIconsDatabase& iconsDatabase_;
  inject::SignalBus& signalBus_;
  Survival::CoinPurse& purse_;
  // Of the hint on the screen.
  rx::SubscriptionGroup disposables_;
  rx::SerialSubscription signalDisposable_;
  // The one that was accepted and waits to be paid for, long after its banner has gone.
  std::optional<Hint> hint_;
  // Until then the button does nothing: it may be the second half of a double tap that presses it.
  double nextPressS_ = 0;
  bool activated_ = true;
};

}  // namespace Game::Ui
