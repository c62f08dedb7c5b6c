/*
 * Turns wishes such as looking at a point or walking to it into finger gestures, and reads the
 * outcome back from the camera and the game's entities. Face and WalkTo both measure what is left,
 * drag, and measure again, because one drag seldom lands exactly. The lookups at the end search
 * the container service, the scenes and the world's entities.
 */
#include "played_game.h"

#include <cmath>

#include "core/generated/object_type_component.h"
#include "engine/rendering/camera.h"
#include "game_model/generated/speed_component.h"
#include "inventory/container_entities.h"
#include "inventory/container_service.h"
#include "world/game_entities.h"

using types::Vector3;

namespace {

// With the default sensitivity.
constexpr float DegreesPerPixel = 0.08f;

// Drops the height, so that slopes count neither for distances nor for yaw: (3, 2, 4) becomes (3,
// 0, 4), which is 5 from the origin.
Vector3 Level(const Vector3& vector) { return {vector.x, 0, vector.z}; }
float YawBetween(const Vector3& from, const Vector3& to) {
  return SignedAngle(Level(from), Level(to), Vector3::Up);
}
const engine::SceneObject& Eye() { return engine::Camera::Main()->object(); }

}  // namespace

void PlayedGame::Turn(float degreesRight, float degreesUp) {
  // Less than one degree in total is left alone, without a drag or any time passing, so the later
  // rounds of Face cost nothing once the aim is good.
  if (std::hypot(degreesRight, degreesUp) < 1) return;
  // 8 degrees to the right make a drag of 8 / 0.08 = 100 pixels.
  Do(fmt::format(R"(drag "Touchpad" {:.0f} {:.0f})", degreesRight / DegreesPerPixel,
                 degreesUp / DegreesPerPixel));
  Play(0.1);
}

void PlayedGame::Face(const Vector3& point) {
  // The camera swings around the player, so each turn changes the angle that is left.
  for (int turn = 0; turn < 5; ++turn) {
    const Vector3 way = point - Eye().position();
    // Both angles are measured from straight up: with the eye level at 90 degrees and the point at
    // 60, the camera has to rise by 30.
    Turn(YawBetween(Eye().forward(), way), Angle(Vector3::Up, Eye().forward()) - Angle(Vector3::Up, way));
  }
}

void PlayedGame::WalkTo(const Vector3& point, float within) {
  const auto distance = [&] { return Distance(Level(point), Level(PlayerPosition())); };
  for (float left = distance(); left > within;) {
    Turn(YawBetween(Eye().forward(), point - PlayerPosition()), 0);
    // Holds the stick just long enough for the rest: 5 left, 0.4 allowed and a speed of 4 give
    // 1.15 seconds. The limit of 2 seconds makes longer ways go in legs, with a new turn before
    // each.
    Do(fmt::format(R"(drag "Stick" 0 200 {:.2f})", std::min(2.0f, (left - within) / Player().speed().Value)));
    const float before = std::exchange(left, distance());
    // Without this demand for progress a barred way would loop forever. The assertion leaves only
    // WalkTo, and the caller's next line still runs.
    ASSERT_LT(left, before - 0.01f) << "The way is barred\n" << Shown();
  }
}

void PlayedGame::PutOn(Db::EObjectType type) {
  const std::string controls[] = {"Inventory", types::EnumName(type), "Button - PutOn", "Button - Close"};
  for (const std::string& control : controls) {
    Press(control);
    Play(0.2);
  }
}

Vector3 PlayedGame::PlayerPosition() { return GetPosition(Player()); }

int PlayedGame::Carried(Db::EObjectType type) {
  const Uid inventory = GetInventoryUid(Contexts::sharedInstance().container());
  return GameScene()
      .Resolve<Game::Models::Container::IContainerService>()
      .GetCurrentItemCountInContainerByType(type, inventory);
}

Vector3 PlayedGame::PlaceOf(std::string_view path) {
  const engine::SceneObject* object = device_->scenes().FindObject(path);
  if (!object) throw types::KeyNotFoundError("There is no object " + std::string(path));
  return object->position();
}

GameEntity& PlayedGame::Nearest(Db::EObjectType type) {
  const auto distance = [](const GameEntity* entity) {
    return Distance(GetPosition(*entity), PlayerPosition());
  };
  GameEntity* nearest = nullptr;
  for (GameEntity* entity : World().entities()) {
    if (!entity->hasObjectType() || entity->objectType().Value != type || !entity->hasTransform() ||
        !entity->isCanBeInteracted())
      continue;
    if (!nearest || distance(entity) < distance(nearest)) nearest = entity;
  }
  if (!nearest) throw types::KeyNotFoundError("There is no " + types::EnumName(type));
  return *nearest;
}
