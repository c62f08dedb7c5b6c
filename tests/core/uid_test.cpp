/*
 * Checks the text form of Uid and the generator, whose values are shared by the whole process, so
 * each generator test begins with a FreshProcess.
 */
#include "core/uid_generator.h"

#include <gtest/gtest.h>

#include <limits>

#include "scenarios/harness/fresh_process.h"
#include "types/errors.h"

namespace {

TEST(Uid, TextGoesBothWays) {
  EXPECT_EQ(Uid(7).ToString(), "Uid #7");
  EXPECT_EQ(Uid::Empty.ToString(), "Uid #-1");
  EXPECT_EQ(Uid::Parse("Uid #12"), Uid(12));
  EXPECT_EQ(Uid::Parse("Uid #-1"), Uid::Empty);
  // The last two show that trailing characters and numbers too large for an int are refused, not
  // cut short.
  for (const char* broken : {"", "Uid", "Uid #", "Uid #x", "Uid #1x", "Uid #99999999999"}) {
    EXPECT_THROW(Uid::Parse(broken), types::FormatError) << broken;
  }
}

TEST(UidGenerator, SkipsValuesInUse) {
  FreshProcess process;
  UidGenerator::Reserve(Uid(0));
  UidGenerator::Reserve(Uid(2));
  // 0 is reserved, so 1 comes first; 2 is reserved as well, so 3 follows.
  EXPECT_EQ(UidGenerator::Next(), Uid(1));
  EXPECT_EQ(UidGenerator::Next(), Uid(3));
}

TEST(UidGenerator, CounterTurnsBackBeforeTheLargestInt) {
  constexpr std::int32_t largest = std::numeric_limits<std::int32_t>::max();
  FreshProcess process(largest - 1);
  UidGenerator::Reserve(Uid(0));
  EXPECT_EQ(UidGenerator::Next(), Uid(largest - 1));
  // After largest - 1 the counter returns to 0 without handing out the largest int; 0 is reserved,
  // so 1 is next.
  EXPECT_EQ(UidGenerator::Next(), Uid(1));
}

}  // namespace
