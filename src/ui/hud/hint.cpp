/*
 * Shows a hint as a banner and carries out its action once the player has accepted and paid.
 * Display fills the banner and starts its timer; Accept stores the hint in hint_ and picks the way
 * of payment. Ads and purchases answer later through callbacks, which meet again in Execute. The
 * banner and the accepted hint therefore have separate lives.
 */
#include "ui/hud/hint.h"

#include "core/db/presentation/icons.h"
#include "engine/device/device.h"
#include "monetization/ads_service.h"
#include "monetization/shop/product_windows.h"
#include "rx/scheduler.h"
#include "survival/coin_purse.h"
#include "types/log.h"
#include "ui/hud/registration.h"
#include "windows/binding.h"

namespace Game::Ui {
namespace {

using enum ::Core::Utils::CompleteActionSourceType;

// Under this name ads are shown and coins are booked.
std::string PlaceOf(const Signals::Hint::SignalDisplayHint& hint) {
  return "Hint_" + types::EnumName(hint.Type);
}

}  // namespace

void HintView::SetBannerShown(bool isShown) {
  Canvas->alpha(isShown ? 1 : 0);
  Canvas->interactable(isShown);
  Canvas->blocksRaycasts(isShown);
}

void HintViewController::OnShow() {
  ResetBanner();
  // Hints that arrive while the HUD is hidden or a tutorial runs are dropped, not queued.
  signalDisposable_.Set(signalBus_.Subscribe<Hint>([this](const Hint& hint) {
    if (activated_) Display(hint);
  }));
  types::Log::Info("[HintViewController] OnShow");
}

void HintViewController::OnHide() {
  ResetBanner();
  signalDisposable_.Clear();
  types::Log::Info("[HintViewController] OnHide");
}

void HintViewController::Display(const Hint& hint) {
  // Drops the timer and the click of the previous hint. One shown at 0 s and replaced at 3 s leads
  // to a banner that goes at 8 s, not at 5.
  disposables_.Clear();
  disposables_.Add(engine::Device::Current().scheduler().After(cancelDelayS_, [this] { ResetBanner(); }));

  HintView& view = View();
  view.Message->text(hint.Message);
  view.ButtonText->text(hint.ButtonText);
  // A hint without an action is a mere message: it has no button and goes when its time is up.
  view.ButtonAccept->object().SetActive(static_cast<bool>(hint.ExecuteAction));
  if (hint.ExecuteAction)
    disposables_.Add(view.ButtonAccept->clicked().Subscribe([this, hint] { Accept(hint); }));

  view.ImageVideo->SetActive(hint.CompleteActionSourceType == Ads);
  view.ImageCoins->SetActive(hint.CompleteActionSourceType == Coins);
  view.TextCoinPrice->object().SetActive(hint.CompleteActionSourceType == Coins);
  view.TextCoinPrice->text(std::to_string(hint.CoinPrice));

  const bool hasIcon = hint.ObjectType != ::Db::EObjectType::None;
  if (hasIcon) view.ImageIcon->sprite(iconsDatabase_.GetIconObject(hint.ObjectType));
  // Without an object the sprite of an earlier hint stays set, but its frame is hidden.
  view.Left->SetActive(hasIcon);
  view.SetBannerShown(true);
}

// Leaves hint_ alone, because a payment may still be under way for it.
void HintViewController::ResetBanner() {
  disposables_.Clear();
  View().SetBannerShown(false);
}

void HintViewController::Accept(const Hint& hint) {
  if (engine::Device::Current().clock().unscaledTime() < nextPressS_) return;
  // The copy must come before ResetBanner, which drops the subscription whose lambda owns the hint
  // passed in.
  hint_ = hint;
  ResetBanner();
  if (hint_->CompleteActionSourceType == Coins)
    PayWithCoins(0);
  else if (hint_->CompleteActionSourceType == Ads)
    adsService_.Show(Libs::AdWrapper::AdRequest::Create(PlaceOf(*hint_), this));
  else
    Execute();
}

void HintViewController::PayWithCoins(int boughtCoins) {
  if (!hint_) return;
  // At a price of 50 with 30 in the purse, the first pass opens the offer; with 20 bought, the
  // second can pay.
  if (purse_.CanPay(hint_->CoinPrice, boughtCoins)) {
    purse_.Pay(hint_->CoinPrice, {PlaceOf(*hint_), {}});
    return Execute();
  }
  SimpleUi::OpenWindowOnce<Shop::FrictionlessIapPurchaseWindow>(signalBus_, coinOffer_,
                                                                SimpleUi::EWindowLayer::Local);
  coinOffer_.Open([this](int bought) { PayWithCoins(bought); },
                  {::Db::Reward::ERewardType::Coins, hint_->CoinPrice}, {hint_->IapSourceType});
}

void HintViewController::Execute() {
  // Emptying hint_ before the action runs means that a repeated callback finds nothing to execute
  // again.
  if (const std::optional<Hint> hint = std::exchange(hint_, std::nullopt)) {
    nextPressS_ = engine::Device::Current().clock().unscaledTime() + DoubleTapSeconds;
    hint->ExecuteAction();
    signalBus_.Fire(Signals::Hint::SignalAcceptHint{hint->Type});
  }
  ResetBanner();
}

}  // namespace Game::Ui

void Modules::Ui::Hud::RegisterHintView() {
  using namespace Game::Ui;
  SimpleUi::RegisterView<HintViewController, HintView>();
}
