/*
 * Translates the player's movement and state into animator parameters. Walking and tilting are
 * measured from the object itself in each late update; the other behaviours listen to the player's
 * entity once Link has been called, and jumping also measures each physics step. Attack and tool
 * work make a round trip: a flag on the player starts the animation, a callback in the animator's
 * states reports the strike, and the strike is passed on to the view of the held item.
 */
#include "presentation/player/model_behaviours.h"

#include "actions/player_state.h"
#include "core/db/presentation/sounds.h"
#include "core/loop/time_provider.h"
#include "core/utils/scene/animation_keys.h"
#include "core/values/vectors.h"
#include "engine/device/clock.h"
#include "engine/device/device.h"
#include "engine/objects/lifetime.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/link_component.h"
#include "game_model/generated/speed_component.h"
#include "inject/container.h"
#include "presentation/characters/callback_state_machines.h"
#include "presentation/player/item_in_hand.h"
#include "presentation/player/registration.h"
#include "types/numbers.h"

namespace Ecs::Views::Linkable::Impl::Player {
namespace {

namespace Keys = ::Core::Utils::AnimationKeys;
using Ai::Animation::Behaviours::AttackCallbackStateMachine;
using Ai::Animation::Behaviours::UseToolCallbackStateMachine;
using types::Vector3;

float FrameSeconds() { return engine::Device::Current().clock().deltaTime(); }

// In all states that have such a callback, for as long as the behaviour's object lives.
template <class Callback>
void OnTriggers(AModelBehaviour& behaviour, const std::function<void()>& action) {
  for (const Callback* callback : behaviour.animator->GetBehaviours<Callback>()) {
    // The actions capture the behaviour's this, so a subscription must not outlast its object.
    engine::EndWith(behaviour.object(), callback->Trigger().Subscribe(action));
  }
}

// Null when the item has no view, or one of another kind.
template <class Handler>
Handler* ViewOf(const GameEntity& item) {
  return item.hasLink() ? dynamic_cast<Handler*>(item.link().View.Get()) : nullptr;
}

}  // namespace

// --- walking

void ModelMoveBehaviour::OnStart() { previousPosition_ = object().position(); }

void ModelMoveBehaviour::OnLateUpdate() {
  const Vector3 position = object().position();
  // std::exchange returns the old position while storing the new one. The inverse rotation brings
  // the way into the object's own axes, so a step straight ahead is +z whichever way he faces.
  const Vector3 step =
      object().rotation().Inverse() * (position - std::exchange(previousPosition_, position));
  // With lerpSpeed 10 and a frame of 0.02 seconds, a fifth of the gap closes each frame: from 0
  // towards 1 it goes 0.2, then 0.36.
  smoothedStep_ = types::Lerp(smoothedStep_, step * speedMultiplier, FrameSeconds() * lerpSpeed);
  // The stored value itself is clamped, so after a sudden long step the smoothing starts back from
  // 1 and not from far beyond it.
  smoothedStep_.x = types::Clamp(smoothedStep_.x, -1.0f, 1.0f);
  smoothedStep_.z = types::Clamp(smoothedStep_.z, -1.0f, 1.0f);
  animator->SetFloat(Keys::X, smoothedStep_.x);
  animator->SetFloat(Keys::Y, smoothedStep_.z);
}

void ModelTiltBehaviour::OnLateUpdate() {
  // Trails behind the true forward, and the gap between the two measures how fast he turns.
  forward_ = types::Lerp(forward_, object().forward(), FrameSeconds() * tiltSpeed);
  // Zero while he goes straight. In a left turn the trailing forward points to the right: a dot
  // product of 0.1 times 5 gives 0.5, which is 15 degrees at a tiltBorder of 30.
  const float tilt = types::Clamp(types::Dot(forward_, object().right()) * tiltMultiplier, -1.0f, 1.0f);
  // Counts on X having been written afresh this frame; otherwise the subtraction would add up from
  // frame to frame.
  animator->SetFloat(Keys::X, animator->GetFloat(Keys::X) - tilt);
  // Replaces the whole local rotation, so any other turn given to this object locally is lost.
  object().localRotation(types::Quaternion::AngleAxis(tilt * tiltBorder, Vector3::Forward));
}

// --- jumping

void ModelJumpBehaviour::Inject(inject::Container& container) { container.Fill(playerSoundBase_); }

void ModelJumpBehaviour::Link(GameEntity& player) {
  player.AddCharacterGroundedListener(this);
  player.AddCharacterGroundedRemovedListener(this);
  player.AddJumpTimeListener(this);
}

// Has to come before the first jump or landing is reported, as both handlers use these at once.
void ModelJumpBehaviour::SetSound(std::shared_ptr<ISoundFxHelper> soundFxHelper,
                                  engine::Handle<SurfaceReceiver> surfaceReceiver) {
  soundFxHelper_ = std::move(soundFxHelper);
  surfaceReceiver_ = std::move(surfaceReceiver);
}

void ModelJumpBehaviour::OnJumpTime(GameEntity*, float) {
  animator->SetBool(Keys::Jump, true);
  // Undoes the pushSpeed that the last landing left behind.
  animator->SetFloat(Keys::PushSpeed, 1);
  soundFxHelper_->PlayOneShot(playerSoundBase_->GetRandomJump(), 1);
}

void ModelJumpBehaviour::OnCharacterGrounded(GameEntity*) {
  animator->SetBool(Keys::Grounded, true);
  animator->SetBool(Keys::Jump, false);
  animator->SetFloat(Keys::PushSpeed, pushSpeed);
  soundFxHelper_->PlayOneShot(playerSoundBase_->GetRandomLand(surfaceReceiver_->CurrentSurfaceType()), 1);
}

void ModelJumpBehaviour::OnCharacterGroundedRemoved(GameEntity*) { animator->SetBool(Keys::Grounded, false); }

// Gives the first physics step a true starting point to measure from.
void ModelJumpBehaviour::OnStart() { previousPosition_ = object().position(); }

void ModelJumpBehaviour::OnPhysicsUpdate() {
  const Vector3 position = object().position();
  const Vector3 way = position - std::exchange(previousPosition_, position);
  // Height is left out, so a jump straight up does not count as moving.
  animator->SetBool(Keys::IsMoving, ::Game::Utils::NoY(way) != Vector3::Zero);
  // This is the height gained in one physics step, not divided by time.
  animator->SetFloat(Keys::VerticalVelocity, way.y);
}

// --- swimming

void ModelSwimBehavior::Inject(inject::Container& container) {
  container.Fill(timeProvider_, playerSoundBase_);
}

void ModelSwimBehavior::Link(GameEntity& player) {
  player.AddVelocityListener(this);
  player.AddInWaterListener(this);
  player.AddInWaterRemovedListener(this);
}

void ModelSwimBehavior::OnVelocity(GameEntity* player, Vector3 displacement) {
  // Being in the water is not enough: without a Velocity he is not swimming.
  const bool swims = player->hasInWater() && player->hasVelocity();
  animator->SetBool(Keys::IsSwim, swims);
  if (!swims) return;
  const float speed = player->speed().Value;
  const float stepSeconds = timeProvider_->FixedDeltaTime();
  // Way per step, turned into a share of his speed: 0.1 in a step of 0.02 seconds is 5 a second,
  // which at speed 5 gives 1. A speed of 0 gives 0 instead of a division by zero.
  const float share = speed > 0 ? std::min(displacement.Length(), speed) / stepSeconds / speed : 0;
  // The step length is the blend factor, so steps of 0.02 seconds close 2% of the gap each.
  currentMagnitude_ = types::Lerp(currentMagnitude_, share, stepSeconds);
  animator->SetFloat(Keys::SwimSpeed, currentMagnitude_);
}

void ModelSwimBehavior::OnInWater(GameEntity*, float) {
  // Plays the splash on the first report only; OnInWaterRemoved arms it again.
  if (std::exchange(alreadyInWater_, true)) return;
  soundFxHelper_->PlayOneShot(playerSoundBase_->GetRandomLand(::Db::ESurfaceType::Water), 1);
}

// --- sneaking and dying

void ModelSneakBehaviour::Link(GameEntity& player) {
  player.AddStealthModeListener(this);
  player.AddStealthModeRemovedListener(this);
  // The listeners hear of changes only, so the state he is linked in is shown here.
  Show(player);
}

void ModelSneakBehaviour::Show(const GameEntity& player) {
  animator->SetBool(Keys::Sneak, player.isStealthMode());
}

void ModelDeathBehaviour::Link(GameEntity& player) {
  player.AddPlayerDeadListener(this);
  player.AddPlayerDeadRemovedListener(this);
  // Needed for a player who is already dead when he is linked.
  Show(player);
}

void ModelDeathBehaviour::Show(const GameEntity& player) {
  animator->SetBool(Keys::Dead, player.isPlayerDead());
}

// --- striking

void ModelAttackBehaviour::Inject(inject::Container& container) { container.Fill(game_); }

void ModelAttackBehaviour::Link(GameEntity& player) {
  player.AddMeleeAttackingListener(this);
  OnTriggers<AttackCallbackStateMachine>(*this, [this] { OnStrike(); });
}

void ModelAttackBehaviour::OnMeleeAttacking(GameEntity* player) {
  // The flag is a request and is used up here; the swing itself lives on in the animator's Attack
  // until OnStrike.
  player->isMeleeAttacking(false);
  animator->SetBool(Keys::Attack, true);
}

void ModelAttackBehaviour::OnStrike() {
  // Lowered before the weapon is looked up, so the swing ends even if his hands are empty by now.
  animator->SetBool(Keys::Attack, false);
  // Looked up at the strike and not at the start of the swing, so the blow goes to whatever weapon
  // he holds now.
  const GameEntity* const item = Utils::FindHeldWeapon(*game_);
  if (!item) return;
  if (auto* const weapon = ViewOf<EquipItem::IMeleeAttackEventHandler>(*item)) weapon->OnMeleeAttackEvent();
}

void ModelToolBehaviour::Inject(inject::Container& container) { container.Fill(game_); }

void ModelToolBehaviour::Link(GameEntity& player) {
  player.AddUsingToolListener(this);
  OnTriggers<UseToolCallbackStateMachine>(*this, [this] { OnStrike(); });
}

void ModelToolBehaviour::OnUsingTool(GameEntity* player) {
  // Used up at once, as with the attack; ItemInHand raises it again at the next use of a tool.
  player->isUsingTool(false);
  animator->SetBool(Keys::UseTool, true);
}

void ModelToolBehaviour::OnStrike() {
  animator->SetBool(Keys::UseTool, false);
  const GameEntity* const item = Utils::FindHeldItem(*game_);
  // FindHeldItem is not limited to tools, and he may have changed items since the work began.
  if (!item || !item->isTool()) return;
  if (auto* const tool = ViewOf<EquipItem::IUseToolEventHandler>(*item)) tool->OnUseToolEvent();
}

}  // namespace Ecs::Views::Linkable::Impl::Player

// Registers the concrete behaviours one by one; their shared base AModelBehaviour is not among
// them.
void Modules::Presentation::Player::RegisterModelBehaviours() {
  using namespace Ecs::Views::Linkable::Impl::Player;
  engine::RegisterComponent<ModelMoveBehaviour>();
  engine::RegisterComponent<ModelTiltBehaviour>();
  engine::RegisterComponent<ModelJumpBehaviour>();
  engine::RegisterComponent<ModelSwimBehavior>();
  engine::RegisterComponent<ModelSneakBehaviour>();
  engine::RegisterComponent<ModelAttackBehaviour>();
  engine::RegisterComponent<ModelToolBehaviour>();
  engine::RegisterComponent<ModelDeathBehaviour>();
}
