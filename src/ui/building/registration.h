#pragma once

// The panel of fast building.
namespace Modules::Ui::Building {

void RegisterViews();

}  // namespace Modules::Ui::Building
