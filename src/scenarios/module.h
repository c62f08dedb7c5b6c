#pragma once

namespace Modules::Scenarios {

// Lets content files name the classes of the scenes that only scenarios and developers load.
void RegisterClasses();

}  // namespace Modules::Scenarios
