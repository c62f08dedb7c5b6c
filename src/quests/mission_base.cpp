/*
 * Finds a mission by a linear search through the list.
 */
#include "quests/mission_base.h"

#include <algorithm>

namespace Db::Mission::Impls {

const std::shared_ptr<::Game::Models::Mission::MissionGraph>& MissionBase::GetMissionByName(
    std::string_view name) const {
  const auto found =
      std::ranges::find_if(missions, [&](const auto& mission) { return mission->Name() == name; });
  // An unknown name throws; among equal names the first wins.
  if (found == missions.end()) throw types::Error("[MissionBase] No mission with name: " + std::string(name));
  return *found;
}

}  // namespace Db::Mission::Impls
