// What comes of an interaction. Its command marks objects as Interacted for the rest of the frame, and each
// kind of object has a system that acts on that; doors and noise sources answer their commands directly.

#include "actions/action_requests.h"
#include "actions/generated/action_context.h"
#include "actions/generated/action_matcher.h"
#include "actions/generated/interacted_with_door_component.h"
#include "actions/generated/interacted_with_drop_container_component.h"
#include "actions/generated/interacted_with_noise_source_component.h"
#include "actions/interaction/interacted_system.h"
#include "actions/interaction/registration.h"
#include "core/binding/system_registry.h"
#include "core/db/world/location.h"
#include "core/find_entities.h"
#include "core/generated/object_type_component.h"
#include "core/signals/location.h"
#include "core/systems/mode_only.h"
#include "core/systems/request_system.h"
#include "core/utils/scene/layers.h"
#include "core/utils/scene/ray_casts.h"
#include "game_model/generated/index_component.h"
#include "game_model/generated/inspection_time_component.h"
#include "game_model/generated/keys_component.h"
#include "game_model/generated/note_model_component.h"
#include "game_model/generated/station_component.h"
#include "game_model/generated/uid_component.h"
#include "inject/signal_bus.h"
#include "inventory/container_entities.h"
#include "inventory/container_requests.h"
#include "inventory/generated/container_action_context.h"
#include "inventory/generated/container_context.h"
#include "monetization/execute_action_service.h"
#include "presentation/location_view_holder.h"
#include "quests/generated/mission_action_context.h"
#include "quests/note_model.h"
#include "survival/deed_reports.h"
#include "survival/generated/player_action_context.h"
#include "ui/generated/signal_context.h"
#include "world/noise_service.h"

namespace {

using Db::EObjectType;
using Db::Location::ILocationSettingsBase;
using Ecs::Action::Services::ExecuteActionService::IExecuteActionService;
using Ecs::Views::Linkable::Impl::Location::ILocationViewHolder;
using Game::Models::Container::ItemToContainerSource;
using Game::Services::Noise::INoiseService;
using Game::Utils::Raycast::IRayCastProvider;

// A container without an inspection time needs no search and counts as inspected from the start.
bool IsInspected(const GameEntity& container) {
  return container.isInspected() || !container.hasInspectionTime();
}

// A blow or shot is no way round a container's search or its lock.
bool IsShutContainer(const GameEntity& object) {
  // Objects that are no drop containers never count as shut. A container that has been searched
  // but is still locked does, and so does an unlocked one whose search is not over.
  return object.isDropContainer() && (!IsInspected(object) || object.isLocked());
}

// --- the commands

class InteractedWithDropContainerSystem final : public ARequestSystem<ActionEntity> {
 public:
  INJECT(InteractedWithDropContainerSystem(ActionContext& actions, GameContext& game,
                                           IExecuteActionService& offers))
      : ARequestSystem(actions, ActionMatcher::InteractedWithDropContainer()),
        actions_(actions),
        game_(game),
        offers_(offers) {}

 private:
  // Takes a container through its stages, one press at a time: first the search, then the lock,
  // and only then the Interacted mark, to which OpenDropContainerInteractedSystem answers with the
  // window.
  void CarryOut(ActionEntity& command) override {
    // The command carries only a uid, so the container may be gone by now; the press then has no
    // effect.
    GameEntity* container = GetEntityWithUid(game_, command.interactedWithDropContainer().ContainerUid);
    if (!container) return;
    // Stands before the window check, so that a search can be started or toggled while a window is
    // open.
    if (!IsInspected(*container)) return StartInspecting(*container);
    // A search has ended behind a window: his next press opens the container.
    if (game_.isWindowOpened()) return;
    // A locked container gets no Interacted mark here. It only leads to the offer, and the
    // unlocking is left to a further command.
    if (container->isLocked())
      ProcessUnlock(*container);
    else
      container->isInteracted(true);
  }

  // A second press leaves the countdown running, but the container will not open by itself at its end. A
  // third one takes that back. It does not begin anew, or who goes on tapping would never get there.
  static void StartInspecting(GameEntity& container) {
    // The flag flips with each press while the countdown is added only once. With an inspection
    // time of 5, the first press sets the flag and adds a countdown of 5. The second clears the
    // flag and leaves the countdown alone. The third sets the flag again, finds the countdown
    // still there and adds none, so the time already waited counts.
    container.isBeingInspected(!container.isBeingInspected());
    if (container.isBeingInspected() && !container.hasCountdown())
      container.AddCountdown(container.inspectionTime().ConstTimeS);
  }

