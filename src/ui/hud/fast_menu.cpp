/*
 * Runs the two tabs that switch between equipment and blueprints. A press goes through the same
 * methods that other code can call, with the window of the tabs told to make way. Equipment is
 * opened by a window signal, blueprints by a request placed in the input context. Both ways end by
 * painting the chosen tab as selected and the other as not.
 */
#include "ui/hud/fast_menu.h"

#include "actions/generated/input_context.h"
#include "core/signals/container.h"
#include "engine/objects/scene_object.h"
#include "ui/containers/windows.h"
#include "ui/hud/registration.h"
#include "windows/binding.h"

namespace Game::Ui::FastMenu {
namespace {

using SimpleUi::EWindowLayer;

// The chosen tab loses its notification, since the player now looks at what it told of; the other
// keeps its own.
void Select(FastMenuToggleView& tab, FastMenuToggleView& other) {
  tab.SetStatus(true);
  other.SetStatus(false);
  tab.SetNotificationVisible(false);
}

}  // namespace

void FastMenuToggleView::SetStatus(bool active) {
  iconImage->color(active ? selectedColor : unselectedColor);
  for (const auto& image : selectImages) image->enabled(active);
}

void FastMenuToggleView::SetNotificationVisible(bool visible) { notifications->SetActive(visible); }

void FastMenuViewController::InitializeUi() {
  using Signals::Container::SignalAddItemInContainer;
  OnClick(*View().toggleEquipment->button, [this] { OpenInventory(true); });
  OnClick(*View().toggleBlueprints->button, [this] { OpenCraft(true); });
  // This is not bound to a showing of the tabs, but OnShow wipes a mark that was set while they
  // were hidden.
  addedItems_.Set(
      signalBus_.Subscribe<SignalAddItemInContainer>([this](const SignalAddItemInContainer& added) {
        if (added.IsInventoryOrInbox) View().toggleEquipment->SetNotificationVisible(true);
      }));
}

void FastMenuViewController::OpenInventory(bool isBackWindow) {
  // The close is asked for before the open, so that the new window does not come to lie on the old
  // one.
  if (isBackWindow) SimpleUi::CloseWindow(signalBus_, *this, EWindowLayer::Local);
  SimpleUi::OpenWindow<Container::EquipmentWindow>(signalBus_, EWindowLayer::Local);
  Select(*View().toggleEquipment, *View().toggleBlueprints);
}

void FastMenuViewController::OpenCraft(bool isBackWindow) {
  // Left empty, it tells the request that nothing has to close. Otherwise the closing travels with
  // the request instead of happening here.
  std::function<void()> makeWay;
  if (isBackWindow) {
    makeWay = [this] { SimpleUi::CloseWindow(signalBus_, *this, EWindowLayer::Local); };
  }
  // There can be one such request only, and the last may still wait.
  input_.ReplaceOpenCraft(std::move(makeWay));
  Select(*View().toggleBlueprints, *View().toggleEquipment);
}

void FastMenuViewController::HideNotifications() {
  View().toggleEquipment->SetNotificationVisible(false);
  View().toggleBlueprints->SetNotificationVisible(false);
}

}  // namespace Game::Ui::FastMenu

void Modules::Ui::Hud::RegisterFastMenuView() {
  using namespace Game::Ui::FastMenu;
  engine::RegisterComponent<FastMenuToggleView>();
  SimpleUi::RegisterView<FastMenuViewController, FastMenuView>();
}
