/*
 * Checks the world's clock, day and night, temperature with its debuffs, rain, clouds and sun by
 * running the registered systems on simulated time. Weather is the base fixture; the others add
 * their own systems to its clock and write settings into the tables before Start. A test then
 * usually sets the game time, lets a second pass so that the systems react, and reads the result
 * from entities, services or rendering state. Since the clock stands still by default, expected
 * values follow from the time that was set; tests that need it to run choose a pace first.
 */
#include "core/db/tables/environment.h"
#include "core/generated/scheduler_context.h"
#include "core/scheduler/scheduled_actions.h"
#include "engine/objects/scene_object.h"
#include "engine/rendering/lighting.h"
#include "game_model/generated/clouds_component.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/position_component.h"
#include "game_model/generated/radius_component.h"
#include "game_model/generated/rotation_component.h"
#include "game_model/generated/uid_component.h"
#include "inventory/container_item_factory.h"
#include "inventory/generated/container_context.h"
#include "inventory/generated/container_item_entity.h"
#include "presentation/cameras/scene_cameras.h"
#include "presentation/scenery_services.h"
#include "rules_test.h"
#include "survival/generated/attribute_context.h"
#include "survival/generated/buff_context.h"
#include "survival/generated/buff_matcher.h"
#include "survival/generated/buff_model_component.h"
#include "survival/generated/thirst_component.h"
#include "world/generated/temperature_component.h"
#include "world/generated/time_of_day_component.h"
#include "world/weather/game_clock.h"
#include "world/weather/rain_service.h"
#include "world/weather/registration.h"
#include "world/weather/weather_debuffs.h"

namespace {

using namespace Db::Environment;
using namespace Ecs::Environment;
using Core::Utils::BooleanOperators::BooleanOperatorType;
using Db::EObjectType;
using Game::Models::Camera::Impl::PlayerCameraHolder;
using testing::ElementsAre;
using testing::IsEmpty;
using types::Color;
using types::Quaternion;
using types::Vector3;
using Vo::ETimeOfDay;

constexpr int Hour = SECONDS_IN_HOUR;

// Its clock stands still between the ticks and the times that a test sets.
class Weather : public RulesTest {
 protected:
  Weather() {
    Use(Modules::World::Weather::RegisterClockSystems);
    Pace(0);
  }

  // Writes straight into the settings table, so a test can override the zero from the constructor
  // before it calls Start.
  void Pace(int gameSeconds) {
    Table<Impls::EnvironmentSettingsBase>().realSecondToGameSeconds = gameSeconds;
  }
  Impls::WeatherBase& Sky() { return Table<Impls::WeatherBase>(); }
  EnvironmentEntity& Air() { return *contexts().environment().environmentEntity(); }
  int Now() { return Clock(contexts().environment()); }
  // A whole second, so one tick of every interval.
  void TickAt(int totalSeconds) {
    // The tick that follows still adds the pace, so systems see exactly this time only while the
    // pace is 0.
    Air().ReplaceTimeTotalSeconds(totalSeconds);
    StepBy(1);
  }
};

TEST_F(Weather, TheClockTicksOnceForEachWholeSecondAndKeepsTheRest) {
  Pace(60);
  Start();
  EXPECT_EQ(Now(), 0);
  // Two whole seconds at 60 give 120; the half left over joins the next half second to make the
  // third tick and 180.
  StepBy(2.5);
  EXPECT_EQ(Now(), 120);
  StepBy(0.5);
  EXPECT_EQ(Now(), 180);
  // A full step of 60 would pass the largest 32-bit value, so the clock has to stop at that limit
  // instead of wrapping to a negative time.
  TickAt(INT32_MAX - 1);
  EXPECT_EQ(Now(), INT32_MAX);
}

TEST_F(Weather, DayLastsFromItsFirstWholeHourUntilItsEnd) {
  Start();
  // Both bounds are tested one second before and exactly on the hour: 6:00 already counts as day
  // and 20:00 already as night. Hour 30 is 6:00 on the next day, which shows that the time of day
  // repeats every 24 hours.
  for (const auto& [seconds, expected] : {std::pair{6 * Hour - 1, ETimeOfDay::Night},
                                          {6 * Hour, ETimeOfDay::Day},
                                          {20 * Hour - 1, ETimeOfDay::Day},
                                          {20 * Hour, ETimeOfDay::Night},
                                          {30 * Hour, ETimeOfDay::Day}}) {
    TickAt(seconds);
    EXPECT_EQ(Air().timeOfDay().Value, expected) << seconds;
  }
}

TEST_F(Weather, ALoadedClockGoesOnAndGivesItsTimeOfDayInTheFirstFrame) {
  // Composing first makes the contexts available, so the environment entity can be filled as a
  // loaded game would have it before the systems start.
  Compose();
  contexts().environment().isEnvironment(true);
  Air().AddTimeTotalSeconds(12 * Hour);
  Start();
  EXPECT_EQ(Now(), 12 * Hour);
  EXPECT_EQ(Air().timeOfDay().Value, ETimeOfDay::Day);
  // The loaded entity is one of these two, so a start that made a further entity in this context
  // would fail here.
  EXPECT_EQ(contexts().environment().count(), 2u);
}

// With the shipped hours: 1C at 0:00, 2C at 3:00, 0H at 8:00, 2H at 14:00.
class Temperatures : public Weather {
 protected:
  Temperatures() {
    UseSurvival();
    UseInventory();
    Use(Modules::World::Weather::RegisterTemperatureSystems, Modules::World::Weather::BindDebuffFactory);
    // Chill takes 2 thirst every 10 seconds, mild takes none. The bound fits as the left operand
    // of the operator: for mild, 1H >= 0H holds at 8:00, while 1H >= 2H fails at 14:00.
    Table<Impls::TemperatureDebuffBase>().debuffs = {
        {{}, "chill", "Chill", -2, 10, "2C", BooleanOperatorType::LessOrEqualThen},
        {{}, "mild", "Mild", 0, 10, "1H", BooleanOperatorType::GreaterOrEqualThen}};
  }

