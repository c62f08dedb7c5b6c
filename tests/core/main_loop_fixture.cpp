/*
 * Builds the container that the main loop runs in. Compose gives a new scene object an installer,
 * whose function first carries out the bindings gathered by the fixture and then adds the contexts
 * and the classes of the loop; running the scene context sets this off.
 */
#include "main_loop_fixture.h"

#include "composition/helpers_installer.h"
#include "engine/objects/scene_object.h"

using namespace Ecs::Interfaces;

namespace {

struct Installer final : inject::Installer {
  void InstallBindings(inject::Container& container) override { install(container); }
  std::function<void(inject::Container&)> install;
};

}  // namespace

IBootstrap& MainLoop::Compose() {
  engine::SceneObject& object = *engine::SceneObject::Create();
  object.Add<Installer>().install = [this](inject::Container& container) {
    // The list is read here, so a system must be bound before Compose is called.
    for (const auto& bind : bindings_) bind(container);
    container.Bind<Contexts>().FromInstance(contexts_);
    container.Bind<MainFeature>().Single();
    container.BindInterfaces<MainBootstrap>().Single();
    container.Bind<LateFixedManager>().Single();
    container.Bind<LateFixedUpdate>().FromNewObject().Single().NonLazy();
  };
  object.Add<DiUtil::Installers::HelpersInstaller>();
  auto& context = object.Add<inject::SceneContext>();
  context.Run();
  return context.container()->Resolve<IBootstrap>();
}
