/*
 * Writes a cell as text, in the form "x: 3, y: 0, z: -6".
 */
#include "crafting/construction_place.h"

#include "types/text.h"

namespace Db::Constructions {

std::string ConstructionPlace::ToString() const {
  return types::Format("{0}: {1}, {2}: {3}, {4}: {5}", "x", x, "y", y, "z", z);
}

}  // namespace Db::Constructions
