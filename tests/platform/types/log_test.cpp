/*
 * Checks that log entries reach a listener for as long as its listening object lives, and that one
 * kind of listener hears its own thread alone.
 */
#include "types/log.h"

#include <gmock/gmock.h>

#include <stdexcept>
#include <thread>
#include <vector>

namespace {

using types::Log;
using types::LogEntry;
using types::LogKind;

TEST(Log, TellsItsListenersUntilTheyEnd) {
  std::vector<LogEntry> entries;
  auto listening = Log::Listen([&](const LogEntry& entry) { entries.push_back(entry); });
  Log::Info("told", "Door");
  try {
    throw std::runtime_error("broken");
  } catch (...) {
    // The call takes no argument, so it has to stand inside the handler, where the caught
    // exception is still the current one.
    Log::CurrentException();
  }
  listening.reset();
  Log::Info("not told");

  ASSERT_EQ(entries.size(), 2u);
  EXPECT_EQ(entries[0].message, "told");
  EXPECT_EQ(entries[0].context, "Door");
  EXPECT_EQ(entries[0].stackTrace, "");
  EXPECT_EQ(entries[1].kind, LogKind::Exception);
  EXPECT_EQ(entries[1].message, "broken");
  EXPECT_THAT(entries[1].stackTrace, testing::StartsWith("test_types+0x"));
}

TEST(Log, MayBeHeardFromOneThreadAlone) {
  std::vector<std::string> all, own;
  const auto toAll = Log::Listen([&](const LogEntry& entry) { all.push_back(entry.message); });
  const auto toOwn = Log::ListenToThisThread([&](const LogEntry& entry) { own.push_back(entry.message); });
  // Joining before the next entry fixes the order in all and keeps two threads from appending to
  // it at once.
  std::thread([] { Log::Info("there"); }).join();
  Log::Info("here");
  EXPECT_THAT(all, testing::ElementsAre("there", "here"));
  EXPECT_THAT(own, testing::ElementsAre("here"));
}

}  // namespace
