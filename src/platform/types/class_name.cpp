/*
 * Turns a type's mangled name into a readable one without its namespaces.
 */
#include "types/class_name.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>

namespace types {

std::string ClassName(const std::type_info& type) {
  int status = 0;
  const std::unique_ptr<char, void (*)(void*)> full(
      abi::__cxa_demangle(type.name(), nullptr, nullptr, &status), std::free);
  // If demangling fails, the mangled name has to do.
  std::string name = full ? full.get() : type.name();
  // Searched only before the first '<': a::B<c::D> becomes B<c::D>, not D>.
  const std::size_t separator = name.substr(0, name.find('<')).rfind("::");
  return separator == std::string::npos ? name : name.substr(separator + 2);
}

}  // namespace types
