#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/values/objects.h"
#include "engine/canvas/pointer.h"
#include "running_rules.h"
#include "ui/damage_overlay.h"
#include "ui/stealth_mode_controller.h"
#include "ui/swim_controller.h"

namespace engine {
class Animator;
}

// What the rules have told the HUD, and its buttons for swimming.
struct PlainHud final : Implements<ISwimController, IStealthModeController, IDamageOverlay> {
  float VerticalSwimVelocity() const override { return rise; }
  void SetSwimmingMode(bool enable) override { swims = enable; }
  void SetStealthMode(bool isSneaking) override { sneaks = isSneaking; }
  void SetStealthButtonState(bool isEnabled) override { canSneak = isEnabled; }
  void SetHealth(float share) override { health = share; }

  float rise = 0;
  bool swims = false;
  bool sneaks = false;
  bool canSneak = false;
  float health = -1;
  // The windows of the scene that were asked for, by name; "back" for each that was closed.
  std::vector<std::string> windows;
};

// Gives running rules a player with his real body, cameras, stick and touch pad, on level ground at height 0,
// with the systems that move him, his attributes and his containers.
class WalkingPlayer {
 public:
  // Before the rules are composed.
  explicit WalkingPlayer(RunningRules& rules);
  // He also finds what he looks at, gathers, attacks and makes noise, and takes up the items of his stacks.
  void UseInteractions();

  // Starts the rules, and plays until he stands.
  void Start();

  // --- fingers, which count from the next frame on

  // Right and forward; 1 is the rim of the stick's ring.
  void HoldStick(types::Vector2 tilt);
  void ReleaseStick();
  // A whole gesture on the touch pad, in pixels.
  void Swipe(types::Vector2 way);
  void Tap(types::Vector2 pixel);

  // --- the world

  // A solid box.
  engine::SceneObject& Block(types::Vector3 center, types::Vector3 size, const char* layer = "Default");
  // Puts the entity of a new tool or weapon into his hands, and gives it its view.
  GameEntity& Hold(Db::EObjectType type);

  // --- looking

  types::Vector3 Position();
  engine::SceneObject& Body();
  engine::SceneObject& Camera();
  engine::Animator& Animator();
  PlainHud& hud() { return *hud_; }

 private:
  RunningRules& rules_;
  std::shared_ptr<PlainHud> hud_ = std::make_shared<PlainHud>();
  bool holdsStick_ = false;
};
