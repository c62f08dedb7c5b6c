// What all the set-up of a location shares, and its loot, water and doors.

#include "world/location/set_up.h"

#include <algorithm>

#include "core/binding/system_registry.h"
#include "core/db/items/objects.h"
#include "core/db/world/location.h"
#include "core/find_entities.h"
#include "core/uid_generator.h"
#include "core/utils/random/random.h"
#include "core/values/lists.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/index_component.h"
#include "game_model/generated/link_component.h"
#include "inventory/stacks.h"
#include "types/log.h"
#include "types/text.h"
#include "world/game_entities.h"
#include "world/location/registration.h"

namespace Ecs::Game::Systems {

// Finds the entity by the Uid that the view holder carries. It throws instead of returning null,
// so callers can use the reference without a check.
GameEntity& GetLocation(const GameContext& game, const ILocationViewHolder& location) {
  GameEntity* const entity = GetEntityWithUid(game, location.LocationUid());
  if (!entity) throw types::InvalidOperationError("The location has no entity: " + location.LocationName());
  return *entity;
}

// A system runs if it is marked EveryStart, or if its mark matches the kind of start. After a load
// the comparison is with LoadedGame, so the loot system, marked NewGame, does nothing then.
// isGameLoaded must have its final value before this is called.
void ALocationSetUpSystem::Initialize() {
  if (when_ == When::EveryStart || when_ == (game_.isGameLoaded() ? When::LoadedGame : When::NewGame))
    SetUp();
}

std::map<int, GameEntity*> ALocationSetUpSystem::FindSaved(const ecs::Matcher<GameEntity>& kind) const {
  std::map<int, GameEntity*> saved;
  for (GameEntity* entity :
       game_.GetGroup(GameMatcher::AllOf(kind, GameMatcher::Index()).NoneOf(GameMatcher::Destroyed()))) {
    // emplace never overwrites: should two entities of one kind share an index, the one met first
    // is kept and the other is left out of the map.
    saved.emplace(entity->index().Value, entity);
  }
  return saved;
}

// Ties the two together from both sides: the entity gets the view, the repository can find the
// entity by the view's hash, and the view learns of its entity.
void ALocationSetUpSystem::Link(GameEntity& entity, const engine::Handle<Views::Linkable::ILinkable>& view,
                                Utils::ILinkedEntityRepository& repository) const {
  if (entity.hasLink() && entity.link().View == view) return;
  entity.AddLink(view);
  repository.Add(view->Hash(), &entity);
  view->Link(&entity, game_);
}

namespace {

using ::Game::Location::LootPlace;

// Picks places at random and puts one object, drawn by weight, on each. Only a new game does this,
// since a second run after a load would add more loot to what was saved.
class GenerateLootOnLocationSystem final : public ALocationSetUpSystem {
 public:
  INJECT(GenerateLootOnLocationSystem(GameContext& game, ILocationViewHolder& location,
                                      Db::Location::ILocationSettingsBase& settings,
                                      Db::Location::ILootBase& loot,
                                      Db::Objects::IObjectsSettingBase& objects,
                                      MvUtils::RandomProvider::IRandomProvider& random))
      : ALocationSetUpSystem(game, location, When::NewGame),
        settings_(settings),
        loot_(loot),
        objects_(objects),
        random_(random) {}

 private:
  void SetUp() override {
    const int freeLootCount = settings_.GetSettings(location_.LocationType()).freeLootCount;
    // auto makes this a list of its own, so the shuffling and cutting below leave the location's
    // places untouched.
    auto places = location_.LootPlaces();
    ::Utils::ListExtensions::Shuffle(places);
    // After the shuffle the first places are a random choice. Of 10 places, a count of 4 keeps 4,
    // while a count of 0 or less, or of 10 or more, keeps all 10.
    if (freeLootCount > 0 && freeLootCount < std::ssize(places)) places.resize(freeLootCount);
    for (const auto& place : places) Fill(*place);
  }

  void Fill(const LootPlace& place) {
    const std::vector<Db::Location::LootVo> entries = loot_.GetAllByType(place.resourceType);
    for (const Db::Location::LootVo& entry : entries) Validate(entry);
    // A draw needs a positive sum of weights. Without one this place stays empty, and SetUp goes
    // on with the next.
    if (MvUtils::Weight::WeightUtils::CalcWeightSum(entries) <= 0) {
      return types::Log::Error(
          types::Format("[GenerateLootOnLocationSystem] No loot for a place of {0}", place.resourceType));
    }
    const Db::EObjectType type = MvUtils::Weight::WeightUtils::GetByWeight(entries, random_).objectType;

    GameEntity* const loot = CreateWithUid(game_);
    // No view is linked here, unlike for water and doors: the entity only carries what describes
    // the object, namely its type, position and rotation, along with its flags.
    loot->AddOwner(location_.LocationUid());
    loot->isInstantiate(true);
    loot->isCanBeInteracted(true);
    loot->isLoot(true);
    loot->AddObjectType(type);
    loot->AddPosition(place.Position());
    loot->AddRotation(place.Rotation());
  }

