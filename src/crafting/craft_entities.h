#pragma once

#include "core/uid.h"
#include "core/values/objects.h"

class CraftSlotContext;
class CraftSlotEntity;
class CraftStationContext;
class CraftStationEntity;

inline namespace CraftStationExtensions {

// It takes the Uid of its Game entity.
CraftStationEntity* CreateStation(CraftStationContext& context, Uid uid, Db::Stations::StationType type);
// A KeyNotFoundError when there is none.
CraftStationEntity& GetCraftStation(const CraftStationContext& context, Uid uid);

}  // namespace CraftStationExtensions

inline namespace CraftSlotExtensions {

// Of the station with that Uid. Indices count from 1.
CraftSlotEntity* CreateCraftSlot(CraftSlotContext& context, Uid containerUid, int index, bool available);
// A KeyNotFoundError when there is none.
CraftSlotEntity& GetCraftSlot(const CraftSlotContext& context, Uid uid);
// Of its result, and whatever belongs to that, also when it is still at work.
void EmptySlot(CraftSlotEntity& slot);

}  // namespace CraftSlotExtensions
