/*
 * Fills values, described at run time by a ValueType, from the nodes of a JSON document.
 * ValueReader makes a Reading for each call; its Read asks the converters first, then deals with
 * null, then branches on the kind and calls itself again for fields, items and the content of
 * optionals. Strict reading refuses much that lenient reading ignores or empties. Mistakes in form
 * are thrown as TextError at the node's place, whereas broken limits go to the onFlaw callback and
 * are checked only if there is one. Values are written in place, so an error leaves what was read
 * before it.
 */
#include "io/value_reader.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <unordered_map>

#include "types/field_limits.h"
#include "types/maths.h"
#include "types/text.h"
#include "types/value_map.h"

namespace io {
namespace {

using types::Field;
using types::ValueKind;
using types::ValueType;

// What a description names where a message must say what was expected.
const char* Expected(const ValueType& type) {
  switch (type.kind()) {
    case ValueKind::Bool:
      return "true or false";
    case ValueKind::Char:
      return "a text of one character";
    case ValueKind::Integer:
      return "a whole number";
    case ValueKind::Float:
      return "a number";
    case ValueKind::Text:
    case ValueKind::Coded:
      return "a text";
    case ValueKind::Enum:
      return "a name or a whole number";
    case ValueKind::Record:
      return "an object";
    case ValueKind::List:
      return "a list";
    // Read passes an optional on to its element and a reference to the callback, so Refuse is not
    // called with these two.
    case ValueKind::Optional:
    case ValueKind::Reference:
      break;
  }
  return "another value";
}

// Boxes and maps come under the record kind but are handled as a whole, so this test and the one
// for MapType stand before any walk over the fields.
bool IsBox(const ValueType& type) { return type.token() == types::TypeOf<types::Value>(); }

// A record is emptied field by field, down through nested records, because constructing it anew
// would bring back the values that its fields are made with. Anything else is destroyed and
// constructed again in the same place.
void Empty(const ValueType& type, void* value) {
  if (type.kind() == ValueKind::Record && !IsBox(type) && !dynamic_cast<const types::MapType*>(&type)) {
    for (const Field& field : static_cast<const types::RecordType&>(type).fields()) {
      Empty(field.Type(), field.In(value));
    }
    return;
  }
  type.Destroy(value);
  type.Construct(value);
}

// Declared ahead because MapOf and Box call each other for nested objects.
types::Value Box(const JsonNode& node);

// Of members with one name the last one counts, at the place of the first.
types::ValueMap MapOf(const JsonNode::Members& members) {
  // The first walk leaves the last node under each name. The second takes a name out when it first
  // meets it, so later twins find nothing: {"a":1,"b":2,"a":3} gives a = 3, then b = 2. The keys
  // are views of names in the document.
  std::unordered_map<std::string_view, const JsonNode*> latest;
  for (const JsonMember& member : members) latest[member.name] = &member.value;
  std::vector<types::ValueMap::Entry> entries;
  entries.reserve(latest.size());
  for (const JsonMember& member : members) {
    if (const auto found = latest.extract(member.name))
      entries.emplace_back(member.name, Box(*found.mapped()));
  }
  return types::ValueMap::OfDistinct(std::move(entries));
}

// With no description to follow, the JSON itself decides the type: null gives an empty value, an
// object a ValueMap, a list a vector of boxed values, and a number keeps the type that the
// parser's builder chose for it.
types::Value Box(const JsonNode& node) {
  struct Boxing {
    types::Value operator()(std::nullptr_t) const { return {}; }
    types::Value operator()(const JsonNode::Members& members) const { return MapOf(members); }
    types::Value operator()(const JsonNode::List& items) const {
      std::vector<types::Value> list;
      for (const JsonNode& item : items) list.push_back(Box(item));
      return types::Value(types::ValueTypeOf<decltype(list)>(), &list);
    }
    types::Value operator()(const std::string& text) const { return text; }
    types::Value operator()(bool value) const { return value; }
    types::Value operator()(std::int64_t number) const { return number; }
    types::Value operator()(std::uint64_t number) const { return number; }
    types::Value operator()(double number) const { return number; }
  };
  return std::visit(Boxing{}, node.value);
}

// Nothing for a value that is no number.
std::optional<double> NumberIn(const ValueType& type, const void* value) {
  if (type.kind() == ValueKind::Float) return static_cast<const types::FloatType&>(type).Get(value);
  if (type.kind() != ValueKind::Integer) return {};
  return static_cast<double>(static_cast<const types::IntegerType&>(type).Get(value));
}

// Goes by the stored name of an integer field, wherever the word stands in it: "maxCount" and
// "discount" match, "COUNT" does not.
bool IsCount(const Field& field) {
  const std::string_view name = field.FileName();
  return field.Type().kind() == ValueKind::Integer &&
         std::ranges::any_of(std::array{"count", "Count", "amount", "Amount"},
                             [&](const char* word) { return name.find(word) != std::string_view::npos; });
}

// Compares each item with all those before it, using the key type's own equality, so the time
// grows with the square of the length. The elements must be records that have the key field. Lists
// of no or one item have no twins.
bool HasTwins(const types::ListType& type, const void* list, std::string_view keyName) {
  const Field& key = *static_cast<const types::RecordType&>(type.Element()).Find(keyName);
  for (std::size_t second = 1; second < type.Size(list); ++second) {
    for (std::size_t first = 0; first < second; ++first) {
      if (key.Type().Equal(key.In(type.At(list, first)), key.In(type.At(list, second)))) return true;
    }
  }
  return false;
}

// One call of the reader: what it needs at every level.
class Reading {
 public:
  // Keeps references to both arguments, so it must not outlive the call that made it.
  Reading(const JsonDocument& document, const ReadOptions& options)
      : document_(document), options_(options) {}

