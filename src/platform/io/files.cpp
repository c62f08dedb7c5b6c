#include "io/files.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <cstdio>
#include <system_error>

namespace io {
namespace {

using std::filesystem::path;

[[noreturn]] void Fail(const char* action, const path& file, const std::error_code& error) {
  throw IoError(std::string("Cannot ") + action + " \"" + file.string() + "\": " + error.message());
}
[[noreturn]] void Fail(const char* action, const path& file) {
  Fail(action, file, std::error_code(errno, std::generic_category()));
}

class OpenFile {
 public:
  OpenFile(const path& file, int flags) : number_(::open(file.c_str(), flags | O_CLOEXEC, 0644)) {}
  ~OpenFile() {
    if (IsOpen()) ::close(number_);
  }
  OpenFile(const OpenFile&) = delete;
  OpenFile& operator=(const OpenFile&) = delete;

  bool IsOpen() const { return number_ >= 0; }
  int number() const { return number_; }

 private:
  int number_;
};

template <class Content>
Content Read(const path& file) {
  const OpenFile open(file, O_RDONLY);
  if (!open.IsOpen()) Fail("read", file);
  Content content;
  constexpr std::size_t step = 64 * 1024;
  for (std::size_t filled = 0;;) {
    content.resize(filled + step);
    const ssize_t count = ::read(open.number(), content.data() + filled, step);
    if (count < 0 && errno == EINTR) continue;
    if (count < 0) Fail("read", file);
    filled += static_cast<std::size_t>(count);
    if (count > 0) continue;
    content.resize(filled);
    return content;
  }
}

constexpr const char* NewMark = ".new";

// An empty file beside the given one, under a name that no other writer has.
path MakeFileBeside(const path& file) {
  for (int number = 1;; ++number) {
    const path beside = file.string() + NewMark + std::to_string(number);
    if (OpenFile(beside, O_WRONLY | O_CREAT | O_EXCL).IsOpen()) return beside;
    if (errno != EEXIST) Fail("write", file);
  }
}

}  // namespace

path PathIn(const path& folder, std::string_view name) {
  return folder / name.substr(std::min(name.find_first_not_of('/'), name.size()));
}

bool FileExists(const path& file) {
  std::error_code ignored;
  return std::filesystem::is_regular_file(file, ignored);
}

std::string ReadText(const path& file) { return Read<std::string>(file); }
std::vector<std::byte> ReadBytes(const path& file) { return Read<std::vector<std::byte>>(file); }

void MakeFolderOf(const path& file) {
  if (!file.has_parent_path()) return;
  std::error_code error;
  std::filesystem::create_directories(file.parent_path(), error);
  if (error) Fail("make the folder of", file, error);
}

void WriteText(const path& file, std::string_view text) { WriteBytes(file, std::as_bytes(std::span(text))); }
void WriteBytes(const path& file, std::span<const std::byte> bytes) {
  // Emptied only once it is ours.
  const OpenFile open(file, O_WRONLY | O_CREAT);
  if (!open.IsOpen() || ::flock(open.number(), LOCK_EX | LOCK_NB) != 0) Fail("write", file);
  if (::ftruncate(open.number(), 0) != 0 && errno != EINVAL) Fail("write", file);  // devices have no length
  while (!bytes.empty()) {
    const ssize_t count = ::write(open.number(), bytes.data(), bytes.size());
    if (count < 0 && errno == EINTR) continue;
    if (count < 0) Fail("write", file);
    bytes = bytes.subspan(static_cast<std::size_t>(count));
  }
}

void SyncFile(const path& file) {
  const OpenFile open(file, O_RDONLY);
  if (!open.IsOpen() || ::fsync(open.number()) != 0) Fail("sync", file);
}

void SyncFolderOf(const path& file) {
  const OpenFile folder(file.has_parent_path() ? file.parent_path() : ".", O_RDONLY | O_DIRECTORY);
  // Not every file system can do it.
  if (!folder.IsOpen() || (::fsync(folder.number()) != 0 && errno != EINVAL))
    Fail("sync the folder of", file);
}

void ReplaceText(const path& file, std::string_view text) {
  const path next = MakeFileBeside(file);
  try {
    WriteText(next, text);
    SyncFile(next);
    if (::rename(next.c_str(), file.c_str()) != 0) Fail("replace", file);
  } catch (...) {
    ::unlink(next.c_str());
    throw;
  }
  SyncFolderOf(file);
}

void DeleteLeftovers(const path& file) {
  const std::string start = file.string() + NewMark;
  std::error_code none;
  for (const auto& entry : std::filesystem::directory_iterator(file.parent_path(), none)) {
    const std::string name = entry.path().string();
    if (name.starts_with(start) && name.find_first_not_of("0123456789", start.size()) == name.npos)
      ::unlink(name.c_str());
  }
}

bool DeleteFile(const path& file) {
  if (::unlink(file.c_str()) == 0) return true;  // unlike the library's call it leaves folders alone
  if (errno != ENOENT) Fail("delete", file);
  return false;
}

void MoveFile(const path& from, const path& to) {
  if (std::filesystem::exists(std::filesystem::symlink_status(to))) {
    Fail("move to", to, std::make_error_code(std::errc::file_exists));
  }
  std::error_code error;
  std::filesystem::rename(from, to, error);
  if (error) Fail("move", from, error);
}

}  // namespace io
