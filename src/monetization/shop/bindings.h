#pragma once

#include "core/binding/module.h"

// What the topics of the shop give to the module of this folder.
namespace Modules::Shop {

void RegisterClasses();

// --- for the project
void BindPlayerType(inject::Container& container);

// --- for the game
void BindRevenueTargeting(inject::Container& container);

}  // namespace Modules::Shop
