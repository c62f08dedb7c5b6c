#pragma once

// What the module.h of every folder speaks of. That header is all that the composition knows of a folder.

class SystemRegistry;

namespace engine {
class SceneObject;
}
namespace inject {
class Container;
}
