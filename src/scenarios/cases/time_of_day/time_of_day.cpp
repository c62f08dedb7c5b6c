/*
 * Sets the speed of the game's clock through a substituted settings object, moves the time by
 * writing the environment's total seconds, and then checks the sun's rotation or the clouds' rain
 * flag. The speed is set before the game loads, the hour after it, because the environment entity
 * has to exist by then.
 */
#include "game_model/generated/clouds_component.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/rotation_component.h"
#include "scenarios/doubles/tables.h"
#include "scenarios/harness/case.h"
#include "types/numbers.h"
#include "world/generated/environment_context.h"
#include "world/generated/time_total_seconds_component.h"

namespace Tests::Playable::Gameplay {
namespace {

// Runs the game's clock fast, lets it jump, and watches the sky.
class TimeOfDayPlayableTest final : public UiTest {
 public:
  void SubstituteResources() override {
    // Kept as the mock type, so that each case can set its own speed.
    environmentSettings_ = Substitute<Db::Environment::IEnvironmentSettings, Mock::EnvironmentSettings>();
    GameplayUtils::MakeTutorialCompleted();
  }

  Routine Sunset() {
    environmentSettings_->realSecondToGameSeconds = 1000;
    co_await GameplayUtils::Load();
    const GameEntity* const sun = GetEntityWithSun();
    Assert::IsNotNull(sun, "The sun");
    // At 1000 game seconds a second, the ten steps of 2 seconds pass 20,000 game seconds: from
    // 16:00 to about 21:33.
    TimeInHours(16);
    co_await NextFrame();
    for (int step = 0; step < 10; ++step) {
      // A copy, because the component's value is expected to change during the wait.
      const types::Quaternion before = sun->rotation().Value;
      co_await Seconds(2);
      Assert::AreNotEqual(before, sun->rotation().Value, "The rotation of the sun");
    }
  }

  // A day for a person to watch.
  Routine FullDay_ManualTest() {
    environmentSettings_->realSecondToGameSeconds = 1000;
    co_await GameplayUtils::Load();
    TimeInHours(10);
    co_await NextFrame();
    // The 40 steps pass 80,000 game seconds, about 22 hours, and end a little after 8:00 the next
    // day.
    for (int step = 0; step < 40; ++step) co_await Seconds(2);
  }

  Routine RainyWeather() {
    environmentSettings_->realSecondToGameSeconds = 40;
    co_await GameplayUtils::Load();
    TimeInHours(12);
    co_await NextFrame();
    while (!HasRain()) co_await SkipAnHour();

    Assert::IsTrue(HasRain(), "It rains");
    // At 40 game seconds a second this is 800 game seconds, about 13 minutes, so the rain has to
    // outlast that but not the hour skipped next.
    co_await Seconds(20);
    Assert::IsTrue(HasRain(), "It still rains");
    co_await SkipAnHour();
    Assert::IsFalse(HasRain(), "It rains an hour later");
    co_await Seconds(10);
    Assert::IsFalse(HasRain(), "It rains again");
  }

 private:
  static constexpr float SECONDS_IN_HOURS = 3600;

  static EnvironmentEntity& Environment() {
    EnvironmentEntity* const environment = Contexts::sharedInstance().environment().environmentEntity();
    Assert::IsNotNull(environment, "The environment");
    return *environment;
  }

  static float TimeInHours() {
    // Counts from the clock's zero, not from midnight: the second day begins at 24. So adding 1
    // carries over midnight without wrapping.
    return static_cast<float>(Environment().timeTotalSeconds().Value) / SECONDS_IN_HOURS;
  }
  static void TimeInHours(float hours) {
    // Whole seconds are stored: 16 hours become 57,600.
    Environment().ReplaceTimeTotalSeconds(types::Truncate(hours * SECONDS_IN_HOURS));
  }

  static Routine SkipAnHour() {
    TimeInHours(TimeInHours() + 1);
    // The time jumps at once, and the weather gets 2 seconds to follow.
    co_await Seconds(2);
  }

  static GameEntity* GetEntityWithSun() { return Contexts::sharedInstance().game().sunEntity(); }

  static bool HasRain() {
    const auto clouds = Contexts::sharedInstance().game().GetGroup(GameMatcher::Clouds()).entities();
    // Also guards the First below against an empty group.
    Assert::AreEqual(1, clouds.size(), "The entities with clouds");
    return clouds.First()->clouds().RainEnabled;
  }

  std::shared_ptr<Mock::EnvironmentSettings> environmentSettings_;
};

CASE(TimeOfDayPlayableTest, Sunset);
CASE(TimeOfDayPlayableTest, FullDay_ManualTest);
CASE(TimeOfDayPlayableTest, RainyWeather);

}  // namespace
}  // namespace Tests::Playable::Gameplay
