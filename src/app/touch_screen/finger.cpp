/*
 * Carries out lines of text as touches, keys and panel input on the device. Do splits a line with
 * Words and passes it to the method for its first word, which reads the rest to its end before it
 * presses anything, then acts and lets frames pass through step_. What it returns is the text to
 * show, and a line that makes no sense raises Nonsense. Numbers for controls refer to the list
 * that the last "screen" left in numbered_.
 */
#include "touch_screen/finger.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <algorithm>
#include <charconv>
#include <cmath>

#include "engine/canvas/pointer.h"
#include "engine/debug/gui.h"
#include "engine/device/device.h"
#include "engine/input/keys.h"
#include "rx/scheduler.h"
#include "types/text.h"

namespace touch_screen {

// Has to end with a full stop and a line break, because Do cuts off exactly two characters when it
// quotes this text in an error.
const std::string_view commands =
    R"(  screen                        tells what is shown, and numbers the controls that a finger can reach
  tap CONTROL                   presses and releases it
  drag CONTROL DX DY [SECONDS]  presses, moves so many pixels right and up, holds, releases
  drag CONTROL to CONTROL       drags and drops
  key KEY [SECONDS]             holds a key, for the debug controls
  panel "TEXT"                  presses that button or toggle of the developers' panel
  panel NUMBER                  moves the panel's slider there
  wait SECONDS                  lets time pass

A CONTROL is its number on the last screen, or in quotes its line there, or a part of that.
Ctrl+C or Ctrl+D ends the game.
)";

// Takes a line apart from its beginning.
class Finger::Words {
 public:
  // From here on rest_ never begins with a blank, which AtEnd, Next and Quoted rely on. The words
  // handed out point into the line and last only as long as its text.
  explicit Words(std::string_view line) : rest_(line) { SkipBlanks(); }

  // A # begins a remark only where a word could begin: "tap 3 # door" is fine, but in "tap 3#" it
  // belongs to the number, which is then refused.
  bool AtEnd() const { return rest_.empty() || rest_.front() == '#'; }
  void End() const {
    if (!AtEnd()) throw Nonsense(fmt::format("The line goes on too long: {}", rest_));
  }

  // Takes the word if it comes next.
  bool Skip(std::string_view word) {
    // Compares the whole word, so "taps" is not "tap". A word that differs is left in place, which
    // lets Do try one command after another.
    if (Next() != word) return false;
    Take(word.size());
    return true;
  }

  std::string_view Word(std::string_view what) {
    if (AtEnd()) throw Nonsense(fmt::format("The line lacks {}", what));
    return Take(Next().size());
  }

  // Nothing is taken when no quote comes next, so the caller can try a number instead. For "Use
  // all" in quotes the closing one is at 8: nine characters are taken, and the seven from position
  // 1 are returned. A quote cannot stand inside the text.
  std::optional<std::string_view> Quoted() {
    if (!rest_.starts_with('"')) return std::nullopt;
    const std::size_t end = rest_.find('"', 1);
    if (end == rest_.npos) throw Nonsense("A quote is not closed");
    return Take(end + 1).substr(1, end - 1);
  }

  template <class T>
  T Number(std::string_view what, T least, T most) {
    const std::string_view word = Word(what);
    T number{};
    const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), number);
    // The range is tested by what must hold, not by what must not: "nan" is read as a number, and
    // every comparison with it is false, so this form refuses it.
    if (error != std::errc() || end != word.data() + word.size() || !(number >= least && number <= most))
      throw Nonsense(fmt::format("In place of {} the line needs {}", word, what));
    return number;
  }

  float Pixels() { return Number("a number of pixels", -1e6f, 1e6f); }
  double Seconds() { return Number("a number of seconds", 0.0, 1e9); }
  // The line's last word, which may be left out.
  double LastSeconds() {
    const double seconds = AtEnd() ? 0 : Seconds();
    End();
    return seconds;
  }

 private:
  static constexpr std::string_view Blanks = " \t\r";

  std::string_view Next() const { return rest_.substr(0, rest_.find_first_of(Blanks)); }
  std::string_view Take(std::size_t size) {
    const std::string_view taken = rest_.substr(0, size);
    rest_.remove_prefix(size);
    SkipBlanks();
    return taken;
  }
  // If only blanks are left, find_first_not_of gives npos, and the smaller size then empties the
  // rest.
  void SkipBlanks() { rest_.remove_prefix(std::min(rest_.find_first_not_of(Blanks), rest_.size())); }

  std::string_view rest_;
};

