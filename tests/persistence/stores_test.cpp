// What stands beside the game's own saves: migrations, patches, the JSON stores and units.

#include "core/utils/flow/separate_thread_executor.h"
#include "core/utils/storage/player_prefs_managers.h"
#include "game_model/generated/enemy_count_component.h"
#include "game_model/generated/game_context.h"
#include "inventory/generated/container_context.h"
#include "persistence/access/unit_access.h"
#include "persistence/cloud/cloud_save_file.h"
#include "persistence/general_state_dao.h"
#include "persistence/general_state_pool.h"
#include "persistence/json/entity_states.h"
#include "persistence/json/threaded_storage.h"
#include "persistence/module.h"
#include "persistence/versions/migrations.h"
#include "persistence/versions/patches.h"
#include "quests/generated/in_mission_component.h"
#include "quests/generated/quest_context.h"
#include "quests/generated/quest_status_component.h"
#include "rules_test.h"
#include "world/generated/ground_speed_component.h"
#include "world/generated/match_context.h"

namespace {

using namespace Ecs::Access;
using namespace Game::Models::Persistence;
using ByteFormatter::Bytes;
using Ecs::Unit::UnitState;
using MvUtils::AppVersion::Version;
using MvUtils::PlayerPrefs::IPlayerPrefsManager;
using MvUtils::PlayerPrefs::Impl::InMemoryPlayerPrefsManager;
using testing::ElementsAre;

class Stores : public RulesTest {
 protected:
  Stores() {
    UseInventory();
    Use(Modules::Persistence::BindAccess, Modules::Persistence::BindGameServices);
  }

  static std::filesystem::path File(const char* name) { return PersistenceUtils::PathOf(name); }
  static std::shared_ptr<GeneralState> StateAt(int seconds) {
    auto state = std::make_shared<GeneralState>();
    state->Environment.TimeTotalSeconds = seconds;
    return state;
  }
};

// Adds its minor number to the bytes.
struct Migrator final : Migration::AGeneralStateDaoMigrator {
  explicit Migrator(int minor) : number(minor) {}
  MvUtils::AppVersion::Version Version() const override { return {1, number, 0}; }
  Bytes Migrate(Bytes bytes) override {
    bytes.push_back(static_cast<std::byte>(number));
    return bytes;
  }
  int number;
};

TEST_F(Stores, MigrateAnOldFileOnceAndNeverWriteBackWhatProvesDamaged) {
  Override([](inject::Container& container) {
    for (const int minor : {2, 0, 1})
      container.Bind<Migration::AGeneralStateDaoMigrator>().FromInstance(std::make_shared<Migrator>(minor));
  });
  auto& prefs = Project().Resolve<IPlayerPrefsManager>();
  prefs.SetValue("generalState.version", std::string("1.0.0"));
  Start();
  Bytes bytes(50);
  io::WriteBytes(File("generalState"), Bytes(60));
  io::WriteBytes(File("generalState.bak"), bytes);
  auto& dao = Get<IGeneralStateDao>();
  dao.Load();
  dao.SetAsideDamaged();
  Step(5);
  EXPECT_FALSE(io::FileExists(File("generalState")));

  bytes.insert(bytes.end(), {std::byte{1}, std::byte{2}});
  for (int load = 0; load < 2; ++load) {
    dao.Load();
    Step(5);
    EXPECT_EQ(io::ReadBytes(File("generalState")), bytes);
    EXPECT_EQ(prefs.GetValue<std::string>("generalState.version"), "1.2.3");
  }
}

TEST(Patches, RunOnceEachInTheOrderOfTheirVersionsUntilOneFails) {
  struct Patch final : Patches::APersistencePatch {
    Patch(const char* version, std::vector<std::string>& ran) : APersistencePatch(version), applied(ran) {}
    void ApplyPatch() override {
      if (Version().major == 2) throw types::Error("Broken");
      applied.push_back(Version().ToString());
    }
    std::vector<std::string>& applied;
  };
  std::vector<std::string> applied;
  Patch broken("2.0.0", applied), third("1.2.0", applied), first("1.0.5", applied), second("1.1.0", applied);
  InMemoryPlayerPrefsManager prefs;
  prefs.SetValue("AppVersionPatchKey", std::string("1.0.5"));
  Patches::PersistencePatcher patcher({&broken, &third, &first, &second}, prefs);
  for (int start = 0; start < 2; ++start) EXPECT_THROW(patcher.ApplyAllPatches(), types::Error);
  EXPECT_THAT(applied, ElementsAre("1.1.0", "1.2.0"));
  EXPECT_EQ(prefs.GetValue<std::string>("AppVersionPatchKey"), "1.2.0");
}

TEST_F(Stores, KeepAStateInThePrefs) {
  Start();
  auto& service = Get<IPersistenceService<GeneralState>>();
  service.Store(StateAt(7));
  EXPECT_EQ(service.Load(), nullptr);
  Step(3);
  EXPECT_EQ(service.Load()->Environment.TimeTotalSeconds, 7);
  service.RemoveStored();
  EXPECT_EQ(service.Load(), nullptr);
}

TEST_F(Stores, WriteOnlyTheLastOfTheSavesThatWaitAndOutliveAFailure) {
  Start();
  const auto dao = GameScene().Make<Impl::ThreadedLocalStorageDao<GeneralState>>("state");
  for (const int seconds : {1, 2, 3, 4}) dao->Save(StateAt(seconds));
  Step(10);
  EXPECT_EQ(dao->Load()->Environment.TimeTotalSeconds, 4);
  io::DeleteFile(File("state"));
  EXPECT_EQ(dao->Load()->Environment.TimeTotalSeconds, 1);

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
  const Bytes bytes = ConvertCloudSaveFileToBytes({{}, {}, 5, {1, 0, 3}});
  EXPECT_EQ(std::string_view(reinterpret_cast<const char*>(bytes.data()), bytes.size()),
            R"({"UtcCreatedTimestamp":5,"AppVersion":{"major":1,"patch":3}})");
  EXPECT_EQ(ConvertBytesToCloudSaveFile(bytes).AppVersion, (Version{1, 0, 3}));
}

TEST(Units, GoToRecordsAndBack) {
  UnitContext units;
  Ecs::Unit::Access::UnitObjectAccess objectAccess;
  Ecs::Unit::Access::UnitAccess access(units, objectAccess);
  std::vector<UnitState> records(2);
  records[0] = {7, types::Vector3::Up, {{{3, 5}, {4, 1}}}};
  objectAccess.Reset(records[1]);
  access.ReadState(records);
  std::vector<UnitState> written;
  access.WriteState(written);
  EXPECT_EQ(
      io::ToJson(written, PersistenceUtils::Settings()),
      R"([{"Id":7,"Position":"0|1|0","Items":[{"Id":3,"Amount":5},{"Id":4,"Amount":1}]},{"Id":-1,"Items":[]}])");
}

struct Spare {
  bool Available = true, InnerContainer = true, Resource = true, PlayerFly = true;
  std::optional<int> EnemyCount = 3;
  std::optional<Uid> InMission = Uid::Empty;
  std::optional<Game::Models::Mission::EQuestStatus> QuestStatus =
      Game::Models::Mission::EQuestStatus::Running;
  std::optional<float> GroundSpeed = 0;

