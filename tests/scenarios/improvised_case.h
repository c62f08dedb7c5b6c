#pragma once

#include <functional>

#include "runner/runner.h"
#include "scenarios/harness/case.h"

namespace Tests::Playable::Gameplay {

using Steps = std::function<Routine()>;

// Runs them as a case that has no doubles.
runner::Outcome Play(Steps steps);

}  // namespace Tests::Playable::Gameplay
