/*
 * Looks up the fixed texts of an offer by its type. The map is built on the first call and lives
 * until the program ends, so callers may keep the reference.
 */
#include "core/models/hint.h"

#include <map>

namespace Core::Models::Hint {

const HintTexts& HintTexts::GetTexts(EHintType type) {
  static const std::map<EHintType, HintTexts> texts{
      {EHintType::InventoryExpand, {"Expand your inventory?", "EXPAND"}},
      {EHintType::AddRequiredTool, {"Get FREE \n{0}", "ADD"}},
      {EHintType::AddFuelItemsToBalloon, {"Add fuel items into balloon \n in order to take off", "TAKE OFF"}},
      {EHintType::EquipWeapon, {"Get FREE \n{0}", "EQUIP"}},
  };
  const auto found = texts.find(type);
  // A new type needs a row above, or it ends here.
  if (found == texts.end()) types::ThrowUnhandled(type);
  return found->second;
}

}  // namespace Core::Models::Hint
