/*
 * Feeds raw terminal bytes to the line editor and compares the finished lines, covering
 * corrections, history and broken escape sequences.
 */
#include "line_editor.h"

#include <gtest/gtest.h>

namespace {

TEST(LineEditorTest, CorrectsLinesAndBringsEarlierOnesBack) {
  const std::string up = "\x1b[A", down = "\x1b[B", left = "\x1b[D", del = "\x1b[3~", back = "\x7f";
  // The cases share one editor, so their order matters: each recalls lines entered before it. Five
  // times up stops at the oldest, tap 1.
  const std::pair<std::string, const char*> cases[] = {
      {"tap\t23 \x17" "1", "tap 1"},
      {"wäö" + back + back + "ait 2" + left + del, "wait 2"},
      {back + "nonsense\x15screen", "screen"},
      {up, "screen"},
      {up + up + up + up + up, "tap 1"},
      {up + up + up + up + down + "0", "wait 20"},
      {"lost" + up + down, ""},
      {"\x1bOA", "wait 20"},
      {"\x1bw\x1b\x1b[Atap 2\x1b", "wait 20tap 2"},
  };
  LineEditor editor;
  std::string lines, expected;
  for (const auto& [keys, line] : cases) {
    for (const char byte : keys + "\n") editor.Press(byte, lines);
    expected += line + std::string("\n");
  }
  EXPECT_EQ(lines, expected);
}

}  // namespace
