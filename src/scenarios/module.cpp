#include "scenarios/module.h"

#include "scenarios/ad_scene/ad_scene.h"
#include "scenarios/develop/cameras.h"
#include "scenarios/develop/installers.h"

void Modules::Scenarios::RegisterClasses() {
  Tests::Playable::Ads::Utils::RegisterAdScene();

  Installers::Develop::RegisterConstructionSceneInstaller();
  Installers::Develop::RegisterUiSceneInstallers();
  engine::RegisterComponent<FreeMoveController>();
  engine::RegisterComponent<DefaultNamespace::TouchpadView>();
  engine::RegisterComponent<Utils::Develop::CameraRotation>();
}
