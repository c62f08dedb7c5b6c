/*
 * Registers the classes of the ad scene, then those of the developers' scenes and cameras.
 */
#include "scenarios/module.h"

#include "scenarios/ad_scene/registration.h"
#include "scenarios/develop/registration.h"

void Modules::Scenarios::RegisterClasses() {
  AdScene::RegisterClasses();

  Develop::RegisterConstructionScene();
  Develop::RegisterUiScenes();
  Develop::RegisterCameras();
}
