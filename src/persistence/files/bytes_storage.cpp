/*
 * Keeps a saved game under three paths: the file, its backup, and a temporary file that a save
 * fills before it takes the file's name. Newest chooses both what Load reads and what
 * SetAsideDamaged renames, so that the two follow one rule. A damaged file that could not be
 * renamed is noted in stuck_, and Newest passes over it until a save has succeeded.
 */
#include "persistence/files/bytes_storage.h"

#include <algorithm>

#include "core/utils/storage/files.h"
#include "engine/device/device.h"
#include "io/files.h"
#include "types/log.h"

namespace Game::Models::Persistence::Impl {
namespace {

using std::filesystem::path;

path WithEnding(path file, const std::string& ending) { return file += ending; }

// Also while nobody may look: a saved game that is taken for missing would be written over.
bool MayExist(const path& file) {
  std::error_code ignored;
  // With an error code, status does not throw: a failed look gives none, and a missing file gives
  // not_found.
  const std::filesystem::file_type type = std::filesystem::status(file, ignored).type();
  return type == std::filesystem::file_type::regular || type == std::filesystem::file_type::none;
}

void MoveOverIfExists(const path& from, const path& to) {
  // Without a source the target stays, so a missing file does not cost the backup.
  if (!MayExist(from)) return;
  io::DeleteFile(to);
  io::MoveFile(from, to);
}

void RequireLoadable(std::uintmax_t size) {
  if (size > BytesStorageAsyncDao::MaxFileBytes)
    throw io::IoError(std::to_string(size) + " bytes are too many for a saved game");
}

// To the next free name: a file that only could not be read for a while may be good.
void RenameDamaged(const path& file) {
  if (!MayExist(file)) return;
  const path first = WithEnding(file, BytesStorageAsyncDao::DAMAGED_PREFIX);
  path free = first;
  // Where .damaged is taken, .damaged2 is tried, then .damaged3. Asking for the link's own status
  // makes a dangling link count as taken too.
  for (int number = 2; std::filesystem::exists(std::filesystem::symlink_status(free)); ++number)
    free = WithEnding(first, std::to_string(number));
  io::MoveFile(file, free);
}

}  // namespace

BytesStorageAsyncDao::BytesStorageAsyncDao(const std::string& fileName)
    : path_(io::PathIn(engine::Device::Current().settings().persistentData, fileName)),
      pathBackup_(WithEnding(path_, BACKUP_PREFIX)),
      pathTemp_(WithEnding(path_, TEMP_PREFIX)) {}

const path* BytesStorageAsyncDao::Newest() const {
  for (const path* file : {&path_, &pathBackup_}) {
    if (MayExist(*file) && !std::ranges::count(stuck_, *file)) return file;
  }
  return nullptr;
}

std::optional<ByteFormatter::Bytes> BytesStorageAsyncDao::Load() const {
  const path* const file = Newest();
  if (!file) return std::nullopt;
  // The size is asked before the read, so that an oversized file is not brought into memory.
  RequireLoadable(std::filesystem::file_size(*file));
  return io::ReadBytes(*file);
}

SaveStep BytesStorageAsyncDao::Save(ByteFormatter::Bytes bytes, SaveStep::OnComplete onComplete,
                                    SaveStep::OnError onError) {
  // The work owns copies of the paths and of stuck_, as it runs beside the main thread.
  return SaveStep::OnPool(
      [bytes = std::move(bytes), file = path_, backup = pathBackup_, temp = pathTemp_, stuck = stuck_] {
        // Refuses before any file is touched, so the old file and its backup remain.
        RequireLoadable(bytes.size());
        // Must come before the move to the backup, or a damaged file would replace a good one
        // there.
        for (const path& damaged : stuck) RenameDamaged(damaged);
        MoveOverIfExists(file, backup);
        // It could be a link that has come with the folder, and leads to any other file.
        io::DeleteFile(temp);
        ::Core::Utils::Dao::FileUtils::WriteAllBytes(temp, bytes);
        // The content has to be on the disk before the file takes its final name, or a power cut
        // could leave that name on a partial file.
        io::SyncFile(temp);
        io::MoveFile(temp, file);
        io::SyncFolderOf(file);
      },
      [this, onComplete = std::move(onComplete)] {
        // The work has renamed these files, so their paths count again.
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
