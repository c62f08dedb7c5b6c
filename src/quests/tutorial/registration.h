#pragma once

#include "core/binding/module.h"

// The tutorial's steps and highlights.
namespace Modules::Quests::Tutorial {

void RegisterNodes();
void RegisterHighlights();
void RegisterSystems(SystemRegistry& registry);

void BindBuilders(inject::Container& container);
void BindStart(inject::Container& container);

}  // namespace Modules::Quests::Tutorial
