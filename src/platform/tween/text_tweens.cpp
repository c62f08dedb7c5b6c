#include "tween/text_tweens.h"

#include <algorithm>
#include <cctype>
#include <limits>
#include <memory>
#include <string_view>

#include "engine/canvas/widgets.h"

namespace tween {
namespace {

// Of the tag that the text begins with, or 0: "<3" and "a < b" are plain text.
std::size_t TagLength(std::string_view text) {
  const bool opens = text.size() > 2 && text[0] == '<' &&
                     (text[1] == '/' || std::isalpha(static_cast<unsigned char>(text[1])));
  const std::size_t end = opens ? text.find_first_of("<>", 1) : std::string_view::npos;
  return end != std::string_view::npos && text[end] == '>' ? end + 1 : 0;
}

// Of the first letter, in bytes of UTF-8.
std::size_t LetterLength(std::string_view text) {
  std::size_t length = 1;
  while (length < text.size() && (text[length] & 0xC0) == 0x80) ++length;
  return length;
}

struct Stretch {
  std::string text;
  int letters = 0;
};

// The letters with numbers in [begin, end) amid all tags of the text; empty when there are no such letters.
Stretch Letters(std::string_view text, int begin, int end = std::numeric_limits<int>::max()) {
  Stretch stretch;
  for (int number = 0; !text.empty();) {
    const std::size_t tag = TagLength(text);
    const std::size_t length = tag ? tag : LetterLength(text);
    const bool isWanted = !tag && number >= begin && number < end;
    if (tag || isWanted) stretch.text += text.substr(0, length);
    if (isWanted) ++stretch.letters;
    if (!tag) ++number;
    text.remove_prefix(length);
  }
  return stretch.letters > 0 ? stretch : Stretch{};
}

// The share of the way is that of the longer text, so that nothing of the old one is left at the end.
std::string HalfTyped(const std::string& before, const std::string& text, float share) {
  if (share >= 1) return text;
  const int typed = types::RoundToInt(share * std::max(Letters(before, 0).letters, Letters(text, 0).letters));
  return typed <= 0 ? before : Letters(text, 0, typed).text + Letters(before, typed).text;
}

}  // namespace

Tween Type(engine::Text& widget, std::string text, float duration) {
  const engine::Handle<engine::Text> held(&widget);
  const auto before = std::make_shared<std::string>();
  return To(
             [held, before] {
               *before = held->text();
               return 0.0f;
             },
             [held, before, text = std::move(text)](float share) {
               held->text(HalfTyped(*before, text, share));
             },
             1.0f, duration)
      .SetTarget(widget);
}

}  // namespace tween
