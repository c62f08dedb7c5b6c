#include "persistence/files/bytes_storage.h"

#include <algorithm>

#include "core/utils/storage/files.h"
#include "engine/device/device.h"
#include "io/files.h"
#include "types/log.h"

namespace Game::Models::Persistence::Impl {
namespace {

using std::filesystem::path;

path WithEnding(path file, const char* ending) { return file += ending; }

void MoveOverIfExists(const path& from, const path& to) {
  if (!io::FileExists(from)) return;
  io::DeleteFile(to);
  io::MoveFile(from, to);
}

void RenameDamaged(const path& file) {
  MoveOverIfExists(file, WithEnding(file, BytesStorageAsyncDao::DAMAGED_PREFIX));
}

}  // namespace

BytesStorageAsyncDao::BytesStorageAsyncDao(const std::string& fileName)
    : path_(io::PathIn(engine::Device::Current().settings().persistentData, fileName)),
      pathBackup_(WithEnding(path_, BACKUP_PREFIX)),
      pathTemp_(WithEnding(path_, TEMP_PREFIX)) {}

const path* BytesStorageAsyncDao::Newest() const {
  for (const path* file : {&path_, &pathBackup_}) {
    if (io::FileExists(*file) && !std::ranges::count(stuck_, *file)) return file;
  }
  return nullptr;
}

std::optional<ByteFormatter::Bytes> BytesStorageAsyncDao::Load() const {
  const path* const file = Newest();
  if (!file) return std::nullopt;
  if (std::filesystem::file_size(*file) > MaxFileBytes)
    throw io::IoError(file->string() + " is too large for a saved game");
  return io::ReadBytes(*file);
}

SaveStep BytesStorageAsyncDao::Save(ByteFormatter::Bytes bytes, SaveStep::OnComplete onComplete,
                                    SaveStep::OnError onError) {
  return SaveStep::OnPool(
      [bytes = std::move(bytes), file = path_, backup = pathBackup_, temp = pathTemp_, stuck = stuck_] {
        for (const path& damaged : stuck) RenameDamaged(damaged);
        MoveOverIfExists(file, backup);
        ::Core::Utils::Dao::FileUtils::WriteAllBytes(temp, bytes);
        io::MoveFile(temp, file);
      },
      [this, onComplete = std::move(onComplete)] {
        stuck_.clear();
        onComplete();
      },
      std::move(onError));
}

void BytesStorageAsyncDao::Remove() { io::DeleteFile(path_); }

void BytesStorageAsyncDao::SetAsideDamaged() {
  const path* const file = Newest();
  if (!file) return;
  try {
    RenameDamaged(*file);
  } catch (const std::exception& error) {
    types::Log::Error(error.what());
    stuck_.push_back(*file);
  }
}

}  // namespace Game::Models::Persistence::Impl