  // Only reports: an entry of another group is logged and still takes part in the draw.
  void Validate(const Db::Location::LootVo& entry) const {
    const auto group = objects_.GetObject(entry.objectType).ObjectGroup;
    if (group == Db::Objects::ObjectGroupType::Item) return;
    types::Log::Error(types::Format("[GenerateLootOnLocationSystem] {0} is {1}, loot should be only Item",
                                    entry.objectType, group));
  }

  const Db::Location::ILocationSettingsBase& settings_;
  const Db::Location::ILootBase& loot_;
  const Db::Objects::IObjectsSettingBase& objects_;
  MvUtils::RandomProvider::IRandomProvider& random_;
};

// The view gives its entity the Water.
class ConfigureWaterOnLocationSystem final : public ALocationSetUpSystem {
 public:
  INJECT(ConfigureWaterOnLocationSystem(GameContext& game, ILocationViewHolder& location))
      : ALocationSetUpSystem(game, location, When::EveryStart) {}

 private:
  void SetUp() override {
    // Each view gets a new entity at every start, after a load too; no saved one is looked for.
    // The view is linked directly, without the shared Link and its repository.
    for (const auto& view : location_.WaterViews()) view->Link(CreateWithUid(game_), game_);
  }
};

// Door views stand in the scene, so they must be linked at every start, while the entity behind
// one may come from a saved game. The place's index brings the two together.
class ConfigureDoorsOnLocationSystem final : public ALocationSetUpSystem {
 public:
  INJECT(ConfigureDoorsOnLocationSystem(GameContext& game, ILocationViewHolder& location,
                                        ContainerItemContext& items,
                                        Utils::ILinkedEntityRepository& repository))
      : ALocationSetUpSystem(game, location, When::EveryStart), items_(items), repository_(repository) {}

 private:
  void SetUp() override {
    const std::map<int, GameEntity*> saved = FindSaved(GameMatcher::Door());
    for (const ::Game::Location::DoorPlace& place : location_.DoorPlaces()) {
      const auto found = saved.find(place.index);
      // A saved door keeps its entity, and with it its state; only a place without one gets a new
      // door.
      GameEntity& door = found != saved.end() ? *found->second : CreateDoor(place);
      Link(door, place.doorView, repository_);
      // Asks the entity and not the place: a door that was unlocked before saving stays so,
      // although its place still lists lock objects.
      if (door.isLocked()) ConfigureLock(door.uid().Value, place);
    }
  }

  GameEntity& CreateDoor(const ::Game::Location::DoorPlace& place) {
    GameEntity* const door = CreateWithUid(game_);
    door->isDoor(true);
    // This is what FindSaved looks for after a load; without it the door would be created a second
    // time.
    door->AddIndex(place.index);
    door->AddObjectType(Db::EObjectType::Door);
    door->isCanBeInteracted(true);
    door->isLocked(!place.lockObjects.empty());
    return *door;
  }

  // Of a slot's stack a saved game keeps the count, but not that it belongs to a lock.
  void ConfigureLock(Uid doorUid, const ::Game::Location::DoorPlace& place) {
    // Raised before each use, so slots count from 1: two lock objects take slots 1 and 2. The
    // order of lockObjects thus decides which saved stack belongs to which object, and changing it
    // would mix them up.
    int index = 0;
    for (const auto& wanted : place.lockObjects) {
      ContainerItemEntity* slot = ::Game::Models::Container::FindStackInSlot(items_, doorUid, ++index);
      if (!slot) slot = CreateEmptyStack(wanted.ObjectType, doorUid, index);
      slot->isDoorLockSlot(true);
      // Set for found stacks as well as new ones, so the amount wanted always comes from the
      // place. A saved stack of 3 with an Amount of 5 keeps its 3 and gets a capacity of 5.
      slot->ReplaceCapacity(wanted.Amount);
    }
  }

  // The door's Uid and the index are the same pair by which ConfigureLock searches, so the next
  // start can find this stack again.
  ContainerItemEntity* CreateEmptyStack(Db::EObjectType type, Uid doorUid, int index) {
    ContainerItemEntity* const stack = items_.CreateEntity();
    stack->AddUid(UidGenerator::Next());
    stack->AddObjectType(type);
    stack->AddCount(0);
    stack->AddIndex(index);
    stack->AddInContainer(doorUid);
    return stack;
  }

  ContainerItemContext& items_;
  Utils::ILinkedEntityRepository& repository_;
};

}  // namespace
}  // namespace Ecs::Game::Systems

// None of the three uses what another has made, so their order among themselves does not matter.
void Modules::World::Location::RegisterSetUp(SystemRegistry& registry) {
  using namespace Ecs::Game::Systems;
  registry
      .Add<GenerateLootOnLocationSystem, ConfigureWaterOnLocationSystem, ConfigureDoorsOnLocationSystem>();
}
