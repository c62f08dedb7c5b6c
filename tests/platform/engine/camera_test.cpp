/*
 * Checks which camera counts as the main one, which virtual camera the brain follows, and how a
 * camera turns pixels into world points and back. The projection tests use a screen of 1000 by
 * 800, so the middle is pixel (500, 400) and half the height is 400.
 */
#include "engine/rendering/camera.h"

#include <gtest/gtest.h>

#include "engine/device/device.h"
#include "engine/objects/scene_object.h"
#include "engine/rendering/camera_rig.h"

namespace engine {
namespace {

TEST(CameraTest, MainCameraMayBeAbsent) {
  Device device;
  Camera& preview = SceneObject::Create("Preview")->Add<Camera>();
  EXPECT_EQ(Camera::Main(), nullptr);
  Handle<SceneObject> object = SceneObject::Create("Eyes");
  object->tag("MainCamera");
  Camera& camera = object->Add<Camera>();
  EXPECT_EQ(Camera::Main(), &camera);
  // The order counts in this comparison: cameras are listed as they were added.
  EXPECT_EQ(Camera::All(), (std::vector{&preview, &camera}));
  object->SetActive(false);
  EXPECT_EQ(Camera::Main(), nullptr);
  object->SetActive(true);
  Destroy(*object);
  EXPECT_EQ(Camera::Main(), nullptr);
  EXPECT_EQ(Camera::All(), std::vector{&preview});
}

TEST(CameraTest, BrainGoesToTheLatestVirtualCameraThatIsStillThere) {
  Device device;
  auto& brain = SceneObject::Create()->Add<CameraBrain>();
  SceneObject::Create()->Add<VirtualCamera>().object().position({1, 0, 0});
  SceneObject& latest = SceneObject::Create()->Add<VirtualCamera>().object();
  latest.position({2, 0, 0});
  brain.ManualUpdate();
  EXPECT_EQ(brain.object().position().x, 2);
  Destroy(latest);
  brain.ManualUpdate();
  EXPECT_EQ(brain.object().position().x, 1);
}

TEST(CameraTest, FindsPointsBehindPixels) {
  Device device{{.screenSize = {1000, 800}}};
  Camera& camera = SceneObject::Create()->Add<Camera>();
  camera.object().SetPose({0, 10, 0}, types::Quaternion::FromEuler({0, 90, 0}));
  // Turned by 90 degrees it looks along x, so a depth of 7 lands at x = 7.
  EXPECT_EQ(camera.ScreenToWorldPoint({500, 400, 7}), types::Vector3(7, 10, 0));
  // 30 degrees up from the middle of the picture.
  const types::Vector3 top = camera.ScreenToWorldPoint({500, 800, 1});
  // The tangent of 30 degrees is 0.57735, at depth 1; the whole picture thus spans 60 degrees from
  // bottom to top.
  EXPECT_NEAR(top.y - 10, 0.57735f, 1e-4f);
}

TEST(CameraTest, ProjectsBothWaysWhateverItsScale) {
  Device device{{.screenSize = {1000, 800}}};
  Camera& camera = SceneObject::Create()->Add<Camera>();
  camera.object().SetPose({3, 10, 0}, types::Quaternion::FromEuler({20, 130, 0}));
  camera.object().localScale({2, 2, 2});
  const types::Vector3 point = camera.ScreenToWorldPoint({750, 200, 5});
  // Depth is measured along the forward axis, not along the slanting ray, and the scale of 2 must
  // not stretch it.
  EXPECT_NEAR(Dot(point - camera.object().position(), camera.object().forward()), 5, 1e-4f);
  EXPECT_LT(Distance(camera.WorldToViewportPoint(point), {0.75f, 0.25f, 5}), 1e-4f);

  const types::Ray ray = camera.ScreenPointToRay({750, 200});
  EXPECT_LT(Distance(ray.origin + ray.direction * Distance(ray.origin, point), point), 1e-4f);

  // Behind it and to its right.
  const types::Vector3 behind = camera.object().position() + camera.object().TransformDirection({1, 0, -4});
  // Dividing by a negative depth mirrors the point, so what is to the right shows up left of the
  // middle.
  EXPECT_LT(camera.WorldToScreenPoint(behind).x, 500);
  // Here the depth is 0 and there is nothing to divide by; the middle of the screen is the agreed
  // answer.
  EXPECT_EQ(camera.WorldToScreenPoint(camera.object().position()), types::Vector3(500, 400, 0));
}

}  // namespace
}  // namespace engine
