/*
 * Names the services that task builders take by reference, without pulling in their headers; a
 * source file that calls one must include its full definition.
 */
#pragma once

class GameContext;

namespace Db::Ai {
struct IZombieSettingsBase;
}
namespace Game::Models::Ai {
// It needs no using below, because Tasks lies inside this namespace and finds the name there.
struct IAiService;
}
namespace Game::Models::Constructions {
struct IConstructionsService;
}
namespace Game::Services::NavMesh {
struct INavMeshService;
}
namespace Game::Services::Noise {
struct INoiseService;
}
namespace Game::Utils::Raycast {
struct IRayCastProvider;
}
namespace MvUtils::RandomProvider {
struct IRandomProvider;
}
namespace MvUtils::TimeProvider {
struct ITimeProvider;
}

// What the builders of tasks ask for.
namespace Game::Models::Ai::Tasks {

using ::Db::Ai::IZombieSettingsBase;
using ::Game::Models::Constructions::IConstructionsService;
using ::Game::Services::NavMesh::INavMeshService;
using ::Game::Services::Noise::INoiseService;
using ::Game::Utils::Raycast::IRayCastProvider;
using ::MvUtils::RandomProvider::IRandomProvider;
using ::MvUtils::TimeProvider::ITimeProvider;

}  // namespace Game::Models::Ai::Tasks
