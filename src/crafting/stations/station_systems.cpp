// How stations get their slots, and how a slot begins and ends its work.

#include "core/binding/system_registry.h"
#include "core/find_entities.h"
#include "core/generated/object_type_component.h"
#include "core/require_player.h"
#include "core/systems/request_system.h"
#include "crafting/building/builds_initialize_system.h"
#include "crafting/craft_entities.h"
#include "crafting/generated/craft_slot_context.h"
#include "crafting/generated/craft_slot_matcher.h"
#include "crafting/generated/craft_station_context.h"
#include "crafting/stations/registration.h"
#include "game_model/generated/coins_component.h"
#include "game_model/generated/count_component.h"
#include "game_model/generated/countdown_component.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/station_component.h"
#include "game_model/generated/uid_component.h"
#include "inventory/container_entities.h"
#include "inventory/container_requests.h"
#include "inventory/generated/container_action_context.h"
#include "inventory/generated/container_context.h"
#include "inventory/generated/in_container_component.h"
#include "ui/generated/signal_context.h"
#include "world/game_entities.h"

namespace Ecs::Game::Systems::Initialize {
namespace {

// Slots are numbered from 1, so a station's indices run from 1 to 4.
constexpr int SlotsPerStation = 4;

// Makes the station at which the player crafts by hand, and after it the default structures.
class RegularStationInitializeSystem final : public Implements<ecs::IInitializeSystem> {
 public:
  INJECT(RegularStationInitializeSystem(GameContext& game, BuildsInitializeSystem& builds))
      : game_(game), builds_(builds) {}

  // Reads the player's Uid straight away, so the player must be there before this runs.
  void Initialize() override {
    const Uid player = RequirePlayer(game_).uid().Value;
    // The regular flag is what lets this station through the filter of
    // InitializeCraftStationSystem. Without it, and not being furniture, the station would get no
    // craft station and no slots.
    CreateStation(game_, player, ::Db::Stations::StationType::Regular)->isRegular(true);
    // Called directly, which fixes its place after the station above. Registering that system on
    // its own as well would run it a second time.
    builds_.Initialize();
  }

 private:
  GameContext& game_;
  BuildsInitializeSystem& builds_;
};

// Mirrors a Game station into the crafting contexts: one craft station under the same Uid, and its
// slots, which are created with that Uid too.
class InitializeCraftStationSystem final : public AAddedSystem<GameEntity> {
 public:
  INJECT(InitializeCraftStationSystem(GameContext& game, CraftStationContext& stations,
                                      CraftSlotContext& slots))
      : AAddedSystem(game, GameMatcher::Station()), stations_(stations), slots_(slots) {}

 private:
  // A Station that is neither regular nor furniture is passed over and gets no slots.
  bool Filter(GameEntity* entity) override {
    return AAddedSystem::Filter(entity) && (entity->isRegular() || entity->isFurniture());
  }

  void OnAdded(GameEntity& entity) override {
    const Uid uid = entity.uid().Value;
    CraftStationEntity& station = *::CreateStation(stations_, uid, entity.station().Type);
    // Copied only when present, so a station without an ObjectType has a craft station without
    // one.
    if (entity.hasObjectType()) station.AddObjectType(entity.objectType().Value);
    station.isRegular(entity.isRegular());
    // Four calls with indices 1, 2, 3 and 4; the last argument is true for index 1 and false for
    // the other three.
    for (int index = 1; index <= SlotsPerStation; ++index) CreateCraftSlot(slots_, uid, index, index == 1);
  }

  CraftStationContext& stations_;
  CraftSlotContext& slots_;
};

}  // namespace
}  // namespace Ecs::Game::Systems::Initialize

namespace Ecs::CraftSlot::Systems {
namespace {

// Sets the isInProcessing flag that CraftingSlotProcessOverSystem asks for, so a slot's work can
// end only after it has begun here.
class CraftingSlotProcessStartSystem final : public AAddedSystem<CraftSlotEntity> {
 public:
  INJECT(CraftingSlotProcessStartSystem(CraftSlotContext& slots, SignalContext& signals))
      : AAddedSystem(slots, CraftSlotMatcher::Countdown()), signals_(signals) {}

 private:
  // The isInProcessing check keeps a countdown that is set again on a working slot from sending a
  // second start signal.
  bool Filter(CraftSlotEntity* slot) override {
    return AAddedSystem::Filter(slot) && slot->isAvailable() && !slot->isInProcessing();
  }

