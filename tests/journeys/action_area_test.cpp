/*
 * Plays the game through its touch controls and checks the part of the screen that offers actions:
 * the interact button with its labels, the crosshair, and the buttons for jumping, sneaking,
 * editing and the bags. The tests place the player or an object in the village, press or drag
 * controls by name, let time pass with Play and read back what is visible. Some feed a view or
 * controller directly where a real situation would be hard to time. Many checks depend on the Play
 * before them, because the screen follows the world only as frames pass.
 */
#include <algorithm>

#include "actions/generated/action_context.h"
#include "actions/interact_parameters.h"
#include "actions/player_state.h"
#include "core/db/items/objects.h"
#include "core/db/presentation/icons.h"
#include "game_model/generated/being_inspected_listener.h"
#include "game_model/generated/being_inspected_removed_listener.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/target_listener.h"
#include "game_model/generated/transform_component.h"
#include "game_model/generated/uid_component.h"
#include "played_game.h"
#include "ui/interact/inspection.h"
#include "ui/interact/interact_view.h"
#include "ui/swim_controller.h"
#include "ui/weapon_crosshair_handler.h"

namespace {

using namespace Ecs::Utils;
using namespace Game::Ui::Interact;
using Db::EObjectType;
using Db::Icons::InteractType;
using testing::Contains;
using testing::Not;

class ActionArea : public PlayedGame {
 protected:
  // Moving the player here puts him straight into the water; the game notices it only during the
  // Play that follows.
  static constexpr types::Vector3 InThePond{-48, -0.5f, 82};

  static InteractView& View() { return GameScene().Resolve<InteractView>(); }

  // Empty for what is hidden.
  static std::string Shown(const engine::Handle<engine::Text>& text) {
    // Asks for the whole hierarchy, so a text also counts as hidden when just one of its parents
    // is switched off.
    return text->object().ActiveInHierarchy() ? text->text() : "";
  }
  static std::string Shown(const engine::Handle<engine::Image>& image) {
    return image->object().ActiveInHierarchy() ? image->sprite()->name() : "";
  }

  // Puts the object before the player, and turns him towards it.
  void Face(GameEntity& object, types::Vector3 lookOffset = {}) {
    const engine::SceneObject& body = *Player().transform().Value;
    object.transform().Value->position(body.position() + body.forward() * 1.5f);
    Contexts::sharedInstance().action().ReplaceLookTo(object.uid().Value, lookOffset);
    Play(2);
  }

