#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/device/routines.h"

namespace runner {

// A class whose routines are cases. Each case gets a new object of it, which outlives the case's device.
class Scenario {
 public:
  virtual ~Scenario() = default;
  // When it raises, the case does not run.
  virtual void SetUp() {}
  // However the set-up or the case has ended.
  virtual void TearDown() {}
};

// Where a case that cannot pass is known to fail.
struct KnownFailure {
  // The name of a routine that is under way then: the case itself or one of its steps, however deep.
  std::string_view step = {};
  // A part of the reason, which tells this failure from others within that step.
  std::string_view reason = {};
};

struct CaseOptions {
  // Those that are not marked run only when they are asked for by name.
  bool isMarked = true;
  // On the device's clock, whatever its scale.
  int timeoutMs = 300'000;
  KnownFailure failsAt = {};
  // Nothing but its time-out ends it, so it runs only when it is the one case that is asked for.
  bool isEndless = false;
};

struct Case {
  std::string_view className;
  std::string_view name;
  CaseOptions options;
  std::unique_ptr<Scenario> (*make)();
  engine::Routine (*play)(Scenario& scenario);

  // "Class.Case"
  std::string FullName() const;
};

template <class T, auto Play>
Case CaseOf(std::string_view className, std::string_view name, CaseOptions options = {}) {
  return {className, name, options, []() -> std::unique_ptr<Scenario> { return std::make_unique<T>(); },
          [](Scenario& scenario) { return (static_cast<T&>(scenario).*Play)(); }};
}

// Those of the whole program: by the names of their classes, and within a class as its source lists them.
const std::vector<Case>& AllCases();

struct Listing {
  explicit Listing(const Case& listed);
};

}  // namespace runner

// Lists a routine of a scenario class as a case, with what CaseOptions has:
//
//   CASE(LootPlayableTest, Collect_Loot, .timeoutMs = 50'000);
#define CASE(Class, Name, ...)                  \
  const ::runner::Listing listing##Class##Name( \
      ::runner::CaseOf<Class, &Class::Name>(#Class, #Name, {__VA_ARGS__}))
