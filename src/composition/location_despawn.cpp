/*
 * Counts the games entered from the menu in the player's preferences and announces each with a
 * signal, once SignalStart has been heard and that frame ends.
 */
#include "composition/location_despawn.h"

#include <limits>
#include <utility>

#include "core/signals/game.h"
#include "core/signals/location.h"
#include "core/utils/storage/player_prefs.h"
#include "engine/device/device.h"
#include "inject/signal_bus.h"
#include "presentation/location_view_holder.h"
#include "rx/scheduler.h"

void LocationDespawnReporter::Initialize() {
  // Reading the flag also clears it, so one entry is reported at most once.
  if (!std::exchange(entry_.isFromMenu, false)) return;
  waiting_.Set(signalBus_.Subscribe<Game::Signals::SignalStart>([this] {
    // When everybody has heard of the start.
    waiting_.Set(engine::Device::Current().scheduler().AtFrameEnd([this] { Report(); }));
  }));
}

void LocationDespawnReporter::Report() {
  constexpr const char* CountKey = "LocationDespawnedCount";
  int count = prefs_.GetValue(CountKey, 0);
  // At the largest int the count stays put instead of overflowing.
  if (count < std::numeric_limits<int>::max()) ++count;
  prefs_.SetValue(CountKey, count);
  prefs_.Save();
  signalBus_.Fire(Game::Signals::Location::SignalLocationDespawned{location_.LocationName(), count});
}
