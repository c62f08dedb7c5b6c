#pragma once

class AttributeEntity;

// Lets one rule be written for all attributes.
namespace Survival {

// One of the numbers of an attribute record.
struct Figure {
  bool (*IsIn)(const AttributeEntity& record);
  // An error when the record has none.
  float (*Of)(const AttributeEntity& record);
  // Adds it when the record has none.
  void (*Replace)(AttributeEntity& record, float value);
};

struct Attribute {
  Figure value;
  // The ceiling in force, which exhaustion lowers below the permanent one.
  Figure activeMax;
  Figure permanentMax;
};

extern const Attribute Armor, Health, Hunger, Oxygen, Stamina, Strength, Thirst, Vitality;

}  // namespace Survival
