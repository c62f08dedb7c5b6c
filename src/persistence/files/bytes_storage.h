#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <vector>

#include "persistence/bytes/byte_format.h"
#include "persistence/files/save_step.h"

namespace Game::Models::Persistence::Impl {

// A file in the persistent data folder, with the one before it as a backup. Wherever a save is cut off, one
// of the two is whole. One save at a time.
class BytesStorageAsyncDao {
 public:
  static constexpr const char* BACKUP_PREFIX = ".bak";
  static constexpr const char* TEMP_PREFIX = ".tmp";
  static constexpr const char* DAMAGED_PREFIX = ".damaged";
  // Many times what a game takes. A larger file would fill the memory with records and entities, so none is
  // loaded, nor written.
  static constexpr std::uintmax_t MaxFileBytes = 512 << 10;

  explicit BytesStorageAsyncDao(const std::string& fileName);

  bool Exists() const { return Newest() != nullptr; }
  // The file, else the backup, else nothing. An error when it cannot be read or is too large.
  std::optional<ByteFormatter::Bytes> Load() const;
  // On a thread of the pool. It ends once a power cut takes nothing from the file.
  SaveStep Save(ByteFormatter::Bytes bytes, SaveStep::OnComplete onComplete, SaveStep::OnError onError);
  // The backup stays.
  void Remove();
  // Renames what Load reads, so that it is neither read again nor ever becomes the backup.
  void SetAsideDamaged();

 private:
  const std::filesystem::path* Newest() const;

  std::filesystem::path path_;
  std::filesystem::path pathBackup_;
  std::filesystem::path pathTemp_;
  // Damaged files that could not be renamed: they count as gone, and the next save tries again.
  std::vector<std::filesystem::path> stuck_;
};

}  // namespace Game::Models::Persistence::Impl
