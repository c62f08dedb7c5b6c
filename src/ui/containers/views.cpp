/*
 * Holds the view code that is kept out of the header: resizing a collection together with its
 * grid, and one slot count shared by inventory and chest.
 */
#include "ui/containers/views.h"

#include "ui/containers/cells/cell_grid.h"
#include "ui/containers/registration.h"

namespace Game::Ui::Container {
namespace {

// Throws, through GetItems, when a slot is not expandable.
int SlotsWithinCapacity(const ILinkableContainerView& view) {
  const auto isWithin = [](const ContainerItemExpandableSlot& slot) { return slot.InventorySlot; };
  return static_cast<int>(view.GetItems<ContainerItemExpandableSlot>(isWithin).size());
}

}  // namespace

void LinkableContainerItems::Resize(int size) {
  // An unchanged count skips the new layout.
  if (size == Count()) return;
  UiLinkableMonoCollectionBase::Resize(size);
  CellGrid::ArrangeBelow(*collectionRoot);
}

int InventoryView::GetInventorySlots() const { return SlotsWithinCapacity(*this); }

int AChestView::GetChestSlots() const { return SlotsWithinCapacity(*this); }

}  // namespace Game::Ui::Container

void Modules::Ui::Containers::RegisterSlotCollections() {
  using namespace Game::Ui::Container;
  engine::RegisterComponent<LinkableContainerItems>();
  engine::RegisterComponent<StaticLinkableContainerItems>();
}
