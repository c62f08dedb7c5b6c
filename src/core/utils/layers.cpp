/*
 * Registers the game's layers by name and turns those names into indices and bit masks for the
 * rest of the code. Register has to run before the first lookup, because each function keeps its
 * first answer in a static for the rest of the process.
 */
#include "core/utils/layers.h"

#include "engine/layers.h"

namespace Utils {

namespace Layers {

void Register() {
  // The order gives the indices.
  for (const char* layer :
       {Default, IgnoreRaycast, Water, Player, Interactable, Floor, Ground, Ai, ZombieHead, ZombieTorso,
        ZombieHand, ZombieLeg, CharacterEquipment, "BuildingTrigger"}) {
    // A name inserted in the middle shifts the indices of those behind it, so data that stores
    // layer numbers would then point at other layers.
    engine::Layers::Add(layer);
  }
}

// Each is looked up when it is first asked for.
#define LAYER(name)                                       \
  int name##Layer() {                                     \
    static const int index = engine::Layers::Index(name); \
    return index;                                         \
  }

// LAYER(Player) defines PlayerLayer(), which looks up the constant Player.
LAYER(Player)
LAYER(Interactable)
LAYER(Default)
LAYER(Floor)
LAYER(ZombieHead)
LAYER(ZombieTorso)
LAYER(ZombieHand)
LAYER(ZombieLeg)
LAYER(Ai)
LAYER(IgnoreRaycast)
LAYER(Water)
LAYER(CharacterEquipment)
LAYER(Ground)

#undef LAYER

}  // namespace Layers

namespace LayerMasks {

// Takes one or more layer constants and combines them into a single mask, looked up at the first
// call.
#define MASK(name, ...)                                          \
  int name() {                                                   \
    static const int mask = engine::Layers::Mask({__VA_ARGS__}); \
    return mask;                                                 \
  }

// The prefix Layers:: is needed, because the plain name would mean the mask function in this
// namespace.
MASK(Player, Layers::Player)
MASK(Interactable, Layers::Interactable)
MASK(Ground, Layers::Ground)
MASK(Floor, Layers::Floor)
MASK(InteractableAndAi, Layers::Interactable, Layers::Ai)
MASK(GroundAndFloor, Layers::Ground, Layers::Floor)
MASK(DefaultAndFloor, Layers::Default, Layers::Floor)
MASK(Water, Layers::Water)
MASK(Attackable, Layers::Player, Layers::Default, Layers::Ground, Layers::Floor, Layers::Interactable)
MASK(All, Layers::Default, Layers::Player, Layers::Interactable, Layers::Ground, Layers::Floor, Layers::Ai)
MASK(AllWithoutPlayer, Layers::Default, Layers::Interactable, Layers::Ground, Layers::Floor, Layers::Ai)

#undef MASK

}  // namespace LayerMasks
}  // namespace Utils
