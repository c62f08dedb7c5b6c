#pragma once

#include <typeinfo>

#include "ecs/systems.h"
#include "types/class_name.h"
#include "types/log.h"

// What fails costs only itself. It is logged under the name of its system, and the next system, or the next
// entity that this one deals with, still has its turn.
template <class Turn>
void GiveTurn(const ecs::ISystem& system, const Turn& turn) {
  try {
    turn();
  } catch (...) {
    types::Log::CurrentException(types::ClassName(typeid(system)));
  }
}
