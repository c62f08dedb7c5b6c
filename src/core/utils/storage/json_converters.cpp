/*
 * Converts engine values to and from single JSON texts. The components converter walks the fields
 * that the type description lists, so one pair of methods serves every record type it is made for,
 * wrapped in an optional or not. The colour converter uses hexadecimal text instead. Both read
 * through TextIn, which refuses a node that is not a text.
 */
#include "core/utils/storage/json_converters.h"

#include <fmt/format.h>

#include <string>

#include "io/json_writer.h"
#include "types/numbers.h"
#include "types/record.h"
#include "types/text.h"

namespace {

const std::string& TextIn(const io::JsonNode& node) {
  const std::string* text = node.As<std::string>();
  if (!text) throw types::FormatError("This must be a text");
  return *text;
}

}  // namespace

namespace MvUtils::Json {

void ComponentsJsonConverter::WriteValue(io::JsonWriter& writer, const void* value) const {
  const types::ValueType* type = &type_;
  // An optional is unwrapped first: an empty one becomes JSON null, a full one is written just
  // like the plain record.
  if (const auto* optional = dynamic_cast<const types::OptionalType*>(type)) {
    value = optional->Get(value);
    if (!value) {
      writer.Null();
      return;
    }
    type = &optional->Element();
  }
  std::string text;
  for (const types::Field& field : dynamic_cast<const types::RecordType&>(*type).fields()) {
    if (!text.empty()) text += '|';
    text += field.Type().ToText(field.In(value), {});
  }
  writer.Text(text);
}

void ComponentsJsonConverter::ReadValue(const io::JsonNode& node, void* value) const {
  const types::ValueType* type = &type_;
  if (const auto* optional = dynamic_cast<const types::OptionalType*>(type)) {
    // Emptied first, so that null leaves no old value behind. Emplace then makes the record whose
    // fields are filled below.
    optional->Reset(value);
    if (node.IsNull()) return;
    value = optional->Emplace(value);
    type = &optional->Element();
  }
  const auto& fields = dynamic_cast<const types::RecordType&>(*type).fields();
  const auto parts = types::Split(TextIn(node), '|');
  // Checked before the loop, which indexes parts by field: "1|2" for a record of three fields is
  // refused here.
  if (parts.size() < fields.size()) {
    throw types::FormatError(
        fmt::format("{} needs {} numbers with | between them", type->token().Name(), fields.size()));
  }
  for (std::size_t i = 0; i < fields.size(); ++i) {
    void* const component = fields[i].In(value);
    // Fields are matched by position, so reordering a record's fields changes the meaning of texts
    // already stored.
    if (const auto* integer = dynamic_cast<const types::IntegerType*>(&fields[i].Type()))
      integer->Set(component, types::ParseInt(parts[i]));
    else
      dynamic_cast<const types::FloatType&>(fields[i].Type()).Set(component, types::ParseFloat(parts[i]));
  }
}

}  // namespace MvUtils::Json

namespace Core::Utils {

void ColorJsonConverter::WriteJson(io::JsonWriter& writer, const types::Color& color) const {
  // Clamped after rounding, so that each channel fits two digits: 0.2 gives 51, written 33, and
  // 1.5 gives FF.
  const auto byte = [](float channel) { return types::Clamp(types::RoundToInt(channel * 255), 0, 255); };
  writer.Text(
      fmt::format("#{:02X}{:02X}{:02X}{:02X}", byte(color.r), byte(color.g), byte(color.b), byte(color.a)));
}

types::Color ColorJsonConverter::ReadJson(const io::JsonNode& node) const {
  const std::string& text = TextIn(node);
  const auto color = types::Color::FromHtml(text);
  if (!color) throw types::FormatError("'" + text + "' is no colour");
  return *color;
}

}  // namespace Core::Utils
