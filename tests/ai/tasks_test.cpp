// The tasks and the shipped trees, on a real navigation mesh and among real colliders.

#include "ai/ai_service.h"
#include "ai/behaviour_tree_factory.h"
#include "ai/module.h"
#include "ai/tasks/actions.h"
#include "ai/tasks/conditions.h"
#include "ai/tasks/registration.h"
#include "ai/trees/registration.h"
#include "ai/trees/tree_settings_base.h"
#include "core/db/world/enemies.h"
#include "core/utils/scene/layers.h"
#include "crafting/constructions_service.h"
#include "engine/navigation/nav_mesh_agent.h"
#include "engine/navigation/nav_mesh_surface.h"
#include "engine/objects/scene_object.h"
#include "engine/physics/colliders.h"
#include "game_model/generated/ai_attack_component.h"
#include "game_model/generated/ai_current_attack_data_component.h"
#include "game_model/generated/ai_desired_position_component.h"
#include "game_model/generated/end_point_component.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/position_component.h"
#include "game_model/generated/rotation_component.h"
#include "game_model/generated/target_component.h"
#include "game_model/generated/transform_component.h"
#include "game_model/generated/uid_component.h"
#include "loaded_dice.h"
#include "presentation/enemies/registration.h"
#include "ray_casts.h"
#include "rules_test.h"
#include "world/game_entities.h"
#include "world/noise_service.h"
#include "world/objects/registration.h"

namespace {

using namespace Game::Models::Ai;
using behaviour::Status;
using Db::Ai::EEnemyType;
using Db::Ai::Impl::AiBTreeSettingsBase;
using testing::HasSubstr;
using types::Vector3;
using enum Status;

// Only IsFloor() depends on what a test sets up, and it compares pieces by address. Building and
// moving are refused.
struct Constructions final : Game::Models::Constructions::IConstructionsService {
  using Place = Db::Constructions::ConstructionPlace;

  bool IsFloor(const GameEntity& piece) const override { return std::ranges::count(floors, &piece) > 0; }
  GameEntity* GetClosestContainer() override { return nullptr; }
  bool CanBuild(GameEntity&, Db::EObjectType, const Place&, int,
                Game::Models::Constructions::FindContainerResult&, std::optional<Uid>) override {
    return false;
  }
  bool CanMove(GameEntity&, Db::EObjectType, const Place&, const types::Quaternion&) override {
    return false;
  }
  void ConstructionDestroyed(GameEntity&) override {}

  std::vector<const GameEntity*> floors;
};

// An enemy stands at the origin and faces +z. It sees from there to 16 ahead, keeps a target within 16, and
// its attacks reach 2 and 3. The player is far away.
class EnemyTasks : public RulesTest {
 protected:
  // The ground is baked before the player gets a body, so the body leaves no hole in this first
  // mesh. He ends up 25 behind the enemy, outside both of its circles.
  void SetUp() override {
    Use(Modules::Ai::BindAiService, Modules::Ai::Tasks::BindBuilders, Modules::Ai::Trees::BindFactory,
        Modules::World::Objects::BindNoiseService, Modules::Presentation::Enemies::BindNavMeshService,
        BindRayCasts);
    Fake<MvUtils::RandomProvider::IRandomProvider>(dice_);
    Fake<Game::Models::Constructions::IConstructionsService>(constructions_);
    Start();
    Step();

    Block({-30, -1, -30}, {30, 0, 30});
    surface_ = &engine::SceneObject::Create("Surface")->Add<engine::NavMeshSurface>();
    surface_->BuildNavMesh();
    engine::SceneObject& body = Block({-0.3f, 0, -0.3f}, {0.3f, 1.8f, 0.3f});
    body.layer(::Utils::Layers::PlayerLayer());
    Player().AddTransform(&body);
    PutPlayer({0, 0, -25});

    phase_.FirstAttack = {.MaxDistance = 2, .AttackAngle = 30, .Damage = {}};
    phase_.SecondAttack = {.MaxDistance = 3, .AttackAngle = 40, .Damage = {}};
    agent_ = &engine::SceneObject::Create("Enemy")->Add<engine::NavMeshAgent>();
    enemy_ = CreateAi(contexts().game(), EEnemyType::ZombieSimple, {});
    enemy_->AddNavMeshAgent(agent_);
    enemy_->AddAiPhaseSettings(&phase_);
    // Two circles decide whether the player is noticed. The passive one has radius 16 around the
    // enemy. The aggressive one has radius 8 around a point 8 ahead, so it spans z from 0 to 16. A
    // player at z = -3 is inside the first but 11 from the centre of the second.
    enemy_->AddAiPassiveRadius(16);
    enemy_->AddAiPassiveRadiusCenter({});
    enemy_->AddAiAggressiveRadius(8);
    enemy_->AddAiAggressiveRadiusCenter({0, 0, 8});
  }

