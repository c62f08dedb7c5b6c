// The rules of a fight, with the real models, rays and animations, on the open ground of the test location.

#include "actions/generated/action_context.h"
#include "ai/generated/ai_hitboxes_component.h"
#include "ai/generated/body_parts_context.h"
#include "ai/generated/legs_health_component.h"
#include "core/db/items/weapons.h"
#include "core/db/tables/enemies.h"
#include "core/find_entities.h"
#include "engine/animation/animator.h"
#include "engine/content/resources.h"
#include "engine/physics/colliders.h"
#include "engine/rendering/camera_rig.h"
#include "game_model/generated/ai_aggressive_radius_center_component.h"
#include "game_model/generated/ai_aggressive_radius_component.h"
#include "game_model/generated/ai_passive_radius.h"
#include "game_model/generated/enemy_count_component.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/item_in_hands_component.h"
#include "game_model/generated/model_view_component.h"
#include "game_model/generated/speed_component.h"
#include "game_model/generated/transform_component.h"
#include "game_model/generated/uid_component.h"
#include "game_model/generated/weapon_component.h"
#include "played_game.h"
#include "presentation/camera_holders.h"
#include "presentation/model_view.h"
#include "scenarios/doubles/services.h"
#include "scenarios/doubles/tables.h"
#include "survival/attribute_requests.h"
#include "survival/generated/attribute_action_context.h"
#include "survival/generated/attribute_context.h"
#include "survival/generated/health_component.h"
#include "world/game_entities.h"

namespace {

using Db::Ai::EEnemyType;
using Db::Ai::Attack::AiAttackData;
using DiUtil::Test::Extensions::ResourceSubstitute;
using engine::HumanBone;
using types::Vector3;

// The enemies have health 100 and legs of 30, walk at 3, at 2 near death, and 2.5 slower when crippled. The
// player holds a rifle that deals 10, and three times that when critical, which it never is by chance.
class AFight : public PlayedGame {
 protected:
  // The order matters: the device must be on before settings can be loaded from its resources, and
  // the substitutes must be in place before the game finishes loading and resolves them.
  void SetUp() override {
    namespace Mock = Tests::Helpers::Mock;
    SwitchOn();
    ResourceSubstitute::AddSubstitute<IGameSceneNameProvider>(
        std::make_shared<Mock::GameSceneNameProvider>());
    ResourceSubstitute::AddSubstitute<Db::Ai::IZombieSettingsBase>(
        device_->resources().Load<Db::Ai::Impl::ZombieSettingsBase>(
            "BaseGameLoop/Ai/AggressiveZombieSettingsBase"));
    ResourceSubstitute::AddSubstitute<Db::Receipts::IDefaultItemsBase>(
        std::make_shared<Mock::DefaultItemBase>(
            std::vector<Db::Receipts::ItemVo>{{Db::EObjectType::Ak47, 1}}));
    FinishLoading();
    Play(1);

    PutOn(Db::EObjectType::Ak47);
    GameEntity& rifle = *GetEntityWithUid(World(), Player().itemInHands().ItemUid);
    // A copy, so the changes stay out of the weapon's own data. The entity is then pointed at the
    // copy, and a test that later assigns to rifle_ changes the next shot without replacing the
    // component.
    rifle_ = *rifle.weapon().Value;
    // Equal bounds leave nothing to chance, and without spread the shot goes where the player
    // looks.
    rifle_.Damage = {10, 10};
    rifle_.Spread = 0;
    rifle_.CriticalDamageMultiplier = 3;
    rifle_.CriticalStrikeProbability = 0;
    rifle.ReplaceWeapon(&rifle_);
  }

  // Without a tree, so it does only what the test makes it do. It faces along the z axis.
  GameEntity& Puppet(const Vector3& fromPlayer) {
    // The tree arrives some steps after the enemy is created, so the loop waits for it; removing
    // it earlier would leave it to appear later and take control.
    GameEntity& enemy = *CreateAi(World(), EEnemyType::ZombieSimple, PlayerPosition() + fromPlayer);
    while (!enemy.hasBTree()) device_->Step();
    return Stilled(enemy);
  }
  GameEntity& Stilled(GameEntity& enemy) {
    // The tree goes first, since it could set the target and the position anew. Both may be
    // absent, hence the checks.
    enemy.RemoveBTree();
    if (enemy.hasTarget()) enemy.RemoveTarget();
    if (enemy.hasAiDesiredPosition()) enemy.RemoveAiDesiredPosition();
    Play(0.2);
    return enemy;
  }