  // Skips entities without a transform, since Face has to move the result. Throws when none is
  // left, so a test stops here and not at a missing object later.
  static GameEntity& First(const ecs::Matcher<GameEntity>& kind) {
    for (GameEntity* entity : World().GetGroup(kind)) {
      if (entity->hasTransform()) return *entity;
    }
    throw types::KeyNotFoundError("The village has no such object");
  }
};

// Hands each row straight to the linked parts of one view, without playing frames. Because the
// rows share that view, each also shows that nothing is left over from the row before; the empty
// row must clear everything.
TEST_F(ActionArea, ShowsWhatAPressWouldDo) {
  Begin();
  const auto icon = [](EObjectType type) {
    return GameScene().Resolve<Db::Icons::IIconsDatabase>().GetIconObject(type)->name();
  };
  const auto title = [](EObjectType type) {
    return GameScene().Resolve<Db::Objects::IObjectsSettingBase>().GetObject(type).Title;
  };
  // The player's own uid serves as an object of no special kind, the box as a container. The same
  // usable parameters then read "Use" for the first and "Open" for the second.
  const Uid thing = Player().uid().Value;
  const Uid box = First(GameMatcher::DropContainer()).uid().Value;
  // Used by two rows that differ only in the last argument of InfoOf: with false the button says
  // "No Tool" and both name and crosshair icon stay hidden, though the tool's icon is still shown.
  const ResourceInteractParameters wood(thing, EObjectType::Plank, EObjectType::Ak47, 0.5f);
  using enum InteractType;
  const struct {
    std::optional<InteractInfo> info;
    std::string action, icon, name, aim;
  } steps[] = {
      {InfoOf(Loot, LootInteractParameters(thing, EObjectType::Plank)), "Collect", "Interact Loot",
       title(EObjectType::Plank), "Aim Loot"},
      {InfoOf(Resource, wood, false), "No Tool", icon(EObjectType::Ak47), "", ""},
      {InfoOf(Resource, wood), "Harvest", icon(EObjectType::Ak47), title(EObjectType::Plank), "Aim Resource"},
      {InfoOf(Usable, UsableInteractParameters(thing)), "Use", "Interact Usable", "", "Aim Usable"},
      {InfoOf(Usable, UsableInteractParameters(box)), "Open", "Interact Usable", "", "Aim Usable"},
      {InfoOf(Door, DoorInteractParameters(thing, true)), "Unlock", "Interact Usable", "Door", "Aim Door"},
      {InfoOf(Door, DoorInteractParameters(box, false)), "Open", "Interact Usable", "Door", "Aim Door"},
      {InfoOf(Note, UsableInteractParameters(thing)), "Take", "Interact Usable", "Note with quests", ""},
      {InfoOf(Station, StationInteractParameters(thing, EObjectType::Chest)), "Open", "Interact Station",
       title(EObjectType::Chest), "Aim Station"},
      {InfoOf(PlacedObject, PlaceObjectInteractParameters(thing, EObjectType::Chest)), "Edit place",
       "Interact Placed Object", title(EObjectType::Chest), "Aim Placed Object"},
      {InfoOf(Placement, PlacementInteractParameters(thing, EObjectType::Chest)), "Build",
       "Interact Placement", "", ""},
      {std::nullopt, "", "", "", ""},
      {InfoOf(Weapon, WeaponInteractParameters(0.25f, EObjectType::Ak47, 0.75f)), "", icon(EObjectType::Ak47),
       "", ""},
  };
  InteractView& view = View();
  for (const auto& step : steps) {
    // The distance from the start of the table is the row number, counted from 0, and is printed
    // with a failure.
    SCOPED_TRACE(&step - steps);
    for (auto* part : view.object().GetAllInChildren<AInteractLinkableObject>())
      part->OnInteractInfo(World().interactInfoEntity(), step.info);
    // The left and the right button must show the same, so each row is checked on both.
    for (const auto& button : {view.InteractLinkableButton, view.LeftInteractLinkableButton}) {
      EXPECT_EQ(Shown(button->TextInteract), step.action);
      EXPECT_EQ(Shown(button->ImageIcon), step.icon);
    }
    EXPECT_EQ(Shown(view.InteractObjectText->Text), step.name);
    EXPECT_EQ(Shown(view.InteractCrosshair->InteractIcon), step.aim);
  }
  // These read what the last row left behind, so the weapon row has to stay at the end of the
  // table: 0.25 fills the reload and 0.75 the durability.
  EXPECT_TRUE(view.InteractLinkableButton->DurabilityElements->ActiveSelf());
  EXPECT_EQ(view.InteractLinkableButton->ImageFillDurability->fillAmount(), 0.75f);
  EXPECT_EQ(view.InteractLinkableButton->ImageFillReload->fillAmount(), 0.25f);
}

// Turning away hides the prompt, and the opposite drag brings the loot back into view so that it
// can be collected. The inventory button then turns red and goes white again once the bag is
// opened.
TEST_F(ActionArea, CollectsLootAndMarksTheBagUntilItIsOpened) {
  Begin();
  Face(First(GameMatcher::Loot()));
  EXPECT_EQ(Shown(View().InteractLinkableButton->TextInteract), "Collect");
  Do("drag \"Touchpad\" 1500 0");
  EXPECT_EQ(Shown(View().InteractLinkableButton->TextInteract), "") << "As soon as he has turned away";
  Do("drag \"Touchpad\" -1500 0");
  Press("Button - Interact");
  Play(2);
  EXPECT_EQ(Shown(View().InteractLinkableButton->TextInteract), "");
  EXPECT_EQ(View().ButtonInventory->Background->color(), types::Color::Red);
  Press("Button - Inventory");
  EXPECT_EQ(WindowOf(GameScene()), "Equipment");
  EXPECT_EQ(View().ButtonInventory->Background->color(), types::Color::White);
  // The window has to be closed before the next button of the play screen is pressed.
  Press("Button - Close");
  Press("Button - Inbox");
  EXPECT_EQ(WindowOf(GameScene()), "Inbox");
}

// A search can be left only by turning away, not by a second press. While it runs the jump button
// is hidden, and afterwards the button and the number of listeners on the box must be as before.
TEST_F(ActionArea, FollowsTheSearchOfAContainer) {
  Begin();
  GameEntity& box = First(GameMatcher::InspectionTime());
  // Each listener component may be missing, which counts as 0. Adding up all three lists catches a
  // view that subscribes for a search and does not unsubscribe.
  const auto listeners = [&] {
    return (box.hasBeingInspectedListener() ? box.beingInspectedListener().value.size() : 0) +
           (box.hasBeingInspectedRemovedListener() ? box.beingInspectedRemovedListener().value.size() : 0) +
           (box.hasGameCountdownListener() ? box.gameCountdownListener().value.size() : 0);
  };
  const std::size_t listenersBefore = listeners();
  Face(box, {0, 0.5f, 0});
  EXPECT_THAT(Screen().texts, Contains("Not searched"));

  Press("Button - Interact");
  Play(0.5);
  const InspectionView& panel = GameScene().Resolve<InspectionView>();
  EXPECT_THAT(Screen().texts, Contains("Searching"));
  EXPECT_GT(panel.InspectingTimeSlider->value(), 0);
  EXPECT_FALSE(View().ButtonJump->object().ActiveSelf());

  Press("Button - Interact");
  Play(0.2);
  EXPECT_THAT(Screen().texts, Contains("Searching")) << "the second press does not end it";

  // A drag from the button turns the player away.
  Do("drag \"Interact\" -1500 0");
  Play(0.5);
  // Neither text may remain: the search has stopped, and the box is no longer looked at either.
  EXPECT_THAT(Screen().texts, Not(Contains(testing::AnyOf("Searching", "Not searched"))));
  EXPECT_TRUE(View().ButtonJump->object().ActiveSelf());
  EXPECT_EQ(listeners(), listenersBefore);
}

// The 5 seconds let the search run out behind the inventory window. It must neither replace that
// window nor open the container once it is closed; the box just reads "Searched" and waits for
// another press.
TEST_F(ActionArea, OpensNoContainerOverTheWindowBehindWhichItsSearchEnds) {
  Begin();
  Face(First(GameMatcher::InspectionTime()), {0, 0.5f, 0});
  Press("Button - Interact");
  Press("Button - Inventory");
  Play(5);
  EXPECT_EQ(WindowOf(GameScene()), "Equipment");
  Press("Button - Close");
  Play(0.5);
  EXPECT_EQ(WindowOf(GameScene()), "Gameplay");
  EXPECT_THAT(Screen().texts, Contains("Searched"));
  Press("Button - Interact");
  Play(0.5);
  EXPECT_EQ(WindowOf(GameScene()), "DropContainer");
}

// The two buttons exclude each other: no sneaking during a jump, no jumping while sneaking. The 2
// seconds in between let him land.
TEST_F(ActionArea, LetsThePlayerSneakOnlyWhileHeIsOnTheGround) {
  Begin();
  const auto canTouch = [this](const std::string& name) {
    // Looks for the full name, including the view it belongs to, among the controls a finger can
    // reach now, so a covered button counts as missing as well.
    return std::ranges::count(Screen().Reachable(), "[InteractView] Button - " + name,
                              &touch_screen::Control::name) == 1;
  };
  Press("Jump");
  Play(0.2);
  EXPECT_FALSE(canTouch("StealthMode"));
  Play(2);
  Press("StealthMode");
  Play(0.2);
  EXPECT_TRUE(Player().isStealthMode());
  EXPECT_THAT(Screen().ToString(), testing::HasSubstr("Sneak, on\n"));
  EXPECT_FALSE(canTouch("Jump"));
}

// Sneaking, searching and swimming each take the jump button away. The end of a search must not
// bring it back while another reason still holds, so Hide is called even though no search is
// running.
TEST_F(ActionArea, KeepsJumpingOffTheSwimButtonsWhateverElseEnds) {
  Begin();
  const auto canJump = [] { return View().ButtonJump->object().ActiveSelf(); };
  IInspectionController& search = GameScene().Resolve<IInspectionController>();
  Press("StealthMode");
  Play(0.2);
  search.Hide();
  EXPECT_FALSE(canJump());

  Player().transform().Value->position(InThePond);
  Play(2);
  ASSERT_TRUE(Player().hasInWater());
  // Entering the water ends the sneaking, which leaves swimming as the sole reason for the missing
  // button below.
  ASSERT_FALSE(Player().isStealthMode());
  EXPECT_FALSE(canJump());
  search.Hide();
  EXPECT_FALSE(canJump());

  // Once the last reason ends, the button has to return.
  GameScene().Resolve<ISwimController>().SetSwimmingMode(false);
  EXPECT_TRUE(canJump());
}

// On land the edit button brings up the hint and the stop button removes it. In the water neither
// button may leave the swimming mode or show the hint.
TEST_F(ActionArea, LetsHimChooseWhatToMoveOnlyOnLandAndSaysSo) {
  Begin();
  const auto isToldToChoose = [this] {
    // Each call plays a tenth of a second first, so that the press before it can reach the screen.
    Play(0.1);
    return std::ranges::count(Screen().texts, "Look at what you want to move") == 1;
  };
  Press("Edit place");
  EXPECT_TRUE(isToldToChoose());
  Press("Stop editing");
  EXPECT_FALSE(isToldToChoose());

  // Editing is switched on again before he enters the water, so the water also has to end a mode
  // that is already running.
  Press("Edit place");
  Player().transform().Value->position(InThePond);
  Play(1);
  for (const char* button : {"Edit place", "Stop editing"}) {
    Press(button);
    EXPECT_TRUE(IsInMode(World(), Game::Models::GameMode::Swimming)) << button;
    EXPECT_FALSE(isToldToChoose());
  }
}

// The badge shows "1" for the single reward. Once that is dragged to the bag the badge must be
// empty, although no removal was requested through the interact button.
TEST_F(ActionArea, CountsNothingInAnInboxThatWasEmptiedByDragging) {
  Begin();
  ASSERT_EQ(Shown(View().ButtonInbox->TextNotification), "1") << "The reward of the first day";
  Press("Button - Inbox");
  Do("drag \"Inbox 1\" to \"Bag 9\"");
  Press("Button - Close");
  EXPECT_EQ(Shown(View().ButtonInbox->TextNotification), "");
}

// On a target the "Aim" value settles at 1. A shot and a hit knock it down to about 0.8 and show
// the hit indicator, after which it swings between 0.6 and 1 while the indicator fades to 0.
TEST_F(ActionArea, TightensTheCrosshairOnATargetAndJoltsItAtAShot) {
  Begin();
  const InteractLinkableCrosshair& crosshair = *View().InteractCrosshair;
  const auto aim = [&] { return crosshair.crosshairAnimator->GetFloat(engine::Animator::Hash("Aim")); };
  auto& handler = GameScene().Resolve<IWeaponCrosshairHandler>();
  // The handler is told of the target directly. The cast to a reference throws if the resolved
  // object does not listen for targets.
  dynamic_cast<ITargetListener&>(handler).OnTarget(&Player(), Uid::Empty);
  Play(2);
  EXPECT_NEAR(aim(), 1, 0.03);

  handler.OnShoot();
  handler.OnHit();
  Play(0.14);
  EXPECT_NEAR(aim(), 0.8, 0.03);
  EXPECT_GT(crosshair.hitIndicatorGroup->alpha(), 0.8);
  // Just before the ends of the pulse's swings.
  for (const auto& [seconds, expected] : {std::pair{1.88, 0.6f}, {1.98, 1.0f}, {1.98, 0.6f}}) {
    // The times add up: with the 0.14 above, the three checks fall 2.02, 4.00 and 5.98 seconds
    // after the shot. A change to one wait therefore shifts all later checks.
    Play(seconds);
    EXPECT_NEAR(aim(), expected, 0.03);
  }
  EXPECT_EQ(crosshair.hitIndicatorGroup->alpha(), 0);
}

}  // namespace
