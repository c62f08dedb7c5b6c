/*
 * Converts identifiers to text and back, with one prefix shared by both directions.
 */
#include "core/uid.h"

#include <charconv>

#include "types/errors.h"

namespace {

constexpr std::string_view Prefix = "Uid #";

}  // namespace

std::string Uid::ToString() const { return std::string(Prefix) + std::to_string(value_); }

Uid Uid::Parse(std::string_view text) {
  if (text.size() > Prefix.size()) {
    std::int32_t value = 0;
    const char* end = text.data() + text.size();
    auto [stopped, error] = std::from_chars(text.data() + Prefix.size(), end, value);
    // The number must fill the rest of the text: "Uid #7x" stops at the x and throws, as does a
    // value too large for 32 bits.
    if (error == std::errc() && stopped == end) return Uid(value);
  }
  throw types::FormatError("No identifier: " + std::string(text));
}
