#pragma once

#include <optional>
#include <string>
#include <vector>

#include "rx/subject.h"

namespace engine {

// What the phone's own software does for the game. Nobody sits before it here: a test, or whoever runs the
// game, looks at what was opened and answers for the player.
class Phone {
 public:
  // Hands a web or mail address over.
  void OpenUrl(std::string url) { openedUrls_.push_back(std::move(url)); }
  const std::vector<std::string>& openedUrls() const { return openedUrls_; }

  // Lets the player edit a text.
  void OpenKeyboard(std::string text) { keyboardText_ = std::move(text); }
  // What the keyboard began with; nothing when none is open.
  const std::optional<std::string>& keyboardText() const { return keyboardText_; }
  // The player confirms the text, which closes the keyboard.
  void ConfirmText(const std::string& text);
  const rx::Stream<std::string>& confirmedTexts() const { return confirmedTexts_; }

 private:
  std::vector<std::string> openedUrls_;
  std::optional<std::string> keyboardText_;
  rx::Subject<std::string> confirmedTexts_;
};

}  // namespace engine
