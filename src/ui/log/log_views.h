#pragma once

#include <memory>
#include <optional>
#include <string>

#include "core/utils/pools/template_pool.h"
#include "core/utils/time/queue_helper.h"
#include "engine/canvas/canvas.h"
#include "engine/canvas/widgets.h"
#include "tween/tween.h"
#include "windows/controller.h"

// What passes over the HUD: the lines of the game log, the damage that the player deals, and notifications.
namespace Game::Ui {

// One line.
class LogWithShadow final : public engine::Component {
 public:
  engine::Handle<engine::Image> ImageShadow;
  engine::Handle<engine::Text> TextLog;
  engine::Handle<engine::Image> ImageIcon;
  engine::Handle<engine::CanvasGroup> CanvasGroup;

  // With the alpha of its shadow.
  void Show(std::string text);

  RECORD(LogWithShadow, (ImageShadow), (TextLog), (ImageIcon), (CanvasGroup))
};

// Each line rises from the start to the end point and fades on its way.
class DisplayLogView final : public SimpleUi::UiView {
 public:
  static constexpr int PoolCount = 10;
  static constexpr float MoveDurationS = 2.5f;

  // All lines are copies of this one.
  engine::Handle<::Game::Ui::LogWithShadow> LogWithShadow;
  engine::Handle<engine::RectTransform> StartPoint;
  engine::Handle<engine::RectTransform> EndPoint;

  void OnCreated() override;
  // The icon may be null.
  void ShowMessage(const std::string& message, const std::shared_ptr<engine::Sprite>& icon);

  // For trying a template out.
  void ShowMessageTestInEditor() { ShowMessage("Very very long message!!!", nullptr); }

  RECORD(DisplayLogView, (LogWithShadow), (StartPoint), (EndPoint))

 private:
  static constexpr float startFadeTimeS_ = MoveDurationS / 3;
  static constexpr float fadeDurationS_ = MoveDurationS - startFadeTimeS_;

  void OnHide() override;

  // From when the view is first shown.
  std::optional<MvUtils::TemplatePool<::Game::Ui::LogWithShadow>> poolText_;
};

class DisplayLogViewController final
    : public Extends<SimpleUi::UiController<DisplayLogView>, inject::IInitializable, inject::IDisposable> {
 public:
  // From one line to the next.
  static constexpr float DelayTimeS = 1.7f;

  INJECT(DisplayLogViewController(inject::SignalBus& signalBus,
                                  std::shared_ptr<::Game::Utils::Queue::IQueueHelper> queue))
      : signalBus_(signalBus), queue_(std::move(queue)) {}

  void Initialize() override;
  void Dispose() override { queue_->Reset(); }

 private:
  inject::SignalBus& signalBus_;
  std::shared_ptr<::Game::Utils::Queue::IQueueHelper> queue_;
  rx::SerialSubscription lines_;
};

class AttackDamageLogView final : public SimpleUi::UiView {
 public:
  // In seconds.
  static constexpr float DelayBeforeFade = 0.8f;
  static constexpr float FadeDuration = 1.7f;

  engine::Handle<::Game::Ui::LogWithShadow> LogWithShadow;
  bool IsVisible = false;

  void LogDamage(float damage);

  // For trying a template out.
  void ShowMessageTestInEditor() { LogDamage(13); }

  RECORD(AttackDamageLogView, (LogWithShadow))

 private:
  tween::Tween tween_;
};

// Hits that land while the number is on the screen add to it.
class AttackDamageLogViewController final
    : public Extends<SimpleUi::UiController<AttackDamageLogView>, inject::IInitializable> {
 public:
  INJECT(AttackDamageLogViewController(inject::SignalBus& signalBus)) : signalBus_(signalBus) {}

  void Initialize() override;

 private:
  inject::SignalBus& signalBus_;
  rx::SerialSubscription hits_;
  float currentDamage_ = 0;
};

class NotificationView final : public SimpleUi::UiView {
 public:
  static constexpr float DURATION_FADE_S = 0.7f;

  engine::Handle<engine::Text> TextMessage;
  engine::Handle<engine::SceneObject> Root;
  engine::Handle<engine::CanvasGroup> CanvasGroup;

  // It stays for so many seconds between its two fades.
  void ShowMessage(std::string message, float duration);
  void SetStateHide() { CanvasGroup->alpha(0); }

  // For trying a template out.
  void TestShowMessage() { ShowMessage("Very very long message!!! Very very long message!!!", 2); }
  void TestSetStateHide() { SetStateHide(); }

  RECORD(NotificationView, (TextMessage), (Root), (CanvasGroup))
};

class NotificationViewController final
    : public Extends<SimpleUi::UiController<NotificationView>, inject::IInitializable, inject::IDisposable> {
 public:
  static constexpr float DURATION_SHOW_S = 3;

  INJECT(NotificationViewController(inject::SignalBus& signalBus,
                                    std::shared_ptr<::Game::Utils::Queue::IQueueHelper> queue))
      : signalBus_(signalBus), queue_(std::move(queue)) {}

  void Initialize() override;
  void Dispose() override { queue_->Reset(); }

  // At once, past the queue.
  void ShowMessage(std::string message) { View().ShowMessage(std::move(message), DURATION_SHOW_S); }

 private:
  // A banner with both its fades, and half a fade's rest.
  static constexpr float delayTimeS_ = DURATION_SHOW_S + NotificationView::DURATION_FADE_S * 2.5f;

  inject::SignalBus& signalBus_;
  std::shared_ptr<::Game::Utils::Queue::IQueueHelper> queue_;
  rx::SerialSubscription notifications_;
};

}  // namespace Game::Ui
