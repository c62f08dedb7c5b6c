#include "engine/physics/character_controller.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/objects/scene_object.h"
#include "engine/physics/physics_world.h"

namespace engine {
namespace {

using geometry::Capsule;

constexpr float Skin = CharacterController::Skin;
// Metres. Less is no way.
constexpr float Negligible = 1e-5f;
// Metres. Less may be the rounding of positions far from the origin.
constexpr float Noticeable = 3e-4f;
// Lets a slope or a step exactly at its limit pass.
constexpr float Tolerance = 1e-3f;
// After so many contacts in a row without getting on, it is wedged.
constexpr int MostStalls = 6;
// Ends a move among ever new obstacles; one of many metres stays far below it.
constexpr int MostContacts = 256;

const btVector3 Up{0, 1, 0};

btVector3 Level(const btVector3& vector) { return {vector.x(), 0, vector.z()}; }
btVector3 AlongSurface(const btVector3& vector, const btVector3& normal) {
  return vector - normal * normal.dot(vector);
}

btVector3 Shortened(const btVector3& way, float most) {
  return way.length() > most ? way * (most / way.length()) : way;
}
// The way along a surface that lies over or under a level one.
btVector3 OnSlope(const btVector3& level, const btVector3& normal) {
  return level - Up * (normal.dot(level) / normal.y());
}
bool IsOverhang(const btVector3& normal) { return normal.y() < -Tolerance; }

// One move of a controller. The capsule gets anywhere only by a sweep, so it cannot pass through anything.
class Walker {
 public:
  Walker(const CharacterController& controller, const PhysicsBody& body)
      : world_(*body.world),
        filter_{world_.LayersThatMeet(controller.object().layer()), Triggers::Ignored, &controller.object()},
        start_(geometry::AsCapsule(body.Placed())),
        stepOffset_(controller.stepOffset),
        leastGroundNormalY_(std::max(std::cos(btRadians(controller.slopeLimit)) - Tolerance, Tolerance)) {}

  CollisionFlags Move(const btVector3& displacement) {
    GetFree();
    const float rise = displacement.y();
    const bool above = rise > 0 && Climb(rise);
    Walk(Level(displacement), rise <= 0 && stepOffset_ > 0 ? Steps::Taken : Steps::Refused);
    const bool below = rise < 0 && Climb(rise);
    const auto bit = [](bool set, CollisionFlags flag) { return set ? static_cast<int>(flag) : 0; };
    return static_cast<CollisionFlags>(bit(now_.touchedSides, CollisionFlags::Sides) |
                                       bit(above, CollisionFlags::Above) | bit(below, CollisionFlags::Below));
  }

  const btVector3& moved() const { return now_.moved; }

 private:
  enum class Steps { Refused, Taken };

  // What an attempt changes, and is taken back when it fails.
  struct Progress {
    btVector3 moved{0, 0, 0};
    bool touchedSides = false;
  };

  Capsule Padded(float by) const {
    Capsule capsule = start_.Moved(now_.moved);
    capsule.radius += by;
    return capsule;
  }

  // The height of the ground that it would stand on here.
  float Sole() const {
    return std::min(start_.from.y(), start_.to.y()) + now_.moved.y() - start_.radius - Skin;
  }
  bool IsGround(const btVector3& normal) const { return normal.y() >= leastGroundNormalY_; }
  bool IsGentle(const btVector3& way) const {
    return Level(way).length() >= way.length() * leastGroundNormalY_;
  }

  // Goes straight until it touches something.
  std::optional<Contact> Sweep(const btVector3& direction, float length) {
    const auto contact =
        world_.CastCapsule(Padded(Skin), direction, length, geometry::AtStart::BlocksInwards, filter_);
    now_.moved += direction * (contact ? contact->distance : length);
    return contact;
  }

