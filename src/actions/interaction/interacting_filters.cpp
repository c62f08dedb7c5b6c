// What the object in sight offers the player, and the end of that offer.

#include "actions/action_requests.h"
#include "actions/generated/remove_interacting_from_item_component.h"
#include "actions/interact_parameters.h"
#include "actions/interaction/interacting_filter.h"
#include "actions/interaction/registration.h"
#include "actions/player_state.h"
#include "core/binding/system_registry.h"
#include "core/db/items/tools.h"
#include "core/models/match_mode.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/interact_info_component.h"
#include "game_model/generated/owner_component.h"
#include "inventory/generated/container_context.h"
#include "inventory/stacks.h"

namespace {

using namespace Ecs::Utils;
using Core::Models::MatchMode::IMatchModeService;
using Db::EObjectType;
using Db::Icons::InteractType;
using Game::Models::GameMode;

// In the sandbox nothing would come of it.
bool CanGather(const IMatchModeService& mode) {
  return mode.CurrentMode() == Core::Models::MatchMode::EMatchMode::Regular;
}

// An owner component may be present and still hold the empty uid, which counts as no owner.
bool HasOwner(const GameEntity& object) { return object.hasOwner() && object.owner().Uid != Uid::Empty; }

// For the kinds that can always be interacted with, and only differ in how they are described.
class APlainFilterSystem : public AInteractingFilterSystem {
 protected:
  using AInteractingFilterSystem::AInteractingFilterSystem;

  // Called by Offer once the command is claimed, so an implementation may rely on what its Matches
  // has tested.
  virtual InteractInfo Describe(const GameEntity& object) const = 0;

  // Marks the object and then overwrites the one description that the whole game context holds.
  // The object offered before keeps its mark until a remove command takes it off.
  void Offer(GameEntity& object) override {
    object.isInteracting(true);
    game_.ReplaceInteractInfo(Describe(object));
  }

  template <class Parameters>
  static InteractInfo WithObjectType(InteractType type, const GameEntity& object) {
    // Reads the object type without a test, so an object described this way must have one.
    return InfoOf(type, Parameters(object.uid().Value, object.objectType().Value));
  }
  static InteractInfo AsUsable(InteractType type, const GameEntity& object) {
    // Needs nothing but the uid, so it also suits objects without an object type.
    return InfoOf(type, UsableInteractParameters(object.uid().Value));
  }
};

class InteractingPlacementFilterSystem final : public APlainFilterSystem {
 public:
  INJECT(InteractingPlacementFilterSystem(ActionContext& actions, GameContext& game))
      : APlainFilterSystem(actions, game) {}

 private:
  // Does not look at the object at all: in placement mode everything in sight is claimed here.
  // This link must therefore come first, or a station would be offered as a station while the
  // player is placing things.
  bool Matches(const GameEntity& /*object*/) const override { return IsInMode(game_, GameMode::Placement); }
  InteractInfo Describe(const GameEntity& object) const override {
    return WithObjectType<PlacementInteractParameters>(InteractType::Placement, object);
  }
};

class InteractingStationFilterSystem final : public APlainFilterSystem {
 public:
  INJECT(InteractingStationFilterSystem(ActionContext& actions, GameContext& game))
      : APlainFilterSystem(actions, game) {}

 private:
  // While a placement is about to be edited, a station is not claimed and its command goes on to
  // the later links.
  bool Matches(const GameEntity& object) const override {
    return object.hasStation() && !IsInMode(game_, GameMode::PreEditPlacement);
  }
  InteractInfo Describe(const GameEntity& station) const override {
    return WithObjectType<StationInteractParameters>(InteractType::Station, station);
  }
};

// Puts the tool that the resource needs into the player's hands. Without one the offer names what is missing.
class InteractingResourceFilterSystem final : public AInteractingFilterSystem {
 public:
  INJECT(InteractingResourceFilterSystem(ActionContext& actions, GameContext& game,
                                         ContainerContext& containers, ContainerItemContext& items,
                                         Db::Objects::IToolForHarvestBase& tools, IMatchModeService& mode))
      : AInteractingFilterSystem(actions, game),
        actions_(actions),
        containers_(containers),
        items_(items),
        tools_(tools),
        canGather_(CanGather(mode)) {}

 private:
  // The defaults describe failure: an answer built from the tool type alone has a coefficient of
  // -1 and no success, yet still tells which tool is missing.
  struct EquipToolResponse {
    EObjectType ToolType;
    float DurabilityCoeff = -1;
    bool Success = false;
  };

  // A depleted one may keep its collider.
  bool Matches(const GameEntity& object) const override {
    // A resource that is invisible counts as depleted, so its command passes on even though the
    // collider can still be hit.
    return canGather_ && object.isResource() && !object.isInvisible();
  }

