/*
 * Turns the command line into an Options value and holds the help text. ParseOptions goes through
 * the arguments once, from left to right: flags stand alone, and the other options take the next
 * argument as their value. Numbers pass through ParseNumber, and the first mistake ends the
 * parsing with an ArgumentError, so no caller gets half-filled options. Whether the folders and
 * files exist is not looked at here.
 */
#include "options.h"

#include <charconv>
#include <cmath>
#include <string>

#include "touch_screen/finger.h"
#include "types/errors.h"

std::string Usage() {
  return R"(Usage: ./play [options]

Runs the game in real time. The terminal stands in for the touch screen: it tells what happens, and
takes these lines.

)" + std::string(touch_screen::commands) +
         R"(
Options:

  --script FILE  play the lines of the file (- is the standard input) as fast as the machine can,
                 once the game has begun, then end
  --seconds N    play N seconds of game time as fast as the machine can, then end
  --scene NAME   start in that scene: Menu, a location, or one for developers, such as
                 DevelopCrafting; an unknown name lists them all
  --seed N       draw the same random numbers in every run with the same N; with --script or
                 --seconds, also begin at the same date, so that all happens the same again
  --content DIR  the folder with scenes, tables and texts (content)
  --saves DIR    the folder that keeps saved games and settings (saves)
  --help         show this

In place of you, the game's scenarios can play it. They never touch your saves.

  --scenarios       run the marked cases
  --scenario TEXT   run the case whose Class.Case is TEXT, or every one that contains it, marked or
                    not; for a single one, show the game's log. Shooting_Range is for you to play
  --list-scenarios  list all cases

It ends with the status 1 when the log has an error, the game never began or a case failed, and
with 2 when an option or a line of the script is wrong, or a folder cannot be used.
)";
}

namespace {

// Takes the text only as a whole. from_chars stops without an error at the first character that
// does not fit, so "12x" would pass as 12 if the end were not compared too. Empty text, a leading
// blank and a plus sign are refused as well.
template <class T>
T ParseNumber(const std::string& option, std::string_view text) {
  T number{};
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (error != std::errc() || end != text.data() + text.size()) {
    throw types::ArgumentError(option + " takes a number, not \"" + std::string(text) + "\"");
  }
  return number;
}

}  // namespace

Options ParseOptions(int count, const char* const* arguments) {
  Options options;
  // Argument 0 is the program's own name. When an option comes twice, the later one wins.
  for (int at = 1; at < count; ++at) {
    const std::string option = arguments[at];
    if (option == "--help" || option == "-h") {
      options.help = true;
      continue;
    }
    if (option == "--scenarios" || option == "--list-scenarios") {
      options.scenarios = option == "--scenarios" ? Options::Scenarios::RunMarked : Options::Scenarios::List;
      continue;
    }
    // Unknown names are refused before a value is looked for, so a mistyped last option is not
    // reported as lacking one. This list also lets the last branch below stand for --seconds
    // alone: a new option with a value needs a place here and a branch of its own.
    if (option != "--seconds" && option != "--seed" && option != "--content" && option != "--saves" &&
        option != "--script" && option != "--scenario" && option != "--scene") {
      throw types::ArgumentError("There is no option " + option);
    }
    // Steps on to the value, and the loop then steps past it. The value is taken as it stands,
    // even when it looks like an option.
    if (++at == count) throw types::ArgumentError(option + " lacks its value");
    const char* value = arguments[at];
    if (option == "--content") {
      options.content = value;
    } else if (option == "--saves") {
      options.saves = value;
    } else if (option == "--script") {
      options.script = value;
    } else if (option == "--scene") {
      options.scene = value;
    } else if (option == "--scenario") {
      options.scenarios = Options::Scenarios::RunNamed;
      options.scenarioText = value;
    } else if (option == "--seed") {
      options.seed = ParseNumber<unsigned long long>(option, value);
    } else {
      options.seconds = ParseNumber<double>(option, value);
      // from_chars also reads "inf" and "nan" as numbers, hence the test for a finite one. Zero is
      // allowed.
      if (!std::isfinite(*options.seconds) || *options.seconds < 0) {
        throw types::ArgumentError("--seconds takes a number that is not negative");
      }
    }
  }
  return options;
}
