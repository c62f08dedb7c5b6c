/*
 * Fills the slots of a crafting station and brings the results to the player. A craft claims a
 * slot that is available and has no object type; from then on the object type marks it as
 * occupied, and time, count and price are kept on the slot itself. Taking a result only makes
 * container requests that carry the slot's Uid, and a failure comes back later through their fail
 * actions. Until such a request has failed, the slot counts as being taken, which keeps a second
 * call from handing out the same result twice. Craft spends ingredients itself, while callers of
 * InstantCraft see to payment.
 */
#include "crafting/craft_service.h"

#include <algorithm>

#include "core/binding/proxy_binding.h"
#include "core/db/items/objects.h"
#include "core/utils/time/date_time_service.h"
#include "crafting/craft_entities.h"
#include "crafting/generated/craft_slot_context.h"
#include "crafting/generated/craft_station_context.h"
#include "crafting/receipt_service.h"
#include "crafting/stations/ingredients.h"
#include "crafting/stations/registration.h"
#include "game_model/generated/coins_component.h"
#include "game_model/generated/station_component.h"
#include "inventory/container_entities.h"
#include "inventory/container_requests.h"
#include "inventory/generated/add_item_to_container_component.h"
#include "inventory/generated/container_action_context.h"
#include "inventory/generated/container_action_matcher.h"
#include "inventory/generated/container_context.h"
#include "inventory/generated/craft_item_over_component.h"
#include "types/text.h"
#include "ui/equipment_view.h"

namespace Game::Models::Craft::Impl {
namespace {

using Container::ItemFromContainerSource;
using Container::ItemToContainerSource;
using ::Core::Utils::CompleteActionSourceType;
using ::Db::EObjectType;
using ::Db::Objects::EEquipmentType;
using ::Db::Stations::StationType;

class CraftService final : public Implements<ICraftService> {
 public:
  INJECT(CraftService(ContainerContext& containers, ContainerActionContext& requests,
                      ContainerItemContext& items, CraftSlotContext& slots, CraftStationContext& stations,
                      Container::IContainerService& containerService,
                      ::Db::Objects::IObjectsSettingBase& objects, ::IEquipmentView& equipmentView,
                      ::Ecs::Game::Services::IReceiptService& receipts,
                      MvUtils::DateTimeService::IDateTimeService& clock))
      : containers_(containers),
        requests_(requests),
        items_(items),
        slots_(slots),
        stations_(stations),
        takes_(requests.GetGroup(ContainerActionMatcher::CraftItemOver())),
        ingredients_(containers, items, requests, containerService),
        objects_(objects),
        equipmentView_(equipmentView),
        receipts_(receipts),
        clock_(clock) {}

  // Neither checks nor spends ingredients, and takes no coins: price and sourceType merely travel
  // back in the response. Without a free slot the plain Fail is returned and the source is not
  // filled in.
  CraftResponse InstantCraft(Uid stationUid, EObjectType craftedItemType, CompleteActionSourceType sourceType,
                             int price) override {
    CraftSlotEntity* const slot = FreeSlotOf(stationUid);
    if (!slot) return CraftResponse::Fail;
    CraftResponse response = InternalCraft(TypeOf(stationUid), *slot, craftedItemType, price);
    response.ActionSourceType = sourceType;
    return response;
  }

  // Changes nothing when there is no free slot or when ingredients are short. Both cases give the
  // same Fail, so a caller that wants to tell them apart has to ask for a free slot first, as
  // CraftSystem does.
  CraftResponse Craft(Uid stationUid, EObjectType craftedItemType) override {
    CraftSlotEntity* const slot = FreeSlotOf(stationUid);
    if (!slot) return CraftResponse::Fail;
    const StationType stationType = TypeOf(stationUid);
    const auto ingredients = receipts_.GetIncomeObjects(stationType, craftedItemType);
    if (!ingredients_.AreAtHand(ingredients)) return CraftResponse::Fail;

    // In this order, so that a recipe that raises an error costs nothing.
    const CraftResponse response = InternalCraft(stationType, *slot, craftedItemType, 0);
    ingredients_.Spend(ingredients, ItemFromContainerSource::Craft);
    return response;
  }

  // Drops only the countdown; object type and count stay on the slot, so the result still has to
  // be taken. No coins are charged here. With a stored price of 30 the response says 30 for coins
  // and 0 for any other source.
  SpeedUpCraftingItemResponse SpeedUpItem(Uid craftingSlotUid, CompleteActionSourceType source) override {
    CraftSlotEntity& slot = GetCraftSlot(slots_, craftingSlotUid);
    slot.RemoveCountdown();
    return {.CraftSlotIndex = slot.index().Value,
            .StationType = TypeOf(slot.inContainer().Uid),
            .ItemType = slot.objectType().Value,
            .ItemCount = slot.count().Value,
            .CoinPrice = source == CompleteActionSourceType::Coins ? slot.coins().Value : 0,
            .CompleteActionSourceType = source};
  }

