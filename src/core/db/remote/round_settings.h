#pragma once

// The game itself does not use this.

#include <string>
#include <vector>

#include "types/date_time.h"
#include "types/maths.h"
#include "types/record.h"
#include "types/text.h"

namespace Game::Utils::RemoteSettings {

// The figures of a round against bots, as a remote value gives them.
struct RemoteSettingsVo {
  int MinionsCount = 0;
  int AiCount = 0;
  types::TimeSpan FreeSpinThreshold;
  int RoundTimeSec = 0;
  std::vector<types::Vector3> BotSpawnPoints;
  std::vector<types::Vector3> PlayerSpawnPoints;

  std::string ToString() const {
    return types::Format("MinionsCount: {0}, AiCount: {1}, FreeSpinThreshold: {2}, RoundTimeSec: {3}",
                         MinionsCount, AiCount, FreeSpinThreshold.ToString(), RoundTimeSec);
  }

  RECORD(RemoteSettingsVo, (MinionsCount), (AiCount), (FreeSpinThreshold), (RoundTimeSec), (BotSpawnPoints),
         (PlayerSpawnPoints))
};

}  // namespace Game::Utils::RemoteSettings
