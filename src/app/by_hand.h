#pragma once

#include <chrono>

#include "touch_screen/finger.h"

// Holds frames to the pace of the clock on the wall.
class RealTime {
 public:
  // Until the frame's time is over. What was missed, because the program was stopped or the machine too slow,
  // is not made up for.
  void WaitFor(double frameSeconds);

 private:
  using Clock = std::chrono::steady_clock;

  Clock::time_point next_ = Clock::now();
};

// Carries out the lines that a person types while the frames go on, until there are no more. The end of his
// input, which is Ctrl+D in a terminal, counts as Ctrl+C.
void PlayByHand(engine::Device& device, const touch_screen::Finger::Step& step);
