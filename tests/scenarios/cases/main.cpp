// Makes a test of each case of the scenarios, marked or not, that comes to an end.

#include <gmock/gmock.h>

#include "captured_log.h"
#include "composition/game_classes.h"
#include "project_root.h"
#include "runner/runner.h"
#include "scenarios/module.h"

namespace {

// The body runs after main has registered every test, so only the reference and not the case
// itself is kept. A failing case shows in the outcome, which the two expectations turn into a test
// result.
class CaseTest : public testing::Test {
 public:
  explicit CaseTest(const runner::Case& played) : case_(played) {}

  void TestBody() override {
    const CapturedLog log;
    const runner::Outcome outcome = runner::Run(case_, ShippedContent());
    const runner::KnownFailure& known = case_.options.failsAt;
    // A case that names a step here is expected to fail there. If it passes or fails elsewhere,
    // the test fails, so the entry has to be removed once the case works.
    if (known.step.empty()) {
      EXPECT_TRUE(outcome.HasPassed())
          << outcome.Reason() << "\nWarnings and errors: " << testing::PrintToString(log.troubles);
    } else {
      EXPECT_TRUE(outcome.HasFailedAt(known))
          << "It should fail in " << known.step << " with \"" << known.reason
          << "\", but: " << (outcome.HasPassed() ? "it passed" : outcome.Reason());
    }
  }

 private:
  const runner::Case& case_;
};

}  // namespace

int main(int count, char** arguments) {
  testing::InitGoogleTest(&count, arguments);
  RegisterGameClasses();
  Modules::Scenarios::RegisterClasses();
  for (const runner::Case& listed : runner::AllCases()) {
    // Such a case would keep RUN_ALL_TESTS from returning.
    if (listed.options.isEndless) continue;
    // The factory refers to the listed case, which must therefore outlive this loop. The two names
    // may be temporaries, since gtest copies them.
    testing::RegisterTest(std::string(listed.className).c_str(), std::string(listed.name).c_str(), nullptr,
                          nullptr, __FILE__, __LINE__, [&listed] { return new CaseTest(listed); });
  }
  return RUN_ALL_TESTS();
}
