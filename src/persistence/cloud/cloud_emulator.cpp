// A cloud that is one more file on the device. It copies the JSON files of the two modes, not their saves.

#include <fmt/format.h>

#include "core/utils/time/date_time_service.h"
#include "persistence/cloud/cloud_save_file.h"
#include "persistence/cloud/registration.h"
#include "persistence/cloud_persistence_service.h"
#include "rx/scheduler.h"
#include "types/log.h"
#include "ui/alerts.h"
#include "ui/project/load_window.h"

namespace Game::Models::CloudPersistenceService {
namespace {

using ::Ecs::Access::GeneralState;
using ::Game::Signals::SignalConfirmation;
using ::Game::Ui::LoadAd::LoadController;
using MvUtils::AppVersion::IAppVersionService;
using MvUtils::DateTimeService::IDateTimeService;
using namespace Persistence::Impl;

// Gathers the states of both modes into one new file object, without writing it anywhere.
struct ICloudSaveFileCreator {
  virtual ~ICloudSaveFileCreator() = default;
  virtual std::shared_ptr<CloudSaveFile> Create() = 0;
};

// The opposite direction: puts the states from a cloud file back into the local files of the two
// modes.
struct ICloudSaveFileInjector {
  virtual ~ICloudSaveFileInjector() = default;
  // Whether both files were written.
  virtual bool InjectCloudSaveFileToCurrentSaveFiles(const CloudSaveFile& file) = 0;
};

class CloudSaveFileCreator final : public Implements<ICloudSaveFileCreator> {
 public:
  INJECT(CloudSaveFileCreator(RegularGameLocalStorage& regular, SandboxGameLocalStorage& sandbox,
                              IDateTimeService& dateTime, IAppVersionService& appVersion))
      : regular_(regular), sandbox_(sandbox), dateTime_(dateTime), appVersion_(appVersion) {}

  std::shared_ptr<CloudSaveFile> Create() override {
    auto file = std::make_shared<CloudSaveFile>();
    // A mode with nothing to load leaves its part empty, and the file is made all the same.
    if (const auto state = regular_.Load()) file->RegularGeneralState = std::move(*state);
    if (const auto state = sandbox_.Load()) file->SandboxGeneralState = std::move(*state);
    file->UtcCreatedTimestamp = dateTime_.UtcNow().UtcTicks();
    file->AppVersion = appVersion_.GetVersion();
    return file;
  }

 private:
  RegularGameLocalStorage& regular_;
  SandboxGameLocalStorage& sandbox_;
  IDateTimeService& dateTime_;
  IAppVersionService& appVersion_;
};

class CloudSaveFileInjector final : public Implements<ICloudSaveFileInjector> {
 public:
  INJECT(CloudSaveFileInjector(RegularGameLocalStorage& regular, SandboxGameLocalStorage& sandbox))
      : regular_(regular), sandbox_(sandbox) {}

  bool InjectCloudSaveFileToCurrentSaveFiles(const CloudSaveFile& file) override {
    // The && stops at a failed first write, and the sandbox file is then not touched.
    return regular_.TrySave(Copy(file.RegularGeneralState)) &&
           sandbox_.TrySave(Copy(file.SandboxGeneralState));
  }

 private:
  // The file is const and stays cached in the service, so each storage gets an object of its own.
  // A mode without a state is passed on as null.
  static std::shared_ptr<GeneralState> Copy(const std::optional<GeneralState>& state) {
    return state ? std::make_shared<GeneralState>(*state) : nullptr;
  }

