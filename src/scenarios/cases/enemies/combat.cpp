/*
 * Plays out encounters between the player and one enemy in a running game: being noticed, a shot,
 * a blow from stealth, getting up again, and death with loot. The classes swap tables in
 * SubstituteResources, then their routines load the game and place the enemy with
 * CreateEnemyAhead. The fighting cases call Equip before that, and turn the camera before
 * Interact, because the hit depends on where the camera looks. Expected numbers come from the
 * substituted tables and are compared with the enemy's entity in the attribute context, which is
 * found by uid.
 */
#include "actions/player_attack_service.h"
#include "core/db/tables/containers.h"
#include "core/db/tables/progression.h"
#include "core/db/tables/weapons.h"
#include "core/utils/scene/layers.h"
#include "engine/device/device.h"
#include "engine/physics/physics.h"
#include "engine/rendering/camera.h"
#include "game_model/generated/ai_wake_count_component.h"
#include "game_model/generated/enemy_type_component.h"
#include "game_model/generated/item_in_hands_component.h"
#include "game_model/generated/stealth_component.h"
#include "game_model/generated/uid_component.h"
#include "game_model/generated/weapon_component.h"
#include "presentation/camera_holders.h"
#include "scenarios/cases/belongings.h"
#include "scenarios/cases/enemies/ai_playable_test.h"
#include "scenarios/cases/skills/experience_bar.h"
#include "scenarios/cases/substitutes.h"
#include "scenarios/harness/pointer_events.h"
#include "survival/generated/attribute_context.h"
#include "survival/generated/experience_component.h"
#include "survival/generated/health_component.h"
#include "survival/generated/permanent_max_health_component.h"
#include "survival/generated/skill_context.h"
#include "types/numbers.h"
#include "ui/containers/views.h"

namespace Tests::Playable::Gameplay::Ai {
namespace {

using Db::EObjectType;
using Db::Weapons::EWeaponAttackType;
using Db::Weapons::WeaponVo;
using engine::While;

// Health is kept in the attribute context, not on the game entity; the shared uid joins the two.
// The result is dereferenced at once, so the enemy must have an entity there.
const AttributeEntity& AttributesOf(const GameEntity& enemy) {
  return *GetEntityWithUid(Contexts::sharedInstance().attribute(), enemy.uid().Value);
}

// The hands hold only the uid of an item, so a second lookup in the game context finds the weapon
// itself. Call it only after Equip, when something is in the hands.
const WeaponVo& WeaponOf(const GameEntity& player) {
  return *GetEntityWithUid(Contexts::sharedInstance().game(), player.itemInHands().ItemUid)->weapon().Value;
}

// At an enemy just ahead: the camera looks over the player's shoulder.
Routine Aim() {
  co_await GameplayUtils::FakeTouchDown(30);
  co_await GameplayUtils::FakeTouchLeft(200);
  co_await Seconds(1);
}

class AiReactToPlayerInRadiusPlayableTest final : public AAiPlayableTest {
 public:
  // The aggressive settings let an enemy notice a player who faces away from it, and the trees
  // keep the target once it is set, so the later checks can't miss it.
  void SubstituteResources() override {
    SubstituteGame(AggressiveZombies);
    SubstituteTrees();
  }

  Routine AiBecomeAggressiveIfSeePlayer_Test() {
    co_await GameplayUtils::Load();
    co_await Seconds(1);
    // The distance of -2 puts the enemy behind the player. Nothing is awaited between this line
    // and the check below, so the enemy is seen before it has had time to react.
    const GameEntity& enemy = CreateEnemyAhead(-2);
    Assert::IsFalse(enemy.hasTarget());
    co_await Seconds(2);

    auto hasTarget = AssertEntityMatch<GameEntity>("Entity has target");
    hasTarget.SetEntityFilter([](GameEntity* entity) { return entity->isAi() && entity->hasTarget(); });
    co_await hasTarget.Build();
    // The filter above accepts any AI entity with a target; this ties the result to the enemy
    // created here.
    Assert::IsTrue(enemy.hasTarget());
    co_await Seconds(1);
  }
};

class AiReceivingDamagePlayableTest final : public AAiPlayableTest {
 public:
  void SubstituteResources() override {
    SubstituteGame(DummyZombies);
    // The list is replaced as a whole, so the rifle is the only weapon in the table and its
    // numbers are known exactly.
    Substitute<Db::Weapons::IWeaponBase, Db::Weapons::Impls::WeaponBase>()->weapons = {Rifle()};
    SubstituteItems({{EObjectType::Ak47, 1}});
  }