  // Puts one item into the equipment container by that container's uid, so the equipment entity
  // has to exist already. The running index gives each item a slot of its own.
  void Wear(EObjectType kind) {
    ContainerItemEntity* const item = Get<Game::Models::Container::IContainerItemFactory>().Create(kind);
    item->AddInContainer(contexts().container().equipmentEntity()->uid().Value);
    item->AddCount(1);
    item->AddIndex(worn_++);
  }

  Vo::Temperature Felt() { return contexts().environment().playerEntity()->temperature().Value; }

  std::vector<std::string> Debuffs() {
    std::vector<std::string> ids;
    for (const BuffEntity* buff : contexts().buff().GetGroup(BuffMatcher::BuffModel())) {
      using Ecs::Environment::Utils::EnvironmentBuff;
      // Buffs from other sources can share this context; the cast yields null for them and they
      // are left out.
      if (const auto* debuff = dynamic_cast<EnvironmentBuff*>(buff->buffModel().Value.get()))
        ids.push_back(debuff->Id);
    }
    return ids;
  }

  int worn_ = 0;
};

// At 0:00 the air is 1C, so the 2C and 1C clothes bring it to 4C and the 3H helmet does not count.
// At 14:00 the air is 2H and only the helmet counts, giving 5H. Sneakers have no entry in the
// table and add nothing. The last check shows that clothing changes what the player feels, not the
// air.
TEST_F(Temperatures, ClothingOfTheAirsKindAddsItsLevels) {
  Table<Impls::ClothingTemperatureBase>().clothes = {
      {EObjectType::Windbreaker, "2C"}, {EObjectType::Pants, "1C"}, {EObjectType::FootballHelmet, "3H"}};
  Start();
  for (const EObjectType kind :
       {EObjectType::Windbreaker, EObjectType::Pants, EObjectType::FootballHelmet, EObjectType::Sneakers}) {
    Wear(kind);
  }
  TickAt(0);
  EXPECT_EQ(Felt(), Vo::Temperature::Parse("4C"));
  TickAt(14 * Hour);
  EXPECT_EQ(Felt(), Vo::Temperature::Parse("5H"));
  EXPECT_EQ(Air().temperature().Value, Vo::Temperature::Parse("2H"));
}

TEST_F(Temperatures, ADebuffComesOnceCostsThirstEachPeriodAndGoesWithItsInterval) {
  // Thirst would otherwise fall by itself and blur the debuff's own cost.
  LeaveOut("PlayerDecreaseThirstBuffSystem");
  Start();
  const auto thirst = [this] { return contexts().attribute().playerEntity()->thirst().Value; };
  EXPECT_THAT(Debuffs(), IsEmpty());
  TickAt(3 * Hour);
  const float before = thirst();
  // 8 stays short of the period of 10, so nothing is taken yet; 3 more pass it once, which costs
  // 2. The single "chill" also shows that repeated ticks at the same temperature do not stack the
  // debuff.
  Play(8);
  EXPECT_THAT(Debuffs(), ElementsAre("chill"));
  EXPECT_EQ(thirst(), before);
  Play(3);
  EXPECT_EQ(thirst(), before - 2);

  TickAt(8 * Hour);
  EXPECT_THAT(Debuffs(), ElementsAre("mild"));
  // The scheduled action carries the debuff's display name. It has to go together with the buff,
  // or thirst would keep falling after the cold has passed.
  EXPECT_EQ(GetEntityByName(contexts().scheduler(), "Chill"), nullptr);
  TickAt(14 * Hour);
  EXPECT_THAT(Debuffs(), IsEmpty());
}

class Rain : public Weather {
 protected:
  Rain() {
    // The camera holder is bound as a single instance, so the camera that a test sets through Get
    // is the one the systems see.
    Use(Modules::World::Weather::RegisterRainSystems, Modules::World::Weather::BindRainService,
        [](inject::Container& container) { container.Bind<PlayerCameraHolder>().Single(); });
    Vo::RainyWeatherSettings& rain = Sky().rainyWeatherSettings;
    // The tests rely on 2 winning every roll and on 0 losing it, which takes chance out of them.
    // Duration and cooldowns are in game hours.
    rain.chanceOfSpawning = 2;
    rain.duration = 2;
    rain.cooldownAfterSpawn = 4;
    rain.cooldownAfterTrying = 1;
  }

