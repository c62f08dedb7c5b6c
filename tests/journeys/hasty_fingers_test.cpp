// Touches that come in one frame, or before the game has served the one before.

#include <algorithm>

#include "actions/generated/action_context.h"
#include "actions/generated/input_context.h"
#include "engine/canvas/pointer.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/uid_component.h"
#include "inventory/container_entities.h"
#include "monetization/execute_action_service.h"
#include "played_game.h"
#include "survival/generated/attribute_context.h"
#include "ui/alerts.h"
#include "ui/generated/signal_context.h"
#include "windows/windows_controller.h"

namespace {

using Ecs::Action::Services::ExecuteActionService::IExecuteActionService;
using testing::ElementsAre;

// Every test starts in a running game and puts several events before the next frame, by taps or by
// writing straight to the contexts. What counts is the stack of windows once the frames have been
// played.
class HastyFingers : public PlayedGame {
 protected:
  void SetUp() override { Begin(); }

  // Where a finger touches the control whose name ends so.
  types::Vector2 PointOf(std::string_view name) {
    // The first match wins, so an ending shared by several controls gives whichever is listed
    // first.
    for (const touch_screen::Control& control : Screen().Reachable())
      if (control.name.ends_with(name)) return control.point;
    // Carries what is on the screen, so that a failed lookup tells what could have been tapped
    // instead.
    throw types::KeyNotFoundError(std::string(name) + " is out of reach\n" + Shown());
  }

  // By the ends of their names; they are released in this order.
  void TapAtOnce(std::initializer_list<std::string_view> names) {
    auto& pointers = device_->Part<engine::Pointers>();
    // No frame is stepped inside the loop, so all the touches fall between the same two frames.
    // Each point is looked up just before its press; a name out of reach throws and leaves the
    // later ones untapped.
    for (const std::string_view name : names) {
      pointers.Press(PointOf(name));
      pointers.Release();
    }
    Play(0.2);
  }

