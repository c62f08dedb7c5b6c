#pragma once

#include "engine/canvas/widgets.h"
#include "windows/controller.h"

struct IInterstitialAdUIResolver;

namespace Game::Ui {

// The button in the upper right corner that most windows of the game share. They list it last, so their other
// views must leave that corner free.
class CloseView final : public SimpleUi::UiView {
 public:
  engine::Handle<engine::Button> ButtonClose;
  engine::Handle<engine::Text> TextCaptionClose;

  RECORD(CloseView, (ButtonClose), (TextCaptionClose))
};

class CloseViewController final : public Extends<SimpleUi::UiController<CloseView>, inject::IInitializable> {
 public:
  INJECT(CloseViewController(inject::SignalBus& signalBus, IInterstitialAdUIResolver& interstitials))
      : signalBus_(signalBus), interstitials_(interstitials) {}

  void Initialize() override;

 private:
  inject::SignalBus& signalBus_;
  IInterstitialAdUIResolver& interstitials_;
};

}  // namespace Game::Ui