  // The height of the ground that a contact from below stands for. The edge of a step meets the round foot at
  // any angle, so what counts there is the surface behind it: right behind, or beyond a bevel.
  std::optional<float> Foothold(const Contact& contact) {
    if (IsGround(contact.normal)) return contact.point.y();
    const float highest = Sole() + stepOffset_ + Skin;
    const float depth = highest - contact.point.y() + Skin;
    if (contact.normal.y() <= 0 || depth <= 0) return {};
    const btVector3 inwards = -Level(contact.normal).safeNormalize();
    for (const float inset : {Skin, start_.radius}) {
      btVector3 from = contact.point + inwards * inset;
      from.setY(highest);
      const auto surface = world_.CastRay({from, -Up}, depth, filter_);
      if (surface && IsGround(surface->normal) && IsStep(surface->point.y())) return surface->point.y();
    }
    return {};
  }

  // Whether such an edge beside its foot has ground before it, no more than a step below. Elsewhere it would
  // hang on a fence by its shin.
  bool IsStep(float height) {
    Capsule core = start_.Moved(now_.moved);
    core.radius /= 2;
    const float depth = Sole() + Skin + core.radius - (height - stepOffset_ - Skin);
    return world_.CastCapsule(core, -Up, depth, geometry::AtStart::Strikes, filter_).has_value();
  }

  // --- out of what has come too near

  // Sliding may wear off the outer half of the skin.
  std::optional<Contact> Intruder() {
    const auto contacts = world_.Touching(Padded(Skin / 2), filter_);
    return contacts.empty() ? std::nullopt : std::optional(contacts.front());
  }

  void GetFree() {
    for (int attempt = 0; attempt < MostStalls; ++attempt) {
      const auto intruder = Intruder();
      if (!intruder) return;
      const float depth = Skin / 2 - intruder->distance;
      // Straight up where it can, so that it keeps its spot.
      if (IsGround(intruder->normal))
        Sweep(Up, depth / intruder->normal.y());
      else if (depth < Skin || !StandOnTop())
        Yield(intruder->normal * depth);
    }
  }

  bool StandOnTop() {
    const Progress before = now_;
    const float lift = stepOffset_ + Skin;
    // Not swept: the piece that it is in would hold it. Nothing fits between the two places unseen.
    now_.moved += Up * std::min(lift, start_.HalfExtents().y());
    if (!Intruder()) {
      const auto landing = Sweep(-Up, lift);
      if (landing && Foothold(*landing)) return true;
    }
    now_ = before;
    return false;
  }

  // What is in the way, such as the ground under a push from above, leaves the part along it.
  void Yield(const btVector3& push) {
    const btVector3 direction = push.normalized();
    const auto contact = Sweep(direction, push.length());
    if (!contact) return;
    const btVector3 aside = AlongSurface(push - direction * contact->distance, contact->normal);
    if (aside.length() > Negligible) Sweep(aside.normalized(), aside.length());
  }

  // --- up and down

  // Slides along what is steep. True when something holds it: ground, a ceiling, or steep sides that meet.
  bool Climb(float rise) {
    const btVector3 wanted = rise > 0 ? Up : -Up;
    float left = std::abs(rise);
    btVector3 direction = wanted;
    std::optional<btVector3> lastSide;
    for (int contacts = 0, stalls = 0; contacts < MostContacts && stalls < MostStalls; ++contacts) {
      const float share = direction.dot(wanted);
      const auto contact = Sweep(direction, left * share);
      if (!contact) return false;
      const btVector3& normal = contact->normal;
      if (rise > 0 ? IsGround(-normal) : Foothold(*contact).has_value()) return true;

      now_.touchedSides = true;
      left -= contact->distance / share;
      stalls = contact->distance < Noticeable ? stalls + 1 : 0;
      direction = AlongSurface(wanted, normal).safeNormalize();
      if (lastSide && direction.dot(*lastSide) < -Tolerance) {
        const btVector3 groove = normal.cross(*lastSide).safeNormalize();
        direction = groove.dot(wanted) < 0 ? -groove : groove;
        if (IsGentle(direction)) return true;
      }
      lastSide = normal;
    }
    return true;
  }

