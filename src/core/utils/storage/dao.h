#pragma once

#include <memory>
#include <string>
#include <utility>

#include "core/utils/storage/files.h"
#include "core/values/texts.h"
#include "engine/device/device.h"
#include "io/files.h"
#include "io/json.h"
#include "types/interfaces.h"

namespace MvUtils::Dao {

// Keeps one record.
template <class T>
struct IDao {
  virtual ~IDao() = default;
  virtual void Save(std::shared_ptr<T> entity) = 0;
  // Null when nothing is stored.
  virtual std::shared_ptr<T> Load() = 0;
  virtual void Remove() = 0;
};

// As Base64 text of its JSON, in a file of the persistent data folder.
template <class T>
class LocalStorageDao final : public Implements<IDao<T>> {
 public:
  explicit LocalStorageDao(std::string filename) : filename_(std::move(filename)) {}

  void Save(std::shared_ptr<T> entity) override {
    FileHandling::CreateDirectoryIfDoesntExistAndWriteAllText(
        Path(), CollectionExtensions::Base64Encode(io::ToJson(*entity)));
  }

  std::shared_ptr<T> Load() override {
    if (!io::FileExists(Path())) return nullptr;
    const std::string json = CollectionExtensions::Base64Decode(io::ReadText(Path()));
    return std::make_shared<T>(io::FromJson<T>(json));
  }

  void Remove() override { FileHandling::DeleteIfExists(Path()); }

 private:
  std::filesystem::path Path() const {
    return io::PathIn(engine::Device::Current().settings().persistentData, filename_);
  }

  std::string filename_;
};

// In memory alone. Made like the other, whose place it takes, it has no use for the name.
template <class T>
class DaoEmpty final : public Implements<IDao<T>> {
 public:
  explicit DaoEmpty(const std::string& /*filename*/) {}

  void Save(std::shared_ptr<T> entity) override { data_ = std::move(entity); }
  std::shared_ptr<T> Load() override { return data_; }
  void Remove() override { data_ = nullptr; }

 private:
  std::shared_ptr<T> data_;
};

}  // namespace MvUtils::Dao
