#pragma once

#include <cstddef>
#include <span>
#include <vector>

namespace MvUtils {

// A buffer for the bytes of a save file, made once and handed from job to job: one user at a time.
struct DataPool {
  static constexpr int Size = 2 * 1024 * 1024;

  // Never grows.
  std::vector<std::byte> Buffer = std::vector<std::byte>(Size);
  // How many bytes are valid, from the start.
  int Position = 0;

  std::span<const std::byte> Content() const { return std::span(Buffer).first(Position); }
};

}  // namespace MvUtils
