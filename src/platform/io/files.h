#pragma once

#include <cstddef>
#include <filesystem>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "types/errors.h"

// Files as the game stores them. Texts are UTF-8 without a mark. A call that returns has done all of its
// work; one that cannot raises an IoError.
namespace io {

class IoError : public types::Error {
 public:
  using Error::Error;
};

// The path of a named file in a folder. Names may begin with a "/"; they stay in the folder all the same.
std::filesystem::path PathIn(const std::filesystem::path& folder, std::string_view name);

bool FileExists(const std::filesystem::path& file);
std::string ReadText(const std::filesystem::path& file);
std::vector<std::byte> ReadBytes(const std::filesystem::path& file);

// Makes the folder that a file stands in, with all folders above it.
void MakeFolderOf(const std::filesystem::path& file);

// Write a whole file in place of what was there. The file is open for this writer alone: another one that
// comes meanwhile fails. When a write fails, part of the content may be there.
void WriteText(const std::filesystem::path& file, std::string_view text);
void WriteBytes(const std::filesystem::path& file, std::span<const std::byte> bytes);
// A power cut takes nothing from a file once its content is synced, and then, if its name is new, its folder.
void SyncFile(const std::filesystem::path& file);
void SyncFolderOf(const std::filesystem::path& file);
// Whatever happens, the file holds either all of the old text or all of the new one. Of several writers at a
// time the last to finish wins.
void ReplaceText(const std::filesystem::path& file, std::string_view text);
// What a process that was killed in the middle of a ReplaceText has left beside the file. Nobody must be
// replacing it just now.
void DeleteLeftovers(const std::filesystem::path& file);

// False when there was no such file.
bool DeleteFile(const std::filesystem::path& file);
// An error when there is a file of the new name.
void MoveFile(const std::filesystem::path& from, const std::filesystem::path& to);

}  // namespace io
