#pragma once

// The views of marks.
namespace Modules::Ui::Markers {

void RegisterViews();

}  // namespace Modules::Ui::Markers