  void TakeItem(Uid craftingSlotUid) override {
    CraftSlotEntity& slot = GetCraftSlot(slots_, craftingSlotUid);
    // An empty slot or a repeated call is ignored, so callers need not guard against a double
    // press.
    if (!slot.hasObjectType() || IsBeingTaken(craftingSlotUid)) return;

    // One item is put on only if it is equipment and nothing of its type is worn yet; a worn item
    // is not replaced.
    const EEquipmentType worn = objects_.GetObject(slot.objectType().Value).EquipmentType;
    if (worn == EEquipmentType::None || FindEquippedItem(containers_, items_, worn))
      TakeIntoInventory(slot, slot.count().Value);
    else
      TakeIntoEquipment(slot, worn);
  }

  bool HasFreeCraftingSlot(Uid stationUid) override { return FreeSlotOf(stationUid) != nullptr; }

  // Tells of a missing slot by Uid::Empty, whereas GetLockedCraftingSlot uses an empty optional.
  Uid GetFreeCraftingSlot(Uid stationUid) override {
    const CraftSlotEntity* const slot = FreeSlotOf(stationUid);
    return slot ? slot->uid().Value : Uid::Empty;
  }

  std::optional<Uid> GetLockedCraftingSlot(Uid stationUid) override {
    for (const CraftSlotEntity* slot : GetEntitiesWithInContainer(slots_, stationUid)) {
      if (!slot->isAvailable()) return slot->uid().Value;
    }
    return std::nullopt;
  }

 private:
  StationType TypeOf(Uid stationUid) const { return GetCraftStation(stations_, stationUid).station().Type; }

  // A locked slot is skipped even when it is empty, and an unlocked one is skipped as long as it
  // has an object type, finished or not.
  CraftSlotEntity* FreeSlotOf(Uid stationUid) const {
    for (CraftSlotEntity* slot : GetEntitiesWithInContainer(slots_, stationUid)) {
      if (slot->isAvailable() && !slot->hasObjectType()) return slot;
    }
    return nullptr;
  }

  // Expects a free slot, because the Add calls below put on components that an occupied slot
  // already has. The price given goes into the response only.
  CraftResponse InternalCraft(StationType stationType, CraftSlotEntity& slot, EObjectType itemType,
                              int price) {
    const int seconds = receipts_.GetProcessTimeS(itemType, stationType);
    const int count = receipts_.GetCount(itemType, stationType);
    // The sandbox tells a time also where there is no recipe.
    if (seconds < 0 || count < 0) {
      // Thrown before the slot is touched, so it stays free. Zero seconds is valid and means that
      // the craft is done at once.
      throw types::ArgumentError(
          types::Format("craftingTimeS should be greater then zero, craftedItemType: {0}", itemType));
    }

    slot.AddObjectType(itemType);
    // With 0 seconds the slot is completed here and gets neither end time nor countdown; with 90
    // it gets an end 90 seconds from now and a countdown of 90.
    if (seconds < 1) {
      slot.isCompleted(true);
    } else {
      slot.AddUtcEndDateTime(clock_.UtcNow() + types::TimeSpan::FromSeconds(seconds));
      slot.AddCountdown(static_cast<float>(seconds));
    }
    slot.AddCount(count);
    // This is the recipe's own price, which SpeedUpItem reports later, and not the price argument.
    slot.ReplaceCoins(receipts_.GetPrice(stationType, itemType));
    return {slot.index().Value, slot.uid().Value, stationType, itemType, count, price};
  }

  // A slot keeps its result for a while after the request for it was made, and after that has succeeded.
  bool IsBeingTaken(Uid slotUid) const {
    // A pending request blocks the slot, and so does one that is destroyed but succeeded. One that
    // is destroyed without success no longer counts, which lets a failed take be tried again.
    return std::ranges::any_of(takes_, [slotUid](const ContainerActionEntity* take) {
      return take->craftItemOver().CraftedSlotUid == slotUid && (!take->isDestroyed() || take->isSuccess());
    });
  }

