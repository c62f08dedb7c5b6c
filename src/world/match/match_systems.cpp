/*
 * Keeps the sky, the clock and the frame rates of a match. MatchInitializeSystem creates the
 * components that the two per-frame systems then change in place, so it must run before their
 * first Execute. FpsSystem collects figures from FpsService, which can also sum up such a list,
 * and SkySystem passes the name in an added Sky component to SkyService.
 */
#include <algorithm>
#include <cmath>
#include <limits>

#include "actions/interact_info.h"
#include "core/binding/system_registry.h"
#include "core/db/presentation/looks.h"
#include "core/loop/time_provider.h"
#include "core/systems/request_system.h"
#include "engine/rendering/lighting.h"
#include "game_model/generated/game_context.h"
#include "world/generated/current_time_component.h"
#include "world/generated/fps_component.h"
#include "world/generated/match_context.h"
#include "world/generated/match_matcher.h"
#include "world/generated/sky_component.h"
#include "world/match/match_services.h"
#include "world/match/registration.h"

namespace Ecs::Match {
namespace {

using namespace Services;
using namespace Services::Fps;
using ::Db::Prefabs::IMaterialsBase;
using MvUtils::TimeProvider::ITimeProvider;

class FpsService final : public Implements<IFpsService> {
 public:
  INJECT(FpsService(ITimeProvider& time)) : time_(time) {}

  // A step of 0.02 seconds gives 50.
  float GetFps() const override { return 1 / time_.DeltaTime(); }

  FpsData CalcMatchFpsData(std::span<const float> fpsList) const override {
    // Starts at the largest double so that the first ordinary figure replaces it.
    double min = std::numeric_limits<double>::max();
    double max = 0;
    double sum = 0;
    // Each float is widened to double before it is compared and added, so a long list loses little
    // precision in the sum.
    for (const double fps : fpsList) {
      min = std::min(min, fps);
      max = std::max(max, fps);
      // One infinite figure, from a frame in which no time passed, makes the sum and so the
      // average infinite, and the maximum too.
      sum += fps;
    }
    // For an empty list the division is 0.0 / 0.0, which yields no number rather than a fault,
    // because both sides are doubles.
    return {ToHundredths(min), ToHundredths(max), ToHundredths(sum / static_cast<double>(fpsList.size()))};
  }

 private:
  // Halves go to the even neighbour.
  static double ToHundredths(double number) {
    const double hundredths = number * 100;
    // 59.946 becomes 5994.6, then 5995, then 59.95. The largest double overflows when multiplied
    // by 100, so it comes back as it was, and so do infinity and no number.
    return std::isfinite(hundredths) ? std::nearbyint(hundredths) / 100 : number;
  }

  ITimeProvider& time_;
};

class SkyService final : public Implements<ISkyService> {
 public:
  INJECT(SkyService(IMaterialsBase& materials)) : materials_(materials) {}

  void SetSky(std::string_view materialName) override {
    engine::RenderSettings::Current().skybox = materials_.Get(materialName);
  }

 private:
  IMaterialsBase& materials_;
};

class MatchInitializeSystem final : public Implements<ecs::IInitializeSystem> {
 public:
  INJECT(MatchInitializeSystem(GameContext& game, MatchContext& match)) : game_(game), match_(match) {}

  void Initialize() override {
    // Whatever the game context held here before is overwritten with nothing.
    game_.ReplaceInteractInfo(std::nullopt);
    match_.ReplaceCurrentTime(0);
    match_.SetFps({});
    match_.SetPersistenceTimer(0);
  }

 private:
  GameContext& game_;
  MatchContext& match_;
};

class MatchCurrentTimeSystem final : public Implements<ecs::IExecuteSystem> {
 public:
  INJECT(MatchCurrentTimeSystem(MatchContext& match, ITimeProvider& time)) : match_(match), time_(time) {}

  // Adds up the steps in place: after steps of 0.02 and 0.03 seconds the value is 0.05.
  void Execute() override { match_.currentTime().Value += time_.DeltaTime(); }

 private:
  MatchContext& match_;
  ITimeProvider& time_;
};

class FpsSystem final : public Implements<ecs::IExecuteSystem> {
 public:
  INJECT(FpsSystem(MatchContext& match, IFpsService& fps)) : match_(match), fps_(fps) {}

  // The list starts empty in MatchInitializeSystem and grows by one figure with each Execute.
  void Execute() override { match_.fps().FpsList.push_back(fps_.GetFps()); }

 private:
  MatchContext& match_;
  IFpsService& fps_;
};

class SkySystem final : public AAddedSystem<MatchEntity> {
 public:
  INJECT(SkySystem(MatchContext& match, ISkyService& sky))
      : AAddedSystem(match, MatchMatcher::Sky()), sky_(sky) {}

 private:
  void OnAdded(MatchEntity& entity) override { sky_.SetSky(entity.sky().Name); }

  ISkyService& sky_;
};

}  // namespace
}  // namespace Ecs::Match

void Modules::World::Match::BindSkyService(inject::Container& container) {
  using namespace Ecs::Match;
  container.BindInterfaces<SkyService>().Single();
}
void Modules::World::Match::BindFpsService(inject::Container& container) {
  using namespace Ecs::Match;
  container.BindInterfaces<FpsService>().Single();
}

void Modules::World::Match::RegisterMatchSystems(SystemRegistry& registry) {
  using namespace Ecs::Match;
  registry.Add<SkySystem, MatchInitializeSystem, MatchCurrentTimeSystem, FpsSystem>();
}
