/*
 * Holds the window that describes an item, its one controller and the view they fill. The
 * controller listens on the signal bus from Initialize on, whether the window is open or not, and
 * opens and closes the window itself. The views are plain sets of widgets without logic.
 */
#pragma once

#include <optional>

#include "core/signals/messages.h"
#include "engine/canvas/widgets.h"
#include "windows/window.h"

namespace Db::Icons {
// Declared only, which is enough for the references that the controller keeps; the source file
// needs the full types to call them.
struct IIconsDatabase;
}
namespace Db::Objects {
struct IObjectsSettingBase;
}

// Tells what an item is while a finger rests on its cell: from SignalShowItemInfo to SignalCloseItemInfo.
namespace Game::Ui {

class AItemInfoView : public SimpleUi::UiView {
 public:
  engine::Handle<engine::Image> ImageIcon;
  engine::Handle<engine::Text> TextItemCaption;
  engine::Handle<engine::Text> TextInfo;
  engine::Handle<engine::Text> TextMaxCountInSlot;
  engine::Handle<engine::Text> TextFuelCount;
  engine::Handle<engine::Button> ButtonCloseBack;

  RECORD(AItemInfoView, (ImageIcon), (TextItemCaption), (TextInfo), (TextMaxCountInSlot), (TextFuelCount),
         (ButtonCloseBack))
};

// Adds nothing to the base but a type of its own, by which the controller and the registration
// name it.
class ItemInfoView final : public AItemInfoView {};

class ItemInfoViewController final
    : public Extends<SimpleUi::UiController<ItemInfoView>, inject::IInitializable> {
 public:
  INJECT(ItemInfoViewController(inject::SignalBus& signalBus, ::Db::Objects::IObjectsSettingBase& objects,
                                ::Db::Icons::IIconsDatabase& icons))
      : signalBus_(signalBus), objects_(objects), icons_(icons) {}

  void Initialize() override;

 private:
  void Open(const Signals::SignalShowItemInfo& item);

  inject::SignalBus& signalBus_;
  ::Db::Objects::IObjectsSettingBase& objects_;
  ::Db::Icons::IIconsDatabase& icons_;
  // Holds both subscriptions, whose handlers use this controller.
  rx::SubscriptionGroup subscriptions_;
};

class ItemInfoWindow final : public Extends<SimpleUi::WindowBase, SimpleUi::IPopUp> {
 public:
  std::string Name() const override { return "ItemInfo"; }

 protected:
  void AddControllers() override { AddController<ItemInfoViewController>(); }
};

// An item's name with a button for more. No screen has one.
class ItemNameInfoView final : public SimpleUi::UiView {
 public:
  engine::Handle<engine::Text> TextItemName;
  engine::Handle<engine::Button> ButtonInfo;
  std::optional<::Db::EObjectType> ObjectType;

  RECORD(ItemNameInfoView, (TextItemName), (ButtonInfo), (ObjectType))
};

}  // namespace Game::Ui
