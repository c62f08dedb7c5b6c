// One layer of clouds drifts after the player. Its entity mirrors whether it rains, for its view.

#include "core/binding/system_registry.h"
#include "core/db/world/weather.h"
#include "core/systems/interval_execute_system.h"
#include "ecs/entity_lists.h"
#include "engine/device/device.h"
#include "game_model/generated/clouds_component.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/position_component.h"
#include "game_model/generated/rotation_component.h"
#include "presentation/cameras/scene_cameras.h"
#include "types/random.h"
#include "world/game_entities.h"
#include "world/generated/time_of_day_component.h"
#include "world/weather/game_clock.h"
#include "world/weather/rain_service.h"
#include "world/weather/registration.h"

namespace Ecs::Environment {
namespace {

using namespace ::Db::Environment;
using ::Game::Models::Camera::Impl::PlayerCameraHolder;
using ::Game::Models::Rain::IRainService;
using MvUtils::TimeProvider::ITimeProvider;
using types::Quaternion;
using types::Vector3;

// The rain service, the movement system and the colour system share this one definition, so clouds
// marked as destroyed drop out of all three at once.
const ecs::Group<GameEntity>& CloudsIn(GameContext& game) {
  return game.GetGroup(GameMatcher::Clouds().NoneOf(GameMatcher::Destroyed()));
}

// Holds the state of the rain in its own fields and copies the flag onto the clouds whenever it is
// set. EnableRainSystem decides when to call it, and CloudsColorSystem reads only the copy.
class RainService final : public Implements<IRainService> {
 public:
  INJECT(RainService(GameContext& game, EnvironmentContext& environment))
      : clouds_(CloudsIn(game)), environment_(environment) {}

  bool HasRain() const override { return hasRain_; }
  int RainStartTime() const override { return rainStartTime_; }
  int LastTimeOfSettingRandomRainState() const override { return lastRollTime_; }

  void SetRandomRainState(float chance) override {
    // The time is noted before the roll and whatever its result, so a roll that fails also starts
    // the cooldown between tries. A failed roll goes on through SetRainState with false, which
    // leaves the start time alone.
    lastRollTime_ = Clock(environment_);
    SetRainState(engine::Device::Current().random().Value() < chance);
  }

  void SetRainState(bool hasRain) override {
    hasRain_ = hasRain;
    // Only a beginning is stamped. EnableRainSystem still needs the start after the rain is over,
    // to work out when the next may come. Setting rain while it already rains starts its duration
    // afresh.
    if (hasRain) rainStartTime_ = Clock(environment_);
    // The loop walks a copy, so that replacing a component of a member cannot disturb the group in
    // the middle of the walk.
    for (GameEntity* clouds : ecs::Copy(clouds_)) clouds->ReplaceClouds(hasRain);
  }

 private:
  const ecs::Group<GameEntity>& clouds_;
  EnvironmentContext& environment_;
  bool hasRain_ = false;
  // Zero counts as a rain that began when the clock stood at zero. With a duration of 2 hours and
  // a cooldown of 5 after it, the first roll cannot come before hour 7.
  int rainStartTime_ = 0;
  int lastRollTime_ = 0;
};

class CloudsInitializeSystem final : public Implements<ecs::IInitializeSystem> {
 public:
  INJECT(CloudsInitializeSystem(GameContext& game)) : game_(game) {}

  void Initialize() override {
    CreateEnvironment(game_, "Clouds", Vector3::Zero, Quaternion::Identity)->AddClouds(false);
  }

 private:
  GameContext& game_;
};

// Ends a rain that has lasted its time, and rolls for the next once both cooldowns are over.
class EnableRainSystem final : public Extends<IntervalExecuteSystem> {
 public:
  INJECT(EnableRainSystem(ITimeProvider& time, EnvironmentContext& environment, IRainService& rain,
                          IWeatherBase& weather))
      : Extends(time, 1), environment_(environment), rain_(rain), settings_(weather.RainyWeatherSettings()) {}

 private:
  // With a duration of 2 hours, a cooldown of 5 after a rain and one of 3 after a try, a rain
  // begun at hour 10 ends just after 12. The next roll comes at 17, and if it fails, another at
  // 20. The end is computed from the start, so a rain that is stopped early does not shorten the
  // cooldown.
  void UpdateInterval() override {
    const auto now = static_cast<float>(Clock(environment_));
    const float rainEnd = static_cast<float>(rain_.RainStartTime()) + HoursToSeconds(settings_.duration);
    if (rain_.HasRain()) {
      // The comparison is strict, so it still rains in the very second of the end. The return
      // below applies in either case: a pass that ends a rain does not roll for a new one.
      if (rainEnd < now) rain_.SetRainState(false);
      return;
    }
    const auto lastRoll = static_cast<float>(rain_.LastTimeOfSettingRandomRainState());
    if (now < rainEnd + HoursToSeconds(settings_.cooldownAfterSpawn)) return;
    if (now < lastRoll + HoursToSeconds(settings_.cooldownAfterTrying)) return;
    rain_.SetRandomRainState(settings_.chanceOfSpawning);
  }