  // The damage that it did.
  float Shoot(const GameEntity& enemy, HumanBone bone) {
    // The result is the loss of health, so it includes whatever the body part and a critical
    // strike make of the rifle's 10.
    const float before = HealthOf(enemy);
    Aim(BoneOf(enemy, bone).Get<engine::Collider>()->bounds().center);
    Press("Button - Interact");
    Play(0.3);
    return before - HealthOf(enemy);
  }
  // Finer than Face, which leaves a degree.
  void Aim(const Vector3& point) {
    // Looks a little aside first, so that the second turn reaches the point from the same side,
    // wherever the player looked before.
    Face(point + Vector3{0.3f, 0.3f, 0});
    Face(point);
  }

  void Hurt(const GameEntity& character, float damage) {
    // Asks for a change of health by uid, past the rifle and the hitboxes, so neither body part
    // nor critical strike alters the amount. The time played lets the request take effect.
    Ecs::AttributeAction::ChangeHealth(All().attributeAction(), character.uid().Value, -damage);
    Play(0.2);
  }

  static Contexts& All() { return Contexts::sharedInstance(); }
  // A character is spread over several contexts: its health is on an attribute entity and its legs
  // and hitboxes on a body parts entity, joined to the game entity by the same uid.
  static AttributeEntity& RecordOf(const GameEntity& character) {
    return *GetEntityWithUid(All().attribute(), character.uid().Value);
  }
  static float HealthOf(const GameEntity& character) { return RecordOf(character).health().Value; }
  static BodyPartsEntity& BodyOf(const GameEntity& enemy) {
    return *GetEntityWithUid(All().bodyParts(), enemy.uid().Value);
  }
  static engine::SceneObject& BoneOf(const GameEntity& enemy, HumanBone bone) {
    return *enemy.modelView().Value->Animator()->GetBone(bone);
  }
  static long EnabledHitboxes(const GameEntity& enemy) {
    return std::ranges::count_if(BodyOf(enemy).aiHitboxes().Value, [](auto& box) { return box->enabled(); });
  }

