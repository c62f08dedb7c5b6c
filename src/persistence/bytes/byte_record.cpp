/*
 * Turns the description of a record into a list of fields, each paired with a codec that reads and
 * writes its type. The list is made once, in the constructor, and then serves both directions, so
 * saving and loading follow the same order. Writing hands out steps that do one field each, while
 * reading fills the whole record in one call.
 */
#include "persistence/byte_record.h"

#include <algorithm>
#include <functional>

#include "persistence/bytes/game_values.h"

namespace ByteFormatter {

// Works on untyped pointers, so a value must really be of the type named here.
struct ByteLayout::Codec {
  types::TypeToken type;
  void (*read)(ByteReader& reader, void* value);
  void (*write)(ByteWriter& writer, const void* value);
};

namespace {

// For the type that a method of the reader gives, or one of its extensions.
template <auto read>
ByteLayout::Codec CodecOf() {
  using T = std::invoke_result_t<decltype(read), ByteReader&>;
  return {types::TypeOf<T>(),
          [](ByteReader& reader, void* value) { *static_cast<T*>(value) = std::invoke(read, reader); },
          [](ByteWriter& writer, const void* value) {
            // A type read by a member of ByteReader is written by a member of ByteWriter; one read
            // by a free function needs a free Write beside it.
            if constexpr (std::is_member_function_pointer_v<decltype(read)>)
              writer.Write(*static_cast<const T*>(value));
            else
              Write(writer, *static_cast<const T*>(value));
          }};
}

const ByteLayout::Codec& CodecFor(types::TypeToken type) {
  // Built at the first call and kept until the program ends, so layouts can hold pointers into it.
  // A new field type needs an entry here.
  static const ByteLayout::Codec codecs[] = {
      CodecOf<&ByteReader::ReadBoolean>(),
      CodecOf<&ByteReader::ReadInt32>(),
      CodecOf<&ByteReader::ReadInt32Nullable>(),
      CodecOf<&ByteReader::ReadSingleNullable>(),
      CodecOf<&ByteReader::ReadVector3Nullable>(),
      CodecOf<&ByteReader::ReadQuaternionNullable>(),
      CodecOf<&ReadNullableUid>(),
      CodecOf<&ReadContainerIDNullable>(),
      CodecOf<&ReadDropContainerTypeNullable>(),
      CodecOf<&ReadObjectTypeNullable>(),
  };
  const auto* const found = std::ranges::find(codecs, type, &ByteLayout::Codec::type);
  // Raised while the layout is being made, before a byte is read or written.
  if (found == std::end(codecs)) throw types::NotSupportedError(type.Name() + " cannot be saved");
  return *found;
}

}  // namespace

// Points into the layout's places and at the record and the writer, so all three must outlive it.
// It never sets a current step, so Current() stays null.
class ByteLayout::Steps final : public ByteSteps {
 public:
  Steps(const std::vector<Place>& places, const void* record, ByteWriter& writer)
      : next_(places.begin()), end_(places.end()), record_(record), writer_(writer) {}

  bool MoveNext() override {
    if (next_ == end_) return false;
    next_->codec->write(writer_, next_->field->In(record_));
    ++next_;
    return true;
  }

 private:
  std::vector<Place>::const_iterator next_, end_;
  const void* record_;
  ByteWriter& writer_;
};

ByteLayout::ByteLayout(const types::RecordType& type) {
  // Keeps the address of each field, so the description has to outlive the layout.
  for (const types::Field& field : type.fields())
    places_.push_back({&field, &CodecFor(field.Type().token())});
}

std::unique_ptr<ByteSteps> ByteLayout::ToByte(const void* record, ByteWriter& writer) const {
  return std::make_unique<Steps>(places_, record, writer);
}

void ByteLayout::FromByte(void* record, ByteReader& reader) const {
  // Nothing in the bytes names a field, so reordering a RECORD changes what older bytes mean. If
  // they end early, the fields read so far keep their new values.
  for (const Place& place : places_) place.codec->read(reader, place.field->In(record));
}

}  // namespace ByteFormatter
