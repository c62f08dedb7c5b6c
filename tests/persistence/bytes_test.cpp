/*
 * Pins down the binary form of a saved game by comparing it with a small save spelled out in hex
 * and with the same game as JSON. Hex() turns the spelled bytes into data, and BytesOf() runs the
 * writer over a record to the end. The tests go through both forms in both directions, cut the
 * bytes short at each place, and step the writer by hand to watch its buffer grow.
 */
#include <gmock/gmock.h>

#include <sstream>

#include "persistence/bytes/game_values.h"
#include "persistence/general_state.h"
#include "persistence/json/json_storage.h"

namespace {

using namespace ByteFormatter;
using namespace Ecs::Access;
using Game::Models::Persistence::PersistenceUtils::Settings;
using testing::HasSubstr;
using testing::ThrowsMessage;

// Reads hex numbers until the text ends or something else stands there. Spaces of any width
// separate them, so the gaps in the texts below are only for the reader. A number above FF would
// lose its upper bits in the cast.
Bytes Hex(const std::string& text) {
  std::istringstream numbers(text);
  Bytes bytes;
  for (unsigned number; numbers >> std::hex >> number;) bytes.push_back(static_cast<std::byte>(number));
  return bytes;
}

// Write() only returns steps, and nothing is in the buffer until RunSteps() has gone through them.
// The buffer starts at one byte, so the writer has to grow it on the way.
Bytes BytesOf(const auto& record) {
  ByteWriter writer{Bytes(1)};
  RunSteps(*writer.Write(record), [] { return true; });
  return writer.ToArray();
}

// Both are written by hand, and hold the same game. Players have files of this form.
const Bytes SmallSave =
    Hex("01 00 00 00 00  01 FF FF FF FF  01 0C 00 00 00 "                                  // inventory
        "01 02 00 00 00  00 "                                                              // equipment
        "01 03 00 00 00  01 01 00 00 00  01 00 00 00 00 "                                  // inbox
        "01 00 00 00  01 04 00 00 00  00  01  01 08 "                                      // drop containers
        "01 00 00 00  01 05 00 00 00  01 04 00 00 00  00  01 03  01 2C 01 00 00 "          // compartments
        "01 00 00 80 3F  01 00 00 00 40  01 00 00 40 40  01 00 00 80 40  01 00 00 A0 40 "  // attributes
        "01 06 00 00 00 "                                                                  // coins
        "01 00 00 00  01 07 00 00 00  01 47 00  01 00 00 00 00  01 02 00 00 00 "           // items
        "01 09 00 00 00  01 00 00 00 3F "
        "01 04 03 02 01 "                                                  // clock
        "01 01 00 00 00  01 0A 00 00 00  01 0B 00 00 00  01 0C 00 00 00 "  // skill
        "01 0D 00 00 00  01 0E 00 00 00  01 0F 00 00 00 "
        "02 00 00 00  01 08 00 00 00  01 01 00 00 00  01  00   00 00 00 01 "          // doors
        "01 00 00 00  01 04 00 00 00  01 10 00 00 00  01 08  01 02  01 03 00 00 00 "  // world's containers
        "01 00 00 80 3F 00 00 00 40 00 00 40 40  01 00 00 00 00 00 00 00 3F 00 00 00 00 00 00 80 3F "
        "00  01 05 00 00 00  01 "
        "01 00 00 00  01 09 00 00 00  01 0F 00  01 00 00 80 BF 00 00 00 00 00 00 00 00  00 "  // loot
        "01 00 00 00  01 0A 00 00 00  01 01 01  00 "                                          // resources
        "01 00 00 00 00 00 00 00 00 00 00 00 00 00 00 80 3F  01 00 00 00 00  01 00 00 F0 41 "
        "01 00 00 00 00 00 00 00 40 00 00 00 00");

// Absent fields are left out here, and so are plain values that are zero or false: the second door
// is just {"Locked":true}. A field that may be absent but holds zero stays, as "Capacity":0 does.
// In the bytes such a field has 01 before its value, or a lone 00 when absent; the low byte comes
// first, so 01 2C 01 00 00 is the 300 coins.
constexpr std::string_view SmallSaveAsJson =
    R"({"Inventory":{"Uid":{},"Owner":{"_value":-1},"Capacity":12},"Equipment":{"Uid":{"_value":2}},)"
    R"("Inbox":{"Uid":{"_value":3},"Owner":{"_value":1},"Capacity":0},)"
    R"("DropContainers":[{"Uid":{"_value":4},"Locked":true,"ContainerID":8}],)"
    R"("InnerDropContainers":[{"Uid":{"_value":5},"Owner":{"_value":4},"ContainerID":3,"Coins":300}],)"
    R"("PlayerAttributes":{"Health":1.0,"Oxygen":2.0,"Stamina":3.0,"Hunger":4.0,"Thirst":5.0,"Coins":6},)"
    R"("ContainerItems":[{"Uid":{"_value":7},"ObjectType":71,"InContainer":{},"Count":2,"Index":9,)"
    R"("Durability":0.5}],"Environment":{"TimeTotalSeconds":16909060},)"
    R"("Skill":{"Uid":{"_value":1},"SkillPoints":10,"StaminaSkillPoints":11,"StealthSkillPoints":12,)"
    R"("StrengthSkillPoints":13,"VitalitySkillPoints":14,"Experience":15},)"
    R"("Doors":[{"Uid":{"_value":8},"Index":1,"Opened":true},{"Locked":true}],)"
    R"("GameDropContainers":[{"Uid":{"_value":4},"Owner":{"_value":16},"ContainerID":8,"ContainerType":2,)"
    R"("Keys":3,"Position":"1|2|3","Rotation":"0|0.5|0|1","Index":5,"Inspected":true}],)"
    R"("Loots":[{"Uid":{"_value":9},"ObjectType":15,"Position":"-1|0|0"}],)"
    R"("Resources":[{"Uid":{"_value":10},"ObjectType":257,"Rotation":"0|0|0|1","Durability":0.0,)"
    R"("Countdown":30.0,"InitialPosition":"0|2|0"}]})";

TEST(SaveFormat, WritesAndReadsTheBytesThatPlayersHave) {
  EXPECT_EQ(BytesOf(io::FromJson<GeneralState>(SmallSaveAsJson, Settings())), SmallSave);
  EXPECT_EQ(io::ToJson(ByteReader(SmallSave).Read<GeneralState>(), Settings()), SmallSaveAsJson);
  // An empty game takes 50 bytes: 7 lists with a four-byte count of zero make 28, and 22 absent
  // fields take one byte each.
  EXPECT_EQ(BytesOf(GeneralState{}), Bytes(50));
}

TEST(SaveFormat, RefusesBytesThatEndAnywhereEarlyOrPromiseTooManyRecords) {
  // Starts with no bytes at all and stops one byte short of the whole save, so each cut must be
  // noticed, also one between two fields.
  for (auto end = SmallSave.begin(); end != SmallSave.end(); ++end)
    EXPECT_THROW(ByteReader({SmallSave.begin(), end}).Read<GeneralState>(), types::ArgumentOutOfRangeError);
  EXPECT_THAT([] { ByteReader(Bytes(3)).ReadInt32(); },
              ThrowsMessage<types::Error>("NetworkReader:ReadByte out of range:NetBuf sz:3 pos:3"));
  // The count reads as 2147483647 with a single byte behind it. The next one reads as -1 and is
  // refused with a different error.
  EXPECT_THROW(ByteReader(Hex("FF FF FF 7F 00")).ReadList<ResourceState>(), types::ArgumentOutOfRangeError);
  EXPECT_THROW(ByteReader(Hex("FF FF FF FF")).ReadList<DoorState>(), types::FormatError);
}

TEST(SaveFormat, TakesOnlyOneForTrueAndKeepsTheGamesValuesSmall) {
  // The first 02 is read as a boolean and gives false. The second stands where a presence byte
  // belongs, so the number is absent and no further bytes are taken for it. The remaining five
  // bytes must come out of the writer as they went in.
  ByteReader reader(Hex("02 02  01 02  07 2C 01"));
  EXPECT_FALSE(reader.ReadBoolean());
  EXPECT_EQ(reader.ReadInt32Nullable(), std::nullopt);
  ByteWriter writer{Bytes(1)};
  Write(writer, ReadQuestStatusNullable(reader));
  Write(writer, ReadItemState(reader));
  EXPECT_EQ(writer.ToArray(), Hex("01 02  07 2C 01"));
}

TEST(SaveFormat, WritesOneFieldAStepAndGrowsBeforeItsLastByte) {
  const std::vector<DoorState> doors(1);
  ByteWriter writer{Bytes(4)};
  const auto list = writer.Write(doors);
  // Nothing is written before the first MoveNext().
  EXPECT_THAT(writer.ToString(), HasSubstr("sz:4 pos:0"));
  ASSERT_TRUE(list->MoveNext());
  // The count fills the four bytes exactly, and that is already enough to grow the buffer by half,
  // from 4 to 6.
  EXPECT_THAT(writer.ToString(), HasSubstr("sz:6 pos:4"));
  ASSERT_TRUE(list->Current()->MoveNext());
  // Position 5 is still short of the size 6, so the buffer stays. The next byte would reach the
  // end, and the size goes from 6 to 9.
  EXPECT_THAT(writer.ToString(), HasSubstr("sz:6 pos:5"));
  ASSERT_TRUE(list->Current()->MoveNext());
  EXPECT_THAT(writer.ToString(), HasSubstr("sz:9 pos:6"));
}

}  // namespace
