/*
 * Runs enemies, their views and the navigation mesh together on a block of ground, and checks the
 * results through entity components, animator states, sounds and mesh queries. Systems and
 * services are registered in the fixture's constructor, and Start() brings up the location with
 * its own mesh baker. Enemy() then builds one enemy and steps once so that its view exists. Tests
 * change components as the AI would and let time pass, since views react only during steps. The
 * later tests cover baking, zones, spawn points and the baking tool.
 */
#include "actions/action_requests.h"
#include "ai/enemies/registration.h"
#include "core/db/world/enemies.h"
#include "engine/animation/animator.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/look_direction_component.h"
#include "game_model/generated/model_view_component.h"
#include "game_model/generated/nav_mesh_agent_component.h"
#include "game_model/generated/nav_mesh_area_mask_component.h"
#include "game_model/generated/position_component.h"
#include "presentation/enemies/ai_view.h"
#include "presentation/enemies/nav_mesh_baker.h"
#include "presentation/enemies/registration.h"
#include "presentation/nav_mesh_service.h"
#include "presentation/view_sources.h"
#include "views_fixture.h"
#include "world/game_entities.h"
#include "world/location/spawn_points.h"
#include "world/module.h"

namespace {

using Db::Ai::EEnemyType;
using Db::Ai::Attack::AiAttackData;
using Db::Ai::Attack::EAttackType;
using engine::NavMesh::SamplePosition;
using Game::Services::NavMesh::INavMeshService;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using types::Vector3;

// On a ground of 60 by 60 metres whose top lies at 2.
struct EnemyViews : ViewsTest {
  EnemyViews() {
    Use(Modules::Ai::Enemies::RegisterNavMeshSystems, Modules::Presentation::Enemies::BindNavMeshService);
    Block({0, 1.5f, 0}, {60, 1, 60});
  }

  static engine::SceneObject& Block(const Vector3& middle, const Vector3& size) {
    engine::SceneObject& block = *engine::SceneObject::Create("Block");
    block.position(middle);
    block.Add<engine::BoxCollider>().size(size);
    return block;
  }

  GameEntity& Enemy(EEnemyType type = EEnemyType::ZombieSimple) {
    GameEntity& enemy = *CreateAi(game(), type, {0, 2, 0});
    enemy.AddSpeed(2);
    enemy.isInstantiate(true);
    // The model comes from a service and is attached to the entity first; the view that carries it
    // appears in the step that follows.
    enemy.AddModelView(Get<Game::Services::Enemies::IModelViewService>().Spawn(type));
    Step();
    return enemy;
  }

