/*
 * Draws and logs what is otherwise invisible in a running game: the reach of noises, the radii of
 * enemies, the frame rate and the end of notes. The gizmo systems take their groups once and walk
 * them afresh on each draw, so they hold no list of their own. They share one gizmo colour, which
 * each sets before drawing. Nothing here changes an entity.
 */
#include <fmt/format.h>

#include "core/binding/system_registry.h"
#include "core/loop/hooks.h"
#include "core/loop/time_provider.h"
#include "core/systems/destroyed_system.h"
#include "engine/debug/gizmos.h"
#include "engine/debug/gui.h"
#include "engine/device/device.h"
#include "game_model/generated/ai_aggressive_radius_center_component.h"
#include "game_model/generated/ai_aggressive_radius_component.h"
#include "game_model/generated/ai_passive_radius.h"
#include "game_model/generated/ai_passive_radius_center_component.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/noise_component.h"
#include "types/log.h"
#include "world/debug/registration.h"
#include "world/game_entities.h"

namespace Ecs::Debug {
namespace {

using engine::Device;
using MvUtils::TimeProvider::ITimeProvider;
using types::Color;

// Shows how far each noise carries.
class DebugNoiseSystem final : public Implements<Interfaces::IGizmoSystem> {
 public:
  INJECT(DebugNoiseSystem(GameContext& game)) : noises_(game.GetGroup(GameMatcher::Noise())) {}

  void Gizmo() override {
    gizmos_.color(Color::White);
    for (const GameEntity* noise : noises_)
      gizmos_.DrawWireSphere(GetPosition(*noise), noise->noise().Value.Radius());
  }

 private:
  const ecs::Group<GameEntity>& noises_;
  engine::Gizmos& gizmos_ = Device::Current().Part<engine::Gizmos>();
};

// Shows where each enemy notices the player, and where it keeps after him.
class DebugAiRadiusesSystem final : public Implements<Interfaces::IGizmoSystem> {
 public:
  INJECT(DebugAiRadiusesSystem(GameContext& game)) : enemies_(game.GetGroup(GameMatcher::Ai())) {}

  void Gizmo() override {
    for (const GameEntity* enemy : enemies_) {
      // Enemies get their centres separately from the Ai flag, so one may lack them. One that has
      // both centres must also have both radii, which are read without a further check.
      if (!enemy->hasAiPassiveRadiusCenter() || !enemy->hasAiAggressiveRadiusCenter()) continue;
      gizmos_.color(Color::Yellow);
      // Yellow is the passive radius and red the aggressive one; each has its own centre, so the
      // spheres need not be concentric.
      gizmos_.DrawWireSphere(enemy->aiPassiveRadiusCenter().Value, enemy->aiPassiveRadius().Value);
      gizmos_.color(Color::Red);
      gizmos_.DrawWireSphere(enemy->aiAggressiveRadiusCenter().Value, enemy->aiAggressiveRadius().Value);
    }
    // The colour belongs to the shared gizmos and would otherwise stay red for whoever draws next.
    gizmos_.color(Color::White);
  }

 private:
  const ecs::Group<GameEntity>& enemies_;
  engine::Gizmos& gizmos_ = Device::Current().Part<engine::Gizmos>();
};

// Shows the frame rate.
class DebugGuiSystem final : public Implements<Interfaces::IGuiSystem> {
 public:
  INJECT(DebugGuiSystem(ITimeProvider& time)) : time_(time) {}

  // The rate comes from the latest frame alone, without smoothing: 0.02 seconds shows as 50.
  void Gui() override { gui_.Label(rect_, fmt::format("{:.0f}", 1 / time_.DeltaTime()), Style); }

 private:
  static constexpr engine::GuiStyle Style{.textColor = {1, 0, 1, 1}, .fontSize = 40};

  ITimeProvider& time_;
  engine::Gui& gui_ = Device::Current().Part<engine::Gui>();
  // The screen's width is read once, when the system is built, so a later change of size does not
  // move the label.
  types::Rect rect_{Device::Current().settings().screenSize.x - 150, 10, 300, 50};
};

// Writes a log line when a note that has a uid is destroyed, and passes over all other entities.
// The components must still be on the entity when OnDestroyed is called, since they are what it
// checks.
class DebugDestroyAnyObjectSystem final : public ADestroyedSystem<GameEntity> {
 public:
  INJECT(DebugDestroyAnyObjectSystem(GameContext& game)) : ADestroyedSystem(game) {}

 private:
  void OnDestroyed(GameEntity& entity) override {
    if (entity.hasUid() && entity.hasNote()) types::Log::Info("Note destroyed");
  }
};

}  // namespace
}  // namespace Ecs::Debug

void Modules::World::Debug::RegisterOverlays(SystemRegistry& registry) {
  using namespace Ecs::Debug;
  registry.Add<DebugNoiseSystem, DebugAiRadiusesSystem, DebugGuiSystem, DebugDestroyAnyObjectSystem>();
}
