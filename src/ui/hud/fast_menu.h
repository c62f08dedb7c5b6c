/*
 * Declares the tabs, the view that holds the pair, and the controller that decides which one is
 * selected. A tab can paint its own state but knows nothing of the other, so keeping a single one
 * selected is the controller's work. InitializeUi has to run before presses and new items have any
 * effect.
 */
#pragma once

#include <vector>

#include "engine/canvas/widgets.h"
#include "ui/hud/fast_menu_view_controller.h"
#include "ui/ui_initializable.h"
#include "windows/controller.h"

class InputContext;

// The two tabs above the craft screens, which lead to the equipment and to the blueprints.
namespace Game::Ui::FastMenu {

class FastMenuToggleView final : public SimpleUi::UiView {
 public:
  engine::Handle<engine::Button> button;
  engine::Handle<engine::Image> iconImage;
  // Seen on the selected tab alone.
  std::vector<engine::Handle<engine::Image>> selectImages;
  types::Color selectedColor;
  types::Color unselectedColor;
  engine::Handle<engine::SceneObject> notifications;

  void SetStatus(bool active);
  // Independent of SetStatus: a tab can carry the mark whether or not it is selected.
  void SetNotificationVisible(bool visible);

  RECORD(FastMenuToggleView, (button), (iconImage), (selectImages), (selectedColor), (unselectedColor),
         (notifications))
};

class FastMenuView final : public SimpleUi::UiView {
 public:
  engine::Handle<FastMenuToggleView> toggleEquipment;
  engine::Handle<FastMenuToggleView> toggleBlueprints;

  RECORD(FastMenuView, (toggleEquipment), (toggleBlueprints))
};

class FastMenuViewController final
    : public Extends<SimpleUi::UiController<FastMenuView>, IFastMenuViewController,
                     MvUtils::Interfaces::IUiInitializable> {
 public:
  INJECT(FastMenuViewController(InputContext& input, inject::SignalBus& signalBus))
      : input_(input), signalBus_(signalBus) {}

  void InitializeUi() override;
  void OpenInventory(bool isBackWindow) override;
  void OpenCraft(bool isBackWindow) override;

 private:
  // Clearing at both ends keeps a mark from outliving the showing in which it was set.
  void OnShow() override { HideNotifications(); }
  void OnHide() override { HideNotifications(); }
  void HideNotifications();

  InputContext& input_;
  inject::SignalBus& signalBus_;
  // Set in InitializeUi and left alone by OnHide, so it spans many showings.
  rx::SerialSubscription addedItems_;
};

}  // namespace Game::Ui::FastMenu
