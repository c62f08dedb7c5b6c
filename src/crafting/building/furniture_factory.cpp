// How the entities of constructions are made.

#include <vector>

#include "core/db/items/constructions.h"
#include "core/db/items/container_settings.h"
#include "crafting/building/registration.h"
#include "crafting/furniture_factory.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/uid_component.h"
#include "inject/container.h"
#include "inventory/generated/container_context.h"
#include "types/text.h"
#include "world/game_entities.h"

namespace Game::Models::Constructions {
namespace {

using ::Db::EObjectType;
using ::Db::Constructions::ConstructionPlace;
using ::Db::Constructions::IConstructionsBase;
using ::Db::Objects::ObjectGroupType;
using ::Db::Stations::StationType;
using types::Quaternion;

// One way of making an entity. The factory calls Construct only after CanConstruct has agreed to
// the same group and type.
struct IConstructor {
  virtual ~IConstructor() = default;
  virtual bool CanConstruct(ObjectGroupType group, EObjectType type) const = 0;
  virtual GameEntity* Construct(const GameEntity& container, EObjectType type, const ConstructionPlace& place,
                                const Quaternion& rotation) = 0;
};

// Makes what all constructions have.
class AConstructor : public Implements<IConstructor> {
 public:
  // Fixes the steps for every construction: the common components first, then InternalConstruct
  // for what is special to a kind. It is final, so a derived class can add to these steps but not
  // skip them.
  GameEntity* Construct(const GameEntity& container, EObjectType type, const ConstructionPlace& place,
                        const Quaternion& rotation) final {
    // Read before the entity is created, so an error thrown by the lookup leaves no half-made
    // entity behind. The same number becomes health and permanent maximum: a piece with 200 in the
    // settings starts at 200 of 200.
    const auto health = static_cast<float>(settings_.Get(type).health);
    GameEntity* const entity = CreateWithUid(game_);
    entity->AddObjectType(type);
    entity->AddParent(container.uid().Value);
    // The uid and the parent are already set at this point. AddBuildingSystem reads both when a
    // place is added, so keep them before it.
    entity->AddPlace(place);
    entity->AddRotation(rotation);
    // The owner is the player, whose entity is not tested for null and must exist before anything
    // is built.
    entity->AddOwner(game_.playerEntity()->uid().Value);
    entity->AddHealth(health);
    entity->AddPermanentMaxHealth(health);
    entity->isInstantiate(true);
    entity->isFurniture(true);
    entity->isAimable(true);
    // Comes last so that an override can rely on the common components; ChestConstructor reads the
    // uid given above.
    InternalConstruct(*entity, type);
    return entity;
  }

 protected:
  AConstructor(GameContext& game, const IConstructionsBase& settings) : game_(game), settings_(settings) {}

  // Empty instead of pure, because a plain structure needs nothing beyond the common components.
  virtual void InternalConstruct(GameEntity& /*entity*/, EObjectType /*type*/) {}

 private:
  GameContext& game_;
  const IConstructionsBase& settings_;
};

// Makes a chest out of two entities: the construction in the game context and its storage in the
// container context.
class ChestConstructor final : public AConstructor {
 public:
  INJECT(ChestConstructor(GameContext& game, IConstructionsBase& settings, ContainerContext& containers,
                          ::Db::Container::IChestsBase& chests))
      : AConstructor(game, settings), containers_(containers), chests_(chests) {}

  bool CanConstruct(ObjectGroupType group, EObjectType type) const override {
    return group == ObjectGroupType::Station && type == EObjectType::Chest;
  }

 private:
  void InternalConstruct(GameEntity& chest, EObjectType type) override {
    const auto& settings = chests_.GetSettingsByType(type);
    chest.AddStation(StationType::Chest);
    ContainerEntity* const storage = containers_.CreateEntity();
    // Both entities carry the same uid, which is what joins them: the chest's uid finds its
    // storage in the container context.
    storage->AddUid(chest.uid().Value);
    storage->AddStation(StationType::Chest);
    storage->AddContainerSettings(settings);
    // The capacity begins at the settings' start value and is held as a component of its own,
    // apart from the settings.
    storage->AddCapacity(settings.StartCapacity);
  }

  ContainerContext& containers_;
  const ::Db::Container::IChestsBase& chests_;
};

// Makes the stations that need no storage of their own; the kind of station is looked up in the
// settings by object type.
class InteractableConstructor final : public AConstructor {
 public:
  INJECT(InteractableConstructor(GameContext& game, IConstructionsBase& settings,
                                 ::Db::Objects::IStationsSettingBase& stations))
      : AConstructor(game, settings), stations_(stations) {}

  bool CanConstruct(ObjectGroupType group, EObjectType type) const override {
    // Chests are left to ChestConstructor, so the two never claim the same type. A balloon of the
    // Station group is taken by none of the three constructors here, and asking the factory for
    // one ends in its error.
    return group == ObjectGroupType::Station && type != EObjectType::Balloon && type != EObjectType::Chest;
  }

 private:
  void InternalConstruct(GameEntity& station, EObjectType type) override {
    station.AddStation(stations_.GetStationSetting(type).StationType);
  }

  const ::Db::Objects::IStationsSettingBase& stations_;
};

class StructureConstructor final : public AConstructor {
 public:
  INJECT(StructureConstructor(GameContext& game, IConstructionsBase& settings))
      : AConstructor(game, settings) {}

  // The group alone decides, so a new type of structure needs settings but no constructor.
  bool CanConstruct(ObjectGroupType group, EObjectType /*type*/) const override {
    return group == ObjectGroupType::Structure;
  }
};

class FurnitureFactory final : public Implements<IFurnitureFactory> {
 public:
  INJECT(FurnitureFactory(::Db::Objects::IObjectsSettingBase& objects,
                          std::vector<IConstructor*> constructors))
      : objects_(objects), constructors_(std::move(constructors)) {}

  // Finds the group of the type in the object settings and hands the work to the first constructor
  // that accepts the pair. The conditions of the three exclude one another, so their order in the
  // list does not matter; a new constructor should keep to that.
  GameEntity* Create(const GameEntity& container, EObjectType type, const ConstructionPlace& place,
                     const Quaternion& rotation) override {
    const ObjectGroupType group = objects_.GetObject(type).ObjectGroup;
    for (IConstructor* constructor : constructors_) {
      if (constructor->CanConstruct(group, type))
        return constructor->Construct(container, type, place, rotation);
    }
    // A type that nobody can make is an error and not a null result. DoPlaceNewObject and
    // BuildsInitializeSystem rely on this and do not test what they get.
    throw types::Error(types::Format("[FurnitureFactory] Failed create entity for: {0}", type));
  }

 private:
  const ::Db::Objects::IObjectsSettingBase& objects_;
  std::vector<IConstructor*> constructors_;
};

}  // namespace
}  // namespace Game::Models::Constructions

void Modules::Crafting::Building::BindFurnitureFactory(inject::Container& container) {
  using namespace Game::Models::Constructions;
  container.BindInterfaces<FurnitureFactory>().Single();
  // Bound by their interfaces as well, so that the factory can receive them as its list of
  // IConstructor. A constructor that is not bound is not asked.
  container.BindSelfAndInterfaces<ChestConstructor, InteractableConstructor, StructureConstructor>().Single();
}
