#pragma once

// The scenes for developers, whose installers each compose a few of the game's services and screens without
// the rest.
namespace Modules::Scenarios::Develop {

void RegisterConstructionScene();
void RegisterUiScenes();
void RegisterCameras();

}  // namespace Modules::Scenarios::Develop
