/*
 * Creates, looks up and clears the entities of craft stations and their slots. A slot is tied to
 * its station only by the station's Uid in its InContainer component, so the station's Uid has to
 * be known before its slots are made.
 */
#include "crafting/craft_entities.h"

#include "core/find_entities.h"
#include "core/uid_generator.h"
#include "crafting/generated/craft_slot_context.h"
#include "crafting/generated/craft_station_context.h"
#include "types/errors.h"
#include "types/text.h"

inline namespace CraftStationExtensions {

CraftStationEntity* CreateStation(CraftStationContext& context, Uid uid, Db::Stations::StationType type) {
  CraftStationEntity* const station = context.CreateEntity();
  station->AddUid(uid);
  station->AddStation(type);
  return station;
}

CraftStationEntity& GetCraftStation(const CraftStationContext& context, Uid uid) {
  CraftStationEntity* const station = GetEntityWithUid(context, uid);
  if (!station) throw types::KeyNotFoundError(types::Format("There is no craft station {0}", uid.ToString()));
  return *station;
}

}  // namespace CraftStationExtensions

inline namespace CraftSlotExtensions {

CraftSlotEntity* CreateCraftSlot(CraftSlotContext& context, Uid containerUid, int index, bool available) {
  CraftSlotEntity* const slot = context.CreateEntity();
  // The slot gets a fresh Uid of its own, unlike a station, whose Uid is handed in.
  slot->AddUid(UidGenerator::Next());
  slot->AddInContainer(containerUid);
  slot->AddIndex(index);
  slot->isAvailable(available);
  return slot;
}

CraftSlotEntity& GetCraftSlot(const CraftSlotContext& context, Uid uid) {
  CraftSlotEntity* const slot = GetEntityWithUid(context, uid);
  if (!slot) throw types::KeyNotFoundError(types::Format("There is no craft slot {0}", uid.ToString()));
  return *slot;
}

void EmptySlot(CraftSlotEntity& slot) {
  // Object type and count are taken as present, so call this only for a slot that has both; the
  // parts tested below are optional. Uid, container, index and availability stay, which leaves the
  // slot ready for another craft.
  slot.RemoveObjectType();
  if (slot.hasCoins()) slot.RemoveCoins();
  slot.RemoveCount();
  if (slot.hasCountdown()) slot.RemoveCountdown();
  if (slot.hasUtcEndDateTime()) slot.RemoveUtcEndDateTime();
  slot.isCompleted(false);
  slot.isInProcessing(false);
}

}  // namespace CraftSlotExtensions