namespace {

// Whether one of the caption's texts and pictures is called so.
bool NamesPartOf(const std::string& caption, std::string_view words) {
  // The separators on both sides allow whole parts only: "use" is found in "Use, Icon" but not in
  // "Use all".
  const std::string parts = ", " + types::ToLower(caption) + ", ";
  return parts.find(", " + types::ToLower(words) + ", ") != parts.npos;
}

// How well the words name the control; more is better, 0 is not at all. What they name wholly counts most, or
// a tap on a disabled "Use" would go to "Use all"; then whether it can be reached.
int Likeness(const Control& control, std::string_view words) {
  const auto is = [&](std::string_view text) { return types::EqualsIgnoreCase(text, words); };
  const auto holds = [part = types::ToLower(words)](const std::string& text) {
    return types::ToLower(text).find(part) != text.npos;
  };
  // A whole name or line scores 12, or 13 if reachable, and a whole part of the caption 10 or 11.
  // Partial matches stay below, at 6 or less.
  constexpr int Wholly = 10;
  if (is(control.name) || is(control.ToString())) return Wholly + 2 + control.isReachable;
  if (NamesPartOf(control.caption, words)) return Wholly + control.isReachable;
  // The controls of a view share the beginning of their names, so the end tells more.
  const bool isEnd = types::ToLower(control.name).ends_with(types::ToLower(words));
  const int likeness = isEnd ? 3 : holds(control.name) ? 2 : holds(control.ToString());
  // Reachability adds 3 only to a match, or else every reachable control would fit any words. The
  // weakest reachable match thus has 4 and beats the best covered one, which has 3.
  return likeness && control.isReachable ? likeness + 3 : likeness;
}

Control Named(std::vector<Control> controls, std::string_view words) {
  // Starts at 1 so that controls with a likeness of 0 are removed even when nothing fits. Those
  // that share the best value remain, and more than one is an error, not a guess.
  int best = 1;
  for (const Control& control : controls) best = std::max(best, Likeness(control, words));
  std::erase_if(controls, [&](const Control& control) { return Likeness(control, words) < best; });
  if (controls.empty()) throw Nonsense(fmt::format("No control on the screen is called \"{}\"", words));
  if (controls.size() > 1) {
    throw Nonsense(fmt::format("\"{}\" fits {} controls, among them \"{}\" and \"{}\"", words,
                               controls.size(), controls[0].ToString(), controls[1].ToString()));
  }
  return controls.front();
}

// The touch is made all the same; this tells why it may have had no effect.
std::string Remark(const Control& control) {
  return control.isReachable ? "" : fmt::format("\"{}\" is covered or disabled.\n", control.name);
}

engine::Key KeyNamed(std::string_view name) {
  std::vector<std::string> names;
  for (const engine::Key key : types::EnumValues<engine::Key>()) {
    // The names are gathered on the way, so that the error can list them all when none has fitted.
    names.push_back(types::EnumName(key));
    if (types::EqualsIgnoreCase(names.back(), name)) return key;
  }
  throw Nonsense(fmt::format("There is no key {}; there are {}", name, fmt::join(names, ", ")));
}

}  // namespace

Finger::Finger(engine::Device& device, Step step) : device_(device), step_(std::move(step)) {
  // Without a step of the caller's, the device is stepped directly, and the comma makes the answer
  // true, so a wait then ends by time alone.
  if (!step_) step_ = [&device] { return device.Step(), true; };
}

std::string Finger::Do(std::string_view line) {
  Words words(line);
  if (words.AtEnd()) return "";
  if (words.Skip("screen")) return Show(words);
  if (words.Skip("tap")) return Tap(words);
  if (words.Skip("drag")) return Drag(words);
  if (words.Skip("key")) return Hold(words);
  if (words.Skip("panel")) return UsePanel(words);
  if (!words.Skip("wait")) {
    // Without its last full stop, which whoever tells the nonsense adds.
    throw Nonsense(fmt::format("There is no command {}. These are there:\n\n{}", words.Word("a command"),
                               commands.substr(0, commands.size() - 2)));
  }
  const double seconds = words.Seconds();
  words.End();
  Wait(seconds);
  return "";
}

