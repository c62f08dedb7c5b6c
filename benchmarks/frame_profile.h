#pragma once

#include <chrono>
#include <cstddef>
#include <string>
#include <typeinfo>
#include <unordered_map>
#include <vector>

#include "engine/device/frame.h"

class MainBootstrap;
namespace engine {
class Device;
}

// Shares the time and the allocations of frames out among the game's systems, and what is left among the
// moments of the frame. Reading the clock so often slows the frames; it is taken off what is told.
class FrameProfile {
 public:
  struct Share {
    std::string name;
    // For each frame.
    double seconds = 0;
    double allocations = 0;
  };

  // Of a game that has run for a while: what hooks into a moment later is counted for the next one.
  FrameProfile(engine::Device& device, MainBootstrap& loop);
  ~FrameProfile();

  // Steps the device.
  void Step();

  // The dearest first.
  std::vector<Share> Systems() const;
  std::vector<Share> Moments() const;

 private:
  using Clock = std::chrono::steady_clock;

  struct Account {
    double seconds = 0;
    std::size_t allocations = 0;
    std::size_t laps = 0;
  };

  void StartWatch();
  void Lap(Account& account);
  Share ShareOf(std::string name, const Account& account) const;

  engine::Device& device_;
  MainBootstrap& loop_;
  std::vector<engine::Hook> hooks_;
  std::unordered_map<const std::type_info*, Account> systems_;
  std::vector<Account> moments_;
  int frames_ = 0;
  // What a lap takes in which nothing is done.
  double emptyLapSeconds_ = 0;

  Clock::time_point lapStart_;
  std::size_t allocationsAtLapStart_ = 0;
  Clock::time_point watchStart_;
  double threadSecondsAtWatchStart_ = 0;
};