  void OnAdded(CraftSlotEntity& slot) override {
    slot.isInProcessing(true);
    signals_.CreateEntity()->AddSignalCraftingSlotProcessingStart(slot.uid().Value);
  }

  SignalContext& signals_;
};

// A countdown that a speed-up has removed counts as run out.
class CraftingSlotProcessOverSystem final : public ecs::AReactiveSystemWithPool<CraftSlotEntity> {
 public:
  INJECT(CraftingSlotProcessOverSystem(CraftSlotContext& slots, SignalContext& signals))
      : AReactiveSystemWithPool(slots, CraftSlotMatcher::Countdown().Removed()), signals_(signals) {}

 private:
  // Passes a slot with no countdown, or with one that stands at 0; at 3 it is left working.
  // hasCountdown is asked first, so that countdown() is read only where there is one. A slot that
  // never began, is not available or is already destroyed does not complete.
  bool Filter(CraftSlotEntity* slot) override {
    return slot->isInProcessing() && (!slot->hasCountdown() || slot->countdown().CurrentTimeS == 0) &&
           slot->isAvailable() && !slot->isDestroyed();
  }

  void Execute(const std::vector<CraftSlotEntity*>& slots) override {
    for (CraftSlotEntity* slot : slots) {
      // Clearing this flag makes the filter refuse the slot until a new start, so one run gives
      // one completion and one signal.
      slot->isInProcessing(false);
      slot->isCompleted(true);
      if (slot->hasUtcEndDateTime()) slot->RemoveUtcEndDateTime();
      signals_.CreateEntity()->AddSignalCraftingSlotProcessingOver(slot->uid().Value);
    }
  }

  SignalContext& signals_;
};

// What a station was making comes to the inbox when the station falls or is smashed, also when the player
// began it in a window that was still open.
class EmptyDestroyedStationSystem final : public Implements<ecs::IExecuteSystem> {
 public:
  // The group is fetched once and kept by reference, while Execute asks it anew on each run for
  // the slots that hold an ObjectType.
  INJECT(EmptyDestroyedStationSystem(GameContext& game, CraftSlotContext& slots, ContainerContext& containers,
                                     ContainerActionContext& containerRequests))
      : game_(game),
        filled_(slots.GetGroup(CraftSlotMatcher::ObjectType())),
        containers_(containers),
        containerRequests_(containerRequests) {}

  void Execute() override {
    // Walks a copy, because emptying a slot can change the group's membership in the middle of the
    // loop.
    for (CraftSlotEntity* slot : ecs::Copy(filled_)) {
      // The station counts as gone when no Game entity has the Uid in the slot's InContainer;
      // there is no separate flag for it.
      if (GetEntityWithUid(game_, slot->inContainer().Uid)) continue;
      // Only a request is made here, for the slot's full count. GetInboxUid throws when there is
      // no inbox, and as that happens before EmptySlot, the slot then still holds its work.
      CreateAddItemInContainer(containerRequests_,
                               {.ObjectType = slot->objectType().Value,
                                .Count = slot->count().Value,
                                .ContainerUid = GetInboxUid(containers_),
                                .Source = ::Game::Models::Container::ItemToContainerSource::Craft});
      // Read before EmptySlot and added again after it. A slot with a count of 3 and a price of 5
      // sends 3 items to the inbox and ends up emptied, with 5 coins.
      const int price = slot->coins().Value;
      EmptySlot(*slot);
      // It comes back to whoever is about to pay for a speed-up.
      slot->AddCoins(price);
    }
  }

 private:
  const GameContext& game_;
  const ecs::Group<CraftSlotEntity>& filled_;
  const ContainerContext& containers_;
  ContainerActionContext& containerRequests_;
};

}  // namespace
}  // namespace Ecs::CraftSlot::Systems

void Modules::Crafting::Stations::RegisterStationSystems(SystemRegistry& registry) {
  using namespace Ecs::Game::Systems::Initialize;
  using namespace Ecs::CraftSlot::Systems;
  // The systems sit in unnamed namespaces, so nothing outside can name them: a new one has to join
  // this list to run.
  registry.Add<RegularStationInitializeSystem, InitializeCraftStationSystem, CraftingSlotProcessStartSystem,
               CraftingSlotProcessOverSystem, EmptyDestroyedStationSystem>();
}
