/*
 * Declares the cell that mirrors a craft slot, the collection that creates such cells and the view
 * that holds the collection. The cell is its own listener: it registers itself on the entity, and
 * each callback shows, hides or fills a few widgets. It does not handle presses of its buttons; it
 * exposes them, so that a controller can subscribe to them.
 */
#pragma once

#include "core/db/presentation/icons.h"
#include "crafting/generated/craft_slot_available_listener.h"
#include "crafting/generated/craft_slot_available_removed_listener.h"
#include "crafting/generated/craft_slot_completed_listener.h"
#include "crafting/generated/craft_slot_completed_removed_listener.h"
#include "crafting/generated/craft_slot_count_listener.h"
#include "crafting/generated/craft_slot_count_removed_listener.h"
#include "crafting/generated/craft_slot_countdown_listener.h"
#include "crafting/generated/craft_slot_countdown_removed_listener.h"
#include "crafting/generated/craft_slot_entity.h"
#include "crafting/generated/craft_slot_in_processing_listener.h"
#include "crafting/generated/craft_slot_in_processing_removed_listener.h"
#include "crafting/generated/craft_slot_object_type_listener.h"
#include "engine/canvas/widgets.h"
#include "ui/linkable_collections.h"

namespace Game::Ui::Craft {

// Mirrors one slot of a station: locked, free, at work or done.
class CraftSlotItemView final : public ::Core::Utils::CraftSlotLinkableUiView,
                                public virtual inject::Injected,
                                public ICraftSlotObjectTypeListener,
                                public ICraftSlotCountListener,
                                public ICraftSlotCountRemovedListener,
                                public ICraftSlotCountdownListener,
                                public ICraftSlotCountdownRemovedListener,
                                public ICraftSlotInProcessingListener,
                                public ICraftSlotInProcessingRemovedListener,
                                public ICraftSlotCompletedListener,
                                public ICraftSlotCompletedRemovedListener,
                                public ICraftSlotAvailableListener,
                                public ICraftSlotAvailableRemovedListener {
 public:
  // Shown together with ButtonUnlock while the slot is locked, but Reset hides this one and leaves
  // the button alone.
  engine::Handle<engine::SceneObject> Plus;
  engine::Handle<engine::Image> ImageTimerIcon;
  engine::Handle<engine::Image> ImageIcon;
  engine::Handle<engine::Text> TextCount;
  engine::Handle<engine::Text> TextTimer;
  engine::Handle<engine::Button> ButtonUnlock;
  engine::Handle<engine::Button> ButtonSpeedUp;
  engine::Handle<engine::Button> ButtonTake;
  // The uid of the slot this cell mirrors, and Empty while it mirrors none. Listen sets it and
  // Unlisten clears it.
  Uid EntityUid = Uid::Empty;
  ::Db::EObjectType ObjectType = ::Db::EObjectType::None;

  void Inject(inject::Container& container) override { container.Fill(iconsDatabase_); }

  // The slot must already have its uid component, which is read without a check; the object type,
  // count and countdown are optional.
  void Listen(CraftSlotEntity* slot) override;
  void Unlisten(CraftSlotEntity* slot) override;
  // The button that unlocks stays as it is.
  void Reset() override;

  // Leaves out EntityUid, ObjectType and the icons database, which are filled at run time by
  // Listen, OnObjectType and Inject.
  RECORD(CraftSlotItemView, (Plus), (ImageTimerIcon), (ImageIcon), (TextCount), (TextTimer), (ButtonUnlock),
         (ButtonSpeedUp), (ButtonTake))

 private:
  void OnObjectType(CraftSlotEntity*, ::Db::EObjectType value) override;
  void OnCount(CraftSlotEntity*, int value) override;
  // Losing the count empties the whole cell: icon, count, timer and the buttons to speed up and to
  // take are all hidden.
  void OnCountRemoved(CraftSlotEntity*) override { Reset(); }
  void OnCountdown(CraftSlotEntity*, float currentTimeS) override;
  // Hides the speed-up button alone. The timer goes when the processing mark is removed or the
  // cell is reset.
  void OnCountdownRemoved(CraftSlotEntity*) override { ButtonSpeedUp->object().SetActive(false); }
  void OnInProcessing(CraftSlotEntity*) override { SetProcessing(true); }
  void OnInProcessingRemoved(CraftSlotEntity*) override { SetProcessing(false); }
  void OnCompleted(CraftSlotEntity*) override { SetCompleted(true); }
  // Hides the button to take the result, and does not show the speed-up button again.
  void OnCompletedRemoved(CraftSlotEntity*) override { SetCompleted(false); }
  void OnAvailable(CraftSlotEntity*) override { SetAvailable(true); }
  void OnAvailableRemoved(CraftSlotEntity*) override { SetAvailable(false); }

  // A locked slot shows both the plus and the unlock button, an available one neither.
  void SetAvailable(bool available);
  // Sets the timer and the speed-up button together, so a later call can override a timer that
  // OnCountdown has hidden.
  void SetProcessing(bool value);
  void SetCompleted(bool value);
  void ShowTimer(bool shown);

  ::Db::Icons::IIconsDatabase* iconsDatabase_ = nullptr;
};

class CollectionStationCraftSlotItems final
    : public Ecs::Views::Linkable::Impl::Ui::UiLinkableMonoCollectionBase<CraftSlotEntity,
                                                                          CraftSlotItemView> {
 public:
  // Returns the cell that the base created, after the cells have been arranged.
  CraftSlotItemView& Create() override;
};

class StationCraftSlotsView final : public SimpleUi::UiView {
 public:
  engine::Handle<CollectionStationCraftSlotItems> collectionStationCraftSlotItems;

  RECORD(StationCraftSlotsView, (collectionStationCraftSlotItems))
};

}  // namespace Game::Ui::Craft
