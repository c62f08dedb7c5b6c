// Composes the screens of the scene "Game".

#include "composition/installers.h"
#include "engine/objects/instantiate.h"
#include "inject/context.h"
#include "monetization/module.h"
#include "presentation/module.h"
#include "ui/module.h"
#include "windows/binding.h"

namespace Installers {
namespace {

// Its views include a LoadingView, as do those of the project's installer, so the game has one
// below its own canvas beside the project's.
class GameUiPrefabInstaller final : public inject::Installer {
 public:
  // InstallBindings dereferences this, which is why the record marks it as required.
  std::shared_ptr<engine::Template> canvas;

  // Makes the canvas, binds what concerns it as a whole, then the views by name, and at last the
  // handlers. The names are plain strings that the compiler can't check, so renaming a view means
  // changing its entry here too.
  void InstallBindings(inject::Container& container) override {
    // Made once and first, because the input filter, the canvas bindings and the views all take
    // this same object as their parent.
    engine::SceneObject& parent = engine::Instantiate(*canvas);
    Modules::Ui::BindInputFilter(container, parent);
    Modules::Presentation::BindCanvas(container, parent);
    // clang-format off
    SimpleUi::BindViews(container, parent, {
        "BackgroundView", "MoveView", "TouchpadView", "LoadingView", "InteractView", "InWaterView",
        "VitalParametersView", "PlayerExperienceView", "SkillPointsView", "ParametersPanelView",
        "EnemyParametersView", "CoinsView", "CloseView", "FastMenuView", "StationCraftSlotsView",
        "StationCraftStartView", "BlueprintCraftStartView", "StationUpgradeView", "DropContainerView",
        "ComplexDropContainerView", "InnerDropContainerView", "ChestView", "InboxView", "InfoMessageView",
        "StationCraftContainerView", "BlueprintCraftContainerView", "FrictionlessCraftView",
        "IapPurchaseView", "PlacementView", "DragView", "GameEndedOnlyLabelView", "DisplayLogView",
        "DoorLockedView", "HintView", "DialogView", "FrictionlessIapPurchaseView", "InspectionView",
        "NoiseIndicatorView", "DamageView", "NotificationView", "ItemInfoView", "EquipmentView",
        "AttackDamageLogView", "MarkerView", "ActionForVideoView", "VideoAdOrCoinsView",
        "ActionForCoinsView", "KeysCoinsOrAdsView", "Yodo1ConsentDialogView", "InGameSettingsView",
        "InGameMenuView", "ResourcesForVideoView", "IapPurchaseResourcesView", "InboxAddingItemsView",
        "RateUsView", "ConstructionInfoView", "BuffsView", "FastBuildingView", "InventoryView"});
    // clang-format on
    Modules::Ui::BindInteractionProcessors(container);
    // Like the calls around it, this gets the container alone and not the canvas.
    Modules::Ui::BindInventoryHandlers(container);
    Modules::Monetization::BindPaidActions(container);
  }

  RECORD(GameUiPrefabInstaller, (canvas, types::Required{}))
};

}  // namespace

void RegisterGameUiInstallers() { engine::RegisterComponent<GameUiPrefabInstaller>(); }

}  // namespace Installers
