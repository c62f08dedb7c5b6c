/*
 * Gathers the names of planned bindings in one object for each container and logs their number and
 * the first few when it is initialized.
 */
#include "core/binding/still_to_come.h"

#include <fmt/format.h>

#include <algorithm>
#include <span>

#include "engine/objects/scene_object.h"
#include "types/log.h"

void StillToCome::Initialize() {
  // Of five names the log shows the count, the first three and an ellipsis.
  const std::span first(names.data(), std::min<std::size_t>(names.size(), 3));
  types::Log::Info(fmt::format("[{}] {} still to come: {}{}",
                               container_.holder() ? container_.holder()->name() : "Container", names.size(),
                               fmt::join(first, ", "), first.size() < names.size() ? ", …" : ""));
}

void ToCome(inject::Container& container, std::initializer_list<std::string_view> names) {
  // Later calls extend the same list. It holds only views, so the text must outlive it, as
  // literals do.
  if (!container.IsBound<StillToCome>()) container.BindSelfAndInterfaces<StillToCome>().Single();
  std::vector<std::string_view>& all = container.Resolve<StillToCome>().names;
  all.insert(all.end(), names);
}
