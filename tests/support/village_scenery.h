#pragma once

#include "engine/device/device.h"
#include "engine/objects/instantiate.h"
#include "game_model/generated/game_entity.h"
#include "inject/scene_binding.h"
#include "presentation/scenery/registration.h"
#include "running_rules.h"

// Adds the shipped grass, stars, crowns and culled objects of the village to rules that are not composed yet.
inline engine::SceneObject& UseVillageScenery(RunningRules& rules) {
  const auto original = engine::Device::Current().resources().Load<engine::Template>("Village Scenery");
  engine::SceneObject* const scenery = &engine::Instantiate(*original);
  rules.Use(Modules::Presentation::Scenery::RegisterSystems, [scenery](inject::Container& container) {
    inject::SceneBinding::InstallAll(container, {&scenery, 1});
  });
  return *scenery;
}

// Gives the player a bare object in place of his view.
inline engine::SceneObject& LinkBarePlayer(RunningRules& rules) {
  const auto object = engine::SceneObject::Create("Player");
  rules.Player().AddLink(nullptr);
  rules.Player().AddTransform(object);
  return *object;
}
