// The sections of what stands and lies in the location.

#include "core/db/world/location.h"
#include "core/generated/object_type_component.h"
#include "game_model/generated/container_id_component.h"
#include "game_model/generated/container_type_component.h"
#include "game_model/generated/countdown_component.h"
#include "game_model/generated/durability_component.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/index_component.h"
#include "game_model/generated/initial_position_component.h"
#include "game_model/generated/keys_component.h"
#include "game_model/generated/owner_component.h"
#include "game_model/generated/position_component.h"
#include "game_model/generated/rotation_component.h"
#include "game_model/generated/uid_component.h"
#include "inject/container.h"
#include "persistence/access/entity_access.h"
#include "persistence/access/property_accesses.h"
#include "persistence/access/registration.h"
#include "persistence/general_state.h"
#include "presentation/location_view_holder.h"

namespace Ecs::Access {
namespace {

using namespace ::Generated::Components;
using ::Db::EObjectType;
using ::Ecs::Views::Linkable::Impl::Location::ILocationViewHolder;

using DoorPropertyAccess = ObjectPropertyAccess<GameEntity, DoorState, UidPropertyAccess, IndexPropertyAccess,
                                                OpenedPropertyAccess, LockedPropertyAccess>;

// Covers the doors that are not marked Destroyed. The record keeps what differs from door to door,
// which is the Uid, the index and the opened and locked values, and the hook below puts back what
// all doors share.
class DoorAccess final : public AMultipleEntityAccess<GameEntity, DoorState> {
 public:
  INJECT(DoorAccess(GameContext& game, const ObjectAccess& objectAccess))
      : AMultipleEntityAccess(game, GameMatcher::Door().NoneOf(GameMatcher::Destroyed()), objectAccess) {}

 private:
  // Nothing in DoorPropertyAccess restores these three values, so a door gets them here or not at
  // all when it is loaded.
  void OnEntitySetState(GameEntity& door) override {
    // GameMatcher::Door() selects by this flag; a restored door without it would be left out of
    // the next save.
    door.isDoor(true);
    door.AddObjectType(EObjectType::Door);
    door.isCanBeInteracted(true);
  }
};

using GameDropContainerPropertyAccess =
    ObjectPropertyAccess<GameEntity, GameDropContainerState, UidPropertyAccess, OwnerPropertyAccess,
                         ContainerIDPropertyAccess, ContainerTypePropertyAccess, KeysPropertyAccess,
                         PositionPropertyAccess, RotationPropertyAccess, LockedPropertyAccess,
                         IndexPropertyAccess, InspectedPropertyAccess>;

// A container brings its owner in its own record, so it does not go through PutInLocation, which
// would add an owner a second time.
class GameDropContainerAccess final : public AMultipleEntityAccess<GameEntity, GameDropContainerState> {
 public:
  INJECT(GameDropContainerAccess(GameContext& game, const ObjectAccess& objectAccess))
      : AMultipleEntityAccess(game, GameMatcher::DropContainer().NoneOf(GameMatcher::Destroyed()),
                              objectAccess) {}

 private:
  // Reads the container type, so the record's values have to be on the entity before this runs.
  void OnEntitySetState(GameEntity& container) override {
    container.isDropContainer(true);
    container.isCanBeInteracted(true);
    // The type is a constant because the record holds only the container's own type, not an object
    // type.
    container.AddObjectType(EObjectType::DropContainer);
    // The views of simple ones stand in the location's scene.
    container.isInstantiate(container.containerType().Value !=
                            ::Db::DropContainer::EDropContainerType::Simple);
  }
};

// The location has no entity yet, so the owner is not the Uid that it is about to get.
void PutInLocation(GameEntity& object, const ILocationViewHolder& location) {
  // The Uid is asked for at each load and not kept from construction, so the object goes to the
  // location that the holder names at that moment.
  object.AddOwner(location.LocationUid());
  // Set without a condition, whereas a drop container of the Simple type goes without it.
  object.isInstantiate(true);
  object.isCanBeInteracted(true);
}

using LootPropertyAccess =
    ObjectPropertyAccess<GameEntity, LootState, UidPropertyAccess, ObjectTypePropertyAccess,
                         PositionPropertyAccess, RotationPropertyAccess>;

// The object type comes from the record here, so the hook must not add one as the door's does. The
// owner is not in the record and is supplied by PutInLocation.
class LootAccess final : public AMultipleEntityAccess<GameEntity, LootState> {
 public:
  INJECT(LootAccess(GameContext& game, const ObjectAccess& objectAccess, const ILocationViewHolder& location))
      : AMultipleEntityAccess(game, GameMatcher::Loot().NoneOf(GameMatcher::Destroyed()), objectAccess),
        location_(location) {}

 private:
  void OnEntitySetState(GameEntity& loot) override {
    loot.isLoot(true);
    PutInLocation(loot, location_);
  }

  // Kept by reference, so the holder has to outlive this access.
  const ILocationViewHolder& location_;
};

using GameResourcePropertyAccess =
    ObjectPropertyAccess<GameEntity, ResourceState, UidPropertyAccess, ObjectTypePropertyAccess,
                         PositionPropertyAccess, RotationPropertyAccess, DurabilityPropertyAccess,
                         CountdownPropertyAccess, InitialPositionPropertyAccess>;

// Besides its place and type, a resource saves its durability, its countdown and its initial
// position. From the first two the hook works out whether the resource was still waiting to come
// back.
class ResourceAccess final : public AMultipleEntityAccess<GameEntity, ResourceState> {
 public:
  INJECT(ResourceAccess(GameContext& game, const ObjectAccess& objectAccess,
                        const ILocationViewHolder& location,
                        const ::Db::Location::ILocationSettingsBase& settings))
      : AMultipleEntityAccess(game, GameMatcher::Resource().NoneOf(GameMatcher::Destroyed()), objectAccess),
        location_(location),
        settings_(settings) {}

 private:
  void OnEntitySetState(GameEntity& resource) override {
    resource.isResource(true);
    resource.isLoaded(true);
    // The respawn time is not saved but looked up by location type and object type, so changed
    // settings also reach resources from older saves. The object type must already have been
    // restored.
    resource.AddRespawnTime(
        settings_.GetResourceSettings(location_.LocationType(), resource.objectType().Value).respawnTime);
    PutInLocation(resource, location_);
    // Goes on only for a used-up resource whose countdown has ended. Durability 5 returns here,
    // and so does durability 0 with a countdown; durability 0 without one goes on. The presence of
    // the durability is tested first, before its value is read.
    if (!resource.hasDurability() || resource.durability().Value > 0 || resource.hasCountdown()) return;
    // Its time was over: only the player's look kept it away, and does until he looks about here.
    resource.isPendingRespawn(true);
    resource.isInFocus(true);
  }

  const ILocationViewHolder& location_;
  const ::Db::Location::ILocationSettingsBase& settings_;
};

}  // namespace
}  // namespace Ecs::Access

void Modules::Persistence::Access::BindWorldSections(inject::Container& container) {
  using namespace Ecs::Access;
  // A further section needs an entry in both lists: its property access here and its entity access
  // below.
  container
      .BindInterfaces<DoorPropertyAccess, GameDropContainerPropertyAccess, LootPropertyAccess,
                      GameResourcePropertyAccess>()
      .Single();
  container.BindInterfaces<DoorAccess, GameDropContainerAccess, LootAccess, ResourceAccess>().Single();
}
