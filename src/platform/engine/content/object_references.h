#pragma once

#include <functional>

#include "engine/objects/component.h"

namespace engine {

using ObjectReferenceVisitor = std::function<void(const ObjectReferenceType& type, void* reference)>;

// Calls for each reference to an object or component in the described fields of a component, also within
// their records and lists.
void VisitObjectReferences(Component& component, const ObjectReferenceVisitor& visit);

}  // namespace engine