  // Unlike the plain kinds, a resource is marked only if its tool is at hand. The description is
  // written either way, with the success flag telling the two cases apart.
  void Offer(GameEntity& resource) override {
    const Uid uid = resource.uid().Value;
    const EObjectType type = resource.objectType().Value;
    // This call may also send an equip command, so it is more than a query.
    const EquipToolResponse tool = TryEquipToolForCollectResource(type);
    if (tool.Success) {
      resource.isInteracting(true);
    } else if (resource.isInteracting()) {
      Ecs::Action::CreateRemoveInteracting(actions_, uid);
    }
    game_.ReplaceInteractInfo(
        InfoOf(InteractType::Resource,
               ResourceInteractParameters(uid, type, tool.ToolType, tool.DurabilityCoeff), tool.Success));
  }

  // Tries the hands first, then what the player carries. If he holds another tool than the one
  // needed, the comparison fails, the search goes on, and a fitting stack is requested in its
  // place. If none is found, the answer names the type without success.
  EquipToolResponse TryEquipToolForCollectResource(EObjectType resourceType) {
    const EObjectType toolType = tools_.GetToolTypeByResource(resourceType);
    const GameEntity* player = game_.playerEntity();
    if (player && player->hasItemInHands()) {
      const GameEntity* held = FindHeldItem(game_);
      // The player is marked as having something in his hands, but the item cannot be found yet.
      // Stopping here keeps a second equip command from being sent meanwhile.
      if (!held) return {toolType};  // he is taking something up just now
      if (held->objectType().Value == toolType) return {toolType, DurabilityShare(*held), true};
    }
    // With None there is nothing to search for, and the answer is one without success.
    const ContainerItemEntity* stack = toolType == EObjectType::None ? nullptr : FindCarried(toolType);
    if (!stack) return {toolType};
    // Equipping is only requested here, but success is reported at once, so the resource is on
    // offer before the tool is in his hands.
    actions_.CreateEntity()->AddEquipItem(stack->uid().Value);
    return {toolType, DurabilityShare(*stack), true};
  }

  // The inventory goes before the equipment, so a tool present in both is taken from the
  // inventory. A container that does not exist is passed over, and null means that neither has the
  // tool.
  const ContainerItemEntity* FindCarried(EObjectType type) const {
    for (const ContainerEntity* container : {containers_.inventoryEntity(), containers_.equipmentEntity()}) {
      if (!container) continue;
      if (auto* stack = Game::Models::Container::FindStackOfKind(items_, container->uid().Value, type))
        return stack;
    }
    return nullptr;
  }

  ActionContext& actions_;
  const ContainerContext& containers_;
  const ContainerItemContext& items_;
  const Db::Objects::IToolForHarvestBase& tools_;
  // Worked out once in the constructor; a later change of the match mode is not noticed.
  bool canGather_;
};

class InteractingDropContainerFilterSystem final : public APlainFilterSystem {
 public:
  INJECT(InteractingDropContainerFilterSystem(ActionContext& actions, GameContext& game))
      : APlainFilterSystem(actions, game) {}

 private:
  // Locked and unsearched containers are offered too. That is why InteractedWithItemSystem has to
  // skip them itself.
  bool Matches(const GameEntity& object) const override { return object.isDropContainer(); }
  InteractInfo Describe(const GameEntity& container) const override {
    return AsUsable(InteractType::Usable, container);
  }
  // The remains of an enemy are invisible: it is his body that lights up.
  void Offer(GameEntity& container) override {
    // The container gets the mark and the description first, so the description names the
    // container's uid and never the owner's.
    APlainFilterSystem::Offer(container);
    if (!HasOwner(container)) return;
    // The owner may be gone already; the container is then offered without him. ClearInteracting
    // is the counterpart that takes off both marks.
    if (GameEntity* owner = GetEntityWithUid(game_, container.owner().Uid)) owner->isInteracting(true);
  }
};

class InteractingNoteFilterSystem final : public APlainFilterSystem {
 public:
  INJECT(InteractingNoteFilterSystem(ActionContext& actions, GameContext& game))
      : APlainFilterSystem(actions, game) {}

 private:
  bool Matches(const GameEntity& object) const override { return object.hasNote(); }
  InteractInfo Describe(const GameEntity& note) const override { return AsUsable(InteractType::Note, note); }
};

class InteractingUsableFilterSystem final : public APlainFilterSystem {
 public:
  INJECT(InteractingUsableFilterSystem(ActionContext& actions, GameContext& game))
      : APlainFilterSystem(actions, game) {}

 private:
  // Comes after the drop containers and notes in the chain, so an object that is also one of those
  // is claimed there and not here.
  bool Matches(const GameEntity& object) const override { return object.isUsable(); }
  InteractInfo Describe(const GameEntity& usable) const override {
    return AsUsable(InteractType::Usable, usable);
  }
};

class InteractingLootFilterSystem final : public APlainFilterSystem {
 public:
  INJECT(InteractingLootFilterSystem(ActionContext& actions, GameContext& game, IMatchModeService& mode))
      : APlainFilterSystem(actions, game), canGather_(CanGather(mode)) {}

