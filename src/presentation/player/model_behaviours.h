#pragma once

#include <memory>

#include "engine/animation/animator.h"
#include "game_model/generated/character_grounded_listener.h"
#include "game_model/generated/character_grounded_removed_listener.h"
#include "game_model/generated/in_water_listener.h"
#include "game_model/generated/in_water_removed_listener.h"
#include "game_model/generated/jump_time_listener.h"
#include "game_model/generated/melee_attacking_listener.h"
#include "game_model/generated/player_dead_listener.h"
#include "game_model/generated/player_dead_removed_listener.h"
#include "game_model/generated/stealth_mode_listener.h"
#include "game_model/generated/stealth_mode_removed_listener.h"
#include "game_model/generated/using_tool_listener.h"
#include "game_model/generated/velocity_listener.h"
#include "inject/service.h"
#include "presentation/audio/footsteps.h"

class GameContext;

namespace Db::Sound {
struct IPlayerSoundBase;
}
namespace MvUtils::TimeProvider {
struct ITimeProvider;
}

// Each of these follows one side of the player, and sets the parameters of his animator that show it.
namespace Ecs::Views::Linkable::Impl::Player {

using ::Game::Utils::SoundFx::ISoundFxHelper;
using ::Game::Utils::SoundFx::SurfaceReceiver;

class AModelBehaviour : public engine::Component, public inject::Injected {
 public:
  engine::Handle<engine::Animator> animator;

  RECORD(AModelBehaviour, (animator))
};

// The way of each frame, as the legs walk it: X to the right and Y forward, both within -1 and 1.
class ModelMoveBehaviour final : public AModelBehaviour {
 public:
  float speedMultiplier = 0;
  float lerpSpeed = 10;

  void OnStart() override;
  void OnLateUpdate() override;

  RECORD_EXTENDS(ModelMoveBehaviour, AModelBehaviour, (speedMultiplier), (lerpSpeed))

 private:
  types::Vector3 previousPosition_;
  types::Vector3 smoothedStep_;
};

// Leans its object into turns. It changes the X that ModelMoveBehaviour has set, so it stands after that.
class ModelTiltBehaviour final : public AModelBehaviour {
 public:
  float tiltSpeed = 5;
  float tiltMultiplier = 5;
  // In degrees.
  float tiltBorder = 30;

  void OnLateUpdate() override;

  RECORD_EXTENDS(ModelTiltBehaviour, AModelBehaviour, (tiltSpeed), (tiltMultiplier), (tiltBorder))

 private:
  // Lags behind the object's own.
  types::Vector3 forward_;
};

class ModelJumpBehaviour final : public AModelBehaviour,
                                 public IJumpTimeListener,
                                 public ICharacterGroundedListener,
                                 public ICharacterGroundedRemovedListener {
 public:
  // Of the animation that gets him up after a landing.
  float pushSpeed = 0;

  void Inject(inject::Container& container) override;
  void Link(GameEntity& player);
  void SetSound(std::shared_ptr<ISoundFxHelper> soundFxHelper,
                engine::Handle<SurfaceReceiver> surfaceReceiver);

  void OnJumpTime(GameEntity* player, float time) override;
  void OnCharacterGrounded(GameEntity* player) override;
  void OnCharacterGroundedRemoved(GameEntity* player) override;
  void OnStart() override;
  void OnPhysicsUpdate() override;

  RECORD_EXTENDS(ModelJumpBehaviour, AModelBehaviour, (pushSpeed))

 private:
  ::Db::Sound::IPlayerSoundBase* playerSoundBase_ = nullptr;
  std::shared_ptr<ISoundFxHelper> soundFxHelper_;
  engine::Handle<SurfaceReceiver> surfaceReceiver_;
  types::Vector3 previousPosition_;
};

class ModelSwimBehavior final : public AModelBehaviour,
                                public IVelocityListener,
                                public IInWaterListener,
                                public IInWaterRemovedListener {
 public:
  void Inject(inject::Container& container) override;
  void Link(GameEntity& player);
  void SetSound(std::shared_ptr<ISoundFxHelper> soundFxHelper) { soundFxHelper_ = std::move(soundFxHelper); }

  void OnVelocity(GameEntity* player, types::Vector3 displacement) override;
  void OnInWater(GameEntity* player, float submergence) override;
  void OnInWaterRemoved(GameEntity* /*player*/) override { alreadyInWater_ = false; }

 private:
  MvUtils::TimeProvider::ITimeProvider* timeProvider_ = nullptr;
  ::Db::Sound::IPlayerSoundBase* playerSoundBase_ = nullptr;
  std::shared_ptr<ISoundFxHelper> soundFxHelper_;
  // As a share of his walking speed.
  float currentMagnitude_ = 0;
  // Every new depth is told as if he had just come in.
  bool alreadyInWater_ = false;
};

class ModelSneakBehaviour final : public AModelBehaviour,
                                  public IStealthModeListener,
                                  public IStealthModeRemovedListener {
 public:
  void Link(GameEntity& player);

  void OnStealthMode(GameEntity* player) override { Show(*player); }
  void OnStealthModeRemoved(GameEntity* player) override { Show(*player); }

 private:
  void Show(const GameEntity& player);
};

class ModelDeathBehaviour final : public AModelBehaviour,
                                  public IPlayerDeadListener,
                                  public IPlayerDeadRemovedListener {
 public:
  void Link(GameEntity& player);

  void OnPlayerDead(GameEntity* player) override { Show(*player); }
  void OnPlayerDeadRemoved(GameEntity* player) override { Show(*player); }

 private:
  void Show(const GameEntity& player);
};

// Starts a swing, and tells the weapon in his hands when the animation strikes.
class ModelAttackBehaviour final : public AModelBehaviour, public IMeleeAttackingListener {
 public:
  void Inject(inject::Container& container) override;
  void Link(GameEntity& player);

  void OnMeleeAttacking(GameEntity* player) override;

 private:
  void OnStrike();

  GameContext* game_ = nullptr;
};

// The same for a tool.
class ModelToolBehaviour final : public AModelBehaviour, public IUsingToolListener {
 public:
  void Inject(inject::Container& container) override;
  void Link(GameEntity& player);

  void OnUsingTool(GameEntity* player) override;

 private:
  void OnStrike();

  GameContext* game_ = nullptr;
};

}  // namespace Ecs::Views::Linkable::Impl::Player
