/*
 * Drives the plain item cells: the code that opens a grid creates them cleared, each creation lays
 * the whole grid out anew, and a filled cell then reports touches and long presses until it is
 * cleared.
 */
#include "ui/containers/cells/item_grid.h"

#include "inject/signal_bus.h"
#include "ui/containers/cells/cell_grid.h"
#include "ui/containers/cells/item_hint.h"
#include "ui/containers/registration.h"

namespace Game::Ui::Container {

void ContainerItemView::Inject(inject::Container& container) { container.Fill(signalBus_); }

rx::Subscription ContainerItemView::SubscribeSelect(std::function<void()> onSelect) {
  return engine::EventsOf<engine::PointerDownTrigger>(*BackgroundImage)
      .Subscribe([onSelect = std::move(onSelect)](const engine::PointerEvent&) { onSelect(); });
}

void ContainerItemView::ActivateOnPointerStay() {
  // Without this a second call would leave two subscriptions, and one press would open the popup
  // twice.
  longPresses_.Clear();
  longPresses_.Add(ShowInfoOnLongPress(*this, *BackgroundImage, ObjectType, *signalBus_));
  longPresses_.Add(CloseInfoOn(engine::EventsOf<engine::PointerUpTrigger>(*BackgroundImage), *signalBus_));
}

void ContainerItemView::SetSelect(bool /*value*/) { ImageSelect->object().SetActive(false); }

// Hides the parts but keeps the cell, so it still takes up its square in the grid.
void ContainerItemView::Clear() {
  for (engine::SceneObject* part :
       {&BackgroundImage->object(), &ImageIcon->object(), &ImageSelect->object(), &TextCount->object()}) {
    part->SetActive(false);
  }
  longPresses_.Clear();
}

void CollectionContainerItem::OnViewCreated(ContainerItemView& view) {
  UiListCollection::OnViewCreated(view);
  // Runs for every new cell, because one more may change the column count and move those before
  // it.
  CellGrid::ArrangeBelow(*collectionRoot);
}

}  // namespace Game::Ui::Container

void Modules::Ui::Containers::RegisterItemGrid() {
  using namespace Game::Ui::Container;
  engine::RegisterComponent<CellGrid>();
  engine::RegisterComponent<ContainerItemView>();
  engine::RegisterComponent<CollectionContainerItem>();
  engine::RegisterComponent<AContainerView>();
}
