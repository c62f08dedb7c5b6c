/*
 * Plays the survival systems frame by frame and compares the player's attributes and live buffs
 * with worked-out figures. A test that alters a setting, leaves a system out or fakes a table does
 * so before Start, and only then puts values on the body or reports deeds, which the next frames
 * work off. Where the figures depend on exact time, PlayExactly supplies it. The last test runs no
 * frames and checks the shipped tables themselves, because buffs are told apart by name.
 */
#include <algorithm>

#include "core/db/tables/equipment_buffs.h"
#include "core/db/tables/objects.h"
#include "game_model/generated/game_entity.h"
#include "inventory/generated/container_item_context.h"
#include "survival/deed_reports.h"
#include "survival/generated/player_action_context.h"
#include "survival_test.h"

namespace {

using namespace Ecs::AttributeAction::AttributeActionExtensions;
using namespace Ecs::PlayerAction::PlayerActionExtensions;
using namespace Survival;
using Db::EObjectType;
using SurvivalRulesTest = SurvivalTest;

TEST_F(SurvivalRulesTest, BuffsFollowTheirThresholdsWhichCountAsInside) {
  // Half of a permanent maximum of 100 puts the limit of HungryFromWounds at 50, the figure in the
  // table below.
  Settings().healthSettings.decreaseHungerBuff.healthFromPermanentMaxThreshold = 0.5f;
  Start();
  Step();
  // The matcher wants exactly these eight, so a buff too many fails as surely as one that is
  // absent.
  EXPECT_THAT(Buffs(), testing::UnorderedElementsAre("GettingHungry", "GettingThirsty", "WellFed",
                                                     "Refreshed", "Tiring", "CatchingBreath",
                                                     "HungerExhaustion", "ThirstExhaustion"));
  // The inside value is the limit itself and the outside value lies just past it. For the two
  // Getting rules that is zero, where Starving and DyingOfThirst take over.
  const struct {
    const char* buff;
    const Attribute& attribute;
    float inside, outside;
  } rules[] = {
      {"HungryFromWounds", Health, 50, 51}, {"ThirstyFromWounds", Health, 30, 31},
      {"Starving", Hunger, 0, 0.1f},        {"GettingHungry", Hunger, 0.1f, 0},
      {"WellFed", Hunger, 80, 79},          {"WeakFromHunger", Hunger, 10, 11},
      {"DyingOfThirst", Thirst, 0, 0.1f},   {"GettingThirsty", Thirst, 0.1f, 0},
      {"Parched", Thirst, 30, 31},          {"Refreshed", Thirst, 80, 79},
      {"Drowning", Oxygen, 0, 0.1f},
  };
  for (const auto& rule : rules) {
    // Each rule is entered, kept and left again. Starving runs through 0.1, 0, 0 and 0.1 and must
    // be live 0, 1, 1 and 0 times; the repeated value shows that staying inside adds no second
    // buff.
    for (const float value : {rule.outside, rule.inside, rule.inside, rule.outside}) {
      rule.attribute.value.Replace(Body(), value);
      Step(2);
      // The comparison gives true or false, which counts here as 1 or 0. Both sides come from the
      // same table entry, so comparing floats exactly is sound.
      EXPECT_EQ(std::ranges::count(Buffs(), rule.buff), value == rule.inside) << rule.buff << " at " << value;
    }
  }

  // A health of 1 is well inside the limit of 50, but it is the enemy's. With the player back at
  // 100 the buff must not appear.
  BodyOf(MakeEnemy()).ReplaceHealth(1);
  Body().ReplaceHealth(100);
  Step(2);
  EXPECT_FALSE(HasBuff("HungryFromWounds"));
}

TEST_F(SurvivalRulesTest, HungerThirstAndTheMaximaDrainAndAnEmptyStomachCostsHealth) {
  // Damage then leaves the active maximum of health alone, and the 98 at the end is the loss from
  // hunger and nothing else.
  Settings().exhaustionSettings.healthExhaustion.activeMaxHealthDecreaseByDamageMultiplier = 0;
  Start();
  // This is 241 frames, one more than the 240 of a whole minute. Hunger loses 3 in that time and
  // thirst 5.
  PlayExactly(60.25);
  EXPECT_EQ(Of(Hunger.value), 97);
  EXPECT_EQ(Of(Thirst.value), 95);
  for (const Attribute* attribute : {&Hunger, &Thirst, &Stamina})
    EXPECT_FLOAT_EQ(Of(attribute->activeMax), 99.8f);

  Body().ReplaceHunger(0);
  // Eleven seconds on an empty stomach cost 2 health, counted from 100.
  PlayExactly(11);
  EXPECT_EQ(Of(Health.value), 98);
}

TEST_F(SurvivalRulesTest, StaminaComesBackAsThirstAllowsAndRestsAtZero) {
  Start();
  // Stamina is set to 10 before each measurement, so that two gains start from the same figure and
  // stay far from the maximum.
  const auto gainInASecond = [&] {
    Body().ReplaceStamina(10);
    PlayExactly(1);
    return Of(Stamina.value) - 10;
  };
  PlayExactly(0.5);
  EXPECT_FLOAT_EQ(gainInASecond(), 5);
  // A thirst of 20 is below the 80 of Refreshed and inside the 30 of Parched. The gain falls from
  // 5 to 3 a second, and the second played first keeps the change itself out of the measurement.
  Body().ReplaceThirst(20);
  PlayExactly(1);
  EXPECT_FLOAT_EQ(gainInASecond(), 3);

  // Far more is taken than there is, and the value must stop at 0. The rest outlasts the first 5
  // seconds and is over within 7.
  ChangeStamina(Changes(), PlayerUid(), -500);
  PlayExactly(5);  // in which the ticks that change nothing must not begin the rest anew
  EXPECT_EQ(Of(Stamina.value), 0);
  EXPECT_TRUE(HasBuff("OutOfBreath"));
  PlayExactly(2);
  EXPECT_FALSE(HasBuff("OutOfBreath"));
  EXPECT_GT(Of(Stamina.value), 0);
}

TEST_F(SurvivalRulesTest, OxygenFallsOnlyDeepEnoughAndWithAView) {
  Start();
  PlayExactly(0.5);
  // This is deep enough, but without a link to a view the oxygen must stay at 100.
  Player().AddInWater(1.5f);
  PlayExactly(2);
  EXPECT_EQ(Of(Oxygen.value), 100);
  // The component alone is what counts; the view in it may be null. From here 10 seconds take 40,
  // which is 4 a second.
  Player().AddLink(nullptr);
  PlayExactly(10);
  EXPECT_EQ(Of(Oxygen.value), 60);
  // A depth of 1.4 is already too shallow, so a second gives 25 back and 60 becomes 85.
  Player().ReplaceInWater(1.4f);
  PlayExactly(1);
  EXPECT_EQ(Of(Oxygen.value), 85);
  // The depth would make oxygen fall again, but a dead player gets it back. Another 25 would make
  // 110, so the value is held at 100.
  Player().ReplaceInWater(1.5f);
  Player().isPlayerDead(true);
  PlayExactly(1);
  EXPECT_EQ(Of(Oxygen.value), 100);
}

TEST_F(SurvivalRulesTest, TheFirstDeedOfEachSecondIsCharged) {
  // Without these two systems stamina is not restored, and the figures below show only what deeds
  // cost.
  LeaveOut("InitializePlayerStaminaRegBuffsSystem");
  LeaveOut("PlayerIncreaseStaminaRegSpeedByThirstSystem");
  Start();
  PlayerActionContext& deeds = contexts().playerAction();
  // Twelve frames of 0.26 seconds make 3.12 seconds with 24 deeds, two in each frame. All of them
  // together take just 0.03 from the active maximum, since the later deeds of a second are free.
  for (int frame = 0; frame < 12; ++frame) {
    CreateMove(deeds);
    CreateSwim(deeds);
    StepBy(0.26);
  }
  EXPECT_NEAR(Of(Stamina.activeMax), 99.97f, 1e-4);
  EXPECT_NEAR(Of(Stamina.value), 93.99f, 1e-4);
  // Reports are used up whether they were charged or not, otherwise a free one would be charged in
  // a later second.
  EXPECT_EQ(deeds.count(), 0u);

  PlayExactly(1);
  // The search comes first and takes the charge of this second. It costs no stamina, and the swim
  // behind it goes free, so the value stays at 93.99.
  CreateContainerSearch(deeds);
  CreateSwim(deeds);
  Step();
  EXPECT_NEAR(Of(Stamina.value), 93.99f, 1e-4);
}

TEST_F(SurvivalRulesTest, CraftingExhaustsAndCollectingDoesNot) {
  // This is a loss of 2 from a maximum of 100 for each craft, so two planks bring hunger's active
  // maximum to 96.
  Settings().exhaustionSettings.hungerExhaustion.craftExhaustion.attributeFromPermanentMaxThreshold = -0.02f;
  Start();
  CreateCraftItem(contexts().playerAction(), EObjectType::Plank);
  CreateCraftItem(contexts().playerAction(), EObjectType::Plank);
  CreateCollectItem(contexts().playerAction(), Uid::Empty);
  Step();
  EXPECT_EQ(Of(Hunger.activeMax), 96);
  EXPECT_FLOAT_EQ(Of(Thirst.activeMax), 99.6f);
  EXPECT_EQ(Of(Stamina.activeMax), 100);
}

TEST_F(SurvivalRulesTest, FoodGivesItsEffectsButNotTheNegligibleOnes) {
  struct Food final : Db::Objects::IConsumableObjectsBase {
    // The kind is ignored, so whatever is eaten has the same effects.
    const Db::Objects::Vo::ConsumableObjectVo& GetConsumable(EObjectType) const override { return effects; }
    Db::Objects::Vo::ConsumableObjectVo effects;
  };
  const auto food = std::make_shared<Food>();
  // An effect of 0.1 is too small to be applied, while the -0.25 of thirst is large enough and
  // goes through with its sign.
  food->effects.Health = 0.1f;
  food->effects.Hunger = 20;
  food->effects.Thirst = -0.25f;
  food->effects.Stamina = 5;
  Fake<Db::Objects::IConsumableObjectsBase>(food);
  Start();
  // Halfway up there is room for a gain and for a loss, so no limit can hide an effect.
  for (const Figure* figure :
       {&Health.value, &Hunger.value, &Thirst.value, &Stamina.value, &Stamina.activeMax}) {
    figure->Replace(Body(), 50);
  }
  ContainerItemEntity* const apple = contexts().containerItem().CreateEntity();
  apple->AddUid(Uid(500));
  apple->AddObjectType(EObjectType::Apple);
  CreateConsumeFood(contexts().playerAction(), Uid(500));
  // No item has this id. Its report must give nothing, or hunger would reach 90 instead of 70.
  CreateConsumeFood(contexts().playerAction(), Uid(501));
  Step();
  EXPECT_EQ(Of(Health.value), 50);
  EXPECT_EQ(Of(Hunger.value), 70);
  EXPECT_EQ(Of(Thirst.value), 49.75f);
  // The 5 of stamina goes to the active maximum, which rises to 55, and not to the current value.
  EXPECT_EQ(Of(Stamina.value), 50);
  EXPECT_EQ(Of(Stamina.activeMax), 55);
}

// A name is live once, so rules that shared one would switch each other off. And a tool stays equipped when
// it leaves the hands, so its buffs would never end.
TEST_F(SurvivalRulesTest, TheShippedBuffsHaveNamesOfTheirOwnAndNoToolHasOne) {
  const auto& health = Settings().healthSettings;
  const auto& stamina = Settings().staminaSettings;
  const auto& hunger = Settings().hungerSettings;
  const auto& thirst = Settings().thirstSettings;
  // This list is kept by hand, so a buff added to the settings is compared with the others only
  // once its name is entered here.
  std::vector<std::string> names{health.decreaseHungerBuff.buff.buffName,
                                 health.decreaseThirstBuff.buff.buffName,
                                 stamina.decreaseStaminaActiveMaxBuff.buffName,
                                 stamina.restoreStaminaCurrentFromActiveMaxBuff.buffName,
                                 stamina.stopStaminaRegWhenZero.buffName,
                                 hunger.decreaseHungerActiveMaxBuff.buffName,
                                 hunger.decreaseHungerBuff.buffName,
                                 hunger.increaseHealthBuff.increaseBuff.buffName,
                                 hunger.stopStaminaRegBuff.buffName,
                                 hunger.decreaseHealthWhenZeroHungerBuff.buffName,
                                 thirst.decreaseThirstActiveMaxBuff.buffName,
                                 thirst.decreaseThirstBuff.buffName,
                                 thirst.increaseStaminaRegSpeedBuff.buffName,
                                 thirst.decreaseStaminaRegSpeedBuff.buffName,
                                 thirst.decreaseHealthWhenZeroThirstBuff.buffName,
                                 Settings().oxygenSettings.changeHealthWhenZeroOxygenBuff.buffName};
  for (const auto& item : Table<Db::Equipment::Impls::EquipmentBuffsSettingsBase>().settings) {
    EXPECT_NE(Table<Db::Objects::Impls::ObjectsSettingBase>().GetObject(item.objectType).ObjectGroup,
              Db::Objects::ObjectGroupType::Tool);
    for (const auto& buff : item.Buffs()) names.push_back(buff->name);
  }
  // A name finds itself once. One that is shared is counted twice and is reported for each of its
  // places.
  for (const std::string& name : names) EXPECT_EQ(std::ranges::count(names, name), 1) << name;
}

}  // namespace
