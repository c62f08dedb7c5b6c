/*
 * Finds the cast that turns a pointer to an object into a pointer to one of its class's
 * interfaces.
 */
#include "inject/class.h"

#include <algorithm>

#include "types/errors.h"

namespace inject {

Contract::Cast Class::CastTo(types::TypeToken contract) const {
  if (contract == type) return nullptr;
  const auto found = std::ranges::find(interfaces, contract, &Contract::type);
  if (found == interfaces.end()) throw types::InvalidCastError(type.Name() + " is no " + contract.Name());
  return found->cast;
}

}  // namespace inject