  void ProcessUnlock(const GameEntity& container) {
    // The price is the container's keys value. The callback may run later than this call, so it
    // holds the uid by value and no reference to the container, which could be gone by then.
    offers_.Execute(
        "Do you want to open container now?", container.keys().Value, "OpenLockedContainer",
        [&actions = actions_, uid = container.uid().Value](Core::Utils::CompleteActionSourceType paidWith) {
          // Passes on how the player paid, together with the uid; the container itself is not
          // changed here.
          actions.CreateEntity()->AddUnlockDropContainer(uid, paidWith);
        },
        Game::Signals::Iap::EIapSourceType::OpenDropContainer);
  }

  ActionContext& actions_;
  const GameContext& game_;
  IExecuteActionService& offers_;
};

// A press, or a blow or shot that lands, meets whatever is on offer.
class InteractedWithItemSystem final : public ecs::AReactiveSystemWithPool<ActionEntity> {
 public:
  // The group holds the objects marked Interacting, which the filters of the other interaction
  // systems set. The command itself names no object.
  INJECT(InteractedWithItemSystem(ActionContext& actions, GameContext& game, IRayCastProvider& rayCasts))
      : AReactiveSystemWithPool(actions, ActionMatcher::InteractedWithItem().Added()),
        offered_(game.GetGroup(GameMatcher::Interacting())),
        rayCasts_(rayCasts) {}

 private:
  // A command can be collected and then be destroyed or lose its component before this system
  // runs, so both are tested again here.
  bool Filter(ActionEntity* command) override {
    return command->isInteractedWithItem() && !command->isDestroyed();
  }

  // Several commands in one frame are one interaction.
  void Execute(const std::vector<ActionEntity*>& commands) override {
    // All commands are used up before any object is looked at, so they are spent even when nothing
    // is on offer.
    for (ActionEntity* command : commands) command->isDestroyed(true);
    // One ray cast serves the whole frame: each object marked below gets the same point, normal,
    // distance and hash.
    const auto hit = rayCasts_.GetHitPoint(Utils::LayerMasks::Interactable());
    // Works on a copy, so that changes to the objects cannot disturb the walk through the live
    // group.
    for (GameEntity* object : ecs::Copy(offered_)) {
      if (IsShutContainer(*object)) continue;  // or it would sound as if it opened
      object->isInteracted(true);
      // Replaces rather than adds, so an object that already carries the info is no special case.
      // Containers marked by InteractedWithDropContainerSystem get no such info, so readers must
      // test for it.
      object->ReplaceInteractedInfo({{hit.point, hit.normal, hit.distance, hit.objectHash, nullptr}});
    }
  }

  const ecs::Group<GameEntity>& offered_;
  IRayCastProvider& rayCasts_;
};

// Works as a switch: a source that is sounding falls silent, and a silent one starts.
class InteractedWithNoiseSourceSystem final : public ARequestSystem<ActionEntity> {
 public:
  INJECT(InteractedWithNoiseSourceSystem(ActionContext& actions, GameContext& game, INoiseService& noises))
      : ARequestSystem(actions, ActionMatcher::InteractedWithNoiseSource()), game_(game), noises_(noises) {}

 private:
  void CarryOut(ActionEntity& command) override {
    GameEntity* source = GetEntityWithUid(game_, command.interactedWithNoiseSource().SourceUid);
    if (!source) return;
    // The noise component on the source is the whole state of the switch; no separate flag has to
    // be kept in step with it.
    if (source->hasNoise()) {
      source->RemoveNoise();
    } else {
      // The service is given the source itself, as the noise is to be made on it.
      noises_.CreateNoiseOnSource(*source);
    }
  }

  const GameContext& game_;
  INoiseService& noises_;
};

class InteractedWithDoorSystem final : public ARequestSystem<ActionEntity> {
 public:
  INJECT(InteractedWithDoorSystem(ActionContext& actions, GameContext& game, SignalContext& signals,
                                  inject::SignalBus& signalBus, ILocationViewHolder& location))
      : ARequestSystem(actions, ActionMatcher::InteractedWithDoor()),
        game_(game),
        signals_(signals),
        signalBus_(signalBus),
        location_(location) {}

 private:
  // Acts on the door directly and sets no Interacted mark, so the systems that wait for that mark
  // are not involved.
  void CarryOut(ActionEntity& command) override {
    using namespace Game::Signals::Door;
    GameEntity* door = GetEntityWithUid(game_, command.interactedWithDoor().DoorUid);
    if (!door) return;
    // A press on a locked door leaves its opened state as it is and only gives notice, once on the
    // signal bus and once as a signal entity. The first names the door by index and location, the
    // second by uid.
    if (door->isLocked()) {
      signalBus_.Fire(SignalDoorLocked{door->index().Value, location_.LocationName()});
      signals_.CreateEntity()->AddSignalShowLockedDoor(door->uid().Value);
    } else {
      // Flips the state before the signal is fired, because the signal reads it back. For a closed
      // door the flag goes from false to true, and listeners are told true, the new state.
      door->isOpened(!door->isOpened());
      signalBus_.Fire(SignalDoorInteracted{door->index().Value, location_.LocationName(), door->isOpened()});
    }
  }

