#pragma once

namespace Modules::Scenarios {

// Lets content files name the classes of the scenes that only scenarios load.
void RegisterClasses();

}  // namespace Modules::Scenarios
