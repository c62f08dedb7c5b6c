/*
 * Finds the references to scene objects in a component's described fields, however deeply records,
 * lists and optionals nest them. The visitor gets each one's type and address, so it can change
 * the reference in place.
 */
#include "engine/content/object_references.h"

namespace engine {
namespace {

void Visit(const types::ValueType& type, void* value, const ObjectReferenceVisitor& visit) {
  switch (type.kind()) {
    case types::ValueKind::Reference:
      // References to assets have the same kind; the cast leaves them out.
      if (const auto* reference = dynamic_cast<const ObjectReferenceType*>(&type)) visit(*reference, value);
      break;
    case types::ValueKind::Record:
      for (const types::Field& field : static_cast<const types::RecordType&>(type).fields()) {
        Visit(field.Type(), field.In(value), visit);
      }
      break;
    case types::ValueKind::List: {
      const auto& list = static_cast<const types::ListType&>(type);
      for (std::size_t i = 0; i < list.Size(value); ++i) Visit(list.Element(), list.At(value, i), visit);
      break;
    }
    case types::ValueKind::Optional: {
      const auto& optional = static_cast<const types::OptionalType&>(type);
      // An empty optional holds nothing to visit.
      if (void* held = optional.Get(value)) Visit(optional.Element(), held, visit);
      break;
    }
    default:
      break;
  }
}

}  // namespace

void VisitObjectReferences(Component& component, const ObjectReferenceVisitor& visit) {
  const ComponentClass& own = component.Class();
  // A class without described fields has no references to show.
  if (const types::RecordType* fields = own.fields()) Visit(*fields, own.record(component), visit);
}

}  // namespace engine
