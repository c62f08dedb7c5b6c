#pragma once

// Let scenes and templates name the installers that compose the project, the menu and the game.
namespace Installers {

void RegisterProjectInstallers();
void RegisterTableInstallers();
void RegisterMenuInstallers();
void RegisterGameInstallers();
void RegisterGameUiInstallers();

}  // namespace Installers
