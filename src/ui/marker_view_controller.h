#pragma once

namespace Db::Marker {
struct MarkerInfo;
}
namespace Ecs::Views::Linkable {
class ILinkable;
}

namespace Game::Marker {

struct IMarkerViewController {
  virtual ~IMarkerViewController() = default;
  // A new view on the HUD, not linked yet. An ArgumentOutOfRangeError for a type that has none.
  virtual ::Ecs::Views::Linkable::ILinkable& CreateMarker(const ::Db::Marker::MarkerInfo& info) = 0;
};

}  // namespace Game::Marker
