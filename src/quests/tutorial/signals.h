/*
 * Carries the name of a completed tutorial step to analytics, where AppMetrica gets the event as
 * "game.funnel" and the name as "tutorial_step".
 */
#pragma once

#include <string>

#include "core/signals/analytics_attributes.h"
#include "types/record.h"

namespace Game::Models::Tutorial {

struct SignalTutorialStepComplete {
  std::string StepName;

  RECORD(SignalTutorialStepComplete,
         (StepName, Libs::Analytics::OverrideAttribute{Libs::Analytics::AppMetrica, "tutorial_step"}))
  RECORD_ATTRIBUTES(Libs::Analytics::ISignalAnalytic{},
                    Libs::Analytics::OverrideAttribute{Libs::Analytics::AppMetrica, "game.funnel"})
};

}  // namespace Game::Models::Tutorial