  Routine AiReceiveDamage_Test() {
    co_await GameplayUtils::Load();
    co_await Equip(EObjectType::Ak47, /*secondsBeforeClosing=*/2);
    const GameEntity& enemy = CreateEnemyAhead(1.8f);
    co_await Aim();
    co_await GameplayUtils::Interact();

    auto isDamaged = AssertEntityMatch<GameEntity>("Is ai damaged");
    isDamaged.SetEntityFilter([](GameEntity* entity) { return entity->isAi() && entity->isInteracted(); });
    co_await isDamaged.SetCount(1).Build();
    // Runs with no wait after the match, because it casts its own ray from the camera, which must
    // still look at the part that was shot.
    CheckDamage(enemy);
    co_await Seconds(1);
  }

 private:
  static WeaponVo Rifle() {
    WeaponVo rifle;
    rifle.type = EObjectType::Ak47;
    rifle.AttackType = EWeaponAttackType::Range;
    // Equal ends leave no spread in the damage, which CheckDamage relies on.
    rifle.Damage = {5, 5};
    rifle.MaxAttackDistance = 200;
    rifle.ReloadTimeSec = 1;
    rifle.Count = 1;
    rifle.CriticalDamageMultiplier = 2;
    return rifle;
  }

  // Repeats the shot as a ray from the camera's position along its forward direction, and turns
  // the layer of the object it meets into a hitbox kind.
  static Db::Ai::EHitboxHitInfo HitboxInSight() {
    using namespace ::Utils::Layers;
    inject::Container& container = *DiUtils::Container();
    const engine::SceneObject& eye =
        container.Resolve<Game::Models::Camera::IPlayerCameraHolder>().GetCamera()->object();
    // Shifts bind tighter than |, so this sets one bit for each of the three layers and then
    // inverts them: the ray meets everything else. Without AiLayer in the mask, the enemy's
    // objects on that layer can't hide the hitboxes, which are told apart by layers of their own.
    const int layers = ~(1 << AiLayer() | 1 << PlayerLayer() | 1 << IgnoreRaycastLayer());
    const auto hit = engine::Device::Current().Part<engine::Physics>().Raycast(
        {eye.position(), eye.forward()}, 1000, layers, engine::Triggers::Ignored);
    if (!hit) throw types::Error("Raycast hit nothing");
    return container.Resolve<Game::Services::Attack::IPlayerAttackService>().HitboxInfoByLayer(
        hit->object().layer());
  }

  // Expects exactly one hit on an enemy at full health. With a multiplier of 1.25 and damage 5,
  // 6.25 is rounded to 6, so a maximum of 100 must leave 94.
  void CheckDamage(const GameEntity& enemy) const {
    const float multiplier = settings_->Get(enemy.enemyType().Value).GetDamageMultiplier(HitboxInSight());
    const MvUtils::Range damage = WeaponOf(PlayerEntity()).Damage;
    Assert::AreEqual(damage.min, damage.max);
    const auto expected = static_cast<float>(types::RoundToInt(multiplier * damage.min));
    const AttributeEntity& attributes = AttributesOf(enemy);
    Assert::AreEqual(attributes.permanentMaxHealth().Value - expected, attributes.health().Value);
  }
};

class AiStealthAttackPlayableTest final : public AAiPlayableTest {
 public:
  void SubstituteResources() override {
    SubstituteGame(AggressiveZombies);
    SubstituteWeapons();
    SubstituteTrees();
    SubstituteItems({{EObjectType::BaseballBat, 1}});
  }

