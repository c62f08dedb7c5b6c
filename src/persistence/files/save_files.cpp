// From a snapshot to the file of its mode, and back.

#include "core/binding/resource_substitute.h"
#include "core/models/match_mode.h"
#include "core/utils/device/app_version.h"
#include "core/utils/storage/player_prefs.h"
#include "inject/factory.h"
#include "io/workers.h"
#include "persistence/files/byte_converter.h"
#include "persistence/files/bytes_storage.h"
#include "persistence/files/registration.h"
#include "persistence/general_state_dao.h"
#include "persistence/general_state_pool.h"
#include "persistence/versions/migrations.h"
#include "types/log.h"
#include "types/text.h"

namespace Game::Models::Persistence::Impl {
namespace {

using namespace ByteFormatter;
using namespace ::Ecs::Access;
using ::Core::Models::MatchMode::EMatchMode;
using ::Core::Models::MatchMode::IMatchModeService;
using MvUtils::AppVersion::IAppVersionService;
using MvUtils::AppVersion::StoredVersion;
using MvUtils::AppVersion::Version;
using MvUtils::PlayerPrefs::IPlayerPrefsManager;

// Writes in slices on a thread of its own, but reads in one go on the caller's thread.
class GeneralStateByteConverter final : public Implements<IGeneralStateByteConverter> {
 public:
  INJECT(GeneralStateByteConverter(IGeneralStateMemoryPool& pool)) : pool_(pool) {}

  SaveStep ToBytes(std::shared_ptr<const GeneralState> state, std::function<void(Bytes)> onBytes,
                   SaveStep::OnError onError) override {
    // Shared by both lambdas: the work fills it on its thread, and the callback empties it on the
    // main thread after the work has ended.
    const auto bytes = std::make_shared<Bytes>();
    return SaveStep::OnOwnThread(
        [state = std::move(state), bytes](io::DedicatedThread* thread, const std::atomic<bool>& isCancelled) {
          ByteWriter writer{Bytes(StartBytes)};
          RunSteps(*state->ToByte(writer), [&] {
            // After more than 0.010 seconds awake the thread rests for 0.100, so it works for
            // about one eleventh of the time. The thread is null when Finish runs the work, which
            // then goes on without a rest.
            if (thread && thread->SecondsAwake() > SliceSeconds) thread->Sleep(RestSeconds);
            return !isCancelled;
          });
          *bytes = writer.ToArray();
        },
        [bytes, onBytes = std::move(onBytes)] { onBytes(std::move(*bytes)); }, std::move(onError));
  }

  std::shared_ptr<GeneralState> FromBytes(Bytes bytes) override {
    ByteReader reader(std::move(bytes));
    std::shared_ptr<GeneralState> state = pool_.Spawn();
    // Appends to the lists rather than replacing them, to use the room that the pool has reserved.
    // This needs lists that are empty, as OnDespawned leaves them. The number of records stands
    // before each list.
    ForEachSection(*state, [&]<class Section>(Section& section) {
      if constexpr (ListSection<Section>)
        reader.Append(section, reader.ReadInt32());
      else
        section.FromByte(reader);
    });
    return state;
  }

 private:
  static constexpr std::size_t StartBytes = 262'144;
  static constexpr double SliceSeconds = 0.010;
  static constexpr double RestSeconds = 0.100;

  IGeneralStateMemoryPool& pool_;
};

// A save is a chain of steps that take turns in step_: the snapshot becomes bytes, the bytes
// become the file, and a posted step gives the snapshot back to the pool. Because step_ stays
// pending between the calls from the scheduler until the chain ends, it also keeps a second save
// from starting.
class GeneralStateDao final : public Implements<IGeneralStateDao, inject::IDisposable> {
 public:
  using Factory = inject::Factory<GeneralStateDao, std::string, std::string>;

  INJECT(GeneralStateDao(std::string fileName, std::string versionKey, IGeneralStateByteConverter& converter,
                         Migration::IGeneralStateDaoMigration& migration, IPlayerPrefsManager& prefs,
                         IAppVersionService& appVersion, IGeneralStateMemoryPool& pool))
      : bytesStorage_(fileName),
        versionKey_(std::move(versionKey)),
        converter_(converter),
        migration_(migration),
        prefs_(prefs),
        appVersion_(appVersion),
        pool_(pool),
        currentVersion_(StoredVersion(prefs, versionKey_)) {}
  // The callbacks of a step hold this object's address, so none may be told after its end.
  ~GeneralStateDao() override { step_.Cancel(); }

  bool SaveInProgress() const override { return step_.IsPending(); }
  // Each call is made once, after the next write that succeeds. A save that fails drops the calls
  // unmade.
  void WhenSaved(std::function<void()> call) override { whenSaved_.push_back(std::move(call)); }
  bool Exists() const override { return bytesStorage_.Exists(); }

  void Save(std::shared_ptr<GeneralState> state) override {
    // There is room for one snapshot and one step, so a request during a save is ignored.
    if (SaveInProgress()) return;
    snapshot_ = std::move(state);
    step_ = converter_.ToBytes(
        snapshot_, [this](Bytes bytes) { Write(std::move(bytes)); },
        [this](const std::string& error) { Fail(error, "while turning the game into bytes"); });
  }

