#pragma once

#include <functional>

#include "engine/canvas/canvas.h"
#include "engine/canvas/widgets.h"
#include "windows/controller.h"

class ContainerContext;
class ContainerItemContext;

// Tells for a moment how much waits in the inbox. It is part of no window and lets fingers through.
namespace Game::Ui::InboxAddingItems {

class InboxAddingItemsView final : public SimpleUi::UiView {
 public:
  static constexpr float DURATION_FADE_S = 0.7f;

  engine::Handle<engine::CanvasGroup> CanvasGroup;
  engine::Handle<engine::Text> notificationsText;

  using UiView::Show;
  void Show(int count, std::function<void()> complete);

  RECORD(InboxAddingItemsView, (CanvasGroup), (notificationsText))
};

class InboxAddingItemsViewController final
    : public Extends<SimpleUi::UiController<InboxAddingItemsView>, inject::IInitializable> {
 public:
  INJECT(InboxAddingItemsViewController(ContainerContext& container, ContainerItemContext& containerItem))
      : container_(container), containerItem_(containerItem) {}

  void Initialize() override;

  // The action, which may be empty, runs when the popup has faded out.
  void Show(std::function<void()> onClose);

 private:
  ContainerContext& container_;
  ContainerItemContext& containerItem_;
};

}  // namespace Game::Ui::InboxAddingItems
