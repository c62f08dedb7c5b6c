/*
 * Shows objects through their entities and checks what the views do in the scene. A test sets
 * flags or components on an entity, steps frames so that the change reaches the linked view, and
 * then reads the view's renderer, collider, pose, sounds or highlights. Pooled views are parked
 * when they end, so one at DefaultPosition counts as gone, and the same view may serve a later
 * entity. Flags stay as they were set until a test lowers them.
 */
#include "actions/generated/action_context.h"
#include "actions/generated/action_matcher.h"
#include "core/db/items/constructions.h"
#include "core/db/items/objects.h"
#include "core/db/tables/presentation.h"
#include "core/uid_generator.h"
#include "core/utils/scene/layers.h"
#include "engine/navigation/nav_mesh_obstacle.h"
#include "engine/physics/physics.h"
#include "game_model/generated/position_component.h"
#include "game_model/generated/spawn_points_component.h"
#include "game_model/generated/water_component.h"
#include "presentation/effects/construction_destroy_effect.h"
#include "presentation/effects/fx_view.h"
#include "presentation/objects/furniture_views.h"
#include "presentation/objects/interactable_view.h"
#include "presentation/objects/landscape_views.h"
#include "presentation/objects/usable_view.h"
#include "views_fixture.h"
#include "world/game_entities.h"

namespace {

using namespace Ecs::Views::Linkable::Impl;
using Db::EObjectType;
using Db::Constructions::ConstructionPlace;
using Db::Fx::Impl::FxType;
using Game::Utils::Pools::DefaultPosition;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::StartsWith;
using types::Quaternion;
using types::Vector3;

struct ObjectViews : ViewsTest {
  void SetUp() override { Start(); }

