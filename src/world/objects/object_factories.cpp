// Makes the entities of objects, and chooses objects by chance.

#include <optional>

#include "core/db/items/objects.h"
#include "core/db/items/weapons.h"
#include "core/db/world/spawn.h"
#include "core/uid_generator.h"
#include "core/utils/random/random.h"
#include "game_model/generated/game_context.h"
#include "inject/container.h"
#include "types/log.h"
#include "types/text.h"
#include "world/game_entities.h"
#include "world/object_service.h"
#include "world/objects/game_object_factory.h"
#include "world/objects/registration.h"

namespace Game::Services {
namespace {

using Db::EObjectType;
using Db::Objects::ObjectGroupType;
using MvUtils::Weight::WeightUtils::GetByWeight;
using Utils::Factories::IGameObjectFactory;

// The Create overloads meet in InternalCreate, which takes the group from the caller or the
// settings, has CreateOfGroup build the entity, and then adds durability and weapon.
// CreateResource goes straight to CreateOfGroup. No position is set here, so placing the entity is
// up to the caller.
class GameObjectFactory final : public Implements<IGameObjectFactory> {
 public:
  INJECT(GameObjectFactory(GameContext& game, Db::Objects::IObjectsSettingBase& objects,
                           Db::Objects::IStationsSettingBase& stations, Db::Weapons::IWeaponBase& weapons))
      : game_(game), objects_(objects), stations_(stations), weapons_(weapons) {}

  GameEntity* Create(EObjectType type) override { return Create(type, UidGenerator::Next()); }
  // The caller's group wins over the one in the settings, while durability still comes from the
  // settings of the type.
  GameEntity* Create(EObjectType type, ObjectGroupType expectedGroup) override {
    return InternalCreate(type, UidGenerator::Next(), expectedGroup);
  }
  GameEntity* Create(EObjectType type, Uid uid) override { return InternalCreate(type, uid, std::nullopt); }
  GameEntity* CreateResource(EObjectType type) override {
    // Skips InternalCreate, so the object settings are not read and the entity gets neither
    // Durability nor Weapon. A caller that needs them has to add them.
    return CreateOfGroup(type, UidGenerator::Next(), ObjectGroupType::Resource);
  }

 private:
  GameEntity* InternalCreate(EObjectType type, Uid uid, std::optional<ObjectGroupType> expectedGroup) {
    const auto& settings = objects_.GetObject(type);
    GameEntity* const entity = CreateOfGroup(type, uid, expectedGroup.value_or(settings.ObjectGroup));
    // A setting of 100 gives both components the value 100, so the object starts whole. With 0
    // neither is added, and the entity stays out of systems that react to Durability, such as
    // DestroyResourceSystem.
    if (settings.Durability > 0) {
      entity->AddDurability(static_cast<float>(settings.Durability));
      entity->AddMaxDurability(static_cast<float>(settings.Durability));
    }
    // The component receives a pointer to what Get returns and not a copy, so the weapon settings
    // must outlive the entity.
    if (weapons_.IsWeapon(type)) entity->AddWeapon(&weapons_.Get(type));
    return entity;
  }

  GameEntity* CreateOfGroup(EObjectType type, Uid uid, ObjectGroupType group) {
    // Getter and setter of a flag share one name. The parameter type, a member function that takes
    // a bool, is what picks the setter when &GameEntity::isResource is passed.
    const auto flagged = [&](void (GameEntity::*flag)(bool), EObjectType shownAs) {
      GameEntity* const entity = InternalCreateObject(shownAs, uid);
      (entity->*flag)(true);
      return entity;
    };
    switch (group) {
      case ObjectGroupType::Item:
        // Plain items get no flag of their own.
        return InternalCreateObject(type, uid);
      case ObjectGroupType::Resource:
        return flagged(&GameEntity::isResource, type);
      case ObjectGroupType::Consumable:
        return flagged(&GameEntity::isLoot, type);
      case ObjectGroupType::Structure:
        return flagged(&GameEntity::isFurniture, type);
      case ObjectGroupType::Tool:
        return flagged(&GameEntity::isTool, type);
      case ObjectGroupType::Container: {
        // The entity is given the type DropContainer, whatever type was asked for. InternalCreate
        // still goes by the requested type when it adds durability and weapon.
        GameEntity* const container = flagged(&GameEntity::isDropContainer, EObjectType::DropContainer);
        // With an owner set from the start, hasOwner() is true even while the container belongs to
        // nobody.
        container->AddOwner(Uid::Empty);
        return container;
      }
      case ObjectGroupType::Station: {
        // Looked up before the entity is made, so a lookup that throws leaves no half-built entity
        // in the context. A station is flagged as furniture too, just like a Structure.
        const auto stationType = stations_.GetStationSetting(type).StationType;
        GameEntity* const station = flagged(&GameEntity::isFurniture, type);
        station->AddStation(stationType);
        return station;
      }
    }
    // Reached by a value that has no case above. A new group needs its own case, or making such an
    // object ends here.
    throw types::ArgumentOutOfRangeError("group", std::to_string(static_cast<int>(group)),
                                         "[GameObjectFactory] No object is made for that group");
  }