std::string Finger::Show(Words& words) {
  words.End();
  const Screen screen = Look(device_);
  // Keeps the numbers as shown, so that later lines mean the same controls even when the screen
  // changes.
  numbered_ = screen.Reachable();
  return screen.ToString();
}

std::string Finger::Tap(Words& words) {
  const Control control = TakeControl(words);
  words.End();
  Touch(control.point, control.point, 0);
  return Remark(control);
}

std::string Finger::Drag(Words& words) {
  const Control control = TakeControl(words);
  if (words.Skip("to")) {
    const Control target = TakeControl(words);
    words.End();
    Touch(control.point, target.point, 0);
    return Remark(control) + Remark(target);
  }
  // The braces matter: they evaluate from left to right, so the first number is the way to the
  // right. The arguments of an ordinary call have no such order.
  const types::Vector2 way{words.Pixels(), words.Pixels()};
  Touch(control.point, control.point + way, words.LastSeconds());
  return Remark(control);
}

std::string Finger::Hold(Words& words) {
  const engine::Key key = KeyNamed(words.Word("a key"));
  const double seconds = words.LastSeconds();
  auto& keys = device_.Part<engine::Keys>();
  // Even with 0 seconds the key is down for a frame, since Wait steps before it looks at the time.
  keys.Press(key);
  Wait(seconds);
  keys.Release(key);
  WaitForAnswer();
  return "";
}

std::string Finger::UsePanel(Words& words) {
  const auto text = words.Quoted();
  const float value = text ? 0 : words.Number("a text in quotes or a number", -1e6f, 1e6f);
  words.End();
  auto& panel = device_.Part<engine::Gui>();
  try {
    text ? panel.Press(*text) : panel.Slide(value);
  } catch (const types::KeyNotFoundError& error) {
    throw Nonsense(error.what());
  }
  // The panel is drawn after the rules have run, which take up its request in the next frame.
  Wait();
  Wait();
  return "";
}

Control Finger::TakeControl(Words& words) {
  const Screen screen = Look(device_);
  // A name may also mean a control that cannot be reached, whereas numbers are given to reachable
  // ones only.
  if (const auto name = words.Quoted()) return Named(screen.controls, *name);

  // Before the first "screen" the numbers count what can be reached now.
  const std::vector<Control> numbered = numbered_ ? *numbered_ : screen.Reachable();
  const int count = static_cast<int>(numbered.size());
  // Numbers begin at 1, the vector at 0. With no controls the range is 1 to 0, which refuses every
  // number, so the index stays valid.
  const Control& meant = numbered
      [words.Number(fmt::format("a control: a name in quotes or one of {} numbers", count), 1, count) - 1];
  // It may have moved, or been covered, since it got its number.
  const auto found = std::ranges::find(screen.controls, meant.object, &Control::object);
  if (found == screen.controls.end())
    throw Nonsense(fmt::format("\"{}\" is no longer on the screen", meant.name));
  return *found;
}

void Finger::Touch(const types::Vector2& from, const types::Vector2& to, double seconds) {
  auto& pointers = device_.Part<engine::Pointers>();
  pointers.Press(from);
  // A drag needs a frame between press and move, so that the press is handled where it began. A
  // tap has the same point twice and skips this.
  if (from != to) {
    Wait();
    pointers.Move(to);
  }
  Wait(seconds);
  pointers.Release();
  WaitForAnswer();
}

void Finger::WaitForAnswer() {
  Wait();
  Wait();
}

// Runs at least one frame, even for 0 seconds, and stops early when step_ returns false. Added
// frame times may fall a little short of the end; the rounding keeps that from costing an extra
// frame.
void Finger::Wait(double seconds) {
  const double end = device_.clock().unscaledTime() + seconds;
  while (step_() && device_.clock().unscaledTime() + rx::TimeRounding < end) continue;
}

}  // namespace touch_screen
