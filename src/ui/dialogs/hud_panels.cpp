/*
 * Turns signals into panels over the running game. The controllers of the dialog, the
 * construction's health and the short message subscribe in Initialize, hide their views there and
 * later pass on what a signal brings; the views do the fading. Dialogs also keep state between
 * signals, since one that must be read holds back the next. A fade that is still running is
 * finished, turned round or killed before another starts, so that two never pull at the same
 * alpha.
 */
#include "ui/dialogs/hud_panels.h"

#include "core/signals/construction.h"
#include "core/signals/messages.h"
#include "tween/object_tweens.h"
#include "types/log.h"
#include "ui/dialogs/registration.h"
#include "ui/status/indicators.h"
#include "ui/utils/fade.h"
#include "ui/utils/number_text.h"
#include "windows/binding.h"

namespace Game::Ui {

using namespace Signals;
using ::Core::Utils::DoAlpha;

// --- a dialog

void DialogView::CompleteFades() {
  tween::CompleteAll(*body);
  tween::CompleteAll(*canvasGroup);
}

void DialogView::FadeIn(std::string description) {
  // Ends a fade-out that is still running before anything is set, so that its last step, which
  // hides the root, cannot come after SetActive(true).
  CompleteFades();
  textDescription->text(std::move(description));
  canvasGroup->alpha(0);
  root->SetActive(true);
  tween::Scale(*body, types::Vector3::One, FADE_DURATION).SetEase(tween::OutBack);
  DoAlpha(*canvasGroup, 1, FADE_DURATION);
}

void DialogView::FadeOut(std::function<void()> whenGone) {
  if (!body || !canvasGroup) return;
  CompleteFades();
  tween::ScaleY(*body, 0, FADE_DURATION).SetEase(tween::InBack);
  DoAlpha(*canvasGroup, 0, FADE_DURATION).OnComplete([this, whenGone = std::move(whenGone)] {
    // First, since the action may bring the next dialog.
    root->SetActive(false);
    if (whenGone) whenGone();
  });
}

void DialogViewController::Initialize() {
  View().root->SetActive(false);
  View().canvasGroup->alpha(0);
  dialogs_.Set(signalBus_.Subscribe<SignalShowDialogPopup>([this](const SignalShowDialogPopup& dialog) {
    // A dialog that must be read keeps its place and the newcomer waits in next_, which has room
    // for one: if B and then C arrive during such an A, C follows A.
    if (shown_ && shown_->StaysUntilRead)
      next_ = dialog;
    else
      Show(dialog);
  }));
  OnClick(*View().ButtonComplete, [this] { Dismiss(); });
}

void DialogViewController::Show(const SignalShowDialogPopup& dialog) {
  types::Log::Info("[DialogViewController] " + dialog.Description);
  View().FadeIn(dialog.Description);
  shown_ = dialog;
}

void DialogViewController::Dismiss() {
  if (!shown_) return;
  // shown_ is emptied before the fade starts, so a second click during the fade finds nothing to
  // dismiss and the action is not started twice.
  View().FadeOut([this, complete = std::exchange(shown_, std::nullopt)->Complete] {
    if (complete) complete();
    if (const auto next = std::exchange(next_, std::nullopt)) Show(*next);
  });
}

// --- a construction's health

void ConstructionInfoView::SetHealth(float health, float maximum) {
  if (shownHealth_ == std::pair(health, maximum)) return;
  shownHealth_.emplace(health, maximum);
  const float share = ShareOf(health, maximum);
  healthText->text(LocalNumberText(health) + " / " + LocalNumberText(maximum));
  healthImage->color(healthColorGradient.Evaluate(share));
  healthImage->fillAmount(share);
}

void ConstructionInfoView::SetVisible(bool visible, bool animated) {
  constexpr float FadeSeconds = 0.2f;
  const float alpha = visible ? 1 : 0;
  if (!animated) {
    tweener_.Kill();
    canvasGroup->alpha(alpha);
  } else if (tweener_) {
    // A fade under way is turned to the new target with the time it has run so far, not the full
    // 0.2 seconds: one reversed after 0.05 seconds is given 0.05.
    tweener_.RestartTo(alpha, tweener_.Elapsed());
  } else if (canvasGroup->alpha() != alpha) {
    tweener_ = DoAlpha(*canvasGroup, alpha, FadeSeconds);
  }
}

void ConstructionInfoViewController::Initialize() {
  using namespace Construction;
  View().SetVisible(false, false);
  subscriptions_.Add(
      signalBus_.Subscribe<SignalShowConstructionInfo>([this](const SignalShowConstructionInfo& info) {
        // Fades in only if nothing was shown before; going straight from one construction to
        // another just changes the values and the place.
        if (std::exchange(constructionUid_, info.Uid) == Uid::Empty) View().SetVisible(true, true);
        View().SetHealth(info.Health, info.MaxHealth);
        View().object().position(info.ScreenPosition);
      }));
  subscriptions_.Add(signalBus_.Subscribe<SignalHideConstructionInfo>([this] {
    View().SetVisible(false, true);
    constructionUid_ = Uid::Empty;
  }));
}

// --- a short message

void InfoMessageView::ShowMessage(std::string message) {
  constexpr float StaySeconds = 2;
  constexpr float FadeSeconds = 0.5f;
  sequence_.Kill();
  MessageText->text(std::move(message));
  CanvasGroup->alpha(1);
  // Full for 2 seconds, then out over 0.5. A message that comes at 2.2 seconds kills the fade and
  // starts again at full alpha.
  sequence_ = DoAlpha(*CanvasGroup, 0, FadeSeconds).SetDelay(StaySeconds);
}

void InfoMessageView::OnHide() {
  sequence_.Kill();
  CanvasGroup->alpha(0);
}

void InfoMessageViewController::Initialize() {
  View().CanvasGroup->alpha(0);
  messages_.Set(signalBus_.Subscribe<SignalInfoMessage>(
      [this](const SignalInfoMessage& info) { View().ShowMessage(info.Message); }));
}

}  // namespace Game::Ui

void Modules::Ui::Dialogs::RegisterHudPanels() {
  using namespace Game::Ui;
  SimpleUi::RegisterView<DialogViewController, DialogView>();
  SimpleUi::RegisterView<ConstructionInfoViewController, ConstructionInfoView>();
  SimpleUi::RegisterView<InfoMessageViewController, InfoMessageView>();
  SimpleUi::RegisterView<BackgroundViewController, BackgroundView>();
}