  // The object stands in the middle of the underside.
  static engine::SceneObject& Block(const Vector3& min, const Vector3& max) {
    // For example, corners (-30, -1, -30) and (30, 0, 30) put the object at (0, -1, 0), with the
    // centre of the box raised by 0.5, so its top is at y = 0.
    const auto object = engine::SceneObject::Create("Block");
    const Vector3 size = max - min;
    object->position(min + Vector3{size.x / 2, 0, size.z / 2});
    auto& box = object->Add<engine::BoxCollider>();
    box.size(size);
    box.center({0, size.y / 2, 0});
    return *object;
  }

  // The mesh is baked again once the block stands, so paths already take the piece into account
  // when the caller gets it.
  GameEntity& Construction(const Vector3& min, const Vector3& max) {
    engine::SceneObject& object = Block(min, max);
    surface_->BuildNavMesh();
    GameEntity& piece = *CreateWithUid(contexts().game());
    piece.AddPosition(object.position());
    piece.AddTransform(&object);
    piece.AddHealth(100);
    piece.isFurniture(true);
    return piece;
  }

  void PutPlayer(const Vector3& position) {
    Player().ReplacePosition(position);
    Player().transform().Value->position(position);
  }

  std::shared_ptr<behaviour::Tree> ShippedTree() { return Get<IBehaviourTreeFactory>().Create(*enemy_); }

  // Of one builder, bound or not.
  template <class Builder>
  Status Run() {
    // The builder is made in the game scene instead of being looked up by name, because the
    // library does not list all of them, such as the one for staying in the lair zone.
    const auto builder = GameScene().Make<Builder>();
    behaviour::TreeBuilder tree;
    builder->Fill(tree, *enemy_, {});
    return tree.Build()->Tick();
  }

  // A caller that needs a task to remember something between ticks keeps the returned tree and
  // ticks it again. Run() below builds a new tree each time, so only what a task writes outside
  // its tree outlasts it.
  std::shared_ptr<behaviour::Tree> Leaf(const char* name, const TaskValues& values = {}) {
    behaviour::TreeBuilder tree;
    Get<IAiTaskBuildersLibrary>().Get(name).Fill(tree, *enemy_, values);
    return tree.Build();
  }
  Status Run(const char* name, const TaskValues& values = {}) { return Leaf(name, values)->Tick(); }

  // How many frames it takes to finish.
  int FramesOf(behaviour::Tree& tree) {
    // The first tick counts as frame 1 and a Step() runs only between ticks, so a tree that
    // finishes on its third tick gives 3. One that never finishes gives 1000, which fails the
    // comparison instead of hanging the test.
    int frames = 1;
    for (; tree.Tick() == Continue && frames < 1000; ++frames) Step();
    return frames;
  }

