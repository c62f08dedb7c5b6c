#pragma once

#include "core/db/enums/objects.h"
#include "types/record.h"

namespace Db::Receipts {

// A number of items of one kind: an ingredient, a result, a gift.
struct ItemVo {
  ::Db::EObjectType Type = ::Db::EObjectType::None;
  int Count = 0;

  RECORD(ItemVo, (Type), (Count))
};

}  // namespace Db::Receipts
