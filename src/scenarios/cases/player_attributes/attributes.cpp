// Hunger, thirst, health and stamina, by a table of rules in which everything happens within a minute.

#include <cmath>

#include "engine/device/device.h"
#include "scenarios/harness/case.h"
#include "scenarios/harness/player_attribute_utils.h"
#include "ui/menu/game_ended.h"
#include "ui/status/vitals.h"

namespace Tests::Playable::Gameplay::PlayerAttributes {
namespace {

using Utils::PlayerAttributeUtils;

// By how much a bar may differ from its value.
constexpr float Tolerance = 0.1f;
// Neither quickens nor slows the regeneration of stamina.
constexpr float MiddlingThirst = 60;

// Game time, from which the cases take both the moment and the length of a frame.
const engine::Clock& Clock() { return engine::Device::Current().clock(); }

void AssertHealthBarFollows(Assert::Here here = Assert::Here::current()) {
  Assert::AreWithin(PlayerAttributeUtils::Health(), PlayerAttributeUtils::HealthUI(), Tolerance,
                    "The health bar", here);
}

void AssertStaminaBarFollows(Assert::Here here = Assert::Here::current()) {
  Assert::AreWithin(PlayerAttributeUtils::Stamina(), PlayerAttributeUtils::StaminaUI(), Tolerance,
                    "The stamina bar", here);
}

// Takes the wanted state, so one check serves both for a warning that must be there and for one
// that must not.
void AssertHungerWarning(bool shown, Assert::Here here = Assert::Here::current()) {
  Assert::AreEqual(shown, PlayerAttributeUtils::HasHungerIndicator(), "The hunger indicator is shown", here);
}

void AssertThirstWarning(bool shown, Assert::Here here = Assert::Here::current()) {
  Assert::AreEqual(shown, PlayerAttributeUtils::HasThirstIndicator(), "The thirst indicator is shown", here);
}

// The same name sets a value when given one and reads it when given none: Health(50) sets,
// Health() reads, and HealthUI() reads the bar. The cases load the game before they set anything,
// and let time pass before they look at a bar.
class PlayerAttributesPlayableTest final : public PlayerAttributeUtils {
 public:
  Routine PlayerDeadWithLabelTest() {
    co_await GameplayUtils::Load();
    Vitality(0);
    Hunger(0);
    Thirst(0);
    // Two points keep the player alive long enough for both warnings to be seen, and must be used
    // up within the ten seconds after that.
    Health(2);
    co_await Seconds(1);
    co_await AssertUiViewActive<Game::Ui::VitalParametersView>();
    AssertHungerWarning(true);
    AssertThirstWarning(true);

    co_await Seconds(10);
    Assert::AreEqual(0.f, Health());
    co_await AssertUiViewInactive<Game::Ui::VitalParametersView>();
    co_await AssertUiViewActive<Game::Ui::AGameEndedView>();
    co_await GameplayAssert::PlayerDead("PlayerDead");

    // Nothing is pressed in these seconds: the player must be back by himself after his death.
    co_await Seconds(4);
    co_await GameplayAssert::PlayerExists("PlayerExists");
    co_await Seconds(2);
  }

  // --- hunger

  Routine HungerMoreThanZero_After30Sec_DecreaseHunger() {
    co_await GameplayUtils::Load();
    Hunger(100);
    AssertHungerWarning(false);
    // One second more than the thirty after which hunger falls. A drop from 100 to 99 is enough to
    // pass.
    co_await Seconds(31);
    Assert::GreaterOrEqual(100 - Hunger(), 1.f);
  }

  Routine HungerMoreThanEighty_After10Sec_IncreaseHealth() {
    co_await GameplayUtils::Load();
    Vitality(0);
    Health(50);
    Hunger(100);
    co_await NextFrame();
    Assert::AreWithin(50, HealthUI(), Tolerance);
    // Read after the frame in which the values took effect, so the gain is measured from what the
    // game made of them.
    const float before = Health();
    AssertHungerWarning(false);

    co_await Seconds(11);
    AssertHungerWarning(false);
    // Eleven seconds must bring one step of regeneration and no more: from 50, health at 51 passes
    // while 50 or 52 fails.
    Assert::AreApproximatelyEqual(1, Health() - before);
    AssertHealthBarFollows();
  }

