/*
 * Drives the detection of what the player looks at over hand-placed cubes, and checks what gets
 * marked, offered or targeted. A test arranges views and entities, steps a frame and then reads
 * the mark on the entity, the offer in the game context or the player's target. State carries over
 * from step to step, so a test can move one object or change the game mode and look again. The
 * debug and sandbox fixtures differ from the main one in what they set up before the start.
 */
#include <functional>

#include "actions/generated/action_matcher.h"
#include "actions/generated/input_context.h"
#include "composition/helpers_installer.h"
#include "core/find_entities.h"
#include "core/models/match_mode.h"
#include "core/utils/scene/layers.h"
#include "engine/debug/gizmos.h"
#include "engine/physics/colliders.h"
#include "game_model/generated/item_in_hands_component.h"
#include "game_model/generated/target_component.h"
#include "game_model/generated/transform_component.h"
#include "interaction_test.h"
#include "inventory/generated/container_context.h"
#include "inventory/generated/in_container_component.h"
#include "presentation/generated/marker_context.h"
#include "presentation/generated/marker_matcher.h"
#include "presentation/generated/set_marker_visible_component.h"

namespace {

namespace Layers = Utils::Layers;
using enum EObjectType;

struct LookingInADebugBuild : InteractionTest {
  // The constructor runs before SetUp, so the flag and the helpers are in place when Begin starts
  // the game.
  LookingInADebugBuild() {
    isDebug = true;
    Use(DiUtil::Installers::HelpersInstaller::Install);
  }
};

// The line runs from the eye to z 3.5, so its centre lies at half of that, 1.75.
TEST_F(LookingInADebugBuild, ShowsAsALineOfItsReach) {
  LookAhead();
  const auto shown = engine::Device::Current().Part<engine::Gizmos>().Shown();
  ASSERT_EQ(shown.size(), 1u);
  EXPECT_EQ(shown[0].center, Vector3(0, 0, 1.75f));
  EXPECT_EQ(shown[0].size, Vector3(0, 0, 3.5f));
}

struct LookingInTheSandbox : InteractionTest {
  // The mode is chosen before Begin, since that call starts the game. The inherited SetUp would
  // start it at once.
  void SetUp() override {
    using namespace Core::Models::MatchMode;
    Project().Resolve<IMatchModeService>().SetMode(EMatchMode::Sandbox);
    Begin();
  }
};

// The object is both a resource and loot, two kinds that are offered in a normal game, so the
// empty offer comes from the mode.
TEST_F(LookingInTheSandbox, OffersNothingToGather) {
  GameEntity& object = Thing(Tree);
  object.isResource(true);
  object.isLoot(true);
  Step();
  EXPECT_EQ(OfferedType(), InteractType::None);
}

class Looking : public InteractionTest {
 protected:
  GameEntity& Loot(const Vector3& center = {0, 0, 2}) {
    GameEntity& loot = Thing(Plank, center);
    loot.isLoot(true);
    return loot;
  }
  // Steps one frame before reading the mark, so whatever the test has just moved or changed is
  // taken into account.
  bool Sees(const GameEntity& object) {
    Step();
    return object.isInteracting();
  }
};

// The cubes have side 1, so what counts is the nearest face. Ahead, a face at 3.79 is reached and
// one at 3.9 is not. Sideways, a face 0.25 off the axis is touched and one at 0.35 is missed,
// which puts the radius of the sphere between the two.
TEST_F(Looking, ReachesAsFarAndWideAsItsSphere) {
  const struct {
    Vector3 center;
    bool seen;
  } cases[] = {{{0, 0, 4.29f}, true}, {{0, 0, 4.4f}, false}, {{0.75f, 0, 2}, true}, {{0.85f, 0, 2}, false}};
  const GameEntity& loot = Loot();
  for (const auto& [center, seen] : cases) {
    ViewOf(loot).position(center);
    EXPECT_EQ(Sees(loot), seen) << center.ToString();
    EXPECT_EQ(OfferedType(), seen ? InteractType::Loot : InteractType::None);
  }
}

// The loot's front face is at z 2.5. The first cube begins at 1 and blocks the view until it is
// put on the player's layer. The second begins at 1.7, behind the first but still before the loot,
// so passing through the player must not end the search for obstacles.
TEST_F(Looking, IsStoppedByWhatStandsBeforeTheObjectButForThePlayer) {
  const GameEntity& loot = Loot({0, 0, 3});
  SceneObject& between = Cube({0, 0, 1.5f}, Layers::Default);
  EXPECT_FALSE(Sees(loot));
  between.layer(Layers::PlayerLayer());
  EXPECT_TRUE(Sees(loot));
  Cube({0, 0, 2.2f}, Layers::Default);
  EXPECT_FALSE(Sees(loot)) << "a wall before the player";
}

// The loot lies beside the axis with its side at x 0.2, near enough for the sphere, while the
// enemy stands straight ahead with his front at z 3.5. A bat that is merely equipped is enough to
// hide the loot; the target is checked once one is in the hands. At z 6 his front is at 5.5,
// beyond the bat's reach, and the loot counts again.
TEST_F(Looking, AtAnEnemyWithinReachOfTheWeaponOffersNothingBesideHim) {
  const GameEntity& loot = Loot({0.7f, 0, 2});
  SceneObject& enemy = Cube({0, 0, 4}, Layers::Ai);
  GameEntity& target = EntityOf(enemy);
  target.isAi(true);
  EXPECT_TRUE(Sees(loot)) << "unarmed";
  Give(BaseballBat).ReplaceInContainer(UidOf(*contexts().container().equipmentEntity()));
  EXPECT_FALSE(Sees(loot));
  Hold(BaseballBat);
  Step();
  ASSERT_TRUE(Player().hasTarget());
  EXPECT_EQ(Player().target().Uid, UidOf(target));
  enemy.position({0, 0, 6});
  EXPECT_TRUE(Sees(loot)) << "out of reach";
  enemy.position({0, 0, 4});
  ViewOf(loot).position({0, 0, 2});
  EXPECT_TRUE(Sees(loot)) << "before him";
}

// The weapon test focuses an enemy at 60 with this gun, yet one whose front is at 19.5 leaves the
// crate on offer. Only when he stands close, at 3.5, does he take precedence.
TEST_F(Looking, AtACrateGoesOnWhileAnEnemyPassesInTheDistance) {
  const GameEntity& crate = Loot({0.7f, 0, 2});
  SceneObject& enemy = Cube({0, 0, 20}, Layers::Ai);
  Give(Ak47).ReplaceInContainer(UidOf(*contexts().container().equipmentEntity()));
  EXPECT_TRUE(Sees(crate));
  enemy.position({0, 0, 4});
  EXPECT_FALSE(Sees(crate));
}

// The remains fill y -1.5 to -2.5 and the ground starts exactly where they end. A trigger must be
// found as an object without the surface touching it from behind counting as an obstacle.
TEST_F(Looking, IsNotStoppedByTheGroundBehindATrigger) {
  const GameEntity& remains = Loot({0, -2, 0});
  ViewOf(remains).Get<engine::BoxCollider>()->isTrigger(true);
  Cube({0, -3, 0}, Layers::Ground);
  camera_->forward(Vector3::Down);
  EXPECT_TRUE(Sees(remains));
}

// The cube beside the eye starts at x 0.2, so the sphere overlaps it before moving at all. It must
// not win over the loot ahead, but it is found once the camera turns towards it.
TEST_F(Looking, FindsWhatTouchesTheEyeOnlyStraightAhead) {
  const GameEntity& beside = Loot({0.7f, 0, 0});
  const GameEntity& ahead = Loot();
  EXPECT_TRUE(Sees(ahead));
  EXPECT_FALSE(beside.isInteracting());
  camera_->forward(Vector3::Right);
  EXPECT_TRUE(Sees(beside));
}

// The view itself has no collider, only its child has. Putting a hinge between them moves the
// collider two levels down, where the entity is no longer found. Looking away first clears the
// mark, so the last check is about a new find.
TEST_F(Looking, FindsAnEntityByAColliderOneLevelBelowItsViewAndNoDeeper) {
  SceneObject& view = *SceneObject::Create("View");
  GameEntity& door = EntityOf(view);
  door.isDoor(true);
  SceneObject& leaf = Cube({0, 0, 2}, Layers::Interactable, &view);
  EXPECT_TRUE(Sees(door));
  LookAway();
  leaf.SetParent(SceneObject::Create("Hinge", &view).Get());
  LookAhead();
  EXPECT_FALSE(door.isInteracting());
}

// The additional frames with an unchanged view must add no requests. Turning round hides the
// marker of the new object and shows that of the old one again, which makes three requests in all.
// They can be counted at the end because nothing here consumes them.
TEST_F(Looking, GoesFromObjectToObjectAndHidesTheMarkerOfEachOnce) {
  const GameEntity& ahead = Loot();
  const GameEntity& behind = Loot({0, 0, -2});
  Step(3);
  LookAway();
  EXPECT_FALSE(ahead.isInteracting());
  EXPECT_TRUE(behind.isInteracting());
  EXPECT_EQ(Offer()->Parameters->GetInteractedObjectUid(), UidOf(behind));
  Step(3);

  std::vector<std::pair<Uid, bool>> requests;
  for (const MarkerEntity* request : All(contexts().marker(), MarkerMatcher::SetMarkerVisible())) {
    requests.emplace_back(request->setMarkerVisible().OwnerUid, request->setMarkerVisible().Visible);
  }
  EXPECT_EQ(requests,
            (decltype(requests){{UidOf(ahead), false}, {UidOf(behind), false}, {UidOf(ahead), true}}));
}

// Each round returns to the normal mode and sees the loot first, so a loss can only come from the
// mode under test and not from the round before.
TEST_F(Looking, FindsNothingWhileSwimmingOrPlacingNorWhatIsIgnored) {
  GameEntity& loot = Loot();
  for (const GameMode mode : {GameMode::Swimming, GameMode::Placement, GameMode::EditPlacement}) {
    game().ReplaceGameMode(GameMode::Game);
    ASSERT_TRUE(Sees(loot));
    game().ReplaceGameMode(mode);
    EXPECT_FALSE(Sees(loot));
  }
  game().ReplaceGameMode(GameMode::Game);
  loot.isIgnoreInteracting(true);
  EXPECT_FALSE(Sees(loot));
}

// The marks pile up on one object and none is removed, so each row shows that its kind wins over
// all the earlier ones. In the last row the workbench is also a door, loot and a resource, and is
// still offered as a station.
TEST_F(Looking, OffersTheFirstKindThatAnObjectIsAndLeavesNoCommandBehind) {
  GameEntity& object = Thing(Workbench);
  // Each comes earlier in the chain than those above it.
  const std::pair<std::function<void()>, InteractType> kinds[] = {
      {[] {}, InteractType::None},
      {[&] { object.AddNoiseSource(Db::Noise::ENoiseType::Radio); }, InteractType::NoiseSource},
      {[&] { object.isDoor(true); }, InteractType::Door},
      {[&] { object.isLoot(true); }, InteractType::Loot},
      {[&] { object.isUsable(true); }, InteractType::Usable},
      {[&] { object.AddNote("Village"); }, InteractType::Note},
      {[&] { object.isDropContainer(true); }, InteractType::Usable},
      {[&] { object.isResource(true); }, InteractType::Resource},
      {[&] { object.AddStation({}); }, InteractType::Station}};
  for (const auto& [become, offered] : kinds) {
    become();
    // The second frame gives the commands raised by detection time to be used up before they are
    // counted.
    Step(2);
    EXPECT_EQ(OfferedType(), offered);
    EXPECT_EQ(All(contexts().action(), ActionMatcher::InteractingWithItem()).size(), 0u);
  }
}

// The enemy has no collider and cannot be hit himself. He is marked through the owner uid on his
// remains, and loses the mark when the view leaves them.
TEST_F(Looking, AtRemainsLightsUpTheirEnemy) {
  const GameEntity& enemy = EntityOf(*SceneObject::Create("Enemy"));
  GameEntity& remains = Thing(DropContainer);
  remains.isDropContainer(true);
  remains.AddOwner(UidOf(enemy));
  EXPECT_TRUE(Sees(enemy));
  LookAway();
  EXPECT_FALSE(enemy.isInteracting());
}

// Without an axe the tree is not marked, but a failed offer with a share of -1 still names the
// tool. An axe without durability gives a share of 0 and succeeds. An expected share of 0.25 at
// durability 15 means a full 60.
TEST_F(Looking, AtAResourceNamesItsToolAndTakesItUp) {
  const auto offered = [&](float durabilityShare, bool success, const GameEntity& tree) {
    return InfoOf(InteractType::Resource, ResourceInteractParameters(UidOf(tree), Tree, Axe, durabilityShare),
                  success);
  };
  GameEntity& tree = Thing(Tree);
  tree.isResource(true);
  EXPECT_FALSE(Sees(tree));
  EXPECT_EQ(Offer(), offered(-1, false, tree));

  ContainerItemEntity& axe = Give(Axe);
  axe.RemoveDurability();
  EXPECT_TRUE(Sees(tree));
  EXPECT_EQ(Offer(), offered(0, true, tree));
  Step();
  // The axe is now in the hands by uid only. No game entity carries that uid until Hold creates
  // one for its own axe, so the tree stays unmarked in between.
  EXPECT_EQ(Player().itemInHands().ItemUid, UidOf(axe));
  EXPECT_FALSE(tree.isInteracting()) << "until the tool's own entity is there";

  Hold(Axe).ReplaceDurability(15);
  EXPECT_TRUE(Sees(tree));
  EXPECT_EQ(Offer(), offered(0.25f, true, tree));

  tree.isInvisible(true);
  Step();
  EXPECT_EQ(OfferedType(), InteractType::None);
}

TEST_F(Looking, WithAWeaponFocusesAnEnemyWithinItsReach) {
  GameEntity& enemy = EntityOf(Cube({}, Layers::Ai));
  enemy.isAi(true);
  // The enemy's centre is put half a cube further away, so the distance is measured to his front
  // face. The bat's reach thus ends between 5.29 and 5.4.
  const auto focusedAt = [&](float distance) {
    ViewOf(enemy).position({0, 0, distance + 0.5f});
    Step();
    return Player().hasTarget() && Player().target().Uid == UidOf(enemy);
  };
  EXPECT_FALSE(focusedAt(2));
  Hold(BaseballBat);
  EXPECT_TRUE(focusedAt(5.29f));
  EXPECT_FALSE(focusedAt(5.4f));
  Hold(Ak47);
  EXPECT_TRUE(focusedAt(60));

  GameEntity& loot = Loot();
  EXPECT_FALSE(focusedAt(60)) << "an object to interact with comes first";
  loot.Destroy();
  EXPECT_TRUE(focusedAt(60));

  // The target is held by uid and has to be dropped once its entity is gone.
  enemy.Destroy();
  Step();
  EXPECT_FALSE(Player().hasTarget());
}

// Previewing still belongs to placing and keeps the chosen object; swimming does not and clears
// it.
TEST_F(Looking, BuildingEndsWhenTheGameLeavesPlacing) {
  contexts().input().SetPlacementMode(Workbench, std::nullopt);
  game().ReplaceGameMode(GameMode::PreviewPlacement);
  Step();
  EXPECT_TRUE(contexts().input().hasPlacementMode());
  game().ReplaceGameMode(GameMode::Swimming);
  Step();
  EXPECT_FALSE(contexts().input().hasPlacementMode());
}

}  // namespace
