/*
 * Counts the stacks in the inbox container and shows the number in a popup that fades in, stays
 * and fades out by itself.
 */
#include "ui/inbox/inbox_adding_items.h"

#include "core/find_entities.h"
#include "inventory/container_entities.h"
#include "inventory/generated/container_item_context.h"
#include "ui/utils/fade.h"

namespace Game::Ui::InboxAddingItems {

void InboxAddingItemsView::Show(int count, std::function<void()> complete) {
  using ::Core::Utils::DoAlpha;
  constexpr float StaySeconds = 1;
  notificationsText->text(std::to_string(count));
  tween::Sequence fades;
  // The fade-out is inserted at 0.7 + 1 = 1.7 s and itself lasts 1.7 s, so complete runs about 3.4
  // s after the start.
  fades.Append(DoAlpha(*CanvasGroup, 1, DURATION_FADE_S).SetEase(tween::OutBack))
      .Insert(DURATION_FADE_S + StaySeconds,
              DoAlpha(*CanvasGroup, 0, DURATION_FADE_S + StaySeconds).SetEase(tween::InBack));
  if (complete) fades.OnComplete(std::move(complete));
}

void InboxAddingItemsViewController::Initialize() {
  View().CanvasGroup->alpha(0);
  SetState({.IsActive = true});
  ProcessState();
}

void InboxAddingItemsViewController::Show(std::function<void()> onClose) {
  const auto stacks = GetEntitiesWithInContainer(containerItem_, GetInboxUid(container_));
  View().Show(static_cast<int>(stacks.size()), std::move(onClose));
}

}  // namespace Game::Ui::InboxAddingItems
