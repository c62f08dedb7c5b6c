#pragma once

#include "runner/cases.h"

namespace inject {
class Container;
}

namespace Tests::Abstracts {

// The frame around every case: it begins in a process that is as good as new, with the doubles of its class
// registered, and leaves no game behind. The case starts the game itself.
class MvIntegrationTest : public runner::Scenario {
 public:
  void SetUp() override;
  // Registers the class's doubles with ResourceSubstitute, as shared pointers.
  virtual void SubstituteResources() = 0;
  // Overriders call this one last.
  void TearDown() override;
};

}  // namespace Tests::Abstracts

namespace Plugins::UITest::Utils::DiUtils {

// That of the first context among the roots of the active scene, or null. In the game it is the location's,
// which answers with the game's container.
inject::Container* Container();

}  // namespace Plugins::UITest::Utils::DiUtils