  // Takes the first baker in the group, which is the location's own as long as a test adds others
  // after Start().
  GameEntity& Baker() { return **game().GetGroup(GameMatcher::NavMeshBaker()).begin(); }
  static engine::Animator& AnimatorOf(const GameEntity& enemy) {
    return *enemy.modelView().Value->Animator();
  }
};

TEST_F(EnemyViews, EveryKindWalksWhereItWantsAndStopsWhenItNoLongerDoes) {
  Start();
  for (const auto type : {EEnemyType::ZombieSimple, EEnemyType::ZombieSimple2, EEnemyType::ZombieSimple3}) {
    GameEntity& enemy = Enemy(type);
    enemy.AddAiDesiredPosition({10, 2, 0});
    Play(2);
    // A speed of 2 for 2 seconds covers 4 of the 10 metres, so the enemy is still on its way.
    EXPECT_LT(Distance(enemy.position().Value, {4, 2, 0}), 0.01);
    EXPECT_LT(Angle(enemy.lookDirection().Value, Vector3::Right), 1);
    EXPECT_TRUE(AnimatorOf(enemy).IsInState("Walk"));
    // The bone's grandparent is the view itself, so the model hangs directly under it.
    EXPECT_EQ(AnimatorOf(enemy).GetBone(engine::HumanBone::RightFoot)->parent()->parent(), &ViewOf(enemy));

    enemy.RemoveAiDesiredPosition();
    Play(1);
    EXPECT_LT(Distance(enemy.position().Value, {4, 2, 0}), 0.01);
    EXPECT_TRUE(AnimatorOf(enemy).IsInState("Idle"));
  }
}

TEST_F(EnemyViews, ADisabledAgentKeepsItsHeightAndOneInTheAirIsPutDown) {
  Start();
  GameEntity& enemy = Enemy();
  enemy.navMeshAgent().Value->enabled(false);
  enemy.AddAiDesiredPosition({4, 2, 0});
  Step(3);
  // The position keeps its height of 2 and does not advance, although a destination is set.
  EXPECT_EQ(enemy.position().Value, (Vector3{0, 2, 0}));

  enemy.navMeshAgent().Value->enabled(true);
  // Placed 38 metres above the ground, far off the mesh. Four metres at speed 2 take two seconds,
  // so the three below leave time to spare, and the enemy must end at ground height.
  enemy.ReplacePosition({0, 40, 0});
  Step();
  enemy.ReplaceAiDesiredPosition({4, 2, 0});
  Play(3);
  EXPECT_LT(Distance(enemy.position().Value, {4, 2, 0}), 0.01);
}

TEST_F(EnemyViews, AnAttackStrikesOnceAndEndsUnlessDeathCutsItShort) {
  Start();
  GameEntity& enemy = Enemy();
  for (const auto& [type, sound] : {std::pair(EAttackType::First, "Swipe"), {EAttackType::Second, "Bite"}}) {
    AiAttackData attack;
    attack.attackType = type;
    enemy.ReplaceAiCurrentAttackData(&attack);
    enemy.AddAiAttack({});
    // The blow lands partway through the animation: nothing yet at 0.3, but done by 1.5. The
    // attack request is then gone, and its sound was heard exactly once.
    Play(0.3);
    EXPECT_FALSE(enemy.isAiAttacking());
    Play(1.2);
    EXPECT_TRUE(enemy.isAiAttacking());
    EXPECT_FALSE(enemy.hasAiAttack());
    EXPECT_THAT(Heard(), ElementsAre(HasSubstr(sound)));

    enemy.isAiAttacking(false);
    // Only the last kind goes on to the death check, because a dead enemy could not serve another
    // round.
    if (type == EAttackType::First) continue;
    enemy.AddAiAttack({});
    Step(3);
    enemy.isDead(true);
    // As long as the whole attack above, so a blow that death failed to cancel would have landed
    // by now.
    Play(1.5);
    EXPECT_FALSE(enemy.isAiAttacking());
    EXPECT_FALSE(enemy.hasAiAttack());
  }
}

TEST_F(EnemyViews, OneThatFakesDeathFeelsNothingAndTakesASecondToGetUp) {
  Start();
  GameEntity& enemy = Enemy();
  const auto& collider = *ViewOf(enemy).Get<engine::Collider>();
  enemy.isFakeDead(true);
  Step();
  EXPECT_THAT(Heard(), ElementsAre(HasSubstr("Last Breath")));
  // The collider goes off with the fake death and returns only once the enemy is up again.
  EXPECT_FALSE(collider.enabled());
  enemy.isInteracted(true);
  Step();
  EXPECT_THAT(Heard(), IsEmpty());

  enemy.isFakeDead(false);
  enemy.isAiWaking(true);
  Play(0.9);
  EXPECT_TRUE(enemy.isAiWaking());
  Play(0.2);
  EXPECT_FALSE(enemy.isAiWaking());
  EXPECT_TRUE(collider.enabled() && enemy.navMeshAgent().Value->isOnNavMesh());
}

TEST_F(EnemyViews, ItGrowlsOnceForEachTargetThatItFindsAndMoansNowAndThen) {
  Start();
  GameEntity& enemy = Enemy();
  for (int found = 0; found < 2; ++found) {
    enemy.AddTarget({});
    Step();
    // Replacing the target while one is held must not growl again; only removing it and finding a
    // new one does.
    enemy.ReplaceTarget({});
    Step();
    EXPECT_THAT(Heard(), ElementsAre(HasSubstr("Growl")));
    enemy.RemoveTarget();
    Step();
  }
  // 600 ticks of 0.25 make 150 seconds. Moans come at random, so the check accepts 7 to 23 of
  // them, around an average of one in ten seconds.
  for (int tick = 0; tick < 600; ++tick) StepBy(0.25);
  const auto moans = Heard();
  EXPECT_THAT(moans, testing::Each(HasSubstr("Moan")));
  EXPECT_NEAR(static_cast<double>(moans.size()), 15, 8);
}

TEST_F(EnemyViews, TheViewAndModelOfADeadEnemyServeTheNextAsNew) {
  Start();
  GameEntity& first = Enemy();
  engine::SceneObject& view = ViewOf(first);
  const auto model = first.modelView().Value;
  first.isInteracting(true);
  first.isDead(true);
  Play(1);
  EXPECT_EQ(highlights_.colors.size(), 1u);
  first.isDestroyed(true);
  Step();
  EXPECT_THAT(highlights_.colors, IsEmpty());
  // The model is detached from the view when both are given back, so each can be reused
  // separately.
  EXPECT_EQ(model->object().parent(), nullptr);

  // In the memory of the first, while the view is parked.
  GameEntity& bystander = *game().CreateEntity();
  bystander.AddPosition({1, 1, 1});
  Step();
  // The parked view must no longer write to the entity it once served, or it would overwrite the
  // bystander's position.
  EXPECT_EQ(bystander.position().Value, (Vector3{1, 1, 1}));
  EXPECT_EQ(view.position(), Game::Utils::Pools::DefaultPosition);

  GameEntity& second = Enemy();
  // Asserted, because the checks below prove nothing about reuse unless the same view and model
  // came back.
  ASSERT_EQ(&ViewOf(second), &view);
  ASSERT_EQ(second.modelView().Value, model);
  Step();
  EXPECT_TRUE(view.Get<engine::Collider>()->enabled());
  EXPECT_TRUE(second.navMeshAgent().Value->isOnNavMesh());
  EXPECT_TRUE(AnimatorOf(second).IsInState("Idle"));
  // Reuse must not add a second handler, which would double every footstep.
  EXPECT_EQ(model->object().GetAll<Game::Utils::SoundFx::FootstepHandler>().size(), 1u);
}

TEST_F(EnemyViews, TheLocationsBakerAnswersForAllChangesAndOneWithAPlaceForThoseWithinSixteenMetres) {
  Start();
  GameEntity& placed = *game().CreateEntity();
  placed.isNavMeshBaker(true);
  placed.AddPosition({-20, 2, 0});
  Block({0, 3, 0}, {1, 2, 1});
  // The placed baker stands at x = -20, so -3.9 is 16.1 metres away and -4.0 exactly 16, which
  // still counts. The far change goes first, because the near one leaves the flag raised.
  for (const auto& [x, isNear] : {std::pair{-3.9f, false}, {-4.0f, true}}) {
    Ecs::Action::RebakeAllSurfaces(contexts().action(), {x, 2, 0});
    Step();
    EXPECT_FALSE(SamplePosition({0, 2, 0}, 0.1f));
    // The location's baker has already done its work and lowered its flag; the block missing from
    // the mesh is the proof.
    EXPECT_FALSE(Baker().isBakeNavMesh());
    EXPECT_EQ(placed.isBakeNavMesh(), isNear) << x;
  }
}

TEST_F(EnemyViews, AWallIsOutOfTheWayAfterTheBakeThatItsEndAsksFor) {
  Start();
  GameEntity& wall = Show(Db::EObjectType::WoodenWall, {0, 2, 0});
  Ecs::Action::RebakeAllSurfaces(contexts().action(), {});
  Step();
  EXPECT_FALSE(SamplePosition({0, 2, 0}, 0.1f));

  // The wall's end and the request for a bake fall in the same step, so the bake must already
  // leave out a wall that is only marked as destroyed.
  wall.isDestroyed(true);
  Ecs::Action::RebakeAllSurfaces(contexts().action(), {});
  Step();
  EXPECT_TRUE(SamplePosition({0, 2, 0}, 0.1f));
}

TEST_F(EnemyViews, EachOfTwentyFiveBakersHasAZoneOfItsOwn) {
  Start();
  EXPECT_TRUE(SamplePosition({0, 2, 0}, 1, engine::NavMeshAreas::Mask(engine::NavMeshAreas::Index("Zone1"))));
  auto& service = Get<INavMeshService>();
  // The location's own baker holds zone 1, so 24 more fit. The component stores the zone's number,
  // not a bit mask.
  for (int zone = 2; zone <= 25; ++zone)
    EXPECT_EQ(service.CreateNavMeshBaker()->navMeshAreaMask().Value, zone);
  EXPECT_EQ(service.CreateNavMeshBaker(), nullptr);
  EXPECT_THAT(
      TakeErrors(),
      ElementsAre(HasSubstr("[NavMeshService] Navigation bakers limit reached. Current limit value 25.")));
}

TEST_F(EnemyViews, ASpawnPointMustLieNearTheMeshAndOffItsRim) {
  using namespace Game::Utils::SpawnPoints;
  SpawnerSettings settings;
  Use(Modules::World::BindSpawnPointValidator);
  // The settings are handed over by reference, so the change of area mask further down reaches the
  // validator that already exists.
  Fake<SpawnerSettings>(settings);
  Start();
  auto& validator = Get<ISpawnPointValidator>();
  // Searching from x = 40, beyond the ground, finds the nearest point of the mesh, which lies on
  // its edge. Moving left from there leads inwards.
  const Vector3 rim = SamplePosition({40, 2, 0}, 20)->position;
  // 0.4 above the ground is still accepted and 0.6 is not.
  EXPECT_TRUE(validator.Validate({0, 2.4f, 0}));
  EXPECT_FALSE(validator.Validate({0, 2.6f, 0}));
  EXPECT_TRUE(validator.Validate(rim + Vector3::Left * 0.15f));
  EXPECT_FALSE(validator.Validate(rim + Vector3::Left * 0.05f));
  settings.NavMeshAreaMask = engine::NavMeshAreas::Mask(7);
  EXPECT_FALSE(validator.Validate({0, 2, 0}));
}

TEST_F(EnemyViews, TheBakingToolKeepsAMeshThatCanBeAddedElsewhere) {
  engine::SceneObject& object = *engine::SceneObject::Create("Yard");
  auto& baker = object.Add<Game::Services::NavMesh::Behaviours::NavMeshBaker>();
  baker.surfaces = {&object.Add<engine::NavMeshSurface>()};
  object.position({100, 0, 0});
  baker.BuildNavMesh();
  EXPECT_FALSE(baker.navMeshData);

  object.position({20, 0, 0});
  baker.EditorBakeAll();
  EXPECT_THAT(LogLines(), Contains(HasSubstr("[NavMeshBaker] ")));
  EXPECT_EQ(baker.navMeshData->name, "Yard");
  // The ground reaches x = 30, but the mesh ends between 24 and 26, so the surface's own volume
  // around x = 20 sets the limit.
  EXPECT_TRUE(SamplePosition({24, 2, 0}, 0.1f));
  EXPECT_FALSE(SamplePosition({26, 2, 0}, 0.1f));

  // The old mesh has to go first, or the query below would find it right where it starts.
  baker.RemoveData();
  object.position({100, 10, 0});
  baker.AddData();
  // The data moves with its object, by 80 along x and 10 up. The near edge, 4.75 from the object's
  // middle, is now at 100 - 4.75 = 95.25, and the ground height of 2 has become 12.
  EXPECT_LT(Distance(SamplePosition({24, 2, 0}, 100)->position, {95.25f, 12, 0}), 0.3);

  baker.agentTypeID = 4;
  // An agent type without build settings is reported in the log, not thrown.
  baker.BuildNavMesh();
  EXPECT_THAT(LogLines(), Contains(HasSubstr("No build settings for agent type ID 4")));
}

}  // namespace
