#pragma once

#include <functional>
#include <optional>
#include <string>

#include "core/signals/messages.h"
#include "core/uid.h"
#include "engine/canvas/canvas.h"
#include "engine/canvas/widgets.h"
#include "tween/tween.h"
#include "types/curves.h"
#include "windows/controller.h"

// Panels of the HUD that signals fill. They are no windows: the game goes on under them.
namespace Game::Ui {

// What somebody in the story says. It stays until the player dismisses it.
class DialogView final : public SimpleUi::UiView {
 public:
  // In seconds.
  static constexpr float FADE_DURATION = 0.3f;

  engine::Handle<engine::SceneObject> root;
  // The box, which grows and shrinks.
  engine::Handle<engine::SceneObject> body;
  engine::Handle<engine::CanvasGroup> canvasGroup;
  engine::Handle<engine::Text> textDescription;
  engine::Handle<engine::Button> ButtonComplete;

  void FadeIn(std::string description);
  // The action runs when the dialog has gone. Does nothing without a box or a canvas group.
  void FadeOut(std::function<void()> whenGone);

  RECORD(DialogView, (root), (body), (canvasGroup), (textDescription), (ButtonComplete))

 private:
  void CompleteFades();
};

class DialogViewController final
    : public Extends<SimpleUi::UiController<DialogView>, inject::IInitializable> {
 public:
  INJECT(DialogViewController(inject::SignalBus& signalBus)) : signalBus_(signalBus) {}

  void Initialize() override;

 private:
  void Show(const Signals::SignalShowDialogPopup& dialog);
  void Dismiss();

  inject::SignalBus& signalBus_;
  rx::SerialSubscription dialogs_;
  // It waits to be dismissed.
  std::optional<Signals::SignalShowDialogPopup> shown_;
  std::optional<Signals::SignalShowDialogPopup> next_;
};

// The health of the construction that the player looks at.
class ConstructionInfoView final : public SimpleUi::UiView {
 public:
  engine::Handle<engine::CanvasGroup> canvasGroup;
  types::Gradient healthColorGradient;
  engine::Handle<engine::Text> healthText;
  engine::Handle<engine::Image> healthImage;

  void SetHealth(float health, float maximum);
  void SetVisible(bool visible, bool animated);

  RECORD(ConstructionInfoView, (canvasGroup), (healthColorGradient), (healthText), (healthImage))

 private:
  tween::Tween tweener_;
  // It is told them in every frame.
  std::optional<std::pair<float, float>> shownHealth_;
};

class ConstructionInfoViewController final
    : public Extends<SimpleUi::UiController<ConstructionInfoView>, inject::IInitializable> {
 public:
  INJECT(ConstructionInfoViewController(inject::SignalBus& signalBus)) : signalBus_(signalBus) {}

  void Initialize() override;

 private:
  inject::SignalBus& signalBus_;
  rx::SubscriptionGroup subscriptions_;
  Uid constructionUid_ = Uid::Empty;
};

// A short message that fades by itself. A new one takes the place of the last at once.
class InfoMessageView final : public SimpleUi::UiView {
 public:
  engine::Handle<engine::CanvasGroup> CanvasGroup;
  engine::Handle<engine::Text> MessageText;

  void ShowMessage(std::string message);
  bool IsPlaying() const { return static_cast<bool>(sequence_); }

  RECORD(InfoMessageView, (CanvasGroup), (MessageText))

 private:
  void OnHide() override;

  tween::Tween sequence_;
};

class InfoMessageViewController final
    : public Extends<SimpleUi::UiController<InfoMessageView>, inject::IInitializable> {
 public:
  INJECT(InfoMessageViewController(inject::SignalBus& signalBus)) : signalBus_(signalBus) {}

  void Initialize() override;

 private:
  inject::SignalBus& signalBus_;
  rx::SerialSubscription messages_;
};

class BackgroundView final : public SimpleUi::UiView {};

class BackgroundViewController final : public SimpleUi::UiController<BackgroundView> {};

}  // namespace Game::Ui