  // The first half is the control. It shows that stamina moves within two seconds when hunger is
  // at 100, so when it stands still in the second half, the low hunger is the reason.
  Routine HungerLessThanTwentyFive_After2Sec_UnchangedStamina() {
    co_await GameplayUtils::Load();
    Hunger(100);
    Stamina(20);
    co_await Seconds(0.1);
    AssertHungerWarning(false);
    AssertStaminaBarFollows();
    // An exact comparison, which holds only as long as no regeneration has reached the bar in this
    // first tenth of a second.
    Assert::AreEqual(20.f, StaminaUI());
    co_await Seconds(2);
    Assert::AreNotApproximatelyEqual(20, Stamina());
    AssertStaminaBarFollows();

    // The first half has changed stamina, so it goes back to 20 before the hungry half begins.
    Stamina(20);
    Hunger(20);
    co_await Seconds(0.1);
    AssertHungerWarning(true);
    co_await Seconds(2);
    Assert::AreApproximatelyEqual(20, Stamina());
  }

  Routine HungerIsZero_After5Sec_DecreaseHealth() {
    co_await GameplayUtils::Load();
    Vitality(0);
    Health(60);
    Hunger(0);
    co_await NextFrame();
    Assert::AreWithin(60, HealthUI(), Tolerance);
    co_await Seconds(0.1);
    AssertHungerWarning(true);

    // Long enough for the loss that comes after five seconds to happen once, and too short for a
    // second one: 60 becomes 59.
    co_await Seconds(6);
    Assert::Less(Health(), 60.f);
    Assert::AreApproximatelyEqual(59, Health());
    AssertHealthBarFollows();
  }

  // --- health

  Routine HealthNotZero_ThanNotDeath() {
    co_await GameplayUtils::Load();
    Health(30);
    co_await NextFrame();
    Assert::AreWithin(30, HealthUI(), Tolerance);
    // The message names what is tested, not what is wanted; here the answer must be no.
    Assert::IsFalse(HasPlayerDeath(), "The player is dead");
  }

  // Death need not follow in the frame in which health is set, so the case looks again in each
  // frame. It sets no limit of its own to how many that takes.
  Routine HealthIsZero_ThanDeath() {
    co_await GameplayUtils::Load();
    Health(0);
    while (!HasPlayerDeath()) co_await NextFrame();
    Assert::IsTrue(HasPlayerDeath(), "The player is dead");
  }

  Routine HealthIsChanged() {
    co_await GameplayUtils::Load();
    Health(35);
    Vitality(0);
    co_await NextFrame();
    Assert::AreWithin(35, HealthUI(), 1);
    co_await Seconds(1);
    // Each round adds to the health of that moment, so 35 goes to about 45, 55 and 65, and
    // whatever the game changed in between is carried along.
    for (int round = 0; round < 3; ++round) {
      Health(Health() + 10);
      co_await NextFrame();
      AssertHealthBarFollows();
      co_await Seconds(1);
    }
    // Exact, unlike the checks in the loop: one second after the last change the bar must have
    // settled on the value itself.
    Assert::AreEqual(Health(), HealthUI());
    Assert::AreNotEqual(35.f, Health());
  }

  // --- stamina

  Routine StaminaIncrease_AfterWaiting() {
    co_await LoadWithStamina(80);
    co_await Seconds(1);
    Assert::Greater(Stamina(), 80.f);
  }

  Routine StaminaIsZero_UntilFiveSeconds_NotChange() {
    co_await LoadWithStamina(0);
    Assert::AreEqual(0.f, Stamina());
    co_await Seconds(2);
    Assert::AreEqual(0.f, Stamina());
    AssertStaminaBarFollows();
    // Makes about four seconds in all, still short of the five after which stamina starts to
    // return.
    co_await Seconds(2);
    Assert::AreApproximatelyEqual(0, Stamina());
  }

  // Looks at stamina after about three and about six seconds, on either side of the five-second
  // pause.
  Routine StaminaIsZero_AfterFiveSeconds_Change() {
    co_await LoadWithStamina(0);
    Assert::AreEqual(0.f, Stamina());
    co_await Seconds(3);
    Assert::AreApproximatelyEqual(0, Stamina());
    AssertStaminaBarFollows();
    co_await Seconds(3);
    Assert::AreNotApproximatelyEqual(0, Stamina());
    AssertStaminaBarFollows();
  }

  Routine AfterMoveAction_StaminaIsDecrease() {
    co_await LoadWithStamina(60);
    Assert::AreApproximatelyEqual(60, Stamina());
    const double start = Clock().time();
    // The move is given anew in each frame until two seconds of game time have passed. If the
    // clock starts at 10, no further round begins once it reads 12.
    while (Clock().time() - start < 2) {
      co_await NextFrame();
      co_await GameplayUtils::FakeMoveForward();
    }
    Assert::AreNotApproximatelyEqual(60, Stamina());
    Assert::Less(Stamina(), 60.f);
  }

  // --- thirst

