/*
 * Checks JSON in both directions for records, numbers, maps and classes chosen by name. Records
 * list their fields through macros, and the writer and the readers work from these lists. FromJson
 * is lenient about unknown and missing fields, while ValueReader refuses mistakes and tells their
 * line and column. Both are run on the same Item record, so the difference shows directly.
 */
#include "io/json.h"

#include <gtest/gtest.h>

#include <cmath>
#include <limits>

#include "io/json_writer.h"
#include "io/tagged_json.h"
#include "io/value_reader.h"
#include "types/date_time.h"
#include "types/maths.h"
#include "types/text.h"
#include "types/value_map.h"

namespace Buffs {

// The name belongs to the base's field list, and classes that extend the record take it over:
// Speed is read with "name" and "factor".
struct ABuff {
  virtual ~ABuff() = default;
  virtual float Value() const = 0;
  std::string name;

  RECORD(ABuff, (name))
};

struct Warmth final : ABuff {
  float Value() const override { return 1; }

  RECORD_EXTENDS(Warmth, ABuff)
};

struct Speed final : ABuff {
  float Value() const override { return factor; }
  float factor = 1;

  RECORD_EXTENDS(Speed, ABuff, (factor))
};

}  // namespace Buffs

namespace {

// Written to JSON as its number, so Rope becomes 2, while ValueReader also accepts the name, as in
// "Axe".
ENUM(EKind, (None, 0), (Axe, 1), (Rope, 2))

class Id {
 public:
  Id() = default;
  explicit Id(int value) : value_(value) {}
  friend bool operator==(Id, Id) = default;

 private:
  int value_ = 0;

  // The stored name replaces that of the member, so files hold "_value".
  RECORD(Id, (value_, types::StoredName{"_value"}))
};

// Count starts at 1 rather than 0 on purpose: this tells a field that kept its initial value from
// one that was emptied.
struct Item {
  EKind Kind = EKind::None;
  int Count = 1;
  std::optional<int> Price;
  std::string Name;

  friend bool operator==(const Item&, const Item&) = default;
  RECORD(Item, (Kind), (Count), (Price), (Name))
};

struct Chest {
  Id Uid;
  float Weight = 0;
  bool Locked = false;
  types::Vector3 Position;
  std::optional<types::Vector3> Target;
  std::vector<Item> Items;
  types::DateTime Opened;
  std::uint64_t Hash = 0;

  RECORD(Chest, (Uid), (Weight), (Locked), (Position), (Target), (Items), (Opened), (Hash))
};

// Turns a vector into one text, {1, 0.5, -2} into "1|0.5|-2", and back. It applies just where the
// settings list it.
class VectorAsText final : public io::JsonConverterFor<types::Vector3> {
  void WriteJson(io::JsonWriter& writer, const types::Vector3& value) const override {
    writer.Text(types::Format("{0}|{1}|{2}", value.x, value.y, value.z));
  }
  types::Vector3 ReadJson(const io::JsonNode& node) const override {
    const auto* text = node.As<std::string>();
    if (!text) throw types::FormatError("A vector is a text");
    const auto parts = types::Split(*text, '|');
    // Access by at() makes a text with fewer than three parts throw instead of reading past the
    // end.
    return {types::ParseFloat(parts.at(0)), types::ParseFloat(parts.at(1)), types::ParseFloat(parts.at(2))};
  }
};

TEST(Json, WritesWhatTheSettingsAskForAndReadsItBack) {
  Chest chest;
  chest.Uid = Id(12);
  chest.Weight = 0.1f;
  // The price of 0 is a given value and must stay distinct from the null of the second, empty
  // item.
  chest.Items = {{EKind::Rope, 0, 0, "näh \"x\"\n"}, {}};
  chest.Opened = types::DateTime::FromUnixMilliseconds(1'500);
  // Too large for a signed integer and not exact as a double, so it has to pass through as
  // unsigned.
  chest.Hash = std::numeric_limits<std::uint64_t>::max();

  const std::string whole = io::ToJson(chest);
  EXPECT_EQ(
      whole,
      R"({"Uid":{"_value":12},"Weight":0.1,"Locked":false,"Position":{"x":0.0,"y":0.0,"z":0.0},"Target":null,)"
      R"("Items":[{"Kind":2,"Count":0,"Price":0,"Name":"näh \"x\"\n"},{"Kind":0,"Count":1,"Price":null,"Name":""}],)"
      R"("Opened":"1970-01-01T00:00:01.5+00:00","Hash":18446744073709551615})");

  const io::JsonSettings settings{.omitsDefaults = true, .converters = {std::make_shared<VectorAsText>()}};
  chest.Position = {1, 0.5f, -2};
  // Locked, Target, the empty item's Kind and its missing Price disappear. Its Count of 1 stays,
  // though a new record has the same, and so does the empty Name: neither counts as a default to
  // leave out.
  const std::string brief = io::ToJson(chest, settings);
  // A count of 0 is written: a record is made with 1.
  EXPECT_EQ(brief, R"({"Uid":{"_value":12},"Weight":0.1,"Position":"1|0.5|-2",)"
                   R"("Items":[{"Kind":2,"Count":0,"Price":0,"Name":"näh \"x\"\n"},{"Count":1,"Name":""}],)"
                   R"("Opened":"1970-01-01T00:00:01.5+00:00","Hash":18446744073709551615})");

  // Needs the same settings, since the position is now a text that the converter has to read.
  const auto read = io::FromJson<Chest>(brief, settings);
  EXPECT_EQ(read.Uid, chest.Uid);
  EXPECT_EQ(read.Weight, 0.1f);
  EXPECT_EQ(read.Position, chest.Position);
  EXPECT_EQ(read.Items, chest.Items);
  EXPECT_EQ(read.Opened, chest.Opened);
  EXPECT_EQ(read.Hash, chest.Hash);

  // The first id holds 0, which is left out, so an empty object remains.
  EXPECT_EQ(io::ToJson(std::vector<Id>{Id(0), Id(1)}, {.omitsDefaults = true, .isIndented = true}),
            "[\n  {},\n  {\n    \"_value\": 1\n  }\n]");
  EXPECT_EQ(io::ToJson(std::optional<Id>()), "null");
  EXPECT_EQ(io::FromJson<types::Vector3>("[1, 0.5, -2]"), (types::Vector3{1, 0.5f, -2}));
}

