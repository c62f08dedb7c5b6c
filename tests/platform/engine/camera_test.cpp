#include "engine/rendering/camera.h"

#include <gtest/gtest.h>

#include "engine/device/device.h"
#include "engine/objects/scene_object.h"

namespace engine {
namespace {

TEST(CameraTest, MainCameraMayBeAbsent) {
  Device device;
  SceneObject::Create("Preview")->Add<Camera>();
  EXPECT_EQ(Camera::Main(), nullptr);
  Handle<SceneObject> object = SceneObject::Create("Eyes");
  object->tag("MainCamera");
  Camera& camera = object->Add<Camera>();
  EXPECT_EQ(Camera::Main(), &camera);
  object->SetActive(false);
  EXPECT_EQ(Camera::Main(), nullptr);
  object->SetActive(true);
  Destroy(*object);
  EXPECT_EQ(Camera::Main(), nullptr);
}

TEST(CameraTest, FindsPointsBehindPixels) {
  Device device{{.screenSize = {1000, 800}}};
  Camera& camera = SceneObject::Create()->Add<Camera>();
  camera.object().SetPose({0, 10, 0}, types::Quaternion::FromEuler({0, 90, 0}));
  EXPECT_EQ(camera.ScreenToWorldPoint({500, 400, 7}), types::Vector3(7, 10, 0));
  // 30 degrees up from the middle of the picture.
  const types::Vector3 top = camera.ScreenToWorldPoint({500, 800, 1});
  EXPECT_NEAR(top.y - 10, 0.57735f, 1e-4f);
}

}  // namespace
}  // namespace engine
