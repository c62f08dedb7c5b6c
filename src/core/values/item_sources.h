#pragma once

#include "types/enums.h"

namespace Game::Models::Container {

// Why items enter a container.
ENUM(ItemToContainerSource, (Default, 0), (Loot, 1), (Harvest, 2), (Craft, 3), (OtherContainer, 4),
     (DropContainer, 5), (InnerContainer, 6), (Enemy, 7), (GenerateContent, 8), (Hint, 9), (Iap, 10),
     (DiaryReward, 11), (Mission, 12))

// Why items leave a container.
ENUM(ItemFromContainerSource, (DiaryReward, 0), (Placement, 1), (Drop, 2), (Use, 3), (FrictionlessCraft, 4),
     (Craft, 5), (DestroyByDurability, 6))

}  // namespace Game::Models::Container