  EnvironmentContext& environment_;
  IRainService& rain_;
  // A copy taken at construction, unlike in CloudsColorSystem, which asks the table again in each
  // frame.
  Vo::RainyWeatherSettings settings_;
};

class CloudsMovementSystem final : public Implements<ecs::IExecuteSystem> {
 public:
  INJECT(CloudsMovementSystem(GameContext& game, ITimeProvider& time, IWeatherBase& weather))
      : game_(game), clouds_(CloudsIn(game)), time_(time), settings_(weather.CloudsSettings()) {}

  void Execute() override {
    for (GameEntity* clouds : ecs::Copy(clouds_)) {
      Turn(*clouds);
      Follow(*clouds);
    }
  }

 private:
  void Turn(GameEntity& clouds) const {
    Vector3 angles = clouds.rotation().Value.ToEuler();
    angles.y += settings_.rotationSpeed;
    clouds.ReplaceRotation(Quaternion::FromEuler(angles));
  }

  // Covers a share of the remaining gap in each frame: at a speed of 0.5 and a frame of 0.02
  // seconds, one hundredth of it. Without a player the clouds stay where they are.
  void Follow(GameEntity& clouds) {
    const GameEntity* const player = game_.playerEntity();
    if (!player) return;
    followPoint_ = types::Lerp(followPoint_, player->position().Value,
                               time_.DeltaTime() * settings_.speedMovingToPlayer);
    clouds.ReplacePosition(followPoint_);
  }

  GameContext& game_;
  const ecs::Group<GameEntity>& clouds_;
  ITimeProvider& time_;
  Vo::CloudsSettings settings_;
  // The glide goes on from this point and not from the entity's position, so a position set
  // elsewhere is overwritten in the next frame that has a player. One point is enough for one
  // layer.
  Vector3 followPoint_;
};

// Tints the clouds that the player's camera draws. The colours of the night win over those of rain.
class CloudsColorSystem final : public Implements<ecs::IExecuteSystem> {
 public:
  INJECT(CloudsColorSystem(GameContext& game, EnvironmentContext& environment, PlayerCameraHolder& camera,
                           ITimeProvider& time, IWeatherBase& weather, IEnvironmentSettings& settings))
      : clouds_(CloudsIn(game)),
        environment_(environment),
        camera_(camera),
        time_(time),
        weather_(weather),
        settings_(settings) {}

  // Needs the environment entity with its time of day. Any time other than night counts as day
  // here, and then the flag on the clouds picks the colours.
  void Execute() override {
    if (environment_.environmentEntity()->timeOfDay().Value == Vo::ETimeOfDay::Night) {
      BlendTowards(weather_.CloudsSettings().nightCloudsColorSettings);
      return;
    }
    for (const GameEntity* clouds : clouds_) {
      BlendTowards(clouds->clouds().RainEnabled ? weather_.RainyWeatherSettings().cloudsColorSettings
                                                : weather_.CloudsSettings().dayCloudsColorSettings);
    }
  }

 private:
  void BlendTowards(const Vo::CloudsColorSettings& colors) const {
    engine::CloudsEffect* const effect = camera_.GetCloudCamera();
    if (!effect) return;
    // The pace follows game time: with a multiplier of 0.001, 60 game seconds to a real one and a
    // frame of 0.02 seconds, the share is 0.0012. The blend starts from the colours now on the
    // effect, so a change of target causes no jump.
    const float share = colors.speedMultiplierToChangeColor *
                        static_cast<float>(settings_.RealSecondToGameSeconds()) * time_.DeltaTime();
    effect->lightColor(types::Lerp(effect->lightColor(), colors.lightColor, share));
    effect->shadowColor(types::Lerp(effect->shadowColor(), colors.shadowColor, share));
  }

  const ecs::Group<GameEntity>& clouds_;
  EnvironmentContext& environment_;
  PlayerCameraHolder& camera_;
  ITimeProvider& time_;
  IWeatherBase& weather_;
  IEnvironmentSettings& settings_;
};

}  // namespace
}  // namespace Ecs::Environment

void Modules::World::Weather::BindRainService(inject::Container& container) {
  using namespace Ecs::Environment;
  // There must be a single instance, since the start of the rain and the last roll live in its
  // fields.
  container.BindSelfAndInterfaces<RainService>().Single();
}

void Modules::World::Weather::RegisterRainSystems(SystemRegistry& registry) {
  using namespace Ecs::Environment;
  registry.Add<CloudsInitializeSystem, EnableRainSystem, CloudsMovementSystem, CloudsColorSystem>();
}
