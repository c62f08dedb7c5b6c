#pragma once

// The views of loot, furniture, buildings and the landscape.
namespace Modules::Presentation::Objects {

void RegisterViews();

}  // namespace Modules::Presentation::Objects
