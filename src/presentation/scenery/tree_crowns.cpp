/*
 * Sways the crowns near the target by setting their local rotation from the time and their place.
 * OnUpdate copies the settings, the time and the target's position into a job and runs it over the
 * crowns; without a target nothing moves.
 */
#include "presentation/scenery/tree_crowns.h"

#include <cmath>

#include "engine/device/clock.h"
#include "engine/device/device.h"
#include "engine/rendering/jobs.h"

namespace Game::Trees {
namespace {

using types::Vector3;

// On the ground plane.
constexpr float RenderDistance = 50;

float SquaredGroundLength(const Vector3& way) { return way.x * way.x + way.z * way.z; }

struct TreeCrownAnimationJob {
  void Execute(int /*index*/, engine::SceneObject& crown) const {
    const Vector3 place = crown.position();
    if (SquaredGroundLength(place - target) > RenderDistance * RenderDistance) return;
    const float wave = std::sin(std::sqrt(SquaredGroundLength(place * detail)) + time * speed);
    // Maps the wave's size from 0..1 to -1..1. With an amplitude of 15, a wave of 0 gives -15
    // degrees, 0.5 or -0.5 gives 0, and 1 or -1 gives 15, so a crown swings twice in each period
    // of the sine.
    crown.localRotation(
        types::Quaternion::AngleAxis(amplitudeAngle * (2 * std::abs(wave) - 1), Vector3::Right));
  }

  float time;
  float speed;
  float detail;
  float amplitudeAngle;
  Vector3 target;
};

}  // namespace

void TreesAnimationBehaviour::OnUpdate() {
  if (!target_) return;
  const auto time = static_cast<float>(engine::Device::Current().clock().time());
  engine::RunJob(TreeCrownAnimationJob{time, speed, detail, amplitudeAngle, target_->position()}, crowns);
}

}  // namespace Game::Trees
