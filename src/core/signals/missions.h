/*
 * Plain records that report the progress of missions and their quests. Each holds only names and
 * bears the ISignalAnalytic mark, which SignalTypesWith looks for among the listed types.
 * Overrides attached to a field or to the whole type give another name, some of them for one
 * analytics target only.
 */
#pragma once

#include <optional>
#include <string>

#include "core/signals/attributes.h"
#include "types/record.h"

namespace Game::Signals::MissionsAndQuests {

struct SignalMissionCreated {
  std::string Name;

  // The type bears the same "game.funnel" override as SignalMissionQuestCompleted; the field
  // overrides, "mission" here and "mission_quest_completed" there, keep the two apart.
  RECORD(SignalMissionCreated, (Name, OverrideAttribute{AppMetrica, "mission"}))
  RECORD_ATTRIBUTES(ISignalAnalytic{}, OverrideAttribute{AppMetrica, "game.funnel"})
};

struct SignalMissionStarted {
  std::string Name;
  // The mission that gives way; nothing when none was running.
  std::optional<std::string> PreviousMission = {};

  RECORD(SignalMissionStarted, (Name), (PreviousMission))
  RECORD_ATTRIBUTES(ISignalAnalytic{})
};

struct SignalMissionStopped {
  std::string Name;

  RECORD(SignalMissionStopped, (Name))
  RECORD_ATTRIBUTES(ISignalAnalytic{})
};

struct SignalMissionCompleted {
  std::string Name;

  RECORD(SignalMissionCompleted, (Name))
  RECORD_ATTRIBUTES(ISignalAnalytic{})
};

struct SignalMissionQuestStarted {
  std::string QuestName;
  std::string MissionName;

  RECORD(SignalMissionQuestStarted, (QuestName, OverrideAttribute{"name"}), (MissionName))
  RECORD_ATTRIBUTES(ISignalAnalytic{})
};

struct SignalMissionQuestCompleted {
  std::string QuestName;
  std::string MissionName;

  // QuestName has a separate override for each target, and MissionName is ignored for just one of
  // them, so edit each target's attributes on their own.
  RECORD(SignalMissionQuestCompleted,
         (QuestName, OverrideAttribute{AppMetrica, "mission_quest_completed"},
          OverrideAttribute{OwnAnalytics, "name"}),
         (MissionName, IgnoreAttribute{AppMetrica}))
  RECORD_ATTRIBUTES(ISignalAnalytic{}, OverrideAttribute{AppMetrica, "game.funnel"})
};

}  // namespace Game::Signals::MissionsAndQuests
