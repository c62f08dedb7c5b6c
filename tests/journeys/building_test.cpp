/*
 * Builds in a played game as a player does: a piece is chosen from the panel or taken out of the
 * inventory, aimed at a spot, confirmed, and then looked up by its place among the world's
 * entities. Where the way there is not the point, Put and Give create pieces and items directly,
 * so that a test starts from a finished site. Requests and presses take effect while the game
 * runs, which is why a short Play stands between a deed and its check. Places count in cells, aims
 * in world units.
 */
#include "actions/generated/action_context.h"
#include "core/find_entities.h"
#include "core/generated/object_type_component.h"
#include "core/models/match_mode.h"
#include "crafting/construction_preview_service.h"
#include "crafting/constructions_map.h"
#include "crafting/furniture_factory.h"
#include "crafting/placement_service.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/renderers.h"
#include "game_model/generated/constructions_map_component.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/parent_component.h"
#include "game_model/generated/place_component.h"
#include "game_model/generated/position_component.h"
#include "game_model/generated/transform_component.h"
#include "inventory/container_entities.h"
#include "inventory/container_requests.h"
#include "inventory/generated/container_action_context.h"
#include "played_game.h"
#include "presentation/audio/footsteps.h"
#include "survival/generated/attribute_context.h"
#include "world/game_entities.h"

namespace {

using enum Db::EObjectType;
using Core::Models::MatchMode::EMatchMode;
using Db::EObjectType;
using Place = Db::Constructions::ConstructionPlace;
using testing::HasSubstr;
using testing::Not;
using types::Quaternion;
using types::Vector3;

// On the beach, around the origin.
class Building : public PlayedGame {
 protected:
  void SetUp() override { Begin(); }

  // Pieces are aimed from the player's eyes, not from the camera behind his shoulder.
  void Aim(const Vector3& from, const Vector3& point) {
    WalkTo(from, 0.15f);
    // The eyes are taken to be 1.4 above the player's position.
    const Vector3 way = point - (PlayerPosition() + Vector3::Up * 1.4f);
    // A target this far off makes the camera look parallel to the way from the eyes, whatever its
    // own offset. From (0, 0, -3.5) to (0, 0, -1) the way is (0, -1.4, 2.5), so the target lies
    // 2500 ahead of the camera and 1400 below it.
    Face(engine::Camera::Main()->object().position() + way * 1000);
    Play(0.2);
  }

  // An ad makes up for what he lacks.
  void PressAndPay(const std::string& control) {
    Press(control);
    Play(0.3);
    // With any other window open there was nothing to pay, and the press has already done its
    // work.
    if (WindowOf(GameScene()) != "FrictionlessCraft") return;
    Press("AddResourcesForAd");
    Play(5);
  }
  void Confirm() { PressAndPay("Button - Interact"); }

  // Expects the HUD on entry and leaves it open again. A failed ASSERT here ends this helper
  // alone; the calling test runs on.
  void CraftByHand(EObjectType type) {
    Press("Button - Craft");
    Play(0.2);
    Press(types::EnumName(type));
    PressAndPay("ButtonStart");
    Press("Button - Close");
    ASSERT_GT(Carried(type), 0) << Shown();
  }

  // Ends in placement with the item in hand, so the caller has to press Cancel before it uses the
  // HUD again.
  void TakeOut(EObjectType type) {
    Press("Inventory");
    Press(types::EnumName(type));
    Press("Button - Placement");
    Play(0.2);
  }

  void Give(EObjectType type, int count) {
    Contexts& contexts = Contexts::sharedInstance();
    // This creates a request, not the item itself; the Play below gives the game time to carry it
    // out.
    CreateAddItemInContainer(
        contexts.containerAction(),
        {.ObjectType = type, .Count = count, .ContainerUid = GetInventoryUid(contexts.container())});
    Play(0.1);
  }

  // Skips the aiming and the ghost, and so whatever they would refuse. It takes the first
  // construction site of the world, so there has to be one. The reference is good for as long as
  // the piece exists.
  GameEntity& Put(EObjectType type, const Place& place) {
    const GameEntity& site = *World().GetGroup(GameMatcher::ConstructionContainer()).entities().First();
    GameEntity& piece =
        *GameScene().Resolve<Game::Models::Constructions::IFurnitureFactory>().Create(site, type, place, {});
    Play(0.1);
    return piece;
  }

