/*
 * Opens a small window about an item on one signal and closes it on another. The icon, title and
 * description are looked up by the item's type in two databases. From the signal itself comes the
 * slot's position, which decides where the window stands.
 */
#include "ui/dialogs/item_info.h"

#include "core/db/items/objects.h"
#include "core/db/presentation/icons.h"
#include "engine/objects/scene_object.h"
#include "ui/dialogs/registration.h"
#include "windows/binding.h"

namespace Game::Ui {
namespace {

using SimpleUi::EWindowLayer;

// Out from under the finger, towards the middle of the screen.
types::Vector3 Beside(const types::Vector3& slot) {
  constexpr types::Vector2 Offset{220, 100};
  // Each axis moves towards zero by its offset: a slot at (300, -50) gives (80, 50). Zero counts
  // as positive, so (0, 0) gives (-220, -100).
  return {slot.x + (slot.x >= 0 ? -Offset.x : Offset.x), slot.y + (slot.y >= 0 ? -Offset.y : Offset.y),
          slot.z};
}

}  // namespace

void ItemInfoViewController::Initialize() {
  using namespace Signals;
  subscriptions_.Add(
      signalBus_.Subscribe<SignalShowItemInfo>([this](const SignalShowItemInfo& item) { Open(item); }));
  subscriptions_.Add(signalBus_.Subscribe<SignalCloseItemInfo>(
      [this] { SimpleUi::CloseWindow(signalBus_, *this, EWindowLayer::Local); }));
}

void ItemInfoViewController::Open(const Signals::SignalShowItemInfo& item) {
  const auto& settings = objects_.GetObject(item.ItemType);
  SimpleUi::OpenWindowOnce<ItemInfoWindow>(signalBus_, *this, EWindowLayer::Local);
  // Filled on each signal, even if the window is open already, so that the view follows the latest
  // item.
  View().ImageIcon->sprite(icons_.GetIconObject(item.ItemType));
  View().TextItemCaption->text(settings.Title);
  View().TextInfo->text(settings.Description);
  View().object().position(Beside(item.SlotWorldPosition));
}

}  // namespace Game::Ui

void Modules::Ui::Dialogs::RegisterItemInfoViews() {
  using namespace Game::Ui;
  engine::RegisterComponent<ItemNameInfoView>();
  SimpleUi::RegisterView<ItemInfoViewController, ItemInfoView>();
}

void Modules::Ui::Dialogs::BindItemInfoWindow(inject::Container& container) {
  using namespace Game::Ui;
  container.BindSelfAndInterfaces<ItemInfoWindow>().Single();
}