TEST(Json, KeepsIntegersOfEverySize) {
  // The argument merely selects the type; its value is not used.
  const auto keeps = []<class T>(T) {
    using Limits = std::numeric_limits<T>;
    for (const T number : {Limits::min(), T(0), Limits::max()}) {
      EXPECT_EQ(io::FromJson<T>(io::ToJson(number)), number) << types::TypeName<T>();
    }
    // The neighbours of the limits are computed in 64 bits, which works for narrower types alone.
    // For Int8 they are 128 and -129, and both must be refused instead of wrapping round.
    if constexpr (sizeof(T) < 8) {
      EXPECT_THROW(io::FromJson<T>(std::to_string(std::int64_t{Limits::max()} + 1)), io::TextError);
      EXPECT_THROW(io::FromJson<T>(std::to_string(std::int64_t{Limits::min()} - 1)), io::TextError);
    }
  };
  keeps(std::int8_t()), keeps(std::uint8_t()), keeps(std::int16_t()), keeps(std::uint16_t());
  keeps(std::int32_t()), keeps(std::uint32_t()), keeps(std::int64_t()), keeps(std::uint64_t());
}

TEST(Json, KeepsFloatsExactly) {
  // Includes the smallest normal float, the largest one and an infinity.
  for (const float number : {0.1f, 1e20f, 1.17549435e-38f, std::numeric_limits<float>::max(), -INFINITY}) {
    EXPECT_EQ(io::FromJson<float>(io::ToJson(number)), number);
  }
  // NaN is unequal even to itself, so comparing as above would fail.
  EXPECT_TRUE(std::isnan(io::FromJson<float>(io::ToJson(NAN))));
}

// A null text and an unknown field are accepted, and the missing Count keeps the record's 1. With
// emptiesMissing it becomes 0 instead.
TEST(Json, FillsWhatIsMissingAsAsked) {
  const auto kept = io::FromJson<Item>(R"({"Name": null, "Unknown": [1]})");
  EXPECT_EQ(kept.Count, 1);
  EXPECT_EQ(io::FromJson<Item>("{}", {.emptiesMissing = true}).Count, 0);
}

TEST(Json, MakesOnlyTheClassesThatMayBeNamed) {
  // The part after the comma in "Buffs.Speed, Game" is ignored when the class is looked up.
  const auto buffs = io::FromTaggedJson<Buffs::ABuff, Buffs::Warmth, Buffs::Speed>(
      R"([{"$type": "Buffs.Speed, Game", "name": "run", "factor": 2}, {"$type": "Buffs.Warmth"}])");
  ASSERT_EQ(buffs.size(), 2u);
  EXPECT_EQ(dynamic_cast<const Buffs::Speed&>(*buffs[0]).factor, 2);
  EXPECT_EQ(buffs[0]->name, "run");
  EXPECT_TRUE(std::dynamic_pointer_cast<Buffs::Warmth>(buffs[1]));
  // Speed exists but is not in this call's list, so the file may not ask for it. The others lack a
  // type, misspell a field, hold no object, or are no list.
  for (const char* text : {R"([{"$type": "Buffs.Speed"}])", R"([{"name": "run"}])",
                           R"([{"$type": "Buffs.Warmth", "nam": "fur"}])", R"([1])", "{}"}) {
    EXPECT_THROW((io::FromTaggedJson<Buffs::ABuff, Buffs::Warmth>(text)), io::TextError) << text;
  }
}

