#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "core/contexts.h"
#include "core/models/match_mode.h"
#include "core/scenes/scene_loading_manager.h"
#include "inventory/container_entities.h"
#include "persistence/general_state.h"
#include "persistence/general_state_dao.h"
#include "played_game.h"

// The whole game on a phone whose files stay from one start to the next.
class SavedGame : public PlayedGame {
 protected:
  using Bytes = ByteFormatter::Bytes;
  using EMatchMode = Core::Models::MatchMode::EMatchMode;
  using GeneralState = Ecs::Access::GeneralState;

  // As a new process on the same phone.
  void Restart(bool hasThreads = false);
  void ChangeScene(void (ISceneLoadingManager::*load)());
  void ComeBackThroughMenu(EMatchMode mode = EMatchMode::Regular);

  static Contexts& All() { return Contexts::sharedInstance(); }
  static Game::Models::Persistence::IGeneralStateDao& Dao();
  void BeginSave();
  void Save();
  static GeneralState Snapshot();
  // All but what goes on with time, and the Uid of the player, who is new at every start.
  static std::string Lasting(GeneralState state);
  void Give(Db::EObjectType type, int count, Uid container = GetInventoryUid(All().container()));
  static int CountIn(Uid container, Db::EObjectType type);

  std::filesystem::path File(const char* name = "generalState") const { return folder_.path() / name; }
  static Bytes BytesOf(const GeneralState& state);
  // Of a new game, with so many coins. The phone is off afterwards.
  GeneralState NewGame(int coins);
  std::vector<std::string> TakeTroubles() { return std::exchange(log_.troubles, {}); }
};
