/*
 * Keeps the settings of each construction and the two materials for its preview, and looks
 * settings up by object type.
 */
#pragma once

#include <vector>

#include "core/db/find.h"
#include "core/db/items/constructions.h"
#include "engine/rendering/material.h"

namespace Db::Constructions::Impls {

struct ConstructionsBase final : Extends<engine::DataAsset, IConstructionsBase> {
  std::shared_ptr<engine::Material> previewSuccess;
  std::shared_ptr<engine::Material> previewFail;
  std::vector<ConstructionSettingVo> constructions;

  const ConstructionSettingVo& Get(EObjectType type) const override {
    // Db:: is needed because the member Get hides the free function of that name. The result
    // refers into constructions, so it lasts only as long as the table and its vector stay
    // unchanged.
    return Db::Get(constructions, &ConstructionSettingVo::type, type,
                   "[Constructions] No setting for construction: ");
  }
  std::shared_ptr<engine::Material> PreviewSuccess() const override { return previewSuccess; }
  std::shared_ptr<engine::Material> PreviewFail() const override { return previewFail; }

  RECORD(ConstructionsBase, (previewSuccess, types::Required{}), (previewFail, types::Required{}),
         (constructions))
};

}  // namespace Db::Constructions::Impls
