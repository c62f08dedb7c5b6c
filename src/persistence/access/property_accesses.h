/*
 * Two macros generate small stateless structs, each with the same three static functions, and
 * ObjectPropertyAccess calls those of its listed structs one after another. The value macro serves
 * fields that can be absent, the flag macro plain true or false. The functions take auto
 * parameters, so an entity or record without the named member fails to compile only where a struct
 * is used with it. Both macros are undefined at the end, so other headers can't use them.
 */
#pragma once

// Each of these copies one component between an entity and the field of a record that is called like it, for
// any entity and record that have the two. Whoever uses one includes its component's header.
//
//   SetObjectValue    from the record to an entity that lacks the component; an absent value adds none
//   SetPropertyValue  from the entity to a blank record; without the component the field stays as it is
//   Reset             makes the field blank

#define VALUE_PROPERTY_ACCESS(Access, Name, component, field)         \
  struct Access {                                                     \
    static void SetObjectValue(auto& entity, const auto& record) {    \
      if (record.Name) entity.Add##Name(*record.Name);                \
    }                                                                 \
    static void SetPropertyValue(const auto& entity, auto& record) {  \
      if (entity.has##Name()) record.Name = entity.component().field; \
    }                                                                 \
    static void Reset(auto& record) { record.Name.reset(); }          \
  }

// A flag has no absent state, so both copies always write: a false in the record clears the
// entity's flag, and a false on the entity overwrites the record's field. Blank and false are
// therefore the same in a record.
#define FLAG_PROPERTY_ACCESS(Access, Name)                                                              \
  struct Access {                                                                                       \
    static void SetObjectValue(auto& entity, const auto& record) { entity.is##Name(record.Name); }      \
    static void SetPropertyValue(const auto& entity, auto& record) { record.Name = entity.is##Name(); } \
    static void Reset(auto& record) { record.Name = false; }                                            \
  }

namespace Generated::Components {

// The arguments are the struct, the name shared by the record's field and the entity's Add and has
// methods, the getter, and the member to read. Here a record with 12 leads to AddCapacity(12), and
// a save reads capacity().Value.
VALUE_PROPERTY_ACCESS(CapacityPropertyAccess, Capacity, capacity, Value);
// The test asks whether a value is present, not whether it is other than zero: a saved 0 still
// gives the entity a component with 0.
VALUE_PROPERTY_ACCESS(CoinsPropertyAccess, Coins, coins, Value);
VALUE_PROPERTY_ACCESS(ContainerIDPropertyAccess, ContainerID, containerID, Value);
VALUE_PROPERTY_ACCESS(ContainerTypePropertyAccess, ContainerType, containerType, Value);
VALUE_PROPERTY_ACCESS(CountPropertyAccess, Count, count, Value);
// Only CurrentTimeS is saved, and a load passes that one value to AddCountdown.
VALUE_PROPERTY_ACCESS(CountdownPropertyAccess, Countdown, countdown, CurrentTimeS);
VALUE_PROPERTY_ACCESS(DurabilityPropertyAccess, Durability, durability, Value);
VALUE_PROPERTY_ACCESS(EnemyCountPropertyAccess, EnemyCount, enemyCount, Value);
VALUE_PROPERTY_ACCESS(ExperiencePropertyAccess, Experience, experience, Value);
VALUE_PROPERTY_ACCESS(GroundSpeedPropertyAccess, GroundSpeed, groundSpeed, Value);
VALUE_PROPERTY_ACCESS(HealthPropertyAccess, Health, health, Value);
VALUE_PROPERTY_ACCESS(HungerPropertyAccess, Hunger, hunger, Value);
// The link is kept as the container's uid. Nothing here checks that such a container exists.
VALUE_PROPERTY_ACCESS(InContainerPropertyAccess, InContainer, inContainer, Uid);
VALUE_PROPERTY_ACCESS(InMissionPropertyAccess, InMission, inMission, MissionUid);
VALUE_PROPERTY_ACCESS(IndexPropertyAccess, Index, index, Value);
VALUE_PROPERTY_ACCESS(InitialPositionPropertyAccess, InitialPosition, initialPosition, Value);
VALUE_PROPERTY_ACCESS(KeysPropertyAccess, Keys, keys, Value);
VALUE_PROPERTY_ACCESS(ObjectTypePropertyAccess, ObjectType, objectType, Value);
// Like InContainer, this stores another entity's uid and not the entity.
VALUE_PROPERTY_ACCESS(OwnerPropertyAccess, Owner, owner, Uid);
VALUE_PROPERTY_ACCESS(OxygenPropertyAccess, Oxygen, oxygen, Value);
VALUE_PROPERTY_ACCESS(PositionPropertyAccess, Position, position, Value);
VALUE_PROPERTY_ACCESS(QuestStatusPropertyAccess, QuestStatus, questStatus, Value);
VALUE_PROPERTY_ACCESS(RotationPropertyAccess, Rotation, rotation, Value);
VALUE_PROPERTY_ACCESS(SkillPointsPropertyAccess, SkillPoints, skillPoints, Value);
VALUE_PROPERTY_ACCESS(StaminaPropertyAccess, Stamina, stamina, Value);
VALUE_PROPERTY_ACCESS(StaminaSkillPointsPropertyAccess, StaminaSkillPoints, staminaSkillPoints, Value);
VALUE_PROPERTY_ACCESS(StealthSkillPointsPropertyAccess, StealthSkillPoints, stealthSkillPoints, Value);
VALUE_PROPERTY_ACCESS(StrengthSkillPointsPropertyAccess, StrengthSkillPoints, strengthSkillPoints, Value);
VALUE_PROPERTY_ACCESS(ThirstPropertyAccess, Thirst, thirst, Value);
VALUE_PROPERTY_ACCESS(TimeTotalSecondsPropertyAccess, TimeTotalSeconds, timeTotalSeconds, Value);
// The uid comes back unchanged, so links saved as uids in other records still match after a load.
VALUE_PROPERTY_ACCESS(UidPropertyAccess, Uid, uid, Value);
VALUE_PROPERTY_ACCESS(VitalitySkillPointsPropertyAccess, VitalitySkillPoints, vitalitySkillPoints, Value);

// These need no getter or member, because the entity's is method both sets the flag and reads it.
FLAG_PROPERTY_ACCESS(AvailablePropertyAccess, Available);
FLAG_PROPERTY_ACCESS(InnerContainerPropertyAccess, InnerContainer);
FLAG_PROPERTY_ACCESS(InspectedPropertyAccess, Inspected);
// Both kinds of drop container list this one, so their locks are written at each load, also when
// open.
FLAG_PROPERTY_ACCESS(LockedPropertyAccess, Locked);
FLAG_PROPERTY_ACCESS(OpenedPropertyAccess, Opened);
FLAG_PROPERTY_ACCESS(PlayerFlyPropertyAccess, PlayerFly);
FLAG_PROPERTY_ACCESS(ResourcePropertyAccess, Resource);

}  // namespace Generated::Components

#undef VALUE_PROPERTY_ACCESS
#undef FLAG_PROPERTY_ACCESS
