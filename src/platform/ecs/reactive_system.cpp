/*
 * Gives the dynamic class of a system as a readable name without its namespaces.
 */
#include "ecs/reactive_system.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>

namespace ecs {

std::string ClassName(const ISystem& system) {
  int status = 0;
  const std::unique_ptr<char, void (*)(void*)> full(
      abi::__cxa_demangle(typeid(system).name(), nullptr, nullptr, &status), std::free);
  std::string name = full ? full.get() : typeid(system).name();
  // Searches only before the first '<', as template arguments have namespaces too: a::B<c::D>
  // becomes B<c::D>.
  const std::size_t separator = name.substr(0, name.find('<')).rfind("::");
  return separator == std::string::npos ? name : name.substr(separator + 2);
}

}  // namespace ecs
