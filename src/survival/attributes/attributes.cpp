/*
 * Defines the eight constant tables through which a rule can work on an attribute without naming
 * its components. A table has a figure for the value, the active and the permanent maximum, and a
 * figure is three functions that call the accessors of the record they are given. The tables keep
 * nothing of a character, so one table serves all records.
 */
#include "survival/attributes.h"

#include "survival/generated/active_max_armor_component.h"
#include "survival/generated/active_max_health_component.h"
#include "survival/generated/active_max_hunger_component.h"
#include "survival/generated/active_max_oxygen_component.h"
#include "survival/generated/active_max_stamina_component.h"
#include "survival/generated/active_max_strength_component.h"
#include "survival/generated/active_max_thirst_component.h"
#include "survival/generated/active_max_vitality_component.h"
#include "survival/generated/armor_component.h"
#include "survival/generated/attribute_entity.h"
#include "survival/generated/health_component.h"
#include "survival/generated/hunger_component.h"
#include "survival/generated/oxygen_component.h"
#include "survival/generated/permanent_max_armor_component.h"
#include "survival/generated/permanent_max_health_component.h"
#include "survival/generated/permanent_max_hunger_component.h"
#include "survival/generated/permanent_max_oxygen_component.h"
#include "survival/generated/permanent_max_stamina_component.h"
#include "survival/generated/permanent_max_strength_component.h"
#include "survival/generated/permanent_max_thirst_component.h"
#include "survival/generated/permanent_max_vitality_component.h"
#include "survival/generated/stamina_component.h"
#include "survival/generated/strength_component.h"
#include "survival/generated/thirst_component.h"
#include "survival/generated/vitality_component.h"

// The name is passed twice because the preprocessor cannot change the case of a letter:
// FIGURE(Health, health) calls hasHealth(), health().Value and ReplaceHealth(value). The lambdas
// capture nothing, as they must to become plain function pointers.
#define FIGURE(Name, accessor)                                                    \
  Figure {                                                                        \
    [](const AttributeEntity& record) { return record.has##Name(); },             \
        [](const AttributeEntity& record) { return record.accessor().Value; },    \
        [](AttributeEntity& record, float value) { record.Replace##Name(value); } \
  }

// With constinit the tables are ready before any dynamic initializer runs, in whatever file. The
// extern declaration in the header must come first: without it a const at namespace scope would be
// local to this file.
#define ATTRIBUTE(Name, accessor)                                     \
  constinit const Attribute Name {                                    \
    FIGURE(Name, accessor), FIGURE(ActiveMax##Name, activeMax##Name), \
        FIGURE(PermanentMax##Name, permanentMax##Name)                \
  }

namespace Survival {

// Expands to the members for armor, activeMaxArmor and permanentMaxArmor, so an attribute added to
// this list needs all three components.
ATTRIBUTE(Armor, armor);
ATTRIBUTE(Health, health);
ATTRIBUTE(Hunger, hunger);
ATTRIBUTE(Oxygen, oxygen);
ATTRIBUTE(Stamina, stamina);
ATTRIBUTE(Strength, strength);
ATTRIBUTE(Thirst, thirst);
ATTRIBUTE(Vitality, vitality);

}  // namespace Survival
