#pragma once

#include <initializer_list>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "io/json_document.h"
#include "io/value_reader.h"

namespace engine {

// What a file says of a SelfReadingAsset. Every mistake is an io::TextError with the file and the place.
class AssetText {
 public:
  // Members of the node that are named in `others` belong to the file, not to the asset.
  AssetText(const io::JsonDocument& document, const io::ValueReader& reader, const io::JsonNode& node,
            std::span<const std::string_view> others)
      : document_(document), reader_(reader), node_(node), others_(others) {}

  const io::JsonNode& node() const { return node_; }
  [[noreturn]] void Fail(const io::JsonNode& at, const std::string& reason) const {
    document_.Fail(at.place, reason);
  }

  // As any described value is read, references to other assets included.
  template <class T>
  T Read(const io::JsonNode& node) const {
    return reader_.Read<T>(node);
  }
  // A record from an object whose `parts` are left to the caller.
  template <class T>
  T ReadRecord(const io::JsonNode& object, std::initializer_list<std::string_view> parts) const {
    T record;
    ReadFields(object, types::TypeOf<T>(), &types::RecordTypeOf<T>(), &record, parts);
    return record;
  }
  // The same for a class that may have no fields at all.
  void ReadFields(const io::JsonNode& object, types::TypeToken type, const types::RecordType* fields,
                  void* record, std::initializer_list<std::string_view> parts) const;

  // An object's members; no two may share a name.
  std::vector<const io::JsonMember*> Members(const io::JsonNode& object) const;
  // The items of an object's list; none when it is left out.
  std::span<const io::JsonNode> List(const io::JsonNode& object, std::string_view name) const;

 private:
  const io::JsonDocument& document_;
  const io::ValueReader& reader_;
  const io::JsonNode& node_;
  std::span<const std::string_view> others_;
};

}  // namespace engine
