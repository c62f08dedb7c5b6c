#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {

// The short names of the registered component classes that stand right in a namespace, such as "Splash" or
// "Plugins.Loggly".
std::vector<std::string> ComponentNamesIn(std::string_view space);

}  // namespace engine
