#pragma once

#include "core/composition/system_registry.h"

// The systems of all folders.
SystemRegistry GameSystems();
