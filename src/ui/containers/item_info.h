#pragma once

#include <optional>

#include "core/db/enums/objects.h"
#include "engine/canvas/widgets.h"
#include "ui/framework/view.h"

namespace inject {
class Container;
class SignalBus;
}  // namespace inject

// The popup that tells what an item is for as long as a finger rests on its cell.
namespace Game::Ui::ItemInfo {

class AItemInfoView : public SimpleUi::UiView {
 public:
  engine::Handle<engine::Image> ImageIcon;
  engine::Handle<engine::Text> TextItemCaption;
  engine::Handle<engine::Text> TextInfo;
  // The popup has no use for these.
  engine::Handle<engine::Text> TextMaxCountInSlot;
  engine::Handle<engine::Text> TextFuelCount;
  engine::Handle<engine::Button> ButtonCloseBack;

  RECORD(AItemInfoView, (ImageIcon), (TextItemCaption), (TextInfo), (TextMaxCountInSlot), (TextFuelCount),
         (ButtonCloseBack))
};

class ItemInfoView final : public AItemInfoView {};

// A line with an item's name, for the templates of recipe grids; no controller fills it.
class ItemNameInfoView final : public SimpleUi::UiView {
 public:
  engine::Handle<engine::Text> TextItemName;
  engine::Handle<engine::Button> ButtonInfo;
  std::optional<::Db::EObjectType> ObjectType;

  RECORD(ItemNameInfoView, (TextItemName), (ButtonInfo))
};

// Asks for the popup beside the cell when a finger has rested on the area, unless the cell is empty. The kind
// is read at that moment; it and the cell must outlive the subscription.
rx::Subscription ShowOnLongPress(const engine::Component& cell, const engine::Component& area,
                                 const ::Db::EObjectType& kind, inject::SignalBus& signalBus);
rx::Subscription CloseOn(const rx::Stream<engine::PointerEvent>& events, inject::SignalBus& signalBus);

void RegisterViews();
void BindWindow(inject::Container& container);

}  // namespace Game::Ui::ItemInfo