  const GameContext& game_;
  SignalContext& signals_;
  inject::SignalBus& signalBus_;
  const ILocationViewHolder& location_;
};

// --- what goes into the inventory

// Tool and resource wear whether or not the yield fits.
class HarvestInteractedSystem final : public RegularModeOnly<AInteractedSystem> {
 public:
  INJECT(HarvestInteractedSystem(GameContext& game, ContainerContext& containers,
                                 ContainerActionContext& requests, PlayerActionContext& deeds,
                                 ILocationSettingsBase& locations, ILocationViewHolder& location))
      : Extends(game),
        containers_(containers),
        requests_(requests),
        deeds_(deeds),
        locations_(locations),
        location_(location) {}

 private:
  // A resource with durability 0 is used up and no longer matches, so it gives no yield and costs
  // the tool nothing.
  bool Matches(const GameEntity& object) const override {
    return object.isResource() && object.hasObjectType() && object.hasOwner() && object.hasDurability() &&
           object.durability().Value > 0;
  }

  void Execute(const std::vector<GameEntity*>& resources) override {
    // Looked up once for all resources of the frame. Without a tool in hand the method ends before
    // anything is worn or yielded.
    const GameEntity* tool = Ecs::Utils::FindHeldItem(game_);
    if (!tool || !tool->isTool()) return;
    for (GameEntity* resource : resources) {
      const auto& settings =
          locations_.GetResourceSettings(location_.LocationType(), resource->objectType().Value);
      // Each outcome item becomes a request of its own, so one may fit into the inventory while
      // another does not.
      for (const Db::Receipts::ItemVo& item : settings.outcomeItems) Yield(item);
      // Every harvest costs one point. A resource at 1 still yields, drops to 0 and is then
      // refused by Matches.
      resource->ReplaceDurability(resource->durability().Value - 1);
      // Sits inside the loop, so the tool pays per resource: two resources in one frame cost it 2.
      // The change is a request and does not touch the tool here.
      ChangeItemDurability(requests_, tool->uid().Value, -1);
    }
  }

  void Yield(const Db::Receipts::ItemVo& item) {
    // Takes the type by value, since the item belongs to the settings and the report may come
    // after this call. The stack's uid is of no use here: the deed is told by type. The callback
    // also holds this system, which must therefore outlive the request.
    const auto report = [this, type = item.Type](Uid /*stack*/) {
      Ecs::PlayerAction::CreateHarvest(deeds_, type);
    };
    CreateAddItemInContainer(requests_, {.ObjectType = item.Type,
                                         .Count = item.Count,
                                         .ContainerUid = GetInventoryUid(containers_),
                                         .Source = ItemToContainerSource::Harvest,
                                         .SuccessAction = report});
  }

  const ContainerContext& containers_;
  ContainerActionContext& requests_;
  PlayerActionContext& deeds_;
  const ILocationSettingsBase& locations_;
  const ILocationViewHolder& location_;
};

// Loot leaves the world once it has arrived in the inventory; what does not fit stays where it lies.
class CollectItemInteractedSystem final : public RegularModeOnly<AInteractedSystem> {
 public:
  INJECT(CollectItemInteractedSystem(GameContext& game, ActionContext& actions, ContainerContext& containers,
                                     ContainerActionContext& requests, PlayerActionContext& deeds))
      : Extends(game), actions_(actions), containers_(containers), requests_(requests), deeds_(deeds) {}

 private:
  // The object type is required because Execute reads it to know what to put into the inventory.
  bool Matches(const GameEntity& object) const override { return object.isLoot() && object.hasObjectType(); }

  void Execute(const std::vector<GameEntity*>& loots) override {
    for (GameEntity* loot : loots) {
      // The uid goes into the callback in place of the pointer, because the loot may no longer
      // exist when the inventory answers.
      const Uid uid = loot->uid().Value;
      const EObjectType type = loot->objectType().Value;
      // The offer is withdrawn at once, before it is known whether the loot fits.
      Ecs::Action::CreateRemoveInteracting(actions_, uid);
      // Each piece of loot asks for exactly one item and has its own callback, so several pieces
      // in one frame succeed or fail independently.
      CreateAddItemInContainer(requests_,
                               {.ObjectType = type,
                                .Count = 1,
                                .ContainerUid = GetInventoryUid(containers_),
                                .Source = ItemToContainerSource::Loot,
                                .SuccessAction = [this, uid](Uid stack) { OnCollected(uid, stack); }});
      // A coin always fits. It becomes no stack, so nobody reports its arrival.
      if (type == EObjectType::Coin) TakeAway(*loot);
    }
  }

