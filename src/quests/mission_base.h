/*
 * Holds the tutorial and the other missions as one data asset.
 */
#pragma once

#include "core/db/world/missions.h"
#include "quests/mission_graph.h"
#include "types/interfaces.h"

namespace Db::Mission::Impls {

struct MissionBase final : Extends<engine::DataAsset, IMissionBase> {
  std::shared_ptr<::Game::Models::Mission::MissionGraph> tutorial;
  std::vector<std::shared_ptr<::Game::Models::Mission::MissionGraph>> missions;

  // Both getters return references into this object, so a caller that may outlive it must copy the
  // shared_ptr.
  const std::shared_ptr<::Game::Models::Mission::MissionGraph>& GetTutorial() const override {
    return tutorial;
  }
  // Searches missions only, not the tutorial field.
  const std::shared_ptr<::Game::Models::Mission::MissionGraph>& GetMissionByName(
      std::string_view name) const override;

  RECORD(MissionBase, (tutorial), (missions))
  RECORD_ATTRIBUTES(types::Required{})
};

}  // namespace Db::Mission::Impls