  Routine AiReceivesStealthDamage_Test() {
    co_await GameplayUtils::Load();
    co_await Equip(EObjectType::BaseballBat);
    // Stealth is switched on before the enemy exists; otherwise the aggressive settings could give
    // it a target before the blow. The pointer-down handler is called directly, so no full press
    // takes place.
    engine::SceneObject* const button = TryFindObject("[InteractView] Button - StealthMode");
    Assert::IsNotNull(button);
    Utils::GameObjectExtensions::ExecutePointerDownHandler(*button);
    co_await Seconds(1);

    const GameEntity& enemy = CreateEnemyAhead(2);
    co_await Aim();
    // Still unnoticed after aiming, which is what makes the next blow a stealth one.
    Assert::IsFalse(enemy.hasTarget());
    co_await GameplayUtils::Interact();
    co_await Seconds(1);
    CheckStealthDamage(enemy);
    // Waits for as long as the enemy has no target: the blow must give the player away.
    co_await While([&enemy] { return !enemy.hasTarget(); });
    co_await Seconds(1);
  }

 private:
  static void CheckStealthDamage(const GameEntity& enemy) {
    const WeaponVo& weapon = WeaponOf(PlayerEntity());
    // The stealth value is a percentage on top of a base of 200: damage 10 with stealth 50 gives
    // 10 * 250 / 100 = 25, and stealth 0 would still double it.
    const auto expected = static_cast<float>(
        types::RoundToInt(weapon.Damage.min * (PlayerEntity().stealth().Value + 200) / 100));
    Assert::AreEqual(EWeaponAttackType::Melee, weapon.AttackType);
    // Guards the check itself: if the bonus added nothing, a plain hit would pass as a stealth
    // one. A critical probability of 0 below keeps chance out of the result.
    Assert::Less(weapon.Damage.min, expected);
    Assert::AreEqual(0.0f, weapon.CriticalStrikeProbability);
    const AttributeEntity& attributes = AttributesOf(enemy);
    Assert::AreWithin(attributes.permanentMaxHealth().Value - expected, attributes.health().Value, 1);
  }
};

class AiWakingPlayableTest final : public AAiPlayableTest {
 public:
  void SubstituteResources() override {
    SubstituteGame(DummyZombies);
    SubstituteWeapons();
    SubstituteItems({{EObjectType::Ak47, 1}});
  }

  Routine AiWakingAfterDeath_Test() {
    co_await GameplayUtils::Load();
    co_await Equip(EObjectType::Ak47);
    const GameEntity& enemy = CreateEnemyAhead(1.8f);
    co_await Aim();
    co_await GameplayUtils::Interact();
    co_await Seconds(1);
    // The first shot must only fell the enemy, leaving it in the fake-dead state from which it can
    // rise.
    Assert::IsTrue(enemy.isFakeDead());

    // Two waits follow the rise from start to end. The first ends only when the enemy is no longer
    // fake dead and is already waking; the second ends when waking is over. Waiting for the second
    // alone could pass at once, before the rise had begun.
    co_await While([&enemy] { return enemy.isFakeDead() || !enemy.isAiWaking(); });
    co_await While([&enemy] { return enemy.isAiWaking(); });
    // With the wake count at its maximum, no further rise is left, so the next shot has to kill
    // for good.
    Assert::AreEqual(settings_->Get(enemy.enemyType().Value).MaxWakeCount(),
                     static_cast<float>(enemy.aiWakeCount().Value));

    // Fired without aiming again, so the enemy must rise in the place where it fell.
    co_await GameplayUtils::Interact();
    co_await Seconds(1);
    Assert::IsTrue(enemy.isDead());
    Assert::AreEqual(0.0f, AttributesOf(enemy).health().Value);
    co_await Seconds(1);
  }
};

class AiDeathLootContainerPlayableTest final : public AAiPlayableTest {
 public:
  void SubstituteResources() override {
    using namespace Db::Player;
    SubstituteGame(DummyZombies);
    // Both experience tables are kept in fields, since CheckExperience derives the expected
    // reward, level and bar from them.
    byKillBase_ = SubstituteTable<IExperienceByKillBase, Impls::ExperienceByKillBase>(
        "BaseGameLoop/Experience/TestExperienceByKillBase");
    experienceLevelBase_ = SubstituteLevels();
    SubstituteWeapons();
    SubstituteTable<Db::DropContainer::IAiContainersBase, Db::DropContainer::Impls::AiContainersBase>(
        "BaseGameLoop/Ai/KillTest_AiContainersBase");
    SubstituteItems({{EObjectType::Ak47, 1}});
  }