  void Read(const JsonNode& node, const ValueType& type, void* value) const {
    // The first converter that accepts the type wins. They are asked before null is looked at, so
    // a converter gets null nodes as well.
    for (const auto& converter : options_.converters) {
      if (converter->CanConvert(type.token())) return Convert(*converter, node, value);
    }
    // Lenient reading takes null as "empty" for every kind. In strict reading only a reference is
    // emptied here; of the others, an optional is reset and a box becomes empty further down, and
    // the rest refuse null as a wrong kind.
    if (node.IsNull() && (!options_.isStrict || type.kind() == ValueKind::Reference))
      return Empty(type, value);
    switch (type.kind()) {
      case ValueKind::Bool: {
        const bool* given = node.As<bool>();
        if (!given) Refuse(node, type);
        return static_cast<const types::IntegerType&>(type).Set(value, *given);
      }
      case ValueKind::Char: {
        const std::string* text = node.As<std::string>();
        // The size is in bytes, so a character that takes several bytes in UTF-8 is refused.
        if (!text || text->size() != 1) Refuse(node, type);
        return static_cast<const types::IntegerType&>(type).Set(value, text->front());
      }
      case ValueKind::Integer:
        ReadInteger(node, static_cast<const types::IntegerType&>(type), value);
        // The figure is checked as it was stored. NumberIn has a value for certain here, as the
        // kind is Integer.
        return CheckFigure(node, *NumberIn(type, value));
      case ValueKind::Enum:
        return ReadEnum(node, static_cast<const types::IntegerType&>(type), value);
      case ValueKind::Float:
        ReadFloat(node, static_cast<const types::FloatType&>(type), value);
        return CheckFigure(node, *NumberIn(type, value));
      case ValueKind::Text:
        return static_cast<const types::TextType&>(type).Set(value, TextIn(node, type));
      case ValueKind::Coded:
        return Decode(node, static_cast<const types::CodedType&>(type), value);
      case ValueKind::Record: {
        // The order matters: a box and a map must be picked out before the value is treated as a
        // record with fields. After that, a list is accepted only for records marked GivenAsList
        // and a text only for a colour; whatever else is no object is refused by ReadFields.
        if (IsBox(type)) return void(*static_cast<types::Value*>(value) = Box(node));
        if (const auto* map = dynamic_cast<const types::MapType*>(&type)) return ReadMap(node, *map, value);
        const auto& record = static_cast<const types::RecordType&>(type);
        if (node.Is<JsonNode::List>() && record.attributes().Find<types::GivenAsList>()) {
          return ReadInOrder(node, record, value);
        }
        if (node.Is<std::string>() && type.token() == types::TypeOf<types::Color>()) {
          return ReadColor(node, value);
        }
        ReadFields(node, record, value, {});
        return;
      }
      case ValueKind::List:
        return ReadList(node, static_cast<const types::ListType&>(type), value);
      case ValueKind::Optional: {
        const auto& optional = static_cast<const types::OptionalType&>(type);
        // Only strict reading gets here with null; the lenient case was settled above.
        if (node.IsNull()) return optional.Reset(value);
        // The element is made first and then read where it stands, so a failure in it leaves the
        // optional filled.
        return Read(node, optional.Element(), optional.Emplace(value));
      }
      case ValueKind::Reference:
        if (!options_.readReference) Fail(node, "A reference cannot be given here");
        return options_.readReference(node, static_cast<const types::ReferenceType&>(type), value);
    }
  }