  Routine Set_ThirstAttribute() {
    co_await GameplayUtils::Load();
    Thirst(75);
    co_await NextFrame();
    Assert::AreApproximatelyEqual(75, Thirst());
    co_await Seconds(0.1);
    AssertThirstWarning(false);

    // Going from 75 to 15 in one case shows that the warning comes on with the fall, and was not
    // there from the start.
    Thirst(15);
    co_await NextFrame();
    Assert::AreApproximatelyEqual(15, Thirst());
    co_await Seconds(0.1);
    AssertThirstWarning(true);
  }

  Routine ThirstMoreThanZero_After20Sec_DecreaseThirst() {
    co_await GameplayUtils::Load();
    Thirst(100);
    // The two waits lie on either side of the twenty seconds: after 10.5 nothing may be lost yet,
    // and after 21 at least one point must be gone.
    co_await Seconds(10.5);
    Assert::AreApproximatelyEqual(100, Thirst());
    AssertThirstWarning(false);

    co_await Seconds(10.5);
    Assert::AreNotApproximatelyEqual(100, Thirst());
    Assert::GreaterOrEqual(100 - Thirst(), 1.f);
    AssertThirstWarning(false);
  }

  Routine ThirstLessThanTwentyFive_ThanDecreaseStaminaSpeedReg() {
    // Both start at 0 because TimeUntilRested adds to what it is given.
    float usual = 0;
    float slowed = 0;
    co_await GameplayUtils::Load();
    // Both measurements share one load, so together they must fit into the game's first minute: 15
    // seconds as usual and 30 slowed make 45.
    co_await TimeRegeneration(MiddlingThirst, 10, usual);
    co_await TimeRegeneration(20, 10, slowed);
    Assert::AreNotApproximatelyEqual(usual, slowed);
    // Regeneration must be about half as fast. If it usually takes 10 seconds, the slowed one must
    // take more than 15 and less than 25.
    Assert::Greater(slowed, usual * 1.5f);
    Assert::Less(slowed, usual * 2.5f);
  }

  Routine ThirstLessThanTwentyFive_ThanSetThirstBack_DefaultStaminaSpeedRegIsBack() {
    // The first number is the thirst that is visited in between, the second the stamina from which
    // both measurements start.
    co_await AssertThirstLeavesNoTrace(20, 20);
  }

  Routine ThirstMoreThanEighty_ThanIncreaseStaminaSpeedReg() {
    float usual = 0;
    float quickened = 0;
    co_await GameplayUtils::Load();
    co_await TimeRegeneration(MiddlingThirst, 10, usual);
    co_await TimeRegeneration(100, 10, quickened);
    Assert::AreNotApproximatelyEqual(usual, quickened);
    // Here the usual time is the longer one. If the quickened regeneration takes 10 seconds, the
    // usual one must take more than 11 and less than 15.
    Assert::Greater(usual, quickened * 1.1f);
    Assert::Less(usual, quickened * 1.5f);
  }

  Routine ThirstMoreThanEighty_ThanSetThirstBack_DefaultStaminaSpeedRegIsBack() {
    co_await AssertThirstLeavesNoTrace(100, 10);
  }

  Routine ThirstIsZero_After8Sec_DecreaseHealth() {
    co_await GameplayUtils::Load();
    // In other cases hunger raises health when it is high and lowers it at 0. At 40 it does
    // neither, so the loss measured here is due to thirst.
    Hunger(40);
    Vitality(0);
    Health(90);
    Thirst(0);
    co_await Seconds(9);
    Assert::Less(Health(), 90.f);
    AssertThirstWarning(true);
    AssertHealthBarFollows();
  }

 private:
  // Lets a frame pass and checks the bar, so a case starts from a value that has already reached
  // the screen.
  static Routine LoadWithStamina(float stamina) {
    co_await GameplayUtils::Load();
    Stamina(stamina);
    co_await NextFrame();
    AssertStaminaBarFollows();
  }

  // Sets both values together and holds them for one frame, so that the game runs once with this
  // thirst.
  static Routine SetForAFrame(float thirst, float stamina) {
    Thirst(thirst);
    Stamina(stamina);
    co_await NextFrame();
  }

  // Adds up the frames in which stamina is not yet full. It must fill within the game's first minute: then
  // exhaustion lowers its maximum for good.
  static Routine TimeUntilRested(float& seconds) {
    // At full stamina nothing is added; otherwise 600 frames of 0.02 seconds make 12. The
    // condition needs a maximum of 100: once the first minute has lowered it by 10, stamina would
    // stop at 90 and the loop would not end.
    while (Stamina() < 100) {
      seconds += Clock().deltaTime();
      co_await NextFrame();
    }
  }

  // The time comes back through the reference. The caller's variable stays alive meanwhile because
  // the caller awaits this routine to its end.
  static Routine TimeRegeneration(float thirst, float fromStamina, float& seconds) {
    co_await SetForAFrame(thirst, fromStamina);
    co_await TimeUntilRested(seconds);
  }

