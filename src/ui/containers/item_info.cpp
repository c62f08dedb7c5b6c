/*
 * Turns two bus signals into a popup. A pointer held on a cell fires SignalShowItemInfo; the
 * controller hears it, opens its window on the Local layer when it has no focus yet, fills the
 * view and sets it beside the cell. SignalCloseItemInfo takes the window back again. The cells and
 * the popup share nothing but the signal bus, and RegisterViews and BindWindow join the popup to
 * the rest of the UI.
 */
#include "ui/containers/item_info.h"

#include "core/db/icons.h"
#include "core/db/objects.h"
#include "core/signals/messages.h"
#include "ui/framework/binding.h"
#include "ui/utils/long_press.h"

namespace Game::Ui::ItemInfo {
namespace {

using Signals::SignalCloseItemInfo;
using Signals::SignalShowItemInfo;
using SimpleUi::EWindowLayer;

constexpr float kLongPressSeconds = 0.8f;
// From the cell towards the middle of the screen.
constexpr types::Vector2 kOffset{220, 100};

class ItemInfoViewController;

class ItemInfoWindow final : public Extends<SimpleUi::WindowBase, SimpleUi::IPopUp> {
 public:
  std::string Name() const override { return "ItemInfo"; }

 private:
  void AddControllers() override;
};

class ItemInfoViewController final
    : public Extends<SimpleUi::UiController<ItemInfoView>, inject::IInitializable> {
 public:
  INJECT(ItemInfoViewController(inject::SignalBus& signalBus, ::Db::Objects::IObjectsSettingBase& objects,
                                ::Db::Icons::IIconsDatabase& icons))
      : signalBus_(signalBus), objects_(objects), icons_(icons) {}

  void Initialize() override {
    // Listens from initialization on and not from the first showing, because this signal is what
    // opens the window.
    signals_.Add(signalBus_.Subscribe<SignalShowItemInfo>(
        [this](const SignalShowItemInfo& signal) { Tell(signal.ItemType, signal.SlotWorldPosition); }));
    // Every release of a cell asks for this, and must not close any other window.
    signals_.Add(signalBus_.Subscribe<SignalCloseItemInfo>([this] {
      if (InFocus()) SimpleUi::BackWindow(signalBus_, EWindowLayer::Local);
    }));
  }

 private:
  void Tell(::Db::EObjectType kind, const types::Vector3& cell) {
    const ::Db::Objects::Vo::ObjectSettingVo& settings = objects_.GetObject(kind);
    // A popup that has focus is refilled in place, so a second show signal does not stack another
    // window.
    if (!InFocus()) SimpleUi::OpenWindow<ItemInfoWindow>(signalBus_, EWindowLayer::Local);
    View().ImageIcon->sprite(icons_.GetIconObject(kind));
    View().TextItemCaption->text(settings.Title);
    View().TextInfo->text(settings.Description);
    // Each axis moves towards zero: a cell at (300, -50) puts the popup at (80, 50). A coordinate
    // of exactly 0 counts as positive.
    View().object().position({cell.x + (cell.x >= 0 ? -kOffset.x : kOffset.x),
                              cell.y + (cell.y >= 0 ? -kOffset.y : kOffset.y), cell.z});
  }

  inject::SignalBus& signalBus_;
  const ::Db::Objects::IObjectsSettingBase& objects_;
  const ::Db::Icons::IIconsDatabase& icons_;
  // The handlers capture this, so the subscriptions must not outlive the controller.
  rx::SubscriptionGroup signals_;
};

// Defined after the controller, since the window class above sees only its forward declaration.
void ItemInfoWindow::AddControllers() { AddController<ItemInfoViewController>(); }

}  // namespace

rx::Subscription ShowOnLongPress(const engine::Component& cell, const engine::Component& area,
                                 const ::Db::EObjectType& kind, inject::SignalBus& signalBus) {
  return ::Core::Utils::Ui::OnPointerStayAsObservable(&area, kLongPressSeconds)
      .Subscribe([&cell, &kind, &signalBus](const engine::PointerEvent&) {
        if (kind != ::Db::EObjectType::None) signalBus.Fire(SignalShowItemInfo{kind, cell.object().position()});
      });
}

rx::Subscription CloseOn(const rx::Stream<engine::PointerEvent>& events, inject::SignalBus& signalBus) {
  return events.Subscribe([&signalBus](const engine::PointerEvent&) { signalBus.Fire(SignalCloseItemInfo{}); });
}

void RegisterViews() {
  SimpleUi::RegisterView<ItemInfoViewController, ItemInfoView>();
  engine::RegisterComponent<ItemNameInfoView>();
}

void BindWindow(inject::Container& container) { container.BindSelfAndInterfaces<ItemInfoWindow>().Single(); }

}  // namespace Game::Ui::ItemInfo