  // No screen shows the slots of the player's own station, so what he made by hand goes to the inbox. At
  // others it stays, and he is offered room: one free slot is enough to be taken, but a yield of several
  // stacks needs more.
  std::function<void()> FindRoomFor(const CraftSlotEntity& slot) {
    // Runs only when an add has failed, so the slot is read then and not now: a count lowered in
    // the meantime is the one that goes to the inbox.
    return [this, &slot] {
      const Uid uid = slot.uid().Value;
      if (TypeOf(slot.inContainer().Uid) != StationType::Regular) {
        // The callback holds the Uid and starts again from TakeItem, which repeats its checks. If
        // the yield still does not fit, that attempt fails in turn and leads to the next offer.
        requests_.CreateEntity()->AddExpandContainer(GetInventoryUid(containers_), 1,
                                                     [this, uid] { TakeItem(uid); });
        return;
      }
      // Carries the slot's Uid like the other takes, so IsBeingTaken sees the way to the inbox
      // too.
      CreateAddItemInContainer(requests_, {.ObjectType = slot.objectType().Value,
                                           .Count = slot.count().Value,
                                           .ContainerUid = GetInboxUid(containers_),
                                           .Source = ItemToContainerSource::Craft})
          ->AddCraftItemOver(uid);
    };
  }

  // The request is returned so that TakeIntoEquipment can still change its count and its fail
  // action before it is carried out.
  ContainerActionEntity& TakeIntoInventory(const CraftSlotEntity& slot, int count) {
    const EObjectType type = slot.objectType().Value;
    const Uid inventory = GetInventoryUid(containers_);
    ContainerActionEntity& add = *CreateAddItemInContainer(requests_, {.ObjectType = type,
                                                                       .Count = count,
                                                                       .ContainerUid = inventory,
                                                                       .Source = ItemToContainerSource::Craft,
                                                                       .FailAction = FindRoomFor(slot)});
    add.AddCraftItemOver(slot.uid().Value);
    // Made after the add, so that the item is asked for before it is to be selected.
    requests_.CreateEntity()->AddSelectItemInContainer(type, inventory);
    return add;
  }

  // One item is put on; any others go into the inventory, and so does the one that cannot be put on.
  void TakeIntoEquipment(CraftSlotEntity& slot, EEquipmentType worn) {
    // Limited to one item in the place that belongs to this equipment type. It does not carry the
    // slot's Uid yet; which request gets it depends on the count below.
    ContainerActionEntity& equip =
        *CreateAddItemInContainer(requests_, {.ObjectType = slot.objectType().Value,
                                              .Count = 1,
                                              .ContainerUid = containers_.equipmentEntity()->uid().Value,
                                              .Source = ItemToContainerSource::Craft,
                                              .MaxItemCountInSlot = 1,
                                              .SlotIndex = equipmentView_.GetItem(worn).Index});
    const int others = slot.count().Value - 1;
    if (others <= 0) {
      // With a yield of one, this request alone stands for the slot. If it fails, a new request
      // for the inventory takes over the Uid.
      equip.AddCraftItemOver(slot.uid().Value);
      equip.addItemToContainer().Data.FailAction = [this, &slot] { TakeIntoInventory(slot, 1); };
      return;
    }

    // One pass carries out both requests, in this order, and either may fail without the other.
    ContainerActionEntity& rest = TakeIntoInventory(slot, others);
    // The item that could not be put on joins the rest before that request's turn comes: 2 becomes
    // 3. Were the order reversed, the raised count would come too late.
    equip.addItemToContainer().Data.FailAction = [&rest] { ++rest.addItemToContainer().Data.Count; };
    // Replaces the fail action set by TakeIntoInventory, so the search for room is kept inside and
    // called at the end.
    rest.addItemToContainer().Data.FailAction = [&equip, &slot, others, findRoom = FindRoomFor(slot)] {
      // The worn item has left the yield, so the slot goes from 3 to 2 before room is sought;
      // otherwise the next attempt would hand it out again. If neither request succeeded, the slot
      // keeps all 3.
      if (equip.isSuccess()) slot.ReplaceCount(others);
      findRoom();
    };
  }

  const ContainerContext& containers_;
  ContainerActionContext& requests_;
  const ContainerItemContext& items_;
  const CraftSlotContext& slots_;
  const CraftStationContext& stations_;
  // Requests that carry a crafting slot's Uid; IsBeingTaken searches them.
  const ecs::Group<ContainerActionEntity>& takes_;
  Ingredients ingredients_;
  const ::Db::Objects::IObjectsSettingBase& objects_;
  const ::IEquipmentView& equipmentView_;
  const ::Ecs::Game::Services::IReceiptService& receipts_;
  MvUtils::DateTimeService::IDateTimeService& clock_;
};

}  // namespace
}  // namespace Game::Models::Craft::Impl

void Modules::Crafting::Stations::BindCraftService(inject::Container& container) {
  using namespace Game::Models::Craft;
  // The class is hidden in an unnamed namespace, so other code reaches it only through
  // ICraftService and this binding.
  Proxifier::BindProxiedService<ICraftService>(container, inject::ClassOf<Impl::CraftService>());
}