  // Stamina returns as fast as before when thirst has gone to that value and back a hundred times.
  static Routine AssertThirstLeavesNoTrace(float thirst, float fromStamina) {
    float before = 0;
    float after = 0;
    co_await GameplayUtils::Load();
    co_await TimeRegeneration(MiddlingThirst, fromStamina, before);
    for (int round = 0; round < 100; ++round) {
      co_await SetForAFrame(thirst, fromStamina);
      co_await SetForAFrame(MiddlingThirst, fromStamina);
    }
    // The last round ended on middling thirst and the same starting stamina, so this measurement
    // begins just as the first one did. Stamina was reset in each frame of the loop, so none of
    // the regeneration there counts.
    co_await TimeUntilRested(after);
    // The difference may go either way: 12 seconds before and 12.8 after pass, 12 and 13.5 do not.
    Assert::Less(std::abs(after - before), 1.f, "The difference of the two times");
  }
};

CASE(PlayerAttributesPlayableTest, PlayerDeadWithLabelTest);
CASE(PlayerAttributesPlayableTest, HungerMoreThanZero_After30Sec_DecreaseHunger);
CASE(PlayerAttributesPlayableTest, HungerMoreThanEighty_After10Sec_IncreaseHealth);
CASE(PlayerAttributesPlayableTest, HungerLessThanTwentyFive_After2Sec_UnchangedStamina);
CASE(PlayerAttributesPlayableTest, HungerIsZero_After5Sec_DecreaseHealth);
CASE(PlayerAttributesPlayableTest, HealthNotZero_ThanNotDeath);
CASE(PlayerAttributesPlayableTest, HealthIsZero_ThanDeath);
CASE(PlayerAttributesPlayableTest, HealthIsChanged);
CASE(PlayerAttributesPlayableTest, StaminaIncrease_AfterWaiting);
CASE(PlayerAttributesPlayableTest, StaminaIsZero_UntilFiveSeconds_NotChange);
CASE(PlayerAttributesPlayableTest, StaminaIsZero_AfterFiveSeconds_Change);
CASE(PlayerAttributesPlayableTest, AfterMoveAction_StaminaIsDecrease);
CASE(PlayerAttributesPlayableTest, Set_ThirstAttribute);
CASE(PlayerAttributesPlayableTest, ThirstMoreThanZero_After20Sec_DecreaseThirst);
CASE(PlayerAttributesPlayableTest, ThirstLessThanTwentyFive_ThanDecreaseStaminaSpeedReg);
CASE(PlayerAttributesPlayableTest, ThirstLessThanTwentyFive_ThanSetThirstBack_DefaultStaminaSpeedRegIsBack);
CASE(PlayerAttributesPlayableTest, ThirstMoreThanEighty_ThanIncreaseStaminaSpeedReg);
CASE(PlayerAttributesPlayableTest, ThirstMoreThanEighty_ThanSetThirstBack_DefaultStaminaSpeedRegIsBack);
CASE(PlayerAttributesPlayableTest, ThirstIsZero_After8Sec_DecreaseHealth);

// Each case stays one second beyond the first minute and compares the active maximum, not the
// current value, with the one read right after the load. If that was 100, it must now be about 90.
class PlayerExhaustionPlayableTest final : public PlayerAttributeUtils {
 public:
  Routine After60Seconds_DecreaseHungerActiveMaximum() {
    co_await GameplayUtils::Load();
    const float before = ActiveMaxHunger();
    co_await Seconds(61);
    AssertHungerWarning(false);
    Assert::AreWithin(10, before - ActiveMaxHunger(), Tolerance);
  }

  Routine After60Seconds_DecreaseStaminaActiveMaximum() {
    co_await GameplayUtils::Load();
    const float before = ActiveMaxStamina();
    co_await Seconds(61);
    // The bar must still match the value of stamina after its maximum has dropped.
    AssertStaminaBarFollows();
    Assert::AreWithin(10, before - ActiveMaxStamina(), Tolerance);
  }

  Routine After60Seconds_DecreaseThirstActiveMaximum() {
    co_await GameplayUtils::Load();
    const float before = ActiveMaxThirst();
    co_await Seconds(61);
    AssertThirstWarning(false);
    Assert::AreWithin(10, before - ActiveMaxThirst(), Tolerance);
  }
};

CASE(PlayerExhaustionPlayableTest, After60Seconds_DecreaseHungerActiveMaximum);
CASE(PlayerExhaustionPlayableTest, After60Seconds_DecreaseStaminaActiveMaximum);
CASE(PlayerExhaustionPlayableTest, After60Seconds_DecreaseThirstActiveMaximum);

}  // namespace
}  // namespace Tests::Playable::Gameplay::PlayerAttributes