  std::shared_ptr<GeneralState> Load() override {
    std::optional<Bytes> bytes = bytesStorage_.Load();
    // A missing file is not an error: the caller gets null.
    if (!bytes) return nullptr;
    // Not before the next frame: what proves damaged meanwhile must not take the backup's place.
    if (migration_.Migrate(StoredVersion(prefs_, versionKey_), *bytes))
      step_ = SaveStep::Posted([this, migrated = *bytes] { Write(migrated); });
    // The posted step has its own copy of the bytes, so these can be moved away.
    return converter_.FromBytes(std::move(*bytes));
  }

  void Remove() override { bytesStorage_.Remove(); }

  void SetAsideDamaged() override {
    // This also stops the write that Load may have posted, which would put the damaged content
    // back under the file's name.
    step_.Cancel();
    bytesStorage_.SetAsideDamaged();
  }

  // The next scene uses the same files, and after a quit no frame comes.
  void Dispose() override {
    while (step_.IsPending()) step_.Finish();
  }

 private:
  // Puts the next step into step_ from within the callback of the one before. Dispose relies on
  // this: its loop finishes one step, finds the next one pending, and goes on until the chain has
  // ended. Bytes that Load has migrated enter the chain here, without a snapshot.
  void Write(Bytes bytes) {
    step_ = bytesStorage_.Save(
        std::move(bytes),
        [this] {
          // Set before the calls below, so SaveInProgress is still true while they run, and a Save
          // from one of them is ignored.
          step_ = SaveStep::Posted([this] { ReturnSnapshot(); });
          SaveCurrentVersion();
          // The list is emptied before the first call. A call that registers another through
          // WhenSaved thus adds it for a later save, and does not change the list being walked.
          for (const auto& call : std::exchange(whenSaved_, {})) call();
        },
        [this](const std::string& error) { Fail(error, "while writing the file"); });
  }

  void Fail(const std::string& error, const std::string& where) {
    types::Log::Error(types::Format("[{0}] {1} \r\n {2} \r\n", std::string("GeneralStateDao"), error, where));
    // Nobody who waits is told of the failure; it goes to the log alone.
    whenSaved_.clear();
    ReturnSnapshot();
  }

  void ReturnSnapshot() {
    // There is none after the write of migrated bytes. The exchange clears the member first, so a
    // snapshot is not given back twice.
    if (snapshot_) pool_.Despawn(std::exchange(snapshot_, nullptr));
  }

  void SaveCurrentVersion() {
    const Version version = appVersion_.GetVersion();
    // An unchanged version costs no write of the prefs.
    if (version == currentVersion_) return;
    currentVersion_ = version;
    prefs_.SetValue(versionKey_, version.ToString());
    prefs_.Save();
  }

  BytesStorageAsyncDao bytesStorage_;
  // Must be declared before currentVersion_, whose initializer reads it after the parameter has
  // been moved away.
  std::string versionKey_;
  IGeneralStateByteConverter& converter_;
  Migration::IGeneralStateDaoMigration& migration_;
  IPlayerPrefsManager& prefs_;
  IAppVersionService& appVersion_;
  IGeneralStateMemoryPool& pool_;
  // Of the app that wrote the file.
  Version currentVersion_;
  // Kept from Save until the chain ends or fails, since the thread reads it meanwhile.
  std::shared_ptr<GeneralState> snapshot_;
  std::vector<std::function<void()>> whenSaved_;
  // Each step of a save begins the next one as it ends.
  SaveStep step_;
};

// Chooses the file and the version key by the mode at the moment of creation. The GeneralStateDao
// keeps both for its lifetime, so another mode needs another one.
class GeneralStateDaoFactory {
 public:
  INJECT(GeneralStateDaoFactory(IMatchModeService& matchModeService, GeneralStateDao::Factory& factory))
      : matchModeService_(matchModeService), factory_(factory) {}

  std::unique_ptr<GeneralStateDao> Create() {
    const EMatchMode mode = matchModeService_.CurrentMode();
    switch (mode) {
      case EMatchMode::Regular:
        return factory_.Create(REGULAR_SAVE_FILE, REGULAR_VERSION_SAVE_KEY);
      case EMatchMode::Sandbox:
        return factory_.Create(SANDBOX_SAVE_FILE, SANDBOX_VERSION_SAVE_KEY);
    }
    // Reached only by a value that is neither of the two modes.
    types::ThrowUnhandled(mode);
  }

 private:
  // These names lead to what is already stored on players' devices: with another name, an existing
  // saved game would not be found.
  static constexpr const char* REGULAR_SAVE_FILE = "generalState";
  static constexpr const char* REGULAR_VERSION_SAVE_KEY = "generalState.version";
  static constexpr const char* SANDBOX_SAVE_FILE = "generalState.sandbox";
  static constexpr const char* SANDBOX_VERSION_SAVE_KEY = "generalState.sandbox.version";

  IMatchModeService& matchModeService_;
  GeneralStateDao::Factory& factory_;
};

}  // namespace
}  // namespace Game::Models::Persistence::Impl

void Modules::Persistence::Files::BindServices(inject::Container& container) {
  using namespace Game::Models::Persistence;
  using namespace Game::Models::Persistence::Impl;
  // GeneralStateDaoFactory takes this one in its constructor.
  container.Bind<GeneralStateDao::Factory>().Single();
  DiUtil::Test::Extensions::ResourceSubstitute::BindSubstituteInterfacesToFromFactory<
      IGeneralStateDao, GeneralStateDao, GeneralStateDaoFactory>(container)
      .Single();
  container.BindInterfaces<GeneralStateByteConverter, Migration::Impls::GeneralStateDaoMigration>().Single();
}
