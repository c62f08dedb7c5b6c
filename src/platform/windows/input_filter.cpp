/*
 * Narrows an ordinary raycast to the objects that may be touched, working on a list of its own so
 * that hits already in the caller's list stay.
 */
#include "windows/input_filter.h"

#include <algorithm>

#include "engine/canvas/widgets.h"
#include "engine/objects/scene_object.h"

namespace SimpleUi {

void CustomGraphicRaycaster::Raycast(const types::Vector2& point, std::vector<engine::Graphic*>& hits) const {
  std::vector<engine::Graphic*> own;
  GraphicRaycaster::Raycast(point, own);
  std::erase_if(own, [this](const engine::Graphic* hit) {
    return blockAll_ || (!filter_.empty() && !std::ranges::count(filter_, hit->object().InstanceId()));
  });
  hits.insert(hits.end(), own.begin(), own.end());
}

// An id given twice is stored twice, which changes nothing for Raycast.
void CustomGraphicRaycaster::SetFilter(std::span<const int> ids) {
  filter_.insert(filter_.end(), ids.begin(), ids.end());
}

}  // namespace SimpleUi