  RegularGameLocalStorage& regular_;
  SandboxGameLocalStorage& sandbox_;
};

// A type of its own, so that the container can tell it from other storages and give it its file
// name.
class EmulatorCloudSaveFileLocalStorage final : public JsonLocalStorage<CloudSaveFile> {
 public:
  INJECT(EmulatorCloudSaveFileLocalStorage(std::string filename)) : JsonLocalStorage(std::move(filename)) {}
};

// Saving, restoring and deleting each become a Step that runs from Begin to End behind the load
// window; restoring and deleting first pass through Ask. The copy last loaded or saved stays in
// file_ and is used for the details shown and for restoring.
class EmulatorCloudPersistenceService final
    : public Implements<ICloudPersistenceService, inject::IDisposable> {
 public:
  INJECT(EmulatorCloudPersistenceService(ICloudSaveFileCreator& creator, ICloudSaveFileInjector& injector,
                                         EmulatorCloudSaveFileLocalStorage& storage,
                                         LoadController& loadController, IAppVersionService& appVersion,
                                         inject::SignalBus& signalBus))
      : creator_(creator),
        injector_(injector),
        storage_(storage),
        loadController_(loadController),
        appVersion_(appVersion),
        signalBus_(signalBus) {}

  bool Authenticated() const override { return authenticated_; }

  // Succeeds at once and sets a flag that the other operations here do not consult.
  void Authenticate(std::function<void()> callback) override {
    authenticated_ = true;
    if (callback) callback();
  }

  void CheckSavedGames(std::function<void()> onSuccess) override {
    // The callback is not called when there is no file; the player gets the alert instead.
    if (!File()) return ShowAlert(signalBus_, "No saving file.");
    if (onSuccess) onSuccess();
  }

  void SaveGame() override {
    // No success text is given, so a completed save closes the window without a message.
    Begin({.seconds = 1, .failure = "Your game could not be saved in the cloud.", .work = [this] {
             const std::shared_ptr<CloudSaveFile> file = creator_.Create();
             if (!storage_.TrySave(file)) return false;
             // Replaced only after the write has succeeded, so a failed save leaves the earlier
             // copy in use.
             file_ = file;
             return true;
           }});
  }

  // Details throws when there is no copy, so CheckSavedGames should have succeeded before this or
  // RestoreSavingsFromFile is called.
  void ShowCloudSaveFile() override { ShowAlert(signalBus_, Details("Save file information. \n\n\n")); }

  void RestoreSavingsFromFile() override {
    // The question is put together now, but the work looks the file up again when it runs, after
    // the answer and the delay.
    Ask(Details("Restore savings? \n\n\n"), SignalConfirmation::Color::Green,
        {.seconds = 2,
         .success = "Your game savings has been successfully restored from a save file.",
         .failure = "Your game savings could not be restored.",
         .work = [this] { return injector_.InjectCloudSaveFileToCurrentSaveFiles(RequireFile()); }});
  }

  void DeleteSaveFile(std::function<void()> onSuccess) override {
    Ask("Delete save file?", SignalConfirmation::Color::Red,
        {.seconds = 1,
         .success = "Save file have been removed.",
         .failure = "Save file could not be removed.",
         .work = [this, onSuccess = std::move(onSuccess)] {
           if (!storage_.TryRemove()) return false;
           // Cleared before the callback, so that code called from there does not get the deleted
           // copy from memory. The load window is still open at that point.
           file_ = nullptr;
           if (onSuccess) onSuccess();
           return true;
         }});
  }

  // Drops a step that is still waiting, since its callback holds a pointer to this service.
  void Dispose() override { pending_.Dispose(); }

 private:
  // What is done behind the load window, after the time that a real cloud might take.
  struct Step {
    double seconds;
    // What the player is told; nothing for null.
    const char* success = nullptr;
    const char* failure;
    // False or an exception means failure; both lead to the failure text.
    std::function<bool()> work;
  };

  void Ask(std::string question, SignalConfirmation::Color color, Step step) {
    // The step waits inside the callback, and nothing is shown or scheduled before that is called.
    AskConfirmation(signalBus_,
                    {std::move(question), [this, step = std::move(step)] { Begin(step); }, color});
  }

  void Begin(Step step) {
    loadController_.Show();
    // The game's own timers stand still behind that window.
    pending_.Set(engine::Device::Current().scheduler().After(step.seconds, [this, step] { End(step); }));
  }

  void End(const Step& step) {
    bool isDone = false;
    // An exception must not get past this point, or the load window would stay open. When
    // RequireFile throws during a restore, for instance, it is logged, isDone stays false and the
    // player reads the failure text.
    try {
      isDone = step.work();
    } catch (...) {
      types::Log::CurrentException();
    }
    // Closed before the alert is raised, whatever the outcome.
    loadController_.Close();
    if (const char* message = isDone ? step.success : step.failure) ShowAlert(signalBus_, message);
  }

  // Null when there is none.
  const CloudSaveFile* File() {
    // Loaded on first need and then kept. A missing file is not remembered, so the next call looks
    // again.
    if (!file_) file_ = storage_.Load();
    return file_.get();
  }

  // The reference is good only until file_ is replaced or cleared, so it should not be stored.
  const CloudSaveFile& RequireFile() {
    if (!File()) throw types::InvalidOperationError("There is no copy in the cloud");
    return *file_;
  }

  std::string Details(std::string_view head) {
    const CloudSaveFile& file = RequireFile();
    return fmt::format("{}Save file created time: {}\nSave file app version: {}\nCurrent app version: {}",
                       head, types::DateTime{file.UtcCreatedTimestamp, {}}.ToString(),
                       file.AppVersion.ToString(), appVersion_.GetVersion().ToString());
  }

  ICloudSaveFileCreator& creator_;
  ICloudSaveFileInjector& injector_;
  EmulatorCloudSaveFileLocalStorage& storage_;
  LoadController& loadController_;
  IAppVersionService& appVersion_;
  inject::SignalBus& signalBus_;
  std::shared_ptr<CloudSaveFile> file_;
  rx::SerialSubscription pending_;
  bool authenticated_ = false;
};

}  // namespace
}  // namespace Game::Models::CloudPersistenceService

void Modules::Persistence::Cloud::BindServices(inject::Container& container) {
  using namespace Game::Models::CloudPersistenceService;
  // The path fills the constructor's file name. Transient still means one storage for the service,
  // which is itself single.
  container.BindSelfAndInterfaces<EmulatorCloudSaveFileLocalStorage>()
      .WithArguments("/velkaro.save")
      .Transient();
  // Single because the cached file, the waiting step and the sign-in flag live in the object; a
  // second instance would have its own.
  container.BindInterfaces<EmulatorCloudPersistenceService>().Single();
  // These two keep only references to what they use, so a new one for each request loses nothing.
  container.BindInterfaces<CloudSaveFileCreator, CloudSaveFileInjector>().Transient();
}
