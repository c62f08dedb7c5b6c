#pragma once

// The stick and the touch pad.
namespace Modules::Ui::Input {

void RegisterViews();

}  // namespace Modules::Ui::Input
