/*
 * Compares flag, text, time and lookup helpers with fixed results, then drives a state machine
 * through a changeover. The flag enum at the top serves the flag, text and state machine tests,
 * while the other tests bring their own data. The states of the machine append to a string that is
 * passed along with each run, so the order of its calls can be read from one text.
 */
#include <gmock/gmock.h>

#include <limits>
#include <map>

#include "core/utils/flow/state_machine.h"
#include "core/utils/scene/named_objects.h"
#include "core/utils/time/time_texts.h"
#include "core/values/flags.h"
#include "core/values/texts.h"
#include "engine/device/device.h"
#include "engine/objects/scene_object.h"

// Wet and Cold are one bit each, so Flags{12} below is both of them together, a value without a
// name. All is -1, in which every bit is set.
ENUM(HelperTestFlags, (All, -1), (None, 0), (Wet, 4), (Cold, 8))

namespace {

using Flags = HelperTestFlags;

TEST(Flags, AreFoundAndTakenAway) {
  using namespace MvUtils::FlagUtils;
  // One shared bit is enough: 0b0110 and 0b0011 have just 0b0010 in common.
  EXPECT_TRUE(Core::Utils::FlagUtils::Has(Flags{0b0110}, Flags{0b0011}));
  // None has no bit that could be shared, so not even All has it.
  EXPECT_FALSE(Core::Utils::FlagUtils::Has(Flags::All, Flags::None));
  EXPECT_EQ(Core::Utils::FlagUtils::GetCountZeroBitsOnTheRight(12), 2);
  // The smallest int has its top bit alone set, with 31 zeros below it. Zero has no set bit to
  // stop at, so the whole width of 32 is counted.
  EXPECT_EQ(Core::Utils::FlagUtils::GetCountZeroBitsOnTheRight(std::numeric_limits<int>::min()), 31);
  EXPECT_EQ(Core::Utils::FlagUtils::GetCountZeroBitsOnTheRight(0), 32);
  // All is declared first and is the smallest signed number, yet it is expected last. This fits an
  // order by unsigned value, in which -1 is the largest.
  EXPECT_EQ(GetFirst<Flags>(), Flags::None);
  EXPECT_EQ(GetLast<Flags>(), Flags::All);
  EXPECT_EQ(GetRightmostFlag(Flags{12}), Flags::Wet);
  EXPECT_EQ(RemoveFlag(Flags{12}, Flags::Wet), Flags::Cold);
  // The sign survives the halving; a shift that filled in a zero would turn -8 into a large
  // positive number.
  EXPECT_EQ(GetPreviousFlag(-8), -4);
}

// Units above the largest one needed are left out, but those below it stay even at zero, as in
// 3600. The longest case is 86400 + 3600 + 60 + 1 = 90061, one of each unit.
TEST(TimeTexts, HaveAsManyPartsAsTheSpan) {
  const struct {
    std::int64_t seconds;
    const char* digits;
    const char* words;
  } cases[] = {
      {0, "00", "0s"},
      {9, "09", "9s"},
      {59, "59", "59s"},
      {61, "01:01", "1m 1s"},
      {3600, "01:00:00", "1h 0m 0s"},
      {90061, "01:01:01:01", "1d 1h 1m 1s"},
  };
  for (const auto& [seconds, digits, words] : cases) {
    EXPECT_EQ(Utils::TimeUtils::SecondsToString(seconds), digits);
    EXPECT_EQ(Utils::TimeUtils::TimeSpanToFormattedString(types::TimeSpan::FromSeconds(seconds)), words);
  }
  // A short span does not lose its fraction downwards, 6.6 becoming 07, whereas 10.9 is cut to 10.
  EXPECT_EQ(Utils::TimeUtils::TimeSpanToString(types::TimeSpan::FromSeconds(6.6)), "07");
  EXPECT_EQ(Utils::TimeUtils::TimeSpanToString(types::TimeSpan::FromSeconds(9.9)), "10");
  EXPECT_EQ(Utils::TimeUtils::TimeSpanToString(types::TimeSpan::FromSeconds(10.9)), "10");
  EXPECT_EQ(MvUtils::ExtensionFormat::TimeLeftFormat(125), "2:05");
  // Minutes are not carried over into hours here.
  EXPECT_EQ(MvUtils::ExtensionFormat::TimeLeftFormat(3600), "60:00");
}

TEST(Texts, NameMembersAndPaths) {
  using namespace StringExtension;
  EXPECT_EQ(ToEnum<Flags>("Wet"), Flags::Wet);
  // An unknown "?" gives None, but other unknown names throw, and a difference in case is enough
  // to make a name unknown.
  EXPECT_EQ(ToEnum<Flags>("?"), Flags::None);
  EXPECT_THROW(ToEnum<Flags>("wet"), types::ArgumentError);
  EXPECT_EQ(AddPath("saves", 7), "saves/7");
  // A second part that starts at the root replaces the first instead of being joined to it.
  EXPECT_EQ(AddPath("saves", "/tmp"), "/tmp");
  EXPECT_FALSE(ExelToBool("yes"));
  EXPECT_TRUE(IsNullOrEmpty(std::nullopt));
  EXPECT_FALSE(IsNullOrEmpty(std::string("a")));
}

TEST(NamedObjects, AreFoundInOrder) {
  using namespace MvUtils::CollectionExtensions;
  engine::Device device;
  const engine::Handle<engine::SceneObject> door = engine::SceneObject::Create("Door");
  const std::vector objects{door, engine::SceneObject::Create("door"), engine::SceneObject::Create("Window")};
  // Two names match when case is ignored, and the one earlier in the list wins. GetByName compares
  // exactly and comes back empty.
  EXPECT_EQ(GetWithName(objects, "DOOR"), door);
  EXPECT_FALSE(GetByName(objects, "DOOR"));
  EXPECT_EQ(GetWithNameContaining(objects, "oo"), door);
  EXPECT_TRUE(Contains(objects, "window"));
  EXPECT_FALSE(ContainsName(objects, "window"));
  EXPECT_TRUE(Contains(std::vector<std::string>{"Oak"}, "oak"));

  std::map<std::string, int> counts{{"key", 3}, {"Key", 4}};
  EXPECT_EQ(*GetWithCaseInsensitiveNameOrNull(counts, "KEY"), 3);
  EXPECT_EQ(GetWithCaseInsensitiveNameOrNull(counts, "lock"), nullptr);

  std::vector<int> list{1};
  EXPECT_TRUE(AddIfNotPresent(list, 2));
  // The refused 2 is not added again, as the final list of 1, 2, 3 shows.
  EXPECT_FALSE(AddIfNotPresent(list, 2));
  EXPECT_THAT(AddAndReturn(list, {3}), testing::ElementsAre(1, 2, 3));
}

// Writes down what its state is told.
struct Noting : Libs::Fsm::IFsmState<std::string, Flags> {
  explicit Noting(Flags state) : state(state) {}
  Flags State() const override { return state; }
  void Enter(std::string& log) override { log += "enter " + types::EnumName(state) + ";"; }
  void Execute(std::string& log) override { log += "run " + types::EnumName(state) + ";"; }
  void Exit(std::string& log) override { log += "exit " + types::EnumName(state) + ";"; }
  Flags state;
};

TEST(StateMachine, ChangesOverBeforeItRuns) {
  using Machine = Libs::Fsm::Impls::DefaultStateMachine<std::string, Flags>;
  Noting wet(Flags::Wet), cold(Flags::Cold);
  Machine machine({&wet, &cold});
  std::string log;
  // The same state on both sides means no changeover, so neither Exit nor Enter is called.
  machine.Execute(Flags::Wet, Flags::Wet, log);
  machine.Execute(Flags::Wet, Flags::Cold, log);
  EXPECT_EQ(log, "run Wet;exit Wet;enter Cold;run Cold;");
  EXPECT_THROW(machine.Execute(Flags::Wet, Flags::None, log), types::KeyNotFoundError);
  EXPECT_THROW(Machine({&wet, &wet}), types::DuplicateKeyError);
}

}  // namespace
