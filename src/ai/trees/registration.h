#pragma once

#include "core/binding/module.h"

// The trees of enemies, made from their files.
namespace Modules::Ai::Trees {

// It builds with whatever builders of tasks are bound.
void BindFactory(inject::Container& container);

}  // namespace Modules::Ai::Trees
