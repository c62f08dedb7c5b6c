#pragma once

// The game itself does not use this, FirstCharacters and the two for Base64 aside.

#include <optional>
#include <string>
#include <string_view>

#include "io/encoding.h"
#include "types/enums.h"
#include "types/value.h"

namespace StringExtension {

inline bool IsNullOrEmpty(std::optional<std::string_view> text) { return !text || text->empty(); }

// Spreadsheets say "YES" in capitals, or something else.
inline bool ExelToBool(std::string_view text) { return text == "YES"; }

// The two as parts of a path; a part that is an absolute path stands alone.
std::string AddPath(std::string_view text, const types::Value& part);

// So many characters from the start of a text in UTF-8, none of them cut in two.
std::string FirstCharacters(std::string_view text, int count);

// The named member, or the one of value 0 for a text of less than two letters. An ArgumentError for a name
// that is no member.
template <types::DescribedEnum E>
E ToEnum(std::string_view text) {
  return text.size() > 1 ? types::ParseEnum<E>(text) : E{};
}

}  // namespace StringExtension

namespace MvUtils::CollectionExtensions {

inline std::string Base64Encode(std::string_view plainText) { return io::EncodeBase64(plainText); }
// A FormatError for a text that is no Base64.
inline std::string Base64Decode(std::string_view base64EncodedData) {
  return io::DecodeBase64(base64EncodedData);
}

}  // namespace MvUtils::CollectionExtensions
