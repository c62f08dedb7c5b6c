/*
 * Lets a keyboard and mouse stand in for the touch controls by writing to the same input context
 * and calling the same HUD buttons. Movement keys add to the velocity already there, so that
 * system must run after the stick's and before the velocity is read. Mouse look and the button
 * keys work only while the mouse is locked, which Tab switches.
 */
#include "actions/generated/input_context.h"
#include "actions/generated/move_velocity_component.h"
#include "core/binding/system_registry.h"
#include "core/loop/hooks.h"
#include "core/loop/time_provider.h"
#include "engine/debug/gui.h"
#include "engine/device/device.h"
#include "engine/input/keys.h"
#include "ui/interact_buttons.h"
#include "world/debug/registration.h"

namespace Ecs::Debug {
namespace {

using engine::Device;
using engine::Key;
using MvUtils::TimeProvider::ITimeProvider;

// Adds W, A, S and D to what the stick has just written.
class DebugMoveControlSystem final : public Implements<ecs::IExecuteSystem> {
 public:
  INJECT(DebugMoveControlSystem(InputContext& input)) : input_(input) {}

  void Execute() override {
    // Without a velocity there is nothing to add to, and a block on movement holds for the keys as
    // well.
    if (input_.isBlockMove() || !input_.hasMoveVelocity()) return;
    // W and D together add (1, 0, 1). The stick has to write a fresh value before each run, or a
    // held key would add up from one run to the next.
    input_.ReplaceMoveVelocity(input_.moveVelocity().Value +
                               types::Vector3{Axis(Key::D, Key::A), 0, Axis(Key::W, Key::S)});
  }

 private:
  // The difference of two bools is 1, 0 or -1, so opposite keys held together cancel out.
  float Axis(Key more, Key less) const { return static_cast<float>(keys_.IsHeld(more) - keys_.IsHeld(less)); }

  InputContext& input_;
  engine::Keys& keys_ = Device::Current().Part<engine::Keys>();
};

// Tab gives the look to the mouse, and takes it back. Meanwhile keys stand in for the HUD's buttons.
class DebugLookControlSystem final : public Implements<ecs::IExecuteSystem, Interfaces::IGuiSystem> {
 public:
  INJECT(DebugLookControlSystem(InputContext& input, ITimeProvider& time, IInteractButtons& buttons))
      : input_(input), time_(time), buttons_(buttons) {}

  void Execute() override {
    // Reacts to the key going down, so holding Tab switches once.
    if (keys_.WentDown(Key::Tab)) {
      lockMouse_ = !lockMouse_;
      keys_.cursor() = {.isLocked = lockMouse_, .isVisible = !lockMouse_};
    }
    // While the cursor is free, a left click can serve the debug panels without also counting as
    // Interact.
    if (!lockMouse_) return;
    Look();
    PressButtons();
  }

  void Gui() override {
    gui_.Label({10, 90, 300, 50}, "Press [TAB] for enable or disable\n mouse look control.", Style);
  }

 private:
  static constexpr float Sensitivity = 10;
  static constexpr engine::GuiStyle Style{.textColor = {0, 0, 0, 1}, .fontSize = 20};

  // The look turns faster with the time scale; the mouse should not.
  void Look() {
    const types::Vector2& mouse = keys_.mouseAxes();
    const float timeScale = time_.TimeScale();
    // With a mouse movement of 0.5 and a time scale of 2, x becomes 0.5 * 10 / 2 = 2.5. The sign
    // of y is turned round.
    input_.CreateEntity()->AddRotateVelocity(
        {mouse.x * Sensitivity / timeScale, mouse.y * -Sensitivity / timeScale});
  }

  void PressButtons() {
    if (keys_.WentDown(Key::MouseLeft)) buttons_.Interact();
    if (keys_.WentDown(Key::I)) buttons_.OpenInventory();
    if (keys_.IsHeld(Key::C)) buttons_.OpenCraft();
  }

  InputContext& input_;
  ITimeProvider& time_;
  IInteractButtons& buttons_;
  engine::Keys& keys_ = Device::Current().Part<engine::Keys>();
  engine::Gui& gui_ = Device::Current().Part<engine::Gui>();
  bool lockMouse_ = false;
};

}  // namespace
}  // namespace Ecs::Debug

void Modules::World::Debug::RegisterKeyboardControls(SystemRegistry& registry) {
  using namespace Ecs::Debug;
  registry.Add<DebugMoveControlSystem, DebugLookControlSystem>();
}
