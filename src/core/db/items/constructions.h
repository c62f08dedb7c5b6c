#pragma once

#include <memory>

#include "core/db/items/objects.h"
#include "types/enums.h"

namespace engine {
class Material;
}

// What can be built, and what holds it up.
namespace Db::Constructions {

// Flags. None stands for furniture and other pieces that stand freely on a floor.
ENUM(ESectionType, (None, 1), (Floor, 2), (Wall, 4), (Pillar, 8), (Stairs, 16))

ENUM(EConstructionType, (Structure, 0), (Furniture, 1))

struct ConstructionSettingVo : Objects::Vo::ObjectVo {
  // Of a new piece.
  int health = 0;
  ESectionType sectionType = ESectionType::None;
  // All that it can hold up.
  ESectionType supportType = ESectionType::None;
  // The game itself does not read this.
  EConstructionType constructionType = EConstructionType::Structure;

  RECORD_EXTENDS(ConstructionSettingVo, Objects::Vo::ObjectVo, (health), (sectionType), (supportType),
                 (constructionType))
};

struct IConstructionsBase {
  virtual ~IConstructionsBase() = default;
  // An error for a kind that cannot be built.
  virtual const ConstructionSettingVo& Get(EObjectType type) const = 0;
  // What a piece looks like while it is placed: where it may stand, and where it may not.
  virtual std::shared_ptr<engine::Material> PreviewSuccess() const = 0;
  virtual std::shared_ptr<engine::Material> PreviewFail() const = 0;
};

}  // namespace Db::Constructions
