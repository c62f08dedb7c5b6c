#pragma once

#include <memory>
#include <optional>

#include "core/uid.h"
#include "core/values/objects.h"
#include "core/values/presentation.h"
#include "engine/content/assets.h"
#include "types/maths.h"

namespace Db::Marker {

// How the screen points at an object of the world. The object and its marker share it.
struct MarkerInfo {
  EMarkerType Type{};
  std::shared_ptr<engine::Sprite> Sprite;
  EObjectType ObjectType = EObjectType::None;
  // From the object's position, in the world.
  types::Vector3 Offset;
  EMarkerApplyType MarkerApplyType = EMarkerApplyType::ApplyToAllObjects;
  // Set in play, not by content.
  std::optional<::Uid> QuestUid;

  MarkerInfo() = default;
  explicit MarkerInfo(EMarkerType type) : Type(type) {}

  RECORD(MarkerInfo, (Type), (Sprite), (ObjectType), (Offset), (MarkerApplyType))
};

}  // namespace Db::Marker
