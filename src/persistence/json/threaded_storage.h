#pragma once

// The game itself does not use this.

#include <algorithm>
#include <span>
#include <vector>

#include "inject/memory_pool.h"
#include "persistence/json/json_storage.h"
#include "types/log.h"

namespace Game::Models::Persistence::Impl {

// A JSON file that is made and written beside the main thread; the one before stays as ".old". Of the saves
// that become ready during a write, only the last is written after it. Failures are logged. Save takes over a
// value from the pool.
template <class T>
class ThreadedLocalStorageDao final : public Implements<MvUtils::Dao::IDao<T>> {
 public:
  using DataPool = MvUtils::DataPool;

  INJECT(ThreadedLocalStorageDao(::Utils::ISeparateThreadExecutor<std::string>& serializer,
                                 ::Utils::ISeparateThreadExecutor<DataPool>& encoder,
                                 ::Utils::ISeparateThreadExecutor<>& writer,
                                 inject::IMemoryPool<std::shared_ptr<T>>& pool, std::string filename))
      : serializer_(serializer),
        encoder_(encoder),
        writer_(writer),
        pool_(pool),
        path_(PersistenceUtils::PathOf(filename)),
        pathNew_(PersistenceUtils::PathOf(filename + ".new")),
        pathOld_(PersistenceUtils::PathOf(filename + ".old")) {}

  void Save(std::shared_ptr<T> value) override {
    serializer_.Execute([value] { return PersistenceUtils::Serialize(value); },
                        [this, value](std::string json) {
                          pool_.Despawn(value);
                          Encode(std::move(json));
                        });
  }

  std::shared_ptr<T> Load() override {
    for (const auto* file : {&path_, &pathOld_}) {
      if (io::FileExists(*file)) return PersistenceUtils::Deserialize<T>(io::ReadText(*file));
    }
    return nullptr;
  }

  void Remove() override {
    MvUtils::FileHandling::DeleteIfExists(path_);
    MvUtils::FileHandling::DeleteIfExists(pathOld_);
  }

 private:
  void Encode(std::string json) {
    if (std::ssize(json) > DataPool::Size) return types::Log::Error(path_.string() + " would be too large");
    if (free_.empty()) free_.emplace_back();
    const auto buffer = std::make_shared<DataPool>(std::move(free_.back()));
    free_.pop_back();
    encoder_.Execute(
        [buffer, json = std::move(json)] {
          std::ranges::copy(std::as_bytes(std::span(json)), buffer->Buffer.begin());
          buffer->Position = static_cast<int>(json.size());
          return std::move(*buffer);
        },
        [this](DataPool encoded) {
          if (!saveInProgress_) return Write(std::move(encoded));
          if (pending_) free_.push_back(std::move(*pending_));
          pending_ = std::move(encoded);
        });
  }

  void Write(DataPool encoded) {
    saveInProgress_ = true;
    const auto buffer = std::make_shared<DataPool>(std::move(encoded));
    writer_.Execute([this, buffer] { Rotate(*buffer); },
                    [this, buffer] {
                      free_.push_back(std::move(*buffer));
                      saveInProgress_ = false;
                      if (pending_) Write(*std::exchange(pending_, std::nullopt));
                    });
  }

  // Work that raises an error would have no callback.
  void Rotate(const DataPool& buffer) const {
    using namespace MvUtils::FileHandling;
    if (!CreateDirectoryIfDoesntExistAndWriteBytes(pathNew_, buffer)) return;
    try {
      // Without the file, the old one is all that there is.
      if (io::FileExists(path_)) io::DeleteFile(pathOld_);
      RenameIfExists(path_, pathOld_);
      io::MoveFile(pathNew_, path_);
    } catch (const std::exception& error) {
      types::Log::Error(error.what());
    }
  }

  ::Utils::ISeparateThreadExecutor<std::string>& serializer_;
  ::Utils::ISeparateThreadExecutor<DataPool>& encoder_;
  ::Utils::ISeparateThreadExecutor<>& writer_;
  inject::IMemoryPool<std::shared_ptr<T>>& pool_;
  const std::filesystem::path path_, pathNew_, pathOld_;
  std::vector<DataPool> free_ = std::vector<DataPool>(2);
  std::optional<DataPool> pending_;
  bool saveInProgress_ = false;
};

}  // namespace Game::Models::Persistence::Impl
