#pragma once

namespace inject {
class Container;
}

// Each section of a snapshot has an access, which says which entities it holds and what they get back at a
// load besides their records.
namespace Ecs::Access {

void BindContainerSections(inject::Container& container);
void BindPlayerSections(inject::Container& container);
void BindWorldSections(inject::Container& container);

}  // namespace Ecs::Access