// Lines and columns count from 1. An unknown or repeated field is reported at its name, a wrong
// value at the value: in {"Count": 2.5} the number begins at column 11.
TEST(ValueReader, TellsFileAndPlaceOfMistakes) {
  const struct {
    const char* text;
    const char* message;
  } cases[] = {
      {"{\"Count\": 1,\n  \"Conut\": 2}", "chest.json:2:3: There is no field 'Conut' in Item"},
      {"{\"Count\": 1,\n \"Count\": 2}", "chest.json:2:2: 'Count' is given twice"},
      {"{\"Count\":\n\n  \"many\"}", "chest.json:3:3: Int32 needs a whole number, not a text"},
      {"{\"Count\": 2.5}", "chest.json:1:11: Int32 needs a whole number, not a number"},
      {"{\"Count\": 3000000000}", "chest.json:1:11: Int32 cannot hold this number"},
      {"{\"Count\": null}", "chest.json:1:11: Int32 needs a whole number, not null"},
      {"{\"Kind\": \"Saw\"}", "chest.json:1:10: There is no 'Saw' in EKind"},
      {"[]", "chest.json:1:1: Item needs an object, not a list"},
  };
  for (const auto& [text, message] : cases) {
    const io::JsonDocument document(text, "chest.json");
    try {
      io::ValueReader(document).Read<Item>(document.root());
      ADD_FAILURE() << "No error for " << text;
    } catch (const io::TextError& error) {
      EXPECT_STREQ(error.what(), message);
    }
  }
  // Cut-off and empty texts, a byte that is not UTF-8, a number beyond the range of a double, and
  // a second value after the first.
  for (const std::string text : {"{\"Count\": 1,\n  oops", "", "[1, 2", "\"\xff\"", "1e999", "[] []"}) {
    EXPECT_THROW(io::JsonDocument(text, "chest.json"), io::TextError) << text;
  }
  // Nesting this deep must end in an error before it can exhaust the stack.
  EXPECT_THROW(io::JsonDocument(std::string(100'000, '[')), io::TextError);
}

struct Keyed {
  std::optional<int> id;
  RECORD(Keyed, (id, types::Required{}))
};

// For ValueReader a null is as bad as a missing field. FromJson does not insist and leaves the id
// empty.
TEST(ValueReader, InsistsOnRequiredFields) {
  for (const char* text : {"{}", R"({"id": null})"}) {
    const io::JsonDocument document(text);
    EXPECT_THROW(io::ValueReader(document).Read<Keyed>(document.root()), io::TextError) << text;
    EXPECT_EQ(io::FromJson<Keyed>(text).id, std::nullopt);
  }
}

TEST(ValueReader, TellsWhichFieldsWereGiven) {
  const io::JsonDocument document(R"({"class": "Item", "Name": "Saw", "Kind": "Axe"})");
  Item item;
  // Names that may appear beside the record's own fields; without this "class" would be an unknown
  // field.
  const std::string_view others[] = {"class"};
  const auto given =
      io::ValueReader(document).ReadFields(document.root(), types::RecordTypeOf<Item>(), &item, others);
  ASSERT_EQ(given.size(), 2u);
  // The fields come in the order of the document, not that of the record, where Kind stands first.
  EXPECT_STREQ(given[0]->name, "Name");
  EXPECT_STREQ(given[1]->name, "Kind");
  EXPECT_EQ(item.Kind, EKind::Axe);
}

// The text is spaced unevenly so that a miscount shows. A member's place is that of its name, and
// its value has a place of its own: "c" is at 3:1 and "x" at 3:5.
TEST(JsonDocument, KnowsThePlaceOfEveryValue) {
  const io::JsonDocument document("{\"a\": [1 ,22,\n {\"b\" :true}] ,\n\"c\":\"x\"}");
  const auto& members = *document.root().As<io::JsonNode::Members>();
  const auto& list = *members[0].value.As<io::JsonNode::List>();
  const auto at = [](io::Place place) { return std::pair(place.line, place.column); };
  EXPECT_EQ(at(members[0].value.place), std::pair(1, 7));
  EXPECT_EQ(at(list[1].place), std::pair(1, 11));
  EXPECT_EQ(at(list[2].place), std::pair(2, 2));
  EXPECT_EQ(at(list[2].Find("b")->place), std::pair(2, 8));
  EXPECT_EQ(at(members[1].place), std::pair(3, 1));
  EXPECT_EQ(at(members[1].value.place), std::pair(3, 5));
}

TEST(Json, MapsKeepTheirOrderAndExactNumbers) {
  const std::string text =
      R"({"z":9007199254740993,"a":[1.5,null,{"y":true}],"m":"text","n":null,"u":18446744073709551615})";
  const auto map = io::FromJson<types::ValueMap>(text);
  EXPECT_EQ(map.Find("z")->Get<std::int64_t>(), 9007199254740993);
  // The nulls inside the map survive omitsNulls, as the result equals the original text.
  EXPECT_EQ(io::ToJson(map, {.omitsNulls = true}), text);
  // A repeated name takes the last value but keeps its first position.
  EXPECT_EQ(io::ToJson(io::FromJson<types::ValueMap>(R"({"a":1,"b":2,"a":3})")), R"({"a":3,"b":2})");
  EXPECT_THROW(io::FromJson<types::ValueMap>("[1]"), io::TextError);
  EXPECT_EQ(io::FromJson<std::int64_t>(R"("9007199254740993")"), 9007199254740993);
}

}  // namespace
