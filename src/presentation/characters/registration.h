#pragma once

// The models that the player and enemies wear, and what their animations tell.
namespace Modules::Presentation::Characters {

void RegisterClasses();

}  // namespace Modules::Presentation::Characters
