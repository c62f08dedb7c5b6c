#include "ui/containers/views.h"

#include "ui/containers/cell_grid.h"

namespace Game::Ui::Container {
namespace {

int SlotsWithinCapacity(const ILinkableContainerView& view) {
  const auto isWithin = [](const ContainerItemExpandableSlot& slot) { return slot.InventorySlot; };
  return static_cast<int>(view.GetItems<ContainerItemExpandableSlot>(isWithin).size());
}

}  // namespace

void LinkableContainerItems::Resize(int size) {
  if (size == Count()) return;
  UiLinkableMonoCollectionBase::Resize(size);
  CellGrid::ArrangeBelow(*collectionRoot);
}

int InventoryView::GetInventorySlots() const { return SlotsWithinCapacity(*this); }

int AChestView::GetChestSlots() const { return SlotsWithinCapacity(*this); }

}  // namespace Game::Ui::Container
