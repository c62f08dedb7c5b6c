#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/values/presentation.h"
#include "engine/content/assets.h"
#include "types/interfaces.h"
#include "types/maths.h"

namespace engine {
class Material;
}

// Templates, materials, effects and colours that code asks for.
namespace Db::Fx {

struct FxPrefab {
  Impl::FxType Type = Impl::FxType::None;
  std::shared_ptr<engine::Template> Prefab;

  RECORD(FxPrefab, (Type), (Prefab))
  RECORD_ATTRIBUTES(types::Required{})
};

struct IFxObjectBase {
  virtual ~IFxObjectBase() = default;
  virtual const std::vector<FxPrefab>& FxObjects() const = 0;
};

}  // namespace Db::Fx

namespace Db::Prefabs {

struct IPrefabsBase {
  virtual ~IPrefabsBase() = default;
  // An error for a name without a template.
  virtual const engine::Template& Get(std::string_view name) const = 0;
};

struct IMaterialsBase {
  virtual ~IMaterialsBase() = default;
  // An error for a name without a material.
  virtual std::shared_ptr<engine::Material> Get(std::string_view name) const = 0;
};

}  // namespace Db::Prefabs

namespace Db::Colors {

// The game itself does not use this.
struct IColorsBase {
  virtual ~IColorsBase() = default;
  virtual const std::vector<types::Color>& Colors() const = 0;
};

struct SimpleColorsBase : Implements<IColorsBase> {
  std::vector<types::Color> colors;

  const std::vector<types::Color>& Colors() const override { return colors; }
  std::string ToString() const { return types::ValueTypeOf<std::vector<types::Color>>().ToText(&colors, {}); }

  RECORD(SimpleColorsBase, (colors))
};

}  // namespace Db::Colors
