#pragma once

#include <cstddef>
#include <cstdint>
#include <filesystem>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace io {

// Compresses to the GZip format and tells how many bytes of the buffer that took. An IoError when it is too
// small.
std::int64_t CompressGZip(std::span<const std::byte> data, std::span<std::byte> buffer);
// The decompressed content of a GZip file; an IoError when the file cannot be read or is none.
std::vector<std::byte> DecompressGZipFile(const std::filesystem::path& file);

// The standard alphabet, padded, without line breaks.
std::string EncodeBase64(std::string_view bytes);
// A text that is not in that form is a FormatError.
std::string DecodeBase64(std::string_view text);

}  // namespace io
