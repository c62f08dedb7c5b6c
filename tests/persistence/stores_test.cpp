// What stands beside the game's own saves: the JSON stores and the cloud's file.

#include "core/utils/flow/separate_thread_executor.h"
#include "core/utils/storage/player_prefs_managers.h"
#include "persistence/cloud/cloud_save_file.h"
#include "persistence/general_state_dao.h"
#include "persistence/general_state_pool.h"
#include "persistence/json/entity_states.h"
#include "persistence/json/threaded_storage.h"
#include "stores_fixture.h"

namespace {

using namespace Game::Models::Persistence;
using ByteFormatter::Bytes;
using Ecs::Access::GeneralState;
using MvUtils::AppVersion::Version;

// The clock is the mark by which the tests tell one stored state from another.
std::shared_ptr<GeneralState> StateAt(int seconds) {
  auto state = std::make_shared<GeneralState>();
  state->Environment.TimeTotalSeconds = seconds;
  return state;
}

TEST_F(Stores, KeepAStateInThePrefs) {
  Start();
  auto& service = Get<IPersistenceService<GeneralState>>();
  service.Store(StateAt(7));
  // Store() does not write at once: the state can be loaded only after some steps.
  EXPECT_EQ(service.Load(), nullptr);
  Step(3);
  EXPECT_EQ(service.Load()->Environment.TimeTotalSeconds, 7);
  service.RemoveStored();
  EXPECT_EQ(service.Load(), nullptr);
}

TEST_F(Stores, WriteOnlyTheLastOfTheSavesThatWaitAndOutliveAFailure) {
  Start();
  const auto dao = GameScene().Make<Impl::ThreadedLocalStorageDao<GeneralState>>("state");
  // State 1 is written, 2 and 3 are replaced while they wait, and 4 is written last. With the main
  // file deleted, Load() falls back on the state before it, which is 1; had 3 been written, it
  // would be found there.
  for (const int seconds : {1, 2, 3, 4}) dao->Save(StateAt(seconds));
  Step(10);
  EXPECT_EQ(dao->Load()->Environment.TimeTotalSeconds, 4);
  io::DeleteFile(File("state"));
  EXPECT_EQ(dao->Load()->Environment.TimeTotalSeconds, 1);

  // A directory of this name blocks the new file, so saving 5 fails with one error and the older
  // state stays loadable. Once it is removed, the same dao saves again.
  std::filesystem::create_directory(File("state.new"));
  dao->Save(StateAt(5));
  Step(10);
  EXPECT_EQ(TakeErrors().size(), 1u);
  EXPECT_EQ(dao->Load()->Environment.TimeTotalSeconds, 1);
  std::filesystem::remove(File("state.new"));
  dao->Save(StateAt(6));
  Step(10);
  EXPECT_EQ(dao->Load()->Environment.TimeTotalSeconds, 6);
  dao->Remove();
  EXPECT_EQ(dao->Load(), nullptr);
}

TEST(CloudSaveFile, LeavesOutWhatIsMissingOrZero) {
  using namespace Game::Models::CloudPersistenceService::Utils::CloudSaveFileUtils;
  // The two empty fields and the minor number 0 do not appear in the text. Reading it back gives 0
  // for the minor number, so version 1.0.3 survives.
  const Bytes bytes = ConvertCloudSaveFileToBytes({{}, {}, 5, {1, 0, 3}});
  EXPECT_EQ(std::string_view(reinterpret_cast<const char*>(bytes.data()), bytes.size()),
            R"({"UtcCreatedTimestamp":5,"AppVersion":{"major":1,"patch":3}})");
  EXPECT_EQ(ConvertBytesToCloudSaveFile(bytes).AppVersion, (Version{1, 0, 3}));
}

}  // namespace