  // The top one last.
  static std::vector<std::string> Windows() {
    std::vector<std::string> names;
    // The controller lists the top window first, and inserting at the front turns that round:
    // Blueprints, Gameplay becomes Gameplay, Blueprints.
    for (const auto* window : GameScene().Resolve<SimpleUi::IWindowsController>().Windows())
      names.insert(names.begin(), window->Name());
    return names;
  }
};

// Otherwise the second half of a double tap on the world could pay.
TEST_F(HastyFingers, WhatOpensAfterATapOnTheWorldHasItsPaidButtonWhereTheHudTakesNone) {
  Contexts& contexts = Contexts::sharedInstance();
  // Asks what a touch at the point would strike without making one, so the check itself changes
  // nothing.
  const auto takesTaps = [this](const types::Vector2& point) {
    return device_->Part<engine::Pointers>().Struck(point) != nullptr;
  };
  contexts.signal().CreateEntity()->AddSignalFailAddItemToContainer({Db::EObjectType::Plank, 1, {}, true});
  Play(0.2);
  // The three parts below share one order: the button's place is read while its window is open,
  // the window goes, and then the bare HUD must have nothing to strike at that place.
  const types::Vector2 accept = PointOf("Button - Accept");
  Play(6);
  EXPECT_FALSE(takesTaps(accept));

  const auto& boxes = World().GetGroup(GameMatcher::DropContainer());
  // Only a container with another inside it will do, since the Unlock button is needed.
  const auto box = std::ranges::find_if(boxes, [&](const GameEntity* each) {
    return TryGetInnerContainer(contexts.container(), each->uid().Value);
  });
  ASSERT_NE(box, boxes.end());
  contexts.signal().CreateEntity()->AddSignalOpenDropContainer((*box)->uid().Value);
  Play(0.2);
  const types::Vector2 unlock = PointOf("Button - Unlock");
  TapAtOnce({"Button - Close"});
  EXPECT_FALSE(takesTaps(unlock));

  // As a locked box does.
  GameScene().Resolve<IExecuteActionService>().Execute("Open it?", 0, "", nullptr, {});
  Play(0.2);
  const types::Vector2 showAd = PointOf("Button - ShowAd");
  TapAtOnce({"Button - CloseTopRight"});
  EXPECT_FALSE(takesTaps(showAd));
}

TEST_F(HastyFingers, ATabDoesNotCloseTheHudInPlaceOfItsWindow) {
  TapAtOnce({"Button - Craft"});
  // Craft has already opened Blueprints, so the tab asks for the window that is there while Close
  // comes in the same frame. Close must not fall through to Gameplay, which has to stay at the
  // bottom.
  TapAtOnce({"Button - Blueprints", "Button - Close"});
  EXPECT_THAT(Windows(), ElementsAre("Gameplay", "Blueprints"));
}

TEST_F(HastyFingers, ATabTakesTheItemPopupAlongWithItsWindow) {
  TapAtOnce({"Button - Craft"});
  GameScene().signals().Fire(Game::Signals::SignalShowItemInfo{Db::EObjectType::Apple, {}});
  // Checked without playing a frame: the popup is open as soon as the signal has been fired.
  ASSERT_THAT(Windows(), ElementsAre("Gameplay", "Blueprints", "ItemInfo"));
  TapAtOnce({"Button - Equipment"});
  EXPECT_THAT(Windows(), ElementsAre("Gameplay", "Equipment"));
}

TEST_F(HastyFingers, WhatHeOpensAsHeDiesDoesNotHoldUpTheRevival) {
  Contexts& contexts = Contexts::sharedInstance();
  contexts.attribute().playerEntity()->ReplaceHealth(0);
  // Any drop container serves, but the world must hold at least one, since the first is taken
  // without a check.
  const GameEntity& container = **World().GetGroup(GameMatcher::DropContainer()).begin();
  contexts.signal().CreateEntity()->AddSignalOpenDropContainer(container.uid().Value);
  Play(0.2);
  EXPECT_THAT(Windows(), ElementsAre("Gameplay", "GameEnded"));
}

TEST_F(HastyFingers, WhatHeWasAskedAsHeDiedIsGoneWhenHeRevives) {
  // The question belongs to the project and not to the game scene, so the death has to clear a
  // second stack of windows, which is checked at the end.
  AskConfirmation(Project().signals(), {"Drop?", nullptr});
  Contexts::sharedInstance().attribute().playerEntity()->ReplaceHealth(0);
  // Longer than the four seconds for which the death screen stays.
  Play(5);
  EXPECT_FALSE(World().isPlayerDead());
  EXPECT_EQ(WindowOf(Project()), "Empty");
}

TEST_F(HastyFingers, TheLoadingWindowGoesThoughAnAlertHasComeOverIt) {
  Press("Menu");
  Press("Main menu");
  // The alert must come while the loading window is on top, or the test would prove nothing.
  ASSERT_EQ(WindowOf(Project()), "Loading");
  ShowAlert(Project().signals(), "The ad has failed");
  Play(2);
  EXPECT_EQ(WindowOf(Project()), "Empty");
}

TEST_F(HastyFingers, PlacingThatIsAskedForAsHeDiesDoesNotHoldUpTheRevival) {
  Contexts& contexts = Contexts::sharedInstance();
  contexts.attribute().playerEntity()->ReplaceHealth(0);
  // A single frame lets the death take effect before placing is asked for; together they would be
  // another case.
  device_->Step();
  ASSERT_TRUE(World().isPlayerDead());
  contexts.input().ReplacePlacementMode(Db::EObjectType::Chest, std::nullopt);
  Play(5);
  EXPECT_THAT(Windows(), ElementsAre("Gameplay"));
  // The request itself must be gone too, or placing could begin after the revival.
  EXPECT_FALSE(contexts.input().hasPlacementMode());
}

TEST_F(HastyFingers, ASearchThatEndsAsHeRevivesLeavesNoWindowUnderTheHud) {
  Contexts& contexts = Contexts::sharedInstance();
  contexts.attribute().playerEntity()->ReplaceHealth(0);
  // Lets the death screen open first. The revival and the opening of the container are then
  // created with no frame between them.
  Play(0.2);
  contexts.action().CreateEntity()->AddRevive(/*Full=*/true);
  const GameEntity& container = **World().GetGroup(GameMatcher::DropContainer()).begin();
  contexts.signal().CreateEntity()->AddSignalOpenDropContainer(container.uid().Value);
  Play(0.2);
  EXPECT_THAT(Windows(), ElementsAre("Gameplay"));
}

TEST_F(HastyFingers, HeWhoDiesInTheFrameOfHisRevivalRevivesAgain) {
  Contexts& contexts = Contexts::sharedInstance();
  contexts.attribute().playerEntity()->ReplaceHealth(0);
  // A revival leaves this behind for the end of its frame.
  contexts.signal().CreateEntity()->AddSignalRevive(/*newFull=*/true);
  Play(0.2);
  // The leftover signal must not close the screen of the new death, which then runs its full time
  // and revives him as usual.
  EXPECT_THAT(Windows(), ElementsAre("Gameplay", "GameEnded"));
  Play(5);
  EXPECT_FALSE(World().isPlayerDead());
}

TEST_F(HastyFingers, PlacingHasOneWindowHoweverOftenItIsAskedFor) {
  TapAtOnce({"Button - Build", "Button - Build"});
  // Asks a third time by another way, after the two taps. A single Cancel must then be enough to
  // uncover the HUD, which shows that no second window lay beneath.
  Contexts::sharedInstance().input().ReplacePlacementMode(Db::EObjectType::Chest, std::nullopt);
  Play(0.2);
  EXPECT_THAT(Windows(), ElementsAre("Gameplay", "Placement"));
  TapAtOnce({"Button - Cancel"});
  EXPECT_THAT(Windows(), ElementsAre("Gameplay"));
}

}  // namespace
