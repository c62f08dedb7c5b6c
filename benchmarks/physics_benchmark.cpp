/*
 * Measures ray casts through the engine's physics against the same casts made straight on Bullet.
 * One generated Field supplies the boxes and rays, each world is built from it, and each answers
 * the same question: how many rays hit something. Compare then runs the two counting passes in
 * turns and reports their ratio. The first benchmark checks that the two counts agree before it
 * times anything.
 */
#include <btBulletCollisionCommon.h>

#include <deque>
#include <vector>

#include "allocations.h"
#include "engine/device/device.h"
#include "engine/objects/scene_object.h"
#include "engine/physics/physics.h"
#include "ratio.h"

namespace {

constexpr int ColliderCount = 2000;
constexpr int RayCount = 1000;
constexpr float FieldSize = 200;
constexpr float RayLength = 50;

// 2,000 boxes of different sizes on a field, and rays across it.
struct Field {
  Field() {
    // The fixed seed gives each Field the same boxes and rays, so runs can be compared with one
    // another.
    types::Random random(7);
    const auto place = [&] {
      // Braces evaluate their elements from left to right, so x, y and z are drawn in a fixed
      // order. The arguments of an ordinary call would not promise that.
      return types::Vector3{random.Range(0.0f, FieldSize), random.Range(0.0f, 5.0f),
                            random.Range(0.0f, FieldSize)};
    };
    for (int i = 0; i < ColliderCount; ++i) {
      const types::Vector3 middle = place();
      boxes.push_back(
          {middle, {random.Range(0.5f, 3.0f), random.Range(0.5f, 3.0f), random.Range(0.5f, 3.0f)}});
    }
    for (int i = 0; i < RayCount; ++i) {
      const types::Vector3 from = place(), towards = place();
      // The second point gives only the direction. At length 1, the direction times RayLength
      // reaches exactly 50, whether the point lies nearer or farther.
      rays.push_back({from, (towards - from).Normalized()});
    }
  }

  struct Box {
    types::Vector3 position;
    types::Vector3 size;
  };
  std::vector<Box> boxes;
  std::vector<types::Ray> rays;
};

btVector3 ToBullet(const types::Vector3& v) { return {v.x, v.y, v.z}; }

// The same field and the same rays, made on the physics library directly.
class PlainWorld {
 public:
  explicit PlainWorld(const Field& field) {
    for (const Field::Box& box : field.boxes) {
      // The world and the objects keep bare pointers to these elements. A deque leaves its
      // elements in place when it grows at the end; a vector would move them.
      btCollisionObject& object = objects_.emplace_back();
      // Bullet's box shape takes half extents: a box 3 wide is made with 1.5.
      object.setCollisionShape(&shapes_.emplace_back(ToBullet(box.size / 2)));
      object.getWorldTransform().setIdentity();
      object.getWorldTransform().setOrigin(ToBullet(box.position));
      // The object joins the broadphase with the transform that it has now, so the transform is
      // set first. The mask lets the ray callback through, whose group is DefaultFilter unless
      // changed.
      world_.addCollisionObject(&object, btBroadphaseProxy::StaticFilter, btBroadphaseProxy::DefaultFilter);
    }
  }
  ~PlainWorld() {
    // The deques are declared after the world and so die before it, while the world's destructor
    // still visits the objects that it holds. Taking them out first keeps it from touching dead
    // ones.
    for (btCollisionObject& object : objects_) world_.removeCollisionObject(&object);
  }

  int CountHits(const std::vector<types::Ray>& rays) const {
    int hits = 0;
    for (const types::Ray& ray : rays) {
      const btVector3 from = ToBullet(ray.origin), to = ToBullet(ray.origin + ray.direction * RayLength);
      btCollisionWorld::ClosestRayResultCallback nearest(from, to);
      world_.rayTest(from, to, nearest);
      hits += nearest.hasHit();
    }
    return hits;
  }

 private:
  btDefaultCollisionConfiguration configuration_;
  btCollisionDispatcher dispatcher_{&configuration_};
  btDbvtBroadphase broadphase_;
  // The world uses the three members above by pointer, so it must be declared after them.
  btCollisionWorld world_{&dispatcher_, &broadphase_, &configuration_};
  std::deque<btBoxShape> shapes_;
  std::deque<btCollisionObject> objects_;
};

class EngineWorld {
 public:
  explicit EngineWorld(const Field& field) {
    for (const Field::Box& box : field.boxes) {
      engine::SceneObject& object = *engine::SceneObject::Create();
      object.position(box.position);
      object.Add<engine::BoxCollider>().size(box.size);
      objects.push_back(&object);
    }
  }

  int CountHits(const std::vector<types::Ray>& rays) {
    int hits = 0;
    for (const types::Ray& ray : rays) hits += device.physics().Raycast(ray, RayLength).has_value();
    return hits;
  }

  // Declared as a member, the device is already built when the constructor's body creates the
  // scene objects.
  engine::Device device;
  std::vector<engine::SceneObject*> objects;
};

void RayCasts(benchmark::State& state) {
  const Field field;
  const PlainWorld plain(field);
  EngineWorld world(field);
  // Of 1,000 rays, the counts may differ by 10 at most. Only the totals are compared, not which
  // ray hit.
  if (std::abs(world.CountHits(field.rays) - plain.CountHits(field.rays)) > RayCount / 100) {
    return state.SkipWithError("the two worlds differ");
  }
  const auto work = [&] { benchmark::DoNotOptimize(world.CountHits(field.rays)); };
  Compare(state, work, [&] { benchmark::DoNotOptimize(plain.CountHits(field.rays)); });
  // One more pass of the engine's work, outside the timing; the plain world's allocations are not
  // counted.
  state.counters["allocations"] = CountAllocations(work);
}
BENCHMARK(RayCasts)->UseManualTime();

// The same while one collider in twenty moves between the rounds of casts.
void RayCastsAmongMovingColliders(benchmark::State& state) {
  const Field field;
  const PlainWorld plain(field);
  EngineWorld world(field);
  float step = 0.1f;
  Compare(
      state,
      [&] {
        // The sign flips each round, so the colliders swing between two places 0.1 apart on x and
        // z and the field does not drift.
        step = -step;
        // Of 2,000 colliders this moves 100. The moves belong to the timed work while the plain
        // world stands still, so the ratio includes their cost.
        for (std::size_t i = 0; i < world.objects.size(); i += 20) {
          world.objects[i]->position(world.objects[i]->position() + types::Vector3{step, 0, step});
        }
        benchmark::DoNotOptimize(world.CountHits(field.rays));
      },
      [&] { benchmark::DoNotOptimize(plain.CountHits(field.rays)); });
}
BENCHMARK(RayCastsAmongMovingColliders)->UseManualTime();

}  // namespace
