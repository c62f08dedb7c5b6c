#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "types/errors.h"

namespace io {

// Where something stands in a text. Both count from 1, the column in bytes.
struct Place {
  int line = 1;
  int column = 1;
};

// A mistake in a text. what() is "scenes/menu.json:12:7: There is no field 'sped' in PatrolVo".
class TextError : public types::FormatError {
 public:
  TextError(const std::string& file, Place place, const std::string& reason);

  Place place() const { return place_; }
  const std::string& reason() const { return reason_; }

 private:
  Place place_;
  std::string reason_;
};

struct JsonMember;

// A value of a JSON text and its place.
struct JsonNode {
  using List = std::vector<JsonNode>;
  using Members = std::vector<JsonMember>;

  Place place;
  // Whole numbers are std::uint64_t only where an std::int64_t cannot hold them.
  std::variant<std::nullptr_t, bool, std::int64_t, std::uint64_t, double, std::string, List, Members> value;

  bool IsNull() const { return Is<std::nullptr_t>(); }
  template <class T>
  bool Is() const {
    return std::holds_alternative<T>(value);
  }
  // Null when the value is of another kind.
  template <class T>
  const T* As() const {
    return std::get_if<T>(&value);
  }
  // The object's member of that name, the last one where there are several; null when there is none.
  const JsonNode* Find(std::string_view name) const;
  // "a text", "an object", for messages.
  const char* KindName() const;
};

struct JsonMember {
  std::string name;
  Place place;
  JsonNode value;
};

// A parsed JSON text. Members stand in the order of the text.
class JsonDocument {
 public:
  // The name only serves messages. Text that is not JSON is a TextError.
  explicit JsonDocument(std::string_view text, std::string name = "JSON");

  const std::string& name() const { return name_; }
  const JsonNode& root() const { return root_; }
  [[noreturn]] void Fail(Place place, const std::string& reason) const {
    throw TextError(name_, place, reason);
  }

 private:
  std::string name_;
  JsonNode root_;
};

}  // namespace io
