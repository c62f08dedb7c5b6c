/*
 * Builds the error for a second entity with a component that a context holds once.
 */
#include "ecs/errors.h"

#include <cctype>

namespace ecs {

void ThrowUniqueTaken(std::string_view context, const std::string& component,
                      const std::string& fullTypeName) {
  std::string accessor = component;
  // The name must not be empty. The inner cast matters because tolower does not accept negative
  // values.
  accessor[0] = static_cast<char>(std::tolower(static_cast<unsigned char>(accessor[0])));
  throw EcsError("Could not set " + component + "!\n" + std::string(context) +
                     " already has an entity with " + fullTypeName + "!",
                 "You should check if the context already has a " + accessor +
                     "Entity before setting it or use context.Replace" + component + "().");
}

}  // namespace ecs
