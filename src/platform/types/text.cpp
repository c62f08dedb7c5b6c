#include "types/text.h"

#include <algorithm>

namespace types {
namespace {

char Lower(char letter) { return letter >= 'A' && letter <= 'Z' ? static_cast<char>(letter + 32) : letter; }
char Upper(char letter) { return letter >= 'a' && letter <= 'z' ? static_cast<char>(letter - 32) : letter; }

}  // namespace

bool EqualsIgnoreCase(std::string_view left, std::string_view right) { return CompareIgnoreCase(left, right) == 0; }

int CompareIgnoreCase(std::string_view left, std::string_view right) {
  const std::size_t common = std::min(left.size(), right.size());
  for (std::size_t at = 0; at < common; ++at) {
    const int difference = static_cast<unsigned char>(Lower(left[at])) - static_cast<unsigned char>(Lower(right[at]));
    if (difference != 0) return difference;
  }
  return left.size() < right.size() ? -1 : left.size() > right.size();
}

std::string ToLower(std::string_view text) {
  std::string lowered(text);
  std::ranges::transform(lowered, lowered.begin(), Lower);
  return lowered;
}

std::string ToUpper(std::string_view text) {
  std::string raised(text);
  std::ranges::transform(raised, raised.begin(), Upper);
  return raised;
}

}  // namespace types
