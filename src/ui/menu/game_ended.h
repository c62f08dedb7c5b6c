#pragma once

#include "ui/mode_window.h"

class ActionContext;

// What is shown while the player is dead.
namespace Game::Ui {

struct IGameEndedView : Implements<SimpleUi::IUiView> {};

class AGameEndedView : public Extends<SimpleUi::UiView, IGameEndedView> {};

class GameEndedOnlyLabelView final : public AGameEndedView {};

struct IGameEndedViewController : Implements<SimpleUi::IUiController> {};

// Asks for the player's revival once it has been shown for a while without a break.
class GameEndedOnlyLabelViewController final
    : public Extends<SimpleUi::UiController<GameEndedOnlyLabelView>, IGameEndedViewController> {
 public:
  static constexpr double ShowSec = 4;

  INJECT(GameEndedOnlyLabelViewController(ActionContext& action)) : action_(action) {}

 private:
  void OnShow() override;
  void OnHide() override { reviveTimer_.Clear(); }

  ActionContext& action_;
  rx::SerialSubscription reviveTimer_;
};

class GameEndedWindow final : public MatchModeRelatedWindowBase {
 public:
  std::string Name() const override { return "GameEnded"; }

 protected:
  void AddControllers() override { AddController<IGameEndedViewController>(); }
};

}  // namespace Game::Ui
