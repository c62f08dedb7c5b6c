#pragma once

#include <concepts>
#include <cstddef>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "types/errors.h"
#include "types/maths.h"

// The bytes of a saved game: values one after the other, least significant byte first, with no header, tag or
// checksum. A value that may be absent has a bool before it, a list its count.
namespace ByteFormatter {

using Bytes = std::vector<std::byte>;

class ByteBuffer {
 public:
  explicit ByteBuffer(Bytes buffer) : buffer_(std::move(buffer)) {}

  // An ArgumentOutOfRangeError at the end.
  std::uint8_t ReadByte();
  void WriteByte(std::uint8_t value);
  void WriteByte2(std::uint8_t first, std::uint8_t second);
  void WriteByte4(std::uint8_t first, std::uint8_t second, std::uint8_t third, std::uint8_t fourth);
  // Grows by halves until a byte is to spare after so many more.
  void WriteCheckForSpace(std::size_t count);

  // The bytes before the position.
  Bytes AsArraySegment() const;
  std::size_t Remaining() const { return buffer_.size() - position_; }
  std::string ToString() const;

 private:
  Bytes buffer_;
  std::size_t position_ = 0;
};

// Writes a record or a list a little at a time, so that whoever drives it can pause between any two fields.
// There is no way back to its start.
class ByteSteps {
 public:
  virtual ~ByteSteps() = default;
  // Does one step; false when none was left.
  virtual bool MoveNext() = 0;
  // What that step has handed out, to be run to its end before the next; null after a plain field.
  ByteSteps* Current() const { return current_.get(); }

 protected:
  std::unique_ptr<ByteSteps> current_;
};

// Runs the steps and all that they hand out, depth first, for as long as goesOn() says so after each.
template <class GoesOn>
bool RunSteps(ByteSteps& steps, const GoesOn& goesOn) {
  while (steps.MoveNext()) {
    if (!goesOn() || (steps.Current() && !RunSteps(*steps.Current(), goesOn))) return false;
  }
  return true;
}

class ByteReader;
class ByteWriter;

// A saved record. It and the writer must outlive its steps.
template <class T>
concept IByteConvertable = requires(T record, ByteWriter& writer, ByteReader& reader) {
  { record.ToByte(writer) } -> std::same_as<std::unique_ptr<ByteSteps>>;
  record.FromByte(reader);
};

// Each read raises an ArgumentOutOfRangeError when the bytes end early.
class ByteReader {
 public:
  explicit ByteReader(Bytes bytes) : buffer_(std::move(bytes)) {}

  std::uint8_t ReadByte() { return buffer_.ReadByte(); }
  std::uint16_t ReadUInt16();
  std::int32_t ReadInt32() { return static_cast<std::int32_t>(ReadUInt32()); }
  std::uint32_t ReadUInt32();
  float ReadSingle();
  // True for 1 alone.
  bool ReadBoolean() { return ReadByte() == 1; }

  std::optional<std::int32_t> ReadInt32Nullable();
  std::optional<float> ReadSingleNullable();
  std::optional<types::Vector3> ReadVector3Nullable();
  std::optional<types::Quaternion> ReadQuaternionNullable();

  template <IByteConvertable T>
  T Read() {
    T record;
    record.FromByte(*this);
    return record;
  }
  // A FormatError for a count below 0.
  template <IByteConvertable T>
  std::vector<T> ReadList() {
    const std::int32_t count = ReadInt32();
    if (count < 0) throw types::FormatError("A list cannot have " + std::to_string(count) + " records");
    std::vector<T> list;
    Append(list, count);
    return list;
  }
  // Reads so many records; none for a count below 0.
  template <IByteConvertable T>
  void Append(std::vector<T>& list, std::int32_t count) {
    // The count may be garbled, and every record takes a byte or more.
    if (count > 0 && static_cast<std::size_t>(count) <= buffer_.Remaining())
      list.reserve(list.size() + count);
    for (std::int32_t read = 0; read < count; ++read) list.emplace_back().FromByte(*this);
  }

  std::string ToString() const { return buffer_.ToString(); }

 private:
  ByteBuffer buffer_;
};

class ByteWriter {
 public:
  // An ArgumentError when the array is empty: it could never grow.
  explicit ByteWriter(Bytes startArray);

  // What was written.
  Bytes ToArray() const { return buffer_.AsArraySegment(); }

  void Write(std::uint8_t value) { buffer_.WriteByte(value); }
  void Write(std::uint16_t value);
  void Write(std::int32_t value) { Write(static_cast<std::uint32_t>(value)); }
  void Write(std::uint32_t value);
  void Write(float value);
  void Write(bool value) { buffer_.WriteByte(value); }
  void Write(const types::Vector3& value);
  void Write(const types::Quaternion& value);
  template <class T>
  void Write(const std::optional<T>& value) {
    Write(value.has_value());
    if (value) Write(*value);
  }

  // These two write nothing before their steps are run.
  template <IByteConvertable T>
  [[nodiscard]] std::unique_ptr<ByteSteps> Write(const T& record) {
    return record.ToByte(*this);
  }
  template <IByteConvertable T>
  [[nodiscard]] std::unique_ptr<ByteSteps> Write(const std::vector<T>& list) {
    return std::make_unique<ListSteps<T>>(*this, list);
  }

  std::string ToString() const { return buffer_.ToString(); }

 private:
  template <class T>
  class ListSteps final : public ByteSteps {
   public:
    ListSteps(ByteWriter& writer, const std::vector<T>& list) : writer_(writer), list_(list) {}

    bool MoveNext() override {
      if (!std::exchange(hasBegun_, true)) writer_.Write(static_cast<std::int32_t>(list_.size()));
      if (next_ == list_.size()) return false;
      current_ = list_[next_++].ToByte(writer_);
      return true;
    }

   private:
    ByteWriter& writer_;
    const std::vector<T>& list_;
    std::size_t next_ = 0;
    bool hasBegun_ = false;
  };

  ByteBuffer buffer_;
};

}  // namespace ByteFormatter
