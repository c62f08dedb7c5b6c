/*
 * Sends changes of the player's and his enemies' attributes as request entities and checks what
 * the frames leave in their bodies. A test sets parameters or settings, starts the rules, creates
 * requests and steps; the systems add the requests up, bound the result and consume them.
 * Parameters and omitted systems must be set before the start, because the start fills the body
 * from them. The later tests follow coins, healing and death, which rest on the same bodies and
 * the same frame.
 */
#include "actions/generated/action_context.h"
#include "actions/generated/set_enemy_as_drop_container_component.h"
#include "core/signals/game.h"
#include "game_model/generated/coins_component.h"
#include "game_model/generated/fake_death_timer_component.h"
#include "game_model/generated/game_entity.h"
#include "survival/coin_purse.h"
#include "survival/generated/attribute_action_context.h"
#include "survival_test.h"

namespace {

using namespace Ecs::AttributeAction::AttributeActionExtensions;
using namespace Survival;
using AttributesTest = SurvivalTest;
using Change = void (*)(AttributeActionContext&, Uid, float);

// The four pools start at 100 in value and in both maxima, while oxygen takes its value and active
// maximum from the parameters and armour starts with no room at all.
TEST_F(AttributesTest, ANewPlayerStartsFull) {
  Parameters().initialCoins = 3;
  Parameters().initialOxygen = 80;
  Start();
  for (const Attribute* attribute : {&Health, &Hunger, &Thirst, &Stamina}) {
    EXPECT_EQ(Of(attribute->value), 100);
    EXPECT_EQ(Of(attribute->activeMax), 100);
    EXPECT_EQ(Of(attribute->permanentMax), 100);
  }
  EXPECT_EQ(Of(Oxygen.value), 80);
  EXPECT_EQ(Of(Oxygen.activeMax), 80);
  EXPECT_EQ(Of(Armor.activeMax), 0);
  EXPECT_EQ(Body().coins().Value, 3);
}

// The body is loaded between composing and starting, so the start has to adopt it instead of
// making a second one. The 130 health is cut to the maximum of 100, and the 20 stamina is within
// bounds and stays.
TEST_F(AttributesTest, ALoadedPlayerKeepsHisValuesWithinTheirBounds) {
  Compose();
  LoadBody(130, 20, 0);
  Body().ReplaceOxygen(0);
  Start();
  EXPECT_EQ(&BodyOf(Player()), &Body());
  EXPECT_EQ(Of(Health.value), 100);
  EXPECT_EQ(Of(Stamina.value), 20);
  EXPECT_EQ(Body().coins().Value, 7);
  // The start itself only bounds the values; the buff that follows from them is checked a frame
  // later.
  Step();
  EXPECT_TRUE(HasBuff("Starving"));
  EXPECT_FALSE(HasBuff("Drowning")) << "He comes back ashore";
}

// The exhaustion system can lower the active maximum of health after a loss, which would move the
// bound of 90 that this test relies on, so it is left out.
TEST_F(AttributesTest, RequestsAreSummedBeforeTheyAreBounded) {
  LeaveOut("HealthExhaustionByDamageSystem");
  LeaveOut("PlayerIncreaseStaminaRegSpeedByThirstSystem");
  Start();
  const std::pair<Change, const Attribute*> kinds[] = {{ChangeHealth, &Health}, {ChangeHunger, &Hunger},
                                                       {ChangeThirst, &Thirst}, {ChangeStamina, &Stamina},
                                                       {ChangeOxygen, &Oxygen}, {ChangeStrength, &Strength},
                                                       {ChangeArmor, &Armor}};
  // From 80, the requests of +30 and -36 give 74. If each were bounded in turn, 110 would first be
  // cut to 90 and the result would be 54. The +500 then shows the upper bound.
  for (const auto& [change, attribute] : kinds) {
    attribute->activeMax.Replace(Body(), 90);
    attribute->value.Replace(Body(), 80);
    change(Changes(), PlayerUid(), 30);
    change(Changes(), PlayerUid(), -36);
    Step();
    EXPECT_EQ(Of(attribute->value), 74);
    change(Changes(), PlayerUid(), 500);
    Step();
    EXPECT_EQ(Of(attribute->value), 90);
  }
  // The lower bound is 0. A request for a Uid that nobody has, and one for an enemy's hunger, must
  // also be gone after the frame, or they would pile up in the context.
  ChangeOxygen(Changes(), PlayerUid(), -500);
  ChangeHealth(Changes(), Uid(999), -1);
  ChangeHunger(Changes(), UidOf(MakeEnemy()), -1);
  Step();
  EXPECT_EQ(Of(Oxygen.value), 0);
  EXPECT_EQ(Changes().count(), 0u);
}

// The thirst floor is set here as a share of the permanent maximum: 0.25 of 100 gives 25.
TEST_F(AttributesTest, AnActiveMaximumStaysBetweenItsFloorAndThePermanentOneAndCutsTheValue) {
  Settings().exhaustionSettings.thirstExhaustion.minActiveMaxThirst.fromPermanentMaxThreshold = 0.25f;
  Start();
  const std::tuple<Change, const Attribute*, float> kinds[] = {
      {ChangeActiveMaxHealth, &Health, 90},    {ChangeActiveMaxHunger, &Hunger, 90},
      {ChangeActiveMaxThirst, &Thirst, 25},    {ChangeActiveMaxStamina, &Stamina, 50},
      {ChangeActiveMaxStrength, &Strength, 0}, {ChangeActiveMaxArmor, &Armor, 0}};
  for (const auto& [change, attribute, floor] : kinds) {
    attribute->permanentMax.Replace(Body(), 100);
    attribute->value.Replace(Body(), 100);
    // Lowering the active maximum pulls the value down with it. Raising it again stops at the
    // permanent 100 and gives nothing back, so the value stays at the floor.
    change(Changes(), PlayerUid(), -500);
    Step();
    EXPECT_FLOAT_EQ(Of(attribute->activeMax), floor);
    change(Changes(), PlayerUid(), 500);
    Step();
    EXPECT_EQ(Of(attribute->activeMax), 100);
    EXPECT_FLOAT_EQ(Of(attribute->value), floor);
  }
}

// The enemy has 3 armour and 50 health. The hit of 10 costs 7, the hit of 1 costs 0 instead of
// healing 2, and the healing of 2 is untouched by armour, which leaves 45. The player's maximum
// loses half of the 12 damage, not half of the net 8, and ends at 94.
TEST_F(AttributesTest, ArmourWeakensHitsWithoutHealingAndOnlyThePlayerIsExhaustedByThem) {
  Settings().exhaustionSettings.healthExhaustion.activeMaxHealthDecreaseByDamageMultiplier = 0.5f;
  Start();
  const GameEntity& enemy = MakeEnemy(3);
  ChangeHealth(Changes(), UidOf(enemy), -10);
  ChangeHealth(Changes(), UidOf(enemy), -1);
  ChangeHealth(Changes(), UidOf(enemy), 2);
  ChangeHealth(Changes(), PlayerUid(), -12);
  ChangeHealth(Changes(), PlayerUid(), 4);
  Step();
  EXPECT_EQ(Health.value.Of(BodyOf(enemy)), 45);
  EXPECT_EQ(Health.activeMax.Of(BodyOf(enemy)), 50);
  EXPECT_EQ(Of(Health.value), 92);
  EXPECT_EQ(Of(Health.activeMax), 94);
}

// The loop tries both signs, since healing could revive the value and damage could still lower the
// active maximum.
TEST_F(AttributesTest, TheDeadNeitherHealNorExhaust) {
  Start();
  Body().ReplaceHealth(0);
  Player().isPlayerDead(true);
  for (const float change : {10, -10}) {
    ChangeHealth(Changes(), PlayerUid(), change);
    Step();
    EXPECT_EQ(Of(Health.value), 0);
    EXPECT_EQ(Of(Health.activeMax), 100);
  }
}

// The balance stops at 0 because 5 - 7 is negative, yet the signal carries the whole requested -7
// and the source of the first request.
TEST_F(AttributesTest, CoinsChangeOnceAFrameUnderTheFirstSource) {
  Parameters().initialCoins = 5;
  Start();
  const auto& signals = Record<Game::Signals::SignalChangeVirtualCurrencyBalance>();
  const auto change = [&](const char* source, int delta) {
    Changes().CreateEntity()->AddChangeCoins({source, {}}, PlayerUid(), delta);
  };
  change("A", -3);
  change("B", -4);
  Step();
  EXPECT_EQ(Body().coins().Value, 0);
  ASSERT_EQ(signals.size(), 1u);
  EXPECT_EQ(signals[0].Currency, "Coins");
  EXPECT_EQ(signals[0].Delta, -7);
  EXPECT_EQ(signals[0].Source.Name, "A");

  // Two requests of this size do not fit into an int together, so the sum has to saturate instead
  // of wrapping round to a negative balance.
  change("A", INT32_MAX);
  change("A", INT32_MAX);
  Step();
  EXPECT_EQ(Body().coins().Value, INT32_MAX);
}

// Payments reserve their coins at once, while credits count only after the frame. Of 5 coins, 3
// are paid and 2 remain to spend; the extra argument of 1 makes up the coin missing for 3. The
// step then settles 5 - 3 + 10 = 12.
TEST_F(AttributesTest, APurchaseLeavesTheNextOneOfItsFrameOnlyWhatRemains) {
  Parameters().initialCoins = 5;
  Start();
  auto& purse = Get<CoinPurse>();
  purse.Credit(10, {"Waits", {}});
  EXPECT_FALSE(purse.CanPay(6));
  purse.Pay(3, {"First", {}});
  EXPECT_TRUE(purse.CanPay(2));
  EXPECT_FALSE(purse.CanPay(3));
  EXPECT_TRUE(purse.CanPay(3, 1));
  Step();
  EXPECT_EQ(Body().coins().Value, 12);
}

// Half a point a second turns 39.5 into 40 after one second, which still counts as near death, and
// into 41 after two more, which does not.
TEST_F(AttributesTest, VitalityHealsEverySecondAndLittleHealthIsNearDeath) {
  Parameters().initialVitality = 0.5f;
  Start();
  Body().ReplaceHealth(39.5f);
  PlayExactly(1);
  EXPECT_EQ(Of(Health.value), 40);
  EXPECT_TRUE(Player().isNearDeath());
  PlayExactly(2);
  EXPECT_EQ(Of(Health.value), 41);
  EXPECT_FALSE(Player().isNearDeath());
}

TEST_F(AttributesTest, AnEnemyFakesDeathWhileItHasLivesThenDiesAndLeavesLootOnce) {
  Start();
  GameEntity& enemy = MakeEnemy();
  const auto leaveHealth = [&](float health) {
    BodyOf(enemy).ReplaceHealth(health);
    Step();
  };
  leaveHealth(0.6f);
  EXPECT_FALSE(enemy.isFakeDead());
  leaveHealth(0.5f);
  EXPECT_TRUE(enemy.isFakeDead());
  EXPECT_EQ(enemy.fakeDeathTimer().RemainedTimeS, 10);

  // Health of 0 does not kill while the enemy is still faking death. With the same wake count it
  // does once that flag is taken away.
  enemy.ReplaceAiWakeCount(1);
  leaveHealth(0);
  EXPECT_FALSE(enemy.isDead());
  EXPECT_EQ(contexts().action().count(), 0u);

  // The second frame at 0 health must not ask for another loot container, hence the exact count of
  // one request.
  enemy.isFakeDead(false);
  leaveHealth(0);
  leaveHealth(0);
  EXPECT_TRUE(enemy.isDead());
  ASSERT_EQ(contexts().action().count(), 1u);
  EXPECT_EQ(contexts().action().entities().First()->setEnemyAsDropContainer().EnemyUid, UidOf(enemy));
}

}  // namespace
