#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "core/db/patch.h"
#include "core/values/objects.h"
#include "engine/content/assets.h"
#include "types/interfaces.h"
#include "types/record.h"

// What each kind of object is, does and looks like.
namespace Db::Objects::Vo {

struct ObjectVo {
  EObjectType type = EObjectType::None;

  RECORD(ObjectVo, (type, types::Required{}))
};

struct ObjectSettingVo : ObjectVo {
  std::string Title;
  std::string Description;
  ObjectGroupType ObjectGroup{};
  EEquipmentType EquipmentType = EEquipmentType::None;
  int CoinsEquivalentPerOne = 0;
  // What one item gives a station. The game itself does not read this.
  float FuelPerOne = 0;
  int MaxItemCountInSlot = 0;
  int Durability = 0;

  RECORD_EXTENDS(ObjectSettingVo, ObjectVo, (Title), (Description), (ObjectGroup, types::Required{}),
                 (EquipmentType), (CoinsEquivalentPerOne), (FuelPerOne), (MaxItemCountInSlot), (Durability))
};

// By how much consuming one item changes the player's attributes.
struct ConsumableObjectVo : ObjectVo {
  float Health = 0;
  float Hunger = 0;
  float Thirst = 0;
  float Stamina = 0;

  RECORD_EXTENDS(ConsumableObjectVo, ObjectVo, (Health), (Hunger), (Thirst), (Stamina))
};

struct SlotIndexToUnlockPrice {
  int SlotIndex = 0;
  int CoinsPrice = 0;

  RECORD(SlotIndexToUnlockPrice, (SlotIndex), (CoinsPrice))
};

// Its type is the kind of object that the station is.
struct StationSettingVo : ObjectVo {
  Stations::StationType StationType = Stations::StationType::None;
  std::vector<SlotIndexToUnlockPrice> SlotIndexToUnlockPriceList;

  // 0 for a slot that is free.
  int GetUnlockPrice(int slotIndex) const;

  RECORD_EXTENDS(StationSettingVo, ObjectVo, (StationType), (SlotIndexToUnlockPriceList))
};

// How much it takes to use up a resource.
// The game itself does not use this.
struct ResourceVo : ObjectVo {
  int Health = 0;

  RECORD_EXTENDS(ResourceVo, ObjectVo, (Health))
};

// The templates that show a kind of object, at least one.
struct ObjectData : ObjectVo {
  std::vector<std::shared_ptr<engine::Template>> Prefabs;

  RECORD_EXTENDS(ObjectData, ObjectVo, (Prefabs, types::Required{}))
};

}  // namespace Db::Objects::Vo

namespace Db::Objects {

// A kind without settings is an error in each of these three.
struct IObjectsSettingBase : Implements<Core::Utils::SettingsPatch::IPatcher> {
  virtual const Vo::ObjectSettingVo& GetObject(EObjectType type) const = 0;
  virtual std::vector<const Vo::ObjectSettingVo*> GetObjectsByPredicate(
      const std::function<bool(const Vo::ObjectSettingVo&)>& predicate) const = 0;
};

struct IConsumableObjectsBase {
  virtual ~IConsumableObjectsBase() = default;
  virtual const Vo::ConsumableObjectVo& GetConsumable(EObjectType type) const = 0;
};

struct IStationsSettingBase {
  virtual ~IStationsSettingBase() = default;
  virtual const Vo::StationSettingVo& GetStationSetting(EObjectType type) const = 0;
};

// What objects look like in the world.
struct IObjectBase {
  virtual ~IObjectBase() = default;
  virtual const std::vector<Vo::ObjectData>& Objects() const = 0;
  virtual bool Contains(EObjectType type) const = 0;
  // One of the kind's templates by chance; an error where it has none.
  virtual const engine::Template& Get(EObjectType type) const = 0;
};

// What weapons and tools look like on the ground; their own templates are for the hand.
struct ILootReplacementBase : Implements<IObjectBase> {};

}  // namespace Db::Objects
