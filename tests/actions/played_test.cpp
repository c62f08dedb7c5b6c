// The whole road, on the shipped templates: the player's own camera finds the object, a press goes through
// the input systems, and his animator and the item in his hands decide when a blow or shot lands.

#include "actions/generated/input_context.h"
#include "core/db/player/rig_settings.h"
#include "core/find_entities.h"
#include "core/uid_generator.h"
#include "core/utils/scene/layers.h"
#include "engine/rendering/camera.h"
#include "game_model/generated/durability_component.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/item_in_hands_component.h"
#include "interaction_test.h"
#include "inventory/container_entities.h"
#include "inventory/container_service.h"
#include "inventory/generated/container_context.h"
#include "presentation/linked_entity_repository.h"
#include "presentation/linking/object_view.h"
#include "ui/generated/signal_context.h"
#include "ui/generated/signal_damage_component.h"
#include "ui/generated/signal_matcher.h"
#include "walking_player.h"
#include "world/game_entities.h"
#include "world/objects/game_object_factory.h"

namespace {

namespace Layers = Utils::Layers;
using enum EObjectType;

// He stands at the origin and looks along +z; his camera is at (0.5, 1.4, -1.5).
class Played : public RulesTest {
 protected:
  // The interactions have to be chosen before SetUp starts the player. The member player_ is
  // already built when this body runs.
  Played() { player_.UseInteractions(); }
  void SetUp() override { player_.Start(); }

  GameContext& game() { return contexts().game(); }
  auto& bags() { return Get<Game::Models::Container::IContainerService>(); }
  Uid Inventory() { return GetInventoryUid(contexts().container()); }
  int Carried(EObjectType type) { return bags().GetCurrentItemCountInContainerByType(type, Inventory()); }
  std::size_t Count(const ecs::Matcher<GameEntity>& kind) { return game().GetGroup(kind).entities().size(); }
  // Tests keep this result and read it again after later steps, so it has to follow the group and
  // not be a snapshot.
  auto Signals(const ecs::Matcher<SignalEntity>& kind) {
    return contexts().signal().GetGroup(kind).entities();
  }

  // Position and rotation are on the object before it is marked for instantiation. Callers add
  // what else they need, such as loot or durability, before the next step runs the systems.
  GameEntity& Place(EObjectType type, const Vector3& position) {
    GameEntity& object = *Get<Game::Utils::Factories::IGameObjectFactory>().Create(type);
    object.AddPosition(position);
    object.AddRotation(types::Quaternion::Identity);
    object.isInstantiate(true);
    return object;
  }

  // Into the weapon slot, from where it comes into his hands.
  const ContainerItemEntity& Arm(EObjectType type) {
    // Goes into slot 0 of the equipment container, not the inventory. The steps after it give the
    // systems time to bring the weapon into his hands, and the returned item lets a test watch its
    // durability.
    const auto added = bags().AddItem(type, 1, 1, contexts().container().equipmentEntity()->uid().Value, 0);
    Step(5);
    return *GetEntityWithUid(contexts().containerItem(), added.CreateOrUpdateItemUid);
  }

  // With a body on "Ai", and a head at the height of the camera.
  Uid Dummy(float distance) {
    // A centre of 0.9 and a height of 1.8 stand the body on the ground. Body and head share the
    // camera's x of 0.5, and the head's 1.4 is the camera's height, so a level look meets them
    // without any swipe.
    SceneObject& body = player_.Block({0.5f, 0.9f, distance}, {0.8f, 1.8f, 0.8f}, Layers::Ai);
    player_.Block({0.5f, 1.4f, distance}, {0.7f, 0.7f, 0.7f}, Layers::ZombieHead)
        .SetParent(SceneObject::Create("Model", &body).Get());
    GameEntity& dummy = *CreateAi(game(), Db::Ai::EEnemyType::ZombieSimple, body.position());
    dummy.isAimable(true);
    // The view ties the body to the entity, and the repository entry below lets the entity be
    // found from the instance id of the body. Both are needed for a hit on the scene object to
    // reach the dummy.
    body.Add<Ecs::Views::Linkable::Impl::ObjectView>().Link(&dummy, game());
    Get<ILinkedEntityRepository>().Add(body.InstanceId(), &dummy);
    return dummy.uid().Value;
  }

