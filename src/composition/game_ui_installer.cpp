// Composes the screens of the scene "Game".

#include "composition/installers.h"
#include "core/binding/still_to_come.h"
#include "engine/objects/instantiate.h"
#include "inject/context.h"
#include "presentation/canvas_holder.h"
#include "presentation/scene_cameras.h"
#include "ui/framework/binding.h"
#include "ui/framework/input_filter.h"
#include "ui/project/project_windows.h"

namespace Installers {
namespace {

class GameUiPrefabInstaller final : public inject::Installer {
 public:
  std::shared_ptr<engine::Template> canvas;
  std::shared_ptr<engine::Template> loadingView;

  void InstallBindings(inject::Container& container) override {
    engine::SceneObject& parent = engine::Instantiate(*canvas);
    container.Bind<SimpleUi::IUiFilter>().FromInstance(parent.Get<SimpleUi::CustomGraphicRaycaster>());
    container.BindInterfaces<Game::Models::Canvas::CanvasHolder>()
        .WithArguments(engine::Handle<engine::Canvas>(parent.Get<engine::Canvas>()))
        .Single();
    container.BindInterfaces<Game::Models::Camera::Impl::UiCameraHolder>()
        .WithArguments(engine::Handle<engine::Camera>(parent.GetInChildren<engine::Camera>()))
        .Single();

    ToCome(container, {"BackgroundView", "MoveView", "TouchpadView"});
    SimpleUi::BindUiView<LoadingController, LoadingView>(container, loadingView, &parent);
    BindInteraction(container);
    ToCome(container, {"InWaterView",
                       "VitalParametersView",
                       "PlayerExperienceView",
                       "SkillPointsView",
                       "ParametersPanelView",
                       "EnemyParametersView",
                       "CoinsView",
                       "CloseView",
                       "FastMenuView",
                       "StationCraftSlotsView",
                       "StationCraftStartView",
                       "BlueprintCraftStartView",
                       "StationUpgradeView",
                       "DropContainerView",
                       "ComplexDropContainerView",
                       "InnerDropContainerView",
                       "ChestView",
                       "InboxView",
                       "InfoMessageView",
                       "StationCraftContainerView",
                       "BlueprintCraftContainerView",
                       "FrictionlessCraftView",
                       "IapPurchaseView",
                       "PlacementView",
                       "DragView",
                       "GameEndedOnlyLabelView",
                       "DisplayLogView",
                       "DoorLockedView",
                       "HintView",
                       "DialogView",
                       "FrictionlessIapPurchaseView",
                       "InspectionView",
                       "NoiseIndicatorView",
                       "DamageView",
                       "NotificationView",
                       "ItemInfoView",
                       "EquipmentView",
                       "AttackDamageLogView",
                       "MarkerView",
                       "ActionForVideoView",
                       "VideoAdOrCoinsView",
                       "ActionForCoinsView",
                       "KeysCoinsOrAdsView",
                       "Yodo1ConsentDialogView",
                       "InGameSettingsView",
                       "InGameMenuView",
                       "ResourcesForVideoView",
                       "IapPurchaseResourcesView",
                       "InboxAddingItemsView",
                       "RateUsView",
                       "ConstructionInfoView",
                       "BuffsView",
                       "FastBuildingView"});
    BindInventory(container);
    ToCome(container, {"ExecuteActionForAdsService"});
  }

  RECORD(GameUiPrefabInstaller, (canvas, types::Required{}), (loadingView))

 private:
  static void BindInteraction(inject::Container& container) {
    ToCome(container, {"InteractView",
                       "LootProcessor",
                       "PlacementProcessor",
                       "ResourceProcessor",
                       "StationProcessor",
                       "UsableProcessor",
                       "DoorProcessor",
                       "WeaponProcessor",
                       "PlacedObjectProcessor",
                       "NoteProcessor",
                       "LootOrResourceProcessor",
                       "StationTextProcessor",
                       "NoteTextProcessor",
                       "DoorTextProcessor",
                       "LootCrosshairProcessor",
                       "ResourceCrosshairProcessor",
                       "WeaponCrosshairProcessor",
                       "UsableCrosshairProcessor",
                       "DoorCrosshairProcessor",
                       "PlacedObjectCrosshairProcessor",
                       "StationCrosshairProcessor",
                       "NoteCrosshairProcessor"});
  }

  static void BindInventory(inject::Container& container) {
    ToCome(container, {"InventoryView", "UseItemContainerHandler<InventoryView>",
                       "PlacementContainerHandler<InventoryView>", "EquipContainerHandler<InventoryView>",
                       "SplitContainerHandler<InventoryView>", "DropContainerHandler<InventoryView>",
                       "EmptyExpandContainerHandler"});
  }
};

}  // namespace

void RegisterGameUiInstallers() { engine::RegisterComponent<GameUiPrefabInstaller>(); }

}  // namespace Installers
