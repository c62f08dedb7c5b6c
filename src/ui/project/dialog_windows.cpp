/*
 * Shows alerts and yes-or-no questions as popups on the Project layer. The free functions first
 * fire a signal with the contents and then open the window, while the controllers, subscribed
 * since Initialize, fill their views from that signal. A question's action waits in the controller
 * until a button is pressed.
 */
#include "ui/project/dialog_windows.h"

#include <utility>

#include "engine/objects/scene_object.h"
#include "types/errors.h"
#include "ui/alerts.h"

using Game::Signals::SignalAlert;
using Game::Signals::SignalConfirmation;
using SimpleUi::EWindowLayer;

void ShowAlert(inject::SignalBus& signalBus, std::string message) {
  // Fired first, so that the text is in place when the window opens.
  signalBus.Fire(SignalAlert{std::move(message)});
  SimpleUi::OpenWindow<AlertWindow>(signalBus, EWindowLayer::Project);
}

void AskConfirmation(inject::SignalBus& signalBus, const SignalConfirmation& question) {
  signalBus.Fire(question);
  SimpleUi::OpenWindow<ConfirmationWindow>(signalBus, EWindowLayer::Project);
}

void AlertController::Initialize() {
  alerts_.Set(signalBus_.Subscribe<SignalAlert>(
      [this](const SignalAlert& alert) { View().Message->text(alert.Message); }));
  const auto close = [this] { SimpleUi::CloseWindow(signalBus_, *this, EWindowLayer::Project); };
  OnClick(*View().CloseButton, close);
  OnClick(*View().CloseArea, close);
}

void ConfirmationViewController::Initialize() {
  questions_.Set(signalBus_.Subscribe<SignalConfirmation>(
      [this](const SignalConfirmation& question) { Ask(question); }));
  OnClick(*View().CloseButton, [this] { Answer(false); });
  // A press beside the box counts as a refusal.
  OnClick(*View().CloseArea, [this] { Answer(false); });
  OnClick(*View().ConfirmButton, [this] { Answer(true); });
}

void ConfirmationViewController::Ask(const SignalConfirmation& question) {
  using enum SignalConfirmation::Color;
  View().Message->text(question.Message);
  // A question that arrives before the last is answered replaces its action, which is then not
  // run.
  executeAction_ = question.ExecuteAction;
  // Any other value throws here, before either image is switched, so exactly one of the two is
  // active after a question is accepted.
  if (question.ButtonColor != Green && question.ButtonColor != Red) {
    types::ThrowUnhandled(types::TypeName<SignalConfirmation::Color>(),
                          std::to_string(static_cast<int>(question.ButtonColor)));
  }
  View().ImageGreenButton->object().SetActive(question.ButtonColor == Green);
  View().ImageRedButton->object().SetActive(question.ButtonColor == Red);
}

void ConfirmationViewController::Answer(bool isConfirmed) {
  // Taken first: the action may ask the next question.
  const std::function<void()> action = std::exchange(executeAction_, nullptr);
  // Closed before the action runs, so that a question asked by the action is not closed in its
  // place.
  SimpleUi::CloseWindow(signalBus_, *this, EWindowLayer::Project);
  if (isConfirmed && action) action();
}
