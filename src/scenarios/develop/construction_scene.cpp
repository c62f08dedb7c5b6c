// Composes the scene "DevelopConstruction": the services of building, and views for the entities that they
// make.

#include "composition/context_bindings.h"
#include "core/binding/system_install_helper.h"
#include "core/binding/system_registry.h"
#include "core/contexts.h"
#include "core/db/tables/constructions.h"
#include "core/db/tables/objects.h"
#include "core/db/tables/presentation.h"
#include "core/module.h"
#include "crafting/building/registration.h"
#include "engine/content/scenes.h"
#include "engine/device/device.h"
#include "engine/objects/required_component.h"
#include "game_model/generated/game_context.h"
#include "inject/context.h"
#include "presentation/cameras/ray_cast_provider.h"
#include "presentation/cameras/scene_cameras.h"
#include "presentation/effects/registration.h"
#include "presentation/linking/registration.h"
#include "presentation/pools/registration.h"
#include "scenarios/develop/registration.h"
#include "world/game_entities.h"
#include "world/objects/registration.h"

namespace Installers::Develop {
namespace {

// Installing comes first and finds the scene's camera. OnStart then makes the builder entity, and
// OnUpdate moves it along with that camera each frame.
class ConstructionSceneInstaller final : public inject::Installer {
 public:
  void InstallBindings(inject::Container& container) override {
    BindEcs(container);
    // Also sets eye_, which OnStart and OnUpdate read.
    BindCamera(container);

    Modules::Presentation::Linking::BindSpawning(container);
    Modules::Crafting::Building::BindSupportRules(container);
    Modules::Crafting::Building::BindPreview(container);
    Modules::Crafting::Building::BindFurnitureFactory(container);
    // Without pools, so every view is a new copy of its template.
    Modules::Presentation::Pools::BindObjectRepositories(container);
    Modules::Presentation::Pools::BindEnemyRepository(container);
    // What the views of the pieces ask for.
    Modules::Presentation::Effects::BindPools(container);
    Modules::World::Objects::BindBacklight(container);

    // The three tables are assets that the scene assigns to this installer. They are bound by
    // interface, so the services do not depend on where they came from.
    container.Bind<Db::Prefabs::IPrefabsBase>().FromInstance(prefabsBase_).Single();
    container.Bind<Db::Objects::IObjectBase>().FromInstance(objectBase_).Single();
    container.Bind<Db::Constructions::IConstructionsBase>().FromInstance(constructionsBase_).Single();
  }

  // Pieces belong to the player and are aimed by the camera's entity. One entity stands in for both here, and
  // goes where the scene's camera goes.
  void OnStart() override {
    // Without its context nothing has been installed.
    engine::RequiredComponent<inject::SceneContext>(object());
    // The camera's height above its parent serves as the height of the eyes.
    const float eyeHeight = eye_->localPosition().y;
    GameEntity& builder = *CreateWithUid(Contexts::sharedInstance().game());
    builder.isPlayer(true);
    builder.isCamera(true);
    builder.AddLookHeight(eyeHeight);
    // Gives the builder its position and look direction at once, so it has both before the first
    // regular update.
    OnUpdate();
  }

  void OnUpdate() override {
    // Looked up by the player flag at each frame, so no pointer to the entity has to be kept valid
    // between frames.
    GameEntity* const builder = Contexts::sharedInstance().game().playerEntity();
    if (!builder) return;
    // The entity's position is at the feet: an eye at height 3.0 in the world and 1.8 above its
    // parent puts the builder at 1.2.
    builder->ReplacePosition(eye_->position() - types::Vector3::Up * eye_->localPosition().y);
    builder->ReplaceLookDirection(eye_->forward());
  }

  RECORD(ConstructionSceneInstaller, (prefabsBase_), (objectBase_), (constructionsBase_))
  RECORD_ATTRIBUTES(types::Required{})

 private:
  static void BindEcs(inject::Container& container) {
    container.Bind<Contexts>().FromInstance(Contexts::sharedInstance()).Single();
    BindContexts(container, Contexts::sharedInstance());
    // A local registry, filled with the systems of linking only to pick one by name. The others
    // are not installed in this scene.
    SystemRegistry links;
    Modules::Presentation::Linking::RegisterSystems(links);
    Ecs::Utils::SystemInstallHelper::Install(container, *links.Find("InstantiateSystem"));
    // The installed system needs a main loop to run it.
    Modules::Core::BindMainLoop(container);
  }

  void BindCamera(inject::Container& container) {
    using Game::Models::Camera::Impl::PlayerCameraHolder;
    // The canvas has a camera too, but no brain.
    const auto brains = engine::Device::Current().scenes().FindAll<engine::CameraBrain>();
    // Checked before front is called, and thrown during installing, so a scene set up wrongly
    // stops here with a message that names the installer.
    if (brains.empty())
      throw types::NullReferenceError("[ConstructionSceneInstaller] The scene has no camera with a brain");
    // With several brains the first one found is used. Its object must carry the camera component
    // as well, which the next lines require.
    eye_ = &brains.front()->object();
    const auto holder = std::make_shared<PlayerCameraHolder>();
    holder->SetCamera(&engine::RequiredComponent<engine::Camera>(*eye_));
    holder->SetBrain(brains.front());
    // The holder is filled by hand and bound as a finished instance, while the ray cast provider
    // below is left to the container to make.
    container.BindInterfaces<PlayerCameraHolder>().FromInstance(holder).Single();
    container.BindInterfaces<Game::Utils::Raycast::Impl::RayCastProvider>().Single();
  }

  std::shared_ptr<Db::Prefabs::Impls::PrefabsBase> prefabsBase_;
  std::shared_ptr<Db::Objects::Impls::ObjectBase> objectBase_;
  std::shared_ptr<Db::Constructions::Impls::ConstructionsBase> constructionsBase_;
  // Not recorded, since it is found while installing and not assigned in the scene.
  engine::Handle<engine::SceneObject> eye_;
};

}  // namespace
}  // namespace Installers::Develop

void Modules::Scenarios::Develop::RegisterConstructionScene() {
  using namespace Installers::Develop;
  // The installer's type is hidden in this file, so this call is how the engine learns of it.
  engine::RegisterComponent<ConstructionSceneInstaller>();
}
