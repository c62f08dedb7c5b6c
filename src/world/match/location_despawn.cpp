/*
 * Counts the starts that came from the menu and fires a signal with the new total. Initialize
 * waits for the start signal and then for the end of that frame; Report then raises the stored
 * count and announces it.
 */
#include "world/location_despawn.h"

#include <cstdint>
#include <utility>

#include "core/signals/game.h"
#include "core/signals/location.h"
#include "core/utils/storage/player_prefs.h"
#include "engine/device/device.h"
#include "inject/signal_bus.h"
#include "presentation/location_view_holder.h"
#include "rx/scheduler.h"
#include "types/numbers.h"

void LocationDespawnReporter::Initialize() {
  // Reading the flag also clears it, so a later Initialize does nothing unless it is set again.
  if (!std::exchange(entry_.isFromMenu, false)) return;
  waiting_.Set(signalBus_.Subscribe<Game::Signals::SignalStart>([this] {
    // When everybody has heard of the start.
    waiting_.Set(engine::Device::Current().scheduler().AtFrameEnd([this] { Report(); }));
  }));
}

void LocationDespawnReporter::Report() {
  constexpr const char* CountKey = "LocationDespawnedCount";
  // Added in 64 bits and then clamped: a stored 2147483647 stays there instead of overflowing.
  const int count = types::Saturate(std::int64_t{prefs_.GetValue(CountKey, 0)} + 1);
  prefs_.SetValue(CountKey, count);
  prefs_.Save();
  signalBus_.Fire(Game::Signals::Location::SignalLocationDespawned{location_.LocationName(), count});
}
