#pragma once

#include <vector>

#include "engine/objects/component.h"

namespace engine {

template <class Attribute>
struct MarkedField {
  const Attribute& attribute;
  const char* name;
  // Null when the field refers to no live object or component.
  Object* object;
};

// The public fields of a component that carry the attribute, in their order.
template <class Attribute>
std::vector<MarkedField<Attribute>> MarkedFields(Component& component) {
  std::vector<MarkedField<Attribute>> marked;
  const ComponentClass& own = component.Class();
  const types::RecordType* const record = own.fields();
  if (!record) return marked;
  for (const types::Field& field : record->fields()) {
    const Attribute* const attribute = field.attributes.Find<Attribute>();
    if (!attribute || !field.IsPublic()) continue;
    const auto* const reference = dynamic_cast<const ObjectReferenceType*>(&field.Type());
    marked.push_back(
        {*attribute, field.name, reference ? reference->Get(field.In(own.record(component))) : nullptr});
  }
  return marked;
}

}  // namespace engine
