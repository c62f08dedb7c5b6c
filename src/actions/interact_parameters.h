#pragma once

#include <concepts>
#include <cstdint>
#include <memory>
#include <memory_resource>
#include <tuple>

#include "actions/interact_info.h"
#include "core/values/objects.h"

// What is particular to each kind of interaction. Writers make an InteractInfo with InfoOf, readers get at
// its parameters with ParametersAs.
namespace Ecs::Utils {

// Of an interaction with an object whose title can be shown.
class IObjectTypeInteractParameters : public IInteractParameters {
 public:
  virtual ::Db::EObjectType GetObjectType() const = 0;
};

namespace detail {

// Parameters are made anew in every frame; their memory goes round in here. Main thread only.
std::pmr::memory_resource& InteractParametersPool();

// Equality and hash of Self by the fields that its Key() gives.
template <class Self, class Interface>
class ComparedByKey : public Interface {
 public:
  bool Equals(const IInteractParameters& other) const final {
    const auto* same = dynamic_cast<const Self*>(&other);
    return same && same->Key() == self().Key();
  }
  std::int32_t Hash() const final {
    std::uint32_t hash = 0;
    std::apply(
        [&]<class... T>(const T&... field) { ((hash = hash * 397 ^ Low(std::hash<T>{}(field))), ...); },
        self().Key());
    return static_cast<std::int32_t>(hash);
  }

 private:
  static std::uint32_t Low(std::size_t hash) { return static_cast<std::uint32_t>(hash); }
  const Self& self() const { return static_cast<const Self&>(*this); }
};

// Of an object and its type.
template <class Self>
class OfTypedObject : public ComparedByKey<Self, IObjectTypeInteractParameters> {
 public:
  OfTypedObject(Uid uid, ::Db::EObjectType type) : uid_(uid), type_(type) {}

  Uid GetInteractedObjectUid() const final { return uid_; }
  ::Db::EObjectType GetObjectType() const final { return type_; }
  auto Key() const { return std::tuple(uid_, type_); }

 private:
  Uid uid_;
  ::Db::EObjectType type_;
};

// Of an object alone.
template <class Self>
class OfObject : public ComparedByKey<Self, IInteractParameters> {
 public:
  explicit OfObject(Uid uid) : uid_(uid) {}

  Uid GetInteractedObjectUid() const final { return uid_; }
  auto Key() const { return std::tuple(uid_); }

 private:
  Uid uid_;
};

}  // namespace detail

struct LootInteractParameters final : detail::OfTypedObject<LootInteractParameters> {
  using OfTypedObject::OfTypedObject;
  ::Db::EObjectType LootType() const { return GetObjectType(); }
};

struct StationInteractParameters final : detail::OfTypedObject<StationInteractParameters> {
  using OfTypedObject::OfTypedObject;
  ::Db::EObjectType StationType() const { return GetObjectType(); }
};

// Of what the player looks at while he places something.
struct PlacementInteractParameters final : detail::OfTypedObject<PlacementInteractParameters> {
  using OfTypedObject::OfTypedObject;
};

// Of a construction that the player may want to move.
struct PlaceObjectInteractParameters final : detail::OfTypedObject<PlaceObjectInteractParameters> {
  using OfTypedObject::OfTypedObject;
};

struct NoiseInteractParameters final : detail::OfTypedObject<NoiseInteractParameters> {
  using OfTypedObject::OfTypedObject;
  auto Key() const { return std::tuple(GetInteractedObjectUid()); }
};

struct DoorInteractParameters final : detail::OfTypedObject<DoorInteractParameters> {
  DoorInteractParameters(Uid doorUid, bool locked)
      : OfTypedObject(doorUid, ::Db::EObjectType::Door), Locked(locked) {}

  // Does not count for equality.
  bool Locked;
};

struct ResourceInteractParameters final : detail::OfTypedObject<ResourceInteractParameters> {
  ResourceInteractParameters(Uid resourceUid, ::Db::EObjectType resourceType, ::Db::EObjectType toolType,
                             float toolDurabilityCoeff)
      : OfTypedObject(resourceUid, resourceType),
        ToolTypeRequired(toolType),
        RemainToolDurabilityCoeff(toolDurabilityCoeff) {}

  ::Db::EObjectType ResourceObjectType() const { return GetObjectType(); }
  auto Key() const {
    return std::tuple_cat(OfTypedObject::Key(), std::tuple(ToolTypeRequired, RemainToolDurabilityCoeff));
  }

  // None when no tool harvests the resource.
  ::Db::EObjectType ToolTypeRequired;
  // The share of its durability that the tool has left: 0 when it does not wear, -1 when the player has none.
  float RemainToolDurabilityCoeff;
};

// Of a usable, a drop container or a note.
struct UsableInteractParameters final : detail::OfObject<UsableInteractParameters> {
  using OfObject::OfObject;
};

struct TargetInteractParameters final : detail::OfObject<TargetInteractParameters> {
  using OfObject::OfObject;
  Uid TargetUid() const { return GetInteractedObjectUid(); }
};

// Of the weapon in the player's hands, while he looks at nothing else.
struct WeaponInteractParameters final : detail::ComparedByKey<WeaponInteractParameters, IInteractParameters> {
  WeaponInteractParameters(float reloadCoeff, ::Db::EObjectType weaponType, float durabilityCoeff)
      : ReloadCoeff(reloadCoeff), WeaponType(weaponType), RemainWeaponDurabilityCoeff(durabilityCoeff) {}

  Uid GetInteractedObjectUid() const override { return Uid::Empty; }
  auto Key() const { return std::tuple(ReloadCoeff, WeaponType, RemainWeaponDurabilityCoeff); }

  // 1 just after an attack, 0 when the next can begin.
  float ReloadCoeff;
  ::Db::EObjectType WeaponType;
  // The share of its durability that is left; 0 when it does not wear.
  float RemainWeaponDurabilityCoeff;
};

// Allocates nothing once a few have come and gone.
template <std::derived_from<IInteractParameters> Parameters>
InteractInfo InfoOf(::Db::Icons::InteractType type, const Parameters& parameters, bool success = true) {
  const std::pmr::polymorphic_allocator<Parameters> pool(&detail::InteractParametersPool());
  InteractInfo info(type, std::allocate_shared<Parameters>(pool, parameters));
  info.Success = success;
  return info;
}

// Null when the parameters are of another class.
template <std::derived_from<IInteractParameters> Parameters>
const Parameters* ParametersAs(const InteractInfo& info) {
  return dynamic_cast<const Parameters*>(info.Parameters.get());
}

}  // namespace Ecs::Utils
