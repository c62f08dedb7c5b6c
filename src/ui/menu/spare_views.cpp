#include "ui/menu/spare_views.h"

#include "ui/menu/registration.h"
#include "windows/binding.h"

namespace Game::Ui {

void HomeController::Initialize() {
  OnClick(*View().Home, [this] { bootstrap_.Dispose(); });
}

void RegisterSpareViews() {
  SimpleUi::RegisterView<HomeController, HomeView>();
  engine::RegisterComponent<ResultRankItemView>();
  engine::RegisterComponent<CollectionResultRankItem>();
  engine::RegisterComponent<PlayerResultPlace>();
  engine::RegisterComponent<PlayerPlace>();
  engine::RegisterComponent<InGameLeaderboardView>();
}

}  // namespace Game::Ui
