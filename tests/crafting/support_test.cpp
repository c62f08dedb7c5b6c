/*
 * Checks where pieces of a building may stand, what they hold up, and what falls when one goes.
 * Pieces are made straight through the factory, which does not ask the rules, so a test can set up
 * a layout and then question the rules about it. A step after each piece lets the systems take it
 * in before the next question. Places use half units horizontally, with floors and walls on even
 * levels and furniture and stairs on odd ones.
 */
#include "crafting/building/registration.h"
#include "crafting/constructions_service.h"
#include "crafting/furniture_factory.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/uid_component.h"
#include "rules_test.h"
#include "world/game_entities.h"

namespace {

using namespace Game::Models::Constructions;
using enum Db::EObjectType;
using Db::EObjectType;
using Place = Db::Constructions::ConstructionPlace;
using types::Quaternion;
using types::Vector3;

// The rules alone: nothing has a view.
class Support : public RulesTest {
 protected:
  Support() {
    using namespace Modules::Crafting;
    // The bindings and systems have to be named before Start, and the site can be made only after
    // it.
    Use(Building::BindFurnitureFactory, Building::BindSupportRules, Building::RegisterConstructionSystems);
    LeaveOut("ConstructionHealthInfoSystem");
    Start();
    site_ = &Site({});
  }

  GameEntity& Site(const Vector3& position) {
    GameEntity& site = *CreateConstructionContainer(contexts().game(), position, true);
    site.AddBounds({{}, {12, 12, 12}});
    return site;
  }
  GameEntity& Build(EObjectType type, const Place& place, float yaw = 0) {
    GameEntity& piece =
        *Get<IFurnitureFactory>().Create(*site_, type, place, Quaternion::FromEuler({0, yaw, 0}));
    // All pieces get the same zero position: what the rules go by here is the place.
    piece.AddPosition({});
    Step();
    return piece;
  }
  // Names the piece being moved, if there is one, so that the rules judge the site as though it
  // had been lifted out. The building that was found is left in found_, which the next call uses
  // again.
  bool CanBuild(EObjectType type, const Place& place, int turn = 0, const GameEntity* moved = nullptr) {
    return rules().CanBuild(*site_, type, place, turn, found_,
                            moved ? std::optional(moved->uid().Value) : std::nullopt);
  }
  IConstructionsService& rules() { return Get<IConstructionsService>(); }

