/*
 * Compares and hashes InteractInfo by value, following Parameters into the object, so that infos
 * made anew in each frame can still be equal.
 */
#include "actions/interact_info.h"

namespace Ecs::Utils {

std::int32_t InteractInfo::Hash() const {
  auto hash = static_cast<std::uint32_t>(Type) * 397;
  if (Parameters) hash ^= static_cast<std::uint32_t>(Parameters->Hash());
  return static_cast<std::int32_t>((hash * 397) ^ (Success ? 1u : 0u));
}

bool operator==(const InteractInfo& left, const InteractInfo& right) {
  if (left.Type != right.Type || left.Success != right.Success) return false;
  // At least one is null here, so the pointers match only if both are.
  if (!left.Parameters || !right.Parameters) return left.Parameters == right.Parameters;
  return left.Parameters->Equals(*right.Parameters);
}

}  // namespace Ecs::Utils
