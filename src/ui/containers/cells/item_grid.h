#pragma once

#include <functional>
#include <span>

#include "core/db/items/receipts.h"
#include "core/db/presentation/icons.h"
#include "types/field_limits.h"
#include "ui/dialogs/item_info.h"
#include "windows/collections/lists.h"
#include "windows/controller.h"

// Grids of kinds of items that lie in no container: recipes and ingredients.
namespace Game::Ui::Container {

// Whoever makes it fills it.
class ContainerItemView : public SimpleUi::UiView, public virtual inject::Injected {
 public:
  // Takes the touches.
  engine::Handle<engine::Image> BackgroundImage;
  engine::Handle<engine::Image> ImageSelect;
  engine::Handle<engine::Image> ImageIcon;
  engine::Handle<engine::Text> TextCount;
  ::Db::EObjectType ObjectType = ::Db::EObjectType::None;

  void Inject(inject::Container& container) override;

  rx::Subscription SubscribeSelect(std::function<void()> onSelect);
  // From now on a long press tells what the item is, until the finger leaves.
  void ActivateOnPointerStay();
  // This one never shows a selection.
  virtual void SetSelect(bool value);
  void Clear();

  RECORD(ContainerItemView, (BackgroundImage), (ImageSelect), (ImageIcon), (TextCount))

 private:
  inject::SignalBus* signalBus_ = nullptr;
  rx::SubscriptionGroup longPresses_;
};

class CollectionContainerItem final : public SimpleUi::UiListCollection<ContainerItemView> {
 protected:
  void OnViewCreated(ContainerItemView& view) override;
};

class AContainerView : public SimpleUi::UiView {
 public:
  engine::Handle<Container::CollectionContainerItem> CollectionContainerItem;
  engine::Handle<Ui::ItemNameInfoView> ItemNameInfoView;

  RECORD(AContainerView, (CollectionContainerItem), (ItemNameInfoView, types::MayBeEmpty{}))
};

template <std::derived_from<AContainerView> TView>
class AContainerViewController : public SimpleUi::UiController<TView> {
 public:
  void Inject(inject::Container& container) override {
    SimpleUi::UiController<TView>::Inject(container);
    container.Fill(icons_);
  }

  // Makes so many cells and fills them from the first on; items beyond the last are not shown.
  void Open(std::span<const ::Db::Receipts::ItemVo> items, int capacity) {
    CollectionContainerItem& cells = *this->View().CollectionContainerItem;
    cells.Clear();
    presses_.Clear();
    for (int i = 0; i < capacity; ++i) cells.Create().Clear();
    for (int i = 0; i < cells.Count() && i < std::ssize(items); ++i)
      UpdateSlot(cells[i], items[static_cast<std::size_t>(i)]);
  }

 protected:
  virtual void UpdateSlot(ContainerItemView& slot, const ::Db::Receipts::ItemVo& item) {
    slot.ObjectType = item.Type;
    presses_.Add(slot.SubscribeSelect([this, &slot] { SlotSelect(slot); }));
    slot.BackgroundImage->object().SetActive(true);
    slot.ImageIcon->object().SetActive(true);
    slot.ImageIcon->sprite(icons_->GetIconObject(item.Type));
    slot.ActivateOnPointerStay();
  }

  virtual void SlotSelect(ContainerItemView& slot) {
    if (slot.ObjectType == ::Db::EObjectType::None) return;
    for (const auto& cell : *this->View().CollectionContainerItem) cell->SetSelect(false);
    slot.SetSelect(true);
  }

 private:
  ::Db::Icons::IIconsDatabase* icons_ = nullptr;
  rx::SubscriptionGroup presses_;
};

}  // namespace Game::Ui::Container
