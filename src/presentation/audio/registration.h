#pragma once

#include "core/binding/module.h"

// Music and sounds.
namespace Modules::Presentation::Audio {

void RegisterClasses();

void BindManager(inject::Container& container);
void BindSoundFxHelper(inject::Container& container);

}  // namespace Modules::Presentation::Audio