  GameEntity* site_ = nullptr;
  FindContainerResult found_;
};

TEST_F(Support, APieceNeedsAFreeCellOfItsKindAndSomethingToStandOn) {
  Build(WoodenFloor, {0, 0, 0});
  Build(WoodenWall, {0, 0, 3});
  Build(HalfWall, {-3, 0, 0}, 90);
  Build(WoodenFloor, {0, 2, 6});
  // The floor at {0, 2, 0} rests on the wooden wall, while {-6, 2, 0} touches only the half wall,
  // which holds no floor. {6, 2, 6} has just another floor beside it. {3, 0, 0} is a border, right
  // for a wall but not for a floor or a chest. {30, 0, 0} lies 15 units out, beyond the site. The
  // wall at {0, 2, 9} and the chest at {1, 3, 7} stand on the upper floor.
  const std::tuple<EObjectType, Place, bool> cases[] = {
      {WoodenFloor, {-6, 0, 12}, true}, {WoodenFloor, {0, 0, 0}, false}, {WoodenFloor, {3, 0, 0}, false},
      {WoodenFloor, {30, 0, 0}, false}, {WoodenFloor, {0, 2, 0}, true},  {WoodenFloor, {6, 2, 6}, false},
      {WoodenFloor, {-6, 2, 0}, false}, {WoodenWall, {3, 0, 0}, true},   {WoodenWall, {0, 0, -3}, true},
      {WoodenWall, {3, 0, 3}, false},   {WoodenWall, {9, 0, 0}, false},  {WoodenWall, {0, 2, 9}, true},
      {Chest, {2, 1, -2}, true},        {Chest, {3, 1, 0}, false},       {Chest, {1, 0, 1}, false},
      {Chest, {1, 3, 7}, true},         {Stairs, {0, 1, 0}, true},       {Stairs, {6, 1, 0}, false}};
  for (const auto& [type, place, allowed] : cases)
    EXPECT_EQ(CanBuild(type, place), allowed) << types::EnumName(type) << " at " << place.ToString();
}

TEST_F(Support, StairsHoldAFloorOrTheNextFlightWhereTheyLead) {
  // Where the stairs lead at 0, 90, 180 and 270 degrees. Added to {0, 2, 0} or {0, 3, 0}, a way
  // gives the cell of the floor or flight at the upper end.
  const Place ways[] = {{-6, 0, 0}, {0, 0, 6}, {6, 0, 0}, {0, 0, -6}};
  GameEntity& stairs = Build(Stairs, {0, 1, 0});
  for (int turn = 0; turn < 4; ++turn) {
    // No step follows, so the rules must read the rotation as it is when they are asked.
    stairs.ReplaceRotation(Quaternion::FromEuler({0, 90.0f * static_cast<float>(turn), 0}));
    for (int way = 0; way < 4; ++way) {
      EXPECT_EQ(CanBuild(WoodenFloor, ways[way] + Place{0, 2, 0}), way == turn) << turn << " " << way;
      EXPECT_EQ(CanBuild(Stairs, ways[way] + Place{0, 3, 0}, way), way == turn) << turn << " " << way;
    }
    // Lifted out, the stairs can no longer hold the flight that would go above them.
    EXPECT_FALSE(CanBuild(Stairs, ways[turn] + Place{0, 3, 0}, turn, &stairs)) << "on its own old cell";
  }
}

TEST_F(Support, OnlyWhatHoldsNothingMovesAndMayStayWhereItIs) {
  for (const Place& place : {Place{}, {6, 0, 0}}) Build(WoodenFloor, place);
  EXPECT_TRUE(rules().CanMove(*site_, WoodenFloor, {}, {}));
  Build(WoodenWall, {3, 0, 0}, 90);
  // One thing standing on a floor is enough to keep it in place; no other support for that thing
  // is considered.
  EXPECT_FALSE(rules().CanMove(*site_, WoodenFloor, {}, {})) << "though the other floor holds the wall, too";
  const GameEntity& wall = Build(WoodenWall, {0, 0, 3});
  Build(WoodenWall, {0, 0, -3});
  EXPECT_FALSE(rules().CanMove(*site_, Balloon, {0, 1, 0}, {}));
  // Its own cell counts as free for the moved wall, but the cell of the other wall does not.
  EXPECT_TRUE(CanBuild(WoodenWall, {0, 0, 3}, 0, &wall));
  EXPECT_FALSE(CanBuild(WoodenWall, {0, 0, -3}, 0, &wall));
}

TEST_F(Support, AFloorStaysUpUntilItsLastWallGoes) {
  Build(WoodenFloor, {0, 0, 0});
  GameEntity& one = Build(WoodenWall, {0, 0, 3});
  GameEntity& other = Build(WoodenWall, {3, 0, 0}, 90);
  const GameEntity& roof = Build(WoodenFloor, {0, 2, 0});
  // The cell is free as soon as the rules are told, without a step, and the roof still has the
  // wall on its other side.
  rules().ConstructionDestroyed(one);
  EXPECT_FALSE(roof.isNoSupport());
  EXPECT_TRUE(CanBuild(WoodenWall, {0, 0, 3}));
  rules().ConstructionDestroyed(other);
  EXPECT_TRUE(roof.isNoSupport());
}

TEST_F(Support, AWallCanAlwaysBeTakenUpButIsPutOnlyWhereItsLoadStaysUp) {
  Build(WoodenFloor, {0, 0, 0});
  Build(WoodenFloor, {6, 0, 0});
  const GameEntity& wall = Build(WoodenWall, {0, 0, 3});
  Build(WoodenFloor, {0, 2, 0});
  // Unlike a floor, a wall may be picked up under load. Whether the load stays up is judged when
  // it is put down.
  EXPECT_TRUE(rules().CanMove(*site_, WoodenWall, {0, 0, 3}, {}));
  // The roof covers x and z from -3 to 3. The first two places lie on its border and can carry it;
  // the last is the far side of the second floor and cannot.
  const Place back{0, 0, 3}, besideIt{0, 0, -3}, away{9, 0, 0};
  for (const Place& place : {back, besideIt}) EXPECT_TRUE(CanBuild(WoodenWall, place, 0, &wall));
  EXPECT_FALSE(CanBuild(WoodenWall, away, 0, &wall));
  // With a second wall under the roof, the first is free to go anywhere it can stand.
  Build(WoodenWall, {3, 0, 0}, 90);
  EXPECT_TRUE(CanBuild(WoodenWall, away, 0, &wall));
}

TEST_F(Support, WhatIsCarriedFallsOnlyWhenItIsPutBackWhereNothingHoldsIt) {
  GameEntity& floor = Build(WoodenFloor, {0, 0, 0});
  GameEntity& wall = Build(WoodenWall, {0, 0, 3});
  const GameEntity& roof = Build(WoodenFloor, {0, 2, 0});
  // Hidden is the state of a piece while it is carried. It is spared then, but the roof it held is
  // not.
  wall.isHidden(true);
  rules().ConstructionDestroyed(floor);
  Step();
  EXPECT_FALSE(wall.hasDestroyAfterTime());
  EXPECT_TRUE(roof.isNoSupport());
  wall.isHidden(false);
  // Support is looked at again once the wall is shown, and only then is its removal set.
  Step();
  EXPECT_TRUE(wall.hasDestroyAfterTime());
}

TEST_F(Support, ThePlayerBuildsInTheNearestBuildingOrInOneAttachedToIt) {
  GameEntity& neighbour = Site({20, 0, 0});
  // At 9 the site is 9 away and the neighbour 11. At 10 both are equally far and the neighbour is
  // taken. At 33 it is 13 away, which is out of reach.
  const std::pair<float, GameEntity*> stands[] = {{9, site_}, {10, &neighbour}, {33, nullptr}};
  for (const auto& [x, closest] : stands) {
    Player().ReplacePosition({x, 0, 0});
    EXPECT_EQ(rules().GetClosestContainer(), closest) << x;
  }

  site_->AddAttachedEntities({neighbour.uid().Value});
  // This place is too far out for the site alone; the attached neighbour makes it possible.
  EXPECT_TRUE(CanBuild(WoodenFloor, {30, 0, 0}));
  EXPECT_EQ(found_.ContainerEntity, &neighbour);
  EXPECT_EQ(found_.LocalPlace, (Place{10, 0, 0}));
}

TEST_F(Support, WhatIsNoConstructionIsNotMade) {
  for (const EObjectType type : {Balloon, Plank}) {
    EXPECT_THAT(
        [&] {
          Build(type, {0, 1, 0});
        },
        testing::ThrowsMessage<types::Error>("[FurnitureFactory] Failed create entity for: " +
                                             types::EnumName(type)));
  }
}

}  // namespace