  Game::Models::Rain::IRainService& Service() { return Get<Game::Models::Rain::IRainService>(); }
  // Takes the first entity of the group without a check, so it may only be called once the clouds
  // exist, which is after Start.
  GameEntity& Clouds() { return **contexts().game().GetGroup(GameMatcher::Clouds()).begin(); }
};

// Rain that begins at 10:00 lasts 2 hours with 12:00 itself included, then the cooldown of 4 hours
// runs to 16:00, where the next roll wins at once. The dry first case fits the same 6 hours
// counted from time zero.
TEST_F(Rain, LastsItsHoursAndIsFollowedByItsCooldown) {
  Start();
  for (const auto& [seconds, rains] : {std::pair{6 * Hour - 1, false},
                                       {10 * Hour, true},
                                       {12 * Hour, true},
                                       {12 * Hour + 1, false},
                                       {16 * Hour - 1, false},
                                       {16 * Hour, true}}) {
    TickAt(seconds);
    EXPECT_EQ(Clouds().clouds().RainEnabled, rains) << seconds;
  }
}

TEST_F(Rain, AFailedRollIsRepeatedAfterItsOwnCooldown) {
  Sky().rainyWeatherSettings.chanceOfSpawning = 0;
  Start();
  // A lost roll also records its time. The retry cooldown of 1 hour is 3600 seconds, so nothing is
  // rolled at 103599 and the next attempt comes at 103600.
  TickAt(100'000);
  TickAt(103'599);
  EXPECT_EQ(Service().LastTimeOfSettingRandomRainState(), 100'000);
  TickAt(103'600);
  EXPECT_EQ(Service().LastTimeOfSettingRandomRainState(), 103'600);
  EXPECT_FALSE(Service().HasRain());
}

TEST_F(Rain, CloudsTurnByFramesAndDriftAfterThePlayerBySeconds) {
  Sky().cloudsSettings.rotationSpeed = 0.1f;
  Sky().cloudsSettings.speedMovingToPlayer = 0.5f;
  Start();
  // The turn depends on the number of frames: 28 here and one each from Start and StepBy make 30,
  // and 30 times 0.1 is 3 degrees. The player moves only afterwards, so the drift covers just the
  // last half second: 0.5 times 0.5 closes a quarter of the distance, 25 of 100.
  Step(28);
  Player().ReplacePosition({100, 0, 0});
  StepBy(0.5);
  EXPECT_NEAR(Clouds().rotation().Value.ToEuler().y, 3, 0.01);
  EXPECT_EQ(Clouds().position().Value, (Vector3{25, 0, 0}));
}

TEST_F(Rain, CloudsTakeTheColoursOfDayRainAndAboveAllNight) {
  Pace(1);
  // The leading number scales the colours but not their alpha, as the halved red and green below
  // show. A duration of 100 hours keeps the rain going past 22:00, so black at that hour proves
  // that night overrides rain.
  Sky().rainyWeatherSettings = {.cloudsColorSettings = {1, Color::Blue, Color::Blue}, .duration = 100};
  Sky().cloudsSettings.dayCloudsColorSettings = {0.5f, Color::Red, Color::Green};
  Sky().cloudsSettings.nightCloudsColorSettings = {1, Color::Black, Color::Black};
  Start();
  const auto eye = engine::SceneObject::Create("Camera");
  engine::CloudsEffect& effect = eye->Add<engine::CloudsEffect>();
  Get<PlayerCameraHolder>().SetCamera(&eye->Add<engine::Camera>());

  TickAt(0);
  TickAt(12 * Hour);
  EXPECT_EQ(effect.lightColor(), (Color{0.5f, 0, 0, 1}));
  EXPECT_EQ(effect.shadowColor(), (Color{0, 0.5f, 0, 1}));
  Service().SetRainState(true);
  TickAt(13 * Hour);
  EXPECT_EQ(effect.lightColor(), Color::Blue);
  TickAt(22 * Hour);
  EXPECT_EQ(effect.lightColor(), Color::Black);
}

class Sun : public Weather {
 protected:
  // Stands in for the star service and records only the alpha it is given. The initial -1 lies
  // outside the expected range and so means that no alpha was set yet.
  struct Stars final : Game::Sky::Stars::ISkyStarsService {
    engine::SceneObject* TargetTransform() const override { return nullptr; }
    void TargetTransform(engine::SceneObject*) override {}
    void RegenerateSky() override {}
    void SetAlpha(float value) override { alpha = value; }
    void UpdateImmediately() override {}
    float alpha = -1;
  };

  Sun() {
    Use(Modules::World::Weather::RegisterSunSystems);
    Fake<Game::Sky::Stars::ISkyStarsService>(stars_);
    // From 1 at dusk straight down to 0 at dawn.
    Sky().sunSettings = {{6, 20}, {0, 180}, {{{0, 1, -1, -1}, {1, 0, -1, -1}}}};
    // Blue rises from 0 to 1 along the gradient, so the blue of the ambient light can be compared
    // directly with the sun's intensity.
    Sky().environmentSettings.skyGradient = {{{0, Color::Black}, {1, Color::Blue}}};
  }

  GameEntity& Entity() { return *contexts().game().sunEntity(); }
  // Gives the sun entity its link and scene transform. Until then the stars' alpha stays
  // untouched, which the first sun test checks before linking.
  void Link() {
    Entity().AddLink(nullptr);
    Entity().AddTransform(engine::SceneObject::Create("Sun"));
  }
  float AngleTo(float degrees) {
    return types::Angle(Entity().rotation().Value, Quaternion::AngleAxis(degrees, Vector3::Right));
  }

  Stars stars_;
};

// By day 180 degrees spread over 14 hours, so 13:00 is 7 / 14 * 180 = 90. By night the other 180
// spread over 10 hours: 22:00 is 180 + 2 * 18 = 216, with an intensity of 1 - 2 / 10 = 0.8. The
// stars get the remainder, 0.2.
TEST_F(Sun, CrossesTheSkyByDayAndLeavesItToTheStarsByNight) {
  Start();
  EXPECT_EQ(stars_.alpha, -1);
  Link();
  struct Case {
    int hour;
    float angle;
    float intensity;
  };
  for (const auto [hour, angle, intensity] :
       {Case{6, 0, 1}, {13, 90, 1}, {20, 180, 1}, {22, 216, 0.8f}, {24, 252, 0.6f}}) {
    SCOPED_TRACE(hour);
    TickAt(hour * Hour);
    EXPECT_LT(AngleTo(angle), 0.1);
    EXPECT_NEAR(Entity().radius().Value, intensity, 1e-4);
    EXPECT_NEAR(stars_.alpha, 1 - intensity, 1e-4);
    EXPECT_NEAR(engine::RenderSettings::Current().ambientSkyColor.b, intensity, 1e-4);
  }
}

// One tick is worth 7 hours, so with the clock at 13:00 the sun begins at 6:00, angle 0. Half a
// second later it stands at 9:30, and 3.5 / 14 * 180 = 45. Both steps together stay under a
// second, so the clock itself does not tick in between.
TEST_F(Sun, GlidesAfterTheClockFromOneTickBehind) {
  Pace(7 * Hour);
  Start();
  Link();
  Air().ReplaceTimeTotalSeconds(13 * Hour);
  StepBy(0.01);
  EXPECT_LT(AngleTo(0), 0.1);
  StepBy(0.5);
  EXPECT_LT(AngleTo(45), 0.1);
}

}  // namespace
