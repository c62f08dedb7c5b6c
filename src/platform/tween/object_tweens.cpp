/*
 * Makes tweens that move, scale, turn or shake a scene object. Each gives To a reader and a writer
 * that reach the object through a Handle, and names the object as the target. Most tween the
 * property itself, from the value it has to the given end. Turns by Euler angles and shakes tween
 * a plain share from 0 to 1 instead, and work out the pose from what they read when the motion
 * begins.
 */
#include "tween/object_tweens.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <vector>

#include "engine/device/device.h"

namespace tween {
namespace {

using engine::Handle;
using engine::SceneObject;
using types::Quaternion;
using types::Vector3;

// Tweens one of the object's properties, which has a reader and a writer of the same name.
template <class T>
Tween Property(SceneObject& object, T (SceneObject::*get)() const,
               void (SceneObject::*set)(const std::remove_cvref_t<T>&), const std::remove_cvref_t<T>& end,
               float duration) {
  // The reader and writer run long after this call, so they keep a handle instead of the
  // reference. The type T is deduced from the reader alone, which lets the compiler pick the right
  // overloads of a name that stands for both reader and writer.
  const Handle<SceneObject> held(&object);
  return To([held, get] { return (*held.*get)(); }, [held, set](const auto& value) { (*held.*set)(value); },
            end, duration)
      .SetTarget(object);
}

// Hands the share of the way to the setter that `begin` makes when the tween begins to move.
template <class Begin>
Tween Way(SceneObject& object, Begin begin, float duration) {
  // Shared, because reader and writer are separate functions: the first fills it and the second
  // calls it. It is empty until the reader has run, so the start value must be read before
  // anything is set.
  auto set = std::make_shared<std::function<void(float)>>();
  return To(
             [set, begin, held = Handle<SceneObject>(&object)] {
               *set = begin(held);
               return 0.0f;
             },
             [set](float share) { (*set)(share); }, 1.0f, duration)
      .SetTarget(object);
}

template <class T>
Tween Turn(SceneObject& object, T (SceneObject::*get)() const, void (SceneObject::*set)(const Quaternion&),
           const Vector3& degrees, float duration) {
  return Way(
      object,
      [=](const Handle<SceneObject>& held) {
        // Read once, when the turn begins; each later step is reckoned from these angles and not
        // from the current pose, so errors do not add up.
        const Vector3 start = Quaternion((*held.*get)()).ToEuler();
        // The signed short way for each angle: from 350 to 10 degrees it is 20, not -340.
        const Vector3 way{types::DeltaAngle(start.x, degrees.x), types::DeltaAngle(start.y, degrees.y),
                          types::DeltaAngle(start.z, degrees.z)};
        // The end is set from the given angles, free of rounding: in that example the sum would
        // give 370 instead of 10. An ease that leads past 1 swings beyond the end and comes back.
        return [=](float share) {
          (*held.*set)(Quaternion::FromEuler(share == 1 ? degrees : start + way * share));
        };
      },
      duration);
}

// Where a shaken thing swings to, one after another; the first and the last are its place of rest.
class Swings {
 public:
  // The count is that of the stretches between the points. A duration of 0.5 with a vibrato of 10
  // gives 5: rest, four swings and rest again, six points in all.
  Swings(float duration, float strength, int vibrato, float randomness) {
    types::Random random(engine::Device::Current().random().NextSeed());
    constexpr int MostSwings = 10'000;  // also in a shake without end
    // At least 2, so that even the shortest shake has one swing out and one back.
    const int count = std::clamp(types::Truncate(vibrato * duration), 2, MostSwings);
    float angle = random.Range(0.0f, 360.0f);
    ends_.push_back(Vector3::Zero);
    for (int i = 0; i + 1 < count; ++i) {
      const float radians = angle * std::numbers::pi_v<float> / 180;
      // Fades in even steps: with a count of 5 the four swings reach 1, 0.8, 0.6 and 0.4 of the
      // strength.
      const float reach = strength * (1 - static_cast<float>(i) / count);
      // Turns the swing out of the x-y plane, where it would otherwise lie; a randomness of 0
      // leaves it there.
      const Quaternion tilt = Quaternion::AngleAxis(random.Range(-randomness, randomness), Vector3::Up);
      ends_.push_back(tilt * Vector3{std::cos(radians) * reach, std::sin(radians) * reach, 0});
      // Half a turn leads to the opposite side, past the middle; the random part bends the line.
      angle += 180 + random.Range(-randomness, randomness);
    }
    ends_.push_back(Vector3::Zero);
  }

