#pragma once

namespace Ecs::Mission {
inline namespace MissionExtensions {

// From the start of the tutorial to its completion, whatever scenes come and go.
inline bool TutorialRunning = false;

}  // namespace MissionExtensions
}  // namespace Ecs::Mission
