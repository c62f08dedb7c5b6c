#pragma once

#include <gmock/gmock.h>

#include "running_rules.h"

// The fixture of all tests of rules. A test fails when an error or an exception was logged that it has not
// taken with TakeErrors.
class RulesTest : public testing::Test, public RunningRules {
 protected:
  // While the fakes of a derived fixture are still there.
  void TearDown() override {
    End();
    for (const std::string& error : TakeErrors()) ADD_FAILURE() << "Logged: " << error;
  }
};
