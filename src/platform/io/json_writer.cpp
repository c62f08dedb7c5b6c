/*
 * Appends JSON to a single string, call by call. Each value method first runs BeforeValue, which
 * adds the comma and line break that the position needs, while Begin and End keep the depth and
 * note whether a container is still empty. Name writes its text like a value and then sets a flag,
 * so that the next value follows the colon directly. Begin and End calls must pair up.
 */
#include "io/json_writer.h"

#include <fmt/format.h>

#include <cmath>
#include <nlohmann/json.hpp>

#include "types/text.h"

namespace io {
namespace {

template <class N>
void AppendNumber(std::string& text, N number) {
  if (!std::isfinite(number)) {
    text += '"' + types::NumberText(number) + '"';
    return;
  }
  // Only the digits added now are searched, since earlier text may hold a point or an "e". 5
  // becomes 5.0, while 1e+20 stays as it is.
  const std::size_t start = text.size();
  fmt::format_to(std::back_inserter(text), "{}", number);
  // Readers tell whole numbers from others by the point.
  if (text.find_first_of(".e", start) == std::string::npos) text += ".0";
}

}  // namespace

JsonWriter& JsonWriter::BeginObject() {
  Begin('{');
  return *this;
}
JsonWriter& JsonWriter::EndObject() {
  End('}');
  return *this;
}
JsonWriter& JsonWriter::BeginList() {
  Begin('[');
  return *this;
}
JsonWriter& JsonWriter::EndList() {
  End(']');
  return *this;
}

JsonWriter& JsonWriter::Name(std::string_view name) {
  Text(name);
  text_ += layout_ == Layout::Indented ? ": " : ":";
  // Set after Text, whose own BeforeValue would clear it again.
  afterName_ = true;
  return *this;
}

JsonWriter& JsonWriter::Null() {
  BeforeValue();
  text_ += "null";
  return *this;
}
JsonWriter& JsonWriter::Bool(bool value) {
  BeforeValue();
  text_ += value ? "true" : "false";
  return *this;
}
JsonWriter& JsonWriter::Integer(std::int64_t number) {
  BeforeValue();
  fmt::format_to(std::back_inserter(text_), "{}", number);
  return *this;
}
JsonWriter& JsonWriter::Unsigned(std::uint64_t number) {
  BeforeValue();
  fmt::format_to(std::back_inserter(text_), "{}", number);
  return *this;
}
JsonWriter& JsonWriter::Float(float number) {
  BeforeValue();
  AppendNumber(text_, number);
  return *this;
}
JsonWriter& JsonWriter::Double(double number) {
  BeforeValue();
  AppendNumber(text_, number);
  return *this;
}

JsonWriter& JsonWriter::Text(std::string_view text) {
  BeforeValue();
  // Printable ASCII without quotes and backslashes needs no escaping and is copied as it is.
  const bool isPlain = std::ranges::all_of(
      text, [](char letter) { return letter >= ' ' && letter <= '~' && letter != '"' && letter != '\\'; });
  if (isPlain) {
    text_.append(1, '"').append(text).append(1, '"');
  } else {  // bytes that are no UTF-8 become replacement characters, so that the text stays readable
    text_ += nlohmann::json(text).dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
  }
  return *this;
}

void JsonWriter::Begin(char bracket) {
  BeforeValue();
  text_ += bracket;
  ++depth_;
  isFirst_ = true;
}

void JsonWriter::End(char bracket) {
  // The depth drops first so that the bracket lines up with the line that opened it. An empty
  // container gets no line break and stays {}.
  --depth_;
  if (!isFirst_) NewLine();
  text_ += bracket;
  // The container just closed is an element of its parent, so the parent is no longer empty. That
  // is why one flag serves all levels.
  isFirst_ = false;
}

void JsonWriter::BeforeValue() {
  if (std::exchange(afterName_, false) || depth_ == 0) return;
  if (!std::exchange(isFirst_, false)) text_ += ',';
  NewLine();
}

void JsonWriter::NewLine() {
  if (layout_ == Layout::Indented) text_.append(1, '\n').append(2 * static_cast<std::size_t>(depth_), ' ');
}

}  // namespace io
