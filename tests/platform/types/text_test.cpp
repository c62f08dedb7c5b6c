/*
 * Fixes the exact texts that numbers, formats and dates turn into, and which texts can be read
 * back. Tables of input and expected output cover the normal cases, and lists of malformed texts
 * must each end in a FormatError. For dates and time spans, writing and parsing again has to give
 * an equal value.
 */
#include "types/text.h"

#include <gtest/gtest.h>

#include <cmath>
#include <cstdint>

#include "types/date_time.h"
#include "types/errors.h"
#include "types/maths.h"

namespace {

ENUM(EBodyPart, (None, 0), (Head, 1), (Torso, 2), (Leg, 4))

using types::DateTime;
using types::Format;
using types::TimeSpan;

TEST(Text, ShowsNumbersAsTheGameWritesThem) {
  // Floats show at most seven significant digits, so 12345.678 ends in .68. Exponents begin at
  // 1E+07 upwards and at 1E-05 downwards, and negative zero loses its sign.
  const std::pair<std::string, std::string> cases[] = {
      {types::NumberText(1.0f), "1"},
      {types::NumberText(0.1f), "0.1"},
      {types::NumberText(-0.0f), "0"},
      {types::NumberText(12345.678f), "12345.68"},
      {types::NumberText(9999999.0f), "9999999"},
      {types::NumberText(1e7f), "1E+07"},
      {types::NumberText(0.0001f), "0.0001"},
      {types::NumberText(0.00001f), "1E-05"},
      {types::NumberText(0.1), "0.1"},
      {types::NumberText(INFINITY), "Infinity"},
      {types::NumberText(1.5f, "de"), "1,5"},
      {types::NumberText(1.5f, "en"), "1.5"},
  };
  for (const auto& [text, expected] : cases) EXPECT_EQ(text, expected);
}

TEST(Text, FillsFormats) {
  EXPECT_EQ(types::Format("{0:F0} {1:F0}", -0.3f, -0.6f), "0 -1");
  // Halves go to the even neighbour, so 2.5 gives 2 and 3.5 gives 4, and a value rounded to zero
  // drops its minus. An enum value of 5 is 1 + 4 and reads Head, Leg, but 9 contains 8, which has
  // no name, and stays a number.
  const std::pair<std::string, std::string> cases[] = {
      {Format("{0}:{1:00}", 3, 7), "3:07"},
      {Format("{1:D}d {0:D3}", 5, -2), "-2d 005"},
      {Format("{0:F0}|{0:F2}|{0:0}|{0:0.0#}", 29.97f), "30|29.97|30|29.97"},
      {Format("{0:0}|{1:0}|{2:#.#}", 2.5, 3.5, 0.25), "2|4|.2"},
      {Format("{0:0}|{0:00.0}", -0.04), "0|00.0"},
      {Format("{{{0}}} {1}", true, "ä"), "{True} ä"},
      {Format("{0} {0:D} {1} {2}", EBodyPart::Torso, EBodyPart(5), EBodyPart(9)), "Torso 2 Head, Leg 9"},
      {Format("{0}{1}", std::optional<int>(), std::optional<int>(4)), "4"},
      {Format("{0:dd.MM.yyyy HH:mm}", DateTime::FromUnixSeconds(1'797'771'900)), "20.12.2026 13:05"},
      {Format("{0} {1}", types::Vector3{1, 0.5f, -2}, std::uint64_t(-1)),
       "(1.00, 0.50, -2.00) 18446744073709551615"},
  };
  for (const auto& [text, expected] : cases) EXPECT_EQ(text, expected);
  for (const char* format : {"{1}", "{0", "0}", "{}", "{x}", "{0:Q}", "{0:F1x}"}) {
    EXPECT_THROW(Format(format, 1.5), types::FormatError) << format;
  }
}

TEST(Text, ParsesWholeTextsOnly) {
  EXPECT_EQ(types::ParseInt(" -12 "), -12);
  EXPECT_EQ(types::ParseFloat("1.5E+02"), 150);
  // This is 2^53 + 1, which a double cannot hold, so parsing by way of one would lose the last
  // digit.
  EXPECT_EQ(types::ParseInteger("9007199254740993"), 9'007'199'254'740'993);
  for (const char* text : {"", "x", "1x", "1,5", "+-1", "3000000000"}) {
    EXPECT_THROW(types::ParseInt(text), types::FormatError) << text;
  }
}

TEST(Text, ConvertsCaseBeyondAscii) {
  // The ß stays as it is, since its usual capital form would be two letters.
  EXPECT_EQ(types::ToUpper("Größe: жук 木"), "GRÖßE: ЖУК 木");
  EXPECT_EQ(types::ToLower("ÉTAT"), "état");
  EXPECT_TRUE(types::EqualsIgnoreCase("ключ_A", "КЛЮЧ_a"));
  EXPECT_FALSE(types::EqualsIgnoreCase("a", "ab"));
}

TEST(DateTime, ReadsWhatItWrites) {
  const DateTime moment = DateTime::FromUnixMilliseconds(1'797'771'900'250) + TimeSpan::FromSeconds(3600);
  // The ticks count the local clock, offset included. Adding an hour to moment and declaring a
  // one-hour offset therefore names the original instant, shown as 14:05, and leaves local an hour
  // before moment.
  const DateTime local{moment.ticks, TimeSpan::FromSeconds(3600)};
  EXPECT_EQ(local.ToIso8601(), "2026-12-20T14:05:00.25+01:00");
  EXPECT_EQ(local.ToString(), "12/20/2026 14:05:00 +01:00");
  EXPECT_EQ(DateTime::Parse(local.ToIso8601()), local);
  EXPECT_EQ(local.ToUnixMilliseconds(), 1'797'771'900'250);
  EXPECT_EQ(local, local.ToUtc());
  EXPECT_LT(local, moment);
  EXPECT_EQ(DateTime::Parse("12/20/2026 13:05:00 +00:00"), DateTime::FromUnixSeconds(1'797'771'900));
  EXPECT_EQ(DateTime::Parse("0001-01-01").ticks, 0);
  // Month 257 would pass as January if it were cut down to one byte.
  for (const char* text :
       {"", "2026-02-30", "2026-257-01", "2026-12-20T25:00", "2026-12-20T13:05:00+01:00x", "13:05"}) {
    EXPECT_THROW(DateTime::Parse(text), types::FormatError) << text;
  }
  for (const double seconds : {0.0, 90'061.5, -59.0}) {
    const TimeSpan span = TimeSpan::FromSeconds(seconds);
    EXPECT_EQ(TimeSpan::Parse(span.ToString()), span) << span.ToString();
  }
  // 90,061.5 seconds are 86,400 + 3,600 + 60 + 1.5, which is one day, one hour, one minute and 1.5
  // seconds.
  EXPECT_EQ(TimeSpan::FromSeconds(90'061.5).ToString(), "1.01:01:01.5000000");
  EXPECT_THROW(TimeSpan::Parse("99999999.00:00"), types::FormatError);
}

}  // namespace
