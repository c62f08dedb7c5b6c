#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace io {

// Builds a JSON text piece by piece; separators and indentation come by themselves.
class JsonWriter {
 public:
  enum class Layout { Compact, Indented };

  explicit JsonWriter(Layout layout = Layout::Compact) : layout_(layout) {}

  JsonWriter& BeginObject();
  JsonWriter& EndObject();
  JsonWriter& BeginList();
  JsonWriter& EndList();
  // Comes before each value of an object.
  JsonWriter& Name(std::string_view name);
  JsonWriter& Null();
  JsonWriter& Bool(bool value);
  JsonWriter& Integer(std::int64_t number);
  JsonWriter& Unsigned(std::uint64_t number);
  // The shortest digits that read back as the same number. JSON has no infinite numbers and no NaN: these
  // become texts, which ValueReader takes back.
  JsonWriter& Float(float number);
  JsonWriter& Double(double number);
  JsonWriter& Text(std::string_view text);

  const std::string& text() const { return text_; }
  std::string TakeText() { return std::move(text_); }

 private:
  void Begin(char bracket);
  void End(char bracket);
  void BeforeValue();
  void NewLine();

  Layout layout_;
  std::string text_;
  int depth_ = 0;
  bool isFirst_ = true;
  bool afterName_ = false;
};

}  // namespace io