  Routine AiDropsLootableContainerAfterDeath_Test() {
    co_await GameplayUtils::Load();
    const int startExperience = PlayerSkills().experience().Value;
    co_await Equip(EObjectType::Ak47);
    const GameEntity& enemy = CreateEnemyAhead(1.5f);
    // Does its own drag instead of calling Aim: 70 down rather than 30, for an enemy at 1.5 rather
    // than 1.8 or 2.
    co_await GameplayUtils::FakeTouchDown(70);
    co_await Seconds(0.5f);
    co_await GameplayUtils::FakeTouchLeft(200);
    co_await Seconds(1);
    co_await GameplayUtils::Interact();
    // A fixed wait, not a check of state, gives the enemy time to get up; the second shot must
    // come after that to kill it.
    co_await Seconds(7);
    co_await GameplayUtils::Interact();
    co_await Seconds(5);
    CheckExperience(enemy, startExperience);
    co_await Seconds(1);

    co_await GameplayUtils::InteractWithContainer();
    co_await Seconds(1);
    co_await AssertUiViewActive<Game::Ui::Container::InventoryView>();
    co_await AssertUiViewActive<Game::Ui::Container::DropContainer::DropContainerView>();
    // The same object is asked before and after TakeAll, so it has to follow the inventory as it
    // changes. It starts empty because the only starting item, the rifle, has been put on.
    const auto items = InventoryItems();
    Assert::IsTrue(items.empty());
    co_await Press("[DropContainer] Button - TakeAll");
    co_await Seconds(1);
    Assert::IsFalse(items.empty());
  }

 private:
  void CheckExperience(const GameEntity& enemy, int startExperience) const {
    const int experience = PlayerSkills().experience().Value;
    Assert::Less(startExperience, experience);
    // The total, not the gain, is compared with the reward, so the player has to start from 0
    // experience.
    Assert::AreEqual(byKillBase_->GetExperienceByEnemyKill(enemy.enemyType().Value)->SuddenExperience,
                     experience);
    const int level = experienceLevelBase_->GetLevelByExperience(experience);
    Assert::AreEqual(level, Skills::UiLevel());
    const int from = experienceLevelBase_->GetExperienceByLevel(level);
    const int to = experienceLevelBase_->GetExperienceByLevel(level + 1);
    // The share of the current level already covered: with bounds 100 and 300, an experience of
    // 150 gives 50 / 200 = 0.25. Without the casts, integer division would make it 0.
    Assert::AreEqual(static_cast<float>(experience - from) / static_cast<float>(to - from),
                     Skills::UiExperienceFillAmount());
  }

  std::shared_ptr<Db::Player::IExperienceByKillBase> byKillBase_;
  std::shared_ptr<Db::Player::IExperienceLevelBase> experienceLevelBase_;
};

// Checks nothing: it leaves a person with two guns before an enemy.
class NotTest_AiShootingPlayground final : public AAiPlayableTest {
 public:
  void SubstituteResources() override {
    SubstituteGame(AggressiveZombies);
    SubstituteWeapons();
    SubstituteItems({{EObjectType::Ak47, 1}, {EObjectType::Shotgun, 1}});
  }

  Routine Shooting_Range_For_Ai_Manual_Testing() {
    co_await GameplayUtils::Load();
    PlayerSkills().ReplaceExperience(1000);
    CreateEnemyAhead(5);
    // The condition is constant, so the routine never finishes by itself, which is why its CASE
    // sets isEndless.
    co_await While([] { return true; });
  }
};

CASE(AiReactToPlayerInRadiusPlayableTest, AiBecomeAggressiveIfSeePlayer_Test);
CASE(AiReceivingDamagePlayableTest, AiReceiveDamage_Test);
CASE(AiStealthAttackPlayableTest, AiReceivesStealthDamage_Test);
CASE(AiWakingPlayableTest, AiWakingAfterDeath_Test);
CASE(AiDeathLootContainerPlayableTest, AiDropsLootableContainerAfterDeath_Test, .isMarked = false);
CASE(NotTest_AiShootingPlayground, Shooting_Range_For_Ai_Manual_Testing, .isMarked = false,
     .isEndless = true);

}  // namespace
}  // namespace Tests::Playable::Gameplay::Ai