  // Finds the stretch for the share and blends between its two points: with six points, 0.5 gives
  // 2.5, halfway from point 2 to point 3. The share must not be negative, since it becomes an
  // index.
  Vector3 At(float share) const {
    const float swing = share * (ends_.size() - 1);
    // At a share of 1 the swing is the last point itself; the limit keeps a next point to blend
    // with.
    const std::size_t index = std::min(static_cast<std::size_t>(swing), ends_.size() - 2);
    return types::Lerp(ends_[index], ends_[index + 1], swing - index);
  }

 private:
  std::vector<Vector3> ends_;
};

}  // namespace

Tween Move(SceneObject& object, const Vector3& position, float duration) {
  return Property(object, &SceneObject::position, &SceneObject::position, position, duration);
}

Tween LocalMove(SceneObject& object, const Vector3& position, float duration) {
  return Property(object, &SceneObject::localPosition, &SceneObject::localPosition, position, duration);
}

Tween Scale(SceneObject& object, const Vector3& scale, float duration) {
  return Property(object, &SceneObject::localScale, &SceneObject::localScale, scale, duration);
}

Tween ScaleY(SceneObject& object, float scale, float duration) {
  const Handle<SceneObject> held(&object);
  return To([held] { return held->localScale().y; },
            [held](float y) {
              // Read anew at each step, so that changes others make to x and z in the meantime are
              // kept.
              Vector3 changed = held->localScale();
              changed.y = y;
              held->localScale(changed);
            },
            scale, duration)
      .SetTarget(object);
}

Tween Rotate(SceneObject& object, const Vector3& degrees, float duration) {
  return Turn(object, &SceneObject::rotation, &SceneObject::rotation, degrees, duration);
}

Tween LocalRotate(SceneObject& object, const Vector3& degrees, float duration) {
  return Turn(object, &SceneObject::localRotation, &SceneObject::localRotation, degrees, duration);
}

Tween Rotate(SceneObject& object, const Quaternion& rotation, float duration) {
  // Blends whole rotations, unlike the overload for Euler angles, which turns each angle by
  // itself.
  return Property(object, &SceneObject::rotation, &SceneObject::rotation, rotation, duration);
}

Tween LocalRotate(SceneObject& object, const Quaternion& rotation, float duration) {
  return Property(object, &SceneObject::localRotation, &SceneObject::localRotation, rotation, duration);
}

Tween ShakePosition(SceneObject& object, float duration, float strength, int vibrato, float randomness) {
  // The swings are drawn when the tween is made, but the place of rest is read when it begins, so
  // moves made in between are respected. The linear ease gives each swing the same time.
  return Way(
             object,
             [swings = Swings(duration, strength, vibrato, randomness)](const Handle<SceneObject>& held) {
               return [held, swings, start = held->localPosition()](float share) {
                 // Offsets are added to the remembered start, and the last step sets that start
                 // itself, so the object does not drift.
                 held->localPosition(share == 1 ? start : start + swings.At(share));
               };
             },
             duration)
      .SetEase(Linear);
}

Tween ShakeRotation(SceneObject& object, float duration, float strength, int vibrato, float randomness) {
  return Way(
             object,
             [swings = Swings(duration, strength, vibrato, randomness)](const Handle<SceneObject>& held) {
               return [held, swings, start = held->localRotation()](float share) {
                 // The swing serves as Euler angles in degrees. Multiplied on the right, it turns
                 // the object about its own axes.
                 held->localRotation(share == 1 ? start : start * Quaternion::FromEuler(swings.At(share)));
               };
             },
             duration)
      .SetEase(Linear);
}

}  // namespace tween
