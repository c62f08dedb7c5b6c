/*
 * Joins the parts of a path through the standard library and cuts UTF-8 text by characters instead
 * of bytes.
 */
#include "core/values/texts.h"

#include <algorithm>
#include <filesystem>

std::string StringExtension::AddPath(std::string_view text, const types::Value& part) {
  return (std::filesystem::path(text) / part.ToText()).string();
}

std::string StringExtension::FirstCharacters(std::string_view text, int count) {
  // A byte of the form 10xxxxxx continues a character; any other begins one. The search ends at
  // the first beginning beyond the count, so with count 1 a two-byte letter followed by "a" stops
  // at the "a" and keeps both bytes. A count of 0 or less stops at the first beginning, and a
  // shorter text is returned whole.
  const auto end = std::ranges::find_if(text, [&count](char byte) {
    const bool beginsCharacter = (byte & 0xC0) != 0x80;
    return beginsCharacter && count-- <= 0;
  });
  return {text.begin(), end};
}
