#pragma once

class AttributeContext;
class GameEntity;

namespace Db::Ai {
struct IZombieSettingsBase;
}

namespace Ecs::Attribute {
inline namespace AttributeExtensions {

// Gives the enemy the settings, speed and full health of the phase that its AiWakeCount names. It must have
// its attribute record; an error when its type has no such phase.
void ReplacePhaseSettings(AttributeContext& context, GameEntity& enemy,
                          const Db::Ai::IZombieSettingsBase& settings);

}  // namespace AttributeExtensions
}  // namespace Ecs::Attribute
