/*
 * Checks what screens hear when stacks change container or selection, and how requests hand out
 * their data. Changes wait until the event systems execute; removals are then told before
 * arrivals, whichever was made first. Container changes reach a listener on an entity of its own,
 * while selection is told to a listener on the stack itself. Executing uses the gathered changes
 * up, so a screen added later hears nothing of the past.
 */
#include <gmock/gmock.h>

#include "core/contexts.h"
#include "inventory/generated/container_action_context.h"
#include "inventory/generated/container_item_context.h"
#include "inventory/generated/container_item_event_systems.h"
#include "inventory/generated/container_item_in_container_listener.h"
#include "inventory/generated/container_item_in_container_removed_listener.h"
#include "inventory/generated/container_item_selected_item_listener.h"
#include "inventory/generated/container_item_selected_item_removed_listener.h"
#include "inventory/generated/move_item_to_another_container_component.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Writes down what a container's screen hears.
class Screen final : public IContainerItemInContainerListener,
                     public IContainerItemInContainerRemovedListener,
                     public IContainerItemSelectedItemListener,
                     public IContainerItemSelectedItemRemovedListener {
 public:
  // Hands over the notes and leaves the list empty, so each expectation covers only what was heard
  // since the last one.
  std::vector<std::string> TakeHeard() { return std::exchange(heard_, {}); }

  void OnInContainer(ContainerItemEntity* stack, Uid container) override {
    heard_.push_back(Name(stack) + " in " + container.ToString());
  }
  void OnInContainerRemoved(ContainerItemEntity* stack) override { heard_.push_back(Name(stack) + " out"); }
  void OnSelectedItem(ContainerItemEntity* stack) override { heard_.push_back(Name(stack) + " selected"); }
  void OnSelectedItemRemoved(ContainerItemEntity* stack) override {
    heard_.push_back(Name(stack) + " unselected");
  }

 private:
  // Stacks go by creation index: the first one made in a context is 0, the next 1.
  static std::string Name(ContainerItemEntity* stack) { return std::to_string(stack->creationIndex()); }

  std::vector<std::string> heard_;
};

TEST(ContainerItems, TellEveryScreenWhatLeavesBeforeWhatArrives) {
  Contexts contexts;
  ContainerItemEventSystems events(contexts);
  ContainerItemEntity* first = contexts.containerItem().CreateEntity();
  ContainerItemEntity* second = contexts.containerItem().CreateEntity();
  first->AddInContainer(Uid(7));
  // Uses up the first stack's arrival, so the screen below is not told of it.
  events.Execute();  // to nobody

  Screen screen;
  // Carries no stack data; its listeners hear of container changes on the other entities.
  ContainerItemEntity* listener = contexts.containerItem().CreateEntity();
  listener->AddContainerItemInContainerListener(&screen);
  listener->AddContainerItemInContainerRemovedListener(&screen);
  for (ContainerItemEntity* stack : {first, second}) {
    stack->AddContainerItemSelectedItemListener(&screen);
    stack->AddContainerItemSelectedItemRemovedListener(&screen);
  }

  second->AddInContainer(Uid(7));
  // Two changes before one execution are told as one, with the last value: container 7 is not
  // mentioned, nor is a departure from it.
  second->ReplaceInContainer(Uid(8));
  first->RemoveInContainer();
  first->isSelectedItem(true);
  events.Execute();
  // Going out comes before coming in, although the second stack was moved first.
  EXPECT_THAT(screen.TakeHeard(), ElementsAre("0 out", "1 in Uid #8", "0 selected"));

  second->isSelectedItem(true);
  // Made after the new selection but heard before it, so a screen can clear the old mark first.
  first->isSelectedItem(false);
  events.Execute();
  EXPECT_THAT(screen.TakeHeard(), ElementsAre("0 unselected", "1 selected"));

  events.Execute();
  EXPECT_THAT(screen.TakeHeard(), IsEmpty());
}

TEST(ContainerRequests, AreReadAsCopiesThatShareTheirData) {
  Contexts contexts;
  ContainerActionEntity* request = contexts.containerAction().CreateEntity();
  request->AddMoveItemToAnotherContainer(
      std::make_shared<Game::Models::Container::MoveItemToAnotherContainerData>());
  // Plain auto makes a copy of the component, but its data pointer still leads to the same object.
  // Writing through it changes the request; setting the pointer itself to null changes the copy
  // alone.
  auto read = request->moveItemToAnotherContainer();
  read.Data->Multiplier = 2;
  read.Data = nullptr;
  // Stops the test before the next line would follow a null pointer.
  ASSERT_TRUE(request->moveItemToAnotherContainer().Data);
  EXPECT_EQ(request->moveItemToAnotherContainer().Data->Multiplier, 2);
}

}  // namespace