  // Returns the fields that the text gave, each once, in the order in which they first appear.
  // Members named in others belong to the caller and are passed over, as FromTaggedJson does with
  // "$type".
  std::vector<const Field*> ReadFields(const JsonNode& object, const types::RecordType& type, void* record,
                                       std::span<const std::string_view> others) const {
    const auto* members = object.As<JsonNode::Members>();
    if (!members) Refuse(object, type);
    // Required on the record makes every field compulsory, on a field just that one; both count
    // only in strict reading.
    const bool needsAll = type.attributes().Find<types::Required>();
    const auto isRequired = [&](const Field& field) {
      return options_.isStrict && (needsAll || field.attributes.Find<types::Required>());
    };
    std::vector<const Field*> given;
    given.reserve(members->size());
    for (const JsonMember& member : *members) {
      // Strict reading refuses a second member of the same name, even one named in others. Lenient
      // reading reads both in turn, so the later one overwrites the earlier.
      if (options_.isStrict) RequireFirst(*members, member);
      if (std::ranges::find(others, member.name) != others.end()) continue;
      const Field* field = type.FindStored(member.name);
      // A field marked NotInJson is ignored like an unknown member in lenient reading, but strict
      // reading fills it.
      if (!field || (!options_.isStrict && field->attributes.Find<types::NotInJson>())) {
        if (!options_.isStrict) continue;
        document_.Fail(member.place,
                       fmt::format("There is no field '{}' in {}", member.name, type.token().Name()));
      }
      // Null is no value for a field that must have one; that is told below.
      if (member.value.IsNull() && isRequired(*field)) continue;
      if (std::ranges::find(given, field) == given.end()) given.push_back(field);
      Read(member.value, field->Type(), field->In(record));
    }
    // Fields left over are those that the text lacks, or gives as null though they are required. A
    // required one is an error at the object's place; another keeps its value unless
    // emptiesMissing is set.
    for (const Field& field : type.fields()) {
      if (std::ranges::find(given, &field) != given.end()) continue;
      if (isRequired(field)) {
        Fail(object, fmt::format("{} needs '{}'", type.token().Name(), field.FileName()));
      }
      if (options_.emptiesMissing) Empty(field.Type(), field.In(record));
    }
    // Comes last because limits also apply to what the missing fields are left with.
    CheckLimits(object, type, record);
    return given;
  }

 private:
  [[noreturn]] void Fail(const JsonNode& node, const std::string& reason) const {
    document_.Fail(node.place, reason);
  }

  [[noreturn]] void Refuse(const JsonNode& node, const ValueType& type) const {
    Fail(node, fmt::format("{} needs {}, not {}", type.token().Name(), Expected(type), node.KindName()));
  }

  void CheckFigure(const JsonNode& node, double number) const {
    // NaN makes the comparison false, so it is told as a flaw, and so are the infinities.
    if (!options_.onFlaw || std::abs(number) <= types::LargestFigure) return;
    options_.onFlaw(node, fmt::format("This needs a number from -{0} to {0}", types::LargestFigure));
  }

  // Of the fields that were given, and of what the others are left with.
  void CheckLimits(const JsonNode& node, const types::RecordType& type, const void* record) const {
    if (!options_.onFlaw) return;
    const auto* items = node.As<JsonNode::List>();
    for (const Field& field : type.fields()) {
      // In list form a field's index is its distance from the first field; ReadInOrder has made
      // sure that there is one item for each field. In object form the stored name finds the node,
      // or null if the field was not given.
      const JsonNode* given = items ? &(*items)[&field - type.fields().data()] : node.Find(field.FileName());
      CheckLimits(node, given, type, field, field.In(record));
    }
  }

