#pragma once

// What the module.h of every folder speaks of: the composition calls its functions.

class SystemRegistry;

namespace engine {
class SceneObject;
}
namespace inject {
class Container;
}
