#pragma once

#include <memory>
#include <vector>

#include "persistence/bytes/byte_format.h"
#include "types/record.h"

namespace ByteFormatter {

// How the fields of a described record lie in the bytes: one after the other, in the order of its RECORD.
class ByteLayout {
 public:
  // A NotSupportedError for a field of a type that the format does not have.
  explicit ByteLayout(const types::RecordType& type);

  // One field a step.
  std::unique_ptr<ByteSteps> ToByte(const void* record, ByteWriter& writer) const;
  void FromByte(void* record, ByteReader& reader) const;

  struct Codec;

 private:
  class Steps;
  struct Place {
    const types::Field* field;
    const Codec* codec;
  };

  std::vector<Place> places_;
};

// Makes a described record IByteConvertable.
template <class TRecord>
struct AByteRecord {
  std::unique_ptr<ByteSteps> ToByte(ByteWriter& writer) const {
    return Layout().ToByte(static_cast<const TRecord*>(this), writer);
  }
  void FromByte(ByteReader& reader) { Layout().FromByte(static_cast<TRecord*>(this), reader); }

 private:
  static const ByteLayout& Layout() {
    static const ByteLayout layout(types::RecordTypeOf<TRecord>());
    return layout;
  }
};

}  // namespace ByteFormatter
