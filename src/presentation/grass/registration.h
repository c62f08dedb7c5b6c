#pragma once

// The grass of a location.
namespace Modules::Presentation::Grass {

void RegisterClasses();

}  // namespace Modules::Presentation::Grass
