/*
 * Puts the HUD together and opens it. A system asks for the window by signal during
 * initialization, and the window names the controllers it consists of. Two of them depend on the
 * match mode. The window has to be bound in the container for the request to find it.
 */
#include "ui/hud/game_hud_window.h"

#include "core/binding/system_registry.h"
#include "ecs/systems.h"
#include "ui/dialogs/hud_panels.h"
#include "ui/hud/damage.h"
#include "ui/hud/hint.h"
#include "ui/hud/registration.h"
#include "ui/input/input_views.h"
#include "ui/interact/inspection.h"
#include "ui/interact/interact_view.h"
#include "ui/log/log_views.h"
#include "ui/markers/marker_views.h"
#include "ui/status/buffs.h"
#include "ui/status/enemy_parameters.h"
#include "ui/status/noise.h"
#include "ui/status/progress.h"
#include "ui/status/vitals.h"
#include "windows/window_signals.h"

namespace Game::Ui {
namespace {

// Runs before the player is spawned, and before the controllers' Initialize.
class WindowInitializeSystem final : public Implements<ecs::IInitializeSystem> {
 public:
  INJECT(WindowInitializeSystem(inject::SignalBus& signalBus)) : signalBus_(signalBus) {}

  void Initialize() override {
    // The request names the window by type and layer, so this system needs no reference to the
    // window itself.
    SimpleUi::OpenWindow<GameHudWindow>(signalBus_, SimpleUi::EWindowLayer::Local);
  }

 private:
  inject::SignalBus& signalBus_;
};

}  // namespace

// A controller listed here also needs its view registered, as RegisterDamageView and
// RegisterHintView do for two of them. The fast menu is registered beside these but is absent from
// the list, since its tabs belong to other screens.
void GameHudWindow::AddControllers() {
  using enum ::Core::Models::MatchMode::EMatchMode;
  AddController<DialogViewController>();
  AddController<ConstructionInfoViewController>();
  AddController<Marker::Impls::MarkerViewController>();
  AddController<VitalParametersViewController>();
  // Outside the Regular mode this window goes without the noise indicator and the hints, so code
  // for other modes must not count on them.
  AddControllerWhenInMode<NoiseIndicatorViewController>(Regular);
  AddControllerWhenInMode<HintViewController>(Regular);
  AddController<InfoMessageViewController>();
  AddController<Interact::InteractViewController>();
  AddController<InWaterViewController>();
  AddController<Interact::InspectionViewController>();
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

}  // namespace Game::Ui

void Modules::Ui::Hud::RegisterSystems(SystemRegistry& registry) {
  using namespace Game::Ui;
  registry.Add<WindowInitializeSystem>();
}

void Modules::Ui::Hud::BindWindow(inject::Container& container) {
  using namespace Game::Ui;
  // One instance serves requests for the class and for its interfaces alike, so both reach the
  // same window.
  container.BindSelfAndInterfaces<GameHudWindow>().Single();
}
