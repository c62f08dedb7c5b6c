#include <gtest/gtest.h>

#include <fstream>

#include "core/contexts.h"
#include "ecs/context.h"
#include "project_root.h"

namespace {

// An entity loses and shows its components in the order of their indices. One file for each context tells
// them, line by line.
TEST(ComponentNames, StandAtTheirIndexInEveryContext) {
  const Contexts contexts;
  for (const ecs::AnyContext* context : contexts.allContexts()) {
    std::ifstream file(ProjectRoot() / "tests/game_model/component_names" / (context->ToString() + ".txt"));
    ASSERT_TRUE(file) << context->name();
    std::vector<std::string_view> names(context->info().componentNames.begin(),
                                        context->info().componentNames.end());
    std::vector<std::string> expected;
    for (std::string line; std::getline(file, line);) expected.push_back(line);
    EXPECT_TRUE(std::ranges::equal(names, expected))
        << context->name() << ": " << testing::PrintToString(names);
  }
}

}  // namespace
