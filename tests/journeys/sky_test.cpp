/*
 * Sets the clock of a new game forward and reads the light of the sun and the state of the rain
 * from the scene's own objects.
 */
#include "engine/particles/particle_system.h"
#include "engine/rendering/lighting.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/transform_component.h"
#include "journey.h"
#include "world/weather/game_clock.h"

namespace {

using Sky = Journey;

TEST_F(Sky, ANewGameBeginsInTheDarkAndHasSunAndRainInItsFirstDays) {
  using Ecs::Environment::SECONDS_IN_HOUR;
  StartGame();
  GameContext& game = GameScene().Resolve<GameContext>();
  const engine::SceneObject& sun = *game.sunEntity()->transform().Value;
  const engine::SceneObject& clouds = *(*game.GetGroup(GameMatcher::Clouds()).begin())->transform().Value;
  const auto& rain = *clouds.GetInChildren<engine::ParticleSystem>();
  // Sets the total time since the beginning, not the hour of a day, so hours above 24 lead into
  // later days. The play afterwards lets light and weather follow the new time.
  const auto jumpTo = [&](int hour) {
    GameScene().Resolve<EnvironmentContext>().environmentEntity()->ReplaceTimeTotalSeconds(hour *
                                                                                           SECONDS_IN_HOUR);
    Play(1.1);
  };
  EXPECT_LT(sun.Get<engine::Light>()->intensity(), 0.1);

  int hour = 13;
  jumpTo(hour);
  EXPECT_EQ(sun.Get<engine::Light>()->intensity(), 1);
  EXPECT_LT(types::Angle(sun.forward(), types::Vector3::Down), 1);

  // One roll for each jump: at the shipped chance, 40 dry ones are as good as impossible.
  for (int roll = 0; roll < 40 && !rain.IsEmitting(); ++roll) jumpTo(hour += 4);
  ASSERT_TRUE(rain.IsEmitting());
  // Two hours later the rain must be over.
  jumpTo(hour + 2);
  EXPECT_FALSE(rain.IsEmitting());
  EXPECT_THAT(log_.troubles, testing::IsEmpty());
}

}  // namespace
