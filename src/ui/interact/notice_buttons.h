/*
 * Declares two buttons with the same look and different sources. The inventory button is switched
 * on and off from outside by a plain flag. The inbox button is linked to a container entity,
 * listens to its capacity and shows a number, which Recount takes from the items found in that
 * container.
 */
#pragma once

#include "core/signals/analytics_attributes.h"
#include "engine/canvas/widgets.h"
#include "inject/service.h"
#include "inventory/generated/container_capacity_listener.h"
#include "inventory/generated/container_entity.h"
#include "ui/linkable_view.h"

// Used here only through a pointer, so the declaration is enough.
class ContainerItemContext;

// The HUD's buttons that tell of waiting items.
namespace Game::Ui::Interact {

// Turns red when items have come in.
class InventoryButtonView final : public Extends<SimpleUi::UiView, Libs::Analytics::IAnalyticable> {
 public:
  engine::Handle<engine::Button> Button;
  engine::Handle<engine::SceneObject> Notifications;
  engine::Handle<engine::Image> Background;
  engine::Handle<engine::Text> TextNotification;

  void OnCreated() override;
  void SetNotificationVisible(bool visible);

  RECORD(InventoryButtonView, (Button, Libs::Analytics::UiEventAttribute{"open_inventory"}), (Notifications),
         (Background), (TextNotification))

 private:
  // The colour to return to once the red is over; set in OnCreated.
  types::Color defaultBackgroundColor_;
};

// Counts the stacks of the container that it is linked to, and is red while there are any.
class InboxButtonView final : public ::Core::Utils::LinkableUiView<ContainerEntity>,
                              public virtual inject::Injected,
                              public IContainerCapacityListener {
 public:
  engine::Handle<engine::Button> Button;
  engine::Handle<engine::SceneObject> Notifications;
  engine::Handle<engine::Image> Background;
  engine::Handle<engine::Text> TextNotification;

  void Inject(inject::Container& container) override;
  void OnCreated() override { defaultBackgroundColor_ = Background->color(); }

  void Listen(ContainerEntity* entity) override;
  void Reset() override { SetNotificationCounter(0); }
  // The reported value is ignored: a change of capacity is only the sign to count the items again.
  void OnCapacity(ContainerEntity* /*inbox*/, int /*capacity*/) override { Recount(); }
  void Recount();

  void SetNotificationCounter(int count);

  RECORD(InboxButtonView, (Button), (Notifications), (Background), (TextNotification))

 private:
  // Filled by Inject. Recount dereferences it without a check as soon as an inbox is linked, so
  // injection has to come first.
  ContainerItemContext* containerItem_ = nullptr;
  types::Color defaultBackgroundColor_;
};

}  // namespace Game::Ui::Interact
