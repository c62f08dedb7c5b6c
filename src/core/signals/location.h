/*
 * Reports locations that appear, vanish, are entered or left, and doors that are tried. Most
 * signals make analytics events, often with different content for each back end, and entering a
 * location also notifies the player.
 */
#pragma once

#include <string>

#include "core/signals/attributes.h"
#include "core/uid.h"
#include "types/record.h"

namespace Game::Signals::Location {

// The description fills gap 0 of the notification and, as nothing excludes it, goes into the event
// too. The uid stays out of the event.
struct SignalEnterLocation {
  Uid LocationUid;
  std::string LocationName;
  std::string LocationDescription;

  RECORD(SignalEnterLocation, (LocationUid, IgnoreAttribute{}), (LocationName, OverrideAttribute{"name"}),
         (LocationDescription, GameNotificationAttribute{0}))
  RECORD_ATTRIBUTES(ISignalAnalytic{}, OverrideAttribute{"location_enter"}, ISignalGameNotification{},
                    GameNotificationAttribute{::Db::GameNotification::EGameNotificationType::EnterLocation})
};

struct SignalExitLocation {
  std::string LocationName;

  RECORD(SignalExitLocation, (LocationName, OverrideAttribute{"name"}))
  RECORD_ATTRIBUTES(ISignalAnalytic{}, OverrideAttribute{"location_exit"})
};

struct SignalLocationSpawned {
  Uid LocationUid;
  std::string LocationName;
};

// AppMetrica gets "game.funnel" with the counter but no location name; the own analytics gets the
// location as "name", and the event and counter are not renamed for it.
struct SignalLocationDespawned {
  std::string LocationName;
  int Counter = 0;

  RECORD(SignalLocationDespawned,
         (LocationName, IgnoreAttribute{AppMetrica}, OverrideAttribute{OwnAnalytics, "name"}),
         (Counter, OverrideAttribute{AppMetrica, "location_despawned_counter"}))
  RECORD_ATTRIBUTES(ISignalAnalytic{}, OverrideAttribute{AppMetrica, "game.funnel"})
};

}  // namespace Game::Signals::Location

namespace Game::Signals::Door {

// Only AppMetrica gets this one, while SignalDoorLocked goes to both back ends.
struct SignalDoorInteracted {
  int Index = 0;
  std::string LocationName;
  bool Open = false;

  RECORD(SignalDoorInteracted, (Index), (LocationName, OverrideAttribute{"loc_name"}), (Open))
  RECORD_ATTRIBUTES(ISignalAnalytic{}, IgnoreAttribute{OwnAnalytics})
};

struct SignalDoorLocked {
  int Index = 0;
  std::string LocationName;

  RECORD(SignalDoorLocked, (Index), (LocationName, OverrideAttribute{"loc_name"}))
  RECORD_ATTRIBUTES(ISignalAnalytic{})
};

}  // namespace Game::Signals::Door
