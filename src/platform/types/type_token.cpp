/*
 * Derives readable type names from the signature text that the compiler gives a template. Name and
 * FullName both go through one table under a mutex: the first request for a seed parses its
 * signature, and later ones find the stored result. The references handed out stay valid, because
 * entries are not erased and unordered_map does not move them.
 */
#include "types/type_token.h"

#include <mutex>
#include <string_view>
#include <unordered_map>

namespace types {
namespace {

struct Names {
  std::string name;
  std::string fullName;
};

void ReplaceAll(std::string& text, std::string_view from, std::string_view to) {
  // Goes on behind the inserted text, so a replacement that contains the searched text is not
  // replaced again.
  for (std::size_t at = text.find(from); at != std::string::npos; at = text.find(from, at + to.size())) {
    text.replace(at, from.size(), to);
  }
}

// As GCC and as clang spell them.
std::string BuiltInName(std::string_view type) {
  static constexpr std::pair<std::string_view, std::string_view> names[] = {
      {"bool", "Boolean"},      {"char", "Char"},
      {"signed char", "SByte"}, {"unsigned char", "Byte"},
      {"short int", "Int16"},   {"short unsigned int", "UInt16"},
      {"short", "Int16"},       {"unsigned short", "UInt16"},
      {"int", "Int32"},         {"unsigned int", "UInt32"},
      {"long int", "Int64"},    {"long unsigned int", "UInt64"},
      {"long", "Int64"},        {"unsigned long", "UInt64"},
      {"float", "Single"},      {"double", "Double"},
      {"void", "Void"},         {"std::__cxx11::basic_string<char>", "String"},
      {"std::basic_string<char>", "String"},
  };
  for (const auto& [builtIn, name] : names) {
    if (type == builtIn) return std::string(name);
  }
  return {};
}

Names NamesFrom(std::string_view signature) {
  constexpr std::string_view opening = "T = ";
  // Keeps what follows "T = "; the closing bracket goes next. "T = types::Random]" ends as
  // "types.Random" in full and "Random" in short.
  std::string type(signature.substr(signature.find(opening) + opening.size()));
  type.pop_back();
  if (std::string builtIn = BuiltInName(type); !builtIn.empty()) return {builtIn, builtIn};
  ReplaceAll(type, "std::__cxx11::basic_string<char>", "String");
  ReplaceAll(type, "std::basic_string<char>", "String");
  // Must come before "::" turns into dots, as these markers are matched with their colons.
  ReplaceAll(type, "{anonymous}::", "");
  ReplaceAll(type, "(anonymous namespace)::", "");
  ReplaceAll(type, "::", ".");
  const std::size_t end = type.find('<');
  // Searches backwards from the first "<", so dots inside template arguments do not cut the name:
  // "a.Box<b.Item>" gives "Box<b.Item>".
  const std::size_t dot = type.rfind('.', end);
  return {dot == std::string::npos ? type : type.substr(dot + 1), type};
}

const Names& NamesOf(const detail::TypeSeed* seed) {
  static std::mutex mutex;
  static std::unordered_map<const detail::TypeSeed*, Names> known;
  std::lock_guard lock(mutex);
  auto found = known.find(seed);
  if (found == known.end()) {
    // A token without a seed gets two empty names.
    found = known.emplace(seed, seed ? NamesFrom(seed->signature) : Names{}).first;
  }
  return found->second;
}

}  // namespace

const std::string& TypeToken::Name() const { return NamesOf(seed_).name; }
const std::string& TypeToken::FullName() const { return NamesOf(seed_).fullName; }

}  // namespace types
