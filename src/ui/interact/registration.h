#pragma once

#include "core/binding/module.h"

// The HUD's action area.
namespace Modules::Ui::Interact {

// Includes the next three.
void RegisterViews();
void RegisterLinkableObjects();
void RegisterNoticeButtons();
void RegisterInspectionView();

void BindProcessors(inject::Container& container);
// The inventory button is part of another view, so the back ends of the analytics would not find it.
void BindTaggedControls(inject::Container& container);
void BindInspectionHandler(inject::Container& container);
void BindCrosshairHandler(inject::Container& container);

}  // namespace Modules::Ui::Interact
