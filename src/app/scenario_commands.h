#pragma once

#include <functional>

#include "options.h"

void ListScenarios();

// Tells the outcome of each case that the options ask for; true when all have run and passed. An
// ArgumentError when they ask for none. The condition is asked between cases.
bool RunScenarios(const Options& options, const std::function<bool()>& isInterrupted);
