/*
 * Carries the sun round the sky by the game's clock and fits the light to it. One system creates
 * the sun's entity at the start; the other waits until that entity has its link and then updates
 * it in each frame. It eases its own reading of the clock towards the real one, turns that into an
 * angle and an intensity through SunlightAt, and lets the intensity drive the sky's colours and
 * the stars. The eased time is the only state kept between frames.
 */
#include <algorithm>
#include <cmath>

#include "core/binding/system_registry.h"
#include "core/db/world/weather.h"
#include "core/loop/time_provider.h"
#include "ecs/systems.h"
#include "engine/objects/scene_object.h"
#include "engine/rendering/lighting.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/transform_component.h"
#include "presentation/scenery_services.h"
#include "types/numbers.h"
#include "world/game_entities.h"
#include "world/weather/game_clock.h"
#include "world/weather/registration.h"

namespace Ecs::Environment {
namespace {

using namespace ::Db::Environment;
using ::Game::Sky::Stars::ISkyStarsService;
using MvUtils::TimeProvider::ITimeProvider;

constexpr float SECONDS_IN_DAY = SECONDS_IN_HOUR * HOURS_IN_DAY;

struct Sunlight {
  // In degrees.
  float angle;
  float intensity;
};

// By day the sun goes from sunrise to sunset at full strength, by night on to the next sunrise.
Sunlight SunlightAt(float secondOfDay, const Vo::SunSettings& sun) {
  // Dawn must come before dusk within the same day, because the length of the day is a divisor
  // below. With dawn at 6, dusk at 18 and angles of 0 and 180, noon gives a share of 0.5 and an
  // angle of 90.
  const float dawn = HoursToSeconds(sun.timeSettings.startTime);
  const float dusk = HoursToSeconds(sun.timeSettings.endTime);
  const auto [sunrise, sunset] = sun.angleSettings;
  if (dawn <= secondOfDay && secondOfDay <= dusk) {
    return {types::Lerp(sunrise, sunset, (secondOfDay - dawn) / (dusk - dawn)), 1};
  }
  // The night runs over midnight, so the hours before dawn are counted on from the last dusk. With
  // the same figures, 3 o'clock is 3 + 6 = 9 hours after dusk, out of 12, so progress is 0.75.
  const float sinceDusk = secondOfDay < dawn ? secondOfDay + (SECONDS_IN_DAY - dusk) : secondOfDay - dusk;
  const float progress = sinceDusk / (SECONDS_IN_DAY - (dusk - dawn));
  // Adding 360 keeps the sun turning the same way, here from 180 to 360, instead of back. It also
  // meets the day's first angle without a jump.
  return {types::Lerp(sunset, sunrise + 360, progress), sun.nightSunIntensity.Evaluate(progress)};
}

class SunInitializeSystem final : public Implements<ecs::IInitializeSystem> {
 public:
  INJECT(SunInitializeSystem(GameContext& game)) : game_(game) {}

  void Initialize() override { CreateSun(game_); }

 private:
  GameContext& game_;
};

// Turns the sun, and sets its light, the colours of the air and the stars to go with it.
class SunRotationSystem final : public Implements<ecs::IExecuteSystem> {
 public:
  INJECT(SunRotationSystem(GameContext& game, EnvironmentContext& environment, ITimeProvider& time,
                           IWeatherBase& weather, IEnvironmentSettings& settings, ISkyStarsService& stars))
      : game_(game),
        environment_(environment),
        time_(time),
        weather_(weather),
        settings_(settings),
        stars_(stars) {}

  void Execute() override {
    GameEntity* const sun = game_.sunEntity();
    // Leaving before FollowClock is harmless: the lower bound there makes up for the time missed.
    if (!sun || !sun->hasLink()) return;
    FollowClock();
    const Sunlight light =
        SunlightAt(std::fmod(lastTimeTotalSeconds_, SECONDS_IN_DAY), weather_.SunSettings());

    sun->ReplaceRadius(light.intensity);
    const Vo::EnvironmentSettings& air = weather_.EnvironmentSettings();
    engine::RenderSettings& render = engine::RenderSettings::Current();
    render.ambientSkyColor = air.skyGradient.Evaluate(light.intensity);
    render.ambientEquatorColor = air.equatorGradient.Evaluate(light.intensity);
    stars_.SetAlpha(1 - light.intensity);
    sun->ReplaceRotation(types::Quaternion::AngleAxis(light.angle, sun->transform().Value->right()));
  }

 private:
  // The clock jumps once a second. The sun glides after it, and is never more than one tick behind.
  void FollowClock() {
    // If a tick is 60 game seconds and the clock jumps from 600 to 660, a frame of 0.02 seconds
    // moves the sun's time to 601.2. If the clock already stands at 50000 in the first frame, the
    // lower bound takes it straight to 49940.
    const std::int64_t now = Clock(environment_);
    lastTimeTotalSeconds_ =
        std::max(types::Lerp(lastTimeTotalSeconds_, static_cast<float>(now), time_.DeltaTime()),
                 static_cast<float>(now - settings_.RealSecondToGameSeconds()));
  }

  GameContext& game_;
  EnvironmentContext& environment_;
  ITimeProvider& time_;
  IWeatherBase& weather_;
  IEnvironmentSettings& settings_;
  ISkyStarsService& stars_;
  float lastTimeTotalSeconds_ = 0;
};

}  // namespace
}  // namespace Ecs::Environment

void Modules::World::Weather::RegisterSunSystems(SystemRegistry& registry) {
  using namespace Ecs::Environment;
  registry.Add<SunInitializeSystem, SunRotationSystem>();
}
