/*
 * Checks four pieces of scenery on a bare engine device, without the game's rules: a dome of
 * stars, the hiding of distant renderers, swaying tree crowns and the under-water picture. The
 * tests build their objects by hand, set the fields of a behaviour, tie it to the player's object,
 * then move that object and step the device. What came of it is read back from particles,
 * renderers, rotations and the camera's material.
 */
#include <gmock/gmock.h>

#include <cmath>
#include <numbers>

#include "engine/device/device.h"
#include "presentation/scenery/render_culling.h"
#include "presentation/scenery/sky_stars.h"
#include "presentation/scenery/tree_crowns.h"
#include "presentation/scenery/under_water.h"

namespace {

using namespace Game::Optimization::RenderDisabler;
using engine::Material;
using engine::SceneObject;
using types::Quaternion;
using types::Vector3;

class Scenery : public testing::Test {
 protected:
  // The reference outlives the local handle, so callers rely on the scene to keep the object.
  static SceneObject& At(const Vector3& position) {
    const auto object = SceneObject::Create();
    object->position(position);
    return *object;
  }

  // With its fields set before it hears "created".
  template <class T>
  static T& Add(SceneObject& object, const auto& fill) {
    return static_cast<T&>(
        object.AddComponent(engine::ComponentClassOf<T>(),
                            [&](engine::Component& component) { fill(static_cast<T&>(component)); }));
  }

