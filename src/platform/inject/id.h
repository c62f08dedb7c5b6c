#pragma once

#include <concepts>
#include <cstdint>
#include <string>
#include <type_traits>
#include <utility>

#include "types/type_token.h"

namespace inject {

// Tells apart bindings of one contract, or declarations of one signal: a member of an enumeration or a text.
// Most have none.
class Id {
 public:
  Id() = default;
  Id(std::string text) : kind_(types::TypeOf<std::string>()), text_(std::move(text)) {}
  Id(const char* text) : Id(std::string(text)) {}
  template <class E>
  requires std::is_enum_v<E> Id(E member)
      : kind_(types::TypeOf<E>()), number_(static_cast<std::int64_t>(member)) {}

  friend bool operator==(const Id&, const Id&) = default;

 private:
  types::TypeToken kind_;
  std::int64_t number_ = 0;
  std::string text_;
};

}  // namespace inject