  // Runs when the inventory has taken the item. The loot is looked up anew and may be missing, but
  // the deed is reported in either case, since the item did arrive.
  void OnCollected(Uid lootUid, Uid stackUid) {
    if (GameEntity* loot = GetEntityWithUid(game_, lootUid)) TakeAway(*loot);
    Ecs::PlayerAction::CreateCollectItem(deeds_, stackUid);
  }

  // Shared by both ways out: coins go through it at once, other loot only from OnCollected.
  static void TakeAway(GameEntity& loot) {
    loot.isTemp(true);  // leaves a fading copy
    loot.isDestroyed(true);
  }

  ActionContext& actions_;
  const ContainerContext& containers_;
  ContainerActionContext& requests_;
  PlayerActionContext& deeds_;
};

// --- what opens a window or begins a mission: of several in one frame only the last

class StationInteractedSystem final : public AInteractedSystem {
 public:
  INJECT(StationInteractedSystem(GameContext& game, SignalContext& signals))
      : AInteractedSystem(game), signals_(signals) {}

 private:
  bool Matches(const GameEntity& object) const override { return object.hasStation(); }
  // Takes the last of the list and so relies on the list not being empty. The other stations get
  // no signal.
  void Execute(const std::vector<GameEntity*>& stations) override {
    const GameEntity& station = *stations.back();
    signals_.CreateEntity()->AddSignalOpenStation(station.uid().Value, station.station().Type, nullptr);
  }

  SignalContext& signals_;
};

class OpenDropContainerInteractedSystem final : public AInteractedSystem {
 public:
  INJECT(OpenDropContainerInteractedSystem(GameContext& game, SignalContext& signals))
      : AInteractedSystem(game), signals_(signals) {}

 private:
  bool Matches(const GameEntity& object) const override {
    // Tests the shut state again, whoever set the mark, so that no window opens on a container
    // that is locked or not yet searched.
    return object.isDropContainer() && !IsShutContainer(object);
  }
  void Execute(const std::vector<GameEntity*>& containers) override {
    signals_.CreateEntity()->AddSignalOpenDropContainer(containers.back()->uid().Value);
  }

  SignalContext& signals_;
};

class NoteInteractedSystem final : public AInteractedSystem {
 public:
  INJECT(NoteInteractedSystem(GameContext& game, MissionActionContext& missionRequests))
      : AInteractedSystem(game), missionRequests_(missionRequests) {}

 private:
  bool Matches(const GameEntity& object) const override {
    // A note whose mission is under way or done starts nothing and stays in the world.
    return object.hasNote() && !object.isInProcessing() && !object.isCompleted();
  }
  void Execute(const std::vector<GameEntity*>& notes) override {
    GameEntity& note = *notes.back();
    // Only the note that is used is destroyed; others marked in the same frame remain. The next
    // line still reads the note's model, so raising this flag must leave its components in place.
    note.isDestroyed(true);
    missionRequests_.CreateEntity()->AddCreateMission(note.noteModel().Value->MissionGraph());
  }

  MissionActionContext& missionRequests_;
};

// Ends the life of the Interacted mark. The systems above react to the mark being added, so it has
// to come off before the same object can be interacted with again. Destroyed objects are left out
// of the group.
class RemoveInteractedSystem final : public Implements<ecs::ICleanupSystem> {
 public:
  INJECT(RemoveInteractedSystem(GameContext& game))
      : interacted_(
            game.GetGroup(GameMatcher::AllOf(GameMatcher::Interacted()).NoneOf(GameMatcher::Destroyed()))) {}

  void Cleanup() override {
    // Taking the mark off removes the object from this very group, hence the copy.
    for (GameEntity* object : ecs::Copy(interacted_)) {
      object->isInteracted(false);
      // Not every marked object has the info: those marked through the drop container command do
      // not.
      if (object->hasInteractedInfo()) object->RemoveInteractedInfo();
    }
  }

 private:
  const ecs::Group<GameEntity>& interacted_;
};

}  // namespace

// The systems that set the Interacted mark stand before those that act on it. In the opposite
// order a mark would be cleared by the cleanup before its readers ran, their Filter would then
// find it missing, and the press would be lost.
void Modules::Actions::Interaction::RegisterInteractedSystems(SystemRegistry& registry) {
  registry.Add<InteractedWithDropContainerSystem, InteractedWithItemSystem, InteractedWithNoiseSourceSystem,
               InteractedWithDoorSystem, HarvestInteractedSystem, CollectItemInteractedSystem,
               StationInteractedSystem, OpenDropContainerInteractedSystem, NoteInteractedSystem,
               RemoveInteractedSystem>();
}
