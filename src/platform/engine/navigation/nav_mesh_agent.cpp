/*
 * Keeps each enabled agent on a navigation mesh and moves it along its path once a frame. Public
 * calls go through isOnNavMesh, which snaps the agent anew if the meshes or the object's position
 * have changed since place_ was taken; Snap then plans again. Plan fills the corners, Advance uses
 * them up, and Arrive ends the path. StandAt keeps the place, the object and the remembered
 * position in step, so an agent's own steps don't look like somebody else's.
 */
#include "engine/navigation/nav_mesh_agent.h"

#include "engine/device/device.h"
#include "engine/navigation/navigation.h"
#include "engine/objects/roster.h"

namespace engine {
namespace {

using navigation::Navigation;
using types::Vector3;

// In metres: how far it is put to get onto a mesh, and how far a stride may end from where it was meant to.
constexpr float SnapDistance = 3;
constexpr float Astray = 0.05f;

}  // namespace

// One roster for each device, whose hook advances the agents that have joined in the navigation
// moment of the frame.
struct NavMeshAgent::Enabled : Roster<NavMeshAgent> {
  explicit Enabled(Device& device)
      : hook(device.frame().On(Moment::Navigation, [this] { CallAll(&NavMeshAgent::Advance); })) {}
  static Enabled& Current() { return Device::Current().Part<Enabled>(); }

  Hook hook;
};

void NavMeshAgent::OnEnabled() {
  Enabled::Current().Join(*this);
  Snap();
}

void NavMeshAgent::OnDisabled() {
  Enabled::Current().Leave(*this);
  destination_.reset();
  path_.corners.clear();
  place_.reset();
}

void NavMeshAgent::areaMask(int mask) {
  // No new place is looked up here. The reset version makes isOnNavMesh snap with the new mask
  // when it differs from the one CatchUp gives.
  if (std::exchange(areaMask_, mask) != mask) version_ = 0;
}

// Everything that it is asked begins here, so that place and path always fit the meshes and the object.
bool NavMeshAgent::isOnNavMesh() {
  if (IsDestroyed() || !IsActiveAndEnabled()) return false;
  if (version_ != Navigation::Current().CatchUp() || !(object().position() == objectPosition_)) Snap();
  return place_.has_value();
}

void NavMeshAgent::Snap() {
  Navigation& navigation = Navigation::Current();
  version_ = navigation.CatchUp();
  objectPosition_ = object().position();
  place_ = navigation.Nearest(objectPosition_, SnapDistance, areaMask_);
  if (place_) StandAt(*place_);
  // Also without a place, since this clears the corners that belonged to the old one.
  Plan();
}

void NavMeshAgent::StandAt(const navigation::MeshPlace& place) {
  place_ = place;
  object().position(place.position);
  // Read back from the object, because isOnNavMesh compares exactly: a rounding difference would
  // pass for a move by somebody else and cause a new snap.
  objectPosition_ = object().position();
}

bool NavMeshAgent::SetDestination(const Vector3& destination) {
  if (!isOnNavMesh()) return false;
  // Asking for the same destination each frame costs no new search. After a complete arrival the
  // destination is empty, so the same one is planned again.
  if (destination_ == destination) return true;
  destination_ = destination;
  Plan();
  return true;
}

void NavMeshAgent::Plan() {
  path_.corners.clear();
  // Corner 0 is the start, where the agent already stands.
  next_ = 1;
  if (!place_ || !destination_) return;
  place_->mesh->FindPath(*place_, *destination_, areaMask_, path_);
  if (path_.corners.back() == place_->position) Arrive();
}

void NavMeshAgent::Arrive() {
  path_.corners.clear();
  // After a partial path the destination stays, and the next Plan tries for it again.
  if (path_.status == NavMeshPathStatus::Complete) destination_.reset();
}

bool NavMeshAgent::hasPath() { return isOnNavMesh() && next_ < path_.corners.size(); }

float NavMeshAgent::remainingDistance() {
  if (!hasPath()) return 0;
  // From the place to the next corner, then from corner to corner: 2 metres to the next and 4 from
  // there to the last make 6.
  float distance = Distance(place_->position, path_.corners[next_]);
  for (std::size_t i = next_ + 1; i < path_.corners.size(); ++i)
    distance += Distance(path_.corners[i - 1], path_.corners[i]);
  return distance;
}

Vector3 NavMeshAgent::pathEndPosition() { return hasPath() ? path_.corners.back() : object().position(); }

bool NavMeshAgent::CalculatePath(const Vector3& target, NavMeshPath& path) {
  if (!isOnNavMesh()) {
    path.status = NavMeshPathStatus::Invalid;
    path.corners.clear();
    return false;
  }
  place_->mesh->FindPath(*place_, target, areaMask_, path);
  return true;
}

bool NavMeshAgent::Warp(const Vector3& position) {
  // isOnNavMesh notices the changed position, snaps to a mesh near it and plans from there.
  object().position(position);
  return isOnNavMesh();
}

void NavMeshAgent::Move(const Vector3& offset) {
  if (!isOnNavMesh()) return;
  StandAt(place_->mesh->Slide(*place_, place_->position + offset, areaMask_));
  Plan();
}

void NavMeshAgent::Advance() {
  if (!hasPath()) return;
  const float seconds = Device::Current().clock().deltaTime();
  float stride = speed * seconds;
  // Written this way round, it also stops at a stride that is not a number, besides a standing
  // clock and a speed of zero or less.
  if (!(stride > 0)) return;
  CutCorner();

  Vector3 position = place_->position, heading;
  // Uses up the stride corner by corner, measured on the ground plane. With a stride of 0.5 and
  // legs of 0.2 and 1, the first corner is passed and the agent goes 0.3 into the second leg. Legs
  // no longer than Astray don't set the heading, so a tiny one can't twist the object.
  for (; next_ < path_.corners.size(); ++next_) {
    const Vector3& corner = path_.corners[next_];
    const Vector3 ahead{corner.x - position.x, 0, corner.z - position.z};
    const float length = ahead.Length();
    if (length > Astray) heading = ahead;
    if (length > stride) {
      position += ahead * (stride / length);
      break;
    }
    stride -= length;
    position = corner;
  }

  // Sliding keeps to the floor that it is on, but can stick at a corner that the stride leads around.
  navigation::TiledMesh& mesh = *place_->mesh;
  navigation::MeshPlace place = mesh.Slide(*place_, position, areaMask_);
  // Compares at the slide's own height, as position was only moved level between corners. If the
  // search finds nothing, the slide's result stands.
  if (Distance(place.position, {position.x, place.position.y, position.z}) > Astray)
    place = mesh.Nearest(position, SnapDistance, areaMask_).value_or(place);
  StandAt(place);

  // Zero when all legs walked were too short to give a direction; the object then keeps its
  // rotation.
  if (!(heading == Vector3::Zero)) {
    object().rotation(
        RotateTowards(object().rotation(), types::Quaternion::LookRotation(heading), angularSpeed * seconds));
  }
  if (next_ == path_.corners.size()) Arrive();
}

// A path may bend at the corner of a tile in open ground.
void NavMeshAgent::CutCorner() {
  // Skips one corner a frame at most, and not the last, which is the path's end.
  if (next_ + 1 < path_.corners.size() &&
      place_->mesh->LeadsStraightTo(*place_, path_.corners[next_ + 1], areaMask_))
    ++next_;
}

}  // namespace engine
