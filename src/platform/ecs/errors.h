#pragma once

#include <string>
#include <string_view>

#include "types/errors.h"

namespace ecs {

// Misuse of entities and contexts. The text is the message, a line feed and a hint.
class EcsError : public types::InvalidOperationError {
 public:
  EcsError(const std::string& message, const std::string& hint)
      : InvalidOperationError(message + "\n" + hint) {}
};

class MissingComponentError : public EcsError {
 public:
  using EcsError::EcsError;
};

class DuplicateComponentError : public EcsError {
 public:
  using EcsError::EcsError;
};

class DisabledEntityError : public EcsError {
 public:
  using EcsError::EcsError;
};

// For a context that would get a second entity with a component of which there is one at most. Takes the
// component's name and its type's full name.
[[noreturn]] void ThrowUniqueTaken(std::string_view context, const std::string& component,
                                   const std::string& fullTypeName);

}  // namespace ecs
