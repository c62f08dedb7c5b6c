/*
 * Wraps the io file calls in two manners. The FileHandling writers and DeleteIfExists run through
 * TryOrLog, which turns an exception into a log entry and false; the rest let exceptions reach the
 * caller. In FileUtils both writers end in WriteAllBytes, which has CreateDirectory make the
 * folder first.
 */
#include "core/utils/storage/files.h"

#include "io/encoding.h"
#include "io/files.h"
#include "types/log.h"

using std::filesystem::path;

namespace MvUtils {
namespace {

// Catches what derives from std::exception; anything else thrown still leaves the function.
bool TryOrLog(auto action) {
  try {
    action();
    return true;
  } catch (const std::exception& error) {
    types::Log::Error(error.what());
    return false;
  }
}

}  // namespace

void FileHandling::CreateDirectoryIfDoesntExist(const path& fileName) { io::MakeFolderOf(fileName); }

void FileHandling::RenameIfExists(const path& filePath, const path& destinationPath) {
  if (io::FileExists(filePath)) io::MoveFile(filePath, destinationPath);
}

bool FileHandling::CreateDirectoryIfDoesntExistAndWriteAllText(const path& filename,
                                                               std::string_view contents) {
  // The folder comes first, because the file cannot be created in a folder that does not exist.
  return TryOrLog([&] {
    io::MakeFolderOf(filename);
    io::WriteText(filename, contents);
  });
}

bool FileHandling::CreateDirectoryIfDoesntExistAndWriteBytes(const path& filename, const DataPool& dataPool) {
  return TryOrLog([&] {
    io::MakeFolderOf(filename);
    io::WriteBytes(filename, dataPool.Content());
  });
}

// True also when there was no file, since the result of io::DeleteFile is dropped and only an
// exception gives false.
bool FileHandling::DeleteIfExists(const path& path) {
  return TryOrLog([&] { io::DeleteFile(path); });
}

std::int64_t GZipUtils::Compress(std::span<const std::byte> data, int count,
                                 std::span<std::byte> compressed) {
  return io::CompressGZip(FirstBytes(data, count), compressed);
}

std::vector<std::byte> GZipUtils::DecompressFile(const path& filePath) {
  return io::DecompressGZipFile(filePath);
}

}  // namespace MvUtils

namespace Core::Utils::Dao {

bool FileUtils::CreateDirectory(const path& path) {
  // A bare name such as "a.txt" has no parent, and a root is its own parent. Both give false, and
  // WriteAllBytes then writes nothing.
  if (!path.has_parent_path() || path.parent_path() == path) return false;
  io::MakeFolderOf(path);
  return true;
}

bool FileUtils::WriteAllText(const path& path, std::string_view text) {
  return WriteAllBytes(path, std::as_bytes(std::span(text)));
}

bool FileUtils::WriteAllBytes(const path& path, std::span<const std::byte> bytes) {
  if (!CreateDirectory(path)) return false;
  io::WriteBytes(path, bytes);
  return true;
}

bool FileUtils::DeleteFile(const path& path) { return io::DeleteFile(path); }

}  // namespace Core::Utils::Dao
