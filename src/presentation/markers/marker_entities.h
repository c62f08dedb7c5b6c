#pragma once

#include <memory>

#include "core/uid.h"
#include "ecs/entity_set.h"

class MarkerContext;
class MarkerEntity;
namespace Db::Marker {
struct MarkerInfo;
}

namespace Ecs::Marker {
inline namespace MarkerExtensions {

// Visible, and not yet active. The offset is how far it floats above its owner, in units of the HUD.
MarkerEntity* CreateMarker(MarkerContext& context, std::shared_ptr<::Db::Marker::MarkerInfo> info, Uid owner,
                           float offset);
// The first of these markers that follows the owner, or null.
MarkerEntity* OwnerHasMarker(ecs::Entities<MarkerEntity> markers, Uid owner);

}  // namespace MarkerExtensions
}  // namespace Ecs::Marker
