#pragma once

#include "core/binding/module.h"

// The player's body, and what he holds.
namespace Modules::Presentation::Player {

void RegisterViews();

// The shares of RegisterViews.
void RegisterModelBehaviours();
void RegisterRigClasses();

void BindItemHandlers(inject::Container& container);

}  // namespace Modules::Presentation::Player
