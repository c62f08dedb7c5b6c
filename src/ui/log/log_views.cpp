/*
 * Shows signals on the HUD as text that moves or fades. Each controller subscribes to one signal
 * in Initialize and drives its view. Log lines and notifications pass through a queue that spaces
 * them out, while damage goes to its view at once and restarts the fade there. State that lasts as
 * long as an animation, such as a pooled line or IsVisible, is given back when its tween
 * completes.
 */
#include "ui/log/log_views.h"

#include "core/signals/game.h"
#include "core/signals/messages.h"
#include "tween/object_tweens.h"
#include "ui/log/registration.h"
#include "ui/utils/fade.h"
#include "ui/utils/number_text.h"
#include "windows/binding.h"

namespace Game::Ui {

using namespace Signals;
using ::Core::Utils::DoAlpha;

void LogWithShadow::Show(std::string text) {
  object().SetActive(true);
  TextLog->text(std::move(text));
  // An earlier fade may have left the group at 0, so each text needs its alpha set anew.
  CanvasGroup->alpha(ImageShadow->color().a);
}

// --- the game log

void DisplayLogView::OnCreated() {
  poolText_.emplace(*LogWithShadow, *LogWithShadow->object().parent(), PoolCount);
}

void DisplayLogView::ShowMessage(const std::string& message, const std::shared_ptr<engine::Sprite>& icon) {
  if (!poolText_) return;
  auto& line = poolText_->GetFirstAvailable();
  line.Show(types::ToUpper(message));
  line.ImageIcon->enabled(icon != nullptr);
  line.ImageIcon->sprite(icon);
  line.object().localPosition(StartPoint->object().localPosition());

  // The move takes 2.5 s. The fade starts after a third of it, about 0.83 s, and lasts the other
  // 1.67 s, so both end together and the line is released unseen.
  tween::Sequence()
      .Append(tween::LocalMove(line.object(), EndPoint->object().localPosition(), MoveDurationS))
      .Insert(startFadeTimeS_, DoAlpha(*line.CanvasGroup, 0, fadeDurationS_))
      .SetEase(tween::InCubic)
      .OnComplete([this, &line] { poolText_->Release(line); });
}

void DisplayLogView::OnHide() {
  if (!poolText_) return;
  // A tween that ran on would take its line away from the next message.
  for (auto& line : poolText_->GetActiveTemplates()) tween::KillAll(line.object());
  // Lines still on their way have not reached OnComplete, so they are given back here.
  poolText_->ReleaseAll();
}

void DisplayLogViewController::Initialize() {
  View().LogWithShadow->TextLog->text("");
  lines_.Set(signalBus_.Subscribe<SignalDisplayLog>([this](const SignalDisplayLog& line) {
    // The line is captured by value, because the queue may run this after the signal is gone.
    queue_->AddToQueue([this, line] { View().ShowMessage(line.Message, line.Icon); }, DelayTimeS);
  }));
}

// --- damage to enemies

void AttackDamageLogView::LogDamage(float damage) {
  // The old fade must end first, or it would go on dimming the new number and clear IsVisible too
  // early.
  tween_.Kill();
  IsVisible = true;
  LogWithShadow->Show(types::Format("-{0} HP", LocalNumberText(damage)));
  tween_ = DoAlpha(*LogWithShadow->CanvasGroup, 0, FadeDuration).SetDelay(DelayBeforeFade).OnComplete([this] {
    IsVisible = false;
  });
}

void AttackDamageLogViewController::Initialize() {
  View().LogWithShadow->TextLog->text("");
  hits_.Set(signalBus_.Subscribe<SignalDealDamageEnemy>([this](const SignalDealDamageEnemy& hit) {
    // Hits of 5 and then 7 show 12 if the second lands before the fade ends, 2.5 s after the
    // first; later, it shows 7.
    currentDamage_ = View().IsVisible ? currentDamage_ + hit.Damage : hit.Damage;
    View().LogDamage(currentDamage_);
  }));
}

// --- notifications

void NotificationView::ShowMessage(std::string message, float duration) {
  TextMessage->text(std::move(message));
  // With a duration of 3 it fades in until 0.7 s, stays until 3.7 s and is gone at 4.4 s. The
  // controller's queue delay is 4.75 s, so banners do not overlap.
  tween::Sequence()
      .Append(DoAlpha(*CanvasGroup, 1, DURATION_FADE_S).SetEase(tween::OutBack))
      .Insert(DURATION_FADE_S + duration, DoAlpha(*CanvasGroup, 0, DURATION_FADE_S).SetEase(tween::InBack));
}

void NotificationViewController::Initialize() {
  View().TextMessage->text("");
  View().SetStateHide();
  notifications_.Set(
      signalBus_.Subscribe<SignalShowNotification>([this](const SignalShowNotification& signal) {
        queue_->AddToQueue([this, message = signal.Message] { ShowMessage(message); }, delayTimeS_);
      }));
}

}  // namespace Game::Ui

void Modules::Ui::Log::RegisterViews() {
  using namespace Game::Ui;
  engine::RegisterComponent<LogWithShadow>();
  SimpleUi::RegisterView<DisplayLogViewController, DisplayLogView>();
  SimpleUi::RegisterView<AttackDamageLogViewController, AttackDamageLogView>();
  SimpleUi::RegisterView<NotificationViewController, NotificationView>();
}
