#pragma once

// Let the develop scenes name their installers, each of which composes a few of the game's services and
// screens without the rest.
namespace Installers::Develop {

void RegisterConstructionSceneInstaller();
void RegisterUiSceneInstallers();

}  // namespace Installers::Develop
