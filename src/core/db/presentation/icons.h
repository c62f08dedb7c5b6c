#pragma once

#include <memory>

#include "core/values/enemies.h"
#include "core/values/objects.h"
#include "core/values/presentation.h"
#include "engine/content/assets.h"

namespace Db::Icons {

struct IconObject {
  EObjectType ObjectType = EObjectType::None;
  std::shared_ptr<engine::Sprite> Sprite;

  RECORD(IconObject, (ObjectType), (Sprite))
  RECORD_ATTRIBUTES(types::Required{})
};

struct EnemyIconObject {
  Ai::EEnemyType EnemyType{};
  std::shared_ptr<engine::Sprite> Sprite;

  RECORD(EnemyIconObject, (EnemyType), (Sprite))
  RECORD_ATTRIBUTES(types::Required{})
};

struct IIconsDatabase {
  virtual ~IIconsDatabase() = default;
  // Null for what has no icon.
  virtual std::shared_ptr<engine::Sprite> GetIconObject(EObjectType object) const = 0;
  virtual std::shared_ptr<engine::Sprite> GetIconObject(Ai::EEnemyType enemy) const = 0;
};

struct InteractingIconVo {
  InteractType Type = InteractType::None;
  std::shared_ptr<engine::Sprite> Icon;

  RECORD(InteractingIconVo, (Type), (Icon))
  RECORD_ATTRIBUTES(types::Required{})
};

// Combined types have icons of their own.
struct IInteractingIconBase {
  virtual ~IInteractingIconBase() = default;
  // An error for a type without an icon.
  virtual std::shared_ptr<engine::Sprite> Get(InteractType type) const = 0;
  // The icon while the player aims; null for a type that has none.
  virtual std::shared_ptr<engine::Sprite> GetAimable(InteractType type) const = 0;
};

struct PrimitiveStructureIconVo {
  Building::EPrimitiveStructureType structureType{};
  std::shared_ptr<engine::Sprite> icon;

  RECORD(PrimitiveStructureIconVo, (structureType), (icon))
  RECORD_ATTRIBUTES(types::Required{})
};

struct IPrimitiveStructureIconBase {
  virtual ~IPrimitiveStructureIconBase() = default;
  // An error for a type without an icon.
  virtual std::shared_ptr<engine::Sprite> Get(Building::EPrimitiveStructureType structure) const = 0;
};

}  // namespace Db::Icons
