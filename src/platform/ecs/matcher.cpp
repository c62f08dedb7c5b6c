#include "ecs/matcher.h"

#include <algorithm>

namespace ecs {

void AnyMatcher::Include(Indexes& set, int index) {
  const auto place = std::ranges::lower_bound(set, index);
  if (place == set.end() || *place != index) set.insert(place, index);
}

void AnyMatcher::Include(Indexes& set, const AnyMatcher& matcher) {
  for (int index : matcher.Indices()) Include(set, index);
}

std::vector<int> AnyMatcher::Indices() const {
  Indexes indices = all_;
  for (int index : any_) Include(indices, index);
  for (int index : none_) Include(indices, index);
  return indices;
}

std::string AnyMatcher::ToString() const {
  std::string text;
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
