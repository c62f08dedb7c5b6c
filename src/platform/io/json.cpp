#include "io/json.h"

#include "io/json_writer.h"
#include "io/value_reader.h"
#include "types/value_map.h"

namespace io {
namespace {

using types::Field;
using types::ValueKind;
using types::ValueType;

// Null for anything but a boxed value.
const types::Value* AsBox(const ValueType& type, const void* value) {
  return type.token() == types::TypeOf<types::Value>() ? static_cast<const types::Value*>(value) : nullptr;
}

bool IsNull(const ValueType& type, const void* value) {
  if (const types::Value* box = AsBox(type, value)) return box->IsEmpty();
  switch (type.kind()) {
    case ValueKind::Optional:
      return !static_cast<const types::OptionalType&>(type).Get(value);
    case ValueKind::Reference:
      return static_cast<const types::ReferenceType&>(type).IsEmpty(value);
    default:
      return false;
  }
}

// Nothing, 0 or false.
bool IsZero(const ValueType& type, const void* value) {
  switch (type.kind()) {
    case ValueKind::Bool:
    case ValueKind::Char:
    case ValueKind::Integer:
    case ValueKind::Enum:
      return static_cast<const types::IntegerType&>(type).Get(value) == 0;
    case ValueKind::Float:
      return static_cast<const types::FloatType&>(type).Get(value) == 0;
    default:
      return IsNull(type, value);
  }
}

class ValueWriter {
 public:
  explicit ValueWriter(const JsonSettings& settings)
      : settings_(settings),
        writer_(settings.isIndented ? JsonWriter::Layout::Indented : JsonWriter::Layout::Compact) {}

  void Write(const ValueType& type, const void* value) {
    for (const auto& converter : settings_.converters) {
      if (converter->CanConvert(type.token())) return converter->WriteValue(writer_, value);
    }
    switch (type.kind()) {
      case ValueKind::Bool:
        writer_.Bool(static_cast<const types::IntegerType&>(type).Get(value) != 0);
        break;
      case ValueKind::Char:
        writer_.Text(type.ToText(value, {}));
        break;
      case ValueKind::Integer:
      case ValueKind::Enum: {
        const auto& integer = static_cast<const types::IntegerType&>(type);
        if (integer.IsUnsigned64())
          writer_.Unsigned(static_cast<std::uint64_t>(integer.Get(value)));
        else
          writer_.Integer(integer.Get(value));
        break;
      }
      case ValueKind::Float: {
        const double number = static_cast<const types::FloatType&>(type).Get(value);
        if (type.size() == sizeof(float))
          writer_.Float(static_cast<float>(number));
        else
          writer_.Double(number);
        break;
      }
      case ValueKind::Text:
        writer_.Text(static_cast<const types::TextType&>(type).Get(value));
        break;
      case ValueKind::Coded:
        writer_.Text(static_cast<const types::CodedType&>(type).Encode(value));
        break;
      case ValueKind::Record:
        if (const types::Value* box = AsBox(type, value))
          WriteBox(*box);
        else if (const auto* map = dynamic_cast<const types::MapType*>(&type))
          WriteMap(map->Map(value));
        else
          WriteRecord(static_cast<const types::RecordType&>(type), value);
        break;
      case ValueKind::List:
        WriteList(static_cast<const types::ListType&>(type), value);
        break;
      case ValueKind::Optional: {
        const auto& optional = static_cast<const types::OptionalType&>(type);
        if (const void* held = optional.Get(value))
          Write(optional.Element(), held);
        else
          writer_.Null();
        break;
      }
      case ValueKind::Reference:
        if (!IsNull(type, value))
          throw types::NotSupportedError("JSON texts hold no references: " + type.token().Name());
        writer_.Null();
        break;
    }
  }

  std::string TakeText() { return writer_.TakeText(); }

 private:
  void WriteRecord(const types::RecordType& type, const void* record) {
    writer_.BeginObject();
    for (const Field& field : type.fields()) {
      const void* value = field.In(record);
      if (field.attributes.Find<types::NotInJson>() || IsOmitted(type, field, value)) continue;
      writer_.Name(field.FileName());
      Write(field.Type(), value);
    }
    writer_.EndObject();
  }

  void WriteBox(const types::Value& box) {
    if (box.IsEmpty())
      writer_.Null();
    else
      Write(*box.Type(), box.Data());
  }

  void WriteMap(const types::ValueMap& map) {
    writer_.BeginObject();
    for (const auto& [key, value] : map) {
      writer_.Name(key);
      WriteBox(value);
    }
    writer_.EndObject();
  }

  void WriteList(const types::ListType& type, const void* list) {
    writer_.BeginList();
    for (std::size_t index = 0; index < type.Size(list); ++index) Write(type.Element(), type.At(list, index));
    writer_.EndList();
  }

  bool IsOmitted(const types::RecordType& record, const Field& field, const void* value) const {
    if (settings_.omitsDefaults) {
      // A reader gives a missing member what the record is made with, which must be the same.
      return IsZero(field.Type(), value) && IsZero(field.Type(), field.In(record.Fresh()));
    }
    return settings_.omitsNulls && IsNull(field.Type(), value);
  }

  const JsonSettings& settings_;
  JsonWriter writer_;
};

}  // namespace

std::string ToJson(const ValueType& type, const void* value, const JsonSettings& settings) {
  ValueWriter writer(settings);
  writer.Write(type, value);
  return writer.TakeText();
}

void FromJson(std::string_view text, const ValueType& type, void* value, const JsonSettings& settings) {
  const JsonDocument document(text);
  ValueReader(
      document,
      {.isStrict = false, .emptiesMissing = settings.emptiesMissing, .converters = settings.converters})
      .Read(document.root(), type, value);
}

}  // namespace io
