/*
 * Edits a line byte by byte and returns the text that brings the terminal up to date. Press keeps
 * the bytes of an unfinished escape sequence between calls, and finished lines go both to the
 * caller and into the history.
 */
#include "line_editor.h"

#include <utility>

namespace {

constexpr char Escape = '\x1b';
constexpr char Delete = '\x7f';
// Ctrl+U and Ctrl+W.
constexpr char EraseLine = '\x15';
constexpr char EraseWord = '\x17';

// Unsigned, so that bytes of UTF-8 characters from 0x80 up do not count as negative and thus as
// controls.
bool IsControl(char byte) { return static_cast<unsigned char>(byte) < ' '; }
bool ContinuesCharacter(char byte) { return (byte & 0xC0) == 0x80; }

}  // namespace

std::string LineEditor::Press(char byte, std::string& lines) {
  // The up arrow is Escape, [ and A: the first two are held back, and A, being at least @, ends
  // the sequence. In Escape [ 3 ~ the 3 does not end it.
  if (sequence_.size() > 1 || (!sequence_.empty() && (byte == '[' || byte == 'O'))) {
    sequence_ += byte;
    return sequence_.size() == 2 || byte < '@' ? "" : EndSequence();
  }
  sequence_.clear();  // the Escape key by itself
  if (byte == Escape) sequence_ = byte;
  if (byte == '\n') return EndLine(lines);
  if (byte == Delete || byte == '\b') return EraseCharacter();
  if (byte == EraseLine) return Show("");
  if (byte == EraseWord) {
    // Trailing spaces go first: \"tap shop  \" becomes \"tap \". For a single word npos + 1 is 0,
    // which leaves nothing.
    line_.erase(line_.find_last_not_of(' ') + 1);
    return Show(line_.substr(0, line_.find_last_of(' ') + 1));
  }
  if (byte == '\t') byte = ' ';
  if (IsControl(byte)) return "";
  line_ += byte;
  return {byte};
}

// In place of the present one.
std::string LineEditor::Show(std::string line) {
  line_ = std::move(line);
  // Back to the first column, then clear to the end of the line.
  return "\r\x1b[K" + line_;
}

std::string LineEditor::EndLine(std::string& lines) {
  lines += line_ + "\n";
  // The same line twice in a row is remembered once.
  if (!line_.empty() && (earlier_.empty() || earlier_.back() != line_)) earlier_.push_back(line_);
  shown_ = earlier_.size();
  line_.clear();
  return "\n";
}

std::string LineEditor::EraseCharacter() {
  if (line_.empty()) return "";
  while (ContinuesCharacter(line_.back()) && line_.size() > 1) line_.pop_back();
  line_.pop_back();
  return "\b \b";
}

std::string LineEditor::EndSequence() {
  const char key = std::exchange(sequence_, "").back();
  if (key == 'A' && shown_ > 0) return Show(earlier_[--shown_]);
  // Down from the newest line gives an empty one.
  if (key == 'B' && shown_ < earlier_.size()) return Show(++shown_ < earlier_.size() ? earlier_[shown_] : "");
  return "";
}
