#pragma once

#include <cstdint>
#include <filesystem>
#include <span>
#include <string_view>
#include <vector>

#include "core/utils/pools/data_pool.h"

// Files of the persistent data folder, on whatever thread calls.

namespace MvUtils::FileHandling {

// These raise their failures.
void CreateDirectoryIfDoesntExist(const std::filesystem::path& fileName);
// An error where the destination exists.
void RenameIfExists(const std::filesystem::path& filePath, const std::filesystem::path& destinationPath);

// These log their failures and tell whether they did all of their work. Without that a file may be cut short:
// it must not take the place of a good one.
bool CreateDirectoryIfDoesntExistAndWriteAllText(const std::filesystem::path& filename,
                                                 std::string_view contents);
bool CreateDirectoryIfDoesntExistAndWriteBytes(const std::filesystem::path& filename,
                                               const DataPool& dataPool);
bool DeleteIfExists(const std::filesystem::path& path);

}  // namespace MvUtils::FileHandling

namespace Core::Utils::Dao::FileUtils {

// All of these raise the failures of the file system.

// Makes the folder that the path stands in; false when it has none.
bool CreateDirectory(const std::filesystem::path& path);
// The same, then write the whole file.
bool WriteAllText(const std::filesystem::path& path, std::string_view text);
bool WriteAllBytes(const std::filesystem::path& path, std::span<const std::byte> bytes);
// False when there is no such file.
bool DeleteFile(const std::filesystem::path& path);

}  // namespace Core::Utils::Dao::FileUtils

namespace MvUtils::GZipUtils {

// Compresses the first `count` bytes and tells how many the result has. An error when the room is too small.
std::int64_t Compress(std::span<const std::byte> data, int count, std::span<std::byte> compressed);
std::vector<std::byte> DecompressFile(const std::filesystem::path& filePath);

}  // namespace MvUtils::GZipUtils
