#pragma once

namespace engine {

// Lets content files name the engine's own component and asset classes.
void RegisterEngineClasses();

}  // namespace engine