  Db::Weapons::WeaponVo rifle_;
};

// With a base of 10, the spine takes it whole, the upper leg 0.6 of it and the lower leg 0.8. The
// head takes 60, which is 10 tripled as critical and then doubled. Together that is 84 of 100, so
// the enemy lives through all four shots.
TEST_F(AFight, AShotDealsByTheBodyPartAndOnlyOneBelowTheKneeHarmsTheLegs) {
  const GameEntity& enemy = Puppet({0, 0, 2});
  EXPECT_EQ(Shoot(enemy, HumanBone::Spine), 10);
  // Always critical.
  EXPECT_EQ(Shoot(enemy, HumanBone::Head), 60);
  EXPECT_EQ(Shoot(enemy, HumanBone::RightUpperLeg), 6);
  EXPECT_EQ(BodyOf(enemy).legsHealth().Value, 30);
  EXPECT_EQ(Shoot(enemy, HumanBone::RightLowerLeg), 8);
  // The 8 that the lower leg took came off the legs as well, 30 - 8 = 22, while the upper leg's 6
  // left them alone.
  EXPECT_EQ(BodyOf(enemy).legsHealth().Value, 22);
  EXPECT_TRUE(BodyOf(enemy).isLegsDamaged());
}

TEST_F(AFight, CrippledLegsSlowAnEnemyAndHealOnlyWhileItHasNoTarget) {
  GameEntity& enemy = Puppet({0, 0, 2});
  enemy.AddTarget(Player().uid().Value);
  // At the lower leg this makes 50 * 0.8 = 40, more than the legs' 30, so they must stop at 0. The
  // enemy keeps 60 health and walks at 3 - 2.5 = 0.5.
  rifle_.Damage = {50, 50};
  Shoot(enemy, HumanBone::RightLowerLeg);
  Play(6);
  EXPECT_EQ(BodyOf(enemy).legsHealth().Value, 0);
  EXPECT_EQ(enemy.speed().Value, 0.5f);
  // Now it is near death, and 2 - 2.5 would give a speed of -0.5.
  Hurt(enemy, 30);
  EXPECT_EQ(enemy.speed().Value, 0) << "Not backwards";

  enemy.RemoveTarget();
  // Healing comes whole after about 5 seconds without a target: not yet at 4.8, done at 5.1. The 6
  // seconds played before, with a target, counted for nothing.
  Play(4.8);
  EXPECT_TRUE(BodyOf(enemy).isLegsDamaged());
  Play(0.3);
  EXPECT_FALSE(BodyOf(enemy).isLegsDamaged());
  EXPECT_EQ(BodyOf(enemy).legsHealth().Value, 30);
  EXPECT_EQ(enemy.speed().Value, 2);
}

TEST_F(AFight, ABlowDealsWholeDamageWithinItsReachAndAngle) {
  struct Blow {
    const char* name;
    Vector3 enemyFromPlayer;
    float damage, criticalChance, dealt;
  };
  // Halves round to the even number, so 2.5 deals 2 and 3.5 deals 4, but a critical 2.5 is doubled
  // before rounding and deals 5. The reach of 2 is measured with some width added: 2.6 still hits,
  // 3.2 does not. The blow from the side is only about 1.6 away, yet some 50 degrees off the z
  // axis, beyond the 45 allowed.
  const Blow blows[] = {
      {"a half, down to even", {0, 0, -1.5f}, 2.5f, 0, 2},
      {"a half, up to even", {0, 0, -1.5f}, 3.5f, 0, 4},
      {"critical", {0, 0, -1.5f}, 2.5f, 1, 5},
      {"touching him", {0, 0, -0.6f}, 3, 0, 3},
      {"by its own width", {0, 0, -2.6f}, 3, 0, 3},
      {"too far", {0, 0, -3.2f}, 3, 0, 0},
      {"beside it", {1.2f, 0, -1}, 3, 0, 0},
  };
  AiAttackData attack{.attackType = Db::Ai::Attack::EAttackType::First,
                      .MaxDistance = 2,
                      .AttackHitAngle = 45,
                      .CriticalDamageMultiplier = 2,
                      .Damage = {}};
  for (const Blow& blow : blows) {
    attack.Damage = {blow.damage, blow.damage};
    attack.CriticalStrikeProbability = blow.criticalChance;
    // Out of its sight, so that it has not turned or begun an attack of its own.
    GameEntity& enemy = Puppet({0, 0, 40});
    enemy.ReplacePosition(PlayerPosition() + blow.enemyFromPlayer);
    enemy.ReplaceAiCurrentAttackData(&attack);
    // Each round starts from the same health, well above the hardest blow.
    RecordOf(Player()).ReplaceHealth(50);

    // A blow at nobody does not keep it from the next one.
    enemy.isAiAttacking(true);
    Play(0.1);
    enemy.AddTarget(Player().uid().Value);
    // Raised again, now with a target: this blow must land although the one before found nobody.
    enemy.isAiAttacking(true);
    Play(0.1);
    EXPECT_NEAR(50 - HealthOf(Player()), blow.dealt, 0.1)
        << blow.name << ", but for what he regains meanwhile";
    // Gone before the next round, so that one blow at a time is measured.
    enemy.isDestroyed(true);
  }
}

TEST_F(AFight, ABlowAtAConstructionNeedsNoAimAndIsNeverCritical) {
  const AiAttackData attack{.attackType = Db::Ai::Attack::EAttackType::Second,
                            .ConstructionMultiplier = 2,
                            .CriticalDamageMultiplier = 10,
                            .AttackCooldown = 1,
                            .CriticalStrikeProbability = 1,
                            .Damage = {4, 4}};
  // The wall's health is on the game entity itself, not on an attribute entity as a character's
  // is.
  GameEntity& wall = *CreateWithUid(World());
  wall.AddHealth(20);
  GameEntity& enemy = Puppet({0, 0, 40});
  enemy.AddTarget(wall.uid().Value);
  enemy.AddAiCurrentAttackData(&attack);
  enemy.isAiAttacking(true);
  Play(0.9);
  // 4 * 2 = 8 off 20; a critical blow would have dealt ten times as much, although its chance is
  // 1. The enemy stands far from the player and was never turned to the wall.
  EXPECT_EQ(wall.health().Value, 12);
  EXPECT_TRUE(enemy.hasAiSecondAttackCooldown());
  EXPECT_FALSE(enemy.hasAiFirstAttackCooldown());
  // Brings the time since the blow to 1.1 seconds, past the cooldown of 1. Only the cooldown of
  // the attack's own type was started.
  Play(0.2);
  EXPECT_FALSE(enemy.hasAiSecondAttackCooldown());
}

TEST_F(AFight, AnEnemyLivesItsFirstPhaseTwiceAndCannotBeHitWhileItLies) {
  GameEntity& enemy = Puppet({0, 0, 2});
  // What the enemy has after each rising: first its full 100 and its usual speed of 3, then 60 and
  // a faster 4. The third deadly wound, after the loop, is final.
  for (const auto& [health, speed] : {std::pair{100.f, 3.f}, {60.f, 4.f}}) {
    // Set anew in each round, since falling takes the target away, as checked below.
    enemy.ReplaceTarget(Player().uid().Value);
    Hurt(enemy, 1000);
    ASSERT_TRUE(enemy.isFakeDead());
    EXPECT_EQ(EnabledHitboxes(enemy), 0);
    Play(3.1);
    EXPECT_TRUE(enemy.isAiWaking());
    EXPECT_EQ(enemy.speed().Value, 0);
    EXPECT_FALSE(enemy.hasTarget());
    // The hitboxes return only once it has stood up; they are off both while it lies and while it
    // wakes.
    Play(2);
    EXPECT_EQ(EnabledHitboxes(enemy), 14);
    EXPECT_EQ(HealthOf(enemy), health);
    EXPECT_EQ(enemy.speed().Value, speed);
  }
  Hurt(enemy, 1000);
  EXPECT_TRUE(enemy.isDead());
  EXPECT_EQ(EnabledHitboxes(enemy), 0);
}

TEST_F(AFight, AnEnemyThatTheSettingsLackIsToldOnceAndTheOthersCome) {
  CreateAi(World(), static_cast<EEnemyType>(99), PlayerPosition());
  const GameEntity& next =
      *CreateAi(World(), EEnemyType::ZombieSimple, PlayerPosition() + Vector3{0, 0, -15});
  Play(0.5);
  EXPECT_TRUE(next.hasTarget());
  // Takes the troubles out of the log while comparing them. Half a second has passed, so a message
  // repeated at each step would show up here.
  EXPECT_THAT(std::exchange(log_.troubles, {}),
              testing::ElementsAre("[ZombieSettingsBase] Cannot find settings for enemy type: 99"));
}

TEST_F(AFight, AnEnemyThatGetsUpBeginsNoBlow) {
  // Keeps its tree, unlike a puppet, because its own decision to strike is what is tested.
  GameEntity& enemy = *CreateAi(World(), EEnemyType::ZombieSimple, PlayerPosition() + Vector3{0, 0, -1.5f});
  Play(0.3);
  Hurt(enemy, 1000);
  Play(3.3);
  // A target within reach is already there, so only the waking holds the blow back; a second later
  // it has begun.
  EXPECT_TRUE(enemy.isAiWaking() && enemy.hasTarget());
  EXPECT_FALSE(enemy.hasAiAttack());
  Play(1);
  EXPECT_TRUE(enemy.hasAiAttack());
}

TEST_F(AFight, StealthShrinksTheCirclesAndWoundsWidenThemAtItsNextChange) {
  const GameEntity& enemy = Puppet({0, 0, 40});
  // Replacing stealth counts as a change even when the value is the same, which the second call
  // with 60 relies on.
  const auto radiusAt = [&](float stealth) {
    Player().ReplaceStealth(stealth);
    Play(0.1);
    return enemy.aiPassiveRadius().Value;
  };
  EXPECT_EQ(radiusAt(120), 0);
  EXPECT_FLOAT_EQ(radiusAt(60), 8);
  Hurt(enemy, 1);
  // The wound alone changes nothing yet. The next change of stealth brings 18 in place of 8, and
  // the aggressive circle, half as wide, lies 8 ahead of the enemy along the z axis it faces.
  EXPECT_FLOAT_EQ(enemy.aiPassiveRadius().Value, 8);
  EXPECT_FLOAT_EQ(radiusAt(60), 18);
  EXPECT_FLOAT_EQ(enemy.aiAggressiveRadius().Value, 9);
  EXPECT_NEAR(enemy.aiAggressiveRadiusCenter().Value.z, GetPosition(enemy).z + 8, 0.01f);
}

TEST_F(AFight, AnEnemyStandsStillBehindAWindowAndInAPauseAndGoesOnAfterIt) {
  GameEntity& enemy = Puppet({0, 0, -15});
  // Given directly, since without a tree nobody else would send it walking. From 15 away it walks
  // for about 2.2 seconds in each round, some 13 in all at a speed of 3, so it does not arrive
  // before the last check.
  enemy.AddAiDesiredPosition(PlayerPosition());
  for (const char* window : {"Inventory", "Button - Menu"}) {
    Play(1);
    Press(window);
    Play(0.2);
    // The rules see nothing of a walk in a pause.
    const engine::SceneObject& body = *enemy.transform().Value;
    const Vector3 stopped = body.position();
    Play(2);
    EXPECT_EQ(body.position(), stopped) << window;
    Press("Button - Close");
    Play(1);
    // A second at speed 3 is enough for more than 2, and the walk towards the player raises z.
    EXPECT_GT(body.position().z, stopped.z + 2) << window;
  }
}

TEST_F(AFight, AnEnemyBeginsNoBlowBehindAWindow) {
  CreateAi(World(), EEnemyType::ZombieSimple, PlayerPosition() + Vector3{0, 0, -1.5f});
  Play(2);
  Press("Button - Craft");
  Play(1);  // a blow that has begun lands
  // Read only after the blow that had begun has landed. From here on his health may rise by itself
  // but must not fall.
  const float health = HealthOf(Player());
  EXPECT_LT(health, 100);
  Play(5);
  EXPECT_GE(HealthOf(Player()), health);
}

TEST_F(AFight, AnEnemyDecidesNothingFarBeyondTheCamerasSight) {
  engine::VirtualCamera& camera =
      *GameScene().Resolve<Game::Models::Camera::IPlayerCameraHolder>().GameVirtualCamera();
  const Vector3 place = PlayerPosition() + Vector3{0, 0, -15};
  const float distance = Distance(camera.object().position(), place);
  // The two planes bracket the limit: a place 3.2 beyond the far plane is ignored, one 2.8 beyond
  // it is not, so the margin is about 3.
  camera.farClipPlane(distance - 3.2f);
  Play(0.1);
  const GameEntity& enemy = *CreateAi(World(), EEnemyType::ZombieSimple, place);
  Play(0.5);
  EXPECT_FALSE(enemy.hasTarget());
  camera.farClipPlane(distance - 2.8f);
  Play(0.1);
  EXPECT_TRUE(enemy.hasTarget());
}

TEST_F(AFight, AfterAReviveTheEnemiesAreNewAndWholeHoweverTheOldOnesEnded) {
  GameEntity& location = *World().GetGroup(GameMatcher::EnemyCount()).entities().First();
  location.ReplaceSpawnEnemyPoints({{EEnemyType::ZombieSimple, {0, 0, 40}}});
  const auto& enemies = World().GetGroup(GameMatcher::Ai());

  // Often enough for views and models to come round again.
  for (int revive = 0; revive < 3; ++revive) {
    All().action().CreateEntity()->AddRevive(/*newFull=*/true);
    Play(0.3);
    // The same five enemies and 35 left in each round show that a revive starts the count over.
    // The test must stop here if they are fewer, as the first three are reached by index below.
    ASSERT_EQ(enemies.size(), 5u);
    EXPECT_EQ(location.enemyCount().Value, 35);

    std::vector<GameEntity*> fallen;
    // The group follows the world, so the loop walks over a copy while the enemies change.
    for (GameEntity* enemy : ecs::Copy(enemies)) {
      Stilled(*enemy).ReplacePosition(PlayerPosition() + Vector3{0, 0, 2});
      Play(0.1);
      EXPECT_EQ(EnabledHitboxes(*enemy), 14);
      // A model used again must not have gathered a second collider on the bone.
      EXPECT_EQ(BoneOf(*enemy, HumanBone::Spine).GetAll<engine::Collider>().size(), 1u);
      EXPECT_EQ(Shoot(*enemy, HumanBone::Spine), 10);
      // Out of the line of fire, so the next one is hit and not this one.
      enemy->ReplacePosition({0, 0, 40});
      fallen.push_back(enemy);
    }

    // One is getting up, one is dead, and the others only pretend.
    Hurt(*fallen[0], 1000);
    Play(2.2);
    // Both risings count as used, so the next deadly wound kills it. The first enemy has meanwhile
    // had about 3.2 seconds, with the four wounds that follow, and is waking.
    fallen[1]->ReplaceAiWakeCount(2);
    for (std::size_t i = 1; i < fallen.size(); ++i) Hurt(*fallen[i], 1000);
    ASSERT_TRUE(fallen[0]->isAiWaking() && fallen[1]->isDead() && fallen[2]->isFakeDead());
  }
}

}  // namespace
