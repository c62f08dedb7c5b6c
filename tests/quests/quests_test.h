#pragma once

#include <fmt/format.h>

#include "core/signals/container.h"
#include "core/signals/missions.h"
#include "engine/objects/scene_object.h"
#include "game_model/generated/game_context.h"
#include "presentation/camera_holders.h"
#include "presentation/location_view.h"
#include "quests/generated/mission_action_context.h"
#include "quests/mission_graph.h"
#include "quests/module.h"
#include "read_asset.h"
#include "rules_test.h"
#include "world/game_entities.h"

// Missions in a location called "Bay", from graphs that the test writes.
class QuestsTest : public RulesTest {
 protected:
  using EObjectType = Db::EObjectType;
  using Graph = std::shared_ptr<Game::Models::Mission::MissionGraph>;
  using Source = Game::Models::Container::ItemToContainerSource;

  QuestsTest();

  // Makes the location's entity too.
  void Begin();

  // Of quests that follow each other, each with one stage of these steps. They are called NAME1, NAME2 …
  static Graph MissionOf(const std::string& name, const std::vector<std::string>& quests);
  // A step that waits for harvested items.
  static std::string Obtain(int amount, EObjectType type, const std::string& ports = "");

  // These play until all that follows from them is done.
  void Take(const Graph& graph);
  void Deliver(int count, EObjectType type, std::optional<Source> source = Source::Harvest,
               bool isInventory = true);

  // What the signals of missions and quests have told since the last call.
  std::vector<std::string> Told() { return std::exchange(told_, {}); }

  engine::Handle<Ecs::Views::Linkable::Impl::Location::LocationView> location_;
  engine::Handle<engine::SceneObject> canvas_;

 private:
  std::vector<std::string> told_;
};
