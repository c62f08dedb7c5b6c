#pragma once

#include <string>
#include <vector>

// Makes lines of the keys that a person presses in a terminal that neither shows nor edits them itself. The
// arrows up and down bring earlier lines back.
class LineEditor {
 public:
  // Gives what the terminal is to show for the key, of which one may take several bytes. A line that it ends
  // joins the lines, with its line feed.
  std::string Press(char byte, std::string& lines);
  // Nothing has been typed since the last line.
  bool IsEmpty() const { return line_.empty(); }

 private:
  std::string Show(std::string line);
  std::string EndLine(std::string& lines);
  std::string EraseCharacter();
  std::string EndSequence();

  std::string line_;
  // Of a key without a character, as far as it has come.
  std::string sequence_;
  std::vector<std::string> earlier_;
  // Which of them is shown; their number while none is.
  std::size_t shown_ = 0;
};
