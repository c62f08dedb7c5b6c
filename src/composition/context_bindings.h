#pragma once

class Contexts;

namespace inject {
class Container;
}

// The bindings that need to know the classes of all contexts. In a source of their own, since any change to a
// component compiles it again.
namespace Installers {

// Each under its own class.
void BindContexts(inject::Container& container, Contexts& contexts);
// The listeners of the contexts that are left out here hear nothing.
void BindEventSystems(inject::Container& container, Contexts& contexts);
// In the contexts that are left out here, entities that are flagged destroyed stay.
void BindDestroyedCleanups(inject::Container& container, Contexts& contexts);

}  // namespace Installers
