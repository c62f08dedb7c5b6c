/*
 * Creates an action entity for a full revival once the label has been shown for 4 seconds; hiding
 * it clears the timer, so the next showing waits the whole time again.
 */
#include "ui/menu/game_ended.h"

#include "actions/generated/action_context.h"
#include "engine/device/device.h"
#include "rx/scheduler.h"
#include "ui/menu/registration.h"
#include "windows/binding.h"

namespace Game::Ui {

void GameEndedOnlyLabelViewController::OnShow() {
  reviveTimer_.Set(engine::Device::Current().scheduler().After(
      ShowSec, [this] { action_.CreateEntity()->AddRevive(/*Full=*/true); }));
}

}  // namespace Game::Ui

void Modules::Ui::Menu::RegisterGameEndedView() {
  using namespace Game::Ui;
  SimpleUi::RegisterView<GameEndedOnlyLabelViewController, GameEndedOnlyLabelView>();
}
