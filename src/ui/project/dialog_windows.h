/*
 * Defines the view, controller and window of two popups, one that informs and one that asks. The
 * window adds its controller, and the controller listens on the signal bus and writes to its view.
 * Initialize has to run before the first signal is fired, since contents reach a controller by
 * that subscription alone. Both controllers are reused from one message to the next, and each
 * message overwrites the last.
 */
#pragma once

#include <functional>
#include <string>

#include "core/signals/messages.h"
#include "engine/canvas/widgets.h"
#include "presentation/ui_sounds.h"
#include "rx/subscription.h"
#include "windows/window.h"
#include "windows/window_signals.h"

// The popups behind ui/alerts.h.

class AlertView final : public Extends<SimpleUi::UiView, MvUtils::MvAudio::IMvUiSoundPlayable> {
 public:
  // The dimmed area around the box.
  engine::Handle<engine::Button> CloseArea;
  engine::Handle<engine::Button> CloseButton;
  engine::Handle<engine::Text> Message;
  engine::Handle<engine::Text> TextClose;

  // The click sound is attached to CloseButton and not to CloseArea, though both close the box.
  RECORD(AlertView, (CloseArea), (CloseButton, MvUtils::MvAudio::UiSoundAttribute{"Click"}), (Message),
         (TextClose))
};

class AlertController final : public Extends<SimpleUi::UiController<AlertView>, inject::IInitializable> {
 public:
  INJECT(AlertController(inject::SignalBus& signalBus)) : signalBus_(signalBus) {}

  void Initialize() override;

 private:
  inject::SignalBus& signalBus_;
  // Holds a single subscription, set by Initialize.
  rx::SerialSubscription alerts_;
};

class AlertWindow final : public Extends<SimpleUi::WindowBase, SimpleUi::IPopUp> {
 public:
  std::string Name() const override { return "Alert"; }

 protected:
  void AddControllers() override { AddController<AlertController>(); }
};

class ConfirmationView final : public Extends<SimpleUi::UiView, MvUtils::MvAudio::IMvUiSoundPlayable> {
 public:
  engine::Handle<engine::Button> CloseArea;
  engine::Handle<engine::Button> CloseButton;
  engine::Handle<engine::Button> ConfirmButton;
  // The two looks of the button that confirms.
  engine::Handle<engine::Image> ImageGreenButton;
  // Shown for a red question, with the green image hidden, and the other way round for a green
  // one.
  engine::Handle<engine::Image> ImageRedButton;
  engine::Handle<engine::Text> Message;
  engine::Handle<engine::Text> TextClose;

  RECORD(ConfirmationView, (CloseArea), (CloseButton, MvUtils::MvAudio::UiSoundAttribute{"Click"}),
         (ConfirmButton, MvUtils::MvAudio::UiSoundAttribute{"Click"}), (ImageGreenButton), (ImageRedButton),
         (Message), (TextClose))
};

class ConfirmationViewController final
    : public Extends<SimpleUi::UiController<ConfirmationView>, inject::IInitializable> {
 public:
  INJECT(ConfirmationViewController(inject::SignalBus& signalBus)) : signalBus_(signalBus) {}

  void Initialize() override;

 private:
  // Fills the view and stores the action; throws on a colour other than green or red.
  void Ask(const Game::Signals::SignalConfirmation& question);
  // Empties executeAction_ whatever the answer, so one question runs its action at most once.
  void Answer(bool isConfirmed);

  inject::SignalBus& signalBus_;
  rx::SerialSubscription questions_;
  // Set by Ask and emptied by Answer; may be empty, in which case confirming just closes the
  // window.
  std::function<void()> executeAction_;
};

class ConfirmationWindow final : public Extends<SimpleUi::WindowBase, SimpleUi::IPopUp> {
 public:
  std::string Name() const override { return "Confirmation"; }

 protected:
  void AddControllers() override { AddController<ConfirmationViewController>(); }
};