  void CheckLimits(const JsonNode& object, const JsonNode* given, const types::RecordType& owner,
                   const Field& field, const void* value) const {
    // A flaw is placed at the field's own node, or at the object when the text does not give the
    // field. An empty wanted yields just "Owner needs 'field'".
    const auto tell = [&](const std::string& wanted) {
      options_.onFlaw(given ? *given : object,
                      fmt::format("{} needs {}'{}'", owner.token().Name(), wanted, field.FileName()));
    };
    const ValueType& type = field.Type();
    static constexpr types::Within anyCount{-types::LargestCount, types::LargestCount};
    const types::Within* within = field.attributes.Find<types::Within>();
    // The general limit for counts is only for numbers that the text gives and that have no limits
    // of their own. Explicit limits also hold for values that a record is made with.
    if (!within && given && IsCount(field)) within = &anyCount;
    if (within) {
      // Within must stand on an integer or float field; on any other kind value() throws
      // std::bad_optional_access.
      const double number = NumberIn(type, value).value();
      // A float is a little off what was written.
      if (static_cast<float>(number) < static_cast<float>(within->least) || number > within->most)
        tell(fmt::format("a number from {} to {} as ", within->least, within->most));
    } else if (const auto* distinct = field.attributes.Find<types::DistinctBy>()) {
      // The cast relies on DistinctBy standing on a list field; NotEmpty below needs the same.
      if (HasTwins(static_cast<const types::ListType&>(type), value, distinct->field))
        tell(fmt::format("another '{}' for each of ", distinct->field));
    } else if (field.attributes.Find<types::NotEmpty>()) {
      if (static_cast<const types::ListType&>(type).Size(value) == 0) tell("something in ");
    } else if (type.kind() == ValueKind::Reference) {
      // One that is named may be filled later.
      const bool isNamed = given && !given->IsNull();
      // Only a reference that is both unnamed and empty goes on. An explicit null counts as
      // unnamed.
      if (isNamed || !static_cast<const types::ReferenceType&>(type).IsEmpty(value)) return;
      if (options_.needsNoReferences && options_.needsNoReferences(owner)) return;
      if (!field.attributes.Find<types::MayBeEmpty>()) tell("");
    } else if (type.kind() == ValueKind::Record && !given && !IsBox(type) &&
               !dynamic_cast<const types::MapType*>(&type)) {
      // A nested record that the text leaves out never went through Read, so its fields are
      // checked here, with flaws placed at the outer object. One that was given was dealt with
      // when it was read.
      const auto& record = static_cast<const types::RecordType&>(type);
      for (const Field& inner : record.fields()) CheckLimits(object, nullptr, record, inner, inner.In(value));
    }
  }

  void RequireFirst(const JsonNode::Members& members, const JsonMember& member) const {
    // Compares addresses: if the first member of this name is another one, this is the repetition,
    // and the error points at it.
    if (&*std::ranges::find(members, member.name, &JsonMember::name) == &member) return;
    document_.Fail(member.place, fmt::format("'{}' is given twice", member.name));
  }

  const std::string& TextIn(const JsonNode& node, const ValueType& type) const {
    const std::string* text = node.As<std::string>();
    if (!text) Refuse(node, type);
    return *text;
  }

  void Convert(const JsonConverter& converter, const JsonNode& node, void* value) const {
    try {
      converter.ReadValue(node, value);
    } catch (const std::exception& error) {
      Fail(node, error.what());
    }
  }

  // Only a FormatError of the decoder is given the node's place; other exceptions pass through,
  // unlike in Convert, which catches every standard exception.
  void Decode(const JsonNode& node, const types::CodedType& type, void* value) const {
    const std::string& text = TextIn(node, type);
    try {
      type.Decode(value, text);
    } catch (const types::FormatError& error) {
      Fail(node, error.what());
    }
  }

  // Items match fields by declaration order and the numbers must agree exactly: three fields need
  // three items. No field can be missing, so there is no test for required ones.
  void ReadInOrder(const JsonNode& node, const types::RecordType& type, void* record) const {
    const auto& items = *node.As<JsonNode::List>();
    const auto& fields = type.fields();
    if (items.size() != fields.size()) {
      Fail(node, fmt::format("{} needs {} values, not {}", type.token().Name(), fields.size(), items.size()));
    }
    for (std::size_t index = 0; index < fields.size(); ++index) {
      Read(items[index], fields[index].Type(), fields[index].In(record));
    }
    CheckLimits(node, type, record);
  }

  void ReadMap(const JsonNode& node, const types::MapType& type, void* value) const {
    const auto* members = node.As<JsonNode::Members>();
    if (!members) Refuse(node, type);
    // Replaces the whole map, so earlier entries are gone. Repeated names are settled by MapOf, in
    // strict reading too.
    type.Map(value) = MapOf(*members);
  }

  void ReadColor(const JsonNode& node, void* value) const {
    // Called only for a text node, so the pointer is not null.
    const auto color = types::Color::FromHtml(*node.As<std::string>());
    if (!color) Fail(node, "This is no colour; one looks like #FF8800");
    *static_cast<types::Color*>(value) = *color;
  }

  // Servers like to give large numbers as texts.
  std::optional<std::int64_t> WholeNumberIn(const JsonNode& node) const {
    // Gives nothing for a std::uint64_t; ReadInteger tells that case apart from a wrong kind.
    // Texts such as "42" count only in lenient reading.
    if (const auto* number = node.As<std::int64_t>()) return *number;
    const std::string* text = node.As<std::string>();
    if (!text || options_.isStrict) return {};
    try {
      return types::ParseInteger(*text);
    } catch (const types::FormatError&) {
      return {};
    }
  }

