#pragma once

#include <string>
#include <typeinfo>

namespace types {

// ClassName(typeid(system)) is "CraftSystem": the short name of a class that is known only at run time.
std::string ClassName(const std::type_info& type);

}  // namespace types
