#pragma once

#include <algorithm>
#include <string_view>
#include <vector>

#include "types/text.h"

// How configuration tables are searched: from the first record to the last, so that of several with the same
// key the first one answers.
namespace Db {

// Null when no record has the key. The field or property is named as &WeaponVo::type.
template <class Record, class Field, class Key>
const Record* Find(const std::vector<Record>& records, Field field, const Key& key) {
  const auto found = std::ranges::find(records, key, field);
  return found == records.end() ? nullptr : &*found;
}

// Where no record has the key, an error of the message and the key's text.
template <class Record, class Field, class Key>
const Record& Get(const std::vector<Record>& records, Field field, const Key& key, std::string_view message) {
  if (const Record* found = Find(records, field, key)) return *found;
  if constexpr (std::is_same_v<Key, std::string_view>)
    throw types::Error(std::string(message).append(key));
  else
    throw types::Error(std::string(message) + types::Format("{0}", key));
}

}  // namespace Db
