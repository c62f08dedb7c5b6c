#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "core/uid.h"
#include "core/values/containers.h"
#include "core/values/objects.h"
#include "persistence/byte_record.h"

// All that a saved game holds. Each field is one component of an entity, absent where the entity lacks it.
// The order in each RECORD is that of the bytes in players' files: a change needs a migrator.
namespace Ecs::Access {

using ByteFormatter::AByteRecord;

struct InventoryState : AByteRecord<InventoryState> {
  std::optional<::Uid> Uid;
  std::optional<::Uid> Owner;
  std::optional<int> Capacity;

  RECORD(InventoryState, (Uid), (Owner), (Capacity))
};

struct EquipmentState : AByteRecord<EquipmentState> {
  std::optional<::Uid> Uid;
  std::optional<::Uid> Owner;

  RECORD(EquipmentState, (Uid), (Owner))
};

struct InboxState : AByteRecord<InboxState> {
  std::optional<::Uid> Uid;
  std::optional<::Uid> Owner;
  std::optional<int> Capacity;

  RECORD(InboxState, (Uid), (Owner), (Capacity))
};

// What holds the items of a drop container; it shares its Uid with the GameDropContainerState.
struct DropContainerState : AByteRecord<DropContainerState> {
  std::optional<::Uid> Uid;
  std::optional<::Uid> Owner;
  bool Locked = false;
  std::optional<::Game::Models::Location::EContainerID> ContainerID;

  RECORD(DropContainerState, (Uid), (Owner), (Locked), (ContainerID))
};

struct InnerDropContainerState : AByteRecord<InnerDropContainerState> {
  std::optional<::Uid> Uid;
  std::optional<::Uid> Owner;
  bool Locked = false;
  std::optional<::Game::Models::Location::EContainerID> ContainerID;
  std::optional<int> Coins;

  RECORD(InnerDropContainerState, (Uid), (Owner), (Locked), (ContainerID), (Coins))
};

struct PlayerAttributeState : AByteRecord<PlayerAttributeState> {
  std::optional<float> Health;
  std::optional<float> Oxygen;
  std::optional<float> Stamina;
  std::optional<float> Hunger;
  std::optional<float> Thirst;
  std::optional<int> Coins;

  RECORD(PlayerAttributeState, (Health), (Oxygen), (Stamina), (Hunger), (Thirst), (Coins))
};

struct ContainerItemState : AByteRecord<ContainerItemState> {
  std::optional<::Uid> Uid;
  std::optional<::Db::EObjectType> ObjectType;
  std::optional<::Uid> InContainer;
  std::optional<int> Count;
  std::optional<int> Index;
  std::optional<float> Durability;

  RECORD(ContainerItemState, (Uid), (ObjectType), (InContainer), (Count), (Index), (Durability))
};

struct EnvironmentState : AByteRecord<EnvironmentState> {
  std::optional<int> TimeTotalSeconds;

  RECORD(EnvironmentState, (TimeTotalSeconds))
};

struct SkillState : AByteRecord<SkillState> {
  std::optional<::Uid> Uid;
  std::optional<int> SkillPoints;
  std::optional<int> StaminaSkillPoints;
  std::optional<int> StealthSkillPoints;
  std::optional<int> StrengthSkillPoints;
  std::optional<int> VitalitySkillPoints;
  std::optional<int> Experience;

  RECORD(SkillState, (Uid), (SkillPoints), (StaminaSkillPoints), (StealthSkillPoints), (StrengthSkillPoints),
         (VitalitySkillPoints), (Experience))
};

struct DoorState : AByteRecord<DoorState> {
  std::optional<::Uid> Uid;
  std::optional<int> Index;
  bool Opened = false;
  bool Locked = false;

  RECORD(DoorState, (Uid), (Index), (Opened), (Locked))
};

// A drop container as it stands in the world.
struct GameDropContainerState : AByteRecord<GameDropContainerState> {
  std::optional<::Uid> Uid;
  std::optional<::Uid> Owner;
  std::optional<::Game::Models::Location::EContainerID> ContainerID;
  std::optional<::Db::DropContainer::EDropContainerType> ContainerType;
  std::optional<int> Keys;
  std::optional<types::Vector3> Position;
  std::optional<types::Quaternion> Rotation;
  bool Locked = false;
  std::optional<int> Index;
  bool Inspected = false;

  RECORD(GameDropContainerState, (Uid), (Owner), (ContainerID), (ContainerType), (Keys), (Position),
         (Rotation), (Locked), (Index), (Inspected))
};

struct LootState : AByteRecord<LootState> {
  std::optional<::Uid> Uid;
  std::optional<::Db::EObjectType> ObjectType;
  std::optional<types::Vector3> Position;
  std::optional<types::Quaternion> Rotation;

  RECORD(LootState, (Uid), (ObjectType), (Position), (Rotation))
};

struct ResourceState : AByteRecord<ResourceState> {
  std::optional<::Uid> Uid;
  std::optional<::Db::EObjectType> ObjectType;
  std::optional<types::Vector3> Position;
  std::optional<types::Quaternion> Rotation;
  std::optional<float> Durability;
  std::optional<float> Countdown;
  std::optional<types::Vector3> InitialPosition;

  RECORD(ResourceState, (Uid), (ObjectType), (Position), (Rotation), (Durability), (Countdown),
         (InitialPosition))
};

// A snapshot of the game.
struct GeneralState {
  InventoryState Inventory;
  EquipmentState Equipment;
  InboxState Inbox;
  std::vector<DropContainerState> DropContainers;
  std::vector<InnerDropContainerState> InnerDropContainers;
  PlayerAttributeState PlayerAttributes;
  std::vector<ContainerItemState> ContainerItems;
  EnvironmentState Environment;
  SkillState Skill;
  std::vector<DoorState> Doors;
  std::vector<GameDropContainerState> GameDropContainers;
  std::vector<LootState> Loots;
  std::vector<ResourceState> Resources;

  // Each step hands out those of one section.
  std::unique_ptr<ByteFormatter::ByteSteps> ToByte(ByteFormatter::ByteWriter& writer) const;
  void FromByte(ByteFormatter::ByteReader& reader);

  RECORD(GeneralState, (Inventory), (Equipment), (Inbox), (DropContainers), (InnerDropContainers),
         (PlayerAttributes), (ContainerItems), (Environment), (Skill), (Doors), (GameDropContainers), (Loots),
         (Resources))
};

// Shows a snapshot's records and lists of records to the visitor, in the order of the file. These are all its
// members: one more does not compile before it has a name here.
void ForEachSection(auto& state, auto visit) {
  auto& [a, b, c, d, e, f, g, h, i, j, k, l, m] = state;
  [&](auto&... sections) { (visit(sections), ...); }(a, b, c, d, e, f, g, h, i, j, k, l, m);
}

template <class Section>
concept ListSection = requires(Section section) {
  section.clear();
};

}  // namespace Ecs::Access
