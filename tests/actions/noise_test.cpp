/*
 * Makes noises directly, through a noise source and through the player's own actions, then checks
 * which one a listener hears and what is left afterwards. The expected distances and durations
 * come from the settings row of the noise type, so a change to that table moves the tests with it.
 * Noises live as entities in the game context, which is why the checks read the noise group or the
 * entity count after stepping the world.
 */
#include "core/db/player/noise.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/noise_component.h"
#include "interaction_test.h"
#include "world/game_entities.h"
#include "world/noise_service.h"

namespace {

using Db::Noise::ENoiseType;
using enum ENoiseType;

class Noises : public InteractionTest {
 protected:
  Game::Services::Noise::INoiseService& service() { return Get<Game::Services::Noise::INoiseService>(); }
  const Db::Noise::NoiseVo& Row(ENoiseType type) {
    return Get<Db::Noise::INoiseSettingsBase>().GetNoise(type);
  }
  std::vector<GameEntity*> Heard() { return All(game(), GameMatcher::Noise()); }
};

TEST_F(Noises, TheLoudestThatReachesTheListenerIsHeard) {
  // The reach of a noise adds to the hearing range of the listener, here 5. At edge + 0.01 the
  // shot is just out of reach and the footsteps at the origin win, though they are quieter. At
  // exactly edge the shot counts.
  const float edge = Row(GunShot).Radius + 5;
  service().CreateNoise({}, PlayerRun);
  service().CreateNoise({edge + 0.01f, 0, 0}, GunShot);
  EXPECT_EQ(GetPosition(*service().GetNoiseInRange({}, 5)), Vector3::Zero);
  service().CreateNoise({edge, 0, 0}, GunShot);
  service().CreateNoise({1, 0, 0}, GunShot);
  // Two shots of equal loudness are now in reach, at edge and at 1. The nearer one does not win:
  // the answer is the one at edge, which was made first.
  EXPECT_EQ(GetPosition(*service().GetNoiseInRange({}, 5)), (Vector3{edge, 0, 0}));
  EXPECT_EQ(service().GetNoiseInRange({0, 0, 500}, 5), nullptr);
}

TEST_F(Noises, AMadeNoiseLeavesNothingBehindAndASourceStays) {
  GameEntity& radio = *CreateNoiseSource(game(), {}, Radio, EObjectType::Plank);
  // The same command switches the radio on and off, so the result tells which state the press has
  // led to.
  const auto switchRadio = [&] {
    Command().AddInteractedWithNoiseSource(UidOf(radio));
    Step();
    return radio.isEmitsNoise();
  };
  // Counted with the radio already there, so the last line of the test proves that both shots are
  // gone and the radio is not.
  const std::size_t entities = game().count();
  service().CreateNoise({}, GunShot);
  EXPECT_TRUE(switchRadio());
  Play(Row(GunShot).TimerLengthS + 0.1);
  EXPECT_THAT(Heard(), ElementsAre(&radio));
  EXPECT_FALSE(switchRadio());
  // Switched off and on again, the radio has its whole time before it, so playing one timer length
  // and a little more must silence it.
  EXPECT_TRUE(switchRadio());
  Play(Row(Radio).TimerLengthS + 0.1);
  EXPECT_FALSE(radio.isEmitsNoise());

  EXPECT_TRUE(switchRadio());
  service().CreateNoise({}, GunShot);
  service().DestroyAllNoise();
  Step();
  EXPECT_FALSE(radio.isEmitsNoise());
  EXPECT_EQ(game().count(), entities);
}

TEST_F(Noises, OnlyAPlayerWhoMovesWithoutSneakingIsHeardStepByStep) {
  Play(1);
  EXPECT_THAT(Heard(), IsEmpty());
  // The same velocity serves both halves of the test. Sneaking is the one difference between
  // silence and a noise.
  Player().ReplaceVelocity({0, 0, 0.08f});
  Player().isStealthMode(true);
  Play(1);
  EXPECT_THAT(Heard(), IsEmpty());
  Player().isStealthMode(false);
  Play(0.6);
  ASSERT_EQ(Heard().size(), 1u);
  EXPECT_EQ(Heard()[0]->noise().Value.Radius(), Row(PlayerRun).Radius);
}

// The zombie stands 20 away, yet its noise is placed at the player too. The plank is marked in the
// same way and adds nothing, so two noises come out, the zombie's first.
TEST_F(Noises, AFightIsHeardWhereThePlayerStands) {
  const Vector3 place{3, 0, 4};
  Player().ReplacePosition(place);
  CreateAi(game(), {}, {20, 0, 0})->isInteracted(true);
  Player().isInteracted(true);
  Thing(EObjectType::Plank).isInteracted(true);
  Step();
  std::vector<std::pair<Vector3, float>> noises;
  for (const GameEntity* noise : Heard())
    noises.emplace_back(GetPosition(*noise), noise->noise().Value.Radius());
  EXPECT_THAT(noises, ElementsAre(std::pair(place, Row(ZombieWasAttacked).Radius),
                                  std::pair(place, Row(PlayerWasAttacked).Radius)));
}

}  // namespace
