#pragma once

// The game itself does not use this, Has aside.

#include <bit>
#include <concepts>
#include <cstdint>

#include "types/enums.h"

namespace Core::Utils::FlagUtils {

// Whether the two share a flag.
template <types::DescribedEnum E>
constexpr bool Has(E flags, E value) {
  return (static_cast<std::int32_t>(flags) & static_cast<std::int32_t>(value)) != 0;
}

// The zero bits below the lowest set one; 32 where none is set.
constexpr int GetCountZeroBitsOnTheRight(std::int32_t v) {
  return std::countr_zero(static_cast<std::uint32_t>(v));
}

}  // namespace Core::Utils::FlagUtils

namespace MvUtils::FlagUtils {

// By ascending unsigned value.
template <types::DescribedEnum E>
E GetFirst() {
  return types::EnumValues<E>().front();
}
template <types::DescribedEnum E>
E GetLast() {
  return types::EnumValues<E>().back();
}

// The lowest flag that is set, or 0.
template <types::DescribedEnum E>
constexpr E GetRightmostFlag(E flags) {
  const auto bits = static_cast<std::uint32_t>(flags);
  return static_cast<E>(bits & -bits);
}

template <types::DescribedEnum E>
constexpr E RemoveFlag(E flags, E removed) {
  return static_cast<E>(static_cast<std::int32_t>(flags) & ~static_cast<std::int32_t>(removed));
}

constexpr std::int32_t GetNextFlag(std::int32_t flag) { return flag << 1; }
// Keeps the sign.
constexpr std::int32_t GetPreviousFlag(std::int32_t flag) { return flag >> 1; }

}  // namespace MvUtils::FlagUtils
