/*
 * Registers the components and service contracts of the scenery, and adds the system that ties the
 * scenery to the player. That system prepares the grass at once, then tries each frame until the
 * player entity has its link. It then gives the player's scene object to grass, culling, trees and
 * stars, asks for the stars and stops trying.
 */
#include "core/binding/system_registry.h"
#include "ecs/systems.h"
#include "engine/device/device.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/transform_component.h"
#include "inject/scene_binding.h"
#include "presentation/scenery/registration.h"
#include "presentation/scenery/render_culling.h"
#include "presentation/scenery/sky_stars.h"
#include "presentation/scenery/tree_crowns.h"
#include "presentation/scenery/under_water.h"
#include "presentation/scenery_services.h"
#include "rx/scheduler.h"

namespace Modules::Presentation::Scenery {
namespace {

using namespace ::Game::Optimization::RenderDisabler;
using namespace ::Game::PostProcessing;
using namespace ::Game::Sky::Stars;
using namespace ::Game::Trees;
using GrassSystem::IGrassEngine;

// Waits for the player's view, and makes it the centre of the scenery.
class AssignPlayerAsTargetToVisualSystem final
    : public Implements<ecs::IInitializeSystem, inject::IDisposable> {
 public:
  INJECT(AssignPlayerAsTargetToVisualSystem(GameContext& game, IGrassEngine& grass,
                                            IRendererDisableService& culling, ISkyStarsService& stars,
                                            ITreeAnimationService& trees))
      : game_(game), grass_(grass), culling_(culling), stars_(stars), trees_(trees) {}

  void Initialize() override {
    // Reading the ground needs no player, so it is done before the wait and not in it.
    grass_.Initialize();
    waiting_.Set(engine::Device::Current().scheduler().EveryFrame([this] { TryAssign(); }));
  }

  // The callback holds a bare this, so a system disposed of while it still waits must end the
  // polling, or the next frame would call into a dead object.
  void Dispose() override { waiting_.Dispose(); }

 private:
  void TryAssign() {
    const GameEntity* const player = game_.playerEntity();
    // A player entity without a link counts as not there yet: nothing is assigned, and the next
    // frame tries again. So the four services get their target in the same frame.
    if (!player || !player->hasLink()) return;
    engine::SceneObject* const target = player->transform().Value.Get();
    grass_.TargetTransform(target);
    culling_.Target(target);
    trees_.TargetTransform(target);
    stars_.TargetTransform(target);
    stars_.RegenerateSky();
    // Must follow the first success. Each call of RegenerateSky adds a full set of stars to those
    // already there, so polling on would pile up a new sky every frame.
    waiting_.Clear();
  }

  GameContext& game_;
  IGrassEngine& grass_;
  IRendererDisableService& culling_;
  ISkyStarsService& stars_;
  ITreeAnimationService& trees_;
  rx::SerialSubscription waiting_;
};

}  // namespace

void RegisterClasses() {
  using engine::RegisterComponent;
  using inject::RegisterSceneContract;
  RegisterComponent<SkyStarsBehaviour>();
  RegisterSceneContract<ISkyStarsService>();
  RegisterComponent<MeshRenderableBehaviour>();
  RegisterComponent<RenderDisableBehaviour>();
  RegisterSceneContract<IRendererDisableService>();
  RegisterComponent<TreeCrownView>();
  RegisterComponent<TreesAnimationBehaviour>();
  RegisterSceneContract<ITreeAnimationService>();
  RegisterComponent<UnderWaterPostProcessing>();
  RegisterComponent<WaterAssignAsTargetInPostProcessing>();
}

void RegisterSystems(SystemRegistry& registry) { registry.Add<AssignPlayerAsTargetToVisualSystem>(); }

}  // namespace Modules::Presentation::Scenery
