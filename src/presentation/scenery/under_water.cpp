/*
 * Draws the camera's picture through a material that is told where the water's surface cuts it,
 * and connects a water to that effect. The water's component polls until the camera entity carries
 * the effect, then hands over its own object, which enables the effect. From then on the line is
 * computed anew for each picture, since camera and water may both move.
 */
#include "presentation/scenery/under_water.h"

#include "core/values/vectors.h"
#include "engine/device/device.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/transform_component.h"
#include "inject/container.h"
#include "rx/scheduler.h"
#include "tween/object_tweens.h"

namespace Game::PostProcessing {
namespace {

using types::Vector3;

constexpr int PlaneDirectionProperty = engine::Material::PropertyId("_PlaneDirection");

// Of length 1, or zero.
Vector3 Level(const Vector3& direction) { return ::Game::Utils::NoY(direction).Normalized(); }

// A camera that has tipped over backwards sees right and left exchanged.
Vector3 RightOf(const engine::SceneObject& eye) {
  const Vector3 right = eye.right();
  // The test expects forward.z and right.x to share their sign while the camera is upright.
  // Differing signs alone are not enough: up must point down as well.
  const bool isTippedOver = (eye.forward().z >= 0) != (right.x >= 0) && eye.up().y < 0;
  return isTippedOver ? -right : right;
}

}  // namespace

void UnderWaterPostProcessing::WaterTransform(engine::SceneObject* surface) {
  waterTransform_ = surface;
  enabled(surface != nullptr);
}

void UnderWaterPostProcessing::Move() {
  constexpr float FromHeight = 9;
  constexpr float ToHeight = 3;
  constexpr float Seconds = 20;
  engine::SceneObject& eye = camera->object();
  const Vector3 place = eye.position();
  // The camera jumps to height 9 at once, then sinks to 3 in 20 seconds, 0.3 units a second on
  // average. Its x and z stay as they were at the call.
  eye.position({place.x, FromHeight, place.z});
  tween::Move(eye, {place.x, ToHeight, place.z}, Seconds);
}

void UnderWaterPostProcessing::OnPicture(const engine::Picture& source, engine::Picture& target) {
  if (!waterTransform_) return;
  ownMaterial_->SetVector(PlaneDirectionProperty, WaterLine());
  engine::CopyThrough(ownMaterial_, source, target);
}

// Two rays come along the surface toward the camera, side by side; the line is where they meet its near
// plane.
engine::Material::Vector UnderWaterPostProcessing::WaterLine() const {
  const engine::SceneObject& eye = camera->object();
  const Vector3 position = eye.position();
  const Vector3 forward = eye.forward();
  const float waterHeight = waterTransform_->position().y;
  const Vector3 ahead = Level(forward);
  const Vector3 origin = Vector3{position.x, waterHeight, position.z} + ahead;
  const Vector3 nearCenter = position + forward * camera->nearClipPlane();

  const std::optional<float> distance = types::Plane::Through(nearCenter, forward).Meet({origin, -ahead});
  // Without a meeting only the side counts, judged by the centre of the near plane: above the
  // water gives (0.5, 1, 0, 1), level with it or below gives (0.5, 0, 0, 0).
  if (!distance) {
    const float above = nearCenter.y > waterHeight ? 1 : 0;
    return {0.5f, above, 0, above};
  }
  const Vector3 first = origin - ahead * *distance;
  const Vector3 aside = Level(RightOf(eye));
  // The step aside may leave the near plane when the camera is rolled. Going back along ahead by
  // this ratio cancels the part along forward, so the second point is on the plane again, and
  // still at the water's height because both directions are level. Without roll the ratio is 0.
  const Vector3 second = first + aside - ahead * (types::Dot(aside, forward) / types::Dot(ahead, forward));
  const Vector3 a = camera->WorldToViewportPoint(first);
  const Vector3 b = camera->WorldToViewportPoint(second);
  return {a.x, a.y, b.x, b.y};
}

void WaterAssignAsTargetInPostProcessing::Inject(inject::Container& container) {
  const GameContext& game = container.Resolve<GameContext>();
  // The callback refers to this and to the game context, so the polling must outlive neither. It
  // ends on success or when the component is destroyed.
  polling_.Set(engine::Device::Current().scheduler().Every(1, [this, &game] { TryAssign(game); }));
}

void WaterAssignAsTargetInPostProcessing::TryAssign(const GameContext& game) {
  const GameEntity* const camera = game.cameraEntity();
  // The camera entity, its transform and the effect may turn up at different times. While one of
  // them is missing the polling goes on, and only a completed hand-over clears it.
  if (!camera || !camera->hasTransform()) return;
  auto* const effect = camera->transform().Value->Get<UnderWaterPostProcessing>();
  if (!effect) return;
  effect->WaterTransform(&object());
  polling_.Clear();
}

}  // namespace Game::PostProcessing
