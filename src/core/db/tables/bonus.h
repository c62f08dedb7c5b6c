#pragma once

#include "core/db/services/bonus.h"
#include "engine/content/assets.h"
#include "types/interfaces.h"

namespace Db::Bonus::Impls {

// A new one gives nothing and changes nothing.
struct BonusBase final : Extends<engine::DataAsset, IBonusBase> {
  BonusSettings settings;

  const BonusSettings& Settings() const override { return settings; }

  RECORD(BonusBase, (settings))
  RECORD_ATTRIBUTES(types::Required{})
};

}  // namespace Db::Bonus::Impls
