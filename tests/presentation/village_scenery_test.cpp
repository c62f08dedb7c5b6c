/*
 * Tries the village's scenery inside the running game, where the player and the camera appear
 * later than the things that depend on them. The scenery is put in before Start, runs some frames
 * with no one to follow, and is then given a player whose place decides what grows and what is
 * shown.
 */
#include "village_scenery.h"
#include "engine/particles/particle_system.h"
#include "game_model/generated/game_context.h"
#include "inject/scene_objects.h"
#include "presentation/scenery/under_water.h"
#include "rules_test.h"

namespace {

using engine::ParticleSystem;
using engine::SceneObject;
using types::Quaternion;

using VillageScenery = RulesTest;

TEST_F(VillageScenery, ComesAliveAroundThePlayerOnceHeHasAView) {
  SceneObject& scenery = UseVillageScenery(*this);
  // The name must exist and carry the component, as neither is checked here.
  const auto particlesOf = [&](std::string_view name) {
    return scenery.FindByName(name)->Get<ParticleSystem>()->ParticleCount();
  };
  const auto isShown = [&](std::string_view name) {
    return scenery.FindByName(name)->Get<engine::MeshRenderer>()->enabled();
  };
  Start();
  Step(3);
  EXPECT_EQ(particlesOf("Stars"), 0);

  SceneObject& player = LinkBarePlayer(*this);
  player.position({-45, 0, 96});
  Play(2);
  EXPECT_EQ(particlesOf("Stars"), 600);
  for (const char* layer : {"Grass Blades", "Tall Grass", "Flowers"}) {
    EXPECT_GT(particlesOf(layer), 50) << layer;
    // Staying under the maximum shows that the number comes from the surroundings and not from the
    // cap.
    EXPECT_LT(particlesOf(layer), scenery.FindByName(layer)->Get<ParticleSystem>()->maxParticles()) << layer;
  }
  EXPECT_TRUE(isShown("Water Lilies 2"));
  EXPECT_FALSE(isShown("Buoy 1"));
  EXPECT_NE(scenery.FindByName("Pine 5")->FindByName("Crown")->localRotation(), Quaternion::Identity);

  player.position({-14, 0, -36});
  Step();
  // One frame after the move the grass is gone and the buoy is shown.
  EXPECT_EQ(particlesOf("Grass Blades"), 0);
  EXPECT_TRUE(isShown("Buoy 1"));
}

TEST_F(VillageScenery, WaterGivesItsSurfaceToTheCameraThatComesAfterIt) {
  using Game::PostProcessing::UnderWaterPostProcessing;
  Start();
  engine::Resources& resources = engine::Device::Current().resources();
  const auto surface = SceneObject::Create("Surface");
  surface->Add<Game::PostProcessing::WaterAssignAsTargetInPostProcessing>();
  // The object is made by hand, so its component has to be given its dependencies here.
  inject::InjectObject(GameScene(), *surface);
  Play(1.5);

  SceneObject& eye = engine::Instantiate(*resources.Load<engine::Template>("Camera"));
  // The flag comes first, for it brings about the entity that is asked for in the next line.
  contexts().game().isCamera(true);
  contexts().game().cameraEntity()->AddTransform(&eye);
  Step();
  // The water is not handed over in the camera's first frame, but within the following second.
  EXPECT_FALSE(eye.Get<UnderWaterPostProcessing>()->enabled());
  Play(1);
  EXPECT_EQ(eye.Get<UnderWaterPostProcessing>()->WaterTransform(), surface.Get());
  EXPECT_TRUE(eye.Get<engine::Camera>()->picture().material);
}

}  // namespace
