#pragma once

#include <vector>

#include "core/db/items/objects.h"
#include "core/db/patch.h"
#include "core/values/construction_place.h"
#include "types/interfaces.h"

namespace Db::Constructions {

// A piece of a building that stands when a new game begins.
struct DefaultStructureVo : Objects::Vo::ObjectVo {
  ConstructionPlace Place;
  int Angle = 0;

  RECORD_EXTENDS(DefaultStructureVo, Objects::Vo::ObjectVo, (Place), (Angle))
};

struct IDefaultStructureBase : Implements<Core::Utils::SettingsPatch::IPatcher> {
  virtual const std::vector<DefaultStructureVo>& Structures() const = 0;
};

}  // namespace Db::Constructions
