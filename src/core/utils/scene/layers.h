#pragma once

namespace engine {
class Physics;
}

// The game's physics layers. Their indices last as long as the process.
namespace Utils {

namespace Layers {

inline constexpr const char* Player = "Player";
inline constexpr const char* Interactable = "Interactable";
inline constexpr const char* Default = "Default";
inline constexpr const char* Floor = "Floor";
inline constexpr const char* ZombieHead = "ZombieHead";
inline constexpr const char* ZombieTorso = "ZombieTorso";
inline constexpr const char* ZombieHand = "ZombieHand";
inline constexpr const char* ZombieLeg = "ZombieLeg";
inline constexpr const char* Ai = "Ai";
inline constexpr const char* IgnoreRaycast = "Ignore Raycast";
inline constexpr const char* Water = "Water";
inline constexpr const char* CharacterEquipment = "CharacterEquipment";
inline constexpr const char* Ground = "Ground";
inline constexpr const char* BuildingTrigger = "BuildingTrigger";

int PlayerLayer();
int InteractableLayer();
int DefaultLayer();
int FloorLayer();
int ZombieHeadLayer();
int ZombieTorsoLayer();
int ZombieHandLayer();
int ZombieLegLayer();
int AiLayer();
int IgnoreRaycastLayer();
int WaterLayer();
int CharacterEquipmentLayer();
int GroundLayer();

// Makes them known to the engine. To be called before anything is loaded.
void Register();
// Says which of them meet: what stops the player, and what a trigger notices.
void SetPairs(engine::Physics& physics);

}  // namespace Layers

// For physics queries: one bit for each layer.
namespace LayerMasks {

int Player();
int Interactable();
int Ground();
int Floor();
int InteractableAndAi();
int GroundAndFloor();
int DefaultAndFloor();
int Water();
// What stops a blow or a shot of an enemy.
int Attackable();
int All();
int AllWithoutPlayer();

}  // namespace LayerMasks
}  // namespace Utils
