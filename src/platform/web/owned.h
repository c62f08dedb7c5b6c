#pragma once

#include <memory>

namespace web {

template <auto free>
struct Free {
  void operator()(auto* resource) const { free(resource); }
};

// An object of a C library, with the function that frees it.
template <class T, auto free>
using Owned = std::unique_ptr<T, Free<free>>;

}  // namespace web
