/*
 * Checks a snapshot in three passes, for the player, the containers and the world, and ends with
 * an error at the first rule that is broken. The small predicates let an absent value pass, so a
 * field that has to be there is tested for its presence beside them. The snapshot is only read.
 * The order of the passes matters, because the second relies on what the first has proved.
 */
#include "persistence/damage.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "core/db/items/objects.h"
#include "persistence/general_state.h"

namespace Ecs::Access {
namespace {

// Screens make a cell for every slot up to the capacity and the highest index. Only the inbox grows without a
// limit in the tables.
constexpr int MaxSlots = 1'000;
constexpr int MaxInboxSlots = 10'000;
constexpr int MaxPlaces = 10'000;
constexpr int MaxSkillPoints = 5'000;
constexpr float MaxMetres = 1e6f;

template <class Record>
void Require(const Record& record, bool isSound) {
  if (isSound) return;
  throw types::FormatError(
      fmt::format("No game has this {}: {}", types::TypeName<Record>(), types::FieldsText(record)));
}

// A value that is absent passes each of these.

bool IsWithin(const std::optional<int>& number, int highest = std::numeric_limits<int>::max()) {
  // Both ends count: with a highest of 1,000, the numbers 0 and 1,000 pass, while -1 and 1,001
  // fail.
  return !number || (*number >= 0 && *number <= highest);
}

template <types::DescribedEnum E>
bool IsKnown(const std::optional<E>& member) {
  // Compares by number, because an enum can hold a value that none of its members has.
  return !member || std::ranges::count(types::EnumMembers<E>(), static_cast<std::int64_t>(*member),
                                       &types::EnumMember::value);
}

bool IsSound(const std::optional<float>& number) { return !number || std::isfinite(*number); }
bool IsSound(const std::optional<types::Vector3>& place) {
  // Compares squares, which spares the root: the limit is 1e6 * 1e6 = 1e12. A NaN or an infinite
  // coordinate fails too, as neither is less than that.
  return !place || place->SquaredLength() < MaxMetres * MaxMetres;
}
// The bound is loose on purpose of rounding: four parts of 0.5 sum to 1 and pass, four parts of 1
// sum to 4 and fail. NaN fails as well.
bool IsSound(const std::optional<types::Quaternion>& turn) {
  // Its length is 1, but for rounding.
  return !turn || turn->x * turn->x + turn->y * turn->y + turn->z * turn->z + turn->w * turn->w < 2;
}

void RequirePlayer(const GeneralState& state) {
  const auto& inventory = state.Inventory;
  // The capacity is tested for presence first, since IsWithin alone would accept a missing one.
  Require(inventory, inventory.Uid && inventory.Capacity && IsWithin(inventory.Capacity, MaxSlots));
  Require(state.Equipment, state.Equipment.Uid.has_value());
  const auto& inbox = state.Inbox;
  Require(inbox, inbox.Uid && inbox.Capacity && IsWithin(inbox.Capacity, MaxInboxSlots));

  const auto& body = state.PlayerAttributes;
  // Each figure must be there and finite, but no range is asked of it, so a negative one passes.
  for (const auto& figure : {body.Health, body.Oxygen, body.Stamina, body.Hunger, body.Thirst})
    Require(body, figure && IsSound(figure));
  Require(body, body.Coins.has_value());

  const auto& skill = state.Skill;
  // Only the screen looks whether a point is left to spend, so there may be less than none.
  Require(skill, skill.SkillPoints && *skill.SkillPoints >= -MaxSkillPoints &&
                     *skill.SkillPoints <= MaxSkillPoints && skill.Experience);
  // Unlike the points that are left, the spent ones may not be negative.
  for (const auto& spent : {skill.StaminaSkillPoints, skill.StealthSkillPoints, skill.StrengthSkillPoints,
                            skill.VitalitySkillPoints})
    Require(skill, spent && IsWithin(spent, MaxSkillPoints));
}

void RequireContainers(const GeneralState& state) {
  for (const auto& container : state.DropContainers)
    Require(container, container.Uid && IsKnown(container.ContainerID));
  for (const auto& inner : state.InnerDropContainers) Require(inner, inner.Uid && IsKnown(inner.ContainerID));
  for (const auto& stack : state.ContainerItems) {
    // A stack in the inbox gets the larger bound. The inbox has a Uid by now; were it absent, a
    // stack that lies in no container would compare equal to it.
    const int slots = stack.InContainer == state.Inbox.Uid ? MaxInboxSlots : MaxSlots;
    // Indexes count from zero, so the highest is one below the number of slots: 999 for 1,000 and
    // 9,999 for the inbox.
    Require(stack, stack.Uid && IsWithin(stack.Count) && IsWithin(stack.Index, slots - 1) &&
                       IsSound(stack.Durability));
    // A stack outside of containers may lack its count and its index.
    if (stack.InContainer) Require(stack, stack.Count && stack.Index);
  }
}

void RequireWorld(const GeneralState& state, const ::Db::Objects::IObjectsSettingBase& objects) {
  const auto& clock = state.Environment.TimeTotalSeconds;
  Require(state.Environment, clock && IsWithin(clock));
  for (const auto& door : state.Doors) Require(door, door.Uid && IsWithin(door.Index, MaxPlaces));
  for (const auto& container : state.GameDropContainers) {
    Require(container, container.Uid && IsKnown(container.ContainerID) && IsKnown(container.ContainerType) &&
                           IsWithin(container.Index, MaxPlaces) && IsSound(container.Position) &&
                           IsSound(container.Rotation));
  }
  for (const auto& loot : state.Loots) {
    // The object type must be proved present here, because the lookup below dereferences it.
    Require(loot, loot.Uid && loot.ObjectType && IsSound(loot.Position) && IsSound(loot.Rotation));
    // It raises the error. The kinds of stacks and resources are looked up as they become entities.
    objects.GetObject(*loot.ObjectType);
  }
  for (const auto& resource : state.Resources) {
    Require(resource, resource.Uid && IsSound(resource.Position) && IsSound(resource.Rotation) &&
                          IsSound(resource.Durability) && IsSound(resource.Countdown) &&
                          IsSound(resource.InitialPosition));
  }
}

}  // namespace

void RequireUndamaged(const GeneralState& state, const ::Db::Objects::IObjectsSettingBase& objects) {
  // Comes first, as RequireContainers compares stacks with the inbox Uid that this pass requires.
  RequirePlayer(state);
  RequireContainers(state);
  RequireWorld(state, objects);
}

}  // namespace Ecs::Access
