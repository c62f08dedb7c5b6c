/*
 * Translates between enumeration values and texts by walking the member list in declaration order,
 * so of two members with one value the first gives the name. Flags are taken apart into names and
 * put together again from them.
 */
#include "types/enums.h"

#include "types/errors.h"
#include "types/text.h"

namespace types {

std::string EnumText(std::span<const EnumMember> members, std::int64_t value) {
  for (const EnumMember& member : members) {
    if (member.value == value) return member.name;
  }
  // Combined flags: every member whose bits are set must be needed to make up the value.
  std::int64_t rest = value;
  std::string text;
  for (const EnumMember& member : members) {
    // Without the first test a member of value 0 would match every value. Bits already named are
    // gone from rest, so no member repeats them.
    if (member.value <= 0 || (rest & member.value) != member.value) continue;
    rest &= ~member.value;
    if (!text.empty()) text += ", ";
    text += member.name;
  }
  // With members 1 and 2, the value 3 gives both names, while 5 leaves bit 4 over and gives "5".
  // An unnamed 0 gives "0".
  return rest == 0 && !text.empty() ? text : std::to_string(value);
}

std::optional<std::int64_t> FindEnumValue(std::span<const EnumMember> members, std::string_view name,
                                          Case letters) {
  for (const EnumMember& member : members) {
    if (letters == Case::Exact ? name == member.name : EqualsIgnoreCase(name, member.name))
      return member.value;
  }
  const std::size_t comma = name.find(", ");
  if (comma == std::string_view::npos) return std::nullopt;
  // Splits at the first comma and recurses for the remainder; one unknown name makes the whole
  // text invalid.
  const auto first = FindEnumValue(members, name.substr(0, comma), letters);
  const auto rest = FindEnumValue(members, name.substr(comma + 2), letters);
  return first && rest ? std::optional(*first | *rest) : std::nullopt;
}

std::int64_t ParseEnumValue(std::span<const EnumMember> members, std::string_view name, Case letters,
                            const std::string& enumName) {
  // Tests whether a value was found, not the value itself, so a member of value 0 counts.
  if (auto value = FindEnumValue(members, name, letters)) return *value;
  throw ArgumentError("Requested value '" + std::string(name) + "' was not found in " + enumName + ".");
}

void ThrowUnhandled(const std::string& enumName, const std::string& value) {
  throw ArgumentOutOfRangeError(enumName, value, "Unhandled " + enumName + "." + value);
}

}  // namespace types