  bool operator==(const Spare&) const = default;
};

template <class Access>
void ExpectToCopy(auto& context) {
  auto& entity = *context.CreateEntity();
  Spare record;
  Access::SetObjectValue(entity, record);
  Access::Reset(record);
  EXPECT_NE(record, Spare{});
  Access::SetPropertyValue(entity, record);
  EXPECT_EQ(record, Spare{}) << types::TypeName<Access>();
}

TEST(PropertyAccesses, CopyAlsoTheComponentsThatNoSectionHolds) {
  using namespace Generated::Components;
  Contexts contexts;
  ExpectToCopy<AvailablePropertyAccess>(contexts.container());
  ExpectToCopy<InnerContainerPropertyAccess>(contexts.container());
  ExpectToCopy<ResourcePropertyAccess>(contexts.game());
  ExpectToCopy<EnemyCountPropertyAccess>(contexts.game());
  ExpectToCopy<InMissionPropertyAccess>(contexts.quest());
  ExpectToCopy<QuestStatusPropertyAccess>(contexts.quest());
  ExpectToCopy<GroundSpeedPropertyAccess>(contexts.match());
  ExpectToCopy<PlayerFlyPropertyAccess>(contexts.match());
}

TEST(EntityStates, LeaveOutBareEntitiesAndComeBackFromThePrefs) {
  struct Converter final : MvEcsStates::IEntityConverter<UnitEntity, UnitState> {
    std::optional<UnitState> ConvertToState(const UnitEntity& unit) override {
      return unit.hasId() ? std::optional(UnitState{unit.id().Value, {}, {}}) : std::nullopt;
    }
    void ConvertToEntity(UnitEntity& unit, const UnitState& state) override { unit.AddId(state.Id); }
  } converter;
  struct Service final : MvEcsStates::AbstractEntityConverterService<UnitContext, UnitEntity, UnitState> {
    explicit Service(Converter& own) : AbstractEntityConverterService(own) {}
  } service(converter);
  Game::Utils::EntityPersistence::Impl::EntityStateSerializer<UnitState> serializer;
  InMemoryPlayerPrefsManager prefs;
  Impl::GamePersistenceService<UnitContext, UnitEntity, UnitState> store(service, serializer, prefs, "Units");

  UnitContext units;
  const std::vector<UnitEntity*> made{units.CreateEntity(), units.CreateEntity(), units.CreateEntity()};
  made[0]->AddId(0);
  made[2]->AddId(4);
  const std::string text = serializer.Serialize(service.ConvertToStates(made));
  EXPECT_EQ(text, R"({"States":[{},{"Id":4}]})");
  prefs.SetValue("Units", text);
  EXPECT_EQ(store.LoadAllEntitiesInContext(units).at(1)->id().Value, 4);
  store.RemoveStoredEntities();
  EXPECT_TRUE(store.LoadAllEntitiesInContext(units).empty());
}

}  // namespace