  LoadedDice dice_;
  Constructions constructions_;
  // The enemy is given a pointer to these settings, and a test compares the chosen attack by
  // address, so they have to live as long as the fixture.
  Db::Ai::AiPhaseSettingsVo phase_;
  engine::NavMeshSurface* surface_ = nullptr;
  engine::NavMeshAgent* agent_ = nullptr;
  GameEntity* enemy_ = nullptr;
};

TEST_F(EnemyTasks, EveryShippedTreeOpensInTheDesignerAndRoamsChasesAndStrikes) {
  for (const auto& entry : Table<AiBTreeSettingsBase>().EnemyAiTrees) {
    for (const auto& asset : entry.trees) EXPECT_EQ(asset->Deserialize().rootNode->ChildCount(), 1);
  }
  dice_.pointOfDisc = {1, 0};
  for (const EEnemyType type : types::EnumValues<EEnemyType>()) {
    enemy_->ReplaceEnemyType(type);
    const auto tree = ShippedTree();
    EXPECT_EQ(tree->name(), types::EnumName(type));

    // Here he is outside the aggressive circle, so the enemy idles for 120 frames, 4 seconds at 30
    // frames a second, and then picks a place to roam to.
    PutPlayer({0, 0, -3});
    EXPECT_EQ(FramesOf(*tree), 120) << "It waits with the player behind its back";
    EXPECT_LT(Distance(enemy_->aiDesiredPosition().Value, {5, 0, 0}), 0.1);

    PutPlayer({0, 0, 12});
    tree->Tick();
    EXPECT_EQ(enemy_->target().Uid, PlayerUid());
    EXPECT_EQ(enemy_->aiDesiredPosition().Value, (Vector3{0, 0, 12}));

    PutPlayer({0, 0, -2});
    int turns = 0;
    // He is straight behind, 180 degrees off. Twelve ticks turn the enemy by 144 and leave 36,
    // which is within the 40 of the second attack, so the thirteenth tick strikes.
    for (; !enemy_->hasAiAttack() && turns < 100; ++turns) {
      tree->Tick();
      // No Step() runs in this loop, so the test itself carries the new rotation over to the look
      // direction.
      enemy_->ReplaceLookDirection(enemy_->rotation().Value * Vector3::Forward);
    }
    EXPECT_EQ(turns, 13) << "It turns 12 degrees a frame until he is within 40";
    EXPECT_FALSE(enemy_->hasAiDesiredPosition());

    // The same enemy serves all types, so what the fight left on it is undone before the next type
    // starts.
    enemy_->RemoveAiAttack();
    enemy_->RemoveTarget();
    enemy_->ReplaceRotation({});
    enemy_->ReplaceLookDirection(Vector3::Forward);
  }
}

TEST_F(EnemyTasks, AnEnemyThatIsShotFromAfarComesToLookThenGivesUpAndFollowsNoises) {
  const auto tree = ShippedTree();
  // The mark is up for one tick. At 25 away the player is beyond both circles, so this hit alone
  // sends the enemy to where he stands.
  enemy_->isInteracted(true);
  tree->Tick();
  enemy_->isInteracted(false);
  EXPECT_EQ(enemy_->aiDesiredPosition().Value, (Vector3{0, 0, -25}));

  EXPECT_NEAR(FramesOf(*tree), 6.5 * 30, 1);
  EXPECT_FALSE(enemy_->hasTarget());
  EXPECT_FALSE(enemy_->hasAiContinueGoingTimer());

  Get<Game::Services::Noise::INoiseService>().CreateNoise({9, 0, -9}, Db::Noise::ENoiseType::GunShot);
  tree->Tick();
  EXPECT_EQ(enemy_->aiDesiredPosition().Value, (Vector3{9, 0, -9}));
}

TEST_F(EnemyTasks, AnEnemyTurnsOnTheWallThatKeepsItFromThePlayer) {
  const auto tree = ShippedTree();
  PutPlayer({0, 0, 10});
  // The wall runs from x = -31 to 31 while the ground ends at 30 on either side, so no path leads
  // round it.
  GameEntity& wall = Construction({-31, 0, 4.9f}, {31, 3, 5.1f});
  // Nearer to the player, but behind the wall.
  Construction({1, 0, 10}, {2, 3, 11});
  tree->Tick();
  EXPECT_EQ(enemy_->target().Uid, wall.uid().Value);

  // No Step() runs here to clear the wall away, so the test sinks its body by 50 and bakes again,
  // which opens the way to the player.
  wall.isDestroyed(true);
  wall.transform().Value->position({0, -50, 0});
  surface_->BuildNavMesh();
  tree->Tick();
  EXPECT_EQ(enemy_->target().Uid, PlayerUid());
}

TEST_F(EnemyTasks, OtherPiecesTakeOverFromAnEarlierFloorAndNothingOutsideTheCircleCounts) {
  PutPlayer({0, 0, 15});
  Construction({0, 0, 16.5f}, {1, 3, 17.5f});
  EXPECT_EQ(Run("find construction to attack"), Failure);

  constructions_.floors.push_back(&Construction({0, 0, 11}, {1, 0.1f, 12}));
  // The floor is about 3.5 from the player and this wall about 8.9, yet the wall is chosen: a
  // piece that is no floor replaces a floor found before it, even from farther away.
  GameEntity& wall = Construction({2, 0, 6}, {3, 3, 7});
  EXPECT_EQ(Run("find construction to attack"), Success);
  EXPECT_EQ(enemy_->target().Uid, wall.uid().Value);
  EXPECT_EQ(Run("is construction target"), Success);
  wall.isHidden(true);
  EXPECT_EQ(Run("has target"), Failure) << "while the player carries it";
  wall.isHidden(false);

  // This floor is made after the wall and is about 1.6 from the player, so being nearer is enough
  // for it to win.
  constructions_.floors.push_back(&Construction({0, 0, 13}, {1, 0.1f, 14}));
  Run("find construction to attack");
  EXPECT_EQ(enemy_->target().Uid, constructions_.floors.back()->uid().Value);
}

TEST_F(EnemyTasks, APlayerWhomNoPathReachesCountsOnceTheEnemysWayEndsWithinStrikingDistance) {
  Block({-0.1f, 0, 9.9f}, {0.1f, 2.2f, 10.1f});
  surface_->BuildNavMesh();
  PutPlayer({0, 2.2f, 10});
  EXPECT_EQ(Run("path to player exists"), Failure);
  // The way now ends 2 short of the pillar and 2.2 below the player, about 2.97 in a straight
  // line, still within the longer reach of 3.
  agent_->SetDestination({0, 0, 8});
  EXPECT_EQ(Run("path to player exists"), Success);

  Player().isPlayerDead(true);
  for (const char* task : {"path to player exists", "is player in radius", "set target player"})
    EXPECT_EQ(Run(task), Failure) << task;
}

TEST_F(EnemyTasks, AnAttackIsOneThatIsReadyAndReaches) {
  // At distance 2 both attacks reach, and a draw of 0.5 takes the first while 0.49 takes the
  // second; a cooldown leaves the other one, whatever the draw. At 2.5 only the second reaches, so
  // while it alone cools down the target is out of distance. With both cooling down, 2.5 counts as
  // in distance although nothing can strike.
  const struct {
    float distance;
    bool firstCoolsDown;
    bool secondCoolsDown;
    float draw;
    bool isInDistance;
    const Db::Ai::Attack::AiAttackData* attack;
  } cases[] = {{2, false, false, 0.5f, true, &phase_.FirstAttack},
               {2, false, false, 0.49f, true, &phase_.SecondAttack},
               {3, false, false, 1, true, &phase_.SecondAttack},
               {2, true, false, 1, true, &phase_.SecondAttack},
               {2, false, true, 0, true, &phase_.FirstAttack},
               {2.5f, false, true, 1, false, nullptr},
               {2.5f, true, true, 1, true, nullptr},
               {3.1f, false, false, 1, false, nullptr}};
  enemy_->AddTarget(PlayerUid());
  for (const auto& each : cases) {
    SCOPED_TRACE(&each - cases);
    PutPlayer({0, 0, each.distance});
    if (each.firstCoolsDown) enemy_->AddAiFirstAttackCooldown(1);
    if (each.secondCoolsDown) enemy_->AddAiSecondAttackCooldown(1);
    dice_.shares = {each.draw};

    EXPECT_EQ(Run("is target in attack distance") == Success, each.isInDistance);
    EXPECT_EQ(Run("attack") == Success, each.attack != nullptr);
    EXPECT_EQ(Player().isInteracted(), each.attack != nullptr);
    if (each.attack) {
      EXPECT_EQ(enemy_->aiCurrentAttackData().Value, each.attack);
      EXPECT_EQ(Run("attack"), Failure) << "One is under way";
      enemy_->RemoveAiAttack();
    }

    Player().isInteracted(false);
    if (each.firstCoolsDown) enemy_->RemoveAiFirstAttackCooldown();
    if (each.secondCoolsDown) enemy_->RemoveAiSecondAttackCooldown();
  }
}

TEST_F(EnemyTasks, ATargetThatIsGoneStillChoosesThePassiveCircleButEndsThePursuit) {
  GameEntity& prey = *CreateWithUid(contexts().game());
  // At -16 he is on the rim of the passive circle and 24 from the centre of the aggressive one.
  // The passive circle applies once the enemy has a target.
  PutPlayer({0, 0, -16});
  EXPECT_EQ(Run("is player in radius"), Failure);
  enemy_->AddTarget(prey.uid().Value);
  EXPECT_EQ(Run("is target available"), Failure);
  prey.isOnGround(true);
  EXPECT_EQ(Run("is target available"), Success);

  enemy_->AddAiContinueGoingTimer(0);
  // The same tree is kept for the ticks that follow. It continues while the timer is on the enemy,
  // fails once the timer has been taken away, and starts over on the tick after that.
  const auto going = Leaf("continue going to target");
  EXPECT_EQ(going->Tick(), Continue);
  enemy_->RemoveAiContinueGoingTimer();
  EXPECT_EQ(going->Tick(), Failure);
  EXPECT_EQ(going->Tick(), Continue);

  prey.isDestroyed(true);
  Step();
  EXPECT_EQ(going->Tick(), Failure);
  EXPECT_FALSE(enemy_->hasAiContinueGoingTimer());
  // The enemy has not dropped its target component, and that is enough to choose the passive
  // circle, whose rim counts as inside.
  EXPECT_EQ(Run("is player in radius"), Success);
}

TEST_F(EnemyTasks, TheRemainingDistanceIsMeasuredAgainstAThresholdOrTheReach) {
  const TaskValues threshold{{"distanceType", "anything"}, {"threshold", "1.5"}};
  const TaskValues reach{{"distanceType", "1"}};
  EXPECT_EQ(Run("is remaining distance low", threshold), Success);
  // A distance of 2.5 is more than the threshold of 1.5 but less than the longer reach of 3, so
  // the two measures differ here.
  agent_->SetDestination({0, 0, 2.5f});
  EXPECT_EQ(Run("is remaining distance low", threshold), Failure);
  EXPECT_EQ(Run("is remaining distance low", reach), Success);
  agent_->enabled(false);
  EXPECT_EQ(Run("is remaining distance low", reach), Failure);
}

TEST_F(EnemyTasks, IdlingGoesByTheSettingsOfItsType) {
  const auto& settings = Get<Db::Ai::IZombieSettingsBase>().Get(EEnemyType::ZombieSimple);
  // The draws are used in order. The first equals the chance and fails, so a draw must be smaller
  // to succeed. The last two, 0 and 1, pick the ends of the idle range, one for each run of the
  // same tree.
  dice_.shares = {settings.IdleChance(), settings.IdleChance() - 0.01f, 0, 1};
  EXPECT_EQ(Run("chance idle"), Failure);
  EXPECT_EQ(Run("chance idle"), Success);
  const auto idle = Leaf("idle");
  EXPECT_NEAR(FramesOf(*idle), settings.IdleRange().min * 30, 2);
  EXPECT_NEAR(FramesOf(*idle), settings.IdleRange().max * 30, 2);
}

TEST_F(EnemyTasks, AHomeGivesItsWayPointsAndBoundsOrElseARadius) {
  using namespace Game::Models::Ai::Tasks::InDevelopment;
  const MvUtils::Range wander =
      Get<Db::Ai::IZombieSettingsBase>().Get(EEnemyType::ZombieSimple).WanderRange();
  GameEntity& home = *CreateWithUid(contexts().game());
  home.AddPosition({wander.max, 0, 0});
  enemy_->AddOwner(home.uid().Value);
  enemy_->AddTarget(PlayerUid());
  PutPlayer({wander.max, 0, 5});
  EXPECT_EQ(Run<StayInLairZoneConditionBuilder>(), Failure);
  EXPECT_EQ(Run<TargetInLairZoneConditionBuilder>(), Success);
  // Bounds replace the radius around the home and turn both answers round: the player is 5 off
  // along z, outside so shallow a box.
  home.AddBounds({{}, {wander.max, 1, 1}});
  EXPECT_EQ(Run<StayInLairZoneConditionBuilder>(), Success);
  EXPECT_EQ(Run<TargetInLairZoneConditionBuilder>(), Failure);

  // Direction +z and a share of 0 give the least wander distance from the home. A way point, once
  // there is one, replaces this draw and is an offset from the home.
  dice_.pointOfDisc = {0, 1};
  dice_.shares = {0};
  Run("wander around home");
  EXPECT_EQ(enemy_->endPoint().Value, (Vector3{wander.max, 0, wander.min}));
  home.AddWayPoints({{1, 0, 2}});
  Run("wander around home");
  EXPECT_EQ(enemy_->endPoint().Value, (Vector3{wander.max + 1, 0, 2}));
}

TEST_F(EnemyTasks, AnEnemyAppearsAtTheFirstFreeSpotBehindThePlayer) {
  PutPlayer({});
  Block({-1, 0, -17}, {1, 2, -14}).layer(::Utils::Layers::GroundLayer());
  EXPECT_EQ(Run<Game::Models::Ai::Tasks::InDevelopment::AppearActionBuilder>(), Success);
  EXPECT_EQ(enemy_->position().Value, (Vector3{0, 0, -18}));
  EXPECT_EQ(enemy_->target().Uid, PlayerUid());
}

TEST_F(EnemyTasks, ATreeThatCannotBeBuiltIsToldWithItsAssetBeforeAnyEnemyNeedsIt) {
  const std::pair<std::string, std::string> cases[] = {
      {"<stay_in_lair_zone/>", "[AiTaskBuildersLibrary] No task builder with name stay in lair zone"},
      {"<selectorRandom/>", "No task builder with name selectorRandom"},
      {"<sequence><wait_time minWaitTime='1'/></sequence>", "maxWaitTime of \"wait time\" is missing"},
      {"<success_with_chance chance='1'/>", "outOf of \"success with chance\" is missing"},
      {"<find_random_point minOffset='1.5' maxOffset='3'/>", "minOffset of \"find random point\" is wrong"},
      {"<is_remaining_distance_low distanceType='2'/>", "RemainingDistanceType"},
      {"<inverter><attack/><idle/></inverter>", "\"inverter\" takes one child"}};
  // Each case needs a type whose trees have not been read.
  int unreadType = 100;
  for (const auto& [task, reason] : cases) {
    const auto asset = std::make_shared<GameBehaviourTreeScriptable>();
    asset->name("Odd");
    asset->serializedBehaviorTree = "<behaviortree><root>" + task + "</root></behaviortree>";
    // Resolving the factory reads the table, so each case first puts its own asset there. No tree
    // is asked for, which shows that the error comes ahead of any enemy.
    Table<AiBTreeSettingsBase>().EnemyAiTrees = {{static_cast<EEnemyType>(unreadType++), {asset}}};
    EXPECT_THAT([&] { Get<IBehaviourTreeFactory>(); }, testing::ThrowsMessage<types::Error>(testing::AllOf(
                                                           HasSubstr(reason), HasSubstr("tree \"Odd\""))));
  }
}

}  // namespace