  // --- sideways

  // Slopes, under foot or over head, change the height and leave the level way as it is. Whatever is steeper
  // counts as an upright wall.
  void Walk(const btVector3& wanted, Steps steps) {
    btVector3 left = wanted;
    std::optional<btVector3> slope;
    for (int contacts = 0, stalls = 0; contacts < MostContacts && stalls < MostStalls; ++contacts) {
      if (left.length() < Negligible || left.dot(wanted) <= 0) return;
      // A slope is followed a stride at a time: its end must not be a ramp into the air.
      const btVector3 path = slope ? OnSlope(Shortened(left, start_.radius), *slope) : left;
      const btVector3 from = now_.moved;
      const auto contact = Sweep(path.normalized(), path.length());
      const auto followed = std::exchange(slope, std::nullopt);
      if (!contact && !followed) return;
      left -= Level(now_.moved - from);
      stalls = contact && contact->distance < Noticeable ? stalls + 1 : 0;
      if (!contact) continue;

      const btVector3& normal = contact->normal;
      btVector3 wall = Level(normal);
      if (followed && (followed->y() > 0 ? IsOverhang(normal) : IsGround(normal))) {
        // Ground and ceiling close in: the wall stands where the room between them ends.
        wall = Level(normal) / std::abs(normal.y()) + Level(*followed) / std::abs(followed->y());
      } else if (IsGround(normal) || (IsOverhang(normal) && IsGentle(OnSlope(left, normal)))) {
        slope = normal;
        continue;
      }
      wall.safeNormalize();
      if (steps == Steps::Taken && StepUp(wall, left)) {
        stalls = 0;
      } else {
        now_.touchedSides = true;
        left = AlongSurface(left, wall);
      }
    }
  }

  // Tries a short piece of the way that is left at the height of a step, and comes down again. It holds where
  // that leads past the wall, onto ground no more than a step above the present one.
  bool StepUp(const btVector3& wall, btVector3& left) {
    const Progress before = now_;
    const auto below = Sweep(-Up, Skin);
    now_ = before;
    const float highest =
        (below ? Foothold(*below) : std::nullopt).value_or(Sole()) + stepOffset_ + Tolerance;

    const btVector3 stride = Shortened(left, start_.radius / 2);
    Sweep(Up, std::max(highest - Sole(), 0.0f));
    Walk(stride, Steps::Refused);
    if (wall.dot(before.moved - now_.moved) > Noticeable) {
      const auto landing = Sweep(-Up, std::max(now_.moved.y() - before.moved.y(), 0.0f));
      const auto foothold = landing ? Foothold(*landing) : Sole();
      if (foothold && *foothold <= highest) {
        left -= stride;
        return true;
      }
    }
    now_ = before;
    return false;
  }

  PhysicsWorld& world_;
  const BodyFilter filter_;
  const Capsule start_;
  const float stepOffset_;
  const float leastGroundNormalY_;
  Progress now_;
};

}  // namespace

CollisionFlags CharacterController::Move(const types::Vector3& displacement) {
  if (!std::isfinite(displacement.SquaredLength()))
    throw types::ArgumentError(object().name() + " cannot move by " + displacement.ToString());
  isGrounded_ = false;
  const PhysicsBody& body = PhysicsBody::Of(*this);
  if (!body.world) return CollisionFlags::None;

  body.world->CatchUp(1 << body.layer);
  Walker walker(*this, body);
  const CollisionFlags flags = walker.Move(geometry::ToBullet(displacement));
  if (!walker.moved().isZero()) object().position(object().position() + geometry::FromBullet(walker.moved()));
  isGrounded_ = Has(flags, CollisionFlags::Below);
  return flags;
}

}  // namespace engine
