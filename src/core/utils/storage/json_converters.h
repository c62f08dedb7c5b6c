#pragma once

#include <optional>

#include "core/values/construction_place.h"
#include "io/json_converter.h"
#include "types/maths.h"
#include "types/value_type.h"

namespace MvUtils::Json {

// Writes a record of floats or ints as one text of its components: "1|0.5|-2".
class ComponentsJsonConverter : public io::JsonConverter {
 public:
  bool CanConvert(types::TypeToken type) const override { return type == type_.token(); }
  void WriteValue(io::JsonWriter& writer, const void* value) const override;
  // A FormatError for any other text; components beyond those of the type are ignored.
  void ReadValue(const io::JsonNode& node, void* value) const override;

 protected:
  // The type of such a record, or of an optional one.
  explicit ComponentsJsonConverter(const types::ValueType& type) : type_(type) {}

 private:
  const types::ValueType& type_;
};

template <class T>
class ComponentsJsonConverterFor final : public ComponentsJsonConverter {
 public:
  ComponentsJsonConverterFor() : ComponentsJsonConverter(types::ValueTypeOf<T>()) {}
};

using Vector2JsonConverter = ComponentsJsonConverterFor<types::Vector2>;
using Vector3JsonConverter = ComponentsJsonConverterFor<types::Vector3>;
using QuaternionJsonConverter = ComponentsJsonConverterFor<types::Quaternion>;
using NullableVector2JsonConverter = ComponentsJsonConverterFor<std::optional<types::Vector2>>;
using NullableVector3JsonConverter = ComponentsJsonConverterFor<std::optional<types::Vector3>>;
using NullableQuaternionJsonConverter = ComponentsJsonConverterFor<std::optional<types::Quaternion>>;
using ConstructionPlaceJsonConverter = ComponentsJsonConverterFor<Db::Constructions::ConstructionPlace>;
using NullableConstructionPlaceJsonConverter =
    ComponentsJsonConverterFor<std::optional<Db::Constructions::ConstructionPlace>>;

}  // namespace MvUtils::Json

namespace Core::Utils {

// "#RRGGBBAA" in capitals. Reads every form that the engine knows; a FormatError for a text that is no
// colour.
class ColorJsonConverter final : public io::JsonConverterFor<types::Color> {
 public:
  void WriteJson(io::JsonWriter& writer, const types::Color& color) const override;
  types::Color ReadJson(const io::JsonNode& node) const override;
};

}  // namespace Core::Utils
