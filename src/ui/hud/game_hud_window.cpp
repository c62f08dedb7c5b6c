#include "ui/hud/game_hud_window.h"

#include "core/binding/still_to_come.h"
#include "core/binding/system_registry.h"
#include "ecs/systems.h"
#include "ui/dialogs/hud_panels.h"
#include "ui/framework/window_signals.h"
#include "ui/hud/damage.h"
#include "ui/hud/hint.h"
#include "ui/hud/registration.h"
#include "ui/input/input_views.h"
#include "ui/log/log_views.h"
#include "ui/status/buffs.h"
#include "ui/status/enemy_parameters.h"
#include "ui/status/noise.h"
#include "ui/status/progress.h"
#include "ui/status/vitals.h"

namespace Game::Ui {
namespace {

// Runs before the player is spawned, and before the controllers' Initialize.
class WindowInitializeSystem final : public Implements<ecs::IInitializeSystem> {
 public:
  INJECT(WindowInitializeSystem(inject::SignalBus& signalBus)) : signalBus_(signalBus) {}

  void Initialize() override {
    SimpleUi::OpenWindow<GameHudWindow>(signalBus_, SimpleUi::EWindowLayer::Local);
  }

 private:
  inject::SignalBus& signalBus_;
};

}  // namespace

void GameHudWindow::AddControllers() {
  using enum ::Core::Models::MatchMode::EMatchMode;
  AddController<DialogViewController>();
  AddController<ConstructionInfoViewController>();
  AddController<VitalParametersViewController>();
  AddControllerWhenInMode<NoiseIndicatorViewController>(Regular);
  AddControllerWhenInMode<HintViewController>(Regular);
  AddController<InfoMessageViewController>();
  AddController<InWaterViewController>();
  AddController<Input::MoveViewController>();
  AddController<Input::TouchpadViewController>();
  AddController<DamageViewController>();
  AddController<DisplayLogViewController>();
  AddController<AttackDamageLogViewController>();
  AddController<NotificationViewController>();
  AddController<PlayerExperienceViewController>();
  AddController<EnemyParametersViewController>();
  AddController<BackgroundViewController>();
  AddController<Buffs::BuffsViewController>();
}

void RegisterHudViews() {
  RegisterVitalViews();
  RegisterNoiseView();
  RegisterEnemyParametersView();
  RegisterCoinsView();
  RegisterBuffsView();
  RegisterProgressViews();
  RegisterDamageView();
  RegisterHintView();
  RegisterFastMenuView();
  RegisterLogViews();
  RegisterHudPanels();
  RegisterCloseView();
  RegisterItemInfoViews();
  RegisterPlacementView();
  RegisterChooseUsernameView();
  RegisterAdTestView();
}

void RegisterHudSystems(SystemRegistry& registry) {
  registry.Add<WindowInitializeSystem>();
  RegisterGameLogSystem(registry);
  RegisterGameSignalSystems(registry);
}

void BindHudWindow(inject::Container& container) {
  container.BindSelfAndInterfaces<GameHudWindow>().Single();
  // The first after the construction's health, the others before and after the controller for the water.
  ToCome(container,
         {"MarkerViewController, InteractViewController and InspectionViewController of GameHudWindow"});
}

}  // namespace Game::Ui
