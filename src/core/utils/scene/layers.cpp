/*
 * Registers the game's layers, sets which of them meet in physics, and turns layer names into
 * indices and masks. Lookups are cached per combination of names and tied to a registration
 * counter, so a new Register makes the old answers stale. Register comes first, since SetPairs and
 * the lookups find layers by name.
 */
#include "core/utils/scene/layers.h"

#include <bit>

#include "engine/objects/layers.h"
#include "engine/physics/physics.h"

namespace Utils {
namespace {

// Starts at 0 while the caches start at -1, so a first call looks its mask up even if nothing was
// registered yet.
int registrations = 0;

// Looked up when it is first asked for, and anew after each registration.
template <const char* const&... names>
int MaskOf() {
  // Each list of names is an instantiation of its own with its own statics, so masks do not
  // overwrite one another.
  static int mask = 0;
  static int lookedUpAfter = -1;
  if (lookedUpAfter != registrations) {
    mask = engine::Layers::Mask({names...});
    lookedUpAfter = registrations;
  }
  return mask;
}

template <const char* const& name>
int IndexOf() {
  // A single layer's mask has one bit set, and the zeros below it give the index: 8 is binary
  // 1000, so the result is 3.
  return std::countr_zero(static_cast<unsigned>(MaskOf<name>()));
}

}  // namespace

namespace Layers {

void Register() {
  // The order gives the indices.
  for (const char* layer :
       {Default, IgnoreRaycast, Water, Player, Interactable, Floor, Ground, Ai, ZombieHead, ZombieTorso,
        ZombieHand, ZombieLeg, CharacterEquipment, BuildingTrigger}) {
    engine::Layers::Add(layer);
  }
  // Makes every cached mask stale, so that the next call of each lookup sees the new indices.
  ++registrations;
}

void SetPairs(engine::Physics& physics) {
  // Sets the pair with every layer, not just the listed ones: bit n of others decides about layer
  // n. With others = 9, the layer meets 0 and 3 and no other; with 0 it meets none.
  const auto meetsOnly = [&](const char* name, int others) {
    const int layer = engine::Layers::Index(name);
    for (int other = 0; other < engine::Layers::Count; ++other)
      physics.SetLayersMeet(layer, other, others >> other & 1);
  };
  // A piece is placed on the ground and on floors, also around the player's feet; all else is in its way.
  meetsOnly(BuildingTrigger, MaskOf<BuildingTrigger, Default, Interactable, Ai>());
  // Only queries look for these.
  for (const char* layer : {ZombieHead, ZombieTorso, ZombieHand, ZombieLeg, CharacterEquipment})
    meetsOnly(layer, 0);
}

int PlayerLayer() { return IndexOf<Player>(); }
int InteractableLayer() { return IndexOf<Interactable>(); }
int DefaultLayer() { return IndexOf<Default>(); }
int FloorLayer() { return IndexOf<Floor>(); }
int ZombieHeadLayer() { return IndexOf<ZombieHead>(); }
int ZombieTorsoLayer() { return IndexOf<ZombieTorso>(); }
int ZombieHandLayer() { return IndexOf<ZombieHand>(); }
int ZombieLegLayer() { return IndexOf<ZombieLeg>(); }
int AiLayer() { return IndexOf<Ai>(); }
int IgnoreRaycastLayer() { return IndexOf<IgnoreRaycast>(); }
int WaterLayer() { return IndexOf<Water>(); }
int CharacterEquipmentLayer() { return IndexOf<CharacterEquipment>(); }
int GroundLayer() { return IndexOf<Ground>(); }

}  // namespace Layers

namespace LayerMasks {

int Player() { return MaskOf<Layers::Player>(); }
int Interactable() { return MaskOf<Layers::Interactable>(); }
int Ground() { return MaskOf<Layers::Ground>(); }
int Floor() { return MaskOf<Layers::Floor>(); }
int InteractableAndAi() { return MaskOf<Layers::Interactable, Layers::Ai>(); }
int GroundAndFloor() { return MaskOf<Layers::Ground, Layers::Floor>(); }
int DefaultAndFloor() { return MaskOf<Layers::Default, Layers::Floor>(); }
int Water() { return MaskOf<Layers::Water>(); }
int Attackable() {
  return MaskOf<Layers::Player, Layers::Default, Layers::Ground, Layers::Floor, Layers::Interactable>();
}
// Covers the six layers listed here, not every registered one: the zombie parts, water and
// character equipment are left out.
int All() {
  return MaskOf<Layers::Default, Layers::Player, Layers::Interactable, Layers::Ground, Layers::Floor,
                Layers::Ai>();
}
int AllWithoutPlayer() {
  return MaskOf<Layers::Default, Layers::Interactable, Layers::Ground, Layers::Floor, Layers::Ai>();
}

}  // namespace LayerMasks
}  // namespace Utils
