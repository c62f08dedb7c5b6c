/*
 * Opens and closes a plain door by interacting with it, and unlocks a locked one by filling the
 * slots of its lock. The plain door is judged by its rotation, the locked one by the buttons of
 * its view and by the state of its entity. Positions are read from the loaded scene, so the player
 * can be placed only after the load. Items for the lock go in before the load, and are then moved
 * by the drop strategy itself instead of by touch.
 */
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_matcher.h"
#include "inventory/drop_slot_strategies.h"
#include "presentation/objects/door_view.h"
#include "scenarios/cases/belongings.h"
#include "scenarios/cases/substitutes.h"
#include "scenarios/doubles/tables.h"
#include "scenarios/harness/case.h"
#include "ui/containers/views.h"
#include "ui/doors/door_views.h"
#include "world/game_entities.h"

namespace Tests::Playable::Gameplay {
namespace {

using Db::EObjectType;
using Ecs::Views::Linkable::Impl::DoorView;
using Game::Ui::Door::DoorLockedView;
using types::Vector3;

class DoorPlayableTest final : public UiTest {
 public:
  // The table of starting items is kept in a field so that a case can fill it before it loads the
  // game.
  void SubstituteResources() override {
    SubstitutePrefs();
    defaultItemBase_ = Substitute<Db::Receipts::IDefaultItemsBase, Mock::DefaultItemBase>();
    GameplayUtils::MakeTutorialCompleted();
  }

  Routine Door_Open_And_Close() {
    co_await GameplayUtils::Load();
    co_await Seconds(1);
    // Starts three units from the door and walks up to it, so that the door is reached by moving
    // and not by the placement alone.
    co_await GameplayUtils::SetPlayerPosition(DoorPosition() + Vector3::Back * 3);
    co_await Seconds(1);
    co_await Walk(1);
    // Taken before the first press. Both later checks compare with this rotation: the open door
    // must differ from it, the closed one must be back at it.
    const types::Quaternion closed = DoorRotation();
    co_await GameplayUtils::Interact();
    co_await Seconds(1);
    Assert::AreNotEqual(closed, DoorRotation(), "The rotation of the open door");

    co_await Walk(0.5);
    co_await GameplayUtils::FakeTouchLeft(400);
    co_await Seconds(1);
    // The same press that opened the door must now close it. An angle of 0 to the first rotation
    // rules out that the door merely turned to some other position.
    co_await GameplayUtils::Interact();
    co_await Seconds(2);
    Assert::AreEqual(0.0f, Angle(closed, DoorRotation()), "The angle by which the door stands open");
  }

  Routine Door_Unlock() {
    // Two stacks, one for each of the two slots of the lock. They must be set before the load.
    defaultItemBase_->SetItems({{EObjectType::Plank, 4}, {EObjectType::Fiber, 4}});
    co_await GameplayUtils::Load();
    co_await GameplayUtils::SetPlayerPosition(GetPosition(LockedDoor()) + Vector3::Back * 0.8f);
    co_await GameplayUtils::FakeTouchDown(300);
    co_await Seconds(1);
    co_await GameplayUtils::Interact();
    co_await AssertUiViewActive<DoorLockedView>();
    const engine::Handle<DoorLockedView> view = &Find<DoorLockedView>();
    Assert::AreEqual(2, view->LockSlots->Count(), "The slots of the lock");
    co_await Seconds(2);

    DragAndDropFromInventoryToDoorLock(1, 1);
    co_await Seconds(1);
    // One of two slots is filled, so the lock must still refuse; only the second stack may bring
    // the button up.
    AssertCanUnlock(*view, false);
    DragAndDropFromInventoryToDoorLock(2, 2);
    co_await Seconds(1);
    AssertCanUnlock(*view, true);

    GameplayUtils::Click(*view->ButtonUnlock);
    co_await Seconds(1);
    co_await AssertUiViewInactive<DoorLockedView>();
    // The door is looked up again for each check, so its present state is read.
    Assert::IsTrue(LockedDoor().isOpened(), "The door is open");
    Assert::IsFalse(LockedDoor().isLocked(), "The door is locked");
    co_await Seconds(1);
  }

 private:
  // The scene shows the plain door first, and the location lists the locked one first.
  static Vector3 DoorPosition() { return Find<DoorView>().object().position(); }
  static types::Quaternion DoorRotation() { return Find<DoorView>().object().rotation(); }
  // Depends on the order of the group: a door listed earlier would be taken instead. There must be
  // at least one door, as the result is dereferenced unchecked, so call it only after the load.
  static GameEntity& LockedDoor() {
    return *Contexts::sharedInstance().game().GetGroup(GameMatcher::Door()).entities().First();
  }

  // The pause after the stop lets the movement end before the caller reads anything; Walk(1) thus
  // takes about two seconds.
  static Routine Walk(double seconds) {
    co_await GameplayUtils::FakeMoveForward();
    co_await Seconds(seconds);
    co_await GameplayUtils::FakeMoveStop();
    co_await Seconds(1);
  }

  // Without a finger. Both count from 1.
  static void DragAndDropFromInventoryToDoorLock(int inventorySlotIndex, int doorLockSlotIndex) {
    const ContainerItemContext& items = Contexts::sharedInstance().containerItem();
    const auto& cells = Find<Game::Ui::Container::AInventoryView>().GetLinkableContainerItems();
    // Slot 1 is cells[0]. An empty cell has no stack behind it, so the check has to come before
    // the pointer is dereferenced.
    ContainerItemEntity* const stack = GetEntityWithUid(items, cells[inventorySlotIndex - 1].EntityUid());
    Assert::IsNotNull(stack, "The stack to drag");
    const Uid lockItem = (*Find<DoorLockedView>().LockSlots)[doorLockSlotIndex - 1].EntityUid();
    Ecs::ContainerAction::Systems::DragAndDrop::Strategy::DoorLockedDropSlotStrategy(items).MoveItemToSlot(
        *stack, Uid::Empty, lockItem, -1);
  }

  static void AssertCanUnlock(const DoorLockedView& view, bool expected) {
    Assert::AreEqual(expected, view.ButtonUnlock->object().ActiveSelf(), "The button is shown");
    Assert::AreEqual(!expected, view.ButtonUnlockDeactivated->ActiveSelf(), "Its stand-in is shown");
  }

  std::shared_ptr<Mock::DefaultItemBase> defaultItemBase_;
};

CASE(DoorPlayableTest, Door_Open_And_Close);
CASE(DoorPlayableTest, Door_Unlock, .isMarked = false);

}  // namespace
}  // namespace Tests::Playable::Gameplay
