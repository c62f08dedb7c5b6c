#pragma once

#include "types/enums.h"

namespace Db::DropContainer {

ENUM(EDropContainerType, (Simple, 0), (Locked, 1), (Complex, 2))

}  // namespace Db::DropContainer
