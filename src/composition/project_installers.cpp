// Composes what all scenes share, apart from the tables.

#include "composition/installers.h"
#include "composition/scene_flow.h"
#include "core/binding/resource_substitute.h"
#include "core/module.h"
#include "core/utils/scene/layers.h"
#include "engine/device/device.h"
#include "inject/context.h"
#include "inject/scene_objects.h"
#include "monetization/module.h"
#include "persistence/module.h"
#include "survival/module.h"
#include "types/log.h"
#include "ui/module.h"
#include "windows/binding.h"

namespace Installers {
namespace {

class ProjectInstaller final : public inject::Installer {
 public:
  void InstallBindings(inject::Container& container) override {
    using DiUtil::Test::Extensions::ResourceSubstitute;
    // Acts on the device at once and holds for all scenes. At 30 frames a second a frame takes
    // about 33 ms, so the four frames that SceneLoadingManager waits before unloading come to some
    // 133 ms.
    engine::Device::Current().clock().targetFrameRate(30);
    Utils::Layers::SetPairs(engine::Device::Current().physics());

    Modules::Core::BindProjectServices(container);
    // IfNotBound leaves an earlier binding in place, so another installer can choose a different
    // first location by running before this one.
    ResourceSubstitute::BindFromSubstitute<IGameSceneNameProvider, GameSceneNameProvider>(container)
        .Single()
        .IfNotBound();
    // Belongs to the project because the manager has to outlive the scenes that it unloads: its
    // steps go on while they are exchanged.
    ResourceSubstitute::BindSubstituteInterfacesTo<ISceneLoadingManager, SceneLoadingManager>(container)
        .Single();
    // One object for the whole project: SceneLoadingManager writes isFromMenu into it and
    // LocationDespawnReporter reads it in the game. With one for each scene the flag would be lost
    // on the way.
    container.Bind<GameEntry>().Single();
    Modules::Survival::BindProjectServices(container);
    Modules::Monetization::BindProjectServices(container);
    Modules::Ui::BindProjectServices(container);
  }

  void OnStart() override {
    types::Log::Info("device ID = " + engine::Device::Current().settings().deviceId);
  }
};

class ProjectUiPrefabsInstaller final : public inject::Installer {
 public:
  std::shared_ptr<engine::Template> canvas;

  void InstallBindings(inject::Container& container) override {
    // Below the context, so that it goes with the project.
    engine::SceneObject& parent = inject::Instantiate(container, *canvas, {.parent = &object()});
    // Bound for the project, so that a window such as the loading one can stay open while scenes
    // come and go beneath it.
    SimpleUi::BindViews(
        container, parent,
        {"EmptyView", "LoadingView", "IapPurchaseStatusView", "AlertView", "ConfirmationView", "LoadView"});
  }

  RECORD(ProjectUiPrefabsInstaller, (canvas, types::Required{}))
};

class UiInstaller final : public inject::Installer {
 public:
  void InstallBindings(inject::Container& container) override { Modules::Ui::BindProjectWindows(container); }
};

// The files and the cloud have an installer each, so that either can be placed without the other.
class SaveFilesPersistenceInstaller final : public inject::Installer {
 public:
  void InstallBindings(inject::Container& container) override {
    Modules::Persistence::BindJsonFiles(container);
  }
};

// Of the project, since the menu and the game both use the cloud.
class CloudPersistenceInstaller final : public inject::Installer {
 public:
  void InstallBindings(inject::Container& container) override { Modules::Persistence::BindCloud(container); }
};

}  // namespace

// Is called by RegisterGameClasses, before any content that names these classes is loaded.
void RegisterProjectInstallers() {
  engine::RegisterComponent<ProjectInstaller>();
  engine::RegisterComponent<ProjectUiPrefabsInstaller>();
  engine::RegisterComponent<UiInstaller>();
  engine::RegisterComponent<SaveFilesPersistenceInstaller>();
  engine::RegisterComponent<CloudPersistenceInstaller>();
}

}  // namespace Installers