  // Null for a free cell.
  static GameEntity* At(const Place& place) {
    for (GameEntity* piece : World().GetGroup(GameMatcher::Place())) {
      // A piece is found by the one place it was set at, not by other cells it may cover.
      if (piece->place().Value == place) return piece;
    }
    return nullptr;
  }
  static EObjectType KindAt(const Place& place) { return At(place) ? At(place)->objectType().Value : None; }
  // This is the verdict of the service. What the player sees of it, colour and text, has to be
  // checked apart.
  static bool IsGhostValid() {
    return GameScene().Resolve<Game::Models::Constructions::IConstructionPreviewService>().IsValidPlacement();
  }

  // The player must already stand within reach of the piece, since this turns him but does not
  // walk.
  void PickUpToMove(const Vector3& piece) {
    Press("Edit place");
    Face(piece);
    Press("Button - Interact");
    Play(0.2);
    ASSERT_EQ(WindowOf(GameScene()), "Placement") << Shown();
  }
};

class BuildingInEachMode : public Building, public testing::WithParamInterface<EMatchMode> {};

TEST_P(BuildingInEachMode, AHouseGoesUpByFingersAndComesDownStepByStep) {
  if (GetParam() == EMatchMode::Sandbox) {
    Press("Menu");
    Press("Main menu");
    FinishLoading();
    Press("Sandbox");
    FinishLoading();  // nothing is gathered there, and all is free
  } else {
    // In the regular mode he first has to gather something, which also shows that picking up
    // works.
    const Vector3 plank = GetPosition(Nearest(Plank));
    WalkTo(plank, 1.2f);
    Face(plank);
    Press("Button - Interact");
    Play(0.5);
    ASSERT_GT(Carried(Plank), 0);
  }

  // A cell is half a unit wide: the porch at -6 is aimed at with x -3, the wall at 3 with z 1.5.
  // The middle number is the level, not a height: furniture on the ground floor has level 1, and
  // the roof is a floor at level 2.
  const Place floor{0, 0, 0}, porch{-6, 0, 0}, stairs{-6, 1, 0}, wall{0, 0, 3}, roof{0, 2, 0};
  CraftByHand(WoodenFloor);
  Press("Button - Build");
  Aim({0, 0, -3.5f}, {0, 0, -1});
  Confirm();
  Aim({-3, 0, -3.5f}, {-3, 0, -1});
  Confirm();
  // The aim stays on the porch, so the stairs go up over it, turned by two presses.
  for (const char* control : {"Structure Stair", "Button - Right", "Button - Right"}) Press(control);
  Confirm();
  Press("Structure Roof");
  Aim({0, 0, -2.5f}, {0, 3, 0});
  Confirm();
  Press("Structure Wall");
  Aim({0, 0, -1}, {0, 0, 1.5f});
  Confirm();
  Press("Cancel");
  // Compared as one list, so that a failure shows the kinds at all five places together.
  ASSERT_THAT((std::vector{KindAt(floor), KindAt(porch), KindAt(stairs), KindAt(roof), KindAt(wall)}),
              testing::ElementsAre(WoodenFloor, WoodenFloor, Stairs, WoodenFloor, WoodenWall));

  const Place fire{2, 1, 0}, chest{-1, 1, 0}, movedChest{-2, 1, 0};
  // x 1 falls into cell 2 and x -0.5 into cell -1, the places named above.
  for (const auto& [type, x] : {std::pair{Bonfire, 1.0f}, {Chest, -0.5f}}) {
    CraftByHand(type);
    TakeOut(type);
    Aim({x, 0, -1}, {x, 0, 0});
    Confirm();
    Press("Cancel");
  }
  ASSERT_EQ(KindAt(fire), Bonfire);
  ASSERT_EQ(KindAt(chest), Chest);

  Face({1, 0.2f, 0});
  Press("Button - Interact");
  Play(0.2);
  PressAndPay("ButtonStart");
  // The fire gets 31 seconds to finish in the regular mode, but a single one in the sandbox.
  Play(GetParam() == EMatchMode::Sandbox ? 1 : 31);
  Press("Button - Take");
  Play(0.2);
  EXPECT_GT(Carried(Coal), 0) << Shown();
  Press("Button - Close");

  PickUpToMove({-0.5f, 0.2f, 0.5f});
  Aim({-1, 0, -1}, {-1, 0, 0});
  Confirm();
  EXPECT_EQ(WindowOf(GameScene()), "Gameplay");
  ASSERT_EQ(KindAt(movedChest), Chest);
  EXPECT_EQ(At(movedChest)->position().Value, (Vector3{-1, 0, 0}));
  // Moving has to clear the old cell in the map of the site too, or nothing could be built there
  // again.
  const GameEntity& site = *GetEntityWithUid(World(), At(movedChest)->parent().Uid);
  EXPECT_TRUE(site.constructionsMap().Value->IsEmpty(chest));

  // The fall comes in steps. At 0.15 seconds the four pieces on the floors still stand, at 0.35
  // they are gone while the roof remains, and at 0.55 the roof has followed. Longer waits would
  // blur the steps.
  for (const Place& ground : {floor, porch}) At(ground)->ReplaceHealth(0);
  const std::vector<Place> onTheFloors{stairs, wall, fire, movedChest};
  Play(0.15);
  EXPECT_EQ(std::ranges::count_if(onTheFloors, At), 4);
  Play(0.2);
  EXPECT_EQ(std::ranges::count_if(onTheFloors, At), 0);
  EXPECT_TRUE(At(roof));
  Play(0.2);
  EXPECT_FALSE(At(roof));
}

// The lambda names each instance after its mode; the names must differ and may hold no spaces or
// dashes.
INSTANTIATE_TEST_SUITE_P(, BuildingInEachMode, testing::Values(EMatchMode::Regular, EMatchMode::Sandbox),
                         [](const auto& mode) { return types::EnumName(mode.param); });

TEST_F(Building, TheGhostIsRedWhereSomethingIsInItsWayAlsoAfterItWasHidden) {
  Put(WoodenFloor, {0, 0, 0});
  // The fire in cell 1 is in the way of a second one aimed at x 0, but not of one at x -1, which
  // is cell -2.
  GameEntity& obstacle = Put(Bonfire, {1, 1, 0});
  Give(Bonfire, 1);
  TakeOut(Bonfire);
  // Reads the colour from the material that is really drawn. A ghost at a height of -100 or below
  // counts as hidden, even if its renderer is still there.
  const auto looks = [&] {
    for (const auto* renderer : device_->scenes().FindAll<engine::MeshRenderer>()) {
      const auto& material = renderer->sharedMaterial();
      if (material && material->name().starts_with("Preview") && renderer->object().position().y > -100)
        return material->name();
    }
    return std::string("hidden");
  };
  // Red, green and red again, each twice with a hiding in between, so the ghost reappears both in
  // the colour it had and in the other one.
  for (const auto& [x, isFree] : {std::pair{0.0f, false}, {-1.0f, true}, {0.0f, false}}) {
    for (int time = 0; time < 2; ++time) {
      Aim({x, 0, -1}, {x, 0, 0});
      EXPECT_EQ(IsGhostValid(), isFree) << x;
      EXPECT_EQ(looks(), isFree ? "Preview Success" : "Preview Fail");
      EXPECT_THAT(Shown(), HasSubstr(isFree ? "Bonfire can stand" : "Bonfire cannot stand"));
      Aim({x, 0, -1}, {x, 1.2f, 3});  // down, at a level that lies above the eyes
      EXPECT_EQ(looks(), "hidden");
      EXPECT_THAT(Shown(), HasSubstr("Bonfire has no place"));
    }
  }

  Aim({0, 0, -1}, {0, 0, 0});
  // The aim stays where it is: the verdict has to change because the obstacle goes, not because
  // the player moves.
  obstacle.ReplaceHealth(0);
  Play(0.2);
  EXPECT_TRUE(IsGhostValid());
}

TEST_F(Building, TheGhostIsRedWhereItOrANoteToComeWouldBeBuried) {
  Press("Button - Build");
  // Each free tile is paired with a refused one in the same surroundings, so a refusal cannot come
  // from the region as a whole.
  const struct {
    Vector3 tile;
    bool isFree;
  } cases[] = {
      {{-9, 0, -3}, true}, {PlaceOf("Shore Note"), false},  // on the beach
      {{48, 0, 57}, true}, {{48, 0, 63}, false},            // at the foot of the hill
      {{-3, 0, 57}, true}, {{0, 0, 60}, false},             // before the inn and at its doorstep
  };
  for (const auto& [tile, isFree] : cases) {
    const Vector3 stand = tile + Vector3{0, 0.1f, -3};
    // The tiles lie far apart, so he is set down three units before each and does not walk there.
    Player().transform().Value->position(stand);
    Play(0.2);
    Aim(stand, tile);
    EXPECT_EQ(IsGhostValid(), isFree) << tile.ToString();
  }
}

TEST_F(Building, TheGhostOfStairsIsRedOverFurnitureAndWhileTheyWouldShutHimInBelow) {
  Put(WoodenFloor, {0, 0, 0});
  for (const char* control : {"Button - Build", "Structure Stair"}) Press(control);
  Aim({-1, 0, 0}, {0, 0, 0.5f});
  EXPECT_TRUE(IsGhostValid());
  // Put under a ghost that is already showing and valid, without a new aim.
  GameEntity& fire = Put(Bonfire, {1, 1, 0});
  Play(0.1);
  EXPECT_FALSE(IsGhostValid()) << "over a fire";
  fire.ReplaceHealth(0);
  // Three walls close the floor at x -1.5, z 1.5 and z -1.5, and leave the side towards positive x
  // open. The one with an x other than 0 is turned by 90 degrees to stand along its edge. Each Put
  // also plays 0.1 seconds, in which the fire can vanish.
  for (const Place& wall : {Place{-3, 0, 0}, {0, 0, 3}, {0, 0, -3}})
    Put(WoodenWall, wall).ReplaceRotation(Quaternion::FromEuler({0, wall.x ? 90.0f : 0.0f, 0}));
  // From x -1 the stairs would cut him off from the open side; at 0.8 he stands next to it and can
  // leave.
  for (const auto& [x, isFree] : {std::pair{-1.0f, false}, {0.8f, true}}) {
    Aim({x, 0, 0}, {0, 0, 0.5f});
    EXPECT_EQ(IsGhostValid(), isFree) << x;
  }
}

TEST_F(Building, AHouseAtTheWaterHasAWallTowardsTheSea) {
  // Cell -30 is z -15, so this floor reaches from about -13.5 to -16.5, and he aims at its far
  // edge.
  Put(WoodenFloor, {0, 0, -30});
  for (const char* control : {"Button - Build", "Structure Wall"}) Press(control);
  Player().transform().Value->position({0, 0.2f, -14.5f});
  Play(0.2);
  Aim({0, 0, -14.5f}, {0, 0, -16});
  EXPECT_TRUE(IsGhostValid()) << Shown();
}

TEST_F(Building, OneItemGivesOnePieceAndOnlyOfItsKind) {
  Give(WoodenFloor, 1);
  Give(LatticeFoundation, 1);
  Press("Button - Build");
  Aim({0, 0, -3.5f}, {0, 0, -1});
  ActionContext& actions = Contexts::sharedInstance().action();
  // A reference to the live group, so its size can be taken again after the requests.
  const auto& pieces = World().GetGroup(GameMatcher::Place());
  const auto before = std::ssize(pieces);

  // The piece in hand is a wooden floor, so a request for another kind must not place anything,
  // although such an item is carried.
  actions.CreateEntity()->AddDoPlacement(LatticeFoundation);  // as after a craft
  Play(0.2);
  EXPECT_EQ(std::ssize(pieces), before);
  // Without a kind the request means the piece in hand. Two in one frame must not get two pieces
  // out of one item.
  for (int finger = 0; finger < 2; ++finger) actions.CreateEntity()->AddDoPlacement(std::nullopt);
  Play(0.2);
  EXPECT_EQ(std::ssize(pieces), before + 1);
  EXPECT_EQ(Carried(WoodenFloor), 0);
  EXPECT_EQ(Carried(LatticeFoundation), 1);
}

TEST_F(Building, ThePanelCountsMaterialsAndFramesThePieceInHand) {
  const auto& placement = GameScene().Resolve<Game::Models::Placement::IPlacementService>();
  // Joins the names of all framed pieces, so two frames at once would fail the comparison as well
  // as none.
  const auto framed = [this] {
    std::string names;
    for (const touch_screen::Control& control : Screen().Reachable()) {
      if (control.name.starts_with("Piece ") && control.caption.find("CellSelected") != std::string::npos)
        names += control.name;
    }
    return names;
  };
  for (const char* control : {"Button - Build", "Structure Wall", "Piece LeafWall"}) Press(control);
  EXPECT_EQ(placement.PlacementObject(), LeafWall);
  EXPECT_EQ(framed(), "Piece LeafWall");
  Put(WoodenFloor, {0, 0, 0});
  Give(Fiber, 7);
  Aim({0, 0, -1}, {0, 0, 1.5f});
  Confirm();
  EXPECT_EQ(KindAt({0, 0, 3}), LeafWall);
  // The pattern cannot cross a line break, so a 4 in the caption of another piece does not count.
  EXPECT_THAT(Shown(), testing::ContainsRegex("Piece LeafWall: [^\n]*4"));

  for (const char* control : {"Cancel", "Button - Build"}) Press(control);
  Play(0.1);
  // Opening the panel anew starts with the wooden wall and does not remember the leaf wall.
  EXPECT_EQ(placement.PlacementObject(), WoodenWall);
  EXPECT_EQ(framed(), "Piece WoodenWall");

  // A lattice wall from the inventory has a cell in the panel to be framed; a chest has none.
  for (const auto& [type, name] : {std::pair{LatticeWall, "Piece LatticeWall"}, {Chest, ""}}) {
    Press("Cancel");
    Give(type, 1);
    TakeOut(type);
    EXPECT_EQ(framed(), name);
  }
  Press("Cancel");
  WalkTo({0, 0, 0});
  PickUpToMove({0, 1.4f, 1.5f});
  EXPECT_THAT(Shown(), Not(HasSubstr("Piece ")));
  for (const char* control : {"Cancel", "Button - Build"}) Press(control);
  Play(0.1);
  EXPECT_EQ(framed(), "Piece WoodenWall") << "the panel comes back";
}

TEST_F(Building, ThePieceThatWasChosenIsPlacedOnceItsOfferIsPaid) {
  // A piece other than the one the panel starts with, so that falling back to that one after the
  // offer would show.
  for (const char* control : {"Button - Build", "Piece LatticeFoundation"}) Press(control);
  Aim({0, 0, -3.5f}, {0, 0, -1});
  Confirm();
  EXPECT_EQ(KindAt({0, 0, 0}), LatticeFoundation);
}

TEST_F(Building, WaterEndsPlacingAlsoBehindAnOffer) {
  Press("Button - Build");
  Aim({0, 0, -3.5f}, {0, 0, -1});
  // Pressed directly, because Confirm would pay the offer that has to stay open here.
  Press("Button - Interact");
  Play(0.2);
  ASSERT_EQ(WindowOf(GameScene()), "FrictionlessCraft");
  Player().transform().Value->position({0, -2, -30});
  Play(1);
  ASSERT_TRUE(Player().hasInWater());
  EXPECT_EQ(WindowOf(GameScene()), "Gameplay");
}

TEST_F(Building, StairsLeadUpToTheFloorThatTheyHold) {
  using enum Db::ESurfaceType;
  const auto& ground = *Player().transform().Value->Get<Game::Utils::SoundFx::SurfaceReceiver>();
  EXPECT_EQ(ground.CurrentSurfaceType(), Sand);
  Put(WoodenFloor, {0, 0, 0});
  Put(Stairs, {-6, 1, 0});
  Put(WoodenFloor, {-12, 2, 0});
  // A climb of 3.1 over six units: the middle step is on the stairs at half the height, the last
  // on the upper floor. Each has to sound like wood and not like the sand below.
  for (const Vector3& step : {Vector3{0, 0, 0}, {-3, 1.6f, 0}, {-6, 3.1f, 0}}) {
    WalkTo(step, 0.2f);
    Play(0.5);
    EXPECT_NEAR(PlayerPosition().y, step.y, 0.4f);
    EXPECT_EQ(ground.CurrentSurfaceType(), Wood) << step.ToString();
  }
}

TEST_F(Building, StairsLetHimGoWhoStoodInTheirPlace) {
  Put(WoodenFloor, {0, 0, 0});
  // The stairs are put right over him at three spots across their width, and the walk to z 4 is
  // what is tested. They are removed afterwards so that the next round starts on a bare floor.
  for (const float x : {-1.0f, 0.0f, 1.0f}) {
    WalkTo({x, 0, 0}, 0.2f);
    GameEntity& stairs = Put(Stairs, {0, 1, 0});
    WalkTo({x, 0, 4});
    stairs.ReplaceHealth(0);
    Play(0.2);
  }
}

TEST_F(Building, StairsThatAreNotMovedAfterAllLiftWhoeverStandsInTheirPlace) {
  Put(WoodenFloor, {0, 0, 0});
  Put(Stairs, {0, 1, 0});
  WalkTo({0, 0, 3});
  PickUpToMove({0, 1.5f, 0});
  // While the stairs are in hand their old place is free to walk on; Cancel then puts them back
  // over him.
  WalkTo({-1, 0, 0}, 0.2f);
  Press("Cancel");
  Play(0.3);
  // He stood at x -1 and on the floor, so both numbers show that he was moved and raised.
  EXPECT_GT(PlayerPosition().x, 0.5f);
  EXPECT_GT(PlayerPosition().y, 0.3f);
}

TEST_F(Building, MovingEndsWhenThePieceIsDestroyedButNotWithItsFloor) {
  GameEntity& floor = Put(WoodenFloor, {0, 0, 6});
  GameEntity& chest = Put(Chest, {0, 1, 4});
  PickUpToMove({0, 0.2f, 2});
  // A standing chest would fall with its floor, but one that is being moved no longer depends on
  // it.
  floor.ReplaceHealth(0);
  Play(0.5);
  EXPECT_EQ(WindowOf(GameScene()), "Placement");
  chest.ReplaceHealth(0);
  Play(0.2);
  EXPECT_EQ(WindowOf(GameScene()), "Gameplay");
}

TEST_F(Building, WhoDiesWhileBuildingComesBackToTheHudAndCanBuildAgain) {
  Press("Button - Build");
  // The health of the player is kept in the attribute context, not on the entity that Player()
  // returns.
  Contexts::sharedInstance().attribute().playerEntity()->ReplaceHealth(0);
  Play(8);
  ASSERT_FALSE(Player().isPlayerDead());
  EXPECT_EQ(WindowOf(GameScene()), "Gameplay");
  Press("Button - Build");
  Play(0.1);
  EXPECT_EQ(WindowOf(GameScene()), "Placement");
}

TEST_F(Building, TheHudShowsTheHealthOfThePieceInSight) {
  // Cell 9 is z 4.5. From z 1 the wall is 3.5 away and its health shows; from z -1 it is 5.5 away
  // and does not.
  Put(WoodenWall, {0, 0, 9}).ReplaceHealth(70);
  Face({0, 1.4f, 4.5f});
  WalkTo({0, 0, 1});
  Play(0.5);
  EXPECT_THAT(Shown(), HasSubstr("70 / 100"));
  WalkTo({0, 0, -1});
  Face({0, 1.4f, 4.5f});
  Play(0.5);
  EXPECT_THAT(Shown(), Not(HasSubstr("70 / 100"))) << "out of range";
}

TEST_F(Building, ALockedDoorOpensWhenItsSlotsAreFull) {
  Give(Plank, 2);
  const Vector3 leaf = PlaceOf("Hunting Lodge") + Vector3{0, 0.5f, -2.9f};
  // Sets him 1.2 before the door each time, as it is also used after loading. A failed ASSERT
  // leaves only the lambda.
  const auto tryTheDoor = [&] {
    Player().transform().Value->position(leaf + Vector3::Back * 1.2f);
    Play(0.5);
    Face(leaf + Vector3::Up);
    Press("Button - Interact");
    Play(0.2);
    ASSERT_EQ(WindowOf(GameScene()), "DoorLocked") << Shown();
  };
  tryTheDoor();
  // The apple must not count. The two planks bring the first lock to 2/3 and the second is full
  // with 1/1, yet Unlock stays away until both are.
  for (const char* line :
       {R"(drag "Apple" to "Lock 1")", R"(drag "Bag 6" to "Lock 1")", R"(drag "Bag 5" to "Lock 2")"})
    Do(line);
  EXPECT_THAT(Shown(), testing::AllOf(HasSubstr("2/3"), HasSubstr("1/1"), Not(HasSubstr("Unlock"))));
  EXPECT_EQ(Carried(Rope), 1);

  // What is in the lock is saved.
  Press("Button - Close");
  Play(6);
  for (const char* control : {"Menu", "Main menu"}) Press(control);
  FinishLoading();
  Press("Play");
  FinishLoading();
  Play(1);
  Give(Plank, 5);
  tryTheDoor();
  Do(R"(drag "Bag 6" to "Lock 1")");
  Press("Unlock");
  Play(1);
  // The lock still held two of its three planks, so it took one of the five.
  EXPECT_EQ(Carried(Plank), 4);
  EXPECT_EQ(WindowOf(GameScene()), "Gameplay");
  // Going inside shows that the door is really out of the way.
  WalkTo(PlaceOf("Hunting Lodge"));
}

}  // namespace
