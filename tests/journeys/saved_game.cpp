/*
 * Lets tests restart the game on the same files, save it, and compare or forge its state. Snapshot
 * reads the state from the running game, Lasting turns it into text that can be compared, and
 * BytesOf turns it into bytes for a file. Snapshot, Give and the saves need a running game scene.
 */
#include "saved_game.h"

#include "actions/generated/action_context.h"
#include "core/generated/object_type_component.h"
#include "game_model/generated/count_component.h"
#include "inventory/container_requests.h"
#include "inventory/generated/container_action_context.h"
#include "inventory/generated/container_item_context.h"
#include "inventory/generated/in_container_component.h"
#include "inventory/stacks.h"
#include "persistence/access/access.h"
#include "persistence/json/json_storage.h"

using namespace Ecs::Access;
using ByteFormatter::Bytes;
using Db::EObjectType;
using Game::Models::Persistence::IGeneralStateDao;

void SavedGame::Restart(bool hasThreads) {
  // The old device is destroyed before the new process is set up, so two games do not share the
  // folder at once.
  device_.reset();
  process_ = FreshProcess();
  StartGame({.persistentData = folder_.path(), .hasThreads = hasThreads});
}

void SavedGame::ChangeScene(void (ISceneLoadingManager::*load)()) {
  (Project().Resolve<ISceneLoadingManager>().*load)();
  FinishLoading();
}

void SavedGame::ComeBackThroughMenu(EMatchMode mode) {
  ChangeScene(&ISceneLoadingManager::LoadMenuFromGame);
  Project().Resolve<Core::Models::MatchMode::IMatchModeService>().SetMode(mode);
  ChangeScene(&ISceneLoadingManager::LoadGameFromMenu);
}

IGeneralStateDao& SavedGame::Dao() { return GameScene().Resolve<IGeneralStateDao>(); }

void SavedGame::BeginSave() {
  // The request is an entity, which the systems see in the next step. The save may still be going
  // on when this returns; Save is the one that waits.
  All().action().CreateEntity()->isSaveGame(true);
  device_->Step();
}

void SavedGame::Save() {
  BeginSave();
  while (Dao().SaveInProgress()) device_->Step();
}

GeneralState SavedGame::Snapshot() {
  GeneralState state;
  GameScene().Resolve<IAccess<GeneralState>>().WriteState(state);
  return state;
}

std::string SavedGame::Lasting(GeneralState state) {
  // The state came by value, so blanking it here leaves the caller's own untouched.
  state.Inventory.Owner = state.Equipment.Owner = state.Inbox.Owner = state.Skill.Uid = std::nullopt;
  state.Environment = {};
  for (ResourceState& resource : state.Resources) {
    // Countdowns of 12 and 7 both become 0, and the place goes back to the initial one, so
    // snapshots of different moments agree. A resource without a countdown still differs from one
    // that has it.
    if (!resource.Countdown) continue;
    resource.Countdown = 0;
    resource.Position = resource.InitialPosition;
    resource.Rotation.reset();
  }
  return io::ToJson(state, {.isIndented = true});
}

void SavedGame::Give(EObjectType type, int count, Uid container) {
  CreateAddItemInContainer(All().containerAction(),
                           {.ObjectType = type, .Count = count, .ContainerUid = container});
  // Gives the systems time to carry out the request, so callers can count the items at once.
  Play(0.1);
}

int SavedGame::CountIn(Uid container, EObjectType type) {
  int count = 0;
  // Adds up the stacks: 20 and 5 of the type make 25, and a container without any gives 0.
  for (const ContainerItemEntity* stack : GetEntitiesWithInContainer(All().containerItem(), container))
    count += stack->objectType().Value == type ? stack->count().Value : 0;
  return count;
}

Bytes SavedGame::BytesOf(const GeneralState& state) {
  ByteFormatter::ByteWriter writer{Bytes(1)};
  RunSteps(*state.ToByte(writer), [] { return true; });
  return writer.ToArray();
}

GeneralState SavedGame::NewGame(int coins) {
  Restart();
  Save();  // so that the gifts of a start do not come again
  GeneralState state = Snapshot();
  // The coins are only in the returned state. A test has to write it to the file before they
  // count.
  state.PlayerAttributes.Coins = coins;
  // The game is switched off first, so that it cannot write the backup again after its removal.
  device_.reset();
  std::filesystem::remove(File("generalState.bak"));
  return state;
}
