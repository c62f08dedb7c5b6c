#include "io/encoding.h"

#include <zlib.h>

#include <array>
#include <limits>
#include <memory>

#include "io/files.h"

namespace io {
namespace {

constexpr int GZipFormat = 15 + 16;  // the largest window, with the format's own header and check sum

constexpr std::string_view Base64Digits = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

constexpr auto Base64Values = [] {
  std::array<std::int8_t, 256> values;
  values.fill(-1);
  for (std::size_t value = 0; value < Base64Digits.size(); ++value) {
    values[static_cast<unsigned char>(Base64Digits[value])] = static_cast<std::int8_t>(value);
  }
  return values;
}();

}  // namespace

std::int64_t CompressGZip(std::span<const std::byte> data, std::span<std::byte> buffer) {
  constexpr std::size_t most = std::numeric_limits<uInt>::max();
  if (data.size() > most) throw IoError("Too much data to compress at once");
  z_stream stream{};
  if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, GZipFormat, 8, Z_DEFAULT_STRATEGY) != Z_OK) {
    throw IoError("Cannot start to compress");
  }
  const std::unique_ptr<z_stream, decltype(&deflateEnd)> ending(&stream, &deflateEnd);
  stream.next_in = reinterpret_cast<Bytef*>(const_cast<std::byte*>(data.data()));
  stream.avail_in = static_cast<uInt>(data.size());
  stream.next_out = reinterpret_cast<Bytef*>(buffer.data());
  stream.avail_out = static_cast<uInt>(std::min(buffer.size(), most));
  if (deflate(&stream, Z_FINISH) != Z_STREAM_END) {
    throw IoError("The buffer is too small for the compressed data");
  }
  return static_cast<std::int64_t>(stream.total_out);
}

std::vector<std::byte> DecompressGZipFile(const std::filesystem::path& file) {
  const auto fail = [&file] { throw IoError("\"" + file.string() + "\" is no whole GZip file"); };
  const std::vector<std::byte> compressed = ReadBytes(file);
  z_stream stream{};
  if (inflateInit2(&stream, GZipFormat) != Z_OK) throw IoError("Cannot start to decompress");
  const std::unique_ptr<z_stream, decltype(&inflateEnd)> ending(&stream, &inflateEnd);
  stream.next_in = reinterpret_cast<Bytef*>(const_cast<std::byte*>(compressed.data()));
  stream.avail_in = static_cast<uInt>(compressed.size());
  std::vector<std::byte> content;
  for (int status = Z_OK; status != Z_STREAM_END || stream.avail_in > 0;) {
    if (status == Z_STREAM_END) inflateReset(&stream);  // a file may consist of several parts
    constexpr std::size_t step = 64 * 1024;
    const std::size_t filled = content.size();
    content.resize(filled + step);
    stream.next_out = reinterpret_cast<Bytef*>(content.data() + filled);
    stream.avail_out = step;
    status = inflate(&stream, Z_NO_FLUSH);
    if (status != Z_OK && status != Z_STREAM_END) fail();
    content.resize(filled + step - stream.avail_out);
  }
  return content;
}

std::string EncodeBase64(std::string_view bytes) {
  std::string text;
  text.reserve((bytes.size() + 2) / 3 * 4);
  for (std::size_t at = 0; at < bytes.size(); at += 3) {
    const std::string_view group = bytes.substr(at, 3);
    std::uint32_t bits = 0;
    for (std::size_t index = 0; index < 3; ++index) {
      bits = bits << 8 | (index < group.size() ? static_cast<unsigned char>(group[index]) : 0);
    }
    for (std::size_t digit = 0; digit < 4; ++digit) {
      text += digit <= group.size() ? Base64Digits[bits >> (18 - 6 * digit) & 63] : '=';
    }
  }
  return text;
}

std::string DecodeBase64(std::string_view text) {
  const auto fail = [] { throw types::FormatError("The text is no valid Base64."); };
  if (text.size() % 4 != 0) fail();
  std::string bytes;
  bytes.reserve(text.size() / 4 * 3);
  for (std::size_t at = 0; at < text.size(); at += 4) {
    std::string_view group = text.substr(at, 4);
    if (at + 4 == text.size()) {
      for (int padding = 0; padding < 2 && group.ends_with('='); ++padding) group.remove_suffix(1);
    }
    std::uint32_t bits = 0;
    for (const char digit : group) {
      const int value = Base64Values[static_cast<unsigned char>(digit)];
      if (value < 0) fail();
      bits = bits << 6 | static_cast<std::uint32_t>(value);
    }
    bits <<= 6 * (4 - group.size());
    for (std::size_t index = 0; index + 1 < group.size(); ++index) {
      bytes += static_cast<char>(bits >> (16 - 8 * index) & 255);
    }
  }
  return bytes;
}

}  // namespace io
