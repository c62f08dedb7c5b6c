#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "touch_screen/screen.h"
#include "types/errors.h"

namespace touch_screen {

// A line that cannot be carried out; its text says why, to a person.
class Nonsense : public types::Error {
 public:
  using Error::Error;
};

// The lines that a Finger takes, explained.
extern const std::string_view commands;

// Does what lines of text say, with touches that go the way of a person's.
class Finger {
 public:
  // Lets one frame pass; false when there will be no more.
  using Step = std::function<bool()>;

  // Without a step it steps the device itself.
  explicit Finger(engine::Device& device, Step step = nullptr);

  // Returns when all that the line says is done, with what there is to tell. An empty line and all that
  // follows a # do nothing. Nonsense is raised before anything is touched.
  std::string Do(std::string_view line);

 private:
  class Words;

  std::string Show(Words& words);
  std::string Tap(Words& words);
  std::string Drag(Words& words);
  std::string Hold(Words& words);
  std::string UsePanel(Words& words);
  Control TakeControl(Words& words);
  void Touch(const types::Vector2& from, const types::Vector2& to, double seconds);
  // The game takes up the end of a touch in one frame, and tells in the next what lies before the player
  // then.
  void WaitForAnswer();
  // At least one frame.
  void Wait(double seconds = 0);

  engine::Device& device_;
  Step step_;
  // As "screen" numbered them last.
  std::optional<std::vector<Control>> numbered_;
};

}  // namespace touch_screen
