/*
 * Plays small scenarios through the runner and checks the outcome: the reason of a failure, the
 * game seconds it took and the order of the clean-up. The scenarios note their tear-down and
 * destruction in one global list, which the helper Outcome() clears before each run. The last test
 * covers the comparing checks by themselves.
 */
#include "runner/runner.h"

#include <gmock/gmock.h>

#include "engine/device/device.h"
#include "engine/device/prefs.h"
#include "runner/checks.h"
#include "rx/scheduler.h"

namespace {

using engine::Device;
using engine::Routine;
using engine::Seconds;
using testing::ElementsAre;
using testing::MatchesRegex;
namespace Assert = runner::Assert;

std::vector<std::string> happened;

struct Sample : runner::Scenario {
  // The device has to be gone before the scenario is destroyed. The other order leaves a different
  // note and fails the tests that compare the list.
  ~Sample() override { happened.push_back(Device::Exists() ? "gone before its device" : "gone"); }
  void TearDown() override { happened.push_back("torn down"); }

  Routine CountApples(int count) {
    co_await Seconds(1);
    Assert::AreEqual(3, count, "Apples");
  }
  Routine MissesAnApple() {
    co_await CountApples(3);
    co_await CountApples(2);
    happened.push_back("went on");
  }
  Routine StandsStill() {
    Device::Current().clock().timeScale(0);
    co_await CountApples(3);
  }
  Routine BreaksATimer() {
    // The exception is thrown inside the scheduler, not in the routine, which would pass after one
    // second. The case can only fail through what was logged.
    Device::Current().scheduler().After(0.5, [] { throw types::Error("Broken"); });
    co_await CountApples(3);
  }
  Routine LeavesTraces() {
    Assert::IsFalse(Device::Current().prefs().Has("trace"));
    Device::Current().prefs().SetInt("trace", 1);
    Device::Current().prefs().Save();
    co_await CountApples(3);
  }
};

struct BadlySetUp : Sample {
  void SetUp() override { throw types::Error("No table"); }
};

// A member of Sample can also be played on a derived scenario, so T is given apart from Play.
template <auto Play, class T = Sample>
runner::Outcome Outcome(runner::CaseOptions options = {}) {
  happened.clear();
  return runner::Run(runner::CaseOf<T, Play>("Sample", "Case", options), {});
}

TEST(Runner, TellsWhichCheckFailedInWhichStepAndTearsDown) {
  const runner::Outcome outcome = Outcome<&Sample::MissesAnApple>();
  // The first count passes after one second and the second fails after two, so "went on" is never
  // noted. The steps are listed from the outermost routine to the innermost.
  EXPECT_THAT(outcome.Reason(),
              MatchesRegex("Apples: Expected 3 but found 2; checked at runner_test.cpp:[0-9]+; "
                           "in MissesAnApple:[0-9]+ > CountApples:[0-9]+"));
  EXPECT_NEAR(outcome.seconds, 2, 0.1);
  EXPECT_THAT(happened, ElementsAre("torn down", "gone"));

  EXPECT_TRUE(outcome.HasFailedAt({"CountApples", "found 2"}));
  // One text that does not fit is enough for a no, though the other one does.
  EXPECT_FALSE(outcome.HasFailedAt({"CountApples", "found 1"}));
  EXPECT_FALSE(outcome.HasFailedAt({"CountPears", "found 2"}));
}

TEST(Runner, EndsACaseAtItsTimeOutAlsoWhileTheGameStandsStill) {
  const runner::Outcome outcome = Outcome<&Sample::StandsStill>({.timeoutMs = 5000});
  EXPECT_THAT(outcome.Reason(),
              MatchesRegex("The case did not end within 5000 ms; in StandsStill:.* > CountApples:.*"));
  // With a time scale of 0 the awaited second never passes, so the time-out must count time that
  // goes on regardless.
  EXPECT_NEAR(outcome.seconds, 5, 0.01);
  EXPECT_THAT(happened, ElementsAre("torn down", "gone"));
}

TEST(Runner, FailsACaseByAnExceptionThatTheEngineCaught) {
  EXPECT_THAT(Outcome<&Sample::BreaksATimer>().Reason(),
              MatchesRegex("An exception was logged: .*Broken; in BreaksATimer.*"));
}

TEST(Runner, DoesNotPlayACaseWhoseSetUpFailed) {
  const runner::Outcome outcome = Outcome<&Sample::MissesAnApple, BadlySetUp>();
  EXPECT_EQ(outcome.Reason(), "The set-up failed: No table");
  EXPECT_EQ(outcome.seconds, 0);
  // The tear-down runs even though the set-up threw.
  EXPECT_THAT(happened, ElementsAre("torn down", "gone"));
}

TEST(Runner, GivesEachCaseAnEmptyDevice) {
  // The first run saves a value to the prefs. If the second run saw it, the check at the start of
  // LeavesTraces() would fail.
  for (int run = 0; run < 2; ++run) EXPECT_EQ(Outcome<&Sample::LeavesTraces>().Reason(), "");
}

TEST(Checks, CompareCountsByValueAndRefuseWhatIsNoNumber) {
  const float none = std::numeric_limits<float>::quiet_NaN();
  // A plain comparison would turn -1 into the greatest std::size_t and find it above 0.
  EXPECT_NO_THROW(Assert::Less(-1, std::size_t{0}));
  EXPECT_NO_THROW(Assert::GreaterOrEqual(1.0f, 1));
  EXPECT_NO_THROW(Assert::AreWithin(50, 50.5f, 0.5f));
  EXPECT_THROW(Assert::AreWithin(50, 50.6f, 0.5f), runner::Failure);
  // Comparisons with NaN are false, so a check that only looks for a difference above the
  // tolerance would let it through.
  EXPECT_THROW(Assert::AreWithin(50, none, 0.5f), runner::Failure);
  EXPECT_THROW(Assert::GreaterOrEqual(none, 1), runner::Failure);
  EXPECT_THROW(Assert::Greater(1, 1), runner::Failure);
}

}  // namespace
