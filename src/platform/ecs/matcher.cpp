/*
 * Builds, compares and prints the three index sets of a matcher. Both forms of Include go through
 * Insert, which keeps each set ascending and free of duplicates, so equality can compare the
 * vectors directly, whatever order the indices were given in.
 */
#include "ecs/matcher.h"

#include <algorithm>

namespace ecs {

namespace {

void Insert(std::vector<int>& set, int index) {
  const auto place = std::ranges::lower_bound(set, index);
  if (place == set.end() || *place != index) set.insert(place, index);
}

}  // namespace

AnyMatcher::AnyMatcher() = default;
AnyMatcher::AnyMatcher(int index, std::span<const std::string_view> names) : all_{index}, names_(names) {}
AnyMatcher::AnyMatcher(const AnyMatcher&) = default;
AnyMatcher& AnyMatcher::operator=(const AnyMatcher&) = default;
AnyMatcher::~AnyMatcher() = default;

bool AnyMatcher::operator==(const AnyMatcher& other) const {
  return all_ == other.all_ && any_ == other.any_ && none_ == other.none_;
}

void AnyMatcher::Include(Indexes AnyMatcher::*set, int index) { Insert(this->*set, index); }

void AnyMatcher::Include(Indexes AnyMatcher::*set, const AnyMatcher& matcher) {
  // Flattens the other matcher: its none_ indices land in the chosen set like those of all_ and
  // any_.
  for (int index : matcher.Indices()) Insert(this->*set, index);
  if (names_.empty()) names_ = matcher.names_;
}

std::vector<int> AnyMatcher::Indices() const {
  Indexes indices = all_;
  for (int index : any_) Insert(indices, index);
  for (int index : none_) Insert(indices, index);
  return indices;
}

std::string AnyMatcher::ToString() const {
  std::string text;
  // Skips empty sets. Without names, all_ {1, 4} and none_ {7} give "AllOf(1, 4).NoneOf(7)".
  auto add = [&](const char* word, const Indexes& set) {
    if (set.empty()) return;
    if (!text.empty()) text += '.';
    text += word;
    char separator = '(';
    for (int index : set) {
      text += separator;
      if (separator == ',') text += ' ';
      separator = ',';
      text += names_.empty() ? std::to_string(index) : std::string(names_[static_cast<std::size_t>(index)]);
    }
    text += ')';
  };
  add("AllOf", all_);
  add("AnyOf", any_);
  add("NoneOf", none_);
  return text;
}

}  // namespace ecs
