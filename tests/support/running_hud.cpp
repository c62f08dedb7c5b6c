/*
 * Puts the HUD's views on a canvas and opens them in a running game. UseHudPanels only adds to
 * what the rules will bind, so it must come before StartWithHudPanels, which composes them.
 * BindScreens is handed over as a function and makes the canvas during that composing, not
 * earlier.
 */
#include "running_hud.h"

#include "engine/device/device.h"
#include "game_canvas.h"
#include "monetization/module.h"
#include "running_rules.h"
#include "survival/module.h"
#include "ui/dialogs/close.h"
#include "ui/dialogs/hud_panels.h"
#include "ui/dialogs/registration.h"
#include "ui/hud/damage.h"
#include "ui/hud/fast_menu.h"
#include "ui/hud/hint.h"
#include "ui/log/log_views.h"
#include "ui/log/registration.h"
#include "ui/signals/registration.h"
#include "ui/signals/shop_signal_systems.h"
#include "ui/status/buffs.h"
#include "ui/status/enemy_parameters.h"
#include "ui/status/progress.h"
#include "ui/status/vitals.h"
#include "windows/binding.h"

namespace {

using namespace Game::Ui;
using SimpleUi::EWindowLayer;

// A window made from a list of controllers; the fold adds them from left to right.
template <class... Controllers>
struct WindowOf : SimpleUi::WindowBase {
  void AddControllers() override { (AddController<Controllers>(), ...); }
};

struct Hud final
    : WindowOf<DialogViewController, ConstructionInfoViewController, VitalParametersViewController,
               HintViewController, InfoMessageViewController, InWaterViewController, DamageViewController,
               DisplayLogViewController, AttackDamageLogViewController, NotificationViewController,
               PlayerExperienceViewController, EnemyParametersViewController, Buffs::BuffsViewController> {
  std::string Name() const override { return "Hud"; }
};

// Bound along with Hud but not opened by StartWithHudPanels, so a test that wants it has to open
// it.
struct Panels final : WindowOf<SkillPointsViewController, ParametersPanelViewController,
                               FastMenu::FastMenuViewController, CloseViewController> {
  std::string Name() const override { return "Panels"; }
};

// The views are more than the two windows' controllers ask for: CoinsView and RateUsView, for
// example, belong to neither window.
void BindScreens(inject::Container& container) {
  BindLocalWindows<Hud, Panels>(container);
  engine::SceneObject& canvas = MakeGameCanvas();
  // clang-format off
  SimpleUi::BindViews(container, canvas, {
      "DialogView", "ConstructionInfoView", "VitalParametersView", "NoiseIndicatorView", "HintView",
      "InfoMessageView", "InWaterView", "DamageView", "DisplayLogView", "AttackDamageLogView",
      "NotificationView", "PlayerExperienceView", "EnemyParametersView", "BuffsView", "SkillPointsView",
      "ParametersPanelView", "FastMenuView", "CloseView", "CoinsView", "ItemInfoView", "IapPurchaseView",
      "FrictionlessIapPurchaseView", "Yodo1ConsentDialogView", "ResourcesForVideoView",
      "IapPurchaseResourcesView", "RateUsView"});
  // clang-format on
}

}  // namespace

void UseHudPanels(RunningRules& rules) {
  using namespace Modules;
  // The steps of UseSurvival without its HiddenBuffRow, because Hud has the real
  // BuffsViewController.
  rules.Use(Modules::Survival::RegisterSystems, Modules::Survival::BindEquipmentBuffs,
            Modules::Survival::BindAttributeBuffs);
  rules.UseInventory();
  rules.Use(Monetization::RegisterSystems, Monetization::BindGameWindows, Monetization::BindGameServices,
            Ui::Signals::RegisterShopSystems);
  rules.Use(Ui::Log::RegisterSystems, Ui::Signals::RegisterGameSystems, Ui::Signals::RegisterContainerSystems,
            Ui::Log::BindServices, Ui::Dialogs::BindItemInfoWindow, BindScreens);
}

void StartWithHudPanels(RunningRules& rules) {
  // Composed by hand, so that the signal entity exists before Start runs the first frame. Start
  // sees that the rules are composed and does not repeat it.
  rules.Compose();
  rules.contexts().signal().CreateEntity()->AddSignalGameStart(true);
  rules.Start();
  // The window needs the scene's signals, which exist only once the rules are composed.
  SimpleUi::OpenWindow<Hud>(rules.GameScene().signals(), EWindowLayer::Local);
  // Two seconds are 60 frames of 1/30 second.
  rules.Play(2);
}
