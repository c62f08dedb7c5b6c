#pragma once

#include <string>
#include <string_view>

namespace types {

struct FunctionName {
  std::string owner;
  std::string name;
};

// Reads what std::source_location tells: "std::vector<int> Game::Pool<T>::Take(int) [with T = Axe]" is the
// function Take of Pool. A lambda counts as the function that it stands in, and a free function has its
// namespace as owner.
FunctionName FunctionNameOf(std::string_view signature);

}  // namespace types
