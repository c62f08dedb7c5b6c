#include "engine/camera.h"

#include <gtest/gtest.h>

#include "engine/device.h"
#include "engine/scene_object.h"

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

}  // namespace
}  // namespace engine
