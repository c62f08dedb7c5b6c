#pragma once

namespace engine {

// Lets content files name the engine's own component and asset classes. Every device does it.
void RegisterEngineClasses();

}  // namespace engine
