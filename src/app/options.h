#pragma once

#include <filesystem>
#include <optional>
#include <string>

struct Options {
  std::filesystem::path content = "content";
  std::filesystem::path saves = "saves";
  // Seconds of game time to play as fast as the machine can.
  std::optional<double> seconds;
  // Lines for the finger, played as fast as the machine can; "-" is the standard input.
  std::optional<std::filesystem::path> script;
  // Where to start; without it, where a player does.
  std::optional<std::string> scene;
  // Makes two runs draw the same random numbers; without it every run draws its own.
  std::optional<unsigned long long> seed;
  // What to do with the scenarios in place of playing.
  enum class Scenarios { Nothing, List, RunMarked, RunNamed };
  Scenarios scenarios = Scenarios::Nothing;
  // A part of the names of the cases to run.
  std::string scenarioText;
  bool help = false;

  bool IsRealTime() const { return !seconds && !script; }
};

std::string Usage();

// Raises ArgumentError where an argument is unknown, lacks its value or has one that it cannot take.
Options ParseOptions(int count, const char* const* arguments);
