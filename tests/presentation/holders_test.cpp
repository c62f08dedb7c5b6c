/*
 * Checks two holders: one moves the real camera to where a virtual camera looks from and keeps it
 * level, the other answers questions about a canvas and the screen it covers.
 */
#include <gtest/gtest.h>

#include "composition/game_classes.h"
#include "engine/content/resources.h"
#include "engine/device/device.h"
#include "engine/objects/instantiate.h"
#include "presentation/cameras/scene_cameras.h"
#include "presentation/canvas_holder.h"
#include "project_root.h"

namespace {

using engine::SceneObject;
using types::Quaternion;
using types::Vector3;

TEST(PlayerCameraHolder, LeadsTheCameraAfterThePlayerWithoutRolling) {
  engine::Device device;
  SceneObject& sky = *SceneObject::Create("Sky");
  auto& clouds = sky.Add<engine::CloudsEffect>();
  SceneObject& eyes = *SceneObject::Create("Camera", &sky);
  Game::Models::Camera::Impl::PlayerCameraHolder holder;
  holder.SetCamera(&eyes.Add<engine::Camera>());
  EXPECT_EQ(holder.GetCloudCamera(), &clouds);

  eyes.SetPose({5, 5, 5}, Quaternion::FromEuler({10, 20, 30}));
  holder.Update();
  // Without a brain the camera is left alone, roll included; with one, Update clears the third
  // angle and keeps the other two.
  EXPECT_EQ(eyes.rotation(), Quaternion::FromEuler({10, 20, 30}));

  holder.SetBrain(&eyes.Add<engine::CameraBrain>());
  holder.Update();
  EXPECT_EQ(eyes.rotation(), Quaternion::FromEuler({10, 20, 0}));

  SceneObject& head = *SceneObject::Create("Head");
  head.SetPose({1, 2, 3}, Quaternion::FromEuler({40, 50, 60}));
  auto& follower = SceneObject::Create("Follower")->Add<engine::VirtualCamera>();
  follower.follow(&head);
  follower.lookAt(&head);
  follower.farClipPlane(70);
  holder.Update();
  // The virtual camera follows head, so the position, two of the angles and the clip plane of 70
  // arrive at the real camera.
  EXPECT_EQ(eyes.position(), Vector3(1, 2, 3));
  EXPECT_EQ(eyes.rotation(), Quaternion::FromEuler({40, 50, 0}));
  EXPECT_EQ(holder.GetCamera()->farClipPlane(), 70);
}

TEST(CanvasHolder, FindsWhatLiesUnderAPixel) {
  RegisterGameClasses();
  engine::Device device{{.content = ShippedContent(), .screenSize = {960, 800}}};
  SceneObject& canvas = engine::Instantiate(*device.resources().Load<engine::Template>("GameCanvas"));
  const Game::Models::Canvas::CanvasHolder holder(canvas.Get<engine::Canvas>());
  EXPECT_EQ(holder.GetRect(), types::Rect(-960, -800, 1920, 1600));
  // Counts pixels from the middle of the screen: 680 - 480 = 200 and 300 - 400 = -100, with the
  // depth of 50 dropped. The canvas rectangle is twice the screen's size, but no scale is applied
  // here.
  EXPECT_EQ(holder.GetPositionFromScreenPosition({680, 300, 50}), Vector3(200, -100, 0));
  engine::Destroy(canvas);
  EXPECT_EQ(holder.GetRect(), types::Rect());
}

}  // namespace