  void ReadInteger(const JsonNode& node, const types::IntegerType& type, void* value) const {
    // Set takes a signed number, so the upper half of the unsigned range is passed with the same
    // bits: 18446744073709551615 goes in as -1. The range test below would not suit such a value
    // and is skipped.
    if (const auto* huge = node.As<std::uint64_t>(); huge && type.IsUnsigned64()) {
      return type.Set(value, static_cast<std::int64_t>(*huge));
    }
    // Three outcomes: a number in range is stored; one out of range, such as 300 where Highest()
    // is 255, falls through to the last line, as does a huge one for a smaller type; anything else
    // is refused as the wrong kind. That includes 4.0, which is parsed as a double.
    if (const std::optional<std::int64_t> number = WholeNumberIn(node)) {
      if (*number >= type.Lowest() && *number <= type.Highest()) return type.Set(value, *number);
    } else if (!node.Is<std::uint64_t>()) {
      Refuse(node, type);
    }
    Fail(node, fmt::format("{} cannot hold this number", type.token().Name()));
  }

  void ReadEnum(const JsonNode& node, const types::IntegerType& type, void* value) const {
    const std::string* name = node.As<std::string>();
    if (!name) {
      ReadInteger(node, type, value);
      const std::int64_t given = type.Get(value);
      // A number without a name is accepted in lenient reading. The test comes after the value is
      // stored, so a failure leaves the unknown number in it.
      if (options_.isStrict && std::ranges::count(type.Members(), given, &types::EnumMember::value) == 0)
        Fail(node, fmt::format("There is no {} in {}", given, type.token().Name()));
      return;
    }
    const auto number = types::FindEnumValue(type.Members(), *name, types::Case::Exact);
    if (!number) Fail(node, fmt::format("There is no '{}' in {}", *name, type.token().Name()));
    type.Set(value, *number);
  }

  void ReadFloat(const JsonNode& node, const types::FloatType& type, void* value) const {
    double number = 0;
    // Whole numbers are welcome for a float. The three texts stand for values that JSON cannot
    // write as numbers; they return at once, since the test for infinity at the end would reject
    // two of them.
    if (const auto* given = node.As<double>())
      number = *given;
    else if (const auto* whole = node.As<std::int64_t>())
      number = static_cast<double>(*whole);
    else if (const auto* huge = node.As<std::uint64_t>())
      number = static_cast<double>(*huge);
    else if (const auto* text = node.As<std::string>(); text && *text == "NaN")
      return type.Set(value, NAN);
    else if (text && *text == "Infinity")
      return type.Set(value, INFINITY);
    else if (text && *text == "-Infinity")
      return type.Set(value, -INFINITY);
    else
      Refuse(node, type);
    type.Set(value, number);
    // Tested after storing, because narrowing is what overflows: 1e300 is a finite double but
    // becomes infinite in a float.
    if (std::isinf(type.Get(value)))
      Fail(node, fmt::format("{} cannot hold this number", type.token().Name()));
  }

  void ReadList(const JsonNode& node, const types::ListType& type, void* list) const {
    const auto* items = node.As<JsonNode::List>();
    if (!items) Refuse(node, type);
    // The list gets its full length before any item is read, so each item is filled in its final
    // place.
    type.Renew(list, items->size());
    for (std::size_t index = 0; index < items->size(); ++index) {
      const JsonNode& item = (*items)[index];
      // Has to come before Read, which would take null for a reference as empty even in strict
      // reading.
      if (options_.isStrict && item.IsNull() && type.Element().kind() == ValueKind::Reference)
        Fail(item, "A list has no empty places");
      Read(item, type.Element(), type.At(list, index));
    }
  }

  const JsonDocument& document_;
  const ReadOptions& options_;
};

}  // namespace

ValueReader::ValueReader(const JsonDocument& document, ReadOptions options)
    : document_(document), options_(std::move(options)) {}

void ValueReader::Read(const JsonNode& node, const ValueType& type, void* value) const {
  // A new Reading for each call means that no state of one call reaches the next.
  Reading(document_, options_).Read(node, type, value);
}

std::vector<const Field*> ValueReader::ReadFields(const JsonNode& object, const types::RecordType& type,
                                                  void* record,
                                                  std::span<const std::string_view> others) const {
  // Enters below Read, so converters are asked for the fields but not for the record itself.
  return Reading(document_, options_).ReadFields(object, type, record, others);
}

}  // namespace io
