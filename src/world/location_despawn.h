#pragma once

#include "inject/service.h"
#include "rx/subscription.h"

namespace inject {
class SignalBus;
}
namespace MvUtils::PlayerPrefs {
struct IPlayerPrefsManager;
}
namespace Ecs::Views::Linkable::Impl::Location {
struct ILocationViewHolder;
}

// What the change of scenes tells the game that it loads. In the project.
struct GameEntry {
  bool isFromMenu = false;
};

// A player who comes from the menu has left a location before. When his game has started, that is counted
// across runs of the app and told as SignalLocationDespawned, by which offers and the review are timed.
class LocationDespawnReporter final : public Implements<inject::IInitializable, inject::IDisposable> {
 public:
  using ILocationViewHolder = Ecs::Views::Linkable::Impl::Location::ILocationViewHolder;

  INJECT(LocationDespawnReporter(inject::SignalBus& signalBus, GameEntry& entry,
                                 MvUtils::PlayerPrefs::IPlayerPrefsManager& prefs,
                                 ILocationViewHolder& location))
      : signalBus_(signalBus), entry_(entry), prefs_(prefs), location_(location) {}

  void Initialize() override;
  void Dispose() override { waiting_.Dispose(); }

 private:
  void Report();

  inject::SignalBus& signalBus_;
  GameEntry& entry_;
  MvUtils::PlayerPrefs::IPlayerPrefsManager& prefs_;
  ILocationViewHolder& location_;
  rx::SerialSubscription waiting_;
};
