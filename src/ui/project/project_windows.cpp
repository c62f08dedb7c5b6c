/*
 * Writes the loading progress as a rounded percentage each tick: 0.426 gives "43% loaded".
 */
#include "ui/project/project_windows.h"

#include "types/numbers.h"

void LoadingController::Tick() {
  const int percent = types::RoundToInt(sceneLoadingManager_.GetProgress() * 100);
  View().TextLoading->text(std::to_string(percent) + "% loaded");
}
