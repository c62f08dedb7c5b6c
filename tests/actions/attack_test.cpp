/*
 * Checks what an attack leads to: requests for damage, wear of the weapon, signals, marks on the
 * crosshair, noise and tracers. The fixture gives the player a weapon whose figures a test can
 * change, sets up an enemy made of a body and a hitbox, and replaces chance with loaded dice.
 * Strike starts the attack, steps the game once and hands back the damage requested. The last test
 * needs none of this and drives an AttackState by itself.
 */
#include "actions/attack/attack_state.h"
#include "actions/attack/weapon_service.h"
#include "ai/generated/body_parts_action_context.h"
#include "ai/generated/body_parts_action_matcher.h"
#include "ai/generated/change_legs_health_component.h"
#include "core/db/items/weapons.h"
#include "core/utils/scene/layers.h"
#include "engine/animation/animator.h"
#include "engine/device/device.h"
#include "game_model/generated/death_time_component.h"
#include "game_model/generated/durability_component.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/item_in_hands_component.h"
#include "game_model/generated/weapon_component.h"
#include "interaction_test.h"
#include "inventory/container_entities.h"
#include "inventory/generated/container_context.h"
#include "loaded_dice.h"
#include "survival/generated/attribute_action_context.h"
#include "survival/generated/attribute_action_matcher.h"
#include "survival/generated/change_health_component.h"
#include "ui/generated/signal_context.h"
#include "ui/generated/signal_damage_component.h"
#include "ui/generated/signal_matcher.h"
#include "world/game_entities.h"

namespace {

namespace Layers = Utils::Layers;
using enum EObjectType;
using Texts = std::vector<std::string>;
using Damages = std::vector<std::pair<Uid, float>>;

class Attacking : public InteractionTest {
 protected:
  Attacking() { Fake<MvUtils::RandomProvider::IRandomProvider>(dice_); }

  // Deals 10, and three times that when critical, which it never is by chance. Tests change figures_.
  GameEntity& Wield(EObjectType type) {
    weapon_ = &Hold(type);
    // The figures are copied out and the weapon is then pointed at the copy. A test can thus
    // change figures_ at any time, with effect on the next strike, while the original figures stay
    // as they were.
    figures_ = *weapon_->weapon().Value;
    // Equal bounds make the damage the same whatever the dice say.
    figures_.Damage = {10, 10};
    figures_.CriticalDamageMultiplier = 3;
    figures_.CriticalStrikeProbability = 0;
    weapon_->ReplaceWeapon(&figures_);
    return *weapon_;
  }

  // A body on "Ai" at its root, and within it a single hitbox two levels below. Its head takes twice the
  // damage, its hands 0.6 and its legs 0.7.
  GameEntity& Enemy(const Vector3& center) {
    SceneObject& body = Cube(center, Layers::Ai);
    // The hitbox lies 0.1 farther from the player than the body, so a shot meets the body first
    // and has to go on through it.
    hitbox_ =
        &Cube(center + Vector3{0, 0, 0.1f}, Layers::ZombieTorso, SceneObject::Create("Model", &body).Get());
    GameEntity& enemy = EntityOf(body);
    enemy.isAi(true);
    enemy.isAimable(true);
    enemy.AddEnemyType(Db::Ai::EEnemyType::ZombieSimple);
    return enemy;
  }

  // What it takes from whom.
  Damages Strike() {
    Player().isPlayerExecuteAttack(true);
    Step();
    Damages damages;
    for (auto* request : All(contexts().attributeAction(), AttributeActionMatcher::ChangeHealth())) {
      damages.emplace_back(request->changeHealth().Target, -request->changeHealth().Delta);
      // The requests are removed once read, so the next strike reports only its own. The sign is
      // turned round above, so that damage reads as a positive number.
      request->Destroy();
    }
    return damages;
  }
  static Damages Dealt(const GameEntity& target, float damage) { return {{UidOf(target), damage}}; }
  float Durability() const { return weapon_->durability().Value; }

