#pragma once

// The scene in which ads are tried.
namespace Modules::Scenarios::AdScene {

void RegisterClasses();

}  // namespace Modules::Scenarios::AdScene