  // The common base of what this factory makes: a uid and an object type. The systems that test
  // hasObjectType rely on the second.
  GameEntity* InternalCreateObject(EObjectType type, Uid uid) {
    GameEntity* const entity = game_.CreateEntity();
    entity->AddUid(uid);
    entity->AddObjectType(type);
    return entity;
  }

  GameContext& game_;
  const Db::Objects::IObjectsSettingBase& objects_;
  const Db::Objects::IStationsSettingBase& stations_;
  const Db::Weapons::IWeaponBase& weapons_;
};

class ObjectService final : public Implements<IObjectService> {
 public:
  INJECT(ObjectService(Db::Spawn::IObjectSpawnSettingsBase& spawnSettings,
                       MvUtils::RandomProvider::IRandomProvider& random, Db::Oasis::IOasisBase& oases,
                       IGameObjectFactory& factory))
      : spawnSettings_(spawnSettings), random_(random), oases_(oases), factory_(factory) {}

  EObjectType GetLootByChance(std::span<const Db::Spawn::LootChanceVo> lootChances) override {
    // An empty table is an allowed input and means no loot. SpawnLoot accepts the resulting None
    // and answers with null.
    return lootChances.empty() ? EObjectType::None : Draw(lootChances, "LootChances").type;
  }
  EObjectType GetLootByChance() override { return GetLootByChance(spawnSettings_.GetLootChances()); }
  std::string GetEnvironmentByChance() override {
    return Choose(spawnSettings_.GetEnvironmentChances(), "EnvironmentObjectChance");
  }
  std::string GetInterestPointByChance() override {
    return Choose(spawnSettings_.GetInterestPointChances(), "InterestPointObjectChance");
  }
  std::string GetOasisByChance() override {
    return Choose(spawnSettings_.GetOasisesChances(), "OasisChance");
  }

  GameEntity* SpawnLoot(EObjectType lootType, const types::Vector3& position) override {
    // Stands before the check for None, so random_ is handed on even when nothing is spawned.
    // Moving it below could change the results of later draws from the same generator.
    const types::Quaternion rotation = RandomYaw(random_);
    if (lootType == EObjectType::None) return nullptr;
    GameEntity* const entity = factory_.Create(lootType);
    entity->AddPosition(position);
    entity->AddRotation(rotation);
    // Set last, when position and rotation are already on the entity for whoever reacts to the
    // flag.
    entity->isInstantiate(true);
    return entity;
  }

  std::optional<std::string> GetTutorialOasis() const override {
    const Db::Oasis::OasisVo* const oasis = oases_.GetTutorialOasis();
    // The name is copied out, so the result does not depend on the oasis record. Without a
    // tutorial oasis it is nullopt.
    return oasis ? std::optional(oasis->Name) : std::nullopt;
  }

 private:
  std::string Choose(const std::vector<Db::Spawn::EnvironmentObjectChanceVo>& chances,
                     const std::string& list) {
    // An empty table gives an empty name and no error, so callers have to check for it before they
    // look for a prefab.
    return chances.empty() ? std::string() : Draw(std::span(chances), list).PrefabName;
  }

  // The error of a draw without weights does not tell where they belong.
  template <class Chance>
  const Chance& Draw(std::span<const Chance> chances, const std::string& list) {
    // Weights of 0 and 0 add up to 0 and are logged with the name of the table. The log does not
    // stop the draw: GetByWeight still runs afterwards, and the message is already written if that
    // throws.
    if (MvUtils::Weight::WeightUtils::CalcWeightSum(chances) <= 0)
      types::Log::Error(
          types::Format("[ObjectService] '{0}' of the spawn tables needs a 'Weight' above 0", list));
    return GetByWeight(chances, random_);
  }

  const Db::Spawn::IObjectSpawnSettingsBase& spawnSettings_;
  MvUtils::RandomProvider::IRandomProvider& random_;
  const Db::Oasis::IOasisBase& oases_;
  IGameObjectFactory& factory_;
};

}  // namespace
}  // namespace Game::Services

void Modules::World::Objects::BindFactories(inject::Container& container) {
  // ObjectService asks for an IGameObjectFactory in its constructor, and this binding supplies it.
  container.BindInterfaces<Game::Services::GameObjectFactory>().Single();
  container.BindInterfaces<Game::Services::ObjectService>().Single();
}
