/*
 * Steps the game while carrying out typed lines. The finger gets the same step that the main loop
 * uses, so input is also read during the frames that a command itself takes.
 */
#include "by_hand.h"

#include <fmt/format.h>
#include <unistd.h>

#include <algorithm>
#include <csignal>
#include <thread>

#include "line_reader.h"
#include "terminal_log.h"

void RealTime::WaitFor(double frameSeconds) {
  next_ += std::chrono::duration_cast<Clock::duration>(std::chrono::duration<double>(frameSeconds));
  // After a lag of half a second the next frame is due now, instead of many frames following
  // without a pause.
  next_ = std::max(next_, Clock::now());
  std::this_thread::sleep_until(next_);
}

void PlayByHand(engine::Device& device, const touch_screen::Finger::Step& step) {
  LineReader terminal;
  const auto listenAndStep = [&] { return terminal.Listen(), step(); };
  touch_screen::Finger finger(device, listenAndStep);
  if (isatty(STDIN_FILENO))
    Say("Type screen to look around; ./play --help tells the other commands. Ctrl+C ends the game.\n");
  while (listenAndStep()) {
    try {
      if (const auto line = terminal.Next()) Say(finger.Do(*line));
    } catch (const touch_screen::Nonsense& nonsense) {
      Say(fmt::format("{}.\n", nonsense.what()));
    }
    if (terminal.HasEnded()) std::raise(SIGINT);
  }
}
