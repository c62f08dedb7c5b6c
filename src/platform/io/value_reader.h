#pragma once

#include <functional>
#include <memory>
#include <span>
#include <string_view>
#include <vector>

#include "io/json_converter.h"
#include "io/json_document.h"
#include "types/record.h"

namespace io {

struct ReadOptions {
  // Content is read strictly: members that the record does not have or that are given twice, a null for a
  // plain value or in a list of references, a number that is no member of its enumeration and missing
  // required fields are mistakes. Otherwise the first are ignored, the last one given counts, and null leaves
  // the value empty.
  bool isStrict = true;
  // What the text does not give keeps the value that the record is made with, or is emptied: 0, false, no
  // text.
  bool emptiesMissing = false;
  // Asked in this order; the first that can convert a type does.
  std::vector<std::shared_ptr<const JsonConverter>> converters = {};
  // Fills a reference to something that lives elsewhere; null empties one by itself. The value stays where it
  // is, so the hook may keep the address and fill it later. Without a hook references are mistakes.
  std::function<void(const JsonNode& node, const types::ReferenceType& type, void* value)> readReference = {};
  // Hears of what can be read but is beyond the limits of types/field_limits.h; the reading goes on.
  std::function<void(const JsonNode& node, const std::string& reason)> onFlaw = {};
  // Tells the records of which every reference may be empty.
  bool (*needsNoReferences)(const types::RecordType& type) = nullptr;
};

// Fills described values from the nodes of a document. Colours may be given as "#FF8800". Mistakes are
// TextErrors that name the file, the place and the reason; the value is then half filled, and the caller
// drops it.
class ValueReader {
 public:
  // The document must outlive the reader.
  explicit ValueReader(const JsonDocument& document, ReadOptions options = {});

  void Read(const JsonNode& node, const types::ValueType& type, void* value) const;
  template <class T>
  T Read(const JsonNode& node) const {
    T value{};
    Read(node, types::ValueTypeOf<T>(), &value);
    return value;
  }

  // Fills a record from an object and tells which fields were given, in the order of the text. Members named
  // in `others` are left to the caller.
  std::vector<const types::Field*> ReadFields(const JsonNode& object, const types::RecordType& type,
                                              void* record,
                                              std::span<const std::string_view> others = {}) const;

 private:
  const JsonDocument& document_;
  ReadOptions options_;
};

}  // namespace io
