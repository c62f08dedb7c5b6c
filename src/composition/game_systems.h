#pragma once

#include "core/binding/system_registry.h"

// The systems of all folders.
SystemRegistry GameSystems();
