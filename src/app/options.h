#pragma once

#include <filesystem>
#include <optional>
#include <string_view>

struct Options {
  std::filesystem::path content = "content";
  std::filesystem::path saves = "saves";
  // Seconds of game time to play as fast as the machine can; without it the game runs in real time.
  std::optional<double> seconds;
  // Makes two runs draw the same random numbers; without it every run draws its own.
  std::optional<unsigned long long> seed;
  bool help = false;
};

extern const std::string_view usage;

// Raises ArgumentError where an argument is unknown, lacks its value or has one that it cannot take.
Options ParseOptions(int count, const char* const* arguments);