  // The interact button, once he has had time to see what is before him.
  void Press() {
    // The target in focus is found while stepping, so a press made at once would act on what he
    // saw before.
    Step(5);
    contexts().input().CreateEntity()->isInteract(true);
    Step();
  }

  WalkingPlayer player_{*this};
};

TEST_F(Played, HeLooksDownAtAPlankAndTapsIt) {
  // The plank lies 1.25 below the camera and 2.5 ahead of it, out of his focus while he looks
  // level. That is why the first press picks up nothing.
  Place(Plank, {0.5f, 0.15f, 1}).isLoot(true);
  Press();
  EXPECT_EQ(Carried(Plank), 0);

  // Swipes until he looks about 49 degrees down, where the y of forward is -0.75. The limit of 30
  // keeps the test from hanging if the camera stops turning.
  for (int swipe = 0; swipe < 30 && player_.Camera().forward().y > -0.75f; ++swipe) {
    player_.Swipe({0, -40});
    Step(2);
  }
  Step(5);
  // The pixel is worked out after the camera has come to rest, as a later turn would put the plank
  // elsewhere on the screen. The point is 0.1 beside the plank's centre.
  const Vector3 pixel = player_.Camera().Get<engine::Camera>()->WorldToScreenPoint({0.6f, 0.15f, 1});
  player_.Tap({pixel.x, pixel.y});
  Step(2);
  EXPECT_EQ(Carried(Plank), 1);
  EXPECT_EQ(Count(GameMatcher::Loot()), 0u);
}

TEST_F(Played, HeTakesOutHisAxeFellsATreeAndGoesBackToHisWeapon) {
  const Uid bat = Arm(BaseballBat).uid().Value;
  bags().AddItem(Axe, 1, 1, Inventory(), {});
  GameEntity& tree = Place(Tree, {0.3f, 0, 0.8f});
  tree.AddOwner(Uid::Empty);
  tree.AddRespawnTime(600);
  // Two blows fell the tree, and each gives 2 wood: the count goes from 0 to 2 in the first round
  // and from 2 to 4 in the second.
  tree.ReplaceDurability(2);
  for (const int wood : {2, 4}) {
    Press();
    // At 0.2 seconds the swing has begun but the wood is not yet there. After 1.7 seconds in all
    // it is, and he is ready for the next press.
    Play(0.2);
    EXPECT_EQ(Carried(Wood), wood - 2) << "before the axe has come down";
    Play(1.5);
    EXPECT_EQ(Carried(Wood), wood);
  }
  EXPECT_TRUE(tree.isInvisible());
  // The axe was taken from the inventory for the work alone. The same bat, by its uid, must be
  // back in his hands.
  EXPECT_EQ(Player().itemInHands().ItemUid, bat);
}

TEST_F(Played, HeSearchesAContainerWhichThenOpensByItself) {
  GameEntity& chest = *CreateDropContainer(game(), {0.3f, 0.3f, 1}, {});
  // The search takes 1 second. At 0.8 no signal has come, at 1.2 there is exactly one, with no
  // second press in between.
  chest.AddInspectionTime(1);
  Press();
  Play(0.8);
  EXPECT_TRUE(Signals(SignalMatcher::SignalOpenDropContainer()).empty());
  Play(0.4);
  EXPECT_EQ(Signals(SignalMatcher::SignalOpenDropContainer()).size(), 1u);
}

TEST_F(Played, HeOpensADoorAndWalksThroughWhichIsHeard) {
  GameEntity& door = *game().CreateEntity();
  door.AddUid(UidGenerator::Next());
  door.AddObjectType(Door);
  door.AddIndex(0);
  door.AddPosition({-0.55f, 0, 1});
  door.isDoor(true);
  door.isInstantiate(true);
  Play(1);
  EXPECT_EQ(Count(GameMatcher::Noise()), 0u);
  // The stick stays held to the end of the test. The shut door stops him short of z = 1, and once
  // it opens he walks on without a new input.
  player_.HoldStick({0, 1});
  Play(1);
  EXPECT_LT(player_.Position().z, 1);

  Press();
  Play(2);
  EXPECT_TRUE(door.isOpened());
  EXPECT_GT(player_.Position().z, 3);
  EXPECT_GT(Count(GameMatcher::Noise()), 0u);
}

TEST_F(Played, ABlowLandsAtTheStrikeMomentAndNoOtherBeginsBeforeTheReloadHasEnded) {
  const ContainerItemEntity& bat = Arm(BaseballBat);
  const float asNew = bat.durability().Value;
  const Uid dummy = Dummy(2);
  const auto blows = Signals(SignalMatcher::SignalDamage());
  Press();
  // The press has been taken but the strike moment has not come, so there must be no damage yet.
  // Half a second later there is one blow, and it has cost the bat 1 durability.
  Step(2);
  EXPECT_TRUE(blows.empty());
  Play(0.5);
  ASSERT_EQ(blows.size(), 1u);
  EXPECT_EQ((*blows.begin())->signalDamage().Target, dummy);
  EXPECT_EQ(bat.durability().Value, asNew - 1);

  // This press falls into the reload and is lost, not stored: 2 seconds later the count is still
  // 1. The next press, with the reload over, brings the second blow.
  Press();
  Play(2);
  EXPECT_EQ(blows.size(), 1u);
  Press();
  Play(0.6);
  EXPECT_EQ(blows.size(), 2u);
}

TEST_F(Played, AShotFindsTheHeadOfAFarTargetAndItsTracerEnds) {
  Arm(DesertEagle);
  Dummy(25);
  const auto shots = Signals(SignalMatcher::SignalDamage());
  Press();
  // Stops at the frame of the shot, so that the tracer and the noises are counted while they still
  // exist. Without a shot it gives up after 6 frames and the next check fails.
  for (int frame = 0; frame < 6 && shots.empty(); ++frame) Step();
  ASSERT_EQ(shots.size(), 1u);
  // The least of its damage, times what the head takes, times a critical strike.
  EXPECT_GE((*shots.begin())->signalDamage().Damage, 70);
  EXPECT_EQ(Count(GameMatcher::Projectile()), 1u);
  EXPECT_EQ(Count(GameMatcher::Noise()), 2u);
  Play(3);
  EXPECT_EQ(Count(GameMatcher::Projectile()) + Count(GameMatcher::Noise()), 0u);
}

TEST_F(Played, HisGunRisesWhileATargetIsInFocusAndSinksFourSecondsAfterHeLooksAway) {
  const auto& poses = *Get<Db::Player::IRigSettingsBase>().TryGet(Ak47);
  const SceneObject& weapon = *player_.Body().FindByName("Weapon");
  Arm(Ak47);
  Dummy(10);
  // Half a second with the dummy in focus is enough for the gun to reach its aiming pose exactly.
  Play(0.5);
  EXPECT_EQ(weapon.localPosition(), poses.aimSettings.weaponPose.position);

  // Longer than the four seconds on purpose: while the target stays in focus the delay must not
  // run. It starts with the swipe, so the gun is still up at 3.9 seconds and fully down at 4.7.
  Play(5);
  player_.Swipe({500, 0});
  Play(3.9);
  EXPECT_EQ(weapon.localPosition(), poses.aimSettings.weaponPose.position);
  Play(0.8);
  EXPECT_EQ(weapon.localPosition(), poses.defaultSettings.weaponPose.position);
}

}  // namespace
