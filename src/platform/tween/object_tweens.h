#pragma once

#include "engine/objects/scene_object.h"
#include "tween/tween.h"

// The usual tweens of a scene object, which is their target.
namespace tween {

Tween Move(engine::SceneObject& object, const types::Vector3& position, float duration);
Tween LocalMove(engine::SceneObject& object, const types::Vector3& position, float duration);
Tween Scale(engine::SceneObject& object, const types::Vector3& scale, float duration);
Tween ScaleY(engine::SceneObject& object, float scale, float duration);

// Each Euler angle turns the short way.
Tween Rotate(engine::SceneObject& object, const types::Vector3& degrees, float duration);
Tween LocalRotate(engine::SceneObject& object, const types::Vector3& degrees, float duration);
// By the shortest way.
Tween Rotate(engine::SceneObject& object, const types::Quaternion& rotation, float duration);
Tween LocalRotate(engine::SceneObject& object, const types::Quaternion& rotation, float duration);

// Shakes the local pose, ever more weakly, and leaves it as it was: by up to so many units or degrees, so
// many times a second. Each swing leads back past the middle, off the straight line by up to `randomness`
// degrees.
Tween ShakePosition(engine::SceneObject& object, float duration, float strength, int vibrato,
                    float randomness);
Tween ShakeRotation(engine::SceneObject& object, float duration, float strength, int vibrato,
                    float randomness);

}  // namespace tween
