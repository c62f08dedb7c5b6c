#pragma once

#include <deque>
#include <optional>
#include <string>

#include "types/value_map.h"

namespace kits {

struct ReportedEvent {
  std::string name;
  std::optional<types::ValueMap> parameters = {};

  // "craft{item=Axe;count=1}"; the name alone for an event that came without a map.
  std::string ToString() const { return parameters ? name + '{' + parameters->ToString() + '}' : name; }
};

// What the stand-in of a kit was told, oldest first. It forgets the oldest, so that a long game does not
// grow.
class ReportedEvents : public std::deque<ReportedEvent> {
 public:
  static constexpr std::size_t Limit = 1000;

  void Add(ReportedEvent event) {
    if (size() == Limit) pop_front();
    push_back(std::move(event));
  }
};

// The stand-ins of two analytics kits that take nothing but events.

struct FakeFlurry {
  ReportedEvents events;

  void LogEvent(const std::string& eventId, std::optional<types::ValueMap> parameters) {
    events.Add({eventId, std::move(parameters)});
  }
};

struct FakeEngineAnalytics {
  ReportedEvents events;

  void CustomEvent(const std::string& name, std::optional<types::ValueMap> parameters) {
    events.Add({name, std::move(parameters)});
  }
};

}  // namespace kits
