/*
 * Ties the home button to the end of the main loop and registers the spare views and row
 * components with the engine.
 */
#include "ui/menu/spare_views.h"

#include "ui/menu/registration.h"
#include "windows/binding.h"

namespace Game::Ui {

void HomeController::Initialize() {
  // Disposes the whole bootstrap, not just this window.
  OnClick(*View().Home, [this] { bootstrap_.Dispose(); });
}

}  // namespace Game::Ui

void Modules::Ui::Menu::RegisterSpareViews() {
  using namespace Game::Ui;
  SimpleUi::RegisterView<HomeController, HomeView>();
  engine::RegisterComponent<ResultRankItemView>();
  engine::RegisterComponent<CollectionResultRankItem>();
  engine::RegisterComponent<PlayerResultPlace>();
  engine::RegisterComponent<PlayerPlace>();
  engine::RegisterComponent<InGameLeaderboardView>();
}
