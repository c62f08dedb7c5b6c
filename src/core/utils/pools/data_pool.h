#pragma once

#include <cstddef>
#include <span>
#include <string>
#include <vector>

#include "types/errors.h"

namespace MvUtils {

// An ArgumentOutOfRangeError where there are not so many.
inline std::span<const std::byte> FirstBytes(std::span<const std::byte> bytes, int count) {
  if (count < 0 || count > std::ssize(bytes))
    throw types::ArgumentOutOfRangeError("count", std::to_string(count), "The buffer has not so many bytes");
  return bytes.first(count);
}

// A buffer for the bytes of a save file, made once and handed from job to job: one user at a time.
struct DataPool {
  static constexpr int Size = 2 * 1024 * 1024;

  // Never grows.
  std::vector<std::byte> Buffer = std::vector<std::byte>(Size);
  // How many bytes are valid, from the start.
  int Position = 0;

  std::span<const std::byte> Content() const { return FirstBytes(Buffer, Position); }
};

}  // namespace MvUtils
