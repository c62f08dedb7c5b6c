#pragma once

#include <memory>
#include <optional>
#include <string>
#include <utility>

#include "core/utils/flow/background_work.h"
#include "core/utils/storage/dao.h"
#include "core/utils/storage/player_prefs.h"
#include "inject/service.h"
#include "persistence/general_state.h"

// Records as JSON texts, in files and in the prefs. The game's own saves do not go through any of these.
namespace Game::Models::Persistence {

namespace PersistenceUtils {
// Of all JSON stores: nothing, 0 and false are left out, and vectors, rotations and cells are texts.
const io::JsonSettings& Settings();

// Null is the text "null".
template <class T>
std::string Serialize(const std::shared_ptr<T>& value) {
  return value ? io::ToJson(*value, Settings()) : "null";
}
// A TextError for any mistake.
template <class T>
std::shared_ptr<T> Deserialize(std::string_view text) {
  auto value = io::FromJson<std::optional<T>>(text, Settings());
  return value ? std::make_shared<T>(std::move(*value)) : nullptr;
}

std::filesystem::path PathOf(std::string_view filename);
// Logs a failure, which leaves the file as it was.
bool TryReplaceText(const std::filesystem::path& file, std::string_view text);
}  // namespace PersistenceUtils

struct IStoredObject {
  virtual ~IStoredObject() = default;
  virtual void RemoveStored() = 0;
};

template <class TObject>
struct IPersistenceService : Implements<IStoredObject> {
  // Some frames later; nobody may change the object until then.
  virtual void Store(std::shared_ptr<const TObject> object) = 0;
  // Null when nothing is stored.
  virtual std::shared_ptr<TObject> Load() = 0;
};

namespace Impl {

// In a file of the persistent data folder. A failure to write or delete is logged, one to read is raised.
template <class T>
class JsonLocalStorage : public Implements<MvUtils::Dao::IDao<T>> {
 public:
  void Save(std::shared_ptr<T> value) override { TrySave(value); }
  std::shared_ptr<T> Load() override {
    return io::FileExists(Path()) ? PersistenceUtils::Deserialize<T>(io::ReadText(Path())) : nullptr;
  }
  void Remove() override { TryRemove(); }

  // For those who must know whether it was done.
  bool TrySave(const std::shared_ptr<T>& value) {
    return PersistenceUtils::TryReplaceText(Path(), PersistenceUtils::Serialize(value));
  }
  bool TryRemove() { return MvUtils::FileHandling::DeleteIfExists(Path()); }

 protected:
  explicit JsonLocalStorage(std::string filename) : filename_(std::move(filename)) {}

 private:
  std::filesystem::path Path() const { return PersistenceUtils::PathOf(filename_); }

  std::string filename_;
};

class RegularGameLocalStorage final : public JsonLocalStorage<::Ecs::Access::GeneralState> {
 public:
  INJECT(RegularGameLocalStorage(std::string filename)) : JsonLocalStorage(std::move(filename)) {}
};

class SandboxGameLocalStorage final : public JsonLocalStorage<::Ecs::Access::GeneralState> {
 public:
  INJECT(SandboxGameLocalStorage(std::string filename)) : JsonLocalStorage(std::move(filename)) {}
};

// Under a key of the prefs.
template <class TObject>
class PersistenceService final : public Implements<IPersistenceService<TObject>> {
 public:
  INJECT(PersistenceService(::Utils::ISeparateThreadExecutor<std::string>& executor,
                            MvUtils::PlayerPrefs::IPlayerPrefsManager& prefs, std::string key))
      : executor_(executor), prefs_(prefs), key_(std::move(key)) {}

  void Store(std::shared_ptr<const TObject> object) override {
    executor_.Execute([object = std::move(object)] { return PersistenceUtils::Serialize(object); },
                      [this](const std::string& json) {
                        prefs_.SetValue(key_, json);
                        prefs_.Save();
                      });
  }

  std::shared_ptr<TObject> Load() override {
    if (!prefs_.HasKey(key_)) return nullptr;
    return PersistenceUtils::Deserialize<TObject>(prefs_.GetValue<std::string>(key_));
  }

  void RemoveStored() override {
    prefs_.DeleteKey(key_);
    prefs_.Save();
  }

 private:
  ::Utils::ISeparateThreadExecutor<std::string>& executor_;
  MvUtils::PlayerPrefs::IPlayerPrefsManager& prefs_;
  std::string key_;
};

}  // namespace Impl
}  // namespace Game::Models::Persistence
