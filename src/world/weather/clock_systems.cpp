/*
 * Keeps the game's clock and derives day or night from it. Initialising makes sure that the clock
 * exists, an interval step adds game seconds to the total, and a new total makes the time of day
 * be worked out again. The total is the only source: the time of day never feeds back into it.
 */
#include "core/binding/system_registry.h"
#include "core/db/world/environment.h"
#include "core/systems/interval_execute_system.h"
#include "core/systems/request_system.h"
#include "types/numbers.h"
#include "world/generated/environment_matcher.h"
#include "world/weather/game_clock.h"
#include "world/weather/registration.h"

namespace Ecs::Environment {
namespace {

using namespace ::Db::Environment;
using MvUtils::TimeProvider::ITimeProvider;

class EnvironmentInitializeSystem final : public Implements<ecs::IInitializeSystem> {
 public:
  INJECT(EnvironmentInitializeSystem(EnvironmentContext& environment)) : environment_(environment) {}

  void Initialize() override {
    // A saved game has brought its own clock.
    if (!environment_.isEnvironment()) {
      // Has to come first, since the next two lines need the entity that this flag brings into
      // being.
      environment_.isEnvironment(true);
      environment_.environmentEntity()->AddTimeTotalSeconds(0);
      environment_.environmentEntity()->AddTimeOfDay(Vo::ETimeOfDay::Night);
    }
    // Outside the condition, so a saved game gets this as well. It is the player entity of the
    // environment context, not the one in GameContext.
    environment_.isPlayer(true);
    environment_.playerEntity()->AddTemperature({0, Vo::EWeatherStatusType::Heat});
  }

 private:
  EnvironmentContext& environment_;
};

// Moves the clock on once a second.
class TimeSystem final : public Extends<IntervalExecuteSystem> {
 public:
  INJECT(TimeSystem(ITimeProvider& time, EnvironmentContext& environment, IEnvironmentSettings& settings))
      : Extends(time, 1), environment_(environment), settings_(settings) {}

 private:
  void UpdateInterval() override {
    if (!environment_.isEnvironment()) return;
    // Held in 64 bits so that the sum cannot overflow before it is saturated: 2147483600 + 60
    // would not fit into an int.
    const std::int64_t now = Clock(environment_);
    environment_.environmentEntity()->ReplaceTimeTotalSeconds(
        types::Saturate(now + settings_.RealSecondToGameSeconds()));
  }

  EnvironmentContext& environment_;
  IEnvironmentSettings& settings_;
};

class TimeOfDaySystem final : public AAddedSystem<EnvironmentEntity> {
 public:
  INJECT(TimeOfDaySystem(EnvironmentContext& environment, ITimeOfDayBase& timeOfDayBase))
      : AAddedSystem(environment, EnvironmentMatcher::TimeTotalSeconds()),
        day_(timeOfDayBase.DayTimeSettings()) {}

 private:
  void OnAdded(EnvironmentEntity& environment) override {
    const auto hour = static_cast<float>(HourOfDay(environment.timeTotalSeconds().Value));
    // The start belongs to the day and the end does not. With 6 and 20, a total of 72000 is hour
    // 20 and so Night, while 71999 is still hour 19 and Day. The start must lie below the end, as
    // a span across midnight would match no hour.
    const bool isDay = day_.startTime <= hour && hour < day_.endTime;
    environment.ReplaceTimeOfDay(isDay ? Vo::ETimeOfDay::Day : Vo::ETimeOfDay::Night);
  }

  Vo::TimeSettings day_;
};

}  // namespace
}  // namespace Ecs::Environment

void Modules::World::Weather::RegisterClockSystems(SystemRegistry& registry) {
  using namespace Ecs::Environment;
  registry.Add<EnvironmentInitializeSystem, TimeSystem, TimeOfDaySystem>();
}