 private:
  // Where gathering is not possible, loot is left to the later links, and if none of them wants
  // it, the last one discards the command.
  bool Matches(const GameEntity& object) const override { return canGather_ && object.isLoot(); }
  InteractInfo Describe(const GameEntity& loot) const override {
    return WithObjectType<LootInteractParameters>(InteractType::Loot, loot);
  }

  bool canGather_;
};

class InteractingDoorFilterSystem final : public APlainFilterSystem {
 public:
  INJECT(InteractingDoorFilterSystem(ActionContext& actions, GameContext& game))
      : APlainFilterSystem(actions, game) {}

 private:
  bool Matches(const GameEntity& object) const override { return object.isDoor(); }
  InteractInfo Describe(const GameEntity& door) const override {
    // The lock is read at the time of the offer. A door unlocked later is described correctly only
    // after a new offer.
    return InfoOf(InteractType::Door, DoorInteractParameters(door.uid().Value, door.isLocked()));
  }
};

class InteractingNoiseFilterSystem final : public APlainFilterSystem {
 public:
  INJECT(InteractingNoiseFilterSystem(ActionContext& actions, GameContext& game))
      : APlainFilterSystem(actions, game) {}

 private:
  bool Matches(const GameEntity& object) const override {
    // The object type is tested here because the description below reads it.
    return object.hasNoiseSource() && object.hasObjectType();
  }
  InteractInfo Describe(const GameEntity& source) const override {
    return WithObjectType<NoiseInteractParameters>(InteractType::NoiseSource, source);
  }
};

// Ends the chain.
class InteractingClearFilterSystem final : public AAddedSystem<ActionEntity> {
 public:
  INJECT(InteractingClearFilterSystem(ActionContext& actions))
      : AAddedSystem(actions, ActionMatcher::InteractingWithItem()) {}

 private:
  // Catches what nobody claimed, such as a command for an object that is gone or of no known kind.
  // It would otherwise outlive the chain. Marks and description stay as they are.
  void OnAdded(ActionEntity& unclaimed) override { unclaimed.isDestroyed(true); }
};

class RemoveInteractingFromItemSystem final : public ARequestSystem<ActionEntity> {
 public:
  INJECT(RemoveInteractingFromItemSystem(ActionContext& actions, GameContext& game))
      : ARequestSystem(actions, ActionMatcher::RemoveInteractingFromItem()), game_(game) {}

 private:
  // Takes the mark off the object and its owner, then drops the description if it belongs to the
  // same uid. An empty uid names no object, so in that case only the description is looked at.
  void CarryOut(ActionEntity& command) override {
    const Uid uid = command.removeInteractingFromItem().ItemUid;
    if (uid != Uid::Empty && !ClearInteracting(uid)) return;
    if (!game_.hasInteractInfo()) return;
    const auto& info = game_.interactInfo().Value;
    // The offer may have moved on: if the description is already that of object B, a late command
    // for object A leaves it alone. The component stays in place with an empty value, hence the
    // test of the optional before it is read.
    if (info && info->Parameters->GetInteractedObjectUid() == uid) game_.ReplaceInteractInfo(std::nullopt);
  }

  // Of the object and its owner; false when one of them is gone.
  bool ClearInteracting(Uid uid) {
    GameEntity* object = GetEntityWithUid(game_, uid);
    if (!object) return false;
    // Happens before the owner is looked up, so the object loses its mark even if the owner turns
    // out to be missing and the result is false.
    object->isInteracting(false);
    if (!HasOwner(*object)) return true;
    GameEntity* owner = GetEntityWithUid(game_, object->owner().Uid);
    if (owner) owner->isInteracting(false);
    return owner != nullptr;
  }

  GameContext& game_;
};

// Makes the EditingPlacement mark last no longer than the cleanup, so whoever wants it to stay
// must set it again.
class RemoveEditingPlacementSystem final : public Implements<ecs::ICleanupSystem> {
 public:
  INJECT(RemoveEditingPlacementSystem(GameContext& game))
      : edited_(game.GetGroup(GameMatcher::EditingPlacement())) {}

  void Cleanup() override {
    // Clearing the mark takes the construction out of the group being walked, so a copy is needed.
    for (GameEntity* construction : ecs::Copy(edited_)) construction->isEditingPlacement(false);
  }

 private:
  const ecs::Group<GameEntity>& edited_;
};

}  // namespace

// The order is the priority of the kinds, since the first match claims the command. The placement
// filter has to lead because it takes everything in its mode, and the clearing one has to follow
// all the filters, or it would discard commands they should still get.
void Modules::Actions::Interaction::RegisterInteractingFilters(SystemRegistry& registry) {
  registry
      .Add<InteractingPlacementFilterSystem, InteractingStationFilterSystem, InteractingResourceFilterSystem,
           InteractingDropContainerFilterSystem, InteractingNoteFilterSystem, InteractingUsableFilterSystem,
           InteractingLootFilterSystem, InteractingDoorFilterSystem, InteractingNoiseFilterSystem,
           InteractingClearFilterSystem, RemoveInteractingFromItemSystem, RemoveEditingPlacementSystem>();
}
