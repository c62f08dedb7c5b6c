#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "io/json_converter.h"
#include "types/record.h"

namespace io {

// How records become JSON text and come back. Members stand in declaration order under their stored names;
// enumerations are numbers.
struct JsonSettings {
  // Leaves out members that hold nothing.
  bool omitsNulls = false;
  // Leaves out members that hold nothing, 0 or false. One that a record is made with another value for is
  // written.
  bool omitsDefaults = false;
  bool isIndented = false;
  // Reading empties members that the text lacks; otherwise they keep what the record is made with.
  bool emptiesMissing = false;
  std::vector<std::shared_ptr<const JsonConverter>> converters = {};
};

std::string ToJson(const types::ValueType& type, const void* value, const JsonSettings& settings = {});
// Members that the record does not have are ignored. Any mistake is a TextError; the value is then half
// filled.
void FromJson(std::string_view text, const types::ValueType& type, void* value,
              const JsonSettings& settings = {});

template <class T>
std::string ToJson(const T& value, const JsonSettings& settings = {}) {
  return ToJson(types::ValueTypeOf<T>(), &value, settings);
}

template <class T>
T FromJson(std::string_view text, const JsonSettings& settings = {}) {
  T value{};
  FromJson(text, types::ValueTypeOf<T>(), &value, settings);
  return value;
}

}  // namespace io
