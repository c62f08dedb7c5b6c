#pragma once

#include <cstdint>
#include <memory>
#include <utility>

#include "core/uid.h"
#include "core/values/presentation.h"

namespace Ecs::Utils {

// What is particular to one kind of interaction. Never changed once made.
class IInteractParameters {
 public:
  virtual ~IInteractParameters() = default;
  // Empty when no object is meant.
  virtual Uid GetInteractedObjectUid() const = 0;
  // False for parameters of another kind.
  virtual bool Equals(const IInteractParameters& other) const = 0;
  virtual std::int32_t Hash() const = 0;
};

// What the player can interact with now.
struct InteractInfo {
  ::Db::Icons::InteractType Type{};
  std::shared_ptr<const IInteractParameters> Parameters;
  // Whether the interaction can be carried out.
  bool Success = false;

  InteractInfo() = default;
  InteractInfo(::Db::Icons::InteractType type, std::shared_ptr<const IInteractParameters> parameters)
      : Type(type), Parameters(std::move(parameters)), Success(true) {}

  std::int32_t Hash() const;
  friend bool operator==(const InteractInfo& left, const InteractInfo& right);
};

}  // namespace Ecs::Utils
