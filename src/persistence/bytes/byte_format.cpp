/*
 * Moves values in and out of a byte array through one advancing position. Wider reads are built
 * from ReadByte, so its range check covers them all, and the writes first make room through
 * WriteCheckForSpace. Reader and writer have to agree on the order and width of each value, since
 * nothing in the bytes would reveal a mismatch.
 */
#include "persistence/bytes/byte_format.h"

#include <fmt/format.h>

#include <bit>
#include <cmath>

namespace ByteFormatter {

std::uint8_t ByteBuffer::ReadByte() {
  // Tested before the position moves, so a failed read leaves it where it was.
  if (position_ >= buffer_.size()) {
    throw types::ArgumentOutOfRangeError("position", std::to_string(position_),
                                         fmt::format("NetworkReader:ReadByte out of range:{}", ToString()));
  }
  return static_cast<std::uint8_t>(buffer_[position_++]);
}

void ByteBuffer::WriteByte(std::uint8_t value) {
  // Has to come before the store, because the indexing itself checks nothing.
  WriteCheckForSpace(1);
  buffer_[position_++] = std::byte{value};
}

void ByteBuffer::WriteByte2(std::uint8_t first, std::uint8_t second) {
  WriteCheckForSpace(2);
  for (const std::uint8_t value : {first, second}) buffer_[position_++] = std::byte{value};
}

void ByteBuffer::WriteByte4(std::uint8_t first, std::uint8_t second, std::uint8_t third,
                            std::uint8_t fourth) {
  WriteCheckForSpace(4);
  for (const std::uint8_t value : {first, second, third, fourth}) buffer_[position_++] = std::byte{value};
}

void ByteBuffer::WriteCheckForSpace(std::size_t count) {
  constexpr float Growth = 1.5f;
  // Strictly less, so an exact fit grows too: with 4 bytes, position 3 and one more to write, 4 <
  // 4 fails and the length becomes 6.
  if (position_ + count < buffer_.size()) return;
  std::size_t length = buffer_.size();
  // Zero times the growth stays zero, and the loop below would not end.
  if (length == 0) throw types::InvalidOperationError("An empty array cannot grow");
  // Rounding up keeps small arrays growing: 1 becomes 2, then 3, then 5, where rounding down would
  // stay at 1.
  while (position_ + count >= length)
    length = static_cast<std::size_t>(std::ceil(static_cast<float>(length) * Growth));
  buffer_.resize(length);
}

Bytes ByteBuffer::AsArraySegment() const {
  return {buffer_.begin(), buffer_.begin() + static_cast<std::ptrdiff_t>(position_)};
}

std::string ByteBuffer::ToString() const {
  return fmt::format("NetBuf sz:{0} pos:{1}", buffer_.size(), position_);
}

std::uint16_t ByteReader::ReadUInt16() {
  // Read in a statement of its own, because the operands of | have no fixed order. The bytes 34 12
  // (hex) give 0x1234.
  const std::uint8_t low = ReadByte();
  return static_cast<std::uint16_t>(low | ReadByte() << 8);
}

std::uint32_t ByteReader::ReadUInt32() {
  const std::uint16_t low = ReadUInt16();
  // Widened before the shift, so that the upper half has room: 0x5678 and then 0x1234 give
  // 0x12345678.
  return low | std::uint32_t{ReadUInt16()} << 16;
}

float ByteReader::ReadSingle() { return std::bit_cast<float>(ReadUInt32()); }

std::optional<std::int32_t> ByteReader::ReadInt32Nullable() {
  // A flag other than 1 counts as absent, and no bytes of a value are then consumed.
  if (!ReadBoolean()) return std::nullopt;
  return ReadInt32();
}

std::optional<float> ByteReader::ReadSingleNullable() {
  if (!ReadBoolean()) return std::nullopt;
  return ReadSingle();
}

// What stands in braces is evaluated in its order.

std::optional<types::Vector3> ByteReader::ReadVector3Nullable() {
  if (!ReadBoolean()) return std::nullopt;
  return types::Vector3{ReadSingle(), ReadSingle(), ReadSingle()};
}

std::optional<types::Quaternion> ByteReader::ReadQuaternionNullable() {
  if (!ReadBoolean()) return std::nullopt;
  return types::Quaternion{ReadSingle(), ReadSingle(), ReadSingle(), ReadSingle()};
}

ByteWriter::ByteWriter(Bytes startArray) : buffer_(std::move(startArray)) {
  // Asks the buffer, since the argument has already been moved from. At position 0 what remains is
  // the whole size.
  if (buffer_.Remaining() == 0) throw types::ArgumentError("A writer's start array must not be empty");
}

void ByteWriter::Write(std::uint16_t value) { buffer_.WriteByte2(value & 0xFF, value >> 8); }

void ByteWriter::Write(std::uint32_t value) {
  // Shifts bind tighter than &, so each argument is one byte: 0x12345678 goes out as 78 56 34 12.
  buffer_.WriteByte4(value & 0xFF, value >> 8 & 0xFF, value >> 16 & 0xFF, value >> 24);
}

void ByteWriter::Write(float value) { Write(std::bit_cast<std::uint32_t>(value)); }

void ByteWriter::Write(const types::Vector3& value) {
  for (const float component : {value.x, value.y, value.z}) Write(component);
}

void ByteWriter::Write(const types::Quaternion& value) {
  for (const float component : {value.x, value.y, value.z, value.w}) Write(component);
}

}  // namespace ByteFormatter
