/*
 * Keeps a cell in step with the craft slot it is linked to. Listen subscribes the cell to the
 * slot's changes and then pushes the present state through the same setters and handlers that
 * later changes use, so both paths give the same picture. Several setters touch the same button or
 * timer, so the order of calls decides what stays visible. The collection at the end lays its
 * cells out again whenever it creates one.
 */
#include "ui/craft/slot_views.h"

#include <cstdint>
#include <string>

#include "core/generated/object_type_component.h"
#include "core/utils/time/time_texts.h"
#include "game_model/generated/count_component.h"
#include "game_model/generated/countdown_component.h"
#include "game_model/generated/uid_component.h"
#include "ui/containers/cells/cell_grid.h"

namespace Game::Ui::Craft {
namespace {

// From so many seconds on, no timer is shown.
constexpr float EndlessSeconds = 20'000'000;

}  // namespace

void CraftSlotItemView::Listen(CraftSlotEntity* slot) {
  slot->AddCraftSlotObjectTypeListener(this);
  slot->AddCraftSlotCountListener(this);
  slot->AddCraftSlotCountRemovedListener(this);
  slot->AddCraftSlotCountdownListener(this);
  slot->AddCraftSlotCountdownRemovedListener(this);
  slot->AddCraftSlotInProcessingListener(this);
  slot->AddCraftSlotInProcessingRemovedListener(this);
  slot->AddCraftSlotCompletedListener(this);
  slot->AddCraftSlotCompletedRemovedListener(this);
  slot->AddCraftSlotAvailableListener(this);
  slot->AddCraftSlotAvailableRemovedListener(this);

  // The slot is read by hand from here on, so that the cell is right at once and need not wait for
  // the next change.
  EntityUid = slot->uid().Value;
  SetAvailable(slot->isAvailable());
  // SetCompleted has to follow SetProcessing: both set ButtonSpeedUp, and on a completed slot it
  // must end up hidden. OnCountdown comes last because it can hide the timer that SetProcessing
  // has just shown.
  SetProcessing(slot->isInProcessing());
  SetCompleted(slot->isCompleted());
  if (slot->hasObjectType()) OnObjectType(slot, slot->objectType().Value);
  if (slot->hasCount()) OnCount(slot, slot->count().Value);
  if (slot->hasCountdown()) OnCountdown(slot, slot->countdown().CurrentTimeS);
}

void CraftSlotItemView::Unlisten(CraftSlotEntity* /*slot*/) { EntityUid = Uid::Empty; }

void CraftSlotItemView::Reset() {
  Plus->SetActive(false);
  ImageIcon->object().SetActive(false);
  TextCount->object().SetActive(false);
  SetProcessing(false);
  SetCompleted(false);
}

void CraftSlotItemView::OnObjectType(CraftSlotEntity*, ::Db::EObjectType value) {
  ObjectType = value;
  ImageIcon->object().SetActive(true);
  // The database pointer is null until Inject, so a cell must be injected before it is linked to a
  // slot that has an object type.
  ImageIcon->sprite(iconsDatabase_->GetIconObject(value));
}

void CraftSlotItemView::OnCount(CraftSlotEntity*, int value) {
  TextCount->object().SetActive(true);
  TextCount->text(std::to_string(value));
}

void CraftSlotItemView::OnCountdown(CraftSlotEntity*, float currentTimeS) {
  // Zero and negative times change nothing, so the timer keeps its last text until another
  // callback hides it.
  if (currentTimeS <= 0) return;
  ShowTimer(currentTimeS < EndlessSeconds);
  // The cast drops the fraction: 59.9 is shown as 59 seconds. From 20,000,000 on, the timer is
  // hidden and its text is not touched.
  if (currentTimeS < EndlessSeconds)
    TextTimer->text(::Utils::TimeUtils::SecondsToString(static_cast<std::int64_t>(currentTimeS)));
}

void CraftSlotItemView::SetAvailable(bool available) {
  Plus->SetActive(!available);
  ButtonUnlock->object().SetActive(!available);
}

void CraftSlotItemView::SetProcessing(bool value) {
  ShowTimer(value);
  ButtonSpeedUp->object().SetActive(value);
}

void CraftSlotItemView::SetCompleted(bool value) {
  ButtonTake->object().SetActive(value);
  // Hides the button but does not bring it back when value is false; showing it is left to
  // SetProcessing.
  if (value) ButtonSpeedUp->object().SetActive(false);
}

void CraftSlotItemView::ShowTimer(bool shown) {
  ImageTimerIcon->object().SetActive(shown);
  TextTimer->object().SetActive(shown);
}

CraftSlotItemView& CollectionStationCraftSlotItems::Create() {
  // The base makes the cell first, so that the arranging below already includes it.
  CraftSlotItemView& view = UiLinkableMonoCollectionBase::Create();
  Container::CellGrid::ArrangeBelow(*collectionRoot);
  return view;
}

}  // namespace Game::Ui::Craft
