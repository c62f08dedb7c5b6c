/*
 * Marks each way point in the editor with a blue wire sphere and a label one unit above its
 * centre; elsewhere it draws nothing.
 */
#include "presentation/location_view.h"

#include "core/utils/device/platform.h"
#include "engine/debug/gizmos.h"

namespace Ecs::Views::Linkable::Impl::Location {

void WayPointView::OnGizmos() {
  if (!::Utils::PlatformUtils::IsEditor()) return;
  auto& gizmos = engine::Device::Current().Part<engine::Gizmos>();
  gizmos.color({0, 0, 1, 1});
  gizmos.DrawWireSphere(object().position(), 1);
  gizmos.DrawLabel(object().position() + types::Vector3::Up, "Way Point");
}

}  // namespace Ecs::Views::Linkable::Impl::Location
