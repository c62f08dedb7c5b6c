#pragma once

#include <vector>

#include "types/errors.h"

namespace GrassEngine::Native {
inline namespace NativeUtils {

// For buffers that must never allocate again: an ArgumentError for a size that the list has no room for.
template <class T>
void ResizeList(std::vector<T>& list, int size) {
  if (size < 0 || static_cast<std::size_t>(size) > list.capacity())
    throw types::ArgumentError("invalid size to resize.");
  list.resize(size);
}

}  // namespace NativeUtils
}  // namespace GrassEngine::Native