  LoadedDice dice_;
  Db::Weapons::WeaponVo figures_;
  GameEntity* weapon_ = nullptr;
  SceneObject* hitbox_ = nullptr;
};

TEST_F(Attacking, BeginsWithAReloadThatTheOfferShowsAndOnlyABlowWithASwing) {
  for (const EObjectType type : {Ak47, BaseballBat}) {
    GameEntity& weapon = Wield(type);
    // Half of the durability is what the offers below show as 0.5.
    weapon.ReplaceDurability(Durability() / 2);
    Step();
    EXPECT_EQ(Offer(), InfoOf(InteractType::Weapon, WeaponInteractParameters(0, type, 0.5f)));
    Command().AddAttack(UidOf(weapon));
    Step(2);
    EXPECT_EQ(Offer(), InfoOf(InteractType::Weapon, WeaponInteractParameters(1, type, 0.5f)));
    EXPECT_EQ(Player().isMeleeAttacking(), type == BaseballBat);
  }
}

TEST_F(Attacking, ABlowWearsTheWeaponOnlyWhenItStrikesATarget) {
  Wield(BaseballBat);
  const float asNew = Durability();
  // A cube reaches 0.5 from its centre towards the player, so this one begins 0.1 beyond the
  // weapon's reach.
  GameEntity& enemy = Enemy({0, 0, figures_.MaxAttackDistance + 0.6f});
  EXPECT_EQ(Strike(), Damages{});
  ViewOf(enemy).position({0, 0, 3});
  // Now the enemy is near enough but cannot be aimed at, which must prevent the hit just as
  // distance does.
  enemy.isAimable(false);
  EXPECT_EQ(Strike(), Damages{});
  EXPECT_EQ(Durability(), asNew);

  enemy.isAimable(true);
  crosshair_.clear();
  EXPECT_EQ(Strike(), Dealt(enemy, 10));
  EXPECT_EQ(Durability(), asNew - 1);
  EXPECT_EQ(crosshair_, Texts{"hit"});
  const auto signals = All(contexts().signal(), SignalMatcher::SignalDamage());
  ASSERT_EQ(signals.size(), 1u);
  const auto& [attacker, target, direction, damage] = signals[0]->signalDamage();
  EXPECT_EQ(attacker, PlayerUid());
  EXPECT_EQ(target, UidOf(enemy));
  EXPECT_EQ(direction, Vector3::Forward);
  EXPECT_EQ(damage, 10);
}

TEST_F(Attacking, SneakingUpMultipliesABlowWhichIsRoundedToEven) {
  Wield(BaseballBat);
  figures_.Damage = {5, 5};
  GameEntity& enemy = Enemy({0, 0, 3});
  Player().isStealthMode(true);
  Player().ReplaceStealth(50);
  // The expected 12 is 12.5 rounded to the even neighbour; rounding halves up would give 13. Once
  // the enemy has the player as its target, the same blow deals its plain 5.
  EXPECT_EQ(Strike(), Dealt(enemy, 12));
  enemy.AddTarget(PlayerUid());
  EXPECT_EQ(Strike(), Dealt(enemy, 5));
}

TEST_F(Attacking, AMeleeWeaponWithSeveralShotsIsAMistake) {
  Wield(BaseballBat);
  figures_.Count = 2;
  Strike();
  const Texts errors = TakeErrors();
  ASSERT_EQ(errors.size(), 1u);
  EXPECT_PRED_FORMAT2(testing::IsSubstring, "melee should have one shot info", errors[0]);
}

TEST_F(Attacking, NothingComesOfItOnceAToolHasTakenTheWeaponsPlace) {
  Enemy({0, 0, 3});
  Hold(Axe);
  EXPECT_EQ(Strike(), Damages{});
  // The flag must be cleared even though no blow was struck, or the request to attack would stay
  // pending.
  EXPECT_FALSE(Player().isPlayerExecuteAttack());
}

// The plain damage is 10. A critical hit on the torso gives 10 x 3 = 30, the hand 10 x 0.6 = 6 and
// a critical hit on the leg 10 x 0.7 x 3 = 21. The head gives 10 x 2 x 3 = 60 even at a chance of
// 0, so a hit there counts as critical without a roll.
TEST_F(Attacking, AShotPassesTheBodyAndFindsItsPartByTheLayer) {
  const struct {
    const char* layer;
    float criticalChance, damage;
  } cases[] = {{Layers::ZombieTorso, 0, 10}, {Layers::ZombieTorso, 1, 30}, {Layers::ZombieHead, 0, 60},
               {Layers::ZombieHead, 1, 60},  {Layers::ZombieHand, 0, 6},   {Layers::Default, 0, 10},
               {Layers::ZombieLeg, 1, 21}};
  Wield(Ak47);
  const GameEntity& enemy = Enemy({0, 0, 10});
  // Stands in the line of fire on the player's own layer, and must not stop the shots.
  Cube({0, 0, 2}, Layers::Player);
  for (const auto& [layer, criticalChance, damage] : cases) {
    hitbox_->layer(engine::Layers::Index(layer));
    figures_.CriticalStrikeProbability = criticalChance;
    EXPECT_EQ(Strike(), Dealt(enemy, damage)) << layer;
  }
  const auto legs = All(contexts().bodyPartsAction(), BodyPartsActionMatcher::ChangeLegsHealth());
  // Seven shots leave a single request, from the one that struck the leg. Strike does not clear
  // requests of this kind, so those of all the shots would still be here.
  ASSERT_EQ(legs.size(), 1u);
  EXPECT_FLOAT_EQ(legs[0]->changeLegsHealth().Delta, -21);
  for (const std::string& shown : crosshair_) EXPECT_EQ(shown, "shoot") << "hitboxes carry no hash";
}

TEST_F(Attacking, AShotAtAConstructionDealsItsPlainDamageWhereverItsColliderIs) {
  Wield(Ak47);
  figures_.CriticalStrikeProbability = 1;
  GameEntity& wall = Thing(Workbench, {0, 0, 10});
  wall.isAimable(true);
  // The critical chance is 1, yet the damage stays at 10 and is not tripled.
  EXPECT_EQ(Strike(), Dealt(wall, 10));
  EXPECT_EQ(crosshair_, (Texts{"hit", "shoot"}));
  // This collider is a child of the wall and nearer to the player. A hit on it must still be
  // charged to the wall itself.
  Cube({0, 0, 8}, Layers::Default, SceneObject::Create("Model", &ViewOf(wall)).Get());
  EXPECT_EQ(Strike(), Dealt(wall, 10));
}

TEST_F(Attacking, AllPelletsCountForTheFirstEnemyAndCostOnePoint) {
  Wield(Shotgun);
  const float asNew = Durability();
  figures_.Count = 3;
  figures_.Spread = 30;
  figures_.Damage = {10, 20};
  Enemy({-2, 0, 10});
  const GameEntity& right = Enemy({2, 0, 10});
  // Sideways, up and damage: into the sky, to the right, to the left.
  dice_.shares = {0.5f, 1, 1, 1, 0.5f, 0, 0, 0.5f, 0.5f};
  // Each pellet uses three of the shares. The first flies off and adds nothing, the second rolls 0
  // for a damage of 10, and the third rolls 0.5 for 15. All 25 go to the enemy on the right
  // because it was hit first, though the third pellet struck the other.
  EXPECT_EQ(Strike(), Dealt(right, 25));
  EXPECT_EQ(Durability(), asNew - 1);
}

TEST_F(Attacking, EveryShotIsHeardAndOnlyAFarHitHasATracer) {
  const auto count = [&](const ecs::Matcher<GameEntity>& kind) { return All(game(), kind).size(); };
  Wield(Ak47);
  Strike();
  // The near face of this wall is 15 away. Neither this shot nor the one before it, which had no
  // wall to hit, may leave a tracer, but both make a noise.
  SceneObject& wall = Cube({0, 0, 15.5f}, Layers::Default);
  Strike();
  EXPECT_EQ(count(GameMatcher::Noise()), 2u);
  EXPECT_EQ(count(GameMatcher::Projectile()), 0u);
  EXPECT_FALSE(Player().isPlayerShot());

  wall.position({0, 0, 40.5f});
  Strike();
  ASSERT_EQ(count(GameMatcher::Projectile()), 1u);
  const GameEntity& tracer = *All(game(), GameMatcher::Projectile())[0];
  EXPECT_NEAR(tracer.deathTime().Value, engine::Device::Current().clock().realtimeSinceStartup() + 0.2, 1e-3);
  EXPECT_EQ(GetPosition(tracer), (Vector3{1, 0, 0}));
  // The tracer starts at 1, 0, 0 and heads for the point of impact at 0, 0, 40, the near face of
  // the wall. The difference of the two is the direction expected here.
  EXPECT_EQ(ViewOf(tracer).forward(), (Vector3{-1, 0, 40}).Normalized());
}

TEST_F(Attacking, TheEquippedWeaponReturnsToTheHandsOnceNothingIsOnOffer) {
  ContainerItemEntity& bat = Give(BaseballBat);
  bat.ReplaceIndex(0);
  bat.ReplaceInContainer(UidOf(*contexts().container().equipmentEntity()));
  Step(2);
  const Uid axe = UidOf(Hold(Axe));
  // The tree gives the axe something to work on, which keeps it in the hands until the player
  // looks away.
  Thing(Tree).isResource(true);
  Step(3);
  EXPECT_EQ(Player().itemInHands().ItemUid, axe);
  LookAway();
  Step();
  EXPECT_EQ(Player().itemInHands().ItemUid, UidOf(bat));
}

TEST_F(Attacking, AnAttackStateTellsOfItsMomentUnlessItIsLeftBefore) {
  auto& animator = camera_->Add<engine::Animator>();
  const engine::StateInfo swing{.name = "Swing", .length = 2, .speed = 1};
  std::string told;
  Game::Services::Attack::AttackState state;
  state.DoAfter(
      0.25f, [&] { told += "attack "; }, [&] { told += "exit "; });
  // The moment is a share of the clip: 0.25 of 2 seconds is 0.5 seconds. Leaving after 0.4
  // therefore tells only of the exit, and leaving after 0.6 tells of both. The second played after
  // each exit shows that no attack follows late.
  for (const double seconds : {0.4, 0.6}) {
    state.OnStateEnter(animator, swing);
    Play(seconds);
    state.OnStateExit(animator, swing);
    Play(1);
  }
  EXPECT_EQ(told, "exit attack exit ");
}

}  // namespace