  static bool IsSeen(const GameEntity& entity) {
    return ViewOf(entity).GetInChildren<engine::MeshRenderer>()->enabled();
  }
  // The flag is up for exactly one frame, and lowering it makes the next call a new change.
  void Strike(GameEntity& entity) {
    entity.isInteracted(true);
    Step();
    entity.isInteracted(false);
  }
  template <class View>
  static std::vector<View*> OutOfThePool() {
    // Pooled views still exist in the scene, so the search finds them too, and those at the
    // parking place are taken out.
    auto views = device().scenes().template FindAll<View>();
    std::erase_if(views, [](View* view) { return view->object().position() == DefaultPosition; });
    return views;
  }
  GameEntity& Build(EObjectType type, ConstructionPlace place) {
    GameEntity& piece = *game().CreateEntity();
    piece.AddObjectType(type);
    piece.AddPlace(place);
    piece.isInstantiate(true);
    Step();
    return piece;
  }
};

TEST_F(ObjectViews, EveryKindOfObjectIsShownAsWhatItIs) {
  using Db::Objects::ObjectGroupType;
  // Value 0 is skipped and Sneakers is the upper bound, so a type numbered after it is not tested
  // until the bound moves.
  for (int value = 1; value <= static_cast<int>(EObjectType::Sneakers); ++value) {
    const auto type = static_cast<EObjectType>(value);
    SCOPED_TRACE(types::EnumName(type));
    const GameEntity& entity = Show(type, {20.0f * value, 0, 0});
    ASSERT_TRUE(entity.hasLink());
    engine::SceneObject& view = ViewOf(entity);
    EXPECT_TRUE(IsSeen(entity));
    ASSERT_TRUE(view.Get<engine::Collider>());
    EXPECT_FALSE(view.Get<engine::Collider>()->isTrigger());

    const auto group = Get<Db::Objects::IObjectsSettingBase>().GetObject(type).ObjectGroup;
    const bool isBuilt = group == ObjectGroupType::Structure || group == ObjectGroupType::Station;
    if (!isBuilt) {
      EXPECT_EQ(view.layer(), Utils::Layers::InteractableLayer());
      continue;
    }
    // Built pieces that belong to a section are on the floor layer; those without one stand freely
    // and share the layer of loot.
    const bool standsFreely = Get<Db::Constructions::IConstructionsBase>().Get(type).sectionType ==
                              Db::Constructions::ESectionType::None;
    EXPECT_EQ(view.layer(), standsFreely ? Utils::Layers::InteractableLayer() : Utils::Layers::FloorLayer());
    EXPECT_TRUE(view.Get<FurnitureView>());
    EXPECT_EQ(view.Get<StationView>() != nullptr, group == ObjectGroupType::Station);
    EXPECT_TRUE(view.GetInChildren<BuildingTriggerView>());
  }
}

TEST_F(ObjectViews, LootIsWhiteInSightAndYellowNearby) {
  const std::optional<EBacklightColor> plain, white = EBacklightColor::White,
                                              yellow = EBacklightColor::Yellow;
  // Being in sight wins over being near. Every step changes one flag, and the eight steps,
  // starting from neither, pass through each such change between the four combinations in both
  // directions.
  const struct {
    bool isNear, isInSight;
    std::optional<EBacklightColor> color;
  } steps[] = {{true, false, yellow}, {true, true, white},   {false, true, white}, {true, true, white},
               {true, false, yellow}, {false, false, plain}, {false, true, white}, {false, false, plain}};
  GameEntity& loot = Show(EObjectType::Apple);
  for (const auto& step : steps) {
    loot.isNearbyPlayer(step.isNear);
    loot.isInteracting(step.isInSight);
    Step();
    const auto& colors = highlights_.colors;
    EXPECT_EQ(colors.empty() ? plain : colors.begin()->second, step.color) << &step - steps;
  }
}

TEST_F(ObjectViews, ABlowShowsOneEffectAtItsLastHitForHalfASecond) {
  GameEntity& boulder = Show(EObjectType::StoneBoulder);
  // Two hits in one blow: the last, at (2, 0, 0) and facing left, decides the pose of the single
  // effect.
  boulder.AddInteractedInfo({{{1, 0, 0}, Vector3::Up, 1, 0, {}}, {{2, 0, 0}, Vector3::Left, 1, 0, {}}, {}});
  Strike(boulder);
  const auto effects = OutOfThePool<FxView>();
  ASSERT_EQ(effects.size(), 1u);
  engine::SceneObject& effect = effects[0]->object();
  EXPECT_EQ(effect.position(), Vector3(2, 0, 0));
  EXPECT_EQ(effect.forward(), Vector3::Left);
  EXPECT_GT(effect.Get<engine::ParticleSystem>()->ParticleCount(), 0);
  Play(0.6);
  EXPECT_EQ(effect.position(), DefaultPosition);
  EXPECT_FALSE(effect.ActiveSelf());
}

TEST_F(ObjectViews, ATracerReturnsOnceWhetherItOrItsEntityEndsFirst) {
  auto& effects = Get<Game::Utils::Pools::IFxRepository>();
  // At 0.2 seconds the tracer is still in flight, so next is a different view and the end of the
  // entity sends the tracer back. After 3 seconds it has returned by itself and may be handed out
  // again as next; then the end of the old entity must not return it a second time.
  for (const double flight : {0.2, 3.0}) {
    const auto tracer = effects.GetItem(FxType::ProjectileMedium);
    GameEntity* const entity = game().CreateEntity();
    tracer->Link(entity, game());
    Play(flight);
    const auto next = effects.GetItem(FxType::ProjectileMedium);
    entity->isDestroyed(true);
    Step();
    EXPECT_TRUE(next->object().ActiveSelf());
    EXPECT_EQ(tracer->object().ActiveSelf(), tracer == next);
    Play(3);
  }
}

TEST_F(ObjectViews, ADoorSwingsIntoItsSavedStateWithoutASound) {
  GameEntity& door = Ask();
  door.AddObjectType(EObjectType::Door);
  door.AddRotation(Quaternion::FromEuler({0, 90, 0}));
  // Set before the view appears, so it counts as the saved state and not as an opening.
  door.isOpened(true);
  Play(1);
  // A yaw of 90 degrees makes the closed door face right; open, it has swung a quarter turn to
  // face forward.
  EXPECT_EQ(ViewOf(door).forward(), Vector3::Forward);
  EXPECT_THAT(Heard(), IsEmpty());
  EXPECT_TRUE(ViewOf(door).Get<engine::NavMeshObstacle>()->carves);

  door.isOpened(false);
  door.isInteracting(true);
  Play(0.3);
  // Turns the door round in mid-swing; each change is heard and the door still ends in the last
  // state.
  door.isOpened(true);
  Play(0.3);
  door.isOpened(false);
  Play(1);
  EXPECT_EQ(ViewOf(door).forward(), Vector3::Right);
  EXPECT_THAT(Heard(),
              ElementsAre(StartsWith("Door Close"), StartsWith("Door Open"), StartsWith("Door Close")));
  EXPECT_THAT(highlights_.colors, IsEmpty());
}

TEST_F(ObjectViews, ADoubleDoorOpensBothLeavesToOneSideHoweverItStands) {
  const auto& original = *device().resources().Load<engine::Template>("Double Door");
  for (const float yaw : {0.0f, 90.0f, 215.0f}) {
    auto& frame =
        inject::Instantiate(GameScene(), original, {.pose = {{{}, Quaternion::FromEuler({0, yaw, 0})}}});
    GameEntity& door = *game().CreateEntity();
    frame.Get<InteractableView>()->Link(&door, game());
    for (const bool isOpen : {false, true, false}) {
      door.isOpened(isOpen);
      Play(1);
      for (const auto& [name, side] : {std::pair{"Left Leaf", -1.0f}, {"Right Leaf", 1.0f}}) {
        const auto& leaf = *frame.FindByName(name);
        const Vector3 middle =
            frame.InverseTransformPoint(leaf.TransformPoint(leaf.Get<engine::BoxCollider>()->center()));
        // In the frame's own space each leaf is hinged 1.2 from the middle. Closed, its centre is
        // at 0.6; a quarter turn moves the centre to the hinge line and 0.6 forward. The sign of z
        // is the same for both leaves, which is what puts them on one side.
        const Vector3 expected = isOpen ? Vector3(1.2f * side, 1.1f, 0.6f) : Vector3(0.6f * side, 1.1f, 0);
        EXPECT_LT(types::Distance(middle, expected), 1e-3) << name << " at " << yaw << ", open: " << isOpen;
      }
    }
  }
}

TEST_F(ObjectViews, ACrateCreaksAndACorpseDoesNot) {
  GameEntity& container = Show(EObjectType::DropContainer);
  container.isBeingInspected(true);
  Step();
  Strike(container);
  EXPECT_THAT(Heard(), ElementsAre(StartsWith("Container Inspect"), "Container Open"));

  GameEntity& enemy = *game().CreateEntity();
  const Uid enemyUid = UidGenerator::Next();
  enemy.AddUid(enemyUid);
  enemy.isAi(true);
  // The same container now plays the corpse: its owner is an Ai, and it is invisible. Heard comes
  // back empty, so the two earlier sounds were cleared when they were read.
  container.AddOwner(enemyUid);
  container.isInvisible(true);
  Strike(container);
  EXPECT_THAT(Heard(), IsEmpty());
  EXPECT_FALSE(IsSeen(container));
  EXPECT_TRUE(ViewOf(container).Get<engine::Collider>()->isTrigger());
}

TEST_F(ObjectViews, OnlyAViewThatStandsInTheSceneKeepsItsPlaceUnderANewParent) {
  const auto parent = engine::SceneObject::Create();
  parent->position({10, 0, 0});
  GameEntity& spawned = Show(EObjectType::Note, {1, 0, 0});
  auto& crate =
      inject::Instantiate(GameScene(), *device().resources().Load<engine::Template>("DropContainer"));
  crate.position({1, 0, 0});
  GameEntity& placed = *game().CreateEntity();
  crate.Get<InteractableView>()->Link(&placed, game());

  spawned.AddParentTransform(parent);
  placed.AddParentTransform(parent);
  Step();
  // The spawned view takes its place as relative to the parent, 10 + 1 = 11, while the crate that
  // was put into the scene stays at 1 in the world.
  EXPECT_EQ(ViewOf(spawned).position(), Vector3(11, 0, 0));
  placed.isDestroyed(true);
  Step();
  EXPECT_EQ(crate.position(), Vector3(1, 0, 0));
  EXPECT_EQ(crate.parent(), parent.Get());
}

TEST_F(ObjectViews, ATreeShakesFallsSinksAndGrowsAgain) {
  GameEntity& tree = Show(EObjectType::Tree);
  engine::SceneObject& view = ViewOf(tree);
  tree.isNearbyPlayer(true);
  Strike(tree);
  Step(3);
  // Strikes again three frames later, to catch the first shake in progress. The trunk must not
  // take a leaning pose for its upright one.
  Strike(tree);
  Play(1);
  EXPECT_EQ(view.FindByName("Trunk")->up(), Vector3::Up);
  EXPECT_THAT(Heard(), ElementsAre(StartsWith("Tree Chop"), StartsWith("Tree Chop")));

  tree.isInvisible(true);
  Play(3);
  EXPECT_NEAR(view.up().y, 0, 1e-4);
  EXPECT_FALSE(view.Get<engine::Collider>()->enabled());
  EXPECT_THAT(highlights_.colors, IsEmpty());
  Play(17);
  // Twenty seconds after the fall began the tree is still there; 0.3 later it is hidden, three
  // units down.
  EXPECT_TRUE(IsSeen(tree) && tree.isResourceDestroying());
  Play(0.3);
  EXPECT_FALSE(IsSeen(tree) || tree.isResourceDestroying());
  EXPECT_FLOAT_EQ(view.position().y, -3);

  tree.isInvisible(false);
  Step();
  EXPECT_TRUE(IsSeen(tree) && view.Get<engine::Collider>()->enabled());
  // isNearbyPlayer was not lowered, so the highlight returns with the tree.
  EXPECT_EQ(highlights_.colors.size(), 2u);
}

TEST_F(ObjectViews, AMinedBoulderLeavesNothingInTheWayUntilItGrowsAgain) {
  GameEntity& boulder = Show(EObjectType::StoneBoulder);
  boulder.isResource(true);
  for (const bool isMined : {true, false}) {
    boulder.isInvisible(isMined);
    Step();
    EXPECT_NE(IsSeen(boulder), isMined);
    EXPECT_NE(ViewOf(boulder).Get<engine::Collider>()->enabled(), isMined);
  }
}

TEST_F(ObjectViews, AFallingTreeThatIsDestroyedDoesNotDragTheNextOneDown) {
  GameEntity& felled = Show(EObjectType::Tree);
  engine::SceneObject& view = ViewOf(felled);
  felled.isInvisible(true);
  Play(1);
  felled.isDestroyed(true);
  Step();
  GameEntity& next = Show(EObjectType::Tree, {5, 0, 0});
  // The pool must give out the same view again, or the rest would prove nothing. The 21 seconds
  // outlast the whole fall, so a leftover of it would by then have moved or hidden the new tree.
  ASSERT_EQ(&ViewOf(next), &view);
  Play(21);
  EXPECT_EQ(view.position(), Vector3(5, 0, 0));
  EXPECT_EQ(view.up(), Vector3::Up);
  EXPECT_TRUE(IsSeen(next) && view.Get<engine::Collider>()->enabled());
}

TEST_F(ObjectViews, FurnitureStandsInItsCellAndMakesRoomWhileItIsMoved) {
  // Cells are half a unit along x and z, while the height is taken as it is: (3, -3, 4) gives
  // (1.5, -3, 2).
  EXPECT_EQ(ViewOf(Build(EObjectType::Chest, {3, -3, 4})).position(), Vector3(1.5f, -3, 2));
  GameEntity& chest = Build(EObjectType::Chest, {3, 3, 4});
  const GameEntity& building = *CreateConstructionContainer(game(), {10, 0, 0}, true);
  Step();
  EXPECT_TRUE(building.hasBounds());
  chest.AddParentTransform(&ViewOf(building));
  Step();
  // The place is now relative to the building at x 10, so 10 + 1.5 = 11.5.
  EXPECT_EQ(chest.position().Value, Vector3(11.5f, 3, 2));

  const auto& renderer = *ViewOf(chest).GetInChildren<engine::MeshRenderer>();
  chest.isEditingPlacement(true);
  chest.isHidden(true);
  Step();
  EXPECT_EQ(renderer.sharedMaterial()->name(), "Preview Success");
  for (const auto* collider : ViewOf(chest).GetAllInChildren<engine::Collider>())
    EXPECT_FALSE(collider->enabled());
  chest.isEditingPlacement(false);
  chest.isHidden(false);
  Step();
  EXPECT_EQ(renderer.sharedMaterial()->name(), "Wood");
  EXPECT_TRUE(IsSeen(chest));
  EXPECT_EQ(contexts().action().GetGroup(ActionMatcher::RebakeAllSurfaces()).size(), 3u);
}

TEST_F(ObjectViews, APieceIsInTheWayOfItsLikeButNotOfItsNeighbours) {
  const auto collides = [&](EObjectType type, const Vector3& position) {
    const auto& original = Get<Db::Objects::IObjectBase>().Get(type);
    auto& ghost = inject::Instantiate(GameScene(), original, {.pose = {{position, {}}}});
    // Without its own collider the ghost cannot meet itself. Nothing is reported until Initialize,
    // even where pieces overlap, so the result is read after that.
    engine::Destroy(*ghost.Get<engine::Collider>());
    auto& trigger = *ghost.GetInChildren<BuildingTriggerView>();
    Step(2);
    EXPECT_FALSE(trigger.HasCollisions());
    trigger.Initialize();
    const bool result = trigger.HasCollisions();
    engine::Destroy(ghost);
    return result;
  };
  Build(EObjectType::WoodenFloor, {0, 0, 0});
  EXPECT_TRUE(collides(EObjectType::LatticeFoundation, {}));
  // Floors are three wide, so a neighbour 3 away and a wall on the edge at 1.5 touch this one
  // without being in its way.
  EXPECT_FALSE(collides(EObjectType::WoodenFloor, {3, 0, 0}));
  EXPECT_FALSE(collides(EObjectType::WoodenWall, {0, 0, 1.5f}));
  EXPECT_FALSE(collides(EObjectType::Bonfire, {}));
  Build(EObjectType::Bonfire, {0, 1, 0});
  EXPECT_TRUE(collides(EObjectType::Chest, {0.5f, 0, 0}));
}

TEST_F(ObjectViews, OnlyAPieceWithoutSupportCrumbles) {
  using Game::Services::Particles::ConstructionDestroyEffectView;
  Build(EObjectType::WoodenWall, {0, 0, 3}).isDestroyed(true);
  GameEntity& roof = Build(EObjectType::WoodenFloor, {0, 2, 0});
  // Gives the reason before the piece is destroyed. The wall at z 3 goes without this flag, so the
  // single effect, at z 0, is the roof's.
  roof.isNoSupport(true);
  roof.isDestroyed(true);
  Step(3);
  const auto effects = OutOfThePool<ConstructionDestroyEffectView>();
  ASSERT_EQ(effects.size(), 1u);
  EXPECT_EQ(effects[0]->object().position(), Vector3(0, 3.05f, 0));
  EXPECT_GT(effects[0]->object().GetInChildren<engine::ParticleSystem>()->ParticleCount(), 0);
  Play(2.5);
  EXPECT_THAT(OutOfThePool<ConstructionDestroyEffectView>(), IsEmpty());
}

TEST_F(ObjectViews, FiresRadiosAndUsablesPlayWhileTheyAreOn) {
  const auto plays = [](engine::SceneObject& view) {
    return view.GetInChildren<engine::AudioSource>()->IsPlaying();
  };
  engine::SceneObject& bonfire = ViewOf(Build(EObjectType::Bonfire, {}));
  GameEntity& radio = Show(EObjectType::RadioTablet);
  auto& torch = engine::Instantiate(*device().resources().Load<engine::Template>("Fire"));
  // The component is added after the instantiation, so it is given its services separately, before
  // it is linked.
  GameScene().Inject(torch.Add<UsableView>());
  GameEntity& usable = *game().CreateEntity();
  torch.Get<UsableView>()->Link(&usable, game());
  Step();

  for (const bool on : {true, false}) {
    bonfire.Get<StationView>()->SetInProcess(on);
    radio.isEmitsNoise(on);
    usable.isUsed(on);
    Step();
    EXPECT_EQ(bonfire.GetInChildren<engine::ParticleSystem>()->IsEmitting(), on);
    EXPECT_EQ(bonfire.FindByName("Glow")->ActiveSelf(), on);
    EXPECT_THAT((std::vector{plays(bonfire), plays(ViewOf(radio)), plays(torch)}), testing::Each(on));
  }
}

TEST_F(ObjectViews, WaterAndSceneryTellTheirEntitiesWhereThingsAre) {
  const types::Bounds water = Show("Water", {10, 0, 0}).water().WaterBounds;
  EXPECT_EQ(water.center, Vector3(10, -0.7f, 0));
  EXPECT_EQ(water.Size(), Vector3(8, 8, 8));

  const auto& points = Show("Stranded Boat", {50, 0, 0}).spawnPoints().Value;
  ASSERT_EQ(points.size(), 1u);
  // The point is relative to the boat: its x is 1.9 although the boat stands at 50. The water
  // bounds above are in world space and include the 10.
  EXPECT_EQ(points[0]->Position, Vector3(1.9f, 0, 2));
  EXPECT_EQ(points[0]->LootChances.at(0).type, EObjectType::Plank);
}

}  // namespace
