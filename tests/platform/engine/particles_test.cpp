/*
 * Checks particle systems built from templates by stepping the device and counting or reading the
 * living particles. The templates come from JSON loaded once per test: Dust is a single burst with
 * a short stream, Rain an endless loop with a limit. Live copies the particles out, and
 * SetParticles puts an edited copy back.
 */
#include "engine/particles/particle_system.h"
#include "stage_test.h"

namespace engine {
namespace {

using types::Vector3;

class ParticlesTest : public StageTest {
 protected:
  ParticlesTest() {
    EXPECT_THAT(Load(R"({
      "Mesh": {"Roof": {"vertices": [[0, 2, 0], [0, 2, 1], [1, 2, 0]], "triangles": [0, 1, 2]}},
      "Template": {
        "Dust": {"position": [10, 0, 0], "components": [
          {"class": "ParticleSystem", "burst": 5, "rate": 10, "duration": 1, "lifetime": 0.55, "space": "World"}]},
        "Rain": {"components": [{"class": "ParticleSystem", "rate": 90, "loops": true, "playsByItself": true,
                                 "maxParticles": 20, "size": 3}]}}})"),
                testing::IsEmpty());
  }

  // The buffer is made for the largest possible number and then cut to the number that
  // GetParticles reports.
  static std::vector<Particle> Live(const ParticleSystem& system) {
    std::vector<Particle> particles(static_cast<std::size_t>(system.maxParticles()));
    particles.resize(static_cast<std::size_t>(system.GetParticles(particles)));
    return particles;
  }
};

TEST_F(ParticlesTest, AnEffectStopsWithItsLastParticleWhateverTheFrames) {
  // One frame of 1.2 seconds must give the same particles as 36 short ones, so births and deaths
  // go by time, not by frame.
  for (const int frames : {1, 36}) {
    auto& dust = Make<ParticleSystem>("Dust");
    EXPECT_TRUE(dust.HasStopped());
    dust.Play();
    // A second Play while it runs must not repeat the burst, or there would be 10.
    dust.Play();
    EXPECT_EQ(dust.ParticleCount(), 5);
    for (int frame = 0; frame < frames; ++frame) device_.Step(1.2 / frames);
    // Born at 0.7, 0.8, 0.9 and 1.
    EXPECT_EQ(dust.ParticleCount(), 4) << frames;
    // At 1.5 the particle born at 1 still lives, as its 0.55 seconds end at 1.55. At 1.6 nothing
    // is left.
    device_.Step(0.3);
    EXPECT_FALSE(dust.HasStopped());
    device_.Step(0.1);
    EXPECT_TRUE(dust.HasStopped());
  }
}

TEST_F(ParticlesTest, ALoopKeepsToItsLimitUntilItIsStoppedOrHidden) {
  auto& rain = Make<ParticleSystem>("Rain");
  StepFrames(100);
  EXPECT_EQ(rain.ParticleCount(), 20);
  rain.object().SetActive(false);
  EXPECT_TRUE(rain.HasStopped());
  rain.object().SetActive(true);
  StepFrames(2);
  rain.Stop();
  StepFrames(2);
  // Hiding has dropped the 20 and showing starts anew, with 3 particles a frame. After Stop no
  // more are born, but these 6 live on.
  EXPECT_EQ(rain.ParticleCount(), 6);
}

TEST_F(ParticlesTest, AreBornOnTheirShapeWithoutDrawingFromTheDevice) {
  // A copy, so that comparing the next seeds at the end shows whether the effect has drawn from
  // the device's own numbers.
  types::Random before = device_.random();
  auto& dust = Make<ParticleSystem>("Dust");
  dust.EmitFrom(resources_->Load<Mesh>("Roof"));
  dust.Play();
  for (const Particle& particle : Live(dust)) {
    // Positions are in the world, so the object's place is taken off before comparing with the
    // roof's triangle.
    const Vector3 local = particle.position - Vector3{10, 0, 0};
    EXPECT_TRUE(local.x >= 0 && local.z >= 0 && local.x + local.z <= 1 && local.y == 2) << local.ToString();
  }
  dust.EmitFrom(types::Bounds{{0, -5, 0}, {1, 1, 1}});
  dust.Emit();
  EXPECT_TRUE((types::Bounds{{10, -5, 0}, {1, 1, 1}}.Contains(Live(dust).back().position)));
  EXPECT_EQ(device_.random().NextSeed(), before.NextSeed());
}

TEST_F(ParticlesTest, CanBePlantedReadAndWeeded) {
  auto& grass = Make<ParticleSystem>("Rain");
  grass.Stop();
  // No size is given, so the template's 3 applies.
  grass.Emit({.position = Vector3{1, 0, 0}, .lifetime = 100000});
  grass.Emit({.position = Vector3{2, 0, 0}, .size3D = Vector3{1, 2, 1}, .lifetime = 100000});
  device_.Step(10);
  std::vector<Particle> blades = Live(grass);
  ASSERT_EQ(blades.size(), 2u);
  EXPECT_EQ(blades[0].size, Vector3(3, 3, 3));
  // A particle written back with no lifetime left is dropped.
  blades[0].remainingLifetime = 0;
  grass.SetParticles(blades);
  blades = Live(grass);
  ASSERT_EQ(blades.size(), 1u);
  EXPECT_EQ(blades[0].size, Vector3(1, 2, 1));
  EXPECT_EQ(blades[0].remainingLifetime, 99990);
}

}  // namespace
}  // namespace engine
