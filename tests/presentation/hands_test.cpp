/*
 * Follows items in the player's hands from a flag on an entity, through the animation, to the
 * command that lands in the action context. The tests have the player hold something, raise a flag
 * such as isInteracting, step frames, and then count commands or read the rig. Counts add up over
 * a test, because no command is consumed.
 */
#include "actions/generated/action_matcher.h"
#include "game_model/generated/link_component.h"
#include "player_test.h"
#include "presentation/player/item_in_hand.h"
#include "presentation/player/player_view.h"

namespace {

using namespace Ecs::Views::Linkable::Impl::Player;
using Db::EObjectType;
using EquipItem::ItemInHand;

// No rule takes the commands here, so they stay to be counted.
class Hands : public PlayerTest {
 protected:
  void SetUp() override { player_.Start(); }

  std::size_t Effects() { return action().GetGroup(ActionMatcher::InteractedWithItem()).size(); }
  std::size_t Attacks() { return action().GetGroup(ActionMatcher::Attack()).size(); }

  // Compares with the count at the start, so earlier effects don't matter. Without an effect it
  // gives up after 60 frames and returns their length instead of failing.
  double SecondsToEffect() {
    const std::size_t before = Effects();
    int frames = 0;
    for (; Effects() == before && frames < 60; ++frames) Step();
    return frames * FrameSeconds;
  }

  static ItemInHand& ViewOf(const GameEntity& item) { return *item.link().View.As<ItemInHand>(); }
  Rigging::ModelRigBehaviour& Rig() { return *player_.Body().Get<Rigging::ModelRigBehaviour>(); }
  const Db::Player::RigVo& RigOf(EObjectType type) {
    return *Get<Db::Player::IRigSettingsBase>().TryGet(type);
  }
};

TEST_F(Hands, AToolTakesEffectOnceWhenTheAnimationStrikes) {
  GameEntity& axe = player_.Hold(EObjectType::Axe);
  EXPECT_TRUE(ViewOf(axe).object().IsChildOf(player_.Body()));
  for (std::size_t blows = 1; blows <= 2; ++blows) {
    axe.isInteracting(true);
    EXPECT_NEAR(SecondsToEffect(), 0.42, 0.06);
    Play(1);
    EXPECT_EQ(Effects(), blows);
  }
  EXPECT_EQ(Heard("TreeChop"), 2);
  EXPECT_EQ(Attacks(), 0u);
  EXPECT_FALSE(Player().isPlayerExecuteAttack());
}

TEST_F(Hands, AMeleeBlowLandsWhenTheAnimationStrikesUnlessTheHandsAreEmpty) {
  player_.Hold(EObjectType::BaseballBat).isInteracting(true);
  Play(1);
  EXPECT_EQ(Attacks(), 1u);
  EXPECT_EQ(Effects(), 0u) << "until the rules begin the swing";

  // The item's own flag only asked for an attack; the swing starts with this one, which the test
  // sets in place of the rules.
  Player().isMeleeAttacking(true);
  EXPECT_NEAR(SecondsToEffect(), 0.35, 0.1);
  EXPECT_TRUE(Player().isPlayerExecuteAttack());
  Play(1);

  Player().isMeleeAttacking(true);
  Step(3);
  // Three frames are well short of the strike at about 0.35 seconds, so the blow is still pending
  // when the hands are emptied.
  Player().RemoveItemInHands();
  Play(1);
  EXPECT_EQ(Effects(), 1u);
  EXPECT_TRUE(player_.Animator().IsInState("Carry"));
}

TEST_F(Hands, AShotFollowsTheLastPullAndEndsWithTheWeapon) {
  GameEntity& gun = player_.Hold(EObjectType::Ak47);
  gun.isInteracting(true);
  Step(2);
  // This pull comes before the first one has taken effect and starts the wait again. The count of
  // 1 at the end covers both pulls, and also the third, which is lost with the gun.
  gun.isInteracting(true);
  Step();
  EXPECT_NEAR(SecondsToEffect(), 0.1, 0.01);
  EXPECT_FALSE(ViewOf(gun).FxMuzzleFlareFX->HasStopped());
  EXPECT_TRUE(Player().isPlayerExecuteAttack());

  gun.isInteracting(true);
  Step();
  gun.isDestroyed(true);
  Play(1);
  EXPECT_EQ(Effects(), 1u);
}

TEST_F(Hands, EveryToolAndWeaponHasItsViewButASecondOfAKindIsNotAttached) {
  using enum EObjectType;
  for (const EObjectType type : {Axe, Pickaxe, IronHatchet, BaseballBat, WoodenSpear, StoneSpear, Claws,
                                 FightingAxe, DesertEagle, Shotgun, Ak47}) {
    ItemInHand& view = ViewOf(player_.Hold(type));
    EXPECT_EQ(view.type, type);
    EXPECT_EQ(view.object().parent(), Rig().weaponEffector.Get());
    view.OnUseToolEvent();  // its sound exists
  }
  // The first Ak47 was the last item of the loop and still hangs on the effector, so this one
  // stays without a parent.
  EXPECT_EQ(ViewOf(player_.Hold(Ak47)).object().parent(), nullptr);
}

TEST_F(Hands, AGunIsAimedWithTheCameraForFourSecondsAfterItsLastUse) {
  const auto& record = RigOf(EObjectType::Ak47);
  GameEntity& gun = player_.Hold(EObjectType::Ak47);
  const engine::SceneObject& weapon = *Rig().weaponEffector;
  EXPECT_EQ(weapon.localPosition(), record.defaultSettings.weaponPose.position);
  EXPECT_EQ(Rig().leftGrip->localPosition(), record.leftGrip.position);
  EXPECT_EQ(Rig().followHand->weight(), 0);

  player_.Swipe({0, -500});
  Player().ReplaceTarget(Uid::Empty);
  Play(3);
  gun.isInteracting(true);
  // At 3.9 seconds the gun is still aimed; 0.8 more pass the four seconds and leave 0.7 for
  // lowering it.
  Play(3.9);
  EXPECT_EQ(weapon.localPosition(), record.aimSettings.weaponPose.position);
  EXPECT_NEAR(weapon.localRotation().ToEuler().x, 47, 3);
  EXPECT_NEAR(Rig().headEffector->localRotation().ToEuler().x, 25, 0.1);

  Play(0.8);
  EXPECT_EQ(weapon.localPosition(), record.defaultSettings.weaponPose.position);
  EXPECT_EQ(weapon.localRotation(), types::Quaternion::FromEuler(record.defaultSettings.weaponPose.rotation));
}

TEST_F(Hands, AMeleeWeaponFollowsTheHandEvenWhenTakenWhileAGunWasRising) {
  const auto armWeight = [&] {
    return player_.Body().FindByName("Right Arm Rig")->Get<engine::RigPart>()->weight();
  };
  player_.Hold(EObjectType::Ak47).isInteracting(true);
  Step(2);
  // Interrupts the gun two frames into its rise. The bat must end at full follow weight with no
  // offset of its own, however far the gun had come.
  player_.Hold(EObjectType::BaseballBat).isInteracting(true);
  Play(1);
  EXPECT_EQ(Rig().followHand->weight(), 1);
  EXPECT_EQ(Rig().weaponEffector->localPosition(), types::Vector3::Zero);
  EXPECT_EQ(Rig().CurrentSettings(), &RigOf(EObjectType::BaseballBat).defaultSettings);
  EXPECT_EQ(armWeight(), 1);

  player_.Hold(EObjectType::Axe);
  EXPECT_EQ(armWeight(), 0) << "a tool has no record";
}

}  // namespace
