#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

#include "types/record.h"

// Names an entity in all contexts and in the saved game.
class Uid {
 public:
  // 0, a value that entities bear like any other: Empty stands for no entity.
  constexpr Uid() = default;
  constexpr explicit Uid(std::int32_t value) : value_(value) {}
  constexpr explicit operator std::int32_t() const { return value_; }

  static const Uid Empty;

  // "Uid #7"
  std::string ToString() const;
  // The inverse of ToString; a FormatError when no number follows the first five characters.
  static Uid Parse(std::string_view text);

  friend constexpr bool operator==(Uid, Uid) = default;

 private:
  std::int32_t value_ = 0;

  RECORD(Uid, (value_, ::types::StoredName{"_value"}))
};

inline constexpr Uid Uid::Empty{-1};

template <>
struct std::hash<Uid> {
  std::size_t operator()(Uid uid) const noexcept { return static_cast<std::size_t>(std::int32_t(uid)); }
};