  // Declared before player_, since members are made in this order and the player's object needs a
  // device to live in.
  engine::Device device_;
  SceneObject& player_ = At({});
};

TEST_F(Scenery, StarsFormADomeOverTheirTargetAndFadeByTheirOwnMaterial) {
  using Game::Sky::Stars::SkyStarsBehaviour;
  auto& particles = At({}).Add<engine::ParticleSystem>();
  const auto shared = std::make_shared<Material>();
  particles.renderer().material(shared);
  auto& stars = Add<SkyStarsBehaviour>(At({}), [&](SkyStarsBehaviour& made) {
    made.skyParticleSystem = &particles;
    made.starsCount = 40;
    made.radius = 100;
    made.starsSizeCurve = {{{0, 1, 0, 2}, {1, 3, 2, 0}}};
  });
  player_.position({7, 5, -2});
  stars.TargetTransform(&player_);
  stars.RegenerateSky();
  // Regenerating only asks for the stars; they are there after the frames that follow.
  EXPECT_EQ(particles.ParticleCount(), 0);
  device_.Step();
  device_.Step();

  // Only x and z follow the target, and its height of 5 is left out.
  EXPECT_EQ(particles.object().position(), (Vector3{7, 0, -2}));
  std::vector<engine::Particle> sky(40);
  ASSERT_EQ(particles.ParticleCount(), 40);
  particles.GetParticles(sky);
  EXPECT_NEAR(sky[0].size.x, 1.62841, 1e-4);
  // This star lies on the bowl checked below: 36.699² + 4.052² is about 1363.2, and 100 - 13.632
  // gives 86.368.
  EXPECT_LT(types::Distance(sky[0].position, {-36.699f, 86.368f, -4.052f}), 1e-2);
  for (const auto& [place, size, lifetime] : sky)
    EXPECT_NEAR(place.y, 100 - (place.x * place.x + place.z * place.z) / 100, 1e-3);

  constexpr int Alpha = Material::PropertyId("_Alpha");
  // A change as small as 0.00005 is not written to the material, and 2 is cut to 1.
  for (const auto& [asked, shown] : {std::pair{0.5f, 0.5f}, {0.50005f, 0.5f}, {2, 1}}) {
    stars.SetAlpha(asked);
    stars.UpdateImmediately();
    EXPECT_EQ(particles.renderer().sharedMaterial()->GetFloat(Alpha), shown);
  }
  // The fading went to a material of the stars' own, so others that use the shared one keep their
  // look.
  EXPECT_EQ(shared->GetFloat(Alpha), 0);
}

TEST_F(Scenery, CullingShowsWhatIsWithinItsRadiusAndLooksOnlyAfterSomeWay) {
  SceneObject& hut = At({8, 0, 0});
  auto& renderer = hut.Add<engine::MeshRenderer>();
  auto& renderable = hut.Add<MeshRenderableBehaviour>();
  renderable.renderers = {&renderer};
  renderable.center = {2, 0, 0};
  renderable.radius = 12;
  auto& culling = At({}).Add<RenderDisableBehaviour>();
  culling.renderables = {&renderable};
  culling.sqrExecutionOffset = 4;
  culling.Target(&player_);

  // The middle of the hut is at 8 + 2 = 10, and a new look needs a way of 2, the root of 4. At 1.9
  // nobody has looked yet; at 22.9 the hut is 12.9 away but the last look was at 21, so it stays.
  // At 22 the distance is exactly 12, which no longer counts as within.
  for (const auto& [x, isShown] :
       {std::pair{1.9f, false}, {2, true}, {21, true}, {22.9f, true}, {30, false}, {22, false}}) {
    player_.position({x, 0, 0});
    device_.Step();
    EXPECT_EQ(renderer.enabled(), isShown) << x;
  }
}

TEST_F(Scenery, CrownsNearTheTargetSwayBetweenTheirAmplitudes) {
  // It is 80 above the player and still sways, while 51 to the side is too far: height plays no
  // part.
  SceneObject& nearby = At({0, 80, 0});
  SceneObject& distant = At({51, 0, 0});
  auto& trees = At({}).Add<Game::Trees::TreesAnimationBehaviour>();
  trees.crowns = {&nearby, &distant};
  trees.speed = std::numbers::pi_v<float>;
  device_.Step(0.25);
  EXPECT_EQ(nearby.localRotation(), Quaternion::Identity);

  trees.TargetTransform(&player_);
  device_.Step(0.25);
  EXPECT_NEAR(nearby.localRotation().ToEuler().x, 15, 0.01);
  device_.Step(0.5);
  // Euler angles come back from 0 to 360, so 345 is 15 degrees to the other side.
  EXPECT_NEAR(nearby.localRotation().ToEuler().x, 345, 0.01);
  EXPECT_EQ(distant.localRotation(), Quaternion::Identity);
}

TEST_F(Scenery, TheWaterLineFollowsTheCamera) {
  using Game::PostProcessing::UnderWaterPostProcessing;
  using testing::FieldsAre;
  using testing::FloatNear;
  auto& camera = player_.Add<engine::Camera>();
  auto& effect = Add<UnderWaterPostProcessing>(player_, [&](UnderWaterPostProcessing& made) {
    made.camera = &camera;
    made.underWaterMaterial = std::make_shared<Material>();
  });
  device_.Step();
  EXPECT_FALSE(effect.enabled());
  effect.WaterTransform(&At({0, 5, 0}));
  const auto lineFrom = [&](float height, float pitch) {
    player_.SetPose({0, height, 0}, Quaternion::FromEuler({pitch, 0, 0}));
    device_.Step();
    return camera.picture().material->GetVector(Material::PropertyId("_PlaneDirection"));
  };

  // The near plane is 0.346 high, and the water a quarter of that below its middle.
  EXPECT_THAT(lineFrom(5.0866f, 0), FieldsAre(FloatNear(0.5f, 1e-3), FloatNear(0.25f, 1e-3), testing::Gt(1),
                                              FloatNear(0.25f, 1e-3)));
  // Looking straight down there is no line across the picture, only all or nothing. At 5.2 the
  // camera is still above the water at 5, but the near plane ahead of it is already below.
  EXPECT_THAT(lineFrom(6, 90), FieldsAre(0.5f, 1, 0, 1));
  EXPECT_THAT(lineFrom(5.2f, 90), FieldsAre(0.5f, 0, 0, 0));
  EXPECT_THAT(lineFrom(5.0866f, 180), FieldsAre(FloatNear(0.5f, 1e-3), FloatNear(0.75f, 1e-3), testing::Lt(0),
                                                FloatNear(0.75f, 1e-3)))
      << "tipped over backwards";

  // The jump to 9 comes at once, without a frame; the way down to 3 takes frames.
  effect.Move();
  EXPECT_EQ(player_.position().y, 9);
  while (device_.clock().time() < 21) device_.Step();
  EXPECT_FLOAT_EQ(player_.position().y, 3);
}

}  // namespace
