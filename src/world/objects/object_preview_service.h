#pragma once

#include "core/values/objects.h"
#include "types/maths.h"

namespace Game::Services {

struct IObjectPreviewService {
  virtual ~IObjectPreviewService() = default;
  // Leaves a copy of the object there, which fades and goes by itself.
  virtual void Show(::Db::EObjectType type, const types::Vector3& position,
                    const types::Quaternion& rotation) = 0;
};

}  // namespace Game::Services
