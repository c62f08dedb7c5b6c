#pragma once

#include "core/uid.h"
#include "engine/canvas/widgets.h"
#include "ui/drag_slot_handler.h"
#include "windows/controller.h"

namespace Db::Icons {
struct IIconsDatabase;
}

// The picture of the stack that is being dragged. It is the first of its window, and lets fingers through.
namespace Game::Ui::Container {

class SlotView final : public engine::Component {
 public:
  engine::Handle<engine::Image> Image;
  engine::Handle<engine::Text> Count;

  RECORD(SlotView, (Image), (Count))
};

class DragView final : public SimpleUi::UiView {
 public:
  engine::Handle<SlotView> Slot;

  RECORD(DragView, (Slot))
};

class DragViewController final : public Extends<SimpleUi::UiController<DragView>, IDragSlotHandler> {
 public:
  INJECT(DragViewController(::Db::Icons::IIconsDatabase& icons)) : icons_(icons) {}

  void DrawSlot(const ContainerItemEntity& entity, const types::Vector3& position) override;
  void HideSlot() override;

 private:
  const ::Db::Icons::IIconsDatabase& icons_;
  Uid currentDrawUid_ = Uid::Empty;
};

}  // namespace Game::Ui::Container
