#pragma once

#include "io/json_document.h"
#include "types/type_token.h"

namespace io {

class JsonWriter;

// Gives a type another form in JSON than its description would. Converters belong to the settings of a call.
class JsonConverter {
 public:
  virtual ~JsonConverter() = default;
  // An optional is another type than the value that it may hold.
  virtual bool CanConvert(types::TypeToken type) const = 0;
  virtual void WriteValue(JsonWriter& writer, const void* value) const = 0;
  virtual void ReadValue(const JsonNode& node, void* value) const = 0;
};

template <class T>
class JsonConverterFor : public JsonConverter {
 public:
  bool CanConvert(types::TypeToken type) const override { return type == types::TypeOf<T>(); }
  // Writes one value.
  virtual void WriteJson(JsonWriter& writer, const T& value) const = 0;
  // Any error that it raises is reported with the node's place.
  virtual T ReadJson(const JsonNode& node) const = 0;

 private:
  void WriteValue(JsonWriter& writer, const void* value) const final {
    WriteJson(writer, *static_cast<const T*>(value));
  }
  void ReadValue(const JsonNode& node, void* value) const final { *static_cast<T*>(value) = ReadJson(node); }
};

}  // namespace io
